/*
 * Lists the friends who aren't in the room and sends each an invitation on request. The members
 * come live from roomSession, so a friend who joins drops off the list while the dialog is open. A
 * failed invitation shows through the session's error, and its button stays ready for another try.
 */
import { useState } from "react";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Note, Row } from "../../ui/rows";
import { roomSession } from "../app";
import { displayName } from "../effects/room";
import "./RoomInviteDialog.css";

interface RoomInviteDialogProps {
  friends: Person[];
  onClose(): void;
}

export function RoomInviteDialog({ friends, onClose }: RoomInviteDialogProps) {
  const { members, error } = useStore(roomSession, ({ members, error }) => ({ members, error }));
  // Ids invited since the dialog was mounted; opening it again starts with an empty list.
  const [invited, setInvited] = useState<string[]>([]);

  const absent = friends.filter((friend) => !members.some(({ id }) => id === friend.id));
  const invite = async (id: string) => {
    // Marks the friend after the session confirms. The updater form matters because several
    // invitations can be under way at once, and each must add to the latest list.
    if (await roomSession.invite(id)) setInvited((before) => [...before, id]);
  };
  return (
    <Dialog title="ادعُ صديقاً" className="rm-invite" onClose={onClose}>
      {error && <Note tone="error">{error}</Note>}
      {absent.length === 0 && <Note>لا يوجد أصدقاء لدعوتهم الآن.</Note>}
      <FlatGroup>
        {absent.map((friend) => {
          const isInvited = invited.includes(friend.id);
          return (
            <Row
              key={friend.id}
              lead={<ChatAvatar person={friend} />}
              title={displayName(friend)}
              noI18n="title"
              trailing={
                <Pill mini kind={isInvited ? "quiet" : "main"} disabled={isInvited} onClick={() => invite(friend.id)}>
                  {isInvited ? "تمت الدعوة" : "دعوة"}
                </Pill>
              }
            />
          );
        })}
      </FlatGroup>
    </Dialog>
  );
}
