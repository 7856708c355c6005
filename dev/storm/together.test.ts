import { expect, test } from "vitest";
import { runStorm } from "./together";

const STORMS = 150;

test("on one phone people write, call and meet in rooms: they speak in one place, and whoever signs out leaves nothing", async () => {
  const troubles: string[] = [];
  for (let seed = 1; seed <= STORMS; seed++)
    for (const trouble of await runStorm(seed))
      troubles.push(`npm run storm -- together --seed ${seed} --runs 1: ${trouble}`);
  expect(troubles).toEqual([]);
}, 300_000);
