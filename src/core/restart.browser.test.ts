/*
 * Checks when the page may restart: not while something holds it, and not within a minute of the
 * last restart.
 */
import { expect, test, vi } from "vitest";
import { beforeRestart, holdPage, restartPage, untilPageIsFree } from "./restart";

test("the app starts itself again once a minute at most, keeps its place, and never cuts a call off", () => {
  // A time left in storage by an earlier restart could refuse the first one here.
  sessionStorage.clear();
  const reload = vi.fn();
  const keep = vi.fn();
  beforeRestart(keep);
  vi.useFakeTimers({ toFake: ["Date"], now: 1_700_000_000_000 });
  const endCall = holdPage();
  expect(restartPage(reload)).toBe(false);
  endCall();
  expect(restartPage(reload)).toBe(true);
  // At 59,999 ms it is refused, at 60,000 ms allowed.
  vi.setSystemTime(1_700_000_059_999);
  expect(restartPage(reload)).toBe(false);
  vi.setSystemTime(1_700_000_060_000);
  expect(restartPage(reload)).toBe(true);
  // Refused attempts run neither the keepers nor the reload.
  expect([reload, keep].map(({ mock }) => mock.calls.length)).toEqual([2, 2]);
  vi.useRealTimers();
});

test("a start that can wait does so until the last of what runs has ended", async () => {
  const start = vi.fn();
  const [endCall, endUpload] = [holdPage(), holdPage()];
  const waits = untilPageIsFree().then(start);
  endCall();
  // Taken before the upload ends, so the number of holds never reaches zero in between.
  const endRecording = holdPage();
  endUpload();
  await Promise.resolve();
  expect(start).not.toHaveBeenCalled();
  endRecording();
  await waits;
  expect(start).toHaveBeenCalledOnce();
});
