import { expect, test } from "vitest";
import { runStorm } from "./calls";

const STORMS = 250;

test("whatever happens, in the end both are in the same call or in none, and nothing stays open", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- calls --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 180_000);
