import { expect, it, vi } from "vitest";
import { everyVisible } from "./everyVisible";
import { createTestDevice } from "./testDevice";

// The last run before hiding is at 20 s, so the return at 85 s finds the task overdue and runs it
// at once. The interval then starts anew: nothing at 90 s, the fourth run by 100 s.
it("repeats a task while the page is visible, and runs it once on return", async () => {
  const { device, pass, show } = createTestDevice();
  const task = vi.fn();
  const stop = everyVisible(device, task, 10_000);
  await pass(20_000);
  expect(task).toHaveBeenCalledTimes(2);

  show(false);
  await pass(65_000);
  expect(task).toHaveBeenCalledTimes(2);
  show(true);
  expect(task).toHaveBeenCalledTimes(3);
  await pass(5_000);
  expect(task).toHaveBeenCalledTimes(3);
  await pass(10_000);
  expect(task).toHaveBeenCalledTimes(4);

  stop();
  show(false);
  await pass(60_000);
  show(true);
  expect(task).toHaveBeenCalledTimes(4);
});
