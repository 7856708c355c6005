/*
 * Answers speech requests with fixed, predictable results, so that the app can be tried without a
 * real engine. `answerSpeech` checks the origin, then the preflight, the code and the operation,
 * and the first that doesn't fit decides the status. The chosen operation gets the body as bytes
 * and returns a WAV, an object to be sent as JSON, or nothing, which becomes a 422.
 */
import { createHash } from "node:crypto";
import { type Bytes, openWav, parseWav, sampleAt, writeWav } from "../../src/media/sound/wav";
import type { Answer, AppRequest } from "../server/call";

/** The code that a tool of the app asks for. */
export const CODE = "0123456789abcdef".repeat(4);

const RATE = 16_000;
/**
 * Anchored at both ends, so a longer host name that only begins with localhost doesn't match.
 */
const PAGE = /^http:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/;
const FRAMES_PER_MS = RATE / 1000;
const LINE_FRAMES = 4 * RATE;
const SILENCE = 100;
const LINES: Record<string, string> = {
  ar: "جملة تجريبية",
  en: "A test sentence",
  tr: "Deneme cümlesi",
  fr: "Une phrase d'essai",
};
/** Another text is refused: what it means in the other language isn't known here. */
const TRANSLATIONS = [
  ["مرحبا، كيف حالك؟", "Hello, how are you?"],
  ["شكراً جزيلاً", "Thank you very much"],
  ["أين المحطة؟", "Where is the station?"],
  ["أنا في الطريق", "I'm on my way"],
];

/** The speech engine that may run on the phone. It understands nothing, but answers as one that does. */
export function answerSpeech({ method, url, headers, body = "" }: AppRequest): Answer {
  const { origin = "", authorization } = headers;
  if (!PAGE.test(origin)) return { status: 403, headers: {}, body: "" };
  // Sent with later refusals too, since a browser would otherwise hide their status from the page.
  const allowed = { "access-control-allow-origin": origin, vary: "origin" };
  // Has to come before the check of the code, because a browser sends no authorization with a
  // preflight.
  if (method === "OPTIONS") {
    const asked = {
      "access-control-allow-methods": "POST",
      "access-control-allow-headers": "authorization, content-type, x-zorva-language",
    };
    return { status: 204, headers: { ...allowed, ...asked }, body: "" };
  }
  const refuse = (status: number) => ({ status, headers: allowed, body: "" });
  if (authorization !== `Bearer ${CODE}`) return refuse(401);
  const give = OPERATIONS[`${method} ${url}`];
  if (!give) return refuse(404);
  const answer = give(new Uint8Array(Buffer.from(body)), headers["x-zorva-language"] ?? "");
  if (!answer) return refuse(422);
  const [type, content] =
    answer instanceof Uint8Array ? ["audio/wav", answer] : ["application/json", JSON.stringify(answer)];
  return { status: 200, headers: { ...allowed, "content-type": type }, body: content };
}

const OPERATIONS: Record<string, (body: Bytes, language: string) => object | "" | undefined> = {
  "POST /transcribe": transcribe,
  "POST /synthesize": speak,
  "POST /translate-ar-en": (text) => translate(text, 0, 1),
  "POST /translate-en-ar": (text) => translate(text, 1, 0),
};

const textOf = (body: Bytes) => new TextDecoder().decode(body);

/** A line every four seconds, where there is something to hear. */
function transcribe(recording: Bytes, language: string) {
  const wav = parseWav(recording) && openWav(recording);
  const line = LINES[language];
  if (wav?.channels !== 1 || wav.rate !== RATE || !line) return undefined;
  const segments = [];
  // The last line may be shorter: 9 seconds give 0 to 4, 4 to 8 and 8 to 9.
  for (let start = 0; start < wav.frames; start += LINE_FRAMES) {
    const end = Math.min(start + LINE_FRAMES, wav.frames);
    const startMs = start / FRAMES_PER_MS;
    const endMs = Math.floor(end / FRAMES_PER_MS);
    let frame = start;
    // Stops at the first frame that is loud enough; reaching `end` means that the whole line is
    // silent.
    while (frame < end && Math.abs(sampleAt(wav, frame)) < SILENCE) frame++;
    // A rest of less than 1 ms is dropped: with 64,010 frames the second line would start and end
    // at 4,000 ms. Numbers count only the lines kept, so silence leaves no gap in them.
    if (frame < end && endMs > startMs) segments.push({ startMs, endMs, text: `${line} ${segments.length + 1}` });
  }
  const audioSha256 = createHash("sha256").update(recording).digest("hex");
  return { schema: "zorva-caption-v1", audioSha256, language, segments };
}

/** A quiet hum, one breath a letter. */
function speak(text: Bytes): Bytes {
  // 1,000 frames, or 62.5 ms.
  const letter = RATE / 16;
  return writeWav(RATE, 1, textOf(text).length * letter, (frame) => {
    // The first sine is the breath: it is zero where letters meet, so they join without a click.
    // The second is the 170 Hz tone, and 600 is the loudest it can get.
    return 600 * Math.sin((Math.PI * frame) / letter) * Math.sin((2 * Math.PI * 170 * frame) / RATE);
  });
}

function translate(body: Bytes, from: number, to: number) {
  // Only the exact text matches, down to spaces and punctuation.
  const text = TRANSLATIONS.find((pair) => pair[from] === textOf(body))?.[to];
  return text && { text };
}
