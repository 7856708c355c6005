import { expect, test } from "vitest";
import { runStorm } from "./rooms";

const STORMS = 250;

test("whatever happens, everybody hears whom the room lets speak, and nobody else", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- rooms --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 300_000);
