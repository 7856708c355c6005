import { useDeferredValue } from "react";
import { useStore } from "../../core/store";
import { PermissionPrompt } from "../../settings/permissions/PermissionPrompt";
import { account, actions, place } from "../app";
import { layers } from "../place/layers";
import { SignedInLayers } from "./AlwaysMounted";
import { Announcement } from "./Announcement";
import { BottomBar } from "./BottomBar";
import { ChatLayer } from "./ChatLayer";
import { ListDialogs } from "./ListDialogs";
import { Maintenance, useMaintenance } from "./Maintenance";
import { PageArea } from "./PageArea";
import { PermissionExplainer } from "./PermissionExplainer";
import { useShownChat } from "./shownChat";
import { TopBar } from "./TopBar";
import { WatchTab } from "./WatchTab";
import "./frame.css";

/** The signed-in app: bars, the page, and the layers over it. It only draws; each layer takes what it needs. */
export function Frame() {
  const chat = useShownChat();
  const userId = useStore(account, ({ user }) => user.id);
  return (
    <div className={chat ? "v2 chat-open" : "v2"}>
      <PermissionPrompt />
      <ListDialogs />
      {!chat && <TopBar />}
      <main className="v2-main">
        <div className="v2-main-flow" inert={chat !== undefined}>
          <Announcement />
          <Page />
        </div>
        <WatchTab key={userId} />
        <PageError />
      </main>
      {!chat && <BottomBar />}
      {chat && <ChatLayer chat={chat} />}
      <SignedInLayers key={userId} />
      <Explainer />
    </div>
  );
}

function Page() {
  const shown = useDeferredValue(useStore(place, ({ page }) => page));
  const maintenance = useMaintenance(shown);
  return maintenance ? <Maintenance {...maintenance} /> : <PageArea key={shown} page={shown} />;
}

function PageError() {
  const error = useStore(actions, ({ error }) => error);
  return error ? (
    <p className="v2-error" role="alert" data-tpl="">
      {error}
    </p>
  ) : null;
}

function Explainer() {
  return useStore(layers, ({ permissions }) => permissions) ? <PermissionExplainer /> : null;
}
