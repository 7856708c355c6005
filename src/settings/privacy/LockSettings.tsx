/*
 * Manages the app lock on this device: setting, changing or removing the PIN, unlocking by
 * biometrics and the delay before locking. The lock module holds the real state; the component and
 * its biometrics hook keep copies and read them again whenever `subscribeAppLock` reports a
 * change. An open PIN form hides the rows and choices that depend on a lock.
 */
import { Fingerprint, KeyRound, Lock } from "lucide-react";
import { useEffect, useState } from "react";
import { Choices, Group, Note, Row, Section } from "../../ui/rows";
import {
  type BiometricAnswer,
  biometricAvailable,
  biometricReasonText,
  biometricStatus,
  biometricUnlockOn,
  disableBiometricUnlock,
  enableBiometricUnlock,
} from "../lock/biometrics";
import { readAppLock, setLockDelay, subscribeAppLock } from "../lock/lock";
import { PinForm } from "./PinForm";

/** Seconds in the background, as text. */
export const LOCK_DELAYS = [
  { id: "0", title: "فوراً" },
  { id: "60", title: "بعد دقيقة" },
  { id: "300", title: "بعد 5 دقائق" },
  { id: "1800", title: "بعد 30 دقيقة" },
];

export function LockSettings() {
  const [lock, setLock] = useState(readAppLock);
  // Undefined means closed. The form is keyed by this mode, so going from "set" to "remove" mounts
  // a fresh one and drops the digits typed so far.
  const [form, setForm] = useState<"set" | "remove">();
  const biometrics = useBiometrics();
  // The effect returns what `subscribeAppLock` returns, so React calls that as the cleanup on
  // unmount.
  useEffect(() => subscribeAppLock(() => setLock(readAppLock())), []);

  // Choices work with text ids while the lock stores a number: "300" is saved as 300 and turned
  // back by `String(lock.after)` to find the selected option.
  const chooseDelay = (after: string) => {
    setLockDelay(Number(after));
    setLock(readAppLock());
  };
  return (
    <>
      <Section>
        <Group title="قفل التطبيق">
          <Row
            icon={<Lock />}
            title="رمز القفل"
            hint={lock ? "التطبيق يطلب الرمز عند فتحه" : "اطلب رمزاً من 4 إلى 6 أرقام عند فتح زورفا"}
            checked={lock !== null}
            onClick={() => setForm(lock ? "remove" : "set")}
          />
          {form && <PinForm key={form} mode={form} hasPin={lock !== null} onClose={() => setForm(undefined)} />}
          {lock && !form && biometricAvailable() && (
            <Row
              icon={<Fingerprint />}
              title="الفتح بالبصمة أو قفل الهاتف"
              hint="يطلب زورفا بصمتك أو قفل هاتفك بدل كتابة الرمز؛ يبقى الرمز بديلاً دائماً"
              checked={biometrics.isOn}
              onClick={() => void biometrics.toggle()}
            />
          )}
          {lock && !form && <Row icon={<KeyRound />} title="تغيير الرمز" onClick={() => setForm("set")} />}
        </Group>
        {biometrics.error && <Note tone="error">{biometrics.error}</Note>}
      </Section>
      {lock && !form && (
        <Section title="وقت القفل">
          <Choices label="وقت القفل" options={LOCK_DELAYS} value={String(lock.after)} onChange={chooseDelay} />
        </Section>
      )}
    </>
  );
}

function useBiometrics() {
  const [isOn, setIsOn] = useState(biometricUnlockOn);
  const [error, setError] = useState("");
  useEffect(() => subscribeAppLock(() => setIsOn(biometricUnlockOn())), []);

  const toggle = async () => {
    setError("");
    if (isOn) disableBiometricUnlock();
    else {
      // Availability is asked first, so a phone that cannot do it gets the reason and
      // `enableBiometricUnlock` is not called.
      const { available, reason } = await biometricStatus();
      setError(available ? refusalText(await enableBiometricUnlock()) : biometricReasonText(reason));
    }
    // Reads the stored state instead of flipping the copy, because a refused or cancelled check
    // must not show as on.
    setIsOn(biometricUnlockOn());
  };
  return { isOn, error, toggle };
}

/**
 * An empty text hides the error note; an answer without a text of its own gets the one for
 * "unsupported".
 */
function refusalText(answer: BiometricAnswer): string {
  if (answer === "ok") return "";
  if (answer === "cancelled") return "لم يتم التفعيل: أُلغي التحقق.";
  if (answer === "locked-out") return "البصمة موقوفة مؤقتاً. حاول لاحقاً.";
  return biometricReasonText("unsupported");
}
