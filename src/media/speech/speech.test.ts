/*
 * Checks the caption reader, the search in captions and the calls to the speech engine, with no
 * engine running. The caption half sends JSON through `loadCaptionFile` against one second of
 * silence. The engine half puts a spy in place of `device.network.fetch`, so `localRuntimeCall`
 * and the functions built on it run in full up to the network. `good` and `options` are valid as
 * they stand, and the refusal cases change one thing in them, which ties an error code to its
 * cause.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { device } from "../../core/app";
import { writeWav } from "../sound/wav";
import { captionSegmentAt, findCaptionSegment, loadCaptionFile, voiceCommandTarget } from "./captions";
import { type EngineOptions, localRuntimeCall, localSynthesize, localTranscribe, localTranslate } from "./engine";

/**
 * 16,000 frames at 16,000 a second last 1,000 ms, so a line may end at 1,000 but not at 1,001.
 */
const second = writeWav(16_000, 1, 16_000, () => 0);
const audioSha256 = await device.sha256(second);
const segment = { startMs: 0, endMs: 400, text: " hello " };
const good = { schema: "zorva-caption-v1", audioSha256, language: "en", segments: [segment] };
const load = (caption: object, name = "a.JSON", sound = second) =>
  loadCaptionFile(new File([JSON.stringify(caption)], name), sound);

// The second line starts at 400, just where the first ends, which still counts as in order. `mood`
// and `by` vanish because the reader builds new objects from the fields it knows.
test("a caption gives its lines, and nothing that it carries besides", async () => {
  const touching = { startMs: 400, endMs: 1_000, text: "there", mood: "good" };
  expect(await load({ ...good, segments: [segment, touching], by: "me" })).toEqual({
    ...good,
    segments: [
      { startMs: 0, endMs: 400, text: "hello" },
      { startMs: 400, endMs: 1_000, text: "there" },
    ],
  });
  expect((await load({ ...good, segments: [] })).segments).toEqual([]);
});

/**
 * Lines of one millisecond that touch: even 121 of them fit into the second of sound, so only
 * their number or their text can be at fault.
 */
const lines = (count: number, text = "x") =>
  Array.from({ length: count }, (_, at) => ({ startMs: at, endMs: at + 1, text }));

// The form is checked first, then the lines, then the hash. 64 zeros have the right form and fail
// only in the comparison. A `null` line becomes an empty object and fails as a line without times.
// 49 texts of 490 characters stay below 500 apiece, but their sum of 24,010 passes the 24,000
// allowed.
test.each<[what: string, code: string, caption: object]>([
  ["of another kind", "format", { ...good, schema: "zorva-caption-v2" }],
  ["with a hash in capitals", "format", { ...good, audioSha256: audioSha256.toUpperCase() }],
  ["with too many lines", "format", { ...good, segments: lines(121) }],
  ["for other sound", "unmatched-audio", { ...good, audioSha256: "0".repeat(64) }],
  ["that runs past the sound", "segments", { ...good, segments: [{ ...segment, endMs: 1_001 }] }],
  ["whose lines overlap", "segments", { ...good, segments: [segment, { startMs: 399, endMs: 500, text: "x" }] }],
  ["with a line of no length", "segments", { ...good, segments: [{ ...segment, endMs: 0 }] }],
  ["with a missing line", "segments", { ...good, segments: [null] }],
  ["with a blank line", "segments", { ...good, segments: lines(1, "  ") }],
  ["with a tab", "segments", { ...good, segments: lines(1, "a\tb") }],
  ["with a mark of direction", "segments", { ...good, segments: lines(1, "a\u200f") }],
  ["with a long line", "segments", { ...good, segments: lines(1, "x".repeat(501)) }],
  ["with too much text", "segments", { ...good, segments: lines(49, "x".repeat(490)) }],
])("a caption %s is refused", async (_, code, caption) => {
  await expect(load(caption)).rejects.toThrow(code);
});

// The recording is measured before the name and size are looked at, so a WAV without its first
// byte gives the error of the WAV reader. The size is checked before the JSON is parsed; the
// additional key alone would do no harm.
test("a caption file counts by its name and its size, a recording by its content", async () => {
  await expect(load(good, "a.txt")).rejects.toThrow("file");
  await expect(load({ ...good, more: "x".repeat(65_536) })).rejects.toThrow("file");
  await expect(load(good, "a.json", second.subarray(1))).rejects.toThrow("wav");
});

test("a moment on the border belongs to the line that begins", () => {
  const all = [segment, { startMs: 400, endMs: 500, text: "next" }];
  expect([399, 400, 500].map((ms) => captionSegmentAt(all, ms)?.text)).toEqual([" hello ", "next", undefined]);
});

// In the first row the space before the exclamation mark is why the text is trimmed again once the
// mark is gone. The third row loses a vowel sign, the hamza on its alef and the question mark.
// Exactly 6,000 ms still passes.
test.each<[said: string, ms: number, target: string | undefined]>([
  ["Open  SETTINGS !", 2_000, "settings"],
  ["افتح الاعدادات", 6_000, "settings"],
  ["افتَح الأصدقاء؟", 2_000, "contacts"],
  ["open chats", 6_001, undefined],
  ["open the chats", 2_000, undefined],
])("%s, said within %i ms, leads to %s", (text, endMs, target) => {
  expect(voiceCommandTarget([{ startMs: 0, endMs, text }])).toBe(target);
});

test("a command is all that is said", () => {
  expect(voiceCommandTarget([])).toBeUndefined();
  expect(voiceCommandTarget([{ ...segment, text: "open chats" }, segment])).toBeUndefined();
});

/**
 * Lines begin every 1,000 ms and last 900, which leaves gaps of 100 ms where nothing is said.
 */
const talk = ["وصلَ القطار", "وين الإيصال؟", "the train is late"].map((text, at) => ({
  startMs: at * 1_000,
  endMs: at * 1_000 + 900,
  text,
}));

// The opening phrase is cut off and the rest is looked for inside the lines, so a word without its
// article is found too. Quotation marks are not removed and prevent a match. One remaining letter
// is too short to search for. In the last row the spaces shrink to one, and 4 + 1 + 96 gives 101
// characters, one over the limit.
test.each<[question: string, line: number | undefined]>([
  ["شو  انقال هون؟", 1],
  ["What was said here?", 1],
  ["وين قال ايصال", 1],
  ["أبحث عن القطار.", 0],
  ["TRAIN", 2],
  ["متى قيل «القطار»", undefined],
  ["where is t", undefined],
  ["where is", undefined],
  ["؟", undefined],
  [`late${" ".repeat(60)}${"x".repeat(96)}`, undefined],
])("asked in the second line, %s finds line %s", (question, line) => {
  expect(findCaptionSegment(talk, question, 1_000)).toBe(line === undefined ? undefined : talk[line]);
  // 950 lies between the end of the first line at 900 and the start of the second at 1,000.
  expect(findCaptionSegment(talk, "شو قال هون", 950)).toBeUndefined();
});

const network = vi.spyOn(device.network, "fetch");
/**
 * The code has 64 hexadecimal digits with letters among them, so that writing it in capitals
 * really changes it below.
 */
const options: EngineOptions = { token: "0f".repeat(32), language: "en", signal: new AbortController().signal };
const call = (change: Partial<EngineOptions> = {}) =>
  localRuntimeCall("synthesize", "hi", "text/plain", { ...options, ...change }, "audio/wav", 4);
/**
 * The length is announced separately from the body, so the two can be made to disagree. A response
 * can be read only once, so a test that calls the engine again needs a new answer.
 */
const answer = (body: string, headers: Record<string, string> = {}, status = 200) =>
  network.mockResolvedValue(
    new Response(body, { status, headers: { "content-type": "audio/wav", "content-length": "4", ...headers } }),
  );

beforeEach(() => {
  device.page.origin = "http://127.0.0.1:5173";
  network.mockReset();
});

test("the engine gets the code and the language, and nothing else of the page", async () => {
  answer("fine");
  expect(new TextDecoder().decode(await call())).toBe("fine");
  expect(network).toHaveBeenCalledWith("http://127.0.0.1:43782/synthesize", {
    method: "POST",
    headers: { Authorization: `Bearer ${options.token}`, "Content-Type": "text/plain", "X-Zorva-Language": "en" },
    body: "hi",
    signal: options.signal,
    credentials: "omit",
    redirect: "error",
    referrerPolicy: "no-referrer",
    cache: "no-store",
  });
});

// The pattern covers the whole origin: another scheme, a name in front of the host or one behind
// it is enough to fail. The check comes before the request, so the spy must stay untouched.
test.each<[origin: string, token: string]>([
  ["https://localhost", options.token],
  ["http://sara.localhost:5173", options.token],
  ["http://localhost.evil.test", options.token],
  ["http://localhost", options.token.toUpperCase()],
  ["http://localhost", options.token.slice(1)],
])("a page at %s with the code %s asks nothing", async (origin, token) => {
  device.page.origin = origin;
  await expect(call({ token })).rejects.toThrow("local-authorization");
  expect(network).not.toHaveBeenCalled();
});

// An empty length becomes the number 0, which is below the least allowed. The last case announces
// 4 bytes and delivers 3, which shows only after the body has been read.
test.each<[what: string, body: string, headers: Record<string, string>, status?: number]>([
  ["an error", "fine", {}, 401],
  ["another type", "fine", { "content-type": "audio/wav; charset=utf-8" }],
  ["no length", "fine", { "content-length": "" }],
  ["more than asked for", "fine!", { "content-length": "5" }],
  ["less than announced", "fin", {}],
])("an answer with %s is none", async (_, body, headers, status) => {
  answer(body, headers, status);
  await expect(call()).rejects.toThrow("local-runtime");
});

// The first call is aborted while the answer is on its way and fails at the check after reading,
// although the answer is good. The second finds the signal already aborted and never reaches the
// network, hence one request for two calls.
test("who has left hears nothing more", async () => {
  const leaving = new AbortController();
  network.mockImplementation(async () => {
    leaving.abort(new Error("left"));
    return new Response("fine", { headers: { "content-type": "audio/wav", "content-length": "4" } });
  });
  await expect(call({ signal: leaving.signal })).rejects.toThrow("left");
  await expect(call({ signal: leaving.signal })).rejects.toThrow("left");
  expect(network).toHaveBeenCalledTimes(1);
});

test("only what can be said is sent to be spoken, and only sound comes back", async () => {
  for (const text of ["  ", "x".repeat(361), "a\u200db"])
    await expect(localSynthesize(text, options)).rejects.toThrow("text-scope");
  expect(network).not.toHaveBeenCalled();
  // Type and length are right, so the answer passes `localRuntimeCall` and fails only when it is
  // parsed as WAV.
  answer("fine");
  await expect(localSynthesize("x".repeat(360), options)).rejects.toThrow("local-voice-output");
});

// The engine receives the sound converted to 16 kHz mono, and the caption is compared with those
// bytes. The hash of the stereo original therefore can't match.
test("a caption for the chosen file instead of the sent sound is refused", async () => {
  const chosen = writeWav(44_100, 2, 44_100, () => 9);
  const body = JSON.stringify({ ...good, audioSha256: await device.sha256(chosen) });
  answer(body, { "content-type": "application/json", "content-length": `${body.length}` });
  await expect(localTranscribe(chosen, options)).rejects.toThrow("unmatched-audio");
});

test("a translation is asked for in the language that one writes, and comes back as it was given", async () => {
  const translate = (body: string) => {
    // Counted in bytes, as the received body is, not in characters.
    const length = `${new TextEncoder().encode(body).length}`;
    answer(body, { "content-type": "application/json", "content-length": length });
    return localTranslate("ar-en", " مرحبا ", options);
  };
  expect(await translate('{"text":" Hello "}')).toBe(" Hello ");
  const [address, sent] = network.mock.lastCall ?? [];
  expect([address, sent?.body]).toEqual(["http://127.0.0.1:43782/translate-ar-en", "مرحبا"]);
  expect(sent?.headers).toMatchObject({ "X-Zorva-Language": "ar", "Content-Type": "text/plain;charset=UTF-8" });

  for (const wrong of ["null", '{"text":7}', '{"text":" "}', '{"text":"a\\tb"}', `{"text":"${"x".repeat(361)}"}`])
    await expect(translate(wrong)).rejects.toThrow("translation-output");
  // The limit counts the text before it is trimmed: 360 letters and a space make 361.
  await expect(localTranslate("en-ar", `${"x".repeat(360)} `, options)).rejects.toThrow("text-scope");
});
