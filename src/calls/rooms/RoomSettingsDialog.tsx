/*
 * Lets a room's settings be edited as a draft, and offers locking and closing the room beside
 * them. The form changes the draft alone, and the save button sends it whole to
 * roomSession.update. Locking and closing act on the room at once and don't send the draft.
 */
import { Check, Lock, LockOpen } from "lucide-react";
import { useState } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { Note } from "../../ui/rows";
import { roomSession } from "../app";
import type { Room } from "../records";
import { ArmedPill } from "./ArmedPill";
import { RoomForm } from "./RoomForm";
import { isRoomTitleValid, type RoomWishes } from "./wishes";

interface RoomSettingsDialogProps {
  room: Room;
  onClose(): void;
}

export function RoomSettingsDialog({ room, onClose }: RoomSettingsDialogProps) {
  const error = useStore(roomSession, ({ error }) => error);
  // The initializer runs on mount, so changes that reach room later don't overwrite what is being
  // typed. It picks the five editable fields, which keeps the rest of the room, such as locked,
  // out of the update.
  const [wishes, setWishes] = useState<RoomWishes>(() => {
    const { title, topic, privacy, micPolicy, seats } = room;
    return { title, topic, privacy, micPolicy, seats };
  });

  const save = async () => {
    // A refused update leaves the dialog open with the draft intact and the error above the
    // button.
    if (await roomSession.update(wishes)) onClose();
  };
  return (
    <Dialog title="إعدادات الغرفة" className="rm-dialog" onClose={onClose}>
      <RoomForm wishes={wishes} onChange={setWishes} />
      <div className="rm-ends">
        <Pill
          icon={room.locked ? <LockOpen /> : <Lock />}
          onClick={() => void roomSession.lock(!room.locked).then(onClose)}
        >
          {room.locked ? "فتح الغرفة للداخلين" : "قفل الغرفة"}
        </Pill>
        <ArmedPill again="اضغط مرة أخرى لإغلاق الغرفة للجميع" onConfirm={() => void roomSession.close().then(onClose)}>
          إغلاق الغرفة
        </ArmedPill>
      </div>
      <DialogFoot>
        {error && <Note tone="error">{error}</Note>}
        <Pill kind="main" icon={<Check />} disabled={!isRoomTitleValid(wishes.title)} onClick={save}>
          حفظ
        </Pill>
      </DialogFoot>
    </Dialog>
  );
}
