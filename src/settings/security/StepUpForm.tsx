/*
 * Puts CodeForm into a dialog and runs onConfirm as a task, whose busy flag and error go back into
 * the form.
 */
import { Dialog } from "../../ui/Dialog";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { CodeForm } from "./CodeForm";

interface StepUpFormProps {
  /**
   * Rejects when the code is refused; the requests then go on waiting and the dialog stays for
   * another try.
   */
  onConfirm(code: string): Promise<void>;
  /**
   * Reached by the button and by closing the dialog alike.
   */
  onCancel(): void;
}

export function StepUpForm({ onConfirm, onCancel }: StepUpFormProps) {
  const { busy, error, run } = useTask();
  return (
    <Dialog fromAfar title="تأكيد عملية حساسة" onClose={onCancel}>
      <CodeForm
        className="security-form"
        label="رمز التحقق"
        busy={busy}
        error={error}
        onCode={(code) => run(() => onConfirm(code), "تعذر التحقق.")}
        onCancel={onCancel}
      >
        <Note>اكتب رمز التحقق بخطوتين (6 أرقام) أو أحد رموز الاسترداد. يبقى التأكيد صالحاً 10 دقائق.</Note>
      </CodeForm>
    </Dialog>
  );
}
