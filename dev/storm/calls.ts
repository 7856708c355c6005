/*
 * Lets two to four phones do random deeds on a simulated town, then gives them fair weather and
 * time to settle, and tells what is still wrong. `act` draws a deed that suits the step in which
 * the person's call is, weighted by its share. After the calm, `troublesOf` compares each phone
 * with its partner's. Then all hang up, nothing may stay open, and a last plain call between the
 * first two has to succeed.
 */
import type { CallState } from "../../src/calls/call/state";
import { HOUR_MS } from "../server/spans";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm, type Weather } from "../sim/weather";
import { type Caller, createCaller } from "./callsPhone";

const NAMES = ["sara", "ahmad", "layla"];
const ROUNDS = 24;
const LONGEST_PAUSE_MS = 6_000;
/** Nobody's phone rings longer, and nobody waits longer for a connection. */
const CALM_MS = 90_000;
const rough: Weather = { ...storm, linkLife: [5_000, 60_000] };

interface Deed {
  /** how often, beside all else that the person could do */
  share: number;
  /** the steps of a call in which it makes sense; any, if none is named */
  when?: CallState["step"][];
  /**
   * What it gives is not awaited, so the next deed may fall into the middle of this one.
   */
  run(person: Caller): unknown;
}

/**
 * Two or three people call each other while their phones, their network and the server do what they like. Gives what
 * went wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  const random = seededRandom(seed ^ 0x2f6e2b1);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  // The last one is the second's tablet.
  const names = [...NAMES.slice(0, 2 + (seed % 2)), ...(seed % 3 ? [] : ["ahmad"])];
  // Seed 1 gives sara, ahmad and layla, seed 2 only the first two, seed 6 these two with ahmad's
  // tablet, and seed 3 all four. Neighbours in the list differ in `shell`, and the next seed turns
  // that round.
  const people = names.map((name, index) =>
    createCaller(town, name, { shell: (seed + index) % 2 === 0, weather: random() < 0.5 ? rough : fair }),
  );
  const inCall = ["connecting", "talking"] as const;
  const deeds: Record<string, Deed> = {
    calls: {
      share: 30,
      when: ["idle"],
      // The filter goes by id and not by device, so a phone never calls the tablet of its own
      // account.
      run: (person) => person.call(pick(people.filter(({ id }) => id !== person.id)).id, pick(["audio", "video"])),
    },
    answers: { share: 80, when: ["ringing"], run: ({ calls }) => calls.answerCall() },
    "answers in the notification": {
      share: 20,
      when: ["ringing"],
      run: (person) => "call" in person.state && person.answerNotification(person.state.call.id),
    },
    "is busy": { share: 5, when: ["ringing"], run: ({ calls }) => calls.replyBusy() },
    declines: { share: 5, when: ["ringing"], run: ({ calls }) => calls.hangUp() },
    "gives up": { share: 4, when: ["preparing", "calling", "answering"], run: ({ calls }) => calls.hangUp() },
    "hangs up": { share: 6, when: [...inCall], run: ({ calls }) => calls.hangUp() },
    "turns the camera on or off": {
      share: 16,
      when: ["calling", ...inCall],
      run: ({ calls }) => calls.controls()?.setCamera(random() < 0.6),
    },
    "switches the camera": { share: 5, when: [...inCall], run: ({ calls }) => calls.controls()?.switchCamera() },
    "shares the screen": { share: 8, when: [...inCall], run: ({ calls }) => calls.controls()?.startScreenShare() },
    "stops sharing": { share: 5, when: [...inCall], run: ({ calls }) => calls.controls()?.stopScreenShare() },
    "loses a capture": {
      share: 2,
      when: [...inCall],
      run: ({ phone }) => phone.take(pick(["microphone", "camera", "screen"])),
    },
    "ends the stuck call": { share: 10, when: ["idle"], run: ({ calls }) => calls.get().stuck && calls.endStuck() },
    "is killed": { share: 3, run: (person) => person.reload() },
    "loses sight of the app": { share: 1, run: (person) => person.reopenScreen() },
    "finds or loses the network": { share: 5, run: ({ phone }) => phone.changeWeather({ online: random() < 0.7 }) },
    "changes the network": {
      share: 4,
      run: ({ phone }) => phone.changeWeather({ network: pick(["wifi", "cellular"]) }),
    },
    "turns the phone on or off": { share: 4, run: ({ phone }) => phone.show(random() < 0.7) },
    "sets the clock": { share: 3, run: ({ phone }) => phone.turnClock((random() - 0.5) * 4 * HOUR_MS) },
    "loses every connection": { share: 2, run: () => town.server.control({ dropSockets: true }) },
    "signs out": { share: 1, run: (person) => person.signOut() },
    "is signed out elsewhere": { share: 1, run: ({ phone }) => phone.signIn(undefined) },
    "signs in": { share: 4, when: ["idle"], run: ({ phone, id }) => phone.signIn(id) },
  };

  // The lots are made anew for each step. In "idle" the fitting shares add up to 68, so a call
  // starts in 30 of 68 draws; in "ringing" they add up to 134, 80 of them for the answer in the
  // app.
  function act(person: Caller): void {
    const { step } = person.state;
    const possible = Object.entries(deeds).filter(([, { when }]) => !when || when.includes(step));
    const lots = possible.flatMap(([name, { share }]) => Array<string>(share).fill(name));
    const name = pick(lots);
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${person.name} (${step}) ${name}`);
    void deeds[name]?.run(person);
  }

  await town.advance(2_000);
  for (let round = 0; round < ROUNDS; round++) {
    act(pick(people));
    // Often two do something at the same moment, like calling each other.
    await town.advance(Math.ceil(random() * (random() < 0.4 ? 300 : LONGEST_PAUSE_MS)));
  }

  // Whoever is about to sign out does so.
  await town.advance(6_000);
  // All get fair weather, an open app and their own account back before the calm begins. What is
  // wrong after it can't be put down to a phone that is offline, hidden or signed out.
  for (const { phone, id } of people) {
    phone.changeWeather(fair);
    phone.show(true);
    phone.signIn(id);
  }
  await town.advance(CALM_MS);
  // The calls are compared while they still stand. Only after that does everybody hang up, and
  // then even what a call may hold open is a trouble.
  const problems = people.flatMap((person) => troublesOf(person, people));
  for (const { calls } of people) calls.hangUp();
  await town.advance(5_000);
  problems.push(...town.stillOpen().map((what) => `still open in the end: ${what}`));

  // Whatever the server has kept of all this, it keeps nobody from calling.
  const [sara, ahmad] = people as [Caller, Caller];
  sara.call(ahmad.id);
  await town.advance(5_000);
  // A call left over from the storm may stand in the way of the new one. It is ended, and ten more
  // seconds pass before ahmad answers.
  if (sara.calls.get().stuck) void sara.calls.endStuck();
  await town.advance(10_000);
  void ahmad.calls.answerCall();
  await town.advance(10_000);
  if (sara.state.step !== "talking" || ahmad.state.step !== "talking")
    problems.push(`a new call fails: sara is ${sara.state.step}, ahmad is ${ahmad.state.step}`);
  return problems;
}

/** In fair weather one is in no call, or in the same as the other, and each hears and sees what the other gives. */
function troublesOf(person: Caller, people: Caller[]): string[] {
  const { name, phone, calls, state } = person;
  const open = phone.stillOpen().sort().join(", ");
  if (state.step === "idle") return open ? [`${name} is in no call, but has open: ${open}`] : [];
  // After the calm, every step between "idle" and "talking" is a trouble, a phone that still rings
  // among them.
  if (state.step !== "talking") return [`${name} is still ${state.step}`];

  const partners = people.filter(({ id }) => id === state.call.peer.id);
  // An account may have two devices. If sara talks to ahmad's tablet, his phone is idle and comes
  // first in the list, so the one with the same call is preferred. The first one is only taken so
  // that the complaint can name somebody.
  const partner = partners.find((one) => "call" in one.state && one.state.call.id === state.call.id) ?? partners[0];
  const theirs = partner?.state;
  if (!partner || theirs?.step !== "talking" || theirs.call.id !== state.call.id)
    return [`${name} is in a call that ${partner?.name} is not in (${theirs?.step})`];
  const problems: string[] = [];
  const own = calls.media.get();
  const given = partner.calls.media.get();
  // What arrives here is compared with what the partner gives. The other direction gets its turn
  // when the partner is the person.
  if (Boolean(own.theirCamera) !== given.isCameraOn) problems.push(`${name} is wrong about ${partner.name}'s camera`);
  if (Boolean(own.theirScreen) !== given.isSharing) problems.push(`${name} is wrong about ${partner.name}'s screen`);
  // A partner whose microphone was taken away can't be heard, so silence is a trouble only while
  // it is open.
  const hasMicrophone = partner.phone.stillOpen().includes("microphone");
  if (hasMicrophone && !person.hears()) problems.push(`${name} doesn't hear ${partner.name}`);
  // A call may hold microphone, peer and sound all the time, but camera and screen only while they
  // are switched on. With the camera off, an open "camera" is told as left open.
  const allowed = ["camera", "microphone", "peer", "screen", "sound"].filter(
    (what) => (what !== "camera" || own.isCameraOn) && (what !== "screen" || own.isSharing),
  );
  for (const what of phone.stillOpen()) if (!allowed.includes(what)) problems.push(`${name} has left the ${what} open`);
  return problems;
}
