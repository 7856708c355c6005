import {
  NOISE_MODE_IDS,
  type NoiseMode,
  UPLOAD_QUALITIES,
  type UploadQuality,
  VIDEO_QUALITY_IDS,
  type VideoQuality,
} from "../media/choices";

/** What the person chose for this device. Every field is always there. */
export interface Preferences {
  mode: "dark" | "light" | "system";
  contrast: boolean;
  motion: "auto" | "on" | "off";
  effects: "auto" | "full" | "lite" | "off";
  /** brings its own `effects` and `motion` */
  perf: "auto" | "saver" | "balanced" | "high";
  refresh: "max" | "standard";
  /** percent */
  textSize: number;
  font: "cairo" | "system";
  uploadQuality: UploadQuality;
  /** An upload quality counts only once the person chose it. */
  qualityChosen: boolean;
  dataSaverCalls: boolean;
  composerTools: boolean;
  callQuality: VideoQuality;
  screenQuality: VideoQuality;
  noise: NoiseMode;
  /** what downloads by itself on mobile data */
  dlMobile: Downloads;
  /** and on any other connection */
  dlWifi: Downloads;
}

export type MediaKind = "image" | "audio" | "video" | "doc";
export type Downloads = Record<MediaKind, boolean>;

/** How far the app has throttled itself: not at all, some, a lot. */
export type PerfLevel = 0 | 1 | 2;

/** Frames a second; 0 is no limit. */
export type RefreshCap = 0 | 60 | 90;

const oneOf = <Value>(value: unknown, allowed: readonly Value[], otherwise: Value): Value =>
  allowed.includes(value as Value) ? (value as Value) : otherwise;

/** Makes a whole record of anything that was stored. */
export function normalizePrefs(value: unknown): Preferences {
  const stored = (typeof value === "object" && value !== null ? value : {}) as Record<keyof Preferences, unknown>;
  const qualityChosen = stored.qualityChosen === true && UPLOAD_QUALITIES.includes(stored.uploadQuality as never);
  return {
    mode: oneOf(stored.mode, ["dark", "light", "system"], "dark"),
    contrast: stored.contrast === true,
    motion: oneOf(stored.motion, ["auto", "on", "off"], "auto"),
    effects: oneOf(stored.effects, ["auto", "full", "lite", "off"], "auto"),
    perf: oneOf(stored.perf, ["auto", "saver", "balanced", "high"], "auto"),
    refresh: oneOf(stored.refresh, ["max", "standard"], "max"),
    textSize: textSizeOf(stored.textSize),
    font: oneOf(stored.font, ["cairo", "system"], "cairo"),
    uploadQuality: qualityChosen ? (stored.uploadQuality as UploadQuality) : "original",
    qualityChosen,
    dataSaverCalls: stored.dataSaverCalls === true,
    composerTools: stored.composerTools !== false,
    callQuality: oneOf(stored.callQuality, VIDEO_QUALITY_IDS, "auto"),
    screenQuality: oneOf(stored.screenQuality, VIDEO_QUALITY_IDS, "auto"),
    noise: oneOf(stored.noise, NOISE_MODE_IDS, "auto"),
    dlMobile: downloadsOf(stored.dlMobile),
    dlWifi: downloadsOf(stored.dlWifi),
  };
}

function textSizeOf(value: unknown): number {
  if (typeof value !== "number" || !Number.isFinite(value)) return 100;
  return Math.min(130, Math.max(85, Math.round(value / 5) * 5));
}

function downloadsOf(value: unknown): Downloads {
  const stored = (value ?? {}) as Partial<Record<MediaKind, unknown>>;
  return {
    image: Boolean(stored.image ?? true),
    audio: Boolean(stored.audio ?? true),
    video: Boolean(stored.video ?? false),
    doc: Boolean(stored.doc ?? false),
  };
}

/** The record after a change. */
export function patchPrefs(prefs: Preferences, patch: Partial<Preferences>): Preferences {
  return normalizePrefs({
    ...prefs,
    ...patch,
    ...("uploadQuality" in patch && { qualityChosen: true }),
    ...(patch.perf && perfPreset(patch.perf)),
  });
}

export function perfPreset(perf: Preferences["perf"]): Pick<Preferences, "effects" | "motion"> {
  switch (perf) {
    case "saver":
      return { effects: "lite", motion: "off" };
    case "balanced":
      return { effects: "lite", motion: "auto" };
    case "high":
      return { effects: "full", motion: "on" };
    default:
      return { effects: "auto", motion: "auto" };
  }
}

/** What a phone tells about itself; web views leave out what they like. */
export type DeviceClues = Pick<Navigator, "hardwareConcurrency"> & { deviceMemory?: number };

/** Only phones that say that they are strong get all effects by themselves. */
export const isEffectsCapable = (device: Partial<DeviceClues>): boolean =>
  (device.deviceMemory ?? 0) >= 8 && (device.hardwareConcurrency ?? 0) >= 8;

export function effectsLite(
  { effects }: Pick<Preferences, "effects">,
  motionOff: boolean,
  device: Partial<DeviceClues>,
): boolean {
  if (effects === "auto") return motionOff || !isEffectsCapable(device);
  return effects !== "full";
}

export function refreshCapAt({ refresh, perf }: Pick<Preferences, "refresh" | "perf">, level: PerfLevel): RefreshCap {
  if (refresh === "standard" || perf === "saver") return 60;
  if (perf === "balanced") return 90;
  if (perf === "high") return 0;
  return ([0, 90, 60] as const)[level];
}
