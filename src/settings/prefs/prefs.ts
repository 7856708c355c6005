import { emit, listen, type Undo } from "../../core/events";
import { isNativeShell } from "../../core/native/shell";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { useStore } from "../../core/store";
import { appliedThemeIsLight, reapplyTheme } from "../themes/apply";
import {
  effectsLite,
  normalizePrefs,
  type PerfLevel,
  type Preferences,
  patchPrefs,
  type RefreshCap,
  refreshCapAt,
} from "./rules";

const STORAGE_KEY = "zorva2.prefs.v1";

let record: Preferences | undefined;
const subscribers = new Set<() => void>();

export function readPrefs(): Preferences {
  record ??= normalizePrefs(readLocalJson(STORAGE_KEY));
  return record;
}

/** The only way to change a preference: it is stored, felt on the page at once, and told to the subscribers. */
export function updatePrefs(patch: Partial<Preferences>): Preferences {
  const next = patchPrefs(readPrefs(), patch);
  tryLocalJson(STORAGE_KEY, next);
  take(next);
  return next;
}

function take(next: Preferences): void {
  record = next;
  applyPrefs(next);
  for (const run of [...subscribers]) run();
}

export function subscribePrefs(run: () => void): Undo {
  subscribers.add(run);
  return () => subscribers.delete(run);
}

const prefsStore = { get: readPrefs, subscribe: subscribePrefs };

export const usePrefs = (): Preferences => useStore(prefsStore);

/** Puts the stored preferences on the page and keeps them right when the theme, another tab or the phone's own settings change. */
export function initPrefs(): void {
  const apply = () => applyPrefs();
  apply();
  listen("scheme", apply);
  // Another tab has changed them: the next change here would undo it.
  addEventListener("storage", ({ key }) => key === STORAGE_KEY && take(normalizePrefs(readLocalJson(STORAGE_KEY))));
  for (const query of [PHONE_IS_LIGHT, PHONE_REDUCES_MOTION]) matchMedia(query).addEventListener("change", apply);
}

const PHONE_IS_LIGHT = "(prefers-color-scheme: light)";
const PHONE_REDUCES_MOTION = "(prefers-reduced-motion: reduce)";

let level: PerfLevel = 0;

/** How far the performance governor has gone down. It counts only while the person leaves the choice to the app. */
export const perfLevel = (): PerfLevel => level;

export function setPerfLevel(next: PerfLevel): void {
  if (next === level) return;
  level = next;
  applyPrefs();
}

export const effectivePerfLevel = (prefs: Preferences): PerfLevel => (prefs.perf === "auto" ? level : 0);

export const refreshCap = (prefs: Preferences): RefreshCap => refreshCapAt(prefs, level);

/** Whether a dark theme is drawn light, too. */
export const prefersLight = ({ mode } = readPrefs()): boolean =>
  mode === "system" ? matchMedia(PHONE_IS_LIGHT).matches : mode === "light";

/** A light theme is drawn light whatever the mode. */
export const pageIsLight = (prefs = readPrefs()): boolean => appliedThemeIsLight() || prefersLight(prefs);

/** Writes the preferences onto the root element, where the style sheets read them. */
export function applyPrefs(prefs = readPrefs()): void {
  const root = document.documentElement;
  const mark = (name: string, value: string, on: boolean) =>
    on ? root.setAttribute(name, value) : root.removeAttribute(name);
  const throttled = effectivePerfLevel(prefs);
  const motionOff =
    prefs.motion === "off" || throttled === 2 || (prefs.motion === "auto" && matchMedia(PHONE_REDUCES_MOTION).matches);

  const mode = pageIsLight(prefs) ? "light" : "dark";
  root.dataset.mode = mode;
  root.style.colorScheme = mode;
  mark("data-contrast", "high", prefs.contrast);
  mark("data-motion", "off", motionOff);
  mark("data-fx", "lite", throttled > 0 || effectsLite(prefs, motionOff, navigator));
  mark("data-glass", "off", prefs.effects === "off");
  mark("data-perf", "saver", prefs.perf === "saver" || throttled === 2);
  mark("data-font", "system", prefs.font === "system");
  applyTextSize(prefs.textSize);
  announceRefreshCap(refreshCap(prefs));
  // After the mode: a dark theme takes its light colours on a light page.
  reapplyTheme();
  emit("look");
}

let appliedTextSize: number | undefined;

export function applyTextSize(percent: number): void {
  if (percent === appliedTextSize) return;
  appliedTextSize = percent;
  const { style } = document.documentElement;
  // In the shell the web view's own text zoom does it.
  if (isNativeShell() || percent === 100) style.removeProperty("text-size-adjust");
  else style.setProperty("text-size-adjust", `${percent}%`);
  style.setProperty("--text-scale", String(percent / 100));
  emit("text-size", percent);
}

let announcedCap: RefreshCap | undefined;

export function announceRefreshCap(cap: RefreshCap): void {
  if (cap === announcedCap) return;
  announcedCap = cap;
  emit("refresh", cap);
}
