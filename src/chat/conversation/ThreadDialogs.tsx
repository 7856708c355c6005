import { Flag, UserX } from "lucide-react";
import { Suspense } from "react";
import type { AppUser, Message } from "../../core/records";
import { useStore } from "../../core/store";
import { BlockSenderDialog } from "../../people/dialogs/BlockDialogs";
import { ReportMessageDialog } from "../../people/dialogs/ReportDialogs";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { lazyScreen } from "../../ui/lazy";
import { FlatGroup, Row } from "../../ui/rows";
import type { RowMessage, Thread, ThreadDialog } from "../thread/types";
import { DisappearingMessagesSheet } from "./DisappearingMessagesSheet";

const ForwardDialog = lazyScreen(async () => (await import("../dialogs/ForwardDialog")).ForwardDialog);
const MessageInfo = lazyScreen(async () => (await import("../dialogs/MessageInfo")).MessageInfo);

interface Props {
  thread: Thread;
  profile: AppUser;
}

/** Whatever is open over a conversation. */
export function ThreadDialogs({ thread, profile }: Props) {
  const dialog = useStore(thread, (view) => view.dialog);
  return dialog ? (
    <Suspense>
      <Open thread={thread} profile={profile} dialog={dialog} />
    </Suspense>
  ) : null;
}

function Open({ thread, profile, dialog }: Props & { dialog: ThreadDialog }) {
  const { actions, chat } = thread;
  const { scope, scopeId } = chat;
  const { closeDialog } = actions;
  switch (dialog.kind) {
    case "delete":
      return <DeleteDialog thread={thread} {...dialog} />;
    case "info":
      return (
        <Dialog title="معلومات الرسالة" onClose={closeDialog}>
          <MessageInfo scope={scope} scopeId={scopeId} messageId={dialog.message.id} />
        </Dialog>
      );
    case "more":
      return <MoreDialog thread={thread} message={dialog.message} />;
    case "report":
      return <ReportMessageDialog message={dialog.message} onClose={closeDialog} onBlocked={actions.senderBlocked} />;
    case "block":
      return <BlockSenderDialog message={dialog.message} onClose={closeDialog} onBlocked={actions.senderBlocked} />;
    case "forward":
      return (
        <ForwardDialog messages={dialog.messages} profile={profile} onClose={closeDialog} onDone={actions.forwarded} />
      );
    case "disappear":
      return (
        <DisappearingMessagesSheet
          scope={scope}
          scopeId={scopeId}
          value={thread.get().disappear}
          onClose={closeDialog}
          onChanged={actions.timerChanged}
        />
      );
    default:
      return null; // the composer's own
  }
}

interface DeleteDialogProps {
  thread: Thread;
  messages: RowMessage[];
  forEveryone: boolean;
}

function DeleteDialog({ thread, messages, forEveryone }: DeleteDialogProps) {
  const { closeDialog, removeMessages } = thread.actions;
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

function MoreDialog({ thread, message }: { thread: Thread; message: Message }) {
  const { clearSelection, closeDialog, openDialog } = thread.actions;
  const open = (kind: "report" | "block") => () => {
    clearSelection();
    openDialog({ kind, message });
  };
  return (
    <Dialog title="المزيد" onClose={closeDialog}>
      <FlatGroup>
        <Row tone="danger" icon={<Flag />} title="إبلاغ عن الرسالة" onClick={open("report")} />
        <Row tone="danger" icon={<UserX />} title="حظر المرسل" onClick={open("block")} />
      </FlatGroup>
    </Dialog>
  );
}
