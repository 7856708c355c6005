/*
 * Two dialogs that ask before blocking somebody: one starts from a message, the other from a
 * person. Both send the block through `run` of useTask, which supplies the busy state that
 * disables the buttons and the error shown above them. The caller is told inside the task, after
 * the server has agreed, so a failed block reports nothing and leaves the dialog open for another
 * try.
 */
import { blockPerson } from "../../core/people/report";
import type { Message, Person } from "../../core/records";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { senderName } from "./sender";

interface BlockSenderProps {
  message: Pick<Message, "sender" | "name">;
  onClose(): void;
  /** receives the name shown */
  onBlocked(name: string): void;
}

export function BlockSenderDialog({ message, onClose, onBlocked }: BlockSenderProps) {
  const { busy, error, run } = useTask();
  // Worked out once, so that the title and the caller's `onBlocked` carry the same name.
  const name = senderName(message);
  const block = async () => {
    const done = await run(async () => {
      await blockPerson(message.sender ?? "");
      onBlocked(name);
    }, "تعذر الحظر.");
    // A failure must not close the dialog, or its error would vanish with it.
    if (done) onClose();
  };
  return (
    <Dialog title={`حظر ${name}؟`} onClose={onClose}>
      <Note>لن تصلك رسائله أو مكالماته، ولن يستطيع التواصل معك. يمكنك التراجع من الدعم.</Note>
      <Note>الحظر ينهي الصداقة.</Note>
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={block}>
          حظر
        </Pill>
        <Pill disabled={busy} onClick={onClose}>
          إلغاء
        </Pill>
      </Actions>
    </Dialog>
  );
}

interface BlockPersonProps {
  person: Pick<Person, "id" | "name">;
  onClose(): void;
  onDone(): void;
}

/**
 * Success calls `onDone` alone. Unlike the dialog for a sender, this one doesn't call `onClose`
 * afterwards, so taking it off the screen is up to the caller.
 */
export function BlockPersonDialog({ person, onClose, onDone }: BlockPersonProps) {
  const { busy, error, run } = useTask();
  const block = () =>
    run(async () => {
      await blockPerson(person.id);
      onDone();
    }, "تعذر الحظر.");
  return (
    <Dialog title={`حظر ${person.name}؟`} onClose={onClose}>
      <Note>
        لن يستطيع مراسلتك أو الاتصال بك، وتختفي رسائله من محادثاتك. يمكنك إلغاء الحظر لاحقاً من الإعدادات ثم الخصوصية.
      </Note>
      <Note>الحظر ينهي الصداقة.</Note>
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={block}>
          حظر
        </Pill>
      </Actions>
    </Dialog>
  );
}
