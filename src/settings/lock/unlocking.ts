/*
 * Holds the state of one lock screen and turns key presses, the phone's prompt and the way out
 * into changes of it. A PIN that is long enough goes to the shared check, and its answer either
 * opens the screen or updates the view. PIN checks and leaving exclude each other through one
 * flag, while the phone's prompt may stay open beside them. A failure ends in a message and leaves
 * the screen locked.
 */
import { createStore, type Readable } from "../../core/store";
import { type BiometricAnswer, biometricAuthenticate } from "./biometrics";
import { lockWaitSeconds, readAppLock, verifyLockPin } from "./lock";
import { type LockPadKey, PIN_MAX, PIN_MIN } from "./pin";

export interface UnlockingView {
  entry: string;
  /** a PIN is being checked, or the person is on the way out */
  isChecking: boolean;
  /** the last PIN was wrong, and nothing was typed since */
  isWrong: boolean;
  /** seconds in which no PIN is taken */
  wait: number;
  /** what went wrong otherwise */
  problem: string;
}

export interface Unlocking extends Readable<UnlockingView> {
  press(key: LockPadKey): void;
  askPhone(): Promise<void>;
  leave(): Promise<void>;
  countDown(): void;
}

const BIOMETRIC_PROBLEMS: Record<BiometricAnswer, string> = {
  ok: "",
  cancelled: "",
  "locked-out": "تم إيقاف البصمة مؤقتاً. استخدم الرمز.",
  unavailable: "تعذر استخدام البصمة. استخدم الرمز.",
};

const UNSENT = "في محادثاتك نص لم تكمله أو ملف لم يُرسل. اضغط مرة أخرى لتسجيل الخروج وحذفه.";

export const pinLength = (): number => readAppLock()?.len ?? PIN_MIN;

/** One lock screen's attempts at opening, by PIN or by the phone. */
export function createUnlocking(
  open: () => void,
  forgot: () => Promise<unknown>,
  hasUnsent: () => Promise<boolean>,
): Unlocking {
  const view = createStore<UnlockingView>({
    entry: "",
    isChecking: false,
    isWrong: false,
    wait: lockWaitSeconds(),
    problem: "",
  });
  const patch = (part: Partial<UnlockingView>) => view.set((now) => ({ ...now, ...part }));
  // Kept out of the view, so that an open prompt does not block typing; it merely prevents a
  // second prompt.
  let phoneAsks = false;
  // Counts started checks, so that an answer from the phone can tell whether one began after its
  // question.
  let checks = 0;

  const beginCheck = () => {
    checks++;
    patch({ isChecking: true, problem: "" });
  };
  /** A PIN that was changed or removed meanwhile opens nothing. */
  const openIfSame = (hash: string) => {
    // The salt is random for each PIN, so even setting the same PIN again gives another hash.
    if (readAppLock()?.hash === hash) open();
  };

  const check = async (pin: string) => {
    const hash = readAppLock()?.hash;
    if (!hash) return;
    beginCheck();
    try {
      const answer = await verifyLockPin(pin);
      // The entry is emptied either way, so the next attempt starts from the first digit.
      patch({ isChecking: false, entry: "", isWrong: !answer.ok, wait: answer.ok ? 0 : answer.wait });
      if (answer.ok) openIfSame(hash);
    } catch {
      patch({ isChecking: false, entry: "", problem: "تعذر التأكد من الرمز. الشاشة ما زالت محمية." });
    }
  };

  return {
    ...view,
    press(key) {
      const { entry, isChecking, wait } = view.get();
      // The pad's empty key is an empty string and is dropped here too.
      if (isChecking || wait > 0 || !key) return;
      const next = key === "⌫" ? entry.slice(0, -1) : (entry + key).slice(0, PIN_MAX);
      patch({ entry: next, isWrong: false, problem: "" });
      // Deleting never starts a check, even if enough digits remain.
      if (key !== "⌫" && next.length >= pinLength()) void check(next);
    },
    async askPhone() {
      const hash = readAppLock()?.hash;
      if (!hash || phoneAsks || view.get().isChecking) return;
      const checksBefore = checks;
      phoneAsks = true;
      const answer = await biometricAuthenticate();
      // Cleared before the early return below, or the prompt could not be asked again.
      phoneAsks = false;
      // Who began to type a PIN meanwhile is answered by that.
      if (checks !== checksBefore) return;
      patch({ problem: BIOMETRIC_PROBLEMS[answer], isWrong: false });
      if (answer === "ok") openIfSame(hash);
    },
    async leave() {
      const { isChecking, problem } = view.get();
      if (isChecking) return;
      beginCheck();
      try {
        // The warning itself is the memory of the first press. Typing or a new check clears it,
        // and then the question is asked again.
        if (problem !== UNSENT && (await hasUnsent()))
          return patch({ isChecking: false, isWrong: false, problem: UNSENT });
        await forgot();
        patch({ isChecking: false });
      } catch {
        patch({ isChecking: false, problem: "تعذر تسجيل الخروج. الشاشة ما زالت محمية." });
      }
    },
    // The wait is read anew from the clock rather than reduced by one, so late or skipped ticks do
    // no harm.
    countDown: () => patch({ wait: lockWaitSeconds(), isWrong: false }),
  };
}
