/*
 * Checks that the phone rings for the right tasks and the right account, along with the task
 * helpers for numbers and times. startPhone keeps the pending reminders, the storage and the
 * signed-in account outside the app, so calling startApp again acts as a restart on the same
 * phone. Work is queued inside createReminders, which is why account changes are followed by
 * pass(0) before anything is checked.
 */
import type { LocalNotificationsPlugin } from "@capacitor/local-notifications";
import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../../core/testDevice";
import { createReminders } from "./reminders";
import { type AiTask, atLocal, reminderId, taskTimeLabel } from "./task";

const HOUR_MS = 3_600_000;

/** A phone that keeps what it is to ring for, whoever uses the app. */
function startPhone() {
  const { device, pass } = createTestDevice();
  // Keyed by reminder number like the phone's own list, so setting the same number again replaces
  // its text.
  const pending = new Map<number, string>();
  const phone = { account: undefined as string | undefined, display: "granted", isBroken: false };
  let change: (account: string | undefined) => void = () => {};
  const notifications = {
    checkPermissions: async () => ({ display: phone.display }),
    requestPermissions: vi.fn(async () => ({ display: "granted" })),
    async cancel({ notifications }: { notifications: { id: number }[] }) {
      // Thrown before anything is deleted, so the reminders stay pending as if the phone had
      // refused.
      if (phone.isBroken) throw new Error("busy");
      for (const { id } of notifications) pending.delete(id);
    },
    async schedule({ notifications }: { notifications: { id: number; body: string }[] }) {
      for (const { id, body } of notifications) pending.set(id, body);
    },
  };
  /** The app starts, also when it was killed before. */
  const startApp = () => {
    const reminders = createReminders({
      clock: device.clock,
      storage: device.storage,
      identity: {
        ...device.identity,
        // Read at each call, because the code asks again after waiting whether the account is
        // still the same.
        userId: () => phone.account,
        onChange: (run) => {
          // Held by the latest app only; a start takes the place of the one before, which hears of
          // no more account changes.
          change = run;
          // Calls back at once with the present account. That first call is how a new start
          // notices that the owner has changed.
          run(phone.account);
          return () => {};
        },
      },
      notifications: notifications as unknown as LocalNotificationsPlugin,
      translate: async (text) => text,
    });
    reminders.follow();
    return reminders;
  };
  async function signIn(account?: string): Promise<void> {
    phone.account = account;
    change(account);
    await pass(0);
  }
  // With 0 hours dueAt becomes 0, a task without a time; a negative number puts it in the past.
  const task = (title: string, hours: number, done = false): AiTask => ({
    id: title,
    title,
    dueAt: hours && device.clock.now() + hours * HOUR_MS,
    done,
    source: "manual",
  });
  return { phone, notifications, startApp, signIn, task, rings: () => [...pending.values()], pass };
}

test("it rings for what is open and ahead, and no more for what was deleted or done", async () => {
  const { startApp, signIn, task, rings, phone, notifications } = startPhone();
  const { scheduleTaskReminders } = startApp();
  await signIn("sara");
  phone.display = "prompt";
  await scheduleTaskReminders([task("خبز", 0), task("أمس", -1)]);
  // Neither task can ring, one having no time and the other being over, so the person isn't asked
  // for permission needlessly.
  expect(notifications.requestPermissions).not.toHaveBeenCalled();
  await scheduleTaskReminders([task("بنك", 1), task("طبيب", 2), task("ياسمين", 3)]);
  expect(rings()).toEqual(["بنك", "طبيب", "ياسمين"]);
  await scheduleTaskReminders([task("طبيب", 2), task("ياسمين", 3, true)]);
  expect(rings()).toEqual(["طبيب"]);
  // What the phone didn't take away is taken away the next time.
  phone.isBroken = true;
  // Taking away fails here, so the old number stays in storage although the new list is empty. The
  // next call finds it there and cancels it.
  await scheduleTaskReminders([]);
  phone.isBroken = false;
  await scheduleTaskReminders([]);
  expect(rings()).toEqual([]);
});

test("an account's reminders leave with it, in whatever way it leaves", async () => {
  const { startApp, signIn, task, rings, phone, notifications, pass } = startPhone();
  await signIn("sara");
  const { scheduleTaskReminders } = startApp();
  await scheduleTaskReminders([task("بنك", 1)]);
  await signIn();
  expect(rings()).toEqual([]);

  await signIn("sara");
  await scheduleTaskReminders([task("بنك", 1)]);
  // It left while the app was closed.
  phone.account = "ahmad";
  startApp();
  await pass(0);
  expect(rings()).toEqual([]);

  phone.display = "prompt";
  let allow: (answer: { display: string }) => void = () => {};
  notifications.requestPermissions.mockReturnValueOnce(new Promise((resolve) => (allow = resolve)));
  // Stops at the permission question for "ahmad". Signing out before the answer must prevent the
  // reminder, since the owner is compared again just before scheduling.
  const asked = startApp().scheduleTaskReminders([task("بنك", 1)]);
  await signIn();
  allow({ display: "granted" });
  await asked;
  await pass(0);
  expect(rings()).toEqual([]);

  // The same person is still there after a new start.
  await signIn("sara");
  await startApp().scheduleTaskReminders([task("طبيب", 1)]);
  // The stored owner matches the account this time, so following it leaves the reminder in place.
  startApp();
  await pass(0);
  expect(rings()).toEqual(["طبيب"]);
});

// The same id must give the same number each time, because it is worked out anew for cancelling
// and for scheduling.
test.each([
  ["", 7],
  ["a", 314],
])("the reminder of the task %j is number %i", (id, number) => expect(reminderId(id)).toBe(number));

test.each([
  ["en", "Mon 5 Jan, 15:00"],
  ["tr", "5 Oca Pzt 15:00"],
])("a task's time in the language %s is %j", (language, label) =>
  expect(taskTimeLabel(atLocal("2026-01-05T15:00"), language)).toBe(label),
);

// No text, a one-digit month, a day that February lacks and a space in place of the T. They all
// give 0, which never counts as ahead and so never rings.
test.each(["", "2026-1-05T10:00", "2026-02-30T10:00", "2026-01-05 10:00"])("%j is no time", (text) =>
  expect(atLocal(text)).toBe(0),
);
