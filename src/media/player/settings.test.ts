/*
 * Checks how the player's settings are loaded, saved and reset, on a test device whose record is
 * removed before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { device } from "../../core/app";
import { DEFAULT_WATCH_SETTINGS, loadWatchSettings, resetWatchSettings, saveWatchSettings } from "./settings";

// Vitest lifts this call above the imports, so the settings module already gets the test device;
// the factory therefore imports its helper itself.
vi.mock("../../core/app", async () => {
  const { createTestDevice } = await import("../../core/testDevice");
  return { device: createTestDevice().device };
});

/**
 * Must equal the key in settings.ts, which isn't exported.
 */
const KEY = "zorva-watch-settings";
beforeEach(() => device.storage.removeItem(KEY));

test.each([
  ['{"rate":1.5,"seekSeconds":7,"loop":true}', { rate: 1.5, loop: true }],
  ['{"rate":"1","autoplay":"false","slideshowSeconds":10,"colour":"red"}', { slideshowSeconds: 10 }],
  ["null", {}],
  ["[]", {}],
  ["{", {}],
])("%s loads with the usual in place of what is not allowed", (stored, kept) => {
  device.storage.setItem(KEY, stored);
  expect(loadWatchSettings()).toEqual({ ...DEFAULT_WATCH_SETTINGS, ...kept });
});

test("settings hold although the phone refuses to keep them, and go when they are reset", () => {
  saveWatchSettings({ ...DEFAULT_WATCH_SETTINGS, rate: 2 });
  const refusal = vi.spyOn(device.storage, "setItem").mockImplementation(() => {
    throw new Error("full");
  });
  expect(saveWatchSettings({ ...DEFAULT_WATCH_SETTINGS, rate: 0.5 }).rate).toBe(0.5);
  refusal.mockRestore();
  // The refused 0.5 was returned to the caller but never stored, so loading still finds the 2
  // saved before.
  expect(loadWatchSettings().rate).toBe(2);
  expect(resetWatchSettings()).toEqual(DEFAULT_WATCH_SETTINGS);
  expect(device.storage.getItem(KEY)).toBeNull();
});
