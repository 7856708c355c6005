/*
 * Hands runStorm to firstTroubles and expects an empty list back, within two minutes at most.
 */
import { expect, test } from "vitest";
import { runStorm } from "./messages";
import { firstTroubles } from "./storms";

test("whatever happens on the way, every message arrives once, and in the same order for all", async () => {
  expect(await firstTroubles(runStorm, 20, "messages")).toEqual([]);
}, 120_000);
