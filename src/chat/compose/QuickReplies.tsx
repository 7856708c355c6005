/*
 * Shows the quick replies saved for one account and lets the person insert, add or delete them.
 * The list is read from storage once, when the dialog mounts, and after that the component's state
 * leads. A change goes through a helper that returns a new list, then through keep, which stores
 * it and puts the stored form on screen. Picking a reply hands the whole new draft to the parent
 * and closes the dialog.
 */
import { Trash2 } from "lucide-react";
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import {
  addQuickReply,
  appendToDraft,
  cleanQuickReplies,
  loadQuickReplies,
  MAX_QUICK_REPLIES,
  MAX_QUICK_REPLY_LENGTH,
  removeQuickReply,
  saveQuickReplies,
} from "./keptReplies";
import "./QuickReplies.css";

export interface QuickRepliesProps {
  accountId: string;
  /** what is written already */
  draft: string;
  /** receives the text that takes the draft's place */
  onInsert(text: string): void;
}

/** Texts that one writes often. A press puts one into the draft; nothing is sent. */
export function QuickReplies({ accountId, draft, onInsert, onClose }: QuickRepliesProps & { onClose(): void }) {
  const [replies, setReplies] = useState(() => loadQuickReplies(accountId));
  const [written, setWritten] = useState("");
  // Cleaned the way stored replies are, so includes() further down compares like with like: a
  // draft of " a \n b " becomes "a b". A blank draft gives an empty list, fromDraft is undefined,
  // and the link to save it stays hidden.
  const [fromDraft] = cleanQuickReplies([draft]);

  // State takes the list that saving returns, not next itself, so the screen shows the cleaned
  // texts.
  const keep = (next: string[]) => setReplies(saveQuickReplies(accountId, next));
  const add = () => {
    const next = addQuickReply(replies, written);
    // The same array coming back means a blank, a duplicate or a full list. The field then keeps
    // its text.
    if (next === replies) return;
    keep(next);
    setWritten("");
  };

  return (
    <Dialog title="ردود سريعة" className="v2-permission-dialog" onClose={onClose}>
      <Note>اضغط على رد ليوضع في خانة الكتابة. الردود محفوظة على هذا الجهاز فقط، ولا يُرسل شيء حتى تضغط إرسال.</Note>
      {replies.length === 0 && <Note>لا توجد ردود محفوظة بعد.</Note>}
      <div className="quick-list">
        {replies.map((reply) => (
          <div key={reply}>
            <button
              type="button"
              dir="auto"
              onClick={() => {
                // Without room for both, this is the unchanged draft, and the dialog closes all
                // the same.
                onInsert(appendToDraft(draft, reply));
                onClose();
              }}
              {...noI18n(true)}
            >
              {reply}
            </button>
            <button
              type="button"
              className="v2-icon-button"
              aria-label="حذف الرد"
              onClick={() => keep(removeQuickReply(replies, reply))}
            >
              <Trash2 />
            </button>
          </div>
        ))}
      </div>
      {replies.length >= MAX_QUICK_REPLIES ? (
        <Note>{`وصلت إلى ${MAX_QUICK_REPLIES} رداً. احذف رداً لتضيف غيره.`}</Note>
      ) : (
        <form
          className="quick-add"
          onSubmit={(event) => {
            // Otherwise the browser would submit the form itself and load the page anew.
            event.preventDefault();
            add();
          }}
        >
          <input
            className="zv-field"
            dir="auto"
            maxLength={MAX_QUICK_REPLY_LENGTH}
            aria-label="رد جديد"
            placeholder="اكتب رداً جديداً"
            value={written}
            onChange={({ target }) => setWritten(target.value)}
          />
          <Pill type="submit" disabled={!written.trim()}>
            حفظ
          </Pill>
          {fromDraft && !replies.includes(fromDraft) && (
            <button type="button" className="zv-link" onClick={() => keep(addQuickReply(replies, fromDraft))}>
              احفظ النص المكتوب الآن
            </button>
          )}
        </form>
      )}
    </Dialog>
  );
}
