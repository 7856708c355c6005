/*
 * Asks for the PINs needed to set, change or remove the app lock, and applies the change once they
 * pass. Submitting runs the checks and the write as one task, and a check stops the write by
 * throwing an error with the text for the person.
 */
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { Actions, Field } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { useTask } from "../../ui/useTask";
import { clearAppLock, readAppLock, setAppLockPin, verifyLockPin } from "../lock/lock";
import { isLockPin, PIN_MAX } from "../lock/pin";
import { onlyDigits } from "../security/code";
import "./PinForm.css";

/**
 * Seconds. Matches the "60" entry of `LOCK_DELAYS`, so a new lock has a selected option in the
 * settings.
 */
const FIRST_DELAY = 60;

interface PinFormProps {
  mode: "set" | "remove";
  /** Whoever holds the open phone must know the PIN to change it or take it away. */
  hasPin: boolean;
  onClose(): void;
}

export function PinForm({ mode, hasPin, onClose }: PinFormProps) {
  const [current, setCurrent] = useState("");
  const [pin, setPin] = useState("");
  const [again, setAgain] = useState("");
  const { busy, error, run } = useTask();
  const isNew = mode === "set";

  const apply = async () => {
    // The new PIN is checked before the current one, so a typo in the repeat never reaches
    // `verifyLockPin`.
    if (isNew) checkNewPin(pin, again);
    // Runs even when there is no PIN yet, with an empty text; a first setup goes through only if
    // `verifyLockPin` answers ok to that.
    await checkCurrentPin(current);
    // Changing the PIN keeps the chosen delay. `??` matters here: a delay of 0 locks at once and
    // must not turn into 60.
    if (isNew) await setAppLockPin(pin, readAppLock()?.after ?? FIRST_DELAY);
    else clearAppLock();
  };
  return (
    <form
      className="zv-panel"
      onSubmit={async (event) => {
        event.preventDefault();
        // Closes only after success; otherwise the form stays with what was typed.
        if (await run(apply, "تعذر حفظ الرمز.")) onClose();
      }}
    >
      {hasPin && <PinField label="الرمز الحالي" value={current} onChange={setCurrent} />}
      {isNew && (
        <>
          <PinField label="الرمز الجديد" value={pin} onChange={setPin} />
          <PinField label="تأكيد الرمز" value={again} onChange={setAgain} />
        </>
      )}
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="main" type="submit" disabled={busy}>
          {isNew ? "حفظ الرمز" : "إلغاء القفل"}
        </Pill>
        <Pill onClick={onClose}>إلغاء</Pill>
      </Actions>
    </form>
  );
}

function PinField({ label, value, onChange }: { label: string; value: string; onChange(pin: string): void }) {
  return (
    <Field
      code
      className="pin-field"
      label={label}
      inputMode="numeric"
      autoComplete="off"
      placeholder="••••"
      value={value}
      onChange={({ target }) => onChange(onlyDigits(target.value, PIN_MAX))}
    />
  );
}

function checkNewPin(pin: string, again: string): void {
  if (!isLockPin(pin)) throw new Error("الرمز من 4 إلى 6 أرقام.");
  if (pin !== again) throw new Error("الرمزان غير متطابقين.");
}

async function checkCurrentPin(pin: string): Promise<void> {
  const answer = await verifyLockPin(pin);
  // A `wait` above 0 is in seconds and is shown as the time until the next try; with 0 the PIN was
  // simply wrong.
  if (!answer.ok) throw new Error(answer.wait > 0 ? `حاول بعد ${answer.wait} ثانية.` : "الرمز غير صحيح.");
}
