/*
 * Shows one member of the room with the actions that the viewer may take on them. It is given an
 * id and looks the member up in roomSession at each change, so role, seat and available actions
 * stay current. An action that succeeds closes the sheet; one that fails leaves it open with the
 * session's error.
 */
import { Gift } from "lucide-react";
import { useEffect, useEffectEvent } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Note } from "../../ui/rows";
import { roomSession } from "../app";
import { RoomFace } from "../effects/RoomFace";
import { displayName } from "../effects/room";
import type { RoomMember } from "../records";
import { ArmedPill } from "./ArmedPill";
import { CONFIRMED_ROOM_ACTIONS, isSeated, ROOM_ACTION_LABELS, type RoomAction, roomActionsFor } from "./seats";
import "./RoomMemberSheet.css";

interface RoomMemberSheetProps {
  memberId: string;
  onClose(): void;
  onGift(member: RoomMember): void;
}

/** Somebody in the room, and what one may do for them or with them. */
export function RoomMemberSheet({ memberId, onClose, onGift }: RoomMemberSheetProps) {
  const { me, member, error } = useStore(roomSession, ({ me, members, error }) => ({
    me,
    member: members.find(({ id }) => id === memberId),
    error,
  }));
  // Lets the effect call the latest onClose without listing it as a dependency; a new callback
  // from the parent doesn't run the effect again.
  const close = useEffectEvent(onClose);
  // When the member leaves the room the lookup finds nothing, and the sheet closes itself. The
  // parent's state may not change during render, hence the effect; until it has run, the sheet
  // draws nothing.
  useEffect(() => {
    if (!member) close();
  }, [member]);
  if (!member) return null;

  const isMe = member.id === me?.id;
  const actions = roomActionsFor(me, member);
  // Expects a promise of success: true closes the sheet, false keeps it open so that the error can
  // be read.
  const finish = async (deed: Promise<boolean>) => {
    if (await deed) onClose();
  };
  return (
    <Dialog title={displayName(member)} titleRaw className="rm-dialog" onClose={onClose}>
      <div className="rm-who">
        <RoomFace person={member} />
        <span className="zv-lean">{roleText(member)}</span>
      </div>
      {error && <Note tone="error">{error}</Note>}
      <div className="rm-acts">
        {isMe && isSeated(member) && <Pill onClick={() => roomSession.stand().then(onClose)}>انزل من المقعد</Pill>}
        {!isMe && (
          <Pill icon={<Gift />} onClick={() => onGift(member)}>
            أرسل هدية
          </Pill>
        )}
        {actions.map((action) =>
          CONFIRMED_ROOM_ACTIONS.includes(action) ? (
            <ArmedPill key={action} again="اضغط مرة أخرى للتأكيد" onConfirm={() => finish(act(action, member.id))}>
              {ROOM_ACTION_LABELS[action]}
            </ArmedPill>
          ) : (
            <Pill key={action} onClick={() => finish(act(action, member.id))}>
              {ROOM_ACTION_LABELS[action]}
            </Pill>
          ),
        )}
      </div>
      {!isMe && actions.length === 0 && <Note>لا توجد إجراءات متاحة لك على هذا الشخص.</Note>}
    </Dialog>
  );
}

/**
 * Two actions are names of roles and go to setRole; "moderator" becomes setRole(userId,
 * "moderator"). Any other action is itself the name of a roomSession method that takes the user's
 * id, so a new RoomAction needs a method of that name or a branch here.
 */
const act = (action: RoomAction, userId: string): Promise<boolean> =>
  action === "moderator" || action === "member" ? roomSession.setRole(userId, action) : roomSession[action](userId);

/**
 * The role is looked at before the seat: a moderator reads as moderator whether seated or not, and
 * the seat is told for plain members.
 */
function roleText(member: RoomMember): string {
  if (member.role === "owner") return "صاحب الغرفة";
  if (member.role === "moderator") return "مشرف";
  return isSeated(member) ? "على مقعد" : "مستمع";
}
