/*
 * Lays out the signed-in app: bars, page, kept tabs, open chat and sheets, stacked in one shell.
 * Small components each watch a narrow part of a store, so a change there redraws that component
 * and not the whole frame. The season and the page choose the look, and the open chat makes the
 * page beneath it inert. Parts that aren't needed for the first picture are fetched later, behind
 * a Suspense or Late of their own.
 */
import { Suspense, useDeferredValue, useEffect, useState } from "react";
import { device } from "../../core/app";
import { untilCalm } from "../../core/painted";
import { untilHad } from "../../core/parts";
import { useLiveSocket } from "../../core/server/liveHooks";
import { useStore } from "../../core/store";
import { useLiberationSeason } from "../../settings/season/season";
import { account, actions, fresh, place } from "../../state/app";
import { openSheet, sheets } from "../../state/place/sheets";
import { useShownChat } from "../../state/place/shownChat";
import { errorIsShown } from "../../state/useOwnError";
import { Late } from "../../ui/Late";
import { lazyScreen } from "../../ui/lazy";
import {
  ComposeDialog,
  EmeraldHeader,
  ListDialogs,
  NotificationsSheet,
  PermissionExplainer,
  SeasonBar,
  UpdateNotices,
} from "../screens";
import { Announcement } from "./Announcement";
import { BottomBar } from "./BottomBar";
import { ChatLayer } from "./ChatLayer";
import { Guards } from "./Guards";
import { LookLayer } from "./LookLayer";
import { Maintenance, useMaintenance } from "./Maintenance";
import { PageArea } from "./PageArea";
import { permissionsExplained } from "./permissionsSeen";
import { StudioTab } from "./StudioTab";
import { TopBar } from "./TopBar";
import { WatchTab } from "./WatchTab";
import "./frame.css";

const SignedInLayers = lazyScreen(() =>
  untilHad(device.clock, async () => (await import("./AlwaysMounted")).SignedInLayers),
);

/** The signed-in app: bars, the page, and the sheets over it. It only draws; each layer takes what it needs. */
export function Frame() {
  const chat = useShownChat();
  // Serves as a key below: another account gets new watch, studio and listening parts, and what
  // the old ones held in their state is dropped.
  const userId = useStore(account, ({ user }) => user.id);
  const season = useLiberationSeason().active;
  // Needs both the season and the home page. In the season another page keeps the usual TopBar,
  // though the bottom bar is the season's throughout.
  const emerald = useStore(place, ({ page }) => season && page === "home");
  const classes = ["v2 zv-lit", chat && "chat-open", emerald && "em-shell"];
  return (
    <div className={classes.filter(Boolean).join(" ")} data-mode={emerald ? "light" : undefined}>
      <Guards />
      <ListLayers />
      <Suspense>{emerald ? <EmeraldHeader /> : <TopBar />}</Suspense>
      <main className="v2-main">
        <div className="v2-main-flow" inert={chat !== undefined}>
          <Announcement />
          <Releases />
          <Page />
        </div>
        <WatchTab key={userId} />
        <StudioTab key={`studio:${userId}`} />
        <PageError />
      </main>
      <Suspense>{season ? <SeasonBar /> : <BottomBar />}</Suspense>
      {chat && <ChatLayer chat={chat} />}
      <LookLayer />
      <Listening key={userId} />
      <Sheets compose={season && !chat} />
    </div>
  );
}

/** The first page is drawn before the parts that only listen are fetched. */
function Listening() {
  // The socket hook runs from the first draw; it doesn't wait for the calm that the layers below
  // wait for.
  useLiveSocket(true);
  const [isCalm, setCalm] = useState(false);
  // The void makes the effect return nothing, since React would take a returned promise for a
  // cleanup.
  useEffect(() => void untilCalm().then(() => setCalm(true)), []);
  return (
    isCalm && (
      <Late scope="layers">
        <SignedInLayers />
      </Late>
    )
  );
}

/** What the chat lists open. */
function ListLayers() {
  // Reduced to one boolean, so going from one of these sheets to another doesn't redraw this
  // component; ListDialogs is mounted while at least one is open.
  const isAny = useStore(sheets, ({ chatMenu, deleteChat, catchUp, folders }) =>
    Boolean(chatMenu || deleteChat || catchUp || folders),
  );
  return <Suspense>{isAny && <ListDialogs />}</Suspense>;
}

function Releases() {
  const isAny = useStore(fresh, ({ config }) => Boolean(config?.release || config?.releaseNotice));
  return <Suspense>{isAny && <UpdateNotices />}</Suspense>;
}

function Page() {
  // The deferred value keeps the old page up while the next is prepared. Maintenance is judged by
  // the same value, so it speaks of the page that is being drawn.
  const shown = useDeferredValue(useStore(place, ({ page }) => page));
  const maintenance = useMaintenance(shown);
  return maintenance ? <Maintenance {...maintenance} /> : <PageArea key={shown} page={shown} />;
}

function PageError() {
  const error = useStore(actions, ({ error }) => error);
  // An error that is already told elsewhere isn't repeated here.
  const isTold = useStore(errorIsShown);
  return error && !isTold ? (
    <p className="v2-error" role="alert" data-tpl="">
      {error}
    </p>
  ) : null;
}

/** The sheets that may open over every page. */
function Sheets({ compose }: { compose: boolean }) {
  const open = useStore(sheets);
  useEffect(() => {
    // Checked once per mount. As long as the explanation hasn't been noted as seen, the next mount
    // opens it again.
    if (!permissionsExplained()) openSheet({ permissions: true });
  }, []);
  return (
    <Suspense>
      {open.notifications && <NotificationsSheet />}
      {compose && open.compose && <ComposeDialog />}
      {open.permissions && <PermissionExplainer />}
    </Suspense>
  );
}
