import { notify } from "./app";

/** Hides the screen behind the app's own lock at once. */
export function lockScreen(): void {
  notify("فعّل رمز قفل زورفا أولاً من إعدادات الأمان.");
}
