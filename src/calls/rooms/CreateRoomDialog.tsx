/*
 * Asks for the wishes for a new room and has `roomSession` create it. The form's values live here,
 * while the busy flag and the error come from the session's store.
 */
import { Check } from "lucide-react";
import { useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { Note } from "../../ui/rows";
import { roomSession } from "../app";
import { RoomForm } from "./RoomForm";
import { isRoomTitleValid, ROOM_SEATS_MAX, type RoomWishes } from "./wishes";

const FIRST: RoomWishes = { title: "", topic: "", privacy: "public", micPolicy: "request", seats: ROOM_SEATS_MAX };

export function CreateRoomDialog({ onClose }: { onClose(): void }) {
  const { busy, error } = useStore(roomSession, ({ busy, error }) => ({ busy, error }));
  const [wishes, setWishes] = useState(FIRST);
  // The session outlives this dialog, so an error from an earlier try is wiped when it opens.
  useEffect(() => roomSession.clearError(), []);

  const create = async () => {
    // Closes only on success. Otherwise the dialog stays with what was typed, and the session's
    // error shows above the button.
    if (await roomSession.create(wishes)) onClose();
  };
  return (
    <Dialog title="غرفة جديدة" className="rm-dialog" onClose={onClose}>
      <RoomForm wishes={wishes} onChange={setWishes} hints />
      <DialogFoot>
        {error && <Note tone="error">{error}</Note>}
        <Pill
          kind="main"
          icon={busy ? <span className="id-loader" aria-hidden="true" /> : <Check />}
          disabled={busy || !isRoomTitleValid(wishes.title)}
          onClick={create}
        >
          إنشاء الغرفة
        </Pill>
      </DialogFoot>
    </Dialog>
  );
}
