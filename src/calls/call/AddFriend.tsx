/*
 * Lists the friends who may join and, on a tap, ends the running call and asks for a group call
 * with the peer and that friend.
 */
import { requestGroupCall } from "../../core/media";
import type { Person } from "../../core/records";
import { ChatAvatar } from "../../ui/ChatAvatar";
import { Dialog } from "../../ui/Dialog";
import { FlatGroup, Note, Row } from "../../ui/rows";
import { calls } from "../app";

interface AddFriendProps {
  peer: Person;
  /** without the other side of the call */
  friends: Person[];
  onClose(): void;
}

/** Turns the call into a group call with one friend more. */
export function AddFriend({ peer, friends, onClose }: AddFriendProps) {
  const addFriendToCall = (friend: Person) => {
    // Both ids come from the props and the tapped row, not from the call's state, so they still
    // hold once the call is gone. The dialog isn't closed here, as the panel draws it only while
    // the step is "talking".
    calls.hangUp();
    requestGroupCall([peer.id, friend.id]);
  };
  return (
    <Dialog title="إضافة صديق إلى المكالمة" onClose={onClose}>
      <Note>
        ستتحول هذه المكالمة إلى مكالمة جماعية صوتية (حتى 8 أشخاص). تنتهي المكالمة الحالية، وينضم الطرف الآخر والصديق بعد
        أن يوافق كل منهما. لا يوجد فيديو جماعي بعد.
      </Note>
      {friends.length === 0 && <Note>لا يوجد أصدقاء آخرون لإضافتهم.</Note>}
      <FlatGroup>
        {friends.map((friend) => (
          <Row
            key={friend.id}
            lead={<ChatAvatar person={friend} />}
            title={friend.name}
            titleDir="auto"
            hint={friend.username && `@${friend.username}`}
            hintDir="ltr"
            noI18n
            chevron={false}
            onClick={() => addFriendToCall(friend)}
          />
        ))}
      </FlatGroup>
    </Dialog>
  );
}
