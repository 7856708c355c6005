import { Suspense } from "react";
import { chatRef } from "../../core/chatRef";
import type { AppUser } from "../../core/records";
import { useStore } from "../../core/store";
import { lazyScreen } from "../../ui/lazy";
import { keepReview, reviewIn } from "../attach/reviews";
import type { Sendable, Thread } from "../thread/types";
import { DisappearingMessagesSheet } from "./DisappearingMessagesSheet";

const AttachSheet = lazyScreen(async () => (await import("../attach/AttachSheet")).AttachSheet);

/** Whatever is open over a conversation. Who opens something draws it: `actions.openDialog(() => <It … />)`. */
export function ThreadDialogs({ thread, profile }: { thread: Thread; profile: AppUser }) {
  const draw = useStore(thread, ({ dialog }) => dialog);
  return draw ? <Suspense>{draw({ thread, profile })}</Suspense> : null;
}

/**
 * Offers what can be attached, or shows a file that was chosen already, or whose review this chat was left in.
 * `captionNeedsReview`: whether a text addresses somebody else, while the person wants it looked at.
 */
export function openAttachments(
  { actions, chat }: Thread,
  file?: File,
  captionNeedsReview?: (text: string) => boolean,
  onSent?: () => void,
): void {
  const send = (content: Sendable) => {
    onSent?.();
    actions.sendFromComposer(content);
  };
  const key = chatRef(chat.scope, chat.scopeId);
  const review = reviewIn(key);
  actions.openDialog(() => (
    <AttachSheet
      initialFile={file}
      initialReview={review}
      onReview={(now) => keepReview(key, now)}
      captionNeedsReview={captionNeedsReview}
      onFile={(chosen, caption, options) => send({ file: chosen, caption, options })}
      onData={(payload) => send({ payload })}
      onClose={() => {
        keepReview(key, undefined);
        actions.closeDialog();
      }}
    />
  ));
}

export function openTimer({ actions, chat, get }: Thread): void {
  actions.openDialog(() => (
    <DisappearingMessagesSheet
      scope={chat.scope}
      scopeId={chat.scopeId}
      value={get().disappear}
      onClose={actions.closeDialog}
      onChanged={actions.timerChanged}
    />
  ));
}
