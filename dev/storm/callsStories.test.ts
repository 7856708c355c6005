/*
 * Plays single situations of a call between Sara and Ahmad on simulated time, most of them with an
 * exact course and a limit for each step. `startStory` sets up town and phones, `talk` brings both
 * into a call, and the test then disturbs it. Where chance matters, a test runs many seeds and
 * gathers the failures, so that it names every seed that went wrong or counts how many calls were
 * kept.
 */
import { expect, test, vi } from "vitest";
import { loseAnswer, loseRequest } from "../sim/session";
import { createSimulatedTown } from "../sim/town";
import { type Caller, createCaller } from "./callsPhone";

const STORIES = 25;
/** where most have to end well, and luck decides about each */
const MANY_STORIES = 100;

async function startStory(seed: number) {
  const town = createSimulatedTown({ seed, people: ["sara", "ahmad"] });
  const [sara, ahmad] = [createCaller(town, "sara", { shell: true }), createCaller(town, "ahmad")];
  const steps = () => [sara, ahmad].map(({ state }) => state.step).join(" and ");
  // Sara's step comes first: "calling and ringing" means that she calls and his phone rings. It
  // gives false when the limit runs out, and throws nothing.
  const until = (wanted: string, limit = 10_000) => town.runUntil(() => steps() === wanted, limit);
  await town.advance(1_000);
  return { town, sara, ahmad, steps, until };
}

type Story = Awaited<ReturnType<typeof startStory>>;

/**
 * This doesn't tell whether the call came about, so a test has to look at the steps itself.
 */
async function talk({ sara, ahmad, until }: Story): Promise<void> {
  sara.call(ahmad.id);
  await until("calling and ringing");
  void ahmad.calls.answerCall();
  await until("talking and talking");
}

const idOf = ({ state }: Caller) => ("call" in state ? state.call.id : "");

test("a call outlives a cut of up to fifteen seconds", async () => {
  const lost: string[] = [];
  for (let seed = 1; seed <= STORIES; seed++) {
    const story = await startStory(seed);
    const { town, sara, ahmad, steps } = story;
    await talk(story);
    const id = idOf(sara);
    await town.advance(town.random() * 10_000);
    // The cut lasts from 0 to 15,000 ms and hits Sara's phone for odd seeds, Ahmad's for even
    // ones.
    const cut = Math.round(town.random() * 15_000);
    const { phone } = seed % 2 ? sara : ahmad;
    phone.changeWeather({ online: false });
    await town.advance(cut);
    phone.changeWeather({ online: true });
    await town.advance(30_000);
    // The id has to be the same on both sides: a new call in place of the old one doesn't count as
    // outliving the cut.
    const isWhole = !sara.calls.media.get().isCut && idOf(sara) === id && idOf(ahmad) === id;
    if (!isWhole || steps() !== "talking and talking") lost.push(`seed ${seed}, ${cut} ms: ${steps()}`);
  }
  expect(lost).toEqual([]);
});

test("a call moves with either phone into another network, while the old one still carries a word", async () => {
  let kept = 0;
  for (let seed = 1; seed <= MANY_STORIES; seed++) {
    const story = await startStory(seed);
    const { town, sara, ahmad, steps } = story;
    await talk(story);
    await town.advance(5_000);
    (seed % 2 ? sara : ahmad).phone.changeWeather({ network: "cellular" });
    await town.advance(30_000);
    if (steps() === "talking and talking") kept++;
  }
  // More than 80 of the 100 calls have to last, so 81 is the least that passes.
  expect(kept).toBeGreaterThan(MANY_STORIES * 0.8);
});

test("a call survives a way through another network and back", async () => {
  let kept = 0;
  for (let seed = 1; seed <= MANY_STORIES; seed++) {
    const story = await startStory(seed);
    const { town, sara, ahmad, steps } = story;
    await talk(story);
    await town.advance(5_000);
    const { phone } = seed % 2 ? sara : ahmad;
    phone.changeWeather({ network: "cellular" });
    // The phone is away for one to five seconds, so the way back may begin before the call has
    // settled in the other network.
    await town.advance(1_000 + town.random() * 4_000);
    phone.changeWeather({ network: "wifi" });
    await town.advance(30_000);
    if (steps() === "talking and talking") kept++;
  }
  expect(kept).toBeGreaterThan(MANY_STORIES * 0.8);
});

test("both may change what they show while one changes the network", async () => {
  const wrong: string[] = [];
  for (let seed = 1; seed <= STORIES; seed++) {
    const story = await startStory(seed);
    const { town, sara, ahmad, steps } = story;
    await talk(story);
    await town.advance(2_000);
    sara.phone.changeWeather({ network: "cellular" });
    // Nothing here is awaited, and at most 400 ms lie between two turns, so the changes overlap
    // with each other and with the move. Ahmad comes twice and turns round whatever his state says
    // at that moment.
    for (const { calls } of [ahmad, sara, ahmad]) {
      void calls.controls()?.setCamera(!calls.media.get().isCameraOn);
      void calls.controls()?.startScreenShare();
      calls.controls()?.setMuted(!calls.media.get().isMuted);
      await town.advance(town.random() * 400);
    }
    await town.advance(30_000);
    const getsAll = ({ calls, hears }: Caller, other: Caller) => {
      const [mine, theirs] = [calls.media.get(), other.calls.media.get()];
      const isSeen = Boolean(mine.theirCamera) === theirs.isCameraOn && Boolean(mine.theirScreen) === theirs.isSharing;
      // The voice has to arrive exactly when the other isn't muted: hearing a muted one is as
      // wrong as not hearing an open one.
      return isSeen && hears() !== theirs.isMuted;
    };
    const isRight = getsAll(sara, ahmad) && getsAll(ahmad, sara);
    // Only calls that still stand are judged here; whether a call survives the change is counted
    // in the tests before.
    if (steps() === "talking and talking" && !isRight) wrong.push(`seed ${seed}`);
  }
  expect(wrong).toEqual([]);
});

test("two who call each other at the same moment talk", async () => {
  const apart: string[] = [];
  for (let seed = 1; seed <= STORIES; seed++) {
    const { town, sara, ahmad, steps, until } = await startStory(seed);
    sara.call(ahmad.id);
    // The second call follows within 100 ms.
    await town.advance(town.random() * 100);
    ahmad.call(sara.id);
    if (!(await until("talking and talking"))) apart.push(`seed ${seed}: ${steps()}`);
  }
  expect(apart).toEqual([]);
});

test("an answer that meets a hang-up leaves both free at once", async () => {
  const stuck: string[] = [];
  for (let seed = 1; seed <= STORIES; seed++) {
    const { town, sara, ahmad, steps, until } = await startStory(seed);
    sara.call(ahmad.id);
    await until("calling and ringing");
    void ahmad.calls.answerCall();
    // The hang-up comes up to four seconds after the answer, so depending on the seed it meets it
    // on its way, while connecting or in the talk.
    await town.advance(town.random() * 4_000);
    sara.calls.hangUp();
    // The result isn't needed, because the steps are looked at again below, together with what is
    // still open.
    await until("idle and idle", 3_000);
    // The last words take a moment to leave.
    await town.advance(200);
    const open = town.stillOpen();
    if (steps() !== "idle and idle" || open.length > 0) stuck.push(`seed ${seed}: ${steps()} ${open.join(", ")}`);
  }
  expect(stuck).toEqual([]);
});

test("a killed app that comes back ends the call that it was in", async () => {
  const { sara, ahmad, until } = await startStory(1);
  sara.call(ahmad.id);
  await until("calling and ringing");
  sara.reload();
  // Two seconds are far less than an unanswered call rings, so it is the return of the app that
  // ends it.
  expect(await until("idle and idle", 2_000)).toBe(true);
});

test("two requests at most lie between the tap and the ring, and one soon after the start", async () => {
  const { town, sara, ahmad } = await startStory(1);
  const asked = vi.spyOn(sara.phone.device.network, "fetch");
  // Soon after the start, the tap needs only the request for the call itself. Four minutes after
  // hanging up, the config is fetched again first.
  for (const wanted of [["/api/calls"], ["/api/calls/config", "/api/calls"]]) {
    // This forgets what was asked in the background since the last round, so that only requests
    // after the tap are compared.
    asked.mockClear();
    sara.call(ahmad.id);
    await town.runUntil(() => sara.state.step === "calling", 10_000);
    expect(asked.mock.calls.map(([url]) => new URL(url).pathname)).toEqual(wanted);
    sara.calls.hangUp();
    await town.advance(240_000);
  }
});

// The last column holds the `problem` that each one reads in the end, Sara's first. The matcher is
// cast because the column is typed as strings, while `toEqual` takes matchers, too.
test.each<[what: string, happens: (story: Story) => unknown, hears: [sara: string, ahmad: string]]>([
  ["the callee is busy", ({ ahmad }) => ahmad.calls.replyBusy(), ["ahmad مشغول الآن. تركنا له إشعاراً بمكالمتك.", ""]],
  ["the callee declines", ({ ahmad }) => ahmad.calls.hangUp(), ["ahmad رفض المكالمة.", ""]],
  ["the caller gives up", ({ sara }) => sara.calls.hangUp(), ["", ""]],
  ["nobody answers", () => {}, ["", ""]],
  [
    "the callee has no microphone",
    ({ ahmad }) => {
      // The microphone is denied before he answers. He learns the reason himself, while for her it
      // looks like a refusal.
      ahmad.phone.changeWeather({ denied: 1 });
      return ahmad.calls.answerCall();
    },
    ["ahmad رفض المكالمة.", expect.stringContaining("يكروفون") as unknown as string],
  ],
])("%s: each hears what concerns them", async (_, happens, hears) => {
  const story = await startStory(3);
  const { sara, ahmad, until } = story;
  sara.call(ahmad.id);
  await until("calling and ringing");
  void happens(story);
  // The limit is long enough for the case in which nobody answers and the call has to ring out.
  expect(await until("idle and idle", 61_000)).toBe(true);
  expect([sara, ahmad].map(({ calls }) => calls.get().problem)).toEqual(hears);
});

test("a call rings on every device of the account, and the one that answers silences the others", async () => {
  const story = await startStory(4);
  const { town, sara, ahmad, until } = story;
  // The same name gives the same account on a second device. `steps` and `until` don't watch it,
  // so the test waits for it separately.
  const tablet = createCaller(town, "ahmad");
  sara.call(ahmad.id);
  await town.runUntil(() => tablet.state.step === "ringing", 15_000);
  // It was tapped in the notification before the app knew of the call.
  ahmad.answerNotification(idOf(sara));
  await until("talking and talking");
  await town.advance(1_000);
  // The tablet stops without a message, since nothing went wrong for its owner.
  expect(tablet.calls.get()).toMatchObject({ state: { step: "idle" }, problem: "" });
});

test.each<[what: string, late: (tablet: Caller) => unknown]>([
  ["gets no microphone", ({ phone }) => phone.changeWeather({ denied: 1 })],
  ["answers, too", () => {}],
  ["declines", ({ calls }) => calls.hangUp()],
])("who has taken a call on one device talks on, whatever the other one does: it %s", async (_, late) => {
  const story = await startStory(4);
  const { town, sara, ahmad, until } = story;
  const tablet = createCaller(town, "ahmad");
  sara.call(ahmad.id);
  await until("calling and ringing");
  await town.runUntil(() => tablet.state.step === "ringing", 15_000);
  // The question for its microphone stands there for a while.
  const { media } = tablet.phone.device;
  // The original is taken out first, so that the slowed one below calls it and not itself.
  const { microphone } = media;
  media.microphone = async (wishes) => {
    await new Promise<void>((resume) => void town.clock.after(20_000, resume));
    return microphone(wishes);
  };
  // The tablet answers first but waits 20 seconds for its microphone, so the phone overtakes it
  // and gets the call.
  void tablet.calls.answerCall();
  void ahmad.calls.answerCall();
  await until("talking and talking");
  late(tablet);
  // The tablet has to give up within a second, long before its microphone is there. The 30 seconds
  // after that let the microphone arrive late, and it must not stay open.
  expect(await town.runUntil(() => tablet.state.step === "idle", 1_000)).toBe(true);
  await town.advance(30_000);
  expect([ahmad.state.step, sara.state.step]).toEqual(["talking", "talking"]);
  expect([tablet.calls.get().problem, tablet.phone.stillOpen()]).toEqual(["", []]);
});

test("a lost answer is given again while it rings, and a call whose start hangs is known by its offer", async () => {
  const { town, sara, ahmad, until } = await startStory(6);
  loseAnswer(sara.phone.device, "start");
  sara.call(ahmad.id);
  // Ahmad's phone rings already while Sara's still prepares: the call exists, but her phone hasn't
  // learnt of it.
  await until("preparing and ringing");
  expect(await until("calling and ringing", 3_000)).toBe(true);

  loseRequest(ahmad.phone.device, "accept");
  void ahmad.calls.answerCall();
  expect(await until("talking and talking", 8_000)).toBe(true);
  expect([sara, ahmad].map(({ calls }) => calls.get().problem)).toEqual(["", ""]);
  // Another minute shows that the lost messages don't end the call afterwards.
  await town.advance(60_000);
  expect(sara.state.step).toBe("talking");
});

test("a phone that loses its network stops ringing when nobody can be waiting any more", async () => {
  const { town, sara, ahmad, until } = await startStory(7);
  sara.call(ahmad.id);
  await until("calling and ringing");
  ahmad.phone.changeWeather({ online: false });
  // The phone still rings 50 seconds after it lost the network, and has stopped by 67 seconds. No
  // word from outside can reach it meanwhile, so it has to stop by itself.
  await town.advance(50_000);
  expect(ahmad.state.step).toBe("ringing");
  await town.advance(17_000);
  expect(ahmad.state.step).toBe("idle");
});

test("an outage of the server is told once, and forgotten when it is over", async () => {
  const story = await startStory(8);
  const { town, sara } = story;
  await talk(story);
  // The next six requests to the calls' path fail with a 503; after that the server answers again.
  const outage = () => town.server.control({ next: { path: "/calls", status: 503, times: 6 } });
  for (const _ of ["one", "another"]) {
    outage();
    await town.runUntil(() => sara.calls.get().problem !== "", 5_000);
    sara.calls.leaveProblem();
    // Once put away, the message must not come back after three seconds. The 15 seconds that
    // follow let the outage pass before the next one begins.
    await town.advance(3_000);
    expect(sara.calls.get().problem).toBe("");
    await town.advance(15_000);
  }
  // This time nobody puts the message away: it has to vanish by itself, and the call has to stand.
  outage();
  await town.runUntil(() => sara.calls.get().problem !== "", 5_000);
  await town.advance(15_000);
  expect(sara.calls.get()).toMatchObject({ problem: "", state: { step: "talking" } });
});

test("the server is asked as often as the call needs it", async () => {
  const story = await startStory(5);
  const { town, sara } = story;
  const asked = vi.spyOn(sara.phone.device.network, "fetch");
  const perMinute = async () => {
    asked.mockClear();
    await town.advance(60_000);
    // Every path with "/calls" counts, the config's as well.
    return asked.mock.calls.filter(([url]) => url.includes("/calls")).length;
  };
  // An idle phone asks every ten seconds, and a hidden one not at all.
  expect(await perMinute()).toBe(6);
  sara.phone.show(false);
  expect(await perMinute()).toBe(0);
  sara.phone.show(true);
  await talk(story);
  // With a precision of -1 the difference has to be less than 5, so 20 to 28 requests a minute
  // pass.
  expect(await perMinute()).toBeCloseTo(24, -1);
});
