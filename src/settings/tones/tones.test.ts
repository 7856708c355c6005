/*
 * Checks the tone record and the friend list as plain functions, with no storage and no phone.
 */
import { expect, it } from "vitest";
import { findFriends, ownTones } from "./friends";
import { chooseTone, DEFAULT_TONES, toneLabel } from "./tones";

const SEA = "device:content://tones/7";

it("keeps a person's tones only while there is one", () => {
  // The inner choice stores the call tone with its title, the outer one adds the message tone.
  const both = chooseTone(chooseTone(DEFAULT_TONES, { kind: "call", spec: SEA, title: "نسيم", personId: "u1" }), {
    kind: "message",
    spec: "pop",
    personId: "u1",
  });
  expect(ownTones(both, [])).toEqual([{ id: "u1", name: undefined, tones: ["مكالمة: نسيم", "رسالة: نقرة"] }]);
  // For one person "default" removes that kind, and removing the last kind drops the person.
  const messageOnly = chooseTone(both, { kind: "call", spec: "default", personId: "u1" });
  expect(messageOnly.people).toEqual({ u1: { message: "pop" } });
  const none = chooseTone(messageOnly, { kind: "message", spec: "default", personId: "u1" });
  expect(none.people).toEqual({});
  expect(none.call).toBe("default");
  // its name is known when it is chosen again
  expect(toneLabel(chooseTone(none, { kind: "call", spec: SEA }).call, none)).toBe("نسيم");
});

it.each([
  ["silent", "بدون صوت"],
  ["device:other", "نغمة من الجهاز"],
  ["gone_since", "النغمة العامة"],
  [undefined, "النغمة العامة"],
])("calls %s %s", (spec, label) => expect(toneLabel(spec, DEFAULT_TONES, "النغمة العامة")).toBe(label));

it("shows a few friends, and more who match", () => {
  const friends = Array.from({ length: 40 }, (_, index) => ({
    id: `${index}`,
    name: `Sami ${index}`,
    username: "s_am",
  }));
  // Blanks are trimmed to an empty search, so the limit is 8, not 30.
  expect(findFriends(friends, "  ")).toHaveLength(8);
  // All 40 share the username, so the limit of 30 cuts the list.
  expect(findFriends(friends, " S_AM ")).toHaveLength(30);
  // Numbers end at 39, so no "Sami 70" matches as well.
  expect(findFriends(friends, "sami 7").map(({ id }) => id)).toEqual(["7"]);
});
