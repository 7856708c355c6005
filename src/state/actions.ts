import type { Clock } from "../core/device";
import { errorText } from "../core/errors/text";
import { createStore, type Readable } from "../core/store";

export interface PassingNotice {
  text: string;
  at: number;
  isBad: boolean;
}

interface ActionsView {
  /** a user's action runs; no other starts meanwhile */
  busy: boolean;
  /** shown under the page, or on the sign-in screen */
  error: string;
  toast: PassingNotice | undefined;
}

/** `tone`: whether it tells of a failure; else its words decide. */
export type Notify = (text: string, tone?: "good" | "bad") => void;

export interface Actions extends Readable<ActionsView> {
  /** Runs one user action at a time. Its failure becomes the page's error line, its success a toast. */
  perform(task: () => Promise<unknown>, success?: string): Promise<void>;
  notify: Notify;
  dismissToast(): void;
  setError(text: string): void;
  /** Another account is there: it neither waits for the last one's action nor hears how that ended. */
  forget(): void;
}

export const TOAST_MS = 4200;

export function createActions(clock: Clock): Actions {
  const view = createStore<ActionsView>({ busy: false, error: "", toast: undefined });
  const patch = (part: Partial<ActionsView>) => view.set((now) => ({ ...now, ...part }));
  let stopToast = () => {};
  let latest = {};

  const dismissToast = () => {
    stopToast();
    patch({ toast: undefined });
  };
  const notify: Actions["notify"] = (text, tone) => {
    dismissToast();
    if (!text) return;
    patch({ toast: { text, at: clock.now(), isBad: tone ? tone === "bad" : soundsBad(text) } });
    stopToast = clock.after(TOAST_MS, dismissToast);
  };

  return {
    ...view,
    notify,
    dismissToast,
    setError: (error) => {
      if (view.get().error !== error) patch({ error });
    },
    forget() {
      latest = {};
      dismissToast();
      patch({ busy: false, error: "" });
    },
    async perform(task, success = "") {
      if (view.get().busy) return;
      const own = {};
      latest = own;
      patch({ busy: true, error: "" });
      let failure = "";
      try {
        await task();
      } catch (error) {
        failure = errorText(error);
      }
      if (own !== latest) return;
      patch({ busy: false, ...(failure && { error: failure }) });
      if (success && !failure) notify(success);
    },
  };
}

// not translated: notices are searched for them
const FAILURE_WORDS = ["تعذر", "فشل", "خطأ", "غير صالح", "لا يمكن", "ممنوع", "انتهت"];

/** Whether a notice tells of a failure. Diacritics don't count: "تعذّر" is "تعذر". */
export function soundsBad(text: string): boolean {
  const plain = text.replace(/[\u064B-\u0652]/g, "");
  return FAILURE_WORDS.some((word) => plain.includes(word));
}
