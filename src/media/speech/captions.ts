import { device } from "../../core/app";
import { type Bytes, wavDurationMs } from "../sound/wav";

/** What is said from one moment of a recording to another. */
export interface CaptionSegment {
  startMs: number;
  endMs: number;
  text: string;
}

export interface CaptionFile {
  schema: typeof SCHEMA;
  /** of the recording that it belongs to */
  audioSha256: string;
  language: string;
  segments: CaptionSegment[];
}

export type SpokenTarget = "settings" | "chats" | "contacts";

const SCHEMA = "zorva-caption-v1";
const MIN_FILE_BYTES = 30;
export const MAX_CAPTION_BYTES = 65_536;
const MAX_SEGMENTS = 120;
const MAX_TEXT = 500;
const MAX_ALL_TEXTS = 24_000;
const UNSEEN_CHARACTER = /[\p{Cc}\p{Cf}]/u;

const MAX_COMMAND_MS = 6_000;
const MAX_COMMAND_TEXT = 100;
// not translated: what people say, as `normalizeSpokenText` writes it
const VOICE_COMMANDS = new Map<string, SpokenTarget>([
  ["open settings", "settings"],
  ["افتح الاعدادات", "settings"],
  ["open chats", "chats"],
  ["افتح المحادثات", "chats"],
  ["open contacts", "contacts"],
  ["افتح الاصدقاء", "contacts"],
]);
const MAX_QUESTION = 100;
// not translated: how people ask
const QUESTIONS_ABOUT_NOW = ["شو انقال هون", "شو قال هون", "what was said here", "ماذا قيل هنا"];
// not translated: how people ask
const SEARCH_PHRASE = /^(وين انقال|وين قال|ابحث عن|متى قيل|where is)(\s+|$)/;

/** Something to read, without controls and characters that only steer the others. */
export const isPlainText = (text: unknown, longest: number): text is string =>
  typeof text === "string" && text.trim() !== "" && text.length <= longest && !UNSEEN_CHARACTER.test(text);

/** Reads a caption file and makes sure that it belongs to the recording, a WAV file, byte for byte. */
export async function loadCaptionFile(file: File, recording: Bytes): Promise<CaptionFile> {
  const durationMs = wavDurationMs(recording);
  if (!/\.json$/i.test(file.name) || file.size < MIN_FILE_BYTES || file.size > MAX_CAPTION_BYTES)
    throw new Error("file");
  const audioSha256 = await device.sha256(recording).catch(() => {
    throw new Error("file");
  });
  const text = new TextDecoder("utf-8", { fatal: true }).decode(await file.arrayBuffer());
  const caption: unknown = JSON.parse(text);
  if (!isCaption(caption)) throw new Error("format");
  const segments = readSegments(caption.segments, durationMs);
  if (caption.audioSha256 !== audioSha256) throw new Error("unmatched-audio");
  return { schema: SCHEMA, audioSha256, language: caption.language, segments };
}

function isCaption(value: unknown): value is Omit<CaptionFile, "segments"> & { segments: unknown[] } {
  const { schema, audioSha256, language, segments } = Object(value);
  return (
    schema === SCHEMA &&
    matches(/^[0-9a-f]{64}$/, audioSha256) &&
    matches(/^[a-z]{2,3}$/, language) &&
    Array.isArray(segments) &&
    segments.length <= MAX_SEGMENTS
  );
}

const matches = (pattern: RegExp, text: unknown) => typeof text === "string" && pattern.test(text);

function readSegments(segments: unknown[], durationMs: number): CaptionSegment[] {
  let last = 0;
  let length = 0;
  return segments.map((segment) => {
    const { startMs, endMs, text } = Object(segment);
    const isInOrder =
      Number.isSafeInteger(startMs) && Number.isSafeInteger(endMs) && startMs >= last && endMs > startMs;
    if (!isInOrder || endMs > durationMs || !isPlainText(text, MAX_TEXT)) throw new Error("segments");
    last = endMs;
    length += text.length;
    if (length > MAX_ALL_TEXTS) throw new Error("segments");
    return { startMs, endMs, text: text.trim() };
  });
}

export const captionSegmentAt = (segments: CaptionSegment[], ms: number): CaptionSegment | undefined =>
  segments.find(({ startMs, endMs }) => startMs <= ms && endMs > ms);

/** For comparing what was said, however it was written down. */
// not translated: a letter that is written in several ways
export const normalizeSpokenText = (text: string): string =>
  text
    .normalize("NFC")
    .toLowerCase()
    .replace(/[\u064b-\u065f\u0670]/g, "")
    .replace(/[إأآ]/g, "ا")
    .trim()
    .replace(/[.!؟?،]+$/, "")
    .trim()
    .replace(/\s+/g, " ");

/** The page that a short recording asks for, if it says nothing else. */
export function voiceCommandTarget(segments: CaptionSegment[]): SpokenTarget | undefined {
  const [only, another] = segments;
  if (!only || another || only.endMs - only.startMs > MAX_COMMAND_MS || only.text.length > MAX_COMMAND_TEXT)
    return undefined;
  return VOICE_COMMANDS.get(normalizeSpokenText(only.text));
}

/** The line that answers a question, word for word: the one at that moment, or the first with the words one looks for. */
export function findCaptionSegment(
  segments: CaptionSegment[],
  question: string,
  ms: number,
): CaptionSegment | undefined {
  const asked = normalizeSpokenText(question);
  if (asked.length > MAX_QUESTION) return undefined;
  if (QUESTIONS_ABOUT_NOW.includes(asked)) return captionSegmentAt(segments, ms);
  const words = asked.replace(SEARCH_PHRASE, "");
  return words.length < 2 ? undefined : segments.find(({ text }) => normalizeSpokenText(text).includes(words));
}
