/*
 * Checks the rules of the call history and the callback store without a page. Grouping runs on
 * four fixed calls around a fixed noon; the store runs on a test device, where `pass` moves the
 * time and `show` hides or shows the page.
 */
import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createCallbacks } from "./callbacks";
import { type CallHistoryRow, callOutcomeLook, groupCalls } from "./rules";

/**
 * Noon on 4 January in local time, as months count from 0. Day borders are local too, so the
 * expected groups hold in whatever zone the test runs.
 */
const now = new Date(2027, 0, 4, 12).getTime();
const HOUR = 3_600_000;
const row = (name: string, hoursAgo: number, part: Partial<CallHistoryRow> = {}): CallHistoryRow => ({
  ...{ id: name, peer: { id: name, name }, at: now - hoursAgo * HOUR, mode: "audio", direction: "in" },
  outcome: "completed",
  ...part,
});
/**
 * Hours before noon on the 4th: 1 is 11:00, 11.5 is 00:30 and still today, 13 is 23:00 yesterday,
 * and 40 is 20:00 on the 2nd, which gets a date.
 */
const rows = [
  row("Sara", 1, { outcome: "missed", mode: "video" }),
  row("Ahmad", 11.5, { direction: "out", outcome: "missed" }),
  row("Layla", 13),
  row("Sami", 40, { outcome: "busy" }),
];

test.each([
  ["all", "", ["اليوم: Sara, Ahmad", "أمس: Layla", expect.stringMatching(/يناير: Sami$/)]],
  ["missed", "", ["اليوم: Sara"]],
  ["video", "", ["اليوم: Sara"]],
  ["out", "", ["اليوم: Ahmad"]],
  ["all", " sa ", ["اليوم: Sara", expect.stringMatching(/يناير: Sami$/)]],
  ["in", "ahmad", []],
] as const)("the filter %s with the search '%s'", (filter, search, expected) => {
  const days = groupCalls(rows, filter, search, now);
  const told = days.map(({ day, rows }) => `${day}: ${rows.map(({ id }) => id).join(", ")}`);
  expect(told).toEqual(expected);
});

test("what became of a call depends on who made it; what the app doesn't know was missed", () => {
  // The cast lets in outcomes that the type doesn't know, such as "lost", to reach the fallback.
  const look = (direction: "in" | "out", outcome: string) =>
    callOutcomeLook({ direction, outcome: outcome as CallHistoryRow["outcome"] });
  expect([look("in", "declined").word, look("out", "declined").word]).toEqual(["رفضتها", "رُفضت"]);
  expect([look("in", "lost").tone, look("out", "lost").tone]).toEqual(["bad", "warn"]);
});

test("the panel trusts only what the server has just said", async () => {
  const { device, pass, show } = createTestDevice();
  const state = { requests: [{ id: "a", peerName: "سارة", ready: false, shared: false }], candidates: [] };
  const api = vi.fn(async (_path: string, _body?: { action?: string }): Promise<unknown> => state);
  const callbacks = createCallbacks(device, api as never);
  const asked = () => api.mock.calls.map(([, body]) => body?.action);
  const stop = callbacks.watch(true);
  await pass(24_000);
  // One question at the start and one at each 12 seconds, at 12 and 24, make three.
  expect([callbacks.get().state, asked().length]).toEqual([state, 3]);

  show(false);
  expect(callbacks.get().state).toBeUndefined();
  // Hidden for a minute, the timer still ticks, but `load` turns back before asking.
  await pass(60_000);
  expect(asked()).toHaveLength(3);
  show(true);
  await pass(0);

  // It leaves the list at once, and a failure empties it.
  api.mockRejectedValueOnce(new Error("lost"));
  // Not awaited yet: the request has to leave the list before the server answers.
  const change = callbacks.change("revoke", "a");
  expect(callbacks.get()).toMatchObject({ isBusy: true, state: { requests: [] } });
  await change;
  expect(callbacks.get()).toMatchObject({ isBusy: false, state: undefined, error: expect.stringMatching(/نأكد/) });

  // A successful change loads again, which brings the state back. That load touches only state and
  // error, so the status of the change is still there.
  await callbacks.change("share", "a", 15);
  expect(api).toHaveBeenCalledWith("/calls", { action: "callback-share", callId: "a", minutes: 15 });
  expect(callbacks.get()).toMatchObject({ state, status: expect.stringMatching(/شاركت/) });
  stop();
  // Forgets the earlier calls, so the last line counts only what is asked after the stop.
  api.mockClear();
  await pass(60_000);
  expect(api).not.toHaveBeenCalled();
});
