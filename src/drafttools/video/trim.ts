/*
 * Reads a written command as the start and end of a part of a film. The text is normalized,
 * matched by one pattern and counted in whole milliseconds, then given back in seconds.
 */
import { toAsciiDigits } from "../../core/digits";

/** In seconds. */
export interface TrimSegment {
  start: number;
  end: number;
}

const MAX_LENGTH = 100;
const MIN_MS = 250;
const MAX_RECORDED_MS = 30_000;

const TIME = String.raw`(\d{1,3}(?::[0-5]\d)?(?:\.\d{1,3})?)`;
const SECONDS = String.raw`\s*(?:ثانية|ثواني?|seconds?|s)?`;
/**
 * In «للثانية ٣» the first ل is the word for "to", and the second belongs here.
 */
const SECOND = String.raw`\s*(?:(?:ا?ل)?ثانية\s)?\s*`;
const COMMAND = new RegExp(
  [
    String.raw`^(?:(?:قص(?:لي)?|اقتطع|trim|cut)\s+(?:(?:الفيديو|المقطع|the video)\s+)?)?`,
    `(?:من|from)?${SECOND}${TIME}${SECONDS}`,
    String.raw`\s*(?:[إا]ل[ىي]|لغاية|حتى|لحد|لـ?|until|to|[-–])${SECOND}${TIME}${SECONDS}\.?$`,
  ].join(""),
  "i",
);

/**
 * Whole milliseconds keep rounding errors out of the comparisons: 3.1 to 3.35 is exactly 250.
 */
const toMs = (seconds: number): number => Math.round(seconds * 1_000);

const msOf = (text: string): number => {
  // Reversed, so that seconds come first and minutes may be absent: "1:05.5" gives 65,500.
  const [seconds = "", minutes = "0"] = text.split(":").reverse();
  return toMs(Number(minutes) * 60 + Number(seconds));
};

/** Reads what part of a film somebody wants, as in «قص من ١٫٢ إلى ٣» or "trim 00:01 to 00:03". */
export function parseTrimCommand(text: string, duration: number): TrimSegment | undefined {
  // Removes vowel signs and direction marks, which would otherwise break the match.
  const letters = text.normalize("NFKC").replace(/[\p{M}\p{Cf}]/gu, "");
  const command = toAsciiDigits(letters).replace(/[٫,]/g, ".").trim();
  if (!(duration > 0 && duration < Number.POSITIVE_INFINITY) || command.length > MAX_LENGTH) return undefined;
  const [, from, to] = COMMAND.exec(command) ?? [];
  if (!from || !to) return undefined;
  const [start, end] = [msOf(from), msOf(to)];
  return end - start >= MIN_MS && end <= toMs(duration) ? { start: start / 1_000, end: end / 1_000 } : undefined;
}

/** A recording takes as long as the part itself. */
export const canBeRecorded = ({ start, end }: TrimSegment): boolean => toMs(end - start) <= MAX_RECORDED_MS;
