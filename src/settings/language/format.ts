import { intlLocale, languageBase } from "./language";

// Each takes the language last; without it, the interface's own.

export type Time = number | string | Date;

const SECOND = 1_000;
const MINUTE = 60 * SECOND;
const HOUR = 60 * MINUTE;
const DAY = 24 * HOUR;
const KB = 1_024;
const MB = KB * KB;
const GB = KB * MB;

const dateFormat = keepMade(Intl.DateTimeFormat);
const numberFormat = keepMade(Intl.NumberFormat);
const relativeFormat = keepMade(Intl.RelativeTimeFormat);

export function formatDate(time: Time, options: Intl.DateTimeFormatOptions = {}, language = languageBase()): string {
  const date = new Date(time);
  if (Number.isNaN(date.getTime())) return "";
  // A formatter stays in the time zone that it was made in, while the phone may land in another with the app still open.
  const onClock = date.getTime() - date.getTimezoneOffset() * MINUTE;
  return dateFormat(intlLocale(language), { ...options, timeZone: "UTC" }).format(onClock);
}

const CLOCK: Intl.DateTimeFormatOptions = { hour: "numeric", minute: "2-digit" };

export function formatTime(time: Time, options = CLOCK, language = languageBase()): string {
  return formatDate(time, options, language);
}

const DATE_AND_CLOCK: Intl.DateTimeFormatOptions = {
  year: "numeric",
  month: "numeric",
  day: "numeric",
  hour: "numeric",
  minute: "numeric",
  second: "numeric",
};

export function formatDateTime(time: Time, options = DATE_AND_CLOCK, language = languageBase()): string {
  return formatDate(time, options, language);
}

/** How long ago; from 30 days on, the date. `seconds`: counts them too, from ten on. */
export function relativeTime(
  time: Time,
  { now = Date.now(), seconds = false }: { now?: number; seconds?: boolean } = {},
  language = languageBase(),
): string {
  const passed = Math.max(0, now - new Date(time).getTime());
  const ago = (count: number, unit: Intl.RelativeTimeFormatUnit) =>
    relativeFormat(intlLocale(language), { style: "short", numeric: "auto" }).format(-count, unit);

  if (Number.isNaN(passed)) return "";
  if (passed < (seconds ? 10 * SECOND : MINUTE)) return ago(0, "second");
  if (passed < MINUTE) return ago(Math.floor(passed / SECOND), "second");
  if (passed < HOUR) return ago(Math.floor(passed / MINUTE), "minute");
  if (passed < DAY) return ago(Math.floor(passed / HOUR), "hour");
  if (passed < 30 * DAY) return ago(Math.floor(passed / DAY), "day");
  return formatDate(time, {}, language);
}

/** A chat list's label: the time of day, yesterday, the weekday, the date. */
export function chatTimeLabel(time: Time | null | undefined, now = Date.now(), language = languageBase()): string {
  if (!time) return "";
  const at = new Date(time).getTime();
  const midnight = new Date(now).setHours(0, 0, 0, 0);
  if (at >= midnight) return formatTime(at, CLOCK, language);
  if (at >= midnight - DAY) return "أمس";
  if (at >= midnight - 6 * DAY) return formatDate(at, { weekday: "long" }, language);
  return formatDate(at, { day: "numeric", month: "numeric", year: "2-digit" }, language);
}

/** A figure with its thousands apart. */
export function formatCount(count: number, language = languageBase()): string {
  return numberFormat(intlLocale(language), {}).format(count);
}

/** Whole minutes, rounded up, as hours and minutes. */
export function formatDuration(ms: number, language = languageBase()): string {
  const minutes = Number.isFinite(ms) ? Math.max(0, Math.ceil(ms / MINUTE)) : 0;
  const hours = Math.floor(minutes / 60);
  if (hours === 0) return amount(minutes, "minute", language);
  const rest = minutes % 60;
  return amount(hours, "hour", language) + (rest > 0 ? ` ${amount(rest, "minute", language)}` : "");
}

// not translated: the units of the Arabic interface
const ARABIC_UNITS = { hour: "س", minute: "د" };

function amount(count: number, unit: "hour" | "minute", language: string): string {
  if (language === "ar") return `${count} ${ARABIC_UNITS[unit]}`;
  return numberFormat(intlLocale(language), { style: "unit", unit, unitDisplay: "short" }).format(count);
}

/** The size of a file in a chat; nothing when it is unknown. */
export function formatBytes(bytes: number, language = languageBase()): string {
  if (!Number.isFinite(bytes) || bytes <= 0) return "";
  if (bytes < KB) return size(bytes, 0, "B", language);
  if (bytes < MB) return size(bytes / KB, bytes < 10 * KB ? 1 : 0, "KB", language);
  if (bytes < GB) return size(bytes / MB, bytes < 10 * MB ? 1 : 0, "MB", language);
  return size(bytes / GB, 1, "GB", language);
}

/** The size of a download: finer, so that one sees it move. */
export function formatSize(bytes: number, language = languageBase()): string {
  if (bytes < MB) return size(Math.max(1, Math.round(bytes / KB)), 0, "KB", language);
  if (bytes < GB) return size(bytes / MB, 1, "MB", language);
  return size(bytes / GB, 2, "GB", language);
}

// not translated: the units of the Arabic interface
const ARABIC_SIZES = { B: "بايت", KB: "ك.ب", MB: "م.ب", GB: "ج.ب" };

function size(value: number, decimals: number, unit: keyof typeof ARABIC_SIZES, language: string): string {
  if (language === "ar") return `${value.toFixed(decimals)} ${ARABIC_SIZES[unit]}`;
  const digits = { minimumFractionDigits: decimals, maximumFractionDigits: decimals };
  return `${numberFormat(intlLocale(language), digits).format(value)} ${unit}`;
}

export function listSeparator(language = languageBase()): string {
  return language === "ar" ? "، " : ", ";
}

export type PreviewKind = "text" | "audio" | "image" | "video" | "file" | "sticker" | "call" | "missed";

export interface Preview {
  kind: PreviewKind;
  text: string;
}

const ATTACHMENTS: Partial<Record<string, Preview>> = {
  audio: { kind: "audio", text: "رسالة صوتية" },
  image: { kind: "image", text: "صورة" },
  video: { kind: "video", text: "فيديو" },
  file: { kind: "file", text: "ملف" },
};
const STICKER = /^\[\[sticker:[a-z0-9-]+\]\]$/;
const CALL = /^(مكالمة فائتة|مكالمة مرفوضة|مكالمة ملغاة|مكالمة|مشغول) (?:صوتية|فيديو)$/;

/** A search finds stickers by their codes alone, which nobody has written. */
export const withoutStickers = <Found extends { text?: string | null }>(results: Found[]): Found[] =>
  results.filter(({ text }) => !STICKER.test(text?.trim() ?? ""));

/** What a chat list shows of a message. */
export function previewKind(text: string, kind = ""): Preview {
  const attachment = ATTACHMENTS[kind];
  if (attachment) return attachment;
  const trimmed = text.trim();
  if (STICKER.test(trimmed)) return { kind: "sticker", text: "ملصق" };
  const outcome = CALL.exec(trimmed)?.[1];
  if (outcome) return { kind: outcome === "مكالمة" ? "call" : "missed", text: trimmed };
  return { kind: "text", text };
}

export function lastMessagePreview(message: { text?: string; kind?: string } | null | undefined): Preview {
  return previewKind(message?.text ?? "", message?.kind);
}

/** Making a formatter costs a hundred times what using it does, and a chat list uses a hundred. */
function keepMade<Options, Formatter>(Maker: new (locale: string, options: Options) => Formatter) {
  const made = new Map<string, Formatter>();
  return (locale: string, options: Options): Formatter => {
    const key = `${locale} ${JSON.stringify(options)}`;
    const formatter = made.get(key) ?? new Maker(locale, options);
    made.set(key, formatter);
    return formatter;
  };
}
