/*
 * Runs the rooms storm through `firstTroubles` and expects no trouble back from it.
 */
import { expect, test } from "vitest";
import { runStorm } from "./rooms";
import { firstTroubles } from "./storms";

test("whatever happens, everybody hears whom the room lets speak, and nobody else", async () => {
  expect(await firstTroubles(runStorm, 15, "rooms")).toEqual([]);
}, 120_000);
