import { expect, test } from "vitest";
import { createSimulatedTown } from "../sim/town";
import { createPerson } from "./helpPhone";

/** Sara owns the phone that Adel helps with. */
async function startStory(seed = 1) {
  const town = createSimulatedTown({ seed, people: ["adel", "sara"] });
  const [adel, sara] = [createPerson(town, "adel"), createPerson(town, "sara")];
  await town.advance(1_000);
  const until = (isTrue: () => boolean, limit = 10_000) => town.runUntil(isTrue, limit);
  return { town, adel, sara, until };
}

test("a code brings the two together, the owner consents, and either one ends it for both", async () => {
  const { town, adel, sara, until } = await startStory();
  void sara.help.createCode();
  expect(await until(() => sara.view.code !== "")).toBe(true);
  void adel.help.join(sara.view.code);
  expect(await until(() => sara.view.session?.status === "joined" && adel.view.session !== null)).toBe(true);
  expect([sara.view.code, sara.view.session?.peer?.username]).toEqual(["", "adel"]);
  void sara.help.consent("device", null, { control: false, voice: true });
  expect(await until(() => adel.view.session?.status === "active")).toBe(true);
  void adel.help.end();
  expect(adel.view.ended).toEqual({ reason: "ended-by-user", by: "me" });
  expect(await until(() => sara.view.ended !== null)).toBe(true);
  expect(sara.view).toMatchObject({ ended: { reason: "ended-by-user", by: "peer" }, busy: false });
  sara.help.dismiss();
  expect(sara.view.session).toBeNull();
  await town.advance(120_000);
  expect([sara.view.session, town.stillOpen()]).toEqual([null, []]);
});
