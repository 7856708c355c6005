/*
 * Checks that user actions run one at a time, where success and failure show up, and which notices
 * count as failures. Tasks that must stay open hand their resolver out through `finish`, so the
 * test decides when they end.
 */
import { expect, it } from "vitest";
import { createTestDevice } from "../core/testDevice";
import { createActions, soundsBad, TOAST_MS } from "./actions";

it("runs one action at a time and tells how it ended", async () => {
  const { device, pass } = createTestDevice();
  const actions = createActions(device.clock);
  let finish = () => {};
  const first = actions.perform(() => new Promise<void>((resolve) => (finish = resolve)), "saved");
  // Returns at once because `busy` is set: the task isn't called, so its rejection can't reach the
  // error line.
  await actions.perform(() => Promise.reject(new Error("never runs")));
  finish();
  await first;
  expect(actions.get()).toMatchObject({ busy: false, error: "", toast: { text: "saved" } });
  await pass(TOAST_MS);
  expect(actions.get().toast).toBeUndefined();
  await actions.perform(() => Promise.reject(new Error()), "saved");
  expect(actions.get()).toEqual({ busy: false, error: "تعذر تنفيذ العملية.", toast: undefined });
});

it("lets the next account act while the last one's action still runs, and tells it nothing of that", async () => {
  const actions = createActions(createTestDevice().device.clock);
  let finish = () => {};
  const old = actions.perform(() => new Promise<void>((resolve) => (finish = resolve)), "saved");
  actions.forget();
  // `forget` cleared `busy`, so this starts at once and takes over `latest`; the old task then
  // finds another token there and leaves without its "saved" toast.
  const next = actions.perform(async () => {}, "done");
  finish();
  await Promise.all([old, next]);
  expect(actions.get()).toMatchObject({ busy: false, toast: { text: "done" } });
});

// The shadda in the second and third rows must be stripped before the failure words can match.
it.each([
  ["تعذر الحفظ.", true],
  ["تعذّر التحقق من التحديثات.", true],
  ["تعذّرت قراءة رقم الإصدار.", true],
  ["انتهت الجلسة.", true],
  ["حُفظ ملفك.", false],
])("%s", (text, bad) => expect(soundsBad(text)).toBe(bad));
