/*
 * Plays twenty stories in simulated time and expects an empty list of troubles from them.
 */
import { expect, test } from "vitest";
import { firstTroubles } from "./storms";
import { runStorm } from "./together";

test("on one phone people write, call and meet in rooms: they speak in one place, and whoever signs out leaves nothing", async () => {
  expect(await firstTroubles(runStorm, 20, "together")).toEqual([]);
}, 120_000);
