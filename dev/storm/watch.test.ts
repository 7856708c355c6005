/*
 * Hands the room stories of runStorm to firstTroubles and expects no trouble from them.
 */
import { expect, test } from "vitest";
import { firstTroubles } from "./storms";
import { runStorm } from "./watch";

test("whatever happens, everybody in a room sees the same second, and nobody's phone moves the others", async () => {
  expect(await firstTroubles(runStorm, 25, "watch")).toEqual([]);
}, 120_000);
