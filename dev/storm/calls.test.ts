/*
 * Plays the storm of calls by way of `firstTroubles` and expects no trouble at all.
 */
import { expect, test } from "vitest";
import { runStorm } from "./calls";
import { firstTroubles } from "./storms";

test("whatever happens, in the end both are in the same call or in none, and nothing stays open", async () => {
  expect(await firstTroubles(runStorm, 50, "calls")).toEqual([]);
}, 120_000);
