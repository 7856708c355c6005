/*
 * Drives createTalk through whole turns with a fake device, fake steps and recordings that end
 * only when a test ends them. createWorld opens the talk at once, so a test usually begins with
 * pass(0) to let the permission answer arrive and the first recording start. From there the tests
 * end or fail the latest recording, flip switches or emit device events, and then look at the
 * state and at which steps were called.
 */
import { expect, it, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createTalk } from "./talk";
import type { UtteranceOptions } from "./utterance";

const said = new File(["said"], "talk-1.webm");

/** A talk whose steps end when the test says so. */
function createWorld({ canSpeak = true } = {}) {
  const { device, pass } = createTestDevice();
  // One entry for each call of record, in order and never removed, so its length counts how often
  // the talk began to listen.
  const listening: (UtteranceOptions & { end(file: File | null): void; fail(error: Error): void })[] = [];
  const allow = vi.fn(async () => {});
  const steps = {
    transcribe: vi.fn(async () => " كم الساعة؟ "),
    ask: vi.fn(async () => "الثالثة"),
    keep: vi.fn(),
    say: canSpeak ? vi.fn(async () => {}) : undefined,
    stopSaying: vi.fn(),
  };
  const record = (options: UtteranceOptions) =>
    new Promise<File | null>((end, fail) => {
      // An abort ends the recording with null, the same answer as when nothing was recorded; the
      // loop tells them apart by its signal.
      options.signal?.addEventListener("abort", () => end(null));
      listening.push({ ...options, end, fail });
    });
  const talk = createTalk({ ...device, allow, record }, steps);
  const close = talk.open();
  // Looks up the latest recording at each call, because every new turn adds another one.
  const ear = () => listening.at(-1);
  return { ...steps, talk, close, ear, listening, allow, pass, events: device.events };
}

it("listens, asks, speaks and listens again", async () => {
  const { talk, ear, listening, ask, say, pass } = createWorld();
  const states: string[] = [];
  // The view also changes for level and error, so a state is noted only when it differs from the
  // last one noted.
  talk.subscribe(() => talk.get().state !== states.at(-1) && states.push(talk.get().state));
  await pass(0);
  ear()?.onSpeech?.();
  ear()?.end(said);
  await pass(0);
  expect(states).toEqual(["listening", "hearing", "thinking", "speaking", "listening"]);
  expect([ask.mock.calls, say?.mock.calls]).toEqual([[["كم الساعة؟"]], [["الثالثة"]]]);
  ear()?.end(null);
  await pass(0);
  // One recording at the start, one after the spoken answer and one after the null: an empty turn
  // simply leads to the next.
  expect(listening).toHaveLength(3);
});

it("asks nothing when nothing was understood, and goes on after a failure", async () => {
  const { talk, ear, listening, transcribe, ask, pass } = createWorld();
  await pass(0);
  transcribe.mockResolvedValueOnce("  ");
  ear()?.end(said);
  await pass(0);
  expect(ask).not.toHaveBeenCalled();
  ask.mockRejectedValueOnce(new Error("الخدمة متوقفة"));
  ear()?.end(said);
  // The failure stays for 1,500 ms. At 1,400 it is still shown and no third recording has begun;
  // 200 more pass the limit, which clears it and starts listening again.
  await pass(1_400);
  expect([talk.get().error, listening.length]).toEqual(["الخدمة متوقفة", 2]);
  await pass(200);
  expect([talk.get().error, listening.length]).toEqual(["", 3]);
});

it("rests while it is paused or muted, and only one loop ever listens", async () => {
  const { talk, listening, pass } = createWorld();
  // Counts recordings whose signal is still live. This works here because no recording in this
  // test ends by itself.
  const open = () => listening.filter(({ signal }) => !signal?.aborted).length;
  await pass(0);
  talk.togglePause();
  talk.toggleMic();
  await pass(0);
  // Both switches are on now, and pause wins over mute in the state shown; mute appears once the
  // pause is lifted.
  expect([talk.get().state, open()]).toEqual(["paused", 0]);
  talk.togglePause();
  await pass(0);
  expect([talk.get().state, open()]).toEqual(["muted", 0]);
  // Three flips leave the microphone on. Each one aborts the run before it, so of the recordings
  // begun here just the last stays open.
  talk.toggleMic();
  talk.toggleMic();
  talk.toggleMic();
  await pass(0);
  expect([talk.get().state, open()]).toEqual(["listening", 1]);
});

it.each(["call", "lock", "close"])("gives way to a %s, and keeps what was said", async (what) => {
  const { talk, close, ear, events, transcribe, ask, keep, stopSaying, pass } = createWorld();
  await pass(0);
  // Holds the transcription open so that the interruption falls between hearing and asking. The
  // text that arrives afterwards must go to keep, not to ask.
  let understand = (_: string) => {};
  transcribe.mockReturnValueOnce(new Promise((resolve) => (understand = resolve)));
  ear()?.end(said);
  await pass(0);
  if (what === "call") events.emit("audio-playing", null);
  else if (what === "lock") events.emit("locked");
  else close();
  expect(stopSaying).toHaveBeenCalled();
  understand("ذكّرني غداً");
  await pass(0);
  expect([keep.mock.calls, ask.mock.calls]).toEqual([[["ذكّرني غداً"]], []]);
  // Closing ends the run without touching the view, so a paused state is expected only for the
  // call and the lock.
  if (what !== "close") expect(talk.get()).toMatchObject({ state: "paused", isPaused: true });
});

it("hears nothing that the phone itself plays, but its own speech disturbs no talk", async () => {
  const { talk, events, ear, say, pass } = createWorld();
  const sound = {} as HTMLMediaElement;
  await pass(0);
  // The sound starts while the state is "speaking", where an element that plays is let through.
  // The same event while listening, further down, pauses the talk.
  say?.mockImplementationOnce(async () => void events.emit("audio-playing", sound));
  ear()?.end(said);
  await pass(0);
  expect(talk.get().state).toBe("listening");
  events.emit("audio-playing", sound);
  expect([talk.get().state, ear()?.signal?.aborted]).toEqual(["paused", true]);
});

it("asks for the microphone, and again when the person goes on after a refusal", async () => {
  const { talk, allow, listening, ear, pass } = createWorld();
  allow.mockRejectedValueOnce(new Error("no"));
  // Opening has already asked once. These two flips run before that answer arrives, so permission
  // is asked a second time and this second answer is the refusal; the first belongs to an aborted
  // run and is dropped.
  talk.togglePause();
  talk.togglePause();
  await pass(0);
  expect(talk.get()).toMatchObject({ error: "اسمح بالميكروفون لتتكلم مع زورفا.", isPaused: true });
  const before = listening.length;
  talk.togglePause();
  await pass(0);
  expect([talk.get().state, listening.length]).toEqual(["listening", before + 1]);
  // A failing recording pauses the talk, unlike a failing transcription or question, after which
  // the loop goes on.
  ear()?.fail(new DOMException("", "NotReadableError"));
  await pass(0);
  expect(talk.get().error).toContain("مشغولان بتطبيق آخر");
});

it("shows its answers where the phone can't speak, or must not", async () => {
  const mute = createWorld({ canSpeak: false });
  await mute.pass(0);
  mute.ear()?.end(said);
  await mute.pass(0);
  expect([mute.ask.mock.calls.length, mute.talk.get().state]).toEqual([1, "listening"]);

  const quiet = createWorld();
  await quiet.pass(0);
  quiet.talk.toggleVoice();
  quiet.ear()?.end(said);
  await quiet.pass(0);
  expect([quiet.ask.mock.calls.length, quiet.say?.mock.calls.length]).toEqual([1, 0]);
});
