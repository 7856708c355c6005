/*
 * Checks the conversion between minutes and clock texts, and which settings may be saved with
 * which consent.
 */
import { expect, test } from "vitest";
import { canSaveAutoApology, clockToMinutes, defaultAutoApologySettings, minutesToClock } from "./autoApology";

test("a time of day and its minutes", () => {
  for (const [minutes, clock] of [
    [0, "00:00"],
    [545, "09:05"],
    [1_439, "23:59"],
  ] as const) {
    expect(minutesToClock(minutes)).toBe(clock);
    expect(clockToMinutes(clock)).toBe(minutes);
  }
  // An empty field has no colon, so it becomes NaN, and NaN becomes an empty field again.
  expect(minutesToClock(clockToMinutes(""))).toBe("");
});

/**
 * From 1,320 to 360: the end lies before the start, which means the next morning and is allowed.
 * Only equal times are refused.
 */
const night = { sends: true, days: [5], startMinute: 22 * 60, endMinute: 6 * 60 };

test.each<[string, object, object, boolean]>([
  ["nothing chosen", {}, {}, true],
  ["sending over midnight, agreed to", night, { sending: true }, true],
  ["sending without consent", night, {}, false],
  ["sending on no day", { ...night, days: [] }, { sending: true }, false],
  ["sending in no time at all", { ...night, endMinute: 22 * 60 }, { sending: true }, false],
  ["accepting, agreed to", { accepts: true }, { receiving: true }, true],
  ["accepting with consent for sending only", { accepts: true }, { sending: true }, false],
  ["an emptied field, even while nothing is sent", { offsetMinute: Number.NaN }, {}, false],
])("%s", (_, settings, consent, canSave) => {
  // The defaults can be saved as they are, so a refusal comes from what the case itself changes.
  const all = { ...defaultAutoApologySettings(), ...settings };
  expect(canSaveAutoApology(all, { sending: false, receiving: false, ...consent })).toBe(canSave);
});
