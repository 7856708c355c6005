/*
 * Tries typed replies without a call or a speech engine: a fake line records what the other side
 * and the person are told, while fakes for injecting and synthesizing show what would be played.
 * The tests go through the whole path of a reply, from writing or previewing it to sending it, and
 * then through closing and reopening the line. Module state is limited to the page's origin, which
 * is set before each test.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { device } from "../../core/app";
import type { Sender } from "../../core/device/media";
import { createTypedVoice, type VoiceLine } from "./typedVoice";

/**
 * Empty objects do, as the sender and the mic are handed on to inject without being used.
 */
const voice = { sender: {} as Sender, mic: {} as MediaStreamTrack };
const preview = new File(["sound"], "voice.wav");

function openLine() {
  const told: string[] = [];
  const line: VoiceLine = {
    voice: () => voice,
    isOver: () => false,
    announce: (isActive) => void told.push(isActive ? "synthetic" : "own voice"),
    // Each run first takes back the last complaint with an empty text. That is left out, so told
    // holds real failures alone.
    complain: (problem) => void (problem && told.push(problem)),
  };
  return { line, told };
}

function start() {
  const inject = vi.fn<Parameters<typeof createTypedVoice>[0]["inject"]>(async ({ announce }) => {
    announce(true);
    announce(false);
  });
  const synthesize = vi.fn(async () => preview);
  const typed = createTypedVoice({ inject, synthesize });
  const { line, told } = openLine();
  const close = typed.open(line);
  return { inject, synthesize, typed, line, told, close };
}

beforeEach(() => {
  // A preview is prepared on a loopback page and nowhere else.
  device.page.origin = "http://localhost:5173";
});

test("a known phrase is played, whatever is missing of its marks; another isn't", async () => {
  const { inject, typed, told } = start();
  typed.write("مرحبا");
  typed.setSpeed(1.2);
  await typed.sendTypedVoice();
  expect(inject).toHaveBeenCalledWith(expect.objectContaining({ ...voice, lang: "ar", speed: 1.2 }));
  expect(told).toEqual(["synthetic", "own voice"]);
  typed.write("كيف الطقس؟");
  await typed.sendTypedVoice();
  // An unknown phrase without a preview makes sendTypedVoice return before it injects, so the
  // count stays at one.
  expect(inject).toHaveBeenCalledTimes(1);
});

test("any text can be spoken on the engine's own computer, until something about it changes", async () => {
  const { inject, synthesize, typed } = start();
  const agree = () => {
    // The token goes first: setting it takes the consent back, so the other order would leave
    // nothing agreed to.
    typed.setToken("0f".repeat(32));
    typed.agree(true);
  };
  typed.write("كيف الطقس؟");
  await typed.prepareLocalPreview();
  // Neither consent nor a token was given yet.
  expect(synthesize).not.toHaveBeenCalled();
  // All four changes reset the preview, even agreeing anew with the same token, because the speech
  // belongs to exactly what was agreed to.
  for (const change of [() => typed.write("كيف"), () => typed.agree(false), () => typed.choose("en"), agree]) {
    typed.write("كيف الطقس؟");
    agree();
    await typed.prepareLocalPreview();
    expect(typed.get().preview).toBe(preview);
    change();
    expect(typed.get().preview).toBeUndefined();
  }
  typed.write("Hello");
  agree();
  await typed.prepareLocalPreview();
  await typed.sendTypedVoice();
  // A preview comes before a known phrase, so the bytes are those of the file.
  expect(new TextDecoder().decode(inject.mock.calls[0]?.[0].audioBytes)).toBe("sound");
});

test("one step at a time; closing breaks it off, and only a failure is told", async () => {
  const { inject, typed, line, told, close } = start();
  let signal: AbortSignal | undefined;
  inject.mockImplementation((clip) => {
    signal = clip.signal;
    // Never resolves, and rejects once it is aborted, which keeps the sending open until the line
    // is closed.
    return new Promise((_, reject) => clip.signal.addEventListener("abort", reject));
  });
  typed.write("نعم");
  const sending = typed.sendTypedVoice();
  // Returns at once, as the first call marked itself as running before it awaited anything. Were
  // it to start a second clip, this await would hang.
  await typed.sendTypedVoice();
  await vi.waitFor(() => expect(inject).toHaveBeenCalledTimes(1));
  expect(typed.get().isBusy).toBe(true);
  close();
  await sending;
  // The abort makes the clip reject, but a step that was broken off isn't complained of. The text
  // outlives the closing.
  expect([signal?.aborted, typed.get().isBusy, typed.get().text, told]).toEqual([true, false, "نعم", []]);

  inject.mockRejectedValue(new Error("duration"));
  // The same line again, so the text is still there to be sent.
  typed.open(line);
  await typed.sendTypedVoice();
  expect(told).toEqual(["تعذر إرسال الرد الصوتي المكتوب."]);
  // The clip fails once more, but the call is over by then, and nobody is left to tell.
  line.isOver = () => true;
  await typed.sendTypedVoice();
  expect(told).toHaveLength(1);
});

test("the next call begins with an empty text, at the same speed", () => {
  const { typed, line, close } = start();
  typed.write("نعم");
  typed.setSpeed(0.8);
  close();
  typed.open(line);
  expect(typed.get().text).toBe("نعم");
  // A new line object counts as another call, even with the same contents; the text is emptied,
  // the speed isn't touched.
  typed.open(openLine().line);
  expect(typed.get()).toMatchObject({ text: "", speed: 0.8 });
});
