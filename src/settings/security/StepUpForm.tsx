import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions, Field } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { CODE_MIN, cleanSecurityCode } from "./code";

interface StepUpFormProps {
  onConfirm(code: string): Promise<void>;
  onCancel(): void;
}

export function StepUpForm({ onConfirm, onCancel }: StepUpFormProps) {
  const [code, setCode] = useState("");
  const { busy, error, run } = useTask();
  return (
    <Dialog title="تأكيد عملية حساسة" onClose={onCancel}>
      <Note>اكتب رمز التحقق بخطوتين (6 أرقام) أو أحد رموز الاسترداد. يبقى التأكيد صالحاً 10 دقائق.</Note>
      <form
        className="security-form"
        onSubmit={(event) => {
          event.preventDefault();
          void run(() => onConfirm(code), "تعذر التحقق.");
        }}
      >
        <Field
          code
          label="رمز التحقق"
          autoComplete="one-time-code"
          autoCapitalize="none"
          value={code}
          onChange={({ target }) => setCode(cleanSecurityCode(target.value))}
        />
        {error && <Note tone="error">{error}</Note>}
        <Actions>
          <Pill kind="main" type="submit" disabled={busy || code.length < CODE_MIN}>
            تأكيد
          </Pill>
          <Pill onClick={onCancel}>إلغاء</Pill>
        </Actions>
      </form>
    </Dialog>
  );
}
