import { Mic, Phone } from "lucide-react";
import { useEffect, useEffectEvent } from "react";
import { listen } from "../../core/events";
import { useStore } from "../../core/store";
import { useShownChat } from "../../state/place/shownChat";
import { Pill } from "../../ui/buttons";
import { Actions } from "../../ui/fields";
import { Layer } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { groupCallInvitation, roomSession } from "../app";
import type { GroupCallInvite } from "./invitation";
import "./RoomPresenceBar.css";

interface RoomPresenceBarProps {
  /** goes to the rooms' page */
  onOpen(): void;
  onRoomsPage: boolean;
}

/** Makes the room that one is in, and the group call that one is asked into, reachable from everywhere. */
export function RoomPresenceBar({ onOpen, onRoomsPage }: RoomPresenceBarProps) {
  const invite = useStore(groupCallInvitation);
  const open = useEffectEvent(onOpen);
  useEffect(() => roomSession.attend(), []);
  useEffect(
    () =>
      listen("group-call-start", ({ userIds }) => {
        // The page also says why it couldn't be.
        if (userIds.length > 0) void roomSession.startGroupCall(userIds).then(() => open());
      }),
    [],
  );
  return (
    <>
      {!onRoomsPage && <WayBack onOpen={onOpen} />}
      {invite && <Invitation key={invite.id} invite={invite} onOpen={onOpen} />}
    </>
  );
}

function WayBack({ onOpen }: Pick<RoomPresenceBarProps, "onOpen">) {
  const isInRoom = useStore(roomSession, ({ room }) => room !== null);
  const isInChat = useShownChat() !== undefined;
  if (!isInRoom) return null;
  // A chat covers the page and what floats over it.
  return isInChat ? (
    <Layer level="sheet" scope="room-bar">
      <RoomBar onOpen={onOpen} />
    </Layer>
  ) : (
    <div ref={raiseButtons} className="rm-bar-place">
      <RoomBar onOpen={onOpen} />
    </div>
  );
}

/** The page's own floating button rests above the bar. */
function raiseButtons() {
  const { documentElement: root } = document;
  root.toggleAttribute("data-room-bar", true);
  return () => void root.toggleAttribute("data-room-bar", false);
}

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
  const join = async () => {
    if (await roomSession.join(invite.id)) onOpen();
  };
  // What it says of an error is about itself.
  useEffect(() => {
    roomSession.clearError();
    return roomSession.clearError;
  }, []);
  return (
    <Layer level="call" scope="group-call-invitation">
      <div className="rm-callin" role="alertdialog" aria-label="دعوة إلى مكالمة جماعية">
        <span className="rm-plate zv-lean">
          <Phone />
        </span>
        <p>
          <b {...noI18n(true)}>{invite.name}</b> <span>يدعوك إلى مكالمة جماعية</span>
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
