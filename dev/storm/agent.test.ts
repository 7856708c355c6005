import { expect, test } from "vitest";
import { runStorm } from "./agent";

const STORMS = 300;

test("whatever an AI wants, it does nothing after a stop, and nothing marked without a press", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- agent --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 60_000);
