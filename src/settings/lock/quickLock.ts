/*
 * Hides the screen on request, by a call or by a keyboard shortcut, and asks for a PIN to be set
 * first if there is none.
 */
import type { Undo } from "../../core/events";
import { notify } from "../../state/app";
import { lockNow } from "./lock";
import { pendingManualLock } from "./manualLock";

/** Hides the screen behind the app's own lock at once. */
export function quickPrivacyLock(): void {
  if (!lockNow()) notify("فعّل رمز قفل زورفا أولاً من إعدادات الأمان.", "bad");
}

/** Alt+Shift+L does the same. */
export function startLockKey(): Undo {
  const onKey = (event: KeyboardEvent) => {
    const { code, altKey, shiftKey, ctrlKey, metaKey, isComposing, repeat } = event;
    const isLockKey = code === "KeyL" && altKey && shiftKey && !ctrlKey && !metaKey;
    // A held key or a lock still pending would otherwise create further markers, each locking all
    // tabs anew.
    if (!isLockKey || isComposing || repeat || pendingManualLock()) return;
    event.preventDefault();
    quickPrivacyLock();
  };
  addEventListener("keydown", onKey);
  return () => removeEventListener("keydown", onKey);
}
