/*
 * Checks how a policy is read from a release, put into words and turned into server actions. The
 * functions are pure and take the time as an argument, so no clock is faked.
 */
import { expect, it } from "vitest";
import {
  effectiveGrace,
  graceChoiceList,
  graceText,
  isRequiredAt,
  mandatoryAt,
  policyActions,
  policyLabel,
  updatePolicy,
  withPolicy,
} from "./policy";

const HOUR_MS = 3_600_000;

// Each row holds a name, the release, its policy, its label and the moment it becomes compulsory.
// Published at hour 1 with the default 120 minutes gives hour 3; unpublished gives 0.
it.each([
  ["nothing set", {}, "grace", "إجباري بعد ساعتين", 0],
  ["nothing set, published", { published_at: HOUR_MS }, "grace", "إجباري بعد ساعتين", 3 * HOUR_MS],
  ["no number", { grace_minutes: "x" as never }, "grace", "إجباري بعد ساعتين", 0],
  ["required", { required: true, grace_minutes: 30, published_at: 1 }, "required", "إجباري", 0],
  ["never", { grace_minutes: -1, published_at: 1 }, "optional", "اختياري", 0],
  ["never, in other words", { grace_minutes: -50 }, "optional", "اختياري", 0],
  ["at once", { grace_minutes: 0, published_at: 5 }, "grace", "إجباري", 5],
  ["two days", { grace_minutes: 2880 }, "grace", "إجباري بعد يومين", 0],
])("a release with %s", (_, release, policy, label, at) => {
  expect([updatePolicy(release), policyLabel(release), mandatoryAt(release)]).toEqual([policy, label, at]);
});

it.each([
  [-1, "فور النشر"],
  [0, "فور النشر"],
  [30, "نصف ساعة"],
  [45, "45 دقيقة"],
  [360, "6 ساعات"],
  [720, "12 ساعة"],
  [2880, "يومان"],
  [4320, "3 أيام"],
  [10_080, "أسبوع"],
  [15_840, "11 يوماً"],
])("%i minutes of grace read %s", (minutes, text) => {
  expect(graceText(minutes)).toBe(text);
});

// The list keeps a present grace of 20,000 minutes so that the select can show it, while the
// posted action is cut to 10,080.
it("offers the present grace among the others, but posts a week at most", () => {
  expect(graceChoiceList(45)).toEqual([30, 45, 120, 360, 1440, 4320, 10_080]);
  expect(graceChoiceList(effectiveGrace({ grace_minutes: 20_000 })).at(-1)).toBe(20_000);
  expect(policyActions("grace", 20_000).at(-1)).toEqual({ action: "release-grace", minutes: 10_080 });
  expect(policyActions("optional").map(({ action }) => action)).toEqual(["release-required", "release-grace"]);
  expect(policyActions("required")).toEqual([{ action: "release-required", required: true }]);
});

// At hour 25 a release from hour 1 is 24 hours old. A grace of 120 minutes ended at hour 3, so it
// shuts out; 4320 minutes last until hour 73. "required" ignores the minutes.
it("knows which change shuts people out at once", () => {
  const yesterday = { grace_minutes: -1, published_at: HOUR_MS };
  const now = 25 * HOUR_MS;
  expect(isRequiredAt(yesterday, now)).toBe(false);
  expect(isRequiredAt(withPolicy(yesterday, "grace", 120), now)).toBe(true);
  expect(isRequiredAt(withPolicy(yesterday, "grace", 4320), now)).toBe(false);
  expect(isRequiredAt(withPolicy(yesterday, "required", 4320), now)).toBe(true);
});
