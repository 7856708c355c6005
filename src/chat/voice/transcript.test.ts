/*
 * Runs the transcript's store against a mocked network, plus a table of the sizes and types that
 * can be written down at all. `answerWith` prepares an engine's answer but holds it back until the
 * returned function is called, so a test can act while a run is busy. `open` yields a transcript
 * that already has a code and consent; the code is chosen first, since choosing takes consent away
 * again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { device } from "../../core/app";
import { createTestDevice } from "../../core/testDevice";
import { writeWav } from "../../media/sound/wav";
import { speechRecording } from "./speechRecording";
import { createTranscript } from "./transcript";

const second = writeWav(16_000, 1, 16_000, () => 0);
const recording = speechRecording(new Blob([second]), "audio/wav");
/**
 * 64 hex digits: `canRun` wants a code that `isLocalRuntimeToken` accepts, or no run would start.
 */
const code = "0f".repeat(32);
const network = vi.spyOn(device.network, "fetch");

/** What the engine says, and when. */
async function answerWith(...lines: string[]): Promise<() => void> {
  const segments = lines.map((text, at) => ({ startMs: at, endMs: at + 1, text }));
  // A wav is handed to `localTranscribe` unconverted, so the hash is taken of these very bytes.
  const audioSha256 = await device.sha256(second);
  const body = JSON.stringify({ schema: "zorva-caption-v1", audioSha256, language: "ar", segments });
  // Counted in bytes, as Arabic letters take two each in UTF-8 and the string's own length would
  // be too small.
  const length = String(new TextEncoder().encode(body).length);
  let speak = () => {};
  const spoken = new Promise<void>((resolve) => {
    speak = resolve;
  });
  network.mockImplementation(async () => {
    await spoken;
    return new Response(body, { headers: { "content-type": "application/json", "content-length": length } });
  });
  return speak;
}

function open() {
  if (!recording) throw new Error("It can be written down.");
  const phone = createTestDevice();
  const transcript = createTranscript(phone.device, recording, "ar");
  const close = vi.fn();
  const leave = transcript.open(close);
  transcript.choose({ code });
  transcript.agree(true);
  const status = () => transcript.get().status;
  return { ...phone, transcript, close, leave, status };
}

beforeEach(() => {
  device.page.origin = "http://localhost:5173";
});

test("the engine's lines become one text", async () => {
  const speak = await answerWith("مرحبا", "كيفك");
  const { transcript, status } = open();
  void transcript.run();
  // Finds the status busy and returns at once, hence the single fetch below.
  void transcript.run();
  expect(status()).toBe("busy");
  speak();
  await vi.waitFor(() => expect(transcript.get()).toMatchObject({ status: "ready", text: "مرحبا كيفك" }));
  expect(network).toHaveBeenCalledTimes(1);
});

test("whoever changes something agrees anew, and hears nothing of what ran", async () => {
  const speak = await answerWith("مرحبا");
  const { transcript, status, pass } = open();
  void transcript.run();
  transcript.choose({ language: "en" });
  speak();
  await pass(0);
  expect(transcript.get()).toMatchObject({ status: "idle", text: "", language: "en", code, consent: false });
  // Without consent `run` returns before it touches the network or the status.
  await transcript.run();
  expect(status()).toBe("idle");
  transcript.agree(true);
  network.mockRejectedValue(new Error("off"));
  await transcript.run();
  // A failure leaves consent as it was, so one can try again without agreeing anew.
  expect([status(), transcript.get().consent]).toEqual(["failed", true]);
});

test("nobody sees it, nobody reads it", () => {
  const { device, close, show, leave } = open();
  show(false);
  device.events.emit("session-revoked", { message: "" });
  // Once for the hidden page, once for the revoked session.
  expect(close).toHaveBeenCalledTimes(2);
  leave();
  show(true);
  show(false);
  expect(close).toHaveBeenCalledTimes(2);
});

// Both bounds are inclusive: 45 bytes is one below the least of 46, and 12,000,000 still passes
// where one more doesn't.
test.each([
  ["audio/wav", 45, undefined],
  ["audio/x-wav", 12_000_000, "wav"],
  ["audio/wav", 12_000_001, undefined],
  ["audio/opus", 2_000_000, "ogg"],
  ["audio/webm", 2_000_001, undefined],
  ["audio/mp4", 5_000, undefined],
])("%s of %i bytes can be written down as %s", (type, size, kind) => {
  expect(speechRecording(new Blob([new Uint8Array(size)]), type)?.kind).toBe(kind);
});
