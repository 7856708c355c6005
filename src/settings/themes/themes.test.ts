/*
 * Checks the themes without a page: the colour arithmetic, the catalogue's completeness, the
 * validation of stored themes and the style variables derived from them. The expected colours are
 * written out, so a change to a mixing fraction or a threshold shows up here.
 */
import { expect, test } from "vitest";
import { wallById } from "../chatlook/walls";
import { resolveTheme, themeCatalog } from "./catalog";
import { contrastRatio, inkOn, mixColors } from "./colors";
import { customTheme } from "./custom";
import { defaultTheme, isValidTheme, startTheme, type Theme } from "./theme";
import { themeVariables } from "./variables";

/**
 * The cast hides a missing id: a mistyped one gives undefined and fails later, inside the test
 * that uses it.
 */
const themeOf = (id: string) => themeCatalog.find((theme) => theme.id === id) as Theme;

test("the colour arithmetic follows WCAG 2", () => {
  expect(contrastRatio("#FFFFFF", "#000000")).toBeCloseTo(21);
  expect(inkOn("#c8102e")).toBe("#ffffff");
  expect(inkOn("#00a884")).toBe("#09090d");
  // Red goes from 247 towards 24: 247 - 223 * 0.05 = 235.85, rounded to 236, which is "ec".
  expect(mixColors("#f7f8fa", "#18251f", 0.05)).toBe("#ecedef");
});

test("the catalogue is whole", () => {
  // The default theme plus 47 rows; adding or removing a row means changing this number and the
  // next.
  expect(themeCatalog).toHaveLength(48);
  expect(new Set(themeCatalog.map(({ id }) => id)).size).toBe(48);
  expect(themeCatalog.filter(({ scheme }) => scheme === "light")).toHaveLength(12);
  expect(themeCatalog.filter(({ style }) => style === "calm")).toHaveLength(19);
  for (const theme of themeCatalog) {
    expect(isValidTheme(theme), theme.id).toBe(true);
    // A dark theme must name a dark wallpaper and a light theme a light one. An unknown wallpaper
    // gives undefined, which equals neither, so it fails as well.
    if (theme.wall) expect(wallById(theme.wall)?.dark, `wallpaper of ${theme.id}`).toBe(theme.scheme !== "light");
  }
});

test.each([
  [{ accent: "#C8102E" }, true],
  [{ accent: "#fff" }, false],
  [{ glow: "red" }, false],
  [{ scheme: "auto" }, false],
  [{ style: "neon" }, false],
  [{ wall: "w100" }, true],
  [{ wall: "W10" }, false],
  [{ wall: "w1" }, false],
])("a stored theme with %o is valid: %s", (change, valid) => {
  expect(isValidTheme({ ...defaultTheme, ...change })).toBe(valid);
});

test("a stored theme comes back with its present colours", () => {
  // Only the accent differs from the catalogue, while the id still matches.
  const outdated = { ...themeOf("ocean"), accent: "#123456" };
  const own = customTheme("#123456", "#000000", "#111111");
  // `toBe` compares identity: the catalogue's object replaces the stored one entirely, rather than
  // being merged into it.
  expect(resolveTheme(outdated)).toBe(themeOf("ocean"));
  expect(resolveTheme(own)).toBe(own);
  // The first paint works without the catalogue, so here the outdated colours are expected to
  // stay.
  expect(startTheme(outdated)).toBe(outdated);
  for (const broken of [null, "", {}, { ...own, bg: 5 }]) {
    expect(resolveTheme(broken)).toBe(defaultTheme);
    expect(startTheme(broken)).toBe(defaultTheme);
  }
});

test("a dark theme on a light page keeps its accent and nothing else", () => {
  expect(themeVariables(themeOf("forest"), true)).toMatchObject({
    "--accent": "#75c79a",
    "--bg": "#eef0f3",
    "--panel": "#ffffff",
    "--surface": "#ffffff",
    "--text": "#111b21",
    "--t-out": "remove",
    "--t-in-ink": "remove",
  });
});

test("a theme's own text colours its lines, surfaces and bubbles", () => {
  // No second argument is given, so `light` follows the theme's own scheme.
  expect(themeVariables(themeOf("classic-light"))).toMatchObject({
    "--text": "#18251f",
    "--surface2": "#ecedef",
    "--line": "#18251f1f",
    "--t-out": "#dcf8c6",
    "--t-out-ink": "#18251f",
  });
  expect(themeVariables(themeOf("ocean"))).toMatchObject({
    "--text": "remove",
    "--line": "remove",
    "--t-out": "remove",
  });
});

test("the colours of a user's own theme", () => {
  // Sent and received bubbles get opposite fills, so the dark text fits only one of them. Muted is
  // mixed as 16 + (0 - 16) * 0.4 = 9.6, rounded to 10, or "0a".
  const own = customTheme("#00a884", "#000000", "#111111", undefined, {
    text: "#101010",
    out: "#202020",
    inc: "#eeeeee",
    edge: "#ff0000",
    rooms: "#ffffff",
  });
  const line = "color-mix(in srgb, #ff0000 42%, transparent)";
  expect(own).not.toHaveProperty("accent2");
  expect(themeVariables(own)).toMatchObject({
    "--accent2": "#00a884",
    "--muted": "#0a0a0a",
    // The text can't be read on the sent bubble.
    "--t-out-ink": "#ffffff",
    "--t-in-ink": "#101010",
    "--line": line,
    "--t-rooms-ink": "#09090d",
    "--t-store": "remove",
    "--t-store-ink": "remove",
  });
  // Unlike the text and bubbles, the edge colour also holds on a light page.
  expect(themeVariables(own, true)["--line"]).toBe(line);
});
