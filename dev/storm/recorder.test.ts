/*
 * Drives the voice recorder on a simulated phone: by a table of steps, by single cases and by
 * random stories that a seed repeats. `createSpeaker` plays the chat and the page around the
 * recorder and holds what outlives them: the kept file, its owner and what was sent. The steps
 * reach the recorder through the speaker, since closing the chat or reloading puts another in its
 * place. The town's clock must be advanced for the recorder's work to go on before the tests look
 * at the phase.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { createVoiceRecorders, type VoiceRecorder } from "../../src/chat/voice/recorder";
import { restartPage } from "../../src/core/restart";
import { createStorage } from "../../src/core/storage/storage";
import type { PhoneOptions } from "../sim/device";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";

beforeEach(() => void vi.stubGlobal("sessionStorage", { getItem: () => null, setItem: () => {} }));
afterEach(() => void vi.unstubAllGlobals());

const HINT = "تم تفعيل الميكروفون. اضغط على زر التسجيل مرة أخرى.";

/** A phone with the recorder of an open chat. What is sent is told with the account that recorded it. */
function createSpeaker(seed: number, options: PhoneOptions = {}) {
  const town = createSimulatedTown({ seed, people: ["sara"] });
  const phone = town.phone("sara", options);
  const permission = { state: vi.fn(async (): Promise<PermissionState> => "granted"), ensure: vi.fn(async () => {}) };
  const sent: { file: File; by: string }[] = [];
  let openRecorder: ReturnType<typeof createVoiceRecorders>;
  let owner = "";
  let recorder: VoiceRecorder;
  let kept: File | undefined;

  function start(): void {
    const { device } = phone;
    const storage = createStorage(device);
    // Runs at each start and each change of account. The kept file goes before `owner` moves on,
    // so the next account isn't offered it, while a reload with the same account leaves it there.
    const follow = (id = "") => {
      storage.setSessionIdentity(id);
      if (owner !== id) kept = undefined;
      owner = id;
    };
    follow(device.identity.userId());
    device.identity.onChange(follow);
    const { whileSignedIn } = storage;
    const wishes = () => ({});
    openRecorder = createVoiceRecorders({ ...device, whileSignedIn, permission, wishes, meter: () => undefined });
    openChat();
  }
  function openChat(): void {
    // After a reload this is the recorder of the page before. The file of a recorder that is left
    // may come through `keep` a little later, so a chat opened at once finds nothing and the
    // opening after it does.
    recorder?.leave();
    const keep = (file: File | undefined) => {
      kept = file;
    };
    // `owner` is read when the file is handed over; the storm compares it with the account before
    // the step.
    recorder = openRecorder((file) => void sent.push({ file, by: owner }), keep);
    if (kept) recorder.listen(kept);
  }
  start();

  return {
    town,
    phone,
    permission,
    sent,
    openChat,
    reload() {
      phone.reload();
      start();
    },
    get owner() {
      return owner;
    },
    get recorder() {
      return recorder;
    },
    get phase() {
      return recorder.get().phase;
    },
    /** until the microphone is open */
    opened: () => town.runUntil(() => ["holding", "locked"].includes(recorder.get().phase), 5_000),
  };
}

type Speaker = ReturnType<typeof createSpeaker>;
type Step = (speaker: Speaker) => unknown;

/**
 * `ms` counts from the moment the microphone is open, not from the press.
 */
const hold = (ms: number) => async (speaker: Speaker) => {
  speaker.recorder.press();
  await speaker.opened();
  await speaker.town.advance(ms);
};
const record =
  (ms: number, isDictation = false) =>
  async (speaker: Speaker) => {
    speaker.recorder.record(isDictation);
    await speaker.opened();
    await speaker.town.advance(ms);
  };
const pass = (ms: number) => (speaker: Speaker) => speaker.town.advance(ms);
const press: Step = ({ recorder }) => recorder.press();
const release: Step = ({ recorder }) => recorder.release();
const drag = (x: number, y: number) => (speaker: Speaker) => speaker.recorder.drag(x, y);
const togglePause: Step = ({ recorder }) => recorder.togglePause();
const finish: Step = ({ recorder }) => recorder.finish("send");
const ring: Step = ({ phone }) => phone.device.events.emit("audio-playing", null);
const leave: Step = (speaker) => speaker.openChat();
const restart: Step = (speaker) => speaker.reload();
const send: Step = ({ recorder }) => recorder.send();
const shows = (view: object) => (speaker: Speaker) => expect(speaker.recorder.get()).toMatchObject(view);

// Each row ends with the phase and the number of files sent that its steps must lead to. A pause
// doesn't count: 5,000 and 594,000 ms make the 599 seconds shown, the 60,000 between them are left
// out, and one more second reaches 600,000 and sends the file. Of a drag the larger axis is kept,
// so (-110, 5) shows as (-110, 0).
test.each<[what: string, steps: Step[], phase: string, sent: number]>([
  ["a hold is sent when the finger lifts", [hold(900), release], "idle", 1],
  ["a finger that lifts before the microphone is there leaves it locked", [press, release, pass(4_000)], "locked", 0],
  [
    "110 px aside is a doubt, 111 px the end",
    [hold(900), drag(-110, 5), shows({ phase: "holding", drag: { x: -110, y: 0 } }), drag(111, 0), release],
    "idle",
    0,
  ],
  [
    "91 px up locks, and the finger may go",
    [hold(900), drag(0, -90), shows({ phase: "holding" }), drag(0, -91), release],
    "locked",
    0,
  ],
  ["too short to be heard", [record(60), finish], "idle", 0],
  ["ten minutes are sent by themselves", [record(600_000)], "idle", 1],
  [
    "a pause takes none of the ten minutes",
    [record(5_000), togglePause, pass(60_000), togglePause, pass(594_000), shows({ seconds: 599 }), pass(1_000)],
    "idle",
    1,
  ],
  ["a dictation ends in its review", [record(58_000, true)], "review", 0],
  ["a dictation is never sent", [record(900, true), finish], "review", 0],
  ["a call leaves it to be listened to", [hold(900), ring, release, pass(50), ring], "review", 0],
  ["what a call has ended can be sent", [hold(900), ring, pass(50), send], "idle", 1],
  ["the app's lock ends it like a call", [record(900), ({ phone }) => phone.device.events.emit("locked")], "review", 0],
  ["so does a phone that takes the microphone", [record(900), ({ phone }) => phone.take("microphone")], "review", 0],
  ["what was sent stays sent when the chat closes", [record(900), finish, leave], "idle", 1],
  ["what wasn't waits there", [record(900), leave, pass(50), shows({ phase: "idle" }), leave], "review", 0],
  ["it waits on when a call comes, and when the app ends", [record(900), ring, pass(50), restart, ring], "review", 0],
  ["and not any more when it was sent", [record(900), leave, pass(50), leave, send, leave], "idle", 1],
  ["nor when it was deleted", [record(900), ring, pass(50), ({ recorder }) => recorder.discard(), leave], "idle", 0],
  ["a dictation is gone with the chat", [record(900, true), leave, pass(50), leave], "idle", 0],
])("%s", async (_, steps, phase, sent) => {
  const one = createSpeaker(1);
  for (const step of steps) await step(one);
  // What the last step began, such as closing the microphone or handing over the file, ends in
  // this time.
  await one.town.advance(300);
  expect([one.phase, one.sent.length]).toEqual([phase, sent]);
  expect(one.town.stillOpen()).toEqual(phase === "locked" ? ["sara: microphone"] : []);
  // A recording that runs or waits in review holds back a restart of the page, and `discard` lifts
  // that.
  expect(restartPage(() => {})).toBe(phase === "idle");
  one.recorder.discard();
  expect([one.town.stillOpen(), restartPage(() => {})]).toEqual([[], true]);
});

test("a permission that is new needs another press; one that only the browser asks for doesn't", async () => {
  const one = createSpeaker(1);
  const { permission, recorder, town } = one;
  // `prompt` is the answer to one look, then `granted` holds again: the permission came in
  // between, and the press ends in the hint instead of a recording.
  permission.state.mockResolvedValueOnce("prompt");
  recorder.press();
  await town.advance(5_000);
  expect(recorder.get()).toEqual({ phase: "idle", note: HINT, isReady: true });

  // Now it stays `prompt` even after `ensure` went through, so waiting for a change would never
  // open the microphone. The two calls counted are one for each press so far.
  permission.state.mockResolvedValue("prompt");
  recorder.press();
  await one.opened();
  expect(permission.ensure).toHaveBeenCalledTimes(2);
  recorder.discard();

  permission.ensure.mockRejectedValueOnce(new Error("لا"));
  recorder.press();
  await town.advance(5_000);
  expect(recorder.get()).toEqual({ phase: "idle", note: "لا", isReady: false });
  expect(town.stillOpen()).toEqual([]);
});

test("a file says what it is, without the codec", async () => {
  const one = createSpeaker(1);
  const { media } = one.phone.device;
  const types = ["audio/webm;codecs=opus", "audio/mp4", "audio/ogg;codecs=opus"];
  for (const type of types) {
    // The phone records just this type; asked without one it says yes, as `wanted` falls back to
    // it.
    media.records = (wanted = type) => wanted === type;
    await record(900)(one);
    one.recorder.finish("send");
    await one.town.advance(50);
  }
  const files = one.sent.map(({ file }) => [file.type, file.name.replace(/\d{13}/, "…")]);
  expect(files).toEqual([
    ["audio/webm", "voice-….webm"],
    ["audio/mp4", "voice-….m4a"],
    ["audio/ogg", "voice-….ogg"],
  ]);
});

const STORMS = 400;
const STEPS = 60;

/** Whatever people, calls and phones do at any moment: only a recording keeps the microphone open. */
async function storm(seed: number): Promise<void> {
  // The choices below are drawn from this one generator in turn, so one draw more or less changes
  // the rest of the story.
  const random = seededRandom(seed);
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)] as Item;
  const one = createSpeaker(seed, { weather: { denied: 0.1 } });
  const { town, phone, permission } = one;
  permission.state.mockImplementation(async () => pick(["granted", "granted", "granted", "prompt", "denied"]));
  permission.ensure.mockImplementation(
    () =>
      new Promise((resolve, reject) => {
        // The answer takes up to four seconds and is a yes seven times in ten. Deeds go on
        // meanwhile, so it can come after the chat was closed or the page reloaded.
        phone.device.clock.after(random() * 4_000, random() < 0.7 ? resolve : () => reject(new Error("لا")));
      }),
  );
  // The second entry for the press gives it two chances in sixteen.
  const deeds: Record<string, () => unknown> = {
    press: () => one.recorder.press(),
    "press again": () => one.recorder.press(),
    // From -130 to 130 sideways and up to -110 upwards, so both the 110 px that cancel and the 90
    // px that lock can be passed.
    drag: () => one.recorder.drag(random() * 260 - 130, random() * 130 - 110),
    release: () => one.recorder.release(),
    "record without a finger": () => one.recorder.record(random() < 0.3),
    pause: () => one.recorder.togglePause(),
    finish: () => one.recorder.finish(pick(["send", "review"])),
    send: () => one.recorder.send(),
    discard: () => one.recorder.discard(),
    "leave the chat": () => one.openChat(),
    "a call rings": () => phone.device.events.emit("audio-playing", null),
    "the lock closes": () => phone.device.events.emit("locked"),
    "the phone takes the microphone": () => phone.take("microphone"),
    "the account changes": () => phone.signIn(pick([undefined, "user-sara", "user-omar"])),
    "the page is gone": () => one.reload(),
    "the clock is turned": () => phone.turnClock((random() - 0.5) * 100_000),
  };
  const story: string[] = [];
  for (let step = 0; step < STEPS; step++) {
    const [name, run] = pick(Object.entries(deeds));
    // Taken before the deed, which may change the account: what is sent in this step must belong
    // to whoever was signed in when it began.
    const { owner } = one;
    const before = one.sent.length;
    story.push(name);
    // Not awaited, so the next deed can fall into the middle of this one, above all after the
    // pauses of 20 ms at most.
    run();
    await town.advance(random() < 0.5 ? Math.ceil(random() * 20) : Math.ceil(random() * 3_000));
    const told = `seed ${seed}: ${story.join(", ")}`;
    // In the other phases one microphone may be open, or on its way, but not two.
    if (one.phase === "idle" || one.phase === "review") expect(town.stillOpen(), told).toEqual([]);
    expect(town.stillOpen().length, told).toBeLessThan(2);
    for (const { by } of one.sent.slice(before)) expect(by, told).toBe(owner);
  }
  // Closing the chat must end whatever still runs, and ten seconds outlast the slowest answer of
  // `ensure`.
  one.openChat();
  await town.advance(10_000);
  expect(town.stillOpen(), `seed ${seed}`).toEqual([]);
}

test("no microphone is left open, at whatever moment it ends", async () => {
  for (let seed = 1; seed <= STORMS; seed++) await storm(seed);
});
