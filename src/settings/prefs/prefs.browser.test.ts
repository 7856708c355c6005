/*
 * Checks preferences, themes and automatic downloads on a real page, by reading the root element's
 * attributes and styles, the stored JSON and the events sent out. The preferences, the performance
 * level and the applied theme live in modules, so the tests share them and their order matters:
 * the first one relies on the values stored before initPrefs ran.
 */
import { afterEach, beforeAll, expect, test } from "vitest";
import { listen } from "../../core/events";
import { applyTheme } from "../themes/apply";
import { resolveTheme } from "../themes/catalog";
import { customTheme } from "../themes/custom";
import { autoDownloadAllowed } from "./downloads";
import { initPrefs, readPrefs, setPerfLevel, subscribePrefs, updatePrefs } from "./prefs";

const root = document.documentElement;
const theme = (id: string) => resolveTheme({ id, accent: "#000000", bg: "#000000", panel: "#000000" });

beforeAll(() => {
  // Storage must be filled before initPrefs, since the first read is kept in memory and later
  // reads don't return to storage.
  localStorage.setItem("zorva2.prefs.v1", JSON.stringify({ textSize: 110, motion: "on", effects: "full" }));
  initPrefs();
});
// Only these values are put back; text size, motion, effects and theme stay as the last test left
// them.
afterEach(() => {
  setPerfLevel(0);
  updatePrefs({ mode: "dark", perf: "auto", dlWifi: undefined });
});

test("the stored preferences are on the page from the start", () => {
  expect(root.style.getPropertyValue("--text-scale")).toBe("1.1");
  expect(root.style.getPropertyValue("text-size-adjust")).toBe("110%");
  expect(root.dataset.mode).toBe("dark");
  expect(root.dataset.motion).toBeUndefined();
  expect(root.dataset.fx).toBeUndefined();
});

test("a change is stored, on the page and announced once before the subscribers hear of it", () => {
  const sizes: number[] = [];
  const seen: unknown[] = [];
  const undo = [
    listen("text-size", (percent) => sizes.push(percent)),
    subscribePrefs(() => seen.push([readPrefs().textSize, root.style.getPropertyValue("--text-scale")])),
  ];
  updatePrefs({ textSize: 100 });
  // The size is the same as before, so no second "text-size" event follows, yet the subscribers
  // still run for the contrast.
  updatePrefs({ textSize: 100, contrast: true });
  for (const stop of undo) stop();
  updatePrefs({ contrast: false });

  expect(sizes).toEqual([100]);
  // The scale is already "1" in both entries because the page is updated before the subscribers
  // run.
  expect(seen).toEqual([
    [100, "1"],
    [100, "1"],
  ]);
  expect(root.style.getPropertyValue("text-size-adjust")).toBe("");
  expect(JSON.parse(localStorage.getItem("zorva2.prefs.v1") ?? "")).toEqual(readPrefs());
});

test("what another tab has changed is felt here, and outlasts the next change of this one", () => {
  const key = "zorva2.prefs.v1";
  localStorage.setItem(key, JSON.stringify({ ...readPrefs(), contrast: true }));
  // A browser sends this event only to other documents, so the test has to send it itself. Without
  // it the record in memory would still lack the contrast, and the next update would write that
  // old state back.
  dispatchEvent(new StorageEvent("storage", { key }));
  expect(root.dataset.contrast).toBe("high");
  updatePrefs({ textSize: 110 });
  expect(JSON.parse(localStorage.getItem(key) ?? "")).toMatchObject({ contrast: true, textSize: 110 });
  updatePrefs({ contrast: false, textSize: 100 });
});

test("the automatic level overrules the motion only while the mode is automatic", () => {
  const caps: number[] = [];
  const stop = listen("refresh", (cap) => caps.push(cap));
  updatePrefs({ motion: "on", effects: "full" });
  setPerfLevel(2);
  expect(root.dataset).toMatchObject({ motion: "off", fx: "lite", perf: "saver" });
  // The level is still 2 here, but it counts only under "auto", so the marks go and the cap
  // returns to 0.
  updatePrefs({ perf: "high" });
  stop();
  for (const mark of ["motion", "fx", "perf"]) expect(root.dataset).not.toHaveProperty(mark);
  expect(caps).toEqual([60, 0]);
});

test("a light theme makes the page light and a dark one follows the page", () => {
  let switches = 0;
  const stop = listen("scheme", () => switches++);
  applyTheme(theme("forest"));
  expect(root.dataset).toMatchObject({ mode: "dark", theme: "forest", style: "calm", tInk: "" });
  expect(root.style.getPropertyValue("--t-out")).toBe("#31583d");

  applyTheme(theme("pearl"));
  expect(root.dataset).toMatchObject({ mode: "light", style: "lux" });
  expect(root.style.colorScheme).toBe("light");
  expect(root.style.getPropertyValue("--bg")).toBe("#f3f0ee");

  applyTheme(theme("forest"));
  expect(root.dataset.mode).toBe("dark");
  // One switch to light for pearl and one back for forest; the first forest found the page dark
  // already.
  expect(switches).toBe(2);
  stop();

  // Changing the mode applies the current theme again, so forest takes its light colours without
  // another applyTheme.
  updatePrefs({ mode: "light" });
  expect(root.style.getPropertyValue("--bg")).toBe("#eef0f3");
  expect(root.dataset).not.toHaveProperty("tInk");
});

test("a colour that no longer applies leaves the root's style", () => {
  applyTheme(customTheme("#00a884", "#000000", "#111111", undefined, { rooms: "#ff0000", nav: "#222222" }));
  expect(root.getAttribute("style")).toContain("--t-rooms");
  // Properties set by the previous theme must be removed, not just overwritten, as the next theme
  // may not define them.
  applyTheme(theme("zorva-red"));
  expect(root.getAttribute("style")).not.toMatch(/--t-|--text:|--line/);
});

test("what is large or not wanted does not download by itself", () => {
  updatePrefs({ dlWifi: { image: true, audio: false, video: true, doc: false } });
  // The limit itself, 12,582,912 bytes, still passes; one byte more is refused whatever the
  // preference says.
  expect(autoDownloadAllowed("video", 12 * 1024 * 1024)).toBe(true);
  expect(autoDownloadAllowed("video", 12 * 1024 * 1024 + 1)).toBe(false);
  expect(autoDownloadAllowed("audio", 1)).toBe(false);
});
