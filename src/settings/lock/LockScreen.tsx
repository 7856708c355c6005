/*
 * Draws the PIN pad over the app and hands what is pressed to one `Unlocking` object. The
 * component keeps no entry of its own: it subscribes to that object and redraws message, dots and
 * pad from its view. Presses come from the pad's buttons and from a keydown listener on the
 * window, and both end in `unlocking.press`.
 */
import { Delete, Fingerprint, Lock } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { toAsciiDigits } from "../../core/digits";
import type { Undo } from "../../core/events";
import { useStore } from "../../core/store";
import { Pill } from "../../ui/buttons";
import { biometricUnlockOn } from "./biometrics";
import { hasHiddenCall } from "./hiddenCall";
import { LOCK_PAD_KEYS, type LockPadKey } from "./pin";
import { createUnlocking, pinLength, type Unlocking, type UnlockingView } from "./unlocking";
import "./LockScreen.css";

interface LockScreenProps {
  /** the person hid the screen themselves: the phone's prompt waits until they ask for it */
  manual: boolean;
  onOpen(): void;
  onForgot(): Promise<unknown>;
  hasUnsent(): Promise<boolean>;
}

export function LockScreen({ manual, onOpen, onForgot, hasUnsent }: LockScreenProps) {
  // One object for the life of the mounted screen, holding the callbacks of the first drawing.
  // `AppLockGate` keys the screen by the manual lock's id, so another lock mounts it anew, with
  // nothing typed.
  const [unlocking] = useState(() => createUnlocking(onOpen, onForgot, hasUnsent));
  const view = useStore(unlocking);
  const hasCall = useStore(hasHiddenCall);
  const isBlocked = view.wait > 0;
  const asksPhone = biometricUnlockOn();

  useEffect(() => holdKeys(unlocking), [unlocking]);
  useEffect(() => {
    if (!manual && biometricUnlockOn()) void unlocking.askPhone();
  }, [manual, unlocking]);
  // Depends on `isBlocked`, not on `wait`: going from 30 to 29 leaves the timer running, and
  // reaching 0 stops it.
  useEffect(() => (isBlocked ? device.clock.every(1000, unlocking.countDown) : undefined), [isBlocked, unlocking]);

  return (
    <div className="lock-screen zv-lit" role="dialog" aria-modal="true" aria-label="قفل زورفا">
      <span className="lock-mark" aria-hidden="true">
        <Lock size={30} />
      </span>
      <h1>زورفا مقفل</h1>
      <p className={view.isWrong || isBlocked ? "is-bad" : undefined} role="status" data-tpl="">
        {statusText(view, hasCall)}
      </p>
      <Digits typed={view.entry.length} isWrong={view.isWrong} />
      <div className="lock-pad" dir="ltr">
        {LOCK_PAD_KEYS.map((key) =>
          key ? (
            <button
              key={key}
              type="button"
              aria-label={key === "⌫" ? "حذف" : undefined}
              disabled={view.isChecking || isBlocked}
              onClick={() => unlocking.press(key)}
            >
              {key === "⌫" ? <Delete /> : key}
            </button>
          ) : (
            <span key="gap" />
          ),
        )}
      </div>
      {asksPhone && (
        <Pill icon={<Fingerprint />} onClick={() => void unlocking.askPhone()}>
          فتح بالبصمة أو قفل الهاتف
        </Pill>
      )}
      <button
        type="button"
        className="lock-way-out"
        data-once=""
        disabled={view.isChecking}
        onClick={() => void unlocking.leave()}
      >
        نسيت الرمز؟ سجّل الخروج
      </button>
    </div>
  );
}

function statusText({ wait, isWrong, problem }: UnlockingView, hasCall: boolean): string {
  // The wait outranks the other messages. The number has to stand where the dictionary's row has
  // `{}`: with `wait` 30 the text matches "محاولات كثيرة. حاول بعد {} ثانية.", and other wording
  // would miss that row.
  if (wait > 0) return `محاولات كثيرة. حاول بعد ${wait} ثانية.`;
  if (isWrong) return "الرمز غير صحيح";
  return problem || (hasCall ? "لديك مكالمة. أدخل رمز القفل." : "أدخل رمز القفل");
}

/**
 * Gets the count alone, never the digits: with `typed` 2 and a length of 4, places 0 and 1 are
 * lit.
 */
function Digits({ typed, isWrong }: { typed: number; isWrong: boolean }) {
  return (
    <div className={isWrong ? "lock-digits is-wrong" : "lock-digits"} dir="ltr" aria-hidden="true">
      {Array.from({ length: pinLength() }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a digit is its place
        <i key={index} className={index < typed ? "is-on" : undefined} />
      ))}
    </div>
  );
}

/** While it shows, no key reaches the app behind it, wherever the focus is. */
function holdKeys(unlocking: Unlocking): Undo {
  const onKey = (event: KeyboardEvent) => {
    // Stops the key on its way down, before the focused element's handlers. The browser's default
    // action is left alone, so Tab still moves the focus.
    event.stopPropagation();
    // Brought into the pad's own form first, since `isPadKey` compares exactly: Backspace becomes
    // "⌫". What isn't on the pad enters nothing.
    const key = event.key === "Backspace" ? "⌫" : toAsciiDigits(event.key);
    if (isPadKey(key)) unlocking.press(key);
  };
  addEventListener("keydown", onKey, true);
  return () => removeEventListener("keydown", onKey, true);
}

const isPadKey = (key: string): key is LockPadKey => LOCK_PAD_KEYS.includes(key as LockPadKey);
