/*
 * Asks for a note, and for a ban also a term, before a report action is carried out. It sends
 * nothing itself: confirming hands both to `onConfirm`, and the caller decides when to close. Note
 * and term live as long as the dialog is mounted, so they survive a failed attempt.
 */
import { useState } from "react";
import { Pill } from "../../../ui/buttons";
import { Dialog, DialogAbout, DialogFoot } from "../../../ui/Dialog";
import { Actions, Field } from "../../../ui/fields";
import { Note } from "../../../ui/rows";
import { DAY, TermSelect } from "../accounts/TermSelect";
import { REPORT_ACTIONS, type ReportAction } from "./tables";

/**
 * In hours: 168 is 7 × 24, a week, and 720 is 30 × 24, thirty days.
 */
const TERMS = [DAY, 168, 720, 0];

interface ReportActionDialogProps {
  action: ReportAction;
  /** who is reported */
  name: string;
  /**
   * Blocks only the confirm button; cancelling stays possible while a request runs.
   */
  busy: boolean;
  /** `hours` of a ban; 0 never ends */
  onConfirm(note: string, hours: number): void;
  onClose(): void;
}

export function ReportActionDialog(props: ReportActionDialogProps) {
  const { action, name, busy, onConfirm, onClose } = props;
  const [note, setNote] = useState("");
  // Handed to `onConfirm` for other actions too, still at its first value since they show no
  // choice of term. The caller has to ignore it there.
  const [hours, setHours] = useState(DAY);
  const isBan = action === "ban";
  return (
    <Dialog className="zv-desk" title={REPORT_ACTIONS[action]} onClose={onClose}>
      {isBan && <DialogAbout name={name} />}
      <Note>
        {action === "dismiss"
          ? "يُغلق البلاغ وكل البلاغات المشابهة، ويُبلَّغ المُبلِّغون بالنتيجة."
          : "سيُنفَّذ الإجراء ويُغلق كل بلاغ مفتوح عن الرسالة نفسها، ويُبلَّغ المُبلِّغون."}
      </Note>
      {isBan && <TermSelect terms={TERMS} hours={hours} onHours={setHours} />}
      <Field
        label={isBan || action === "warn" ? "ملاحظة (يراها صاحب الحساب)" : "ملاحظة"}
        dir="auto"
        maxLength={300}
        value={note}
        onChange={({ target }) => setNote(target.value)}
      />
      <DialogFoot>
        <Actions>
          <Pill kind={isBan ? "danger" : "main"} disabled={busy} onClick={() => onConfirm(note, hours)}>
            تأكيد
          </Pill>
          <Pill onClick={onClose}>إلغاء</Pill>
        </Actions>
      </DialogFoot>
    </Dialog>
  );
}
