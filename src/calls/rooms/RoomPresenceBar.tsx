/*
 * Keeps the current room and an incoming group call within reach on whatever page is open. It
 * attaches the session on mount, starts a group call when a "group-call-start" event asks for one,
 * and turns changes in the room into notices when its page is out of sight. The way back is drawn
 * as a bar at the foot, at the top over whatever covers the page, or both. Every route to the room
 * goes through openPage, which leaves fullscreen first.
 */
import { Mic, Phone } from "lucide-react";
import { useEffect, useEffectEvent } from "react";
import { listen, undoAll } from "../../core/events";
import { useStore, watch } from "../../core/store";
import { notify } from "../../state/app";
import { Pill } from "../../ui/buttons";
import { takesEdge } from "../../ui/edges";
import { Actions } from "../../ui/fields";
import { fullscreen } from "../../ui/inSight";
import { isFilled } from "../../ui/layerStack";
import { Layer } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { groupCallInvitation, roomSession } from "../app";
import type { GroupCallInvite } from "./invitation";
import { isSeated } from "./seats";
import { roomGoneText } from "./view";
import "../../ui/rest.css";
import "./RoomPresenceBar.css";

interface RoomPresenceBarProps {
  /** goes to the rooms' page */
  onOpen(): void;
  onRoomsPage: boolean;
}

/** Makes the room that one is in, and the group call that one is asked into, reachable from everywhere. */
export function RoomPresenceBar({ onOpen, onRoomsPage }: RoomPresenceBarProps) {
  const invite = useStore(groupCallInvitation);
  const openPage = () => {
    // It would hide the page.
    if (fullscreen.get()) void document.exitFullscreen();
    onOpen();
  };
  // The listener below is registered once, so it needs this to reach the onOpen of the latest
  // render.
  const open = useEffectEvent(openPage);
  // Runs once on mount; whatever attend returns is handed to React as the cleanup for unmount.
  useEffect(() => roomSession.attend(), []);
  useEffect(
    () =>
      listen("group-call-start", ({ userIds }) => {
        // The page also says why it couldn't be.
        if (userIds.length > 0) void roomSession.startGroupCall(userIds).then(() => open());
      }),
    [],
  );
  // The invitation drawn below is keyed by its id, so a different one mounts afresh and goes
  // through its clearing of errors again.
  useNews(onRoomsPage);
  return (
    <>
      <WayBack onOpen={openPage} onRoomsPage={onRoomsPage} />
      {invite && <Invitation key={invite.id} invite={invite} onOpen={openPage} />}
    </>
  );
}

/** What the room has decided about whoever can't see its page. */
function useNews(onRoomsPage: boolean): void {
  // Speaks up when the rooms' page isn't open, or when it is but something fills the screen over
  // it. The watchers are set up once, and the effect event lets them see the current onRoomsPage.
  const tell = useEffectEvent((...news: Parameters<typeof notify>) => {
    if (!onRoomsPage || isFilled.get()) notify(...news);
  });
  // Both watchers react to a transition, not to a state. The end of a room counts when gone was
  // null before. A seat counts when the same person was present without one, false to true; on
  // entering, the earlier value is null because me was missing, so whoever arrives already seated
  // gets no notice.
  useEffect(
    () =>
      undoAll([
        watch(
          roomSession,
          ({ gone }) => gone,
          (gone, before) => gone && before === null && tell(roomGoneText(gone.reason), "bad"),
        ),
        watch(
          roomSession,
          ({ me }) => me && isSeated(me),
          (isOnSeat, before) =>
            isOnSeat && before === false && tell("صار لك مقعد في الغرفة. ميكروفونك مغلق حتى تشغّله."),
        ),
      ]),
    [],
  );
}

/**
 * Both are made once, outside the component, so the refs keep their identity. A new ref function
 * at each render would make React detach and attach it every time.
 */
const takesTop = takesEdge("--sat-room", 4);
const takesFoot = takesEdge("--foot-room", 9);

/** Stands above a page's lower bar, and at the top of whatever fills the screen: nobody forgets an open microphone. */
function WayBack({ onOpen, onRoomsPage }: RoomPresenceBarProps) {
  const { isInRoom, micOpen } = useStore(roomSession, ({ room, micOpen }) => ({ isInRoom: room !== null, micOpen }));
  const isBehind = useStore(isFilled);
  // A film in fullscreen takes precedence over other layers. With the microphone closed it gets no
  // bar on top; with it open, the bar appears. Without a film, isFilled alone decides.
  const isOverFilm = useStore(fullscreen) !== null;
  // Whoever only listens has the whole film.
  const isCovered = isOverFilm ? micOpen : isBehind;
  // Stands after the hooks, which must run in the same order whether or not there is a room.
  if (!isInRoom) return null;
  return (
    <>
      {/* It keeps its place behind what fills the screen, so that nothing has moved when that closes. */}
      {!onRoomsPage && (
        <div ref={takesFoot} className={isCovered ? "rm-at-foot is-covered" : "rm-at-foot"}>
          <RoomBar onOpen={onOpen} />
        </div>
      )}
      {isCovered && (
        <Layer level="seen" scope="room-bar">
          <div ref={takesTop} className="rm-at-top">
            <RoomBar onOpen={onOpen} />
          </div>
        </Layer>
      )}
    </>
  );
}

/**
 * Can be on the page twice, at the foot and at the top, so it holds no state of its own and both
 * copies read the session.
 */
function RoomBar({ onOpen }: Pick<RoomPresenceBarProps, "onOpen">) {
  const { room, micOpen } = useStore(roomSession, ({ room, micOpen }) => ({ room, micOpen }));
  const isCall = room?.kind === "call";
  return (
    <button type="button" className={micOpen ? "rm-bar is-live" : "rm-bar"} onClick={() => onOpen()}>
      <span className="rm-plate zv-lean">{isCall ? <Phone /> : <Mic />}</span>
      <span className="zv-txt">
        {isCall ? (
          <b>أنت في مكالمة جماعية</b>
        ) : (
          <>
            <small>أنت في غرفة</small>
            <b dir="auto" {...noI18n(true)}>
              {room?.title}
            </b>
          </>
        )}
      </span>
      <span className="rm-back">{micOpen ? "ميكروفونك يعمل" : "العودة"}</span>
    </button>
  );
}

function Invitation({ invite, onOpen }: { invite: GroupCallInvite; onOpen(): void }) {
  const { busy, error } = useStore(roomSession, ({ busy, error }) => ({ busy, error }));
  // Goes to the page after a successful join. Otherwise the invitation stays, with the session's
  // error in it and the button usable again once busy ends.
  const join = async () => {
    if (await roomSession.join(invite.id)) onOpen();
  };
  // What it says of an error is about itself.
  useEffect(() => {
    // The error is shared by the whole session: clearing on mount removes one left by something
    // else, and clearing on unmount keeps this one from turning up elsewhere. clearError is handed
    // over as a bare function, as is dismiss below, so neither may rely on this.
    roomSession.clearError();
    return roomSession.clearError;
  }, []);
  return (
    <Layer level="call" inSight scope="group-call-invitation">
      <div
        className="rm-callin"
        role="alertdialog"
        aria-label={invite.room ? "دعوة إلى غرفة صوتية" : "دعوة إلى مكالمة جماعية"}
      >
        <span className="rm-plate zv-lean">{invite.room ? <Mic /> : <Phone />}</span>
        <p>
          <b {...noI18n(true)}>{invite.name}</b>{" "}
          <span>{invite.room ? "يدعوك إلى غرفة صوتية" : "يدعوك إلى مكالمة جماعية"}</span>
          {invite.room && (
            <b className="rm-callin-room" dir="auto" {...noI18n(true)}>
              {invite.room}
            </b>
          )}
          {error && <small>{error}</small>}
        </p>
        <Actions>
          <Pill kind="main" disabled={busy} onClick={join}>
            انضم
          </Pill>
          <Pill onClick={groupCallInvitation.dismiss}>تجاهل</Pill>
        </Actions>
      </div>
    </Layer>
  );
}
