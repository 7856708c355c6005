/*
 * Checks the rules behind the gallery without rendering anything: groups, contrast warnings,
 * drafts, comparison and preview variables. Most cases spread the fields under test over `dark`, a
 * custom theme. Others read the real catalogue, so a theme added there can change the counts
 * expected here.
 */
import { expect, test } from "vitest";
import { themeCatalog } from "../themes/catalog";
import { customTheme } from "../themes/custom";
import { defaultTheme, type Theme } from "../themes/theme";
import { themeVars } from "./preview";
import { firstDraft, isSameTheme, lowContrast, THEME_GROUPS, turnedOver } from "./rules";

/**
 * The cast hides a missing theme; an unknown id fails only where a field of it is read.
 */
const themeOf = (id: string) => themeCatalog.find((theme) => theme.id === id) as Theme;
const dark = customTheme("#00a884", "#000000", "#111111");

test("every theme stands in one group besides the quick picks", () => {
  // The quick picks repeat themes of the other groups. Those three split the catalogue by scheme
  // and style without overlap: 28 + 8 + 12 = 48 themes. A quick pick whose id isn't found is
  // dropped silently, which the 4 would reveal.
  expect(THEME_GROUPS.map(({ themes }) => themes.length)).toEqual([4, 28, 8, 12]);
});

test.each<[draft: Theme, places: string[]]>([
  [dark, []],
  [{ ...dark, bg: "#f5f5f5", panel: "#ffffff", text: "#ffffff" }, ["النص على الخلفية", "النص على البطاقات"]],
  // Without bubbles of its own the app finds their text colours itself.
  [{ ...dark, outText: "#111111", incText: "#111111" }, []],
  [{ ...dark, out: "#222222", outText: "#111111", inc: "#ffffff" }, ["نص رسائلك", "نص الرسائل المستلمة"]],
])("hard to read in %o: %j", (draft, places) => {
  expect(lowContrast(draft)).toEqual(places);
});

test("one's own theme begins with the main colours of the one in use", () => {
  const pearl = themeOf("pearl");
  const draft = firstDraft(pearl);
  expect(draft).toMatchObject({ accent: pearl.accent, bg: pearl.bg, panel: pearl.panel });
  expect(draft.scheme).toBeUndefined();
  // A custom theme is returned itself, not rebuilt, so none of its extra colours are lost.
  expect(firstDraft(dark)).toBe(dark);
});

test("turned to light and back, a draft keeps its accents and its style only", () => {
  const draft: Theme = { ...dark, accent2: "#5eead4", style: "calm", out: "#123456", nav: "#654321" };
  const light = turnedOver(draft);
  expect(light).toMatchObject({ scheme: "light", text: "#1b1f24", accent2: "#5eead4", style: "calm" });
  expect(light).not.toHaveProperty("out");
  expect(lowContrast(light)).toEqual([]);
  // The way back leads to the fixed dark page and panel, not to the #000000 and #111111 it began
  // with.
  expect(turnedOver(light)).toEqual(customTheme("#00a884", "#0b0b10", "#17171d", "#5eead4", { style: "calm" }));
});

test("a theme is the same whatever it is called", () => {
  expect(isSameTheme({ ...dark, name: "x" }, dark)).toBe(true);
  expect(isSameTheme({ ...dark, nav: "#000000" }, dark)).toBe(false);
  // Only the name is ignored: an equal set of colours under another id is a different theme.
  expect(isSameTheme({ ...defaultTheme, id: "custom" }, defaultTheme)).toBe(false);
});

test("a preview brings every text colour along", () => {
  for (const theme of themeCatalog) {
    const vars = themeVars(theme);
    expect(Object.values(vars), theme.id).not.toContain("remove");
    expect(vars["--text"], theme.id).toMatch(/^#/);
  }
});
