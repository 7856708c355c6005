import { StatusBar, Style } from "@capacitor/status-bar";
import { listen } from "../../core/events";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { readPrefs, refreshCap } from "../../settings/prefs/prefs";

// What the phone around the page has to know of its look. In a browser none of this does anything.

const root = document.documentElement;
const styleOf = (variable: string) => getComputedStyle(root).getPropertyValue(variable).trim();

/** The phone without an answer stays as it is. */
function ignore(): void {}

const INSET_MAX = 120;

/** Asks once how far the phone's bars reach into the page. */
export async function applyNativeInsets(): Promise<void> {
  if (!isNativeShell()) return;
  const insets = await ZorvaRuntime.insets().catch(ignore);
  if (!insets) return;
  const apply = (variable: string, inset: unknown) => {
    if (typeof inset === "number" && inset >= 0 && inset < INSET_MAX) root.style.setProperty(variable, `${inset}px`);
  };
  apply("--sat-native", insets.top);
  apply("--sab-native", insets.bottom);
}

export function syncSystemBarsWithTheme(): void {
  if (!isNativeShell()) return;
  let handedOver = "";
  const sync = () => {
    const dark = root.dataset.mode !== "light";
    const color = sixDigits(styleOf("--bg"));
    const look = `${dark} ${color}`;
    if (look === handedOver) return;
    handedOver = look;
    StatusBar.setStyle({ style: dark ? Style.Dark : Style.Light }).catch(ignore);
    ZorvaRuntime.setSystemBars(color ? { dark, color } : { dark }).catch(() => {
      handedOver = ""; // the next look tries again
    });
  };
  sync();
  listen("look", sync);
}

/** "#ABC" and "#AABBCC" become "#aabbcc"; of any other notation the phone knows nothing. */
function sixDigits(color: string): string {
  const digits = /^#([0-9a-f]{3}|[0-9a-f]{6})$/i.exec(color)?.[1]?.toLowerCase() ?? "";
  return digits && `#${digits.length === 3 ? digits.replace(/./g, "$&$&") : digits}`;
}

export function syncNativeTextZoom(): void {
  if (!isNativeShell()) return;
  const zoom = (percent: number) => void ZorvaRuntime.setTextZoom({ percent }).catch(ignore);
  const scale = Number(styleOf("--text-scale")) || 1;
  if (scale !== 1) zoom(Math.round(scale * 100));
  listen("text-size", (percent) => zoom(percent || 100));
}

export function syncNativeRefreshRate(): void {
  if (!isNativeShell()) return;
  const send = (cap: number) => void ZorvaRuntime.setRefreshRate({ cap, max: cap === 0 || cap > 60 }).catch(ignore);
  send(refreshCap(readPrefs()));
  listen("refresh", send);
}
