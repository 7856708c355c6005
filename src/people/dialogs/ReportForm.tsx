/*
 * The form shared by the reports on messages and on persons: a reason, an optional note and a
 * choice to block as well. `send` files the report first and blocks second, both in one task, so
 * they share one busy state and one error line. It ends in `onSent` for a report alone, or in
 * `onBlocked` followed by `onClose` with a block.
 */
import { type ReactNode, useState } from "react";
import { api } from "../../core/app";
import { blockPerson, REPORT_REASONS } from "../../core/people/report";
import { Pill } from "../../ui/buttons";
import { DialogFoot } from "../../ui/Dialog";
import { TextArea } from "../../ui/fields";
import { Choices, Note, Row } from "../../ui/rows";
import { useTask } from "../../ui/useTask";

const NOTE_MAX = 300;
const REASONS = REPORT_REASONS.map(([id, title]) => ({ id, title }));

interface ReportFormProps {
  /** what is reported: a message, or a person */
  about: { messageId: string } | { targetUser: string };
  person: { id: string; name: string };
  quote?: ReactNode;
  onSent(): void;
  onBlocked(): void;
  onClose(): void;
}

export function ReportForm({ about, person, quote, onSent, onBlocked, onClose }: ReportFormProps) {
  // Undefined until a choice is made: no reason is preselected, and `send` relies on that.
  const [reason, setReason] = useState<string>();
  const [note, setNote] = useState("");
  const [blocks, setBlocks] = useState(false);
  const { busy, error, run, setError } = useTask();

  const send = async () => {
    // Stops before the task starts, so nothing reaches the server without a reason.
    if (!reason) return setError("اختر سبب البلاغ.");
    const done = await run(async () => {
      // `about` adds either `messageId` or `targetUser`, which tells the server what is reported.
      await api("/reports", { action: "create", ...about, reason, note: note.trim() });
      if (!blocks) return;
      // Reached only once the report was accepted: a failed report blocks nobody.
      await blockPerson(person.id);
      onBlocked();
    }, "تعذر إرسال البلاغ. حاول مرة أخرى.");
    if (done) (blocks ? onClose : onSent)();
  };
  return (
    <>
      {quote}
      <Choices label="سبب البلاغ" value={reason} options={REASONS} onChange={setReason} />
      <TextArea
        rows={2}
        maxLength={NOTE_MAX}
        placeholder="تفاصيل إضافية (اختياري)"
        aria-label="تفاصيل إضافية (اختياري)"
        value={note}
        onChange={(event) => setNote(event.target.value)}
      />
      <Row title={`حظر ${person.name} أيضاً`} multi selected={blocks} onClick={() => setBlocks(!blocks)} />
      <DialogFoot>
        {error && <Note tone="error">{error}</Note>}
        <Pill kind="main" disabled={busy} onClick={send}>
          {busy ? "جارٍ الإرسال…" : blocks ? "إبلاغ وحظر" : "إرسال البلاغ"}
        </Pill>
      </DialogFoot>
    </>
  );
}
