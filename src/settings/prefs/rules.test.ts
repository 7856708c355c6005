/*
 * Pins down how stored preferences are repaired, how a change to them pulls other fields along,
 * and how the frame cap and light effects are worked out. The defaults come from normalizing null,
 * and table rows list just the fields that differ from them.
 */
import { expect, test } from "vitest";
import { effectsLite, normalizePrefs, type Preferences, patchPrefs, refreshCapAt } from "./rules";

const defaults = normalizePrefs(null);

test.each<[stored: unknown, read: Partial<Preferences>]>([
  ["text", defaults],
  [{ textSize: 87 }, { textSize: 85 }],
  [{ textSize: 87.5 }, { textSize: 90 }],
  [{ textSize: 200 }, { textSize: 130 }],
  [{ textSize: "110" }, { textSize: 100 }],
  [{ mode: "blue", perf: 3, font: null }, defaults],
  [
    { contrast: 1, composerTools: 0 },
    { contrast: false, composerTools: true },
  ],
  [{ uploadQuality: "hd" }, { uploadQuality: "original", qualityChosen: false }],
  [
    { uploadQuality: "hd", qualityChosen: true },
    { uploadQuality: "hd", qualityChosen: true },
  ],
  [
    { uploadQuality: "4k", qualityChosen: true },
    { uploadQuality: "original", qualityChosen: false },
  ],
  [{ dlWifi: { image: false, video: null } }, { dlWifi: { image: false, audio: true, video: false, doc: false } }],
])("%o is read as %o", (stored, read) => {
  // Spreading `read` over the defaults also checks that one bad field leaves the others alone.
  // Text size goes to the nearest step of 5 within 85 to 130: 87 / 5 = 17.4 gives 85, 87.5 / 5 =
  // 17.5 gives 90.
  expect(normalizePrefs(stored)).toEqual({ ...defaults, ...read });
});

test("a record of another version keeps only the known fields", () => {
  expect(normalizePrefs({ theme: "red" })).toEqual(defaults);
  // Adding or removing a preference means changing this count too.
  expect(Object.keys(defaults)).toHaveLength(17);
});

test("choosing an upload quality marks it as chosen", () => {
  const chosen = patchPrefs(defaults, { uploadQuality: "hd" });
  expect(chosen).toMatchObject({ uploadQuality: "hd", qualityChosen: true });
  // The flag survives a patch without `uploadQuality` because it is copied from the earlier
  // record.
  expect(patchPrefs(chosen, { contrast: true })).toMatchObject({ uploadQuality: "hd", qualityChosen: true });
});

test("a performance mode brings its effects and motion", () => {
  // The preset is spread after the patch, so its "lite" beats the "full" sent along with it; a
  // later patch without `perf` can override it.
  const saver = patchPrefs(defaults, { perf: "saver", effects: "full" });
  expect(saver).toMatchObject({ effects: "lite", motion: "off" });
  expect(patchPrefs(saver, { effects: "full" })).toMatchObject({ perf: "saver", effects: "full" });
  expect(patchPrefs(saver, { perf: "auto" })).toMatchObject({ effects: "auto", motion: "auto" });
});

test.each([
  [{ perf: "high", refresh: "standard" }, 0, 60],
  [{ perf: "saver", refresh: "max" }, 0, 60],
  [{ perf: "balanced", refresh: "max" }, 2, 90],
  [{ perf: "high", refresh: "max" }, 2, 0],
  [{ perf: "auto", refresh: "max" }, 0, 0],
  [{ perf: "auto", refresh: "max" }, 1, 90],
  [{ perf: "auto", refresh: "max" }, 2, 60],
] as const)("%o at level %i draws at most %i frames", (prefs, level, cap) => {
  // "standard" and "saver" are decided first, then "balanced" and "high"; only "auto" looks at the
  // level.
  expect(refreshCapAt(prefs, level)).toBe(cap);
});

/**
 * Both values sit exactly on the threshold of 8, which still counts as strong.
 */
const strong = { deviceMemory: 8, hardwareConcurrency: 8 };

test.each([
  ["auto", false, strong, false],
  ["auto", true, strong, true],
  ["auto", false, {}, true],
  ["full", true, {}, false],
  ["off", false, strong, true],
] as const)("effects %s, motion off %s, device %o: light effects %s", (effects, motionOff, device, lite) => {
  // With "auto", a missing clue counts as 0, so an empty device gets light effects.
  expect(effectsLite({ effects }, motionOff, device)).toBe(lite);
});
