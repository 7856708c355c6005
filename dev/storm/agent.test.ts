/*
 * Plays the agent's storm by way of `firstTroubles` and expects no trouble at all.
 */
import { expect, test } from "vitest";
import { runStorm } from "./agent";
import { firstTroubles } from "./storms";

test("whatever an AI wants, it does nothing after a stop, and nothing marked without a press", async () => {
  expect(await firstTroubles(runStorm, 100, "agent")).toEqual([]);
}, 120_000);
