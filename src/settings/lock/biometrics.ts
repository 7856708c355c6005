/*
 * Wraps the phone's unlock prompt and keeps the setting that allows it as a way past the lock. A
 * missing plugin and a failed call come out as ordinary answers, so callers need no error handling
 * for them. The setting counts only together with a PIN.
 */
import { device } from "../../core/app";
import { nativePlugin } from "../../core/native/shell";
import { readKept } from "./kept";
import { BIOMETRIC_KEY, readAppLock } from "./lock";

interface AppLockPlugin {
  status(): Promise<{ available: boolean; reason: string }>;
  authenticate(prompt: { title: string; subtitle: string }): Promise<{ ok: boolean }>;
}

export type BiometricAnswer = "ok" | "cancelled" | "locked-out" | "unavailable";

const plugin = () => nativePlugin<AppLockPlugin>("ZorvaAppLock");

export const biometricAvailable = (): boolean => plugin() !== undefined;

export async function biometricStatus(): Promise<{ available: boolean; reason: string }> {
  const unsupported = { available: false, reason: "unsupported" };
  // Two ways lead to `unsupported`: a rejected call through `catch`, and a missing plugin through
  // `??`, because the optional chain then yields undefined.
  return (
    (await plugin()
      ?.status()
      .catch(() => unsupported)) ?? unsupported
  );
}

/** Asks for the fingerprint or the phone's own lock. */
export async function biometricAuthenticate(title = "فتح زورفا", subtitle = ""): Promise<BiometricAnswer> {
  try {
    const answer = await plugin()?.authenticate({ title, subtitle });
    return answer?.ok === true ? "ok" : "unavailable";
  } catch (error) {
    // Only these two codes are passed on; a rejection with "timeout", say, becomes "unavailable".
    const { code } = error as { code?: string };
    return code === "cancelled" || code === "locked-out" ? code : "unavailable";
  }
}

/**
 * Needs the PIN as well, so a "1" left in storage turns nothing on without one.
 */
export const biometricUnlockOn = (): boolean => readAppLock() !== null && readKept(BIOMETRIC_KEY) === "1";

export async function enableBiometricUnlock(
  check = () => biometricAuthenticate("تفعيل الفتح بالبصمة"),
): Promise<BiometricAnswer> {
  // Comes before `check`, so without a PIN no prompt appears. After it, only "ok" writes the
  // setting; a cancelled prompt leaves it as it was.
  if (!readAppLock()) return "unavailable";
  const answer = await check();
  if (answer === "ok") device.storage.setItem(BIOMETRIC_KEY, "1");
  return answer;
}

export const disableBiometricUnlock = (): void => device.storage.removeItem(BIOMETRIC_KEY);

const REASONS: Partial<Record<string, string>> = {
  "none-enrolled": "لم تسجّل بصمة أو قفل شاشة في هذا الهاتف. أضفها من إعدادات الأمان في الهاتف أولاً.",
  "no-hardware": "هذا الهاتف لا يدعم البصمة. يمكنك استخدام قفل الشاشة إن وُجد.",
  "hardware-unavailable": "مستشعر البصمة غير متاح الآن. حاول لاحقاً.",
};

/**
 * Reasons without a text of their own, such as "unsupported" from `biometricStatus`, get the
 * general sentence.
 */
export const biometricReasonText = (reason: string): string =>
  REASONS[reason] ?? "الفتح بالبصمة غير متاح على هذا الجهاز.";
