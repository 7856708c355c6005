import { device } from "../../core/app";
import { toMono16k } from "../sound/mono16k";
import { type Bytes, parseWav } from "../sound/wav";
import { type CaptionFile, isPlainText, loadCaptionFile, MAX_CAPTION_BYTES } from "./captions";

// A speech engine may run on the same device as the page. It writes down what a recording says and speaks texts;
// nothing leaves the device. Errors are codes: each screen has a sentence of its own for them.

export const LOCAL_RUNTIME_ORIGIN = "http://127.0.0.1:43782";

export const LOCAL_SPEECH_LANGUAGES = { ar: "العربية", en: "الإنجليزية", tr: "التركية", fr: "الفرنسية" };
export type SpeechLanguage = keyof typeof LOCAL_SPEECH_LANGUAGES;

export interface EngineOptions {
  /** the engine's code, as the user has typed it; it is never kept */
  token: string;
  language: SpeechLanguage;
  signal: AbortSignal;
}

const MAX_SPOKEN_TEXT = 360;
const MAX_SPOKEN_BYTES = 4_000_000;
const MAX_TRANSLATION_BYTES = 4_096;
const PLAIN = "text/plain;charset=UTF-8";

export type Direction = "en-ar" | "ar-en";

/** The engine answers no other page. */
export const isLoopbackPage = (): boolean => /^http:\/\/(127\.0\.0\.1|localhost)(:\d+)?$/.test(device.page.origin);

export const isLocalRuntimeToken = (text: string): boolean => /^[0-9a-f]{64}$/.test(text);

export async function localRuntimeCall(
  operation: string,
  body: Bytes | string,
  type: string,
  { token, language, signal }: EngineOptions,
  answerType: string,
  maxAnswerBytes: number,
): Promise<Bytes> {
  if (!isLoopbackPage() || !isLocalRuntimeToken(token)) throw new Error("local-authorization");
  signal.throwIfAborted();
  const answer = await device.network.fetch(`${LOCAL_RUNTIME_ORIGIN}/${operation}`, {
    method: "POST",
    headers: { Authorization: `Bearer ${token}`, "Content-Type": type, "X-Zorva-Language": language },
    body,
    signal,
    credentials: "omit",
    redirect: "error",
    referrerPolicy: "no-referrer",
    cache: "no-store",
  });
  const length = Number(answer.headers.get("content-length"));
  const isExpected = answer.ok && answer.headers.get("content-type") === answerType;
  if (!isExpected || !Number.isInteger(length) || length < 1 || length > maxAnswerBytes)
    throw new Error("local-runtime");
  const bytes = new Uint8Array(await answer.arrayBuffer());
  if (bytes.length !== length) throw new Error("local-runtime");
  signal.throwIfAborted();
  return bytes;
}

/** What a WAV recording says. The answer belongs to the very sound that was sent. */
export async function localTranscribe(recording: Bytes, options: EngineOptions): Promise<CaptionFile> {
  const sound = toMono16k(recording);
  const type = "application/json";
  const answer = await localRuntimeCall("transcribe", sound, "audio/wav", options, type, MAX_CAPTION_BYTES);
  return loadCaptionFile(new File([answer], "local-caption.json", { type }), sound);
}

/** The text, spoken. */
export async function localSynthesize(text: string, options: EngineOptions): Promise<File> {
  if (!isPlainText(text, MAX_SPOKEN_TEXT)) throw new Error("text-scope");
  const type = "audio/wav";
  const sound = await localRuntimeCall("synthesize", text.trim(), PLAIN, options, type, MAX_SPOKEN_BYTES);
  if (!parseWav(sound)) throw new Error("local-voice-output");
  return new File([sound], "zorva-local-synthetic.wav", { type });
}

/** The text in the other language. */
export async function localTranslate(
  direction: Direction,
  text: string,
  options: Omit<EngineOptions, "language">,
): Promise<string> {
  if (!isPlainText(text, MAX_SPOKEN_TEXT)) throw new Error("text-scope");
  const from = { ...options, language: direction === "en-ar" ? "en" : "ar" } as const;
  const type = "application/json";
  const path = `translate-${direction}`;
  const answer = await localRuntimeCall(path, text.trim(), PLAIN, from, type, MAX_TRANSLATION_BYTES);
  const { text: translated } = Object(JSON.parse(new TextDecoder("utf-8", { fatal: true }).decode(answer)));
  if (!isPlainText(translated, MAX_SPOKEN_TEXT)) throw new Error("translation-output");
  return translated;
}
