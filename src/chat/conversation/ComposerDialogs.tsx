/*
 * Renders the dialog that the thread's view currently holds, chosen by its kind. The dialogs get
 * their callbacks from the thread's actions, so closing, sending a file and reporting a scheduled
 * message all go back through the thread, and this component keeps no state of its own.
 */
import { useStore } from "../../core/store";
import { Dialog } from "../../ui/Dialog";
import { lazyScreen } from "../../ui/lazy";
import { Late } from "../compose/Late";
import type { Thread } from "../thread/types";

const AttachSheet = lazyScreen(async () => (await import("../attach/AttachSheet")).AttachSheet);
const ScheduleSendDialog = lazyScreen(async () => (await import("../compose/ScheduleSendDialog")).ScheduleSendDialog);
const AutoApologyForm = lazyScreen(async () => (await import("../compose/AutoApologyForm")).AutoApologyForm);

interface Props {
  thread: Thread;
  disabled: boolean;
  /** the rule for captions, while its switch is on */
  captionNeedsReview: ((text: string) => boolean) | undefined;
}

/** What the composer has opened over the conversation. */
export function ComposerDialogs({ thread, disabled, captionNeedsReview }: Props) {
  const dialog = useStore(thread, (view) => view.dialog);
  const { actions, chat } = thread;
  const { scope, scopeId } = chat;
  // With no dialog the kind is undefined, which ends in the default case like an unknown kind.
  switch (dialog?.kind) {
    case "attach":
      return (
        <Late scope="attach" onClose={actions.closeDialog}>
          <AttachSheet
            initialFile={dialog.file}
            disabled={disabled}
            captionNeedsReview={captionNeedsReview}
            onFile={(file, caption, options) => actions.sendFromComposer({ file, caption, options })}
            onClose={actions.closeDialog}
          />
        </Late>
      );
    // The draft is read with thread.get() and not subscribed to, so a change to the draft alone
    // does not render this again; the text is the one from the latest render.
    case "schedule":
      return (
        <Late scope="send later" onClose={actions.closeDialog}>
          <ScheduleSendDialog
            scope={scope}
            scopeId={scopeId}
            text={thread.get().composer.draft}
            onScheduled={actions.messageScheduled}
            onClose={actions.closeDialog}
          />
        </Late>
      );
    case "apology":
      return (
        <Dialog title="إعداد الاعتذار التلقائي" onClose={actions.closeDialog}>
          <AutoApologyForm scopeId={scopeId} />
        </Dialog>
      );
    default:
      return null;
  }
}
