/*
 * Looks for a visible message that gives the draft's meeting another time, and leads to it.
 * Messages are read only when the button is pressed, and the search returns one message at most.
 * Each render then filters that result through the adapter, so a message that is no longer current
 * isn't shown.
 */
import { ArrowUp } from "lucide-react";
import type { ToolHost, VisibleMessage } from "../kit/contract";
import { DraftIsEmpty } from "../kit/draft";
import { Hint, Next, Quote, Reading, Results, Step, Warning } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { findMeetingConflicts, parseMeetingLine } from "./meeting";

/** Warns when the draft gives another time for a meeting than an earlier message. */
export function MeetingConflictTool({ draft, adapter, close }: Pick<ToolHost, "draft" | "adapter" | "close">) {
  const conflicts = useOutcome<VisibleMessage[]>({ of: [draft] });
  // Stands below the hook because React needs the same hooks in the same order on every render,
  // with or without an adapter.
  if (!adapter) return null;
  const standing = conflicts.is === "done" ? conflicts.value.filter(adapter.isCurrent) : [];
  const open = (message: VisibleMessage) => {
    // Asked again at the click, since the message may have stopped being current after the last
    // render. Then the tool stays open and nothing jumps.
    if (!adapter.isCurrent(message)) return;
    close();
    adapter.jump(message.id);
  };
  return (
    <>
      <Step>
        <Hint>براجع آخر الرسائل الظاهرة هون بس لما تكبس. لازم نفس اسم الموعد مع تاريخ ووقت واضحين.</Hint>
        <p className="dt-note">
          مثال: اجتماع التصميم: <bdi dir="ltr">2027-03-08 16:40 +03:00</bdi>
        </p>
        {!draft.trim() && <DraftIsEmpty />}
        <Next
          disabled={!draft.trim()}
          onClick={() => conflicts.run(() => findMeetingConflicts(draft, adapter.readVisible()))}
        >
          راجع تعارض الموعد
        </Next>
      </Step>
      <Results>
        {conflicts.is === "done" && standing.length === 0 && (
          <Reading>
            {parseMeetingLine(draft)
              ? "ما في تعارض ظاهر ضمن الرسائل اللي قدرت أقارنها."
              : "ما قدرت أقرا الموعد من المسودة. اكتبه متل المثال."}
          </Reading>
        )}
        {standing.map((message) => (
          <div key={message.id} className="dt-made">
            <Warning>في وقت مختلف لنفس الموعد برسالة سابقة. ممكن يكون تغيّر؛ تأكّد قبل الإرسال.</Warning>
            <Quote>{message.text}</Quote>
            <Next icon={<ArrowUp aria-hidden="true" />} onClick={() => open(message)}>
              افتح الرسالة الأصلية
            </Next>
          </div>
        ))}
      </Results>
    </>
  );
}
