/*
 * Tests two parts that keep calls in step with the server. The table checks the verdict of
 * reconcileCall on the server's record against the one held here. The other tests run the queue
 * that reports ended calls, with time moved by the test device, and watch its attempts, what it
 * stores and how long it remembers a call as over.
 */
import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createCallEndingQueue, ENDING_KEY } from "../../media/link/endingQueue";
import type { CallRecord } from "../records";
import { reconcileCall } from "./reconcile";

const CALL = "0a1b2c3d-0001";
const OTHER = "0a1b2c3d-0002";

/**
 * Only these three fields are filled in; the cast hides that the rest are absent.
 */
const record = (status: CallRecord["status"], incoming: boolean, id = CALL) => ({ id, status, incoming }) as CallRecord;
const here = record("ringing", true);

// The columns are the name, the server's record, the record here, whether media is connected, and
// the verdict.
test.each([
  ["nothing anywhere", null, null, false, "none"],
  ["the server has lost it", null, here, true, "ended"],
  ["it is over", record("ended", true), here, true, "ended"],
  ["somebody calls", record("ringing", true), null, false, "adopt"],
  ["somebody calls during another call", record("ringing", true), record("accepted", true, OTHER), true, "adopt"],
  ["our call rings there", record("ringing", false), record("ringing", false), true, "adopt"],
  ["our call without a connection", record("ringing", false), record("ringing", false), false, "ignore"],
  ["another device of ours calls", record("ringing", false), null, false, "ignore"],
  ["our call is answered", record("accepted", false), record("ringing", false), true, "adopt"],
  ["another device of ours answers", record("accepted", true), here, false, "answered-elsewhere"],
  ["a call that lost its connection", record("accepted", true), record("accepted", true), false, "lost"],
  ["another device of ours talks", record("accepted", true), record("accepted", true, OTHER), true, "ignore"],
  ["it is over here", record("ringing", true, OTHER), null, false, "ignore"],
] as const)("%s", (_, server, active, hasMedia, verdict) => {
  // OTHER alone counts as already over, which is why the last row ignores a call that would
  // otherwise be adopted.
  expect(reconcileCall({ server, active, hasMedia, isOver: (id) => id === OTHER })).toBe(verdict);
});

const failure = (status?: number) => Object.assign(new Error("refused"), { status });

test("an end is repeated until the server knows, or for three minutes, and stays over for fifteen", async () => {
  const { device, keep, pass } = createTestDevice();
  const start = device.clock.now();
  const tried: number[] = [];
  const end = vi.fn(async () => {
    tried.push((device.clock.now() - start) / 1_000);
    throw failure(500);
  });
  const queue = createCallEndingQueue(device, ENDING_KEY, end);
  const finished = vi.fn();
  void queue.finish(CALL).then(finished);
  // Finishing the same call again resolves without time passing and adds no attempt, while the
  // first promise stays open until the queue gives up.
  await queue.finish(CALL);
  await pass(35_000);
  // The pauses double from 1 to 8 seconds and then stay at 15.
  expect(tried).toEqual([0, 1, 3, 7, 15, 30]);
  expect([keep.get(ENDING_KEY), finished.mock.calls.length]).toEqual([JSON.stringify({ [CALL]: start }), 0]);

  await pass(180_000);
  expect([tried.at(-1), queue.owing(), keep.get(ENDING_KEY)]).toEqual([180, [], "{}"]);
  expect(finished).toHaveBeenCalledOnce();
  // Now 35 + 180 + 684 = 899 seconds have passed, one less than fifteen minutes; two more seconds
  // cross the limit.
  await pass(684_000);
  expect(queue.isOver(CALL)).toBe(true);
  await pass(2_000);
  expect(queue.isOver(CALL)).toBe(false);
});

test.each([
  ["done", undefined],
  ["refused for good", 404],
])("an end that is %s is sent once", async (_, status) => {
  const { device, pass } = createTestDevice();
  const end = vi.fn(async () => {
    if (status) throw failure(status);
  });
  const queue = createCallEndingQueue(device, ENDING_KEY, end);
  // Only CALL is a usable id. The short one, the one of 65 characters and the undefined one must
  // resolve without being sent.
  for (const id of [CALL, "x", "0".repeat(65), undefined]) await queue.finish(id);
  await pass(60_000);
  expect([end.mock.calls, queue.owing()]).toEqual([[[CALL]], []]);
});

test("what is still owed after a reload is told for the rest of its time, and never for another account", async () => {
  const { device, keep, pass } = createTestDevice();
  const now = device.clock.now();
  // Only CALL is still owed, with 60 of its 180 seconds left. OTHER is 240 seconds old and too
  // late, x is no usable id, and "soon" is no time.
  const stored = { [CALL]: now - 120_000, [OTHER]: now - 240_000, x: now, "0a1b2c3d-0003": "soon" };
  keep.set(ENDING_KEY, JSON.stringify(stored));
  const end = vi.fn().mockRejectedValue(failure());
  const queue = createCallEndingQueue(device, ENDING_KEY, end);
  expect([queue.owing(), queue.isOver(CALL), queue.isOver(OTHER)]).toEqual([[CALL], true, false]);
  // Loading alone sends nothing; the attempts begin with resume.
  await pass(1_000);
  expect(end).not.toHaveBeenCalled();

  queue.resume();
  await pass(2_000);
  expect(end.mock.calls).toEqual([[CALL], [CALL]]);
  queue.endSession();
  // After the session has ended, a new end is tried once and not repeated, though it fails, and
  // CALL is not tried again.
  await queue.finish(OTHER);
  await pass(60_000);
  expect([end.mock.calls.slice(2), queue.owing(), keep.get(ENDING_KEY)]).toEqual([[[OTHER]], [], "{}"]);
});
