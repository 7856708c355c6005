import { Activity, useEffect, useEffectEvent, useLayoutEffect, useState } from "react";
import type { AppUser, Person, SharedContent } from "../core/records";
import { holdPage } from "../core/restart";
import { isGone } from "../core/server/answer";
import { useStore } from "../core/store";
import { useBackAction } from "../ui/back";
import { useConfirm } from "../ui/Dialog";
import { useStepBack } from "../ui/layers";
import { FilmStage } from "./screen/FilmStage";
import { Pages } from "./screen/Pages";
import { Sheets } from "./screen/Sheets";
import { createScreen, type Screen, ScreenProvider } from "./screen/screen";
import { pageBehind, playsInStage } from "./screen/state";
import "./Watch.css";

export interface WatchProps {
  profile: AppUser;
  /** signed in to an account of the server */
  linked: boolean;
  /** it is the page that shows; else what plays goes on in the dock */
  active?: boolean;
  onAccount(): void;
  /** the token of a room's invitation that the app was opened with */
  invitation?: string | undefined;
  /** It is done, or may be tried again. */
  onInvited(isDone: boolean): void;
  /** what another app has shared */
  shared?: SharedContent | undefined;
  onSharedHandled(): void;
  /** a link that was pressed in a chat; `at` tells one press from the next */
  playLink?: { url: string; at: number } | undefined;
  onPlayLinkHandled(): void;
  friends: Person[];
  /** Shows this page. */
  onExpand(): void;
  /** Nothing plays any more. */
  onIdle(): void;
  onBack(): void;
}

/** The watch tab. Once opened it stays beside the other pages for as long as something plays. */
export function Watch(props: WatchProps) {
  const { active = true, linked, onAccount, onExpand } = props;
  const { ask, dialog } = useConfirm();
  const [screen] = useState(() => createScreen({ linked, onAccount, ask }));
  const { watching, together } = screen;

  useLayoutEffect(() => watching.start(), [watching]);
  useEffect(() => void together.loadRooms().catch(() => {}), [together]);
  useArrivals(screen, props);
  useRest(screen, props);
  useSteps(screen, props);

  return (
    <ScreenProvider value={screen}>
      <FilmStage active={active} onExpand={onExpand} />
      <Activity mode={active ? "visible" : "hidden"}>
        <Pages />
      </Activity>
      <Sheets {...props} />
      <Busy screen={screen} />
      {dialog}
    </ScreenProvider>
  );
}

/** What comes from outside: an invitation, and links pressed in chats. */
function useArrivals({ watching, together, ask }: Screen, props: WatchProps): void {
  const { invitation, playLink, active = true } = props;
  const isShown = useEffectEvent(() => active);

  const answer = useEffectEvent(async (token: string) => {
    // Any page can hold such a link, and whoever joins shows the room what they watch.
    const isWanted = await ask({ title: "الانضمام إلى غرفة المشاهدة؟", ok: "انضمام" });
    if (!isWanted) return props.onInvited(true);
    let isRefused = false;
    const join = () =>
      together.join(token).catch((error) => {
        isRefused = isGone(error);
        throw error;
      });
    const isIn = await watching.run(join, "تعذر الانضمام إلى الغرفة.");
    if (isIn) watching.change({ type: "tab", tab: "room" });
    props.onInvited(isIn || isRefused);
  });
  useEffect(() => {
    if (invitation) void answer(invitation);
  }, [invitation]);

  const play = useEffectEvent((url: string) => {
    props.onPlayLinkHandled();
    void watching.openBeside(url, { isShown: () => isShown(), show: props.onExpand });
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: the same link may be pressed again
  useEffect(() => {
    if (playLink) play(playLink.url);
  }, [playLink?.at]);
}

/** Without a film, a room or anything on its way, the screen is only kept while it shows. */
function useRest({ watching, together }: Screen, { active = true, playLink, onIdle }: WatchProps): void {
  const { plays, busy } = useStore(watching, ({ current, busy }) => ({ plays: playsInStage(current), busy }));
  const isInRoom = useStore(together, ({ roomId }) => roomId !== "");
  const rest = useEffectEvent(() => {
    if (watching.get().current) watching.close();
    onIdle();
  });
  const isIdle = !active && !plays && !busy && !isInRoom && !playLink;
  useEffect(() => {
    if (isIdle) rest();
  }, [isIdle]);
  const isHeld = plays || isInRoom;
  useEffect(() => (isHeld ? holdPage() : undefined), [isHeld]);
}

function useSteps({ watching }: Screen, { active = true, onBack }: WatchProps): void {
  const behind = useStore(watching, pageBehind);
  const page = useStore(watching, ({ page }) => page);
  const step = () => (behind ? watching.change({ type: "go", page: behind }) : onBack());
  useBackAction(active ? step : null);
  useStepBack(active && behind !== undefined, step);
  // biome-ignore lint/correctness/useExhaustiveDependencies: every page begins at its top
  useLayoutEffect(() => {
    if (active) window.scrollTo({ top: 0, behavior: "instant" });
  }, [active, page]);
}

function Busy({ screen: { watching } }: { screen: Screen }) {
  const busy = useStore(watching, ({ busy }) => busy);
  return (
    busy && (
      <span className="wp-busy" role="status" aria-label="جارٍ الفتح">
        <span className="id-loader" />
      </span>
    )
  );
}
