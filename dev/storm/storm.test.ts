/*
 * Plays the storm for seeds 1 to 20 and gathers what went wrong by seed, so a failure names its
 * stories.
 */
import { expect, test } from "vitest";
import { runStorm } from "./storm";

test("whatever happens on the way, every message arrives once and in the same order for all", async () => {
  const failed: Record<number, string[]> = {};
  const t = Date.now();
  for (let seed = 1; seed <= 20; seed++) {
    const problems = await runStorm(seed);
    if (problems.length > 0) failed[seed] = problems;
  }
  console.log(Date.now() - t);
  expect(failed).toEqual({});
}, 120_000);
