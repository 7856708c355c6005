/*
 * Lets a person pick one reason for a report and passes it to onSend. The reason "other" opens a
 * text field, whose trimmed words go along as the detail. useTask runs the sending and supplies
 * the busy flag and the error shown above the buttons. A success doesn't close the sheet from
 * here, so that falls to onSend.
 */
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { Actions, TextArea } from "../../ui/fields";
import { Note, Row } from "../../ui/rows";
import { useTask } from "../../ui/useTask";

/**
 * The first part of each pair goes to onSend, the second is what people read.
 */
export const WATCH_REPORT_REASONS = [
  ["illegal", "غير قانوني"],
  ["sexual", "جنسي"],
  ["violence", "عنف"],
  ["hate", "كراهية"],
  ["spam", "مزعج"],
  ["copyright", "حقوق نشر"],
  ["other", "غير ذلك"],
] as const;

const SHORTEST = 3;

interface WatchReportSheetProps {
  onSend(reason: string, detail: string): Promise<void>;
  onClose(): void;
}

/** Tells the staff what is wrong with a link. */
export function WatchReportSheet({ onSend, onClose }: WatchReportSheetProps) {
  const [reason, setReason] = useState("");
  const [text, setText] = useState("");
  const { busy, error, run } = useTask();
  // Words typed under "other" stay in the field's state when another reason is picked, but an
  // empty detail is sent then.
  const detail = reason === "other" ? text.trim() : "";
  // For "other", " ab " trims to 2 characters and keeps the button off; "abc" has 3 and turns it
  // on.
  const canSend = reason !== "" && (reason !== "other" || detail.length >= SHORTEST);
  return (
    <Dialog title="إبلاغ عن المحتوى" onClose={onClose}>
      <div className="zv-choices" role="radiogroup" aria-label="سبب البلاغ">
        {WATCH_REPORT_REASONS.map(([id, label]) => (
          <Row key={id} title={label} selected={id === reason} onClick={() => setReason(id)} />
        ))}
      </div>
      {reason === "other" && (
        <TextArea
          label="اشرح السبب بكلماتك"
          rows={3}
          maxLength={300}
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
      )}
      {error && <Note tone="error">{error}</Note>}
      <DialogFoot>
        <Actions>
          <Pill
            kind="main"
            disabled={busy || !canSend}
            onClick={() => void run(() => onSend(reason, detail), "تعذر إرسال البلاغ.")}
          >
            إرسال البلاغ
          </Pill>
          <Pill onClick={onClose}>إلغاء</Pill>
        </Actions>
      </DialogFoot>
    </Dialog>
  );
}
