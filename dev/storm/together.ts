/*
 * Plays one long random story in which three people use chats, rooms, calls and help sessions at
 * once, and gives a list of what went wrong. Each round picks a person and a deed that is possible
 * for them, starts it without waiting for its end, and lets a random time pass, so deeds run into
 * each other. After each round nobody may be in a room and in a call together. The rounds stop at
 * the first trouble; then the weather clears, everything is ended, and every message written must
 * have reached the server exactly once.
 */
import { isAssistLive } from "../../src/assist/session/record";
import type { CallState } from "../../src/calls/call/state";
import { openRooms } from "../server/endpoints/rooms/room";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { createPerson, type Person } from "./phone";

const NAMES = ["sara", "ahmad", "layla"];
const ROUNDS = 40;
const LONGEST_PAUSE_MS = 5_000;
/** A sign-out waits so long for its last words, and for what they are about. */
const GOODBYE_MS = 12_000;
/** so long a phone rings, and a room counts in who is silent */
const CALM_MS = 90_000;
const CHATS_MS = 10 * 60_000;
const GROUP = "group-all";
const ROOM = { title: "غرفة", topic: "", privacy: "public", micPolicy: "free", seats: 8 } as const;

const stepOf = ({ app }: Person): CallState["step"] => app.calls.get().state.step;
const roomOf = ({ app }: Person) => app.rooms.get().room;
/**
 * A session that is no longer live counts as none here. "makes a code" and the check after a
 * sign-out are stricter and want no session at all.
 */
const helpOf = ({ app }: Person) => {
  const { session } = app.help.get();
  return isAssistLive(session) ? session : undefined;
};
/**
 * Ringing doesn't count, since somebody in a room may well be called there.
 */
const isInCall = (person: Person) => !["idle", "ringing"].includes(stepOf(person));

interface Deed {
  /** how often, beside all else that the person could do */
  share: number;
  /** whether it makes sense now, for somebody who is signed in */
  when?(person: Person): boolean;
  run(person: Person): unknown;
}

/**
 * Three people write, call each other, meet in rooms and help each other, all on the same phones, and sign out in the middle of it. Gives
 * what went wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  // The plot has its own source of luck, so what the town draws for itself doesn't change which
  // deed comes next.
  const random = seededRandom(seed ^ 0x1b873593);
  // An empty list gives undefined, which is why deeds that pick a room or a code first ask in
  // `when` whether there is one.
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  const people = NAMES.map((name, index) =>
    createPerson(town, name, { shell: (seed + index) % 2 === 0, weather: random() < 0.4 ? storm : fair }),
  );
  const written: { text: string; sender: string }[] = [];
  const rooms = () => [...openRooms(town.server.state).keys()];

  function write(person: Person): void {
    // The number counts the messages of all three, as in "sara 1" and "ahmad 2", so no text occurs
    // twice and each can be counted in the end.
    const text = `${person.name} ${written.length + 1}`;
    const { actions } = person.thread ?? person.openChat("group", GROUP);
    // Noted before it is sent: even if the page dies right after, the message is owed.
    written.push({ text, sender: person.id });
    actions.type(text, text.length);
    actions.sendFromComposer();
  }

  const deeds: Record<string, Deed> = {
    writes: { share: 20, run: write },
    "opens a room": {
      share: 10,
      // Only when no room is open at all, so that the three gather in one instead of sitting alone
      // in several.
      when: (person) => !roomOf(person) && rooms().length === 0,
      run: ({ app }) => app.rooms.create(ROOM),
    },
    "joins a room": {
      share: 30,
      when: (person) => !roomOf(person) && rooms().length > 0,
      run: ({ app }) => app.rooms.join(pick(rooms())),
    },
    "speaks in the room": {
      share: 30,
      when: (person) => Boolean(roomOf(person)),
      // The microphone is tried only once the person really has a seat.
      run: async ({ app }) => (await app.rooms.sit()) && app.rooms.setMic(true),
    },
    "leaves the room": { share: 4, when: (person) => Boolean(roomOf(person)), run: ({ app }) => app.rooms.leave() },
    calls: {
      share: 20,
      when: (person) => stepOf(person) === "idle",
      run(person) {
        const { id, name } = pick(people.filter((one) => one !== person));
        person.phone.device.events.emit("voice-call", { id, name, mode: "audio" });
      },
    },
    answers: { share: 80, when: (person) => stepOf(person) === "ringing", run: ({ app }) => app.calls.answerCall() },
    "hangs up": { share: 6, when: (person) => stepOf(person) !== "idle", run: ({ app }) => app.calls.hangUp() },
    "makes a code": { share: 8, when: ({ app }) => !app.help.get().session, run: ({ app }) => app.help.createCode() },
    "types a code": {
      share: 40,
      when: (person) => !helpOf(person) && people.some(({ app }) => app.help.get().code),
      // The empty array makes `flatMap` drop whoever has no code.
      run: ({ app }) => app.help.join(pick(people.flatMap((one) => one.app.help.get().code || []))),
    },
    "lets a helper in": {
      share: 60,
      when: (person) => helpOf(person)?.status === "joined" && helpOf(person)?.role === "owner",
      run: ({ app }) => app.help.consent("device", null, { control: false, voice: true }),
    },
    "shares the screen": {
      share: 60,
      when: (person) => helpOf(person)?.status === "active" && helpOf(person)?.role === "owner",
      run: ({ app }) => app.help.startSharing(),
    },
    "talks to the helper": {
      share: 20,
      when: (person) => Boolean(helpOf(person)),
      run: ({ app }) => app.help.setMic(true),
    },
    "ends the help": { share: 4, run: ({ app }) => app.help.end().then(app.help.dismiss) },

    "is killed": { share: 4, run: (person) => person.reload() },
    "finds or loses the network": { share: 6, run: ({ phone }) => phone.changeWeather({ online: random() < 0.8 }) },
    "turns the phone on or off": { share: 4, run: ({ phone }) => phone.show(random() < 0.7) },
  };

  /** Whoever leaves takes everything along: nothing is heard, recorded or said in their name any more. */
  async function signOut(person: Person): Promise<string[]> {
    // Taken down before the sign-out, which wipes these very things; the report needs to say what
    // the person was in the middle of.
    const was = `${stepOf(person)}${roomOf(person) ? " in a room" : ""}${helpOf(person) ? " in a help session" : ""}`;
    // Not awaited, since it can only finish while the clock moves.
    void person.signOut();
    await town.advance(GOODBYE_MS);
    const { name, phone, app } = person;
    const open = phone.stillOpen();
    const problems = open.map((what) => `${name} (${was}) has signed out and left open: ${what}`);
    if (isInCall(person) || roomOf(person) || app.help.get().session)
      problems.push(`${name} (${was}) has signed out and is still there`);
    if (app.isSignedIn()) problems.push(`${name} (${was}) is still signed in`);
    // Signs in again, so that the story goes on with three people.
    phone.signIn(person.id);
    await town.advance(2_000);
    return problems;
  }

  const problems: string[] = [];
  await town.advance(2_000);
  for (let round = 0; round < ROUNDS && problems.length === 0; round++) {
    const person = pick(people);
    // Whoever is in the middle of something signs out in 8 of 100 rounds, anybody else in 1,
    // because leaving a busy phone is what can go wrong.
    const busy = isInCall(person) || roomOf(person) || helpOf(person);
    // Shares count only among the deeds possible now. With no call, room, code or session anywhere
    // there are 76 lots, 20 of them for writing, so about one in four.
    const possible = Object.entries(deeds).filter(([, { when }]) => !when || when(person));
    const name =
      random() < (busy ? 0.08 : 0.01)
        ? "signs out"
        : pick(possible.flatMap(([deed, { share }]) => Array<string>(share).fill(deed)));
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${person.name} (${stepOf(person)}) ${name}`);
    if (name === "signs out") problems.push(...(await signOut(person)));
    else void deeds[name]?.run(person);
    // Half of the pauses last at most 300 ms, so that the next deed falls into the one before; the
    // others give it up to five seconds to finish.
    await town.advance(Math.ceil(random() * (random() < 0.5 ? 300 : LONGEST_PAUSE_MS)));
    for (const one of people)
      if (roomOf(one) && isInCall(one)) problems.push(`${one.name} is in a room and in a call (${stepOf(one)})`);
  }

  for (const { phone } of people) {
    phone.changeWeather(fair);
    phone.show(true);
    phone.touch();
  }
  // Leaves time for what is still under way to come to its own end before the rest is ended by
  // hand.
  await town.advance(CALM_MS);
  for (const { app } of people) {
    app.calls.hangUp();
    void app.rooms.leave();
    void app.help.end();
  }
  await town.advance(GOODBYE_MS);
  // Everybody has hung up, left and ended their help, so whatever is still open was forgotten.
  problems.push(...town.stillOpen().map((what) => `still open in the end: ${what}`));

  // New pages open the group once more, so messages that are still unsent have to come from what
  // the phone kept.
  for (const person of people) {
    person.reload();
    person.openChat("group", GROUP);
  }
  // Counts by text and sender. If the server has no such chat it gives undefined, which isn't 1
  // either and so is reported.
  const arrived = ({ text, sender }: (typeof written)[number]) =>
    town.server.state.chats.get(`group:${GROUP}`)?.messages.filter((one) => one.text === text && one.sender === sender)
      .length;
  // Stops as soon as each message is there once. A lost one counts 0 and a doubled one 2, and both
  // are reported below.
  await town.runUntil(() => written.every((message) => arrived(message) === 1), CHATS_MS);
  for (const message of written)
    if (arrived(message) !== 1) problems.push(`"${message.text}" arrived ${arrived(message)} times`);
  return problems;
}
