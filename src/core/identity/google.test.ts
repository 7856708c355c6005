/*
 * Checks that a failed Google sign-in yields the right message and is told apart from a cancelled
 * one, and that a limited wait ends either way.
 */
import { expect, it } from "vitest";
import { signInErrorInfo, withTimeout } from "./google";

const coded = (code: string, message = "Firebase: Error") => Object.assign(new Error(message), { code });

it.each([
  [coded("google-12501"), "", true],
  [coded("auth/popup-closed-by-user"), "", true],
  [new Error("The user Canceled"), "", true],
  [coded("google-7"), "لا يوجد اتصال بالإنترنت.", false],
  [coded("google-10"), "بصمة توقيع التطبيق غير مسجّلة لدى Google.", false],
  [coded("google-8", "internal"), "internal", false],
  [{ code: "x" }, "تعذر تسجيل الدخول عبر Google.", false],
  [undefined, "تعذر تسجيل الدخول عبر Google.", false],
])("a sign-in that fails with %s", (error, message, cancelled) => {
  const info = signInErrorInfo(error);
  expect(info.cancelled).toBe(cancelled);
  // `toContain` lets a row name only the start of a message, as for `google-7`, whose full text
  // goes on.
  expect(info.message).toContain(message);
});

it("gives up on a task that never ends", async () => {
  const never = new Promise(() => {});
  // The task never settles, so only the 1 ms timer can end the race.
  await expect(withTimeout(never, 1, "google-timeout", "late")).rejects.toMatchObject({
    code: "google-timeout",
    message: "late",
  });
  expect(await withTimeout(Promise.resolve(5), 1000, "google-timeout", "late")).toBe(5);
});
