/*
 * Puts the residence form into a dialog with a way to put it off. Closing the dialog and pressing
 * the button below the form both call `onLater`; `onSaved` comes from the form after a successful
 * save.
 */
import type { Notify } from "../../state/actions";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { ResidenceForm } from "./ResidenceForm";

interface ResidenceDialogProps {
  notify: Notify;
  onSaved(): void;
  onLater(): void;
}

export function ResidenceDialog({ notify, onSaved, onLater }: ResidenceDialogProps) {
  return (
    <Dialog title="أكمل بيانات السكن" onClose={onLater}>
      <ResidenceForm notify={notify} onSaved={onSaved} />
      <Actions>
        <Pill onClick={onLater}>لاحقاً</Pill>
      </Actions>
    </Dialog>
  );
}
