import { expect, test } from "vitest";
import { runStorm } from "./help";

const STORMS = 250;

test("whatever happens, nobody is seen or controlled without having allowed it, and an end is an end for both", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- help --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 300_000);
