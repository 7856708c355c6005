/*
 * Puts the whole page of the current room together: header, seats, raised hands, listeners, dock,
 * effects and dialogs. The room, its members and errors come from roomSession, and presses go back
 * there as requests, so the page changes when the session does. The one state held here is which
 * dialog is open. Errors appear in a single place at a time: on the page when no dialog is open,
 * otherwise left to the dialog.
 */
import { Hand, Lock, Settings, UserRoundPlus, UsersRound, WifiOff } from "lucide-react";
import { useState } from "react";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { IconButton, Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { Group, Note, Row, Section } from "../../ui/rows";
import { roomSession } from "../app";
import { GiftDialog } from "../effects/GiftDialog";
import { RoomFace } from "../effects/RoomFace";
import { displayName } from "../effects/room";
import type { Room, RoomMember } from "../records";
import { RoomChip } from "./RoomChip";
import { RoomDock } from "./RoomDock";
import { RoomEffects, RoomProvider } from "./RoomEffects";
import { RoomInviteDialog } from "./RoomInviteDialog";
import { RoomMemberSheet } from "./RoomMemberSheet";
import { RoomSeat } from "./RoomSeat";
import { RoomSettingsDialog } from "./RoomSettingsDialog";
import { isRoomHost, micState, micWay, type RoomSeatPlace, raisedHands, roomListeners, roomSeatGrid } from "./seats";
import "./VoiceRoomStage.css";

interface VoiceRoomStageProps {
  friends: Person[];
  onBack(): void;
}

/**
 * One value for all dialogs, so two can't be open at once: choosing a gift in the member's sheet
 * replaces the sheet. A gift opened from the dock has no recipient in to, one from the sheet
 * carries the member.
 */
type Open =
  | { is: "member"; id: string }
  | { is: "gift"; to?: RoomMember | undefined }
  | { is: "invitation" }
  | { is: "settings" };

export function VoiceRoomStage({ friends, onBack }: VoiceRoomStageProps) {
  // A single failed link is enough for the strap with the retry button, even if the others work.
  const { room, me, members, error, isBroken } = useStore(roomSession, ({ room, me, members, error, links }) => ({
    room,
    me,
    members,
    error,
    isBroken: Object.values(links).includes("failed"),
  }));
  const [open, setOpen] = useState<Open>();
  const close = () => setOpen(undefined);
  // Dialogs are opened through here and not with setOpen, because the session keeps one error for
  // everybody and an old one would show up inside the new dialog.
  const show = (next: Open) => {
    // What it says of an error is about itself.
    roomSession.clearError();
    setOpen(next);
  };
  // Without a room or without oneself in it there is nothing to draw. What follows relies on both
  // being present, the dock included.
  if (!room || !me) return null;

  const mustAsk = micWay(me, room) === "request";
  // A taken seat opens its member's sheet. On an empty one the way to speak decides: where one
  // must ask, the tap raises the hand if me.hand is 0 and lowers it otherwise, whichever seat was
  // tapped; where one needn't, it sits down on exactly that index. The owner's empty seat is
  // disabled for others and doesn't get here.
  const tap = ({ index, member }: RoomSeatPlace) => {
    if (member) show({ is: "member", id: member.id });
    else if (mustAsk) void roomSession.hand(me.hand === 0);
    else void roomSession.sit(index);
  };
  // Goes back at once and doesn't wait for the session to finish leaving.
  const leave = () => {
    void roomSession.leave();
    onBack();
  };
  // The same element is placed twice, in the page and in RoomEffects, which passes it on to the
  // gift and entrance stages. Each place mounts its own copy, so the dock must keep no state that
  // the two would have to share.
  const dock = <RoomDock room={room} me={me} onGift={() => show({ is: "gift" })} onLeave={leave} />;
  return (
    <div className="zv-page rm-page rm-room">
      <header className="rm-top">
        <div>
          <h1 dir="auto" {...noI18n(room.kind !== "call")}>
            {room.kind === "call" ? "مكالمة جماعية" : room.title}
          </h1>
          {room.topic && (
            <p dir="auto" {...noI18n(true)}>
              {room.topic}
            </p>
          )}
          <span className="rm-chips">
            <RoomChip icon={<UsersRound />}>{`${members.length}/${room.maxPeople}`}</RoomChip>
            {room.locked && (
              <RoomChip icon={<Lock />} tone="warn">
                مقفلة
              </RoomChip>
            )}
          </span>
        </div>
        <IconButton label="دعوة صديق" icon={<UserRoundPlus />} onClick={() => show({ is: "invitation" })} />
        {me.role === "owner" && (
          <IconButton label="إعدادات الغرفة" icon={<Settings />} onClick={() => show({ is: "settings" })} />
        )}
      </header>
      {error && !open && <Note tone="error">{error}</Note>}
      {isBroken && (
        <div className="rm-strap" role="status">
          <WifiOff />
          <span>تعذر الاتصال الصوتي ببعض الأشخاص.</span>
          <Pill mini onClick={() => roomSession.reconnect()}>
            إعادة المحاولة
          </Pill>
        </div>
      )}
      <section className="rm-stage" aria-label="مقاعد الميكروفون" data-seats={room.seats}>
        {roomSeatGrid(room, members).map((place) => (
          <RoomSeat
            key={place.index}
            place={place}
            isMine={place.member?.id === me.id}
            isForMe={!place.ownerSeat || me.role === "owner"}
            request={mustAsk}
            onTap={() => tap(place)}
          />
        ))}
      </section>
      <div className="rm-asked" aria-live="polite">
        {isRoomHost(me) && <Hands members={members} />}
      </div>
      <Listeners members={members} onTap={(id) => show({ is: "member", id })} />
      {dock}
      <HowToSpeak room={room} me={me} />

      {open?.is === "member" && (
        <RoomMemberSheet memberId={open.id} onClose={close} onGift={(to) => show({ is: "gift", to })} />
      )}
      {open?.is === "gift" && (
        <RoomProvider>
          <GiftDialog to={open.to} onClose={close} />
        </RoomProvider>
      )}
      {open?.is === "invitation" && <RoomInviteDialog friends={friends} onClose={close} />}
      {open?.is === "settings" && <RoomSettingsDialog room={room} onClose={close} />}
      <RoomEffects dock={dock} />
    </div>
  );
}

/** Who wishes to speak, for those who may let them. */
function Hands({ members }: { members: readonly RoomMember[] }) {
  const hands = raisedHands(members);
  // The aria-live element around this stays in the page for everybody even when nothing is drawn
  // in it. Screen readers announce changes inside a region they already know, so the first raised
  // hand is heard too.
  if (hands.length === 0) return null;
  return (
    <Group title="طلبات الكلام" className="rm-hands">
      {hands.map((member) => (
        <Row
          key={member.id}
          lead={<RoomFace person={member} />}
          title={displayName(member)}
          titleDir="auto"
          noI18n="title"
          trailing={
            <>
              <Pill mini kind="main" onClick={() => void roomSession.approve(member.id)}>
                موافقة
              </Pill>
              <Pill mini onClick={() => void roomSession.deny(member.id)}>
                رفض
              </Pill>
            </>
          }
        />
      ))}
    </Group>
  );
}

/**
 * Shows the people whom roomListeners picks out, with a mark on those whose hand is up. The mark
 * is there for everybody, while the buttons to approve or deny are in Hands, for hosts.
 */
function Listeners({ members, onTap }: { members: readonly RoomMember[]; onTap(id: string): void }) {
  const listeners = roomListeners(members);
  if (listeners.length === 0) return null;
  return (
    <Section title="المستمعون">
      <div className="rm-strip">
        {listeners.map((member) => (
          <button key={member.id} type="button" onClick={() => onTap(member.id)}>
            <span className="rm-marked">
              <RoomFace person={member} />
              {member.hand > 0 && (
                <span className="rm-mark is-hand" role="img" aria-label="رفع يده">
                  <Hand />
                </span>
              )}
            </span>
            <b dir="auto" {...noI18n(true)}>
              {displayName(member)}
            </b>
          </button>
        ))}
      </div>
    </Section>
  );
}

/**
 * Gives at most one hint, and the order matters: a microphone closed by the moderator comes before
 * one that the person can open alone. After that, a hint appears just where speaking must be asked
 * for and the hand isn't up yet; once it is raised, me.hand > 0 and the hint goes away.
 */
function HowToSpeak({ room, me }: { room: Room; me: RoomMember }) {
  const state = micState(me);
  if (state === "forced") return <Note>كتم المشرف ميكروفونك. اطلب منه السماح لتتكلم.</Note>;
  if (state === "muted") return <Note>ميكروفونك مغلق. اضغط الزر ليسمعك الجميع.</Note>;
  if (micWay(me, room) !== "request" || me.hand > 0) return null;
  return <Note>الكلام في هذه الغرفة بطلب: اضغط «اطلب الكلمة» وانتظر موافقة المشرف.</Note>;
}
