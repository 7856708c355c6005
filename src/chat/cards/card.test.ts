/*
 * Runs a card against a simulated server and phone, whose time moves only by `advance`, to check
 * how long an error stays under a poll.
 */
import { expect, test } from "vitest";
import { createSimulatedTown } from "../../../dev/sim/town";
import { createPerson } from "../../../dev/storm/phone";
import type { PollPayload } from "../../core/records";
import { createCard } from "./card";

test("what a dead network has left under a poll goes with the next good answer; a refusal stays", async () => {
  const town = createSimulatedTown({ seed: 1, people: ["sara", "ahmad"] });
  const ahmad = createPerson(town, "ahmad");
  const payload: PollPayload = { type: "poll", question: "متى؟", options: ["اليوم", "غداً"] };
  const post = (path: string, body: object) => town.server.control({ call: { as: "sara", path, body } });
  const { id } = post("/messages", { scope: "group", scopeId: "group-all", payload }) as { id: string };
  // The card uses ahmad's device and connection, so his going offline hits it while sara can still
  // post.
  const card = createCard({ ...ahmad.phone.device, api: ahmad.app.api }, { id, created_at: 0, payload });
  card.follow();
  await town.advance(1_000);

  // Neither the vote nor the read that checks on it gets through, so the error counts as stale.
  ahmad.phone.changeWeather({ online: false });
  card.vote(1);
  await town.advance(1_000);
  expect(card.get().error).not.toBe("");
  ahmad.phone.changeWeather({ online: true });
  // Longer than the 10 seconds between refreshes, so at least one good answer arrives and clears
  // the error.
  await town.advance(12_000);
  expect(card.get().error).toBe("");

  // The server answers this vote with a refusal, so its error isn't stale, and the refreshes
  // within 25 seconds leave it standing.
  post("/message-response", { action: "close", id });
  card.vote(1);
  await town.advance(25_000);
  expect(card.get().error).toBe("انتهى التصويت.");
});
