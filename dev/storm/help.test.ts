/*
 * Runs the remote-help storm through firstTroubles and expects the list of troubles to be empty.
 */
import { expect, test } from "vitest";
import { runStorm } from "./help";
import { firstTroubles } from "./storms";

test("whatever happens, nobody is seen or controlled without having allowed it, and an end is an end for both", async () => {
  expect(await firstTroubles(runStorm, 50, "help")).toEqual([]);
}, 120_000);
