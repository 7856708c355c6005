import { expect, test } from "vitest";
import { runStorm } from "./watch";

const STORMS = 150;

test("whatever happens, everybody in a room sees the same second, and nobody's phone moves the others", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- watch --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 300_000);
