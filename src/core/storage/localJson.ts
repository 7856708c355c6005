import type { KeyValue } from "../device";

/** What the phone keeps as JSON under a key; null when there is none, it is damaged or the phone refuses. */
export function readLocalJson(key: string, storage?: Pick<KeyValue, "getItem">): unknown {
  try {
    return JSON.parse((storage ?? localStorage).getItem(key) ?? "null");
  } catch {
    return null;
  }
}

export function writeLocalJson(key: string, value: unknown, storage?: Pick<KeyValue, "setItem">): void {
  try {
    (storage ?? localStorage).setItem(key, JSON.stringify(value));
  } catch {
    throw new Error("تعذر حفظ البيانات على هذا الجهاز. تحقق من مساحة التخزين وإتاحة التخزين للتطبيق ثم أعد المحاولة.");
  }
}

/** The same for what also holds without being kept: a full phone has it until the next start. False when it refused. */
export function tryLocalJson(key: string, value: unknown, storage?: Pick<KeyValue, "setItem">): boolean {
  try {
    writeLocalJson(key, value, storage);
    return true;
  } catch {
    return false;
  }
}

/** False when the phone refused, and the value is still there. */
export function tryForgetLocal(key: string, storage?: Pick<KeyValue, "removeItem">): boolean {
  try {
    (storage ?? localStorage).removeItem(key);
    return true;
  } catch {
    return false;
  }
}
