import { device } from "../../core/app";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";

// How the app's own player starts and behaves: one record for the device, whoever is signed in.

const STORAGE_KEY = "zorva-watch-settings";

export const PLAYBACK_RATES = [0.25, 0.5, 0.75, 1, 1.25, 1.5, 1.75, 2] as const;
export const SLIDESHOW_SECONDS = [2, 4, 6, 10] as const;
export const SEEK_SECONDS = [5, 10] as const;

export interface WatchPlayerSettings {
  /** the speed that a player starts with */
  rate: (typeof PLAYBACK_RATES)[number];
  autoplay: boolean;
  loop: boolean;
  saveHistory: boolean;
  gestures: boolean;
  /** nothing of a medium loads before it is played */
  dataSaver: boolean;
  /** asks before something plays over mobile data */
  wifiOnly: boolean;
  slideshowSeconds: (typeof SLIDESHOW_SECONDS)[number];
  /** how far the skip buttons and double taps go */
  seekSeconds: (typeof SEEK_SECONDS)[number];
}

export const DEFAULT_WATCH_SETTINGS: Readonly<WatchPlayerSettings> = {
  rate: 1,
  autoplay: true,
  loop: false,
  saveHistory: true,
  gestures: true,
  dataSaver: false,
  wifiOnly: false,
  slideshowSeconds: 4,
  seekSeconds: 10,
};

const CHOICES: Partial<Record<string, readonly unknown[]>> = {
  rate: PLAYBACK_RATES,
  slideshowSeconds: SLIDESHOW_SECONDS,
  seekSeconds: SEEK_SECONDS,
};

export function normalizeWatchSettings(value: unknown): WatchPlayerSettings {
  const given = Object(value) as Record<string, unknown>;
  const isAllowed = (name: string) => CHOICES[name]?.includes(given[name]) ?? typeof given[name] === "boolean";
  const fields = Object.entries(DEFAULT_WATCH_SETTINGS).map(([name, usual]) => [
    name,
    isAllowed(name) ? given[name] : usual,
  ]);
  return Object.fromEntries(fields);
}

export const loadWatchSettings = (): WatchPlayerSettings =>
  normalizeWatchSettings(readLocalJson(STORAGE_KEY, device.storage));

/** Gives what holds from now on, also where the phone refuses to keep it. */
export function saveWatchSettings(settings: WatchPlayerSettings): WatchPlayerSettings {
  const normal = normalizeWatchSettings(settings);
  tryLocalJson(STORAGE_KEY, normal, device.storage);
  return normal;
}

export function resetWatchSettings(): WatchPlayerSettings {
  try {
    device.storage.removeItem(STORAGE_KEY);
  } catch {
    // A phone that refuses this keeps the old ones for its next start.
  }
  return { ...DEFAULT_WATCH_SETTINGS };
}

export const isCellularConnection = (): boolean => device.network.type() === "cellular";
