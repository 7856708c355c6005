/*
 * Estimates the download speed from recent byte counts and words it for display. addSpeedSample
 * takes the previous Speed and returns the next; its bps feeds secondsLeft, whose result
 * timeLeftText puts into words. Unknown values become null, 0 or an empty text.
 */
import type { UpdateFlow } from "./flow";

/** The bytes received at moments of the last seconds, and what follows from them. */
export interface Speed {
  samples: { at: number; received: number }[];
  /** bytes per second */
  bps: number;
}

export const EMPTY_SPEED: Readonly<Speed> = { samples: [], bps: 0 };

export const SPEED_WINDOW_MS = 6_000;
export const SPEED_MIN_SPAN_MS = 1_000;
const DAY_S = 86_400;

type FormatSize = (bytes: number) => string;

/**
 * The speed is the bytes gained since the oldest sample in the window, divided by the time
 * between. A moment not later than the last returns the same object, which also rules out a
 * division by zero.
 */
export function addSpeedSample(speed: Speed, at: number, received: number, window = SPEED_WINDOW_MS): Speed {
  const last = speed.samples.at(-1);
  if (!Number.isFinite(at) || !Number.isFinite(received) || received < 0 || (last && at <= last.at)) return speed;
  const sample = { at, received };
  // Fewer bytes than before mean a new start, and a gap longer than the window says nothing of the
  // present speed.
  if (!last || received < last.received || at - last.at > window) return { samples: [sample], bps: 0 };
  const samples = [...speed.samples.filter((one) => at - one.at <= window), sample];
  const oldest = samples[0] ?? sample;
  const span = at - oldest.at;
  // Too short a span would make the figure jump, so the former one stays.
  if (span < SPEED_MIN_SPAN_MS) return { samples, bps: speed.bps };
  return { samples, bps: ((received - oldest.received) * 1000) / span };
}

export const remainingBytes = (received: number, total: number): number =>
  total > 0 ? Math.max(0, total - Math.max(0, received)) : 0;

/** Nothing where it would be a mere guess. */
export function secondsLeft(remaining: number, bps: number): number | null {
  // Written as a negation so that NaN also ends here.
  if (!(remaining > 0 && bps > 0)) return null;
  const seconds = Math.ceil(remaining / bps);
  return seconds > DAY_S ? null : seconds;
}

export function downloadedText({ phase, received = 0, ...flow }: UpdateFlow, formatSize: FormatSize, total = 0) {
  if (phase === "idle" || received <= 0) return "";
  // The flow's own total goes first; the parameter steps in when that is 0 or absent.
  const whole = flow.total || total;
  return whole > 0
    ? `نُزّل ${formatSize(Math.min(received, whole))} من ${formatSize(whole)}`
    : `نُزّل ${formatSize(received)}`;
}

// not translated: too short for templates, the units come in their languages
const UNITS = {
  ar: { second: "ث", minute: "د", hour: "س", underMinute: "أقل من دقيقة" },
  en: { second: "s", minute: "min", hour: "h", underMinute: "under 1 min" },
  tr: { second: "sn", minute: "dk", hour: "sa", underMinute: "1 dk'dan az" },
};
const unitsOf = (language: string) => UNITS[language as keyof typeof UNITS] ?? UNITS.en;

export const speedText = (bps: number, formatSize: FormatSize, language: string): string =>
  bps > 0 ? `${formatSize(Math.round(bps))}/${unitsOf(language).second}` : "";

export function timeLeftText(seconds: number | null | undefined, language: string): string {
  if (typeof seconds !== "number" || seconds < 0) return "";
  const { underMinute, hour, minute } = unitsOf(language);
  if (seconds < 60) return underMinute;
  // Rounding up comes before the split into hours: 3700 s become 62 minutes, so 1 h 2 min, and
  // 3590 s become 60, so 1 h.
  const minutes = Math.ceil(seconds / 60);
  if (minutes < 60) return `${minutes} ${minute}`;
  const rest = minutes % 60;
  return `${Math.floor(minutes / 60)} ${hour}${rest ? ` ${rest} ${minute}` : ""}`;
}
