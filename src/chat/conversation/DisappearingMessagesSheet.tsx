/*
 * Lets a person choose how long the new messages of one chat last. A choice goes to the server
 * first; once that has succeeded, a `chat-action` event tells the rest of the app, then the opener
 * hears of it and the sheet closes. After a failure it stays open with the error below the
 * choices.
 */
import { Timer, TimerOff } from "lucide-react";
import { api } from "../../core/app";
import { chatRef } from "../../core/chatRef";
import { emit } from "../../core/events";
import type { ChatScope } from "../../core/records";
import { Dialog } from "../../ui/Dialog";
import { Choices, Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { DISAPPEARING_CHOICES } from "./timer";
import "../attach/AttachSheet.css";

interface Props {
  scope: ChatScope;
  scopeId: string;
  /** the current timer, in seconds */
  value: number;
  onClose(): void;
  onChanged?(seconds: number): void;
}

export function DisappearingMessagesSheet({ scope, scopeId, value, onClose, onChanged }: Props) {
  const { busy, error, run } = useTask();
  const choose = async (seconds: number) => {
    const change = async () => {
      // If this rejects, the event below is skipped, so nothing else in the app takes on a timer
      // that the server has refused.
      await api("/messages", { scope, scopeId, action: "disappear", seconds });
      // Also when the person has closed the sheet meanwhile: the chat's timer is another one now.
      emit("chat-action", { key: chatRef(scope, scopeId), action: "disappear", seconds });
    };
    // A falsy result means that the change failed. Returning here keeps `onChanged` for timers
    // that have really been set.
    if (!(await run(change, "تعذر تغيير المؤقت."))) return;
    onChanged?.(seconds);
    onClose();
  };
  return (
    <Dialog title="الرسائل ذاتية الاختفاء" className="attach-sheet" onClose={onClose}>
      <Note>
        تُحذف الرسائل الجديدة نهائياً من المحادثة بعد المدة التي تختارها، مع مرفقاتها. لا تتأثر الرسائل المرسلة قبل
        التفعيل.
      </Note>
      <Choices
        label="المدة"
        value={value}
        disabled={busy}
        options={DISAPPEARING_CHOICES.map(({ seconds, label }) => ({
          id: seconds,
          title: label,
          icon: seconds ? <Timer /> : <TimerOff />,
        }))}
        onChange={(seconds) => void choose(seconds)}
      />
      {error && <Note tone="error">{error}</Note>}
    </Dialog>
  );
}
