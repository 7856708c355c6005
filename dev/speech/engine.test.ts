/*
 * Runs the app's speech client against `answerSpeech` without opening a port. The replaced `fetch`
 * turns each call into a plain request, adds the page's origin as a browser would, and wraps the
 * answer in a `Response`. The last test calls the engine directly to see its refusals.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { device } from "../../src/core/app";
import { openWav, writeWav } from "../../src/media/sound/wav";
import { type EngineOptions, localRuntimeCall, localSynthesize, localTranscribe } from "../../src/media/speech/engine";
import { answerSpeech, CODE } from "./engine";

const options: EngineOptions = { token: CODE, language: "ar", signal: new AbortController().signal };
const page = { origin: "http://localhost:5173" };

beforeEach(() => {
  device.page.origin = page.origin;
  vi.spyOn(device.network, "fetch").mockImplementation(async (address, init) => {
    const request = new Request(address, init);
    const { status, headers, body } = answerSpeech({
      method: request.method,
      url: new URL(address).pathname,
      headers: { ...Object.fromEntries(request.headers), ...page },
      body: new Uint8Array(await request.arrayBuffer()),
    });
    // Counted as bytes, since Arabic letters take more than one each in UTF-8 and the string's
    // length would be too small.
    const bytes = Buffer.from(body);
    return new Response(bytes, { status, headers: { ...headers, "content-length": `${bytes.length}` } });
  });
});

test("the app writes down a recording of any rate, where there is something to hear", async () => {
  // Two channels at 48 kHz, while the engine takes only one at 16 kHz, so the app has to convert.
  // Sound lasts 5 of the 9 seconds: the line from 4 to 8 still has some, the one from 8 to 9 has
  // none and is left out.
  const recording = writeWav(48_000, 2, 9 * 48_000, (frame) => (frame < 5 * 48_000 ? 5_000 : 0));
  expect((await localTranscribe(recording, options)).segments).toEqual([
    { startMs: 0, endMs: 4_000, text: "جملة تجريبية 1" },
    { startMs: 4_000, endMs: 8_000, text: "جملة تجريبية 2" },
  ]);
});

test("the app lets a text be spoken", async () => {
  const voice = await localSynthesize("مرحبا", options);
  // Five letters of 1,000 frames each.
  expect(openWav(new Uint8Array(await voice.arrayBuffer())).frames).toBe(5_000);
});

test("a translation is known or refused", async () => {
  const translate = async (text: string) => {
    const answer = await localRuntimeCall("translate-en-ar", text, "text/plain", options, "application/json", 4_096);
    return JSON.parse(new TextDecoder().decode(answer)).text;
  };
  expect(await translate("Where is the station?")).toBe("أين المحطة؟");
  await expect(translate("Where is my hat?")).rejects.toThrow("local-runtime");
});

test("only pages of the phone itself get an answer, and only with the code", () => {
  // The code sent here is wrong, which doesn't matter to a preflight but makes the POST a 401.
  const ask = (origin: string, method = "OPTIONS") =>
    answerSpeech({ method, url: "/transcribe", headers: { origin, authorization: "Bearer 0" } });
  expect(ask(page.origin)).toMatchObject({ status: 204, headers: { "access-control-allow-origin": page.origin } });
  expect(ask("https://zorva.test").headers).toEqual({});
  expect(ask(page.origin, "POST").status).toBe(401);
});
