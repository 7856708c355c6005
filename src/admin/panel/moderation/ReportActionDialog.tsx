import { useState } from "react";
import { Pill } from "../../../ui/buttons";
import { Dialog } from "../../../ui/Dialog";
import { Actions, Field } from "../../../ui/fields";
import { Note } from "../../../ui/rows";
import { TermSelect } from "../accounts/TermSelect";
import { REPORT_ACTIONS, type ReportAction } from "./tables";

const TERMS = [24, 168, 720, 0];

interface ReportActionDialogProps {
  action: ReportAction;
  /** how long a ban lasts, in hours; 0 never ends */
  hours: number;
  onHours(hours: number): void;
  busy: boolean;
  onConfirm(note: string): void;
  onClose(): void;
}

export function ReportActionDialog(props: ReportActionDialogProps) {
  const { action, hours, onHours, busy, onConfirm, onClose } = props;
  const [note, setNote] = useState("");
  const isBan = action === "ban";
  return (
    <Dialog className="zv-desk" title={REPORT_ACTIONS[action]} onClose={onClose}>
      <Note>
        {action === "dismiss"
          ? "يُغلق البلاغ وكل البلاغات المشابهة، ويُبلَّغ المُبلِّغون بالنتيجة."
          : "سيُنفَّذ الإجراء ويُغلق كل بلاغ مفتوح عن الرسالة نفسها، ويُبلَّغ المُبلِّغون."}
      </Note>
      {isBan && <TermSelect terms={TERMS} hours={hours} onHours={onHours} />}
      <Field
        label={isBan || action === "warn" ? "ملاحظة (يراها صاحب الحساب)" : "ملاحظة"}
        dir="auto"
        maxLength={300}
        value={note}
        onChange={({ target }) => setNote(target.value)}
      />
      <Actions>
        <Pill kind={isBan ? "danger" : "main"} disabled={busy} onClick={() => onConfirm(note)}>
          تأكيد
        </Pill>
        <Pill onClick={onClose}>إلغاء</Pill>
      </Actions>
    </Dialog>
  );
}
