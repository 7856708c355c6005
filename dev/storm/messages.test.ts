import { expect, test } from "vitest";
import { runStorm } from "./messages";

const STORMS = 150;

test("whatever happens on the way, every message arrives once, and in the same order for all", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- messages --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 600_000);
