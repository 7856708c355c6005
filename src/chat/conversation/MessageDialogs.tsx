/*
 * Holds the dialogs about chosen messages: deleting them, showing the details of one, and
 * reporting it or blocking its sender. They keep no state of their own and work through the
 * thread's actions, which also open and close them.
 */
import { Flag, UserX } from "lucide-react";
import type { Message } from "../../core/records";
import { BlockSenderDialog } from "../../people/dialogs/BlockDialogs";
import { ReportMessageDialog } from "../../people/dialogs/ReportDialogs";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { lazyScreen } from "../../ui/lazy";
import { FlatGroup, Row } from "../../ui/rows";
import type { RowMessage, Thread } from "../thread/types";

/**
 * The details are loaded when they are first shown, so a chat that never opens them doesn't pay
 * for their code.
 */
const MessageInfo = lazyScreen(async () => (await import("../dialogs/MessageInfo")).MessageInfo);

interface DeleteDialogProps {
  thread: Thread;
  messages: RowMessage[];
  forEveryone: boolean;
}

export function DeleteDialog({ thread, messages, forEveryone }: DeleteDialogProps) {
  // `closeDialog` serves for dismissing. The two delete buttons call `removeMessages` alone and
  // leave the rest to it.
  const { closeDialog, removeMessages } = thread.actions;
  // One message gets a title without a number; three give "حذف 3 رسائل؟".
  const title = messages.length === 1 ? "حذف الرسالة؟" : `حذف ${messages.length} رسائل؟`;
  return (
    <Dialog title={title} onClose={closeDialog}>
      <Actions>
        <Pill onClick={() => removeMessages("hide", messages)}>حذف لديّ فقط</Pill>
        {forEveryone && (
          <Pill kind="danger" onClick={() => removeMessages("delete", messages)}>
            حذف للجميع
          </Pill>
        )}
      </Actions>
    </Dialog>
  );
}

interface OneMessage {
  thread: Thread;
  message: Message;
}

export function MessageInfoDialog({ thread, message }: OneMessage) {
  return (
    <Dialog title="معلومات الرسالة" onClose={thread.actions.closeDialog}>
      <MessageInfo scope={thread.chat.scope} scopeId={thread.chat.scopeId} messageId={message.id} />
    </Dialog>
  );
}

export function MoreDialog({ thread, message }: OneMessage) {
  const { clearSelection, closeDialog, openDialog, senderBlocked } = thread.actions;
  // Builds a click handler for either dialog. Both are given the same props, so one that is added
  // here has to accept them too.
  const open = (What: typeof ReportMessageDialog | typeof BlockSenderDialog) => () => {
    // The selection can go first because `message` is held by this closure, not read from the
    // selection again.
    clearSelection();
    // The thread holds one dialog at a time, so this one takes the place of the menu.
    openDialog(() => <What message={message} onClose={closeDialog} onBlocked={senderBlocked} />);
  };
  return (
    <Dialog title="المزيد" onClose={closeDialog}>
      <FlatGroup>
        <Row tone="danger" icon={<Flag />} title="إبلاغ عن الرسالة" onClick={open(ReportMessageDialog)} />
        <Row tone="danger" icon={<UserX />} title="حظر المرسل" onClick={open(BlockSenderDialog)} />
      </FlatGroup>
    </Dialog>
  );
}
