/*
 * Checks which payloads `drawnKind` accepts, one table row for each case. The rows start from
 * whole payloads and mostly spoil a single field, so a failure points at one condition.
 */
import { expect, test } from "vitest";
import type { MessagePayload } from "../../core/records";
import { drawnKind } from "./drawable";

const place = { type: "location", latitude: 35.5, longitude: 35.8, label: "البيت" };
const poll = { type: "poll", question: "متى؟", options: ["اليوم", "غداً"] };
const event = { type: "event", title: "عشاء", startsAt: 1_800_000_000_000, place: "", description: "" };
const contact = { type: "contact", name: "سعاد", phone: "123" };

// Several rows sit just past a limit: latitude 90.1 against 90, 101 options against 100.
// "constructor" would be found on any plain object by an ordinary lookup, which is why the kind
// must be an own key.
test.each<[string, object, drawn: boolean]>([
  ["a whole one", place, true],
  ["a poll", poll, true],
  ["an event", event, true],
  ["a contact", contact, true],
  ["texts longer than a form allows", { ...contact, name: "س".repeat(9_000) }, true],
  ["a place beyond the poles", { ...place, latitude: 90.1 }, false],
  ["a place that the map would look for without end", { ...place, longitude: 1e18 }, false],
  ["a place whose name is none", { ...place, label: { text: "" } }, false],
  ["a contact without a phone", { type: "contact", name: "سعاد" }, false],
  ["a poll without options", { type: "poll", question: "متى؟" }, false],
  ["a poll with none", { ...poll, options: [] }, false],
  ["a poll whose option is none", { ...poll, options: [null] }, false],
  ["a poll that would stop the app", { ...poll, options: Array(101).fill("") }, false],
  ["an event without a time", { type: "event", title: "عشاء" }, false],
  ["an event after the end of time", { ...event, startsAt: 1e300 }, false],
  ["a kind to come", { type: "song" }, false],
  ["a kind named like what every object has", { type: "constructor" }, false],
])("%s can be drawn: %3$s", (_, payload, drawn) => {
  // The cast is needed because many rows break the type on purpose, as data from another phone
  // may.
  expect(drawnKind(payload as MessagePayload) !== undefined).toBe(drawn);
});
