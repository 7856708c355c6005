/*
 * Asks before clearing a chat, sends the request and then spreads the news in two ways. The event
 * "chat-cleared" tells the rest of the app, while `onDone` tells whoever opened the dialog.
 * `fromList` changes only the wording, not the request.
 */
import { api } from "../../core/app";
import { chatRef } from "../../core/chatRef";
import { emit } from "../../core/events";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogAbout } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";

interface ClearChatDialogProps {
  scope: "dm" | "group";
  scopeId: string;
  /** the person's or the group's */
  name: string;
  onClose(): void;
  /**
   * Called instead of `onClose` after a successful clear, so the caller has to take the dialog
   * away here too.
   */
  onDone(): void;
  /** asked from the chat list, where the chat's row goes away */
  fromList?: boolean;
}

/** Clears a chat's messages for this account only. */
export function ClearChatDialog({ scope, scopeId, name, onClose, onDone, fromList = false }: ClearChatDialogProps) {
  const { busy, error, run } = useTask();
  const clear = async () => {
    const done = await run(async () => {
      await api("/messages", { scope, scopeId, action: "clear" });
      // Belongs inside the task: the event must go out even if the dialog was closed while the
      // request ran, whereas `onDone` is then left out. For the group g1 it carries "group:g1".
      emit("chat-cleared", chatRef(scope, scopeId));
    }, "تعذر مسح المحادثة.");
    if (done) onDone();
  };
  return (
    <Dialog title={fromList ? "حذف المحادثة؟" : "مسح محتوى الدردشة؟"} onClose={onClose}>
      <DialogAbout name={name} />
      {scope === "group" ? (
        <Note>ستختفي كل الرسائل الحالية من هذه المجموعة عندك فقط، وتبقى عضواً فيها.</Note>
      ) : (
        <>
          <Note>ستختفي كل الرسائل الحالية من هذه المحادثة عندك فقط، ولن تتأثر نسخة الطرف الآخر.</Note>
          <Note>صاحبها يبقى في «أصدقائي»، وتستطيع مراسلته والاتصال به متى شئت.</Note>
        </>
      )}
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="danger" disabled={busy} onClick={clear}>
          {fromList ? "حذف المحادثة" : "مسح المحتوى"}
        </Pill>
      </Actions>
    </Dialog>
  );
}
