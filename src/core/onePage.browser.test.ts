/*
 * Plays two pages with two `createOnePage` objects of the same name on one device, each counting
 * its losses.
 */
import { expect, test, vi } from "vitest";
import { device } from "./app";
import { createOnePage } from "./onePage";

test("of two pages, the one in which the person presses last has it; the other never takes it by itself", async () => {
  const lost = [vi.fn(), vi.fn()];
  const [first, second] = lost.map((onLost) => createOnePage(device, "test", onLost)) as [
    ReturnType<typeof createOnePage>,
    ReturnType<typeof createOnePage>,
  ];
  const losses = () => lost.map(({ mock }) => mock.calls.length);
  expect(await first.resume()).toBe(true);
  expect(await second.resume()).toBe(false);
  expect(await second.take()).toBe(true);
  await vi.waitFor(() => expect(losses()).toEqual([1, 0]));
  expect(await first.take()).toBe(true);
  await vi.waitFor(() => expect(losses()).toEqual([1, 1]));

  // The page before a reload takes a moment to let go.
  const isBack = second.resume();
  // The claim of `second` is still waiting here, so it gets the turn once `first` leaves.
  first.leave();
  expect(await isBack).toBe(true);
  const late = first.take();
  // Leaving replaces `turn` while the claim is pending, so `claim` releases what it gets and
  // answers false.
  first.leave();
  expect(await late).toBe(false);
});
