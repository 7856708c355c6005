import { wantedLinks } from "../../src/calls/rooms/links";
import { roomActionsFor } from "../../src/calls/rooms/seats";
import type { RoomMember } from "../../src/core/records";
import { blockedIn, openRooms, roomWith } from "../server/endpoints/rooms/room";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm, type Weather } from "../sim/weather";
import { createGuest, type Guest } from "./roomsPhone";

const NAMES = "adel bana dima essa fadi ghada hani iman jad karam lina majd".split(" ");
const ROUNDS = 80;
const LONGEST_PAUSE_MS = 4_000;
/** so long the server still counts in who is silent */
const AWAY_MS = 65_000;
const CALM_MS = 60_000;
/** so long a link takes after a press, with everything fair */
const PRESS_MS = 12_000;
const HOUR_MS = 3_600_000;
const GIFT = { id: "star", price: 5 };
const rough: Weather = { ...storm, linkLife: [5_000, 60_000] };

interface Deed {
  /** how often, beside all else that the person could do */
  share: number;
  /** whether it makes sense now */
  when?(person: Guest): boolean;
  run(person: Guest): unknown;
}

const isIn = ({ view }: Guest) => view.me !== null;
const isOut = ({ view, isSignedIn }: Guest) => isSignedIn() && !view.room && !view.busy;

/**
 * Up to twelve people meet in rooms while their phones, their network and the server do what they like. Gives what went
 * wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const names = NAMES.slice(0, 2 + (seed % 11));
  const town = createSimulatedTown({ seed, people: names });
  const random = seededRandom(seed ^ 0x3c6ef35);
  const pick = <Item>(items: readonly Item[]) => items[Math.floor(random() * items.length)] as Item;
  const people = names.map((name) => createGuest(town, name, { weather: random() < 0.5 ? rough : fair }));
  const problems = new Set<string>();
  const { state } = town.server;
  const rooms = () => [...openRooms(state).values()];

  /** who has gone out, and not in again */
  const outside = new Set<Guest>();
  /** who has left which room */
  const left = new Set<string>();
  const goIn = (person: Guest, go: () => unknown, id?: string) => {
    outside.delete(person);
    left.delete(`${person.id} ${id}`);
    return go();
  };
  const goOut = (person: Guest, go: () => unknown) => {
    outside.add(person);
    left.add(`${person.id} ${person.view.room?.id}`);
    return go();
  };
  const dead = new Set<Guest>();
  /** by person: the gifts that were shown, with their room */
  const shown = new Map(people.map((person) => [person, new Set<string>()]));

  /** What is true of a phone at every moment. */
  function look(person: Guest): void {
    const { name, view, rooms } = person;
    if (view.room && (outside.has(person) || left.has(`${person.id} ${view.room.id}`)))
      problems.add(`${name} is put back into a room`);
    const [gift] = view.gifts;
    if (!gift || !view.room) return;
    const event = `${view.room.id} ${gift.id}`;
    if (shown.get(person)?.has(event)) problems.add(`${name} sees a gift twice`);
    shown.get(person)?.add(event);
    rooms.giftShown(gift.id);
  }

  const others = ({ view }: Guest) => view.members.filter(({ id }) => id !== view.me?.id);
  const actions = (person: Guest) =>
    others(person).flatMap((target) =>
      roomActionsFor(person.view.me, target).map((action) => [action, target] as const),
    );

  function moderate(person: Guest): unknown {
    const [action, { id }] = pick(actions(person));
    const { rooms } = person;
    return action === "moderator" || action === "member" ? rooms.setRole(id, action) : rooms[action](id);
  }

  const wishes = () => ({
    title: "غرفة",
    topic: "",
    privacy: "public" as const,
    micPolicy: pick(["free", "free", "request"] as const),
    seats: 2 + Math.floor(random() * 7),
  });
  const askServer = (person: Guest, action: string, target: string) =>
    town.server.control({ call: { as: person.name, path: "/social", body: { action, target } } });

  const deeds: Record<string, Deed> = {
    "opens a room": {
      share: 5,
      when: (person) => isOut(person) && rooms().length < 2,
      run: (person) => goIn(person, () => person.rooms.create(wishes())),
    },
    joins: {
      share: 200,
      when: (person) => isOut(person) && rooms().length > 0,
      run(person) {
        const { id } = pick(rooms());
        return goIn(person, () => person.rooms.join(id), id);
      },
    },
    "calls a group": {
      share: 2,
      when: isOut,
      run: (person) => goIn(person, () => person.rooms.startGroupCall(people.slice(0, 7).map(({ id }) => id))),
    },
    "looks at the list": { share: 5, run: ({ rooms }) => rooms.refreshList() },
    "sits down": { share: 40, when: isIn, run: ({ rooms }) => rooms.sit(random() < 0.5 ? undefined : pick([1, 2, 3])) },
    "stands up": { share: 8, when: isIn, run: ({ rooms }) => rooms.stand() },
    "raises a hand": { share: 10, when: isIn, run: ({ rooms }) => rooms.hand(random() < 0.7) },
    "opens the microphone": { share: 60, when: isIn, run: ({ rooms }) => rooms.setMic(true) },
    "closes the microphone": { share: 15, when: isIn, run: ({ rooms }) => rooms.setMic(false) },
    "hushes everything": { share: 3, run: ({ phone }) => phone.device.events.emit("audio-playing", null) },
    "moderates somebody": { share: 40, when: (person) => actions(person).length > 0, run: moderate },
    "changes the room": {
      share: 3,
      when: ({ view }) => view.me?.role === "owner",
      run: ({ rooms }) => (random() < 0.5 ? rooms.update(wishes()) : rooms.lock(random() < 0.3)),
    },
    "gives a gift": {
      share: 20,
      when: (person) => others(person).length > 0,
      run: (person) => person.give(pick(others(person)).id, GIFT.id, 1),
    },
    blocks: { share: 3, run: (person) => askServer(person, "block", pick(people).id) },
    "is friends again": { share: 2, run: (person) => askServer(person, "unblock", pick(people).id) },
    "tries again": { share: 4, when: isIn, run: ({ rooms }) => rooms.reconnect() },
    leaves: { share: 8, when: isIn, run: (person) => goOut(person, () => person.rooms.leave()) },
    "closes the room": {
      share: 1,
      when: ({ view }) => view.me?.role === "owner",
      run: (person) => person.rooms.close(),
    },
    "calls somebody": {
      share: 3,
      when: ({ isSignedIn }) => isSignedIn(),
      run: (person) =>
        goOut(person, () =>
          person.phone.device.events.emit("voice-call", { id: pick(people).id, name: "", mode: "audio" }),
        ),
    },
    "loses the microphone": { share: 3, run: ({ phone }) => phone.take("microphone") },
    "is killed": { share: 5, run: (person) => person.reload() },
    "is switched off": {
      share: 1,
      when: (person) => dead.size < people.length - 2 && !dead.has(person),
      run(person) {
        dead.add(person);
        person.phone.reload();
      },
    },
    "finds or loses the network": { share: 14, run: ({ phone }) => phone.changeWeather({ online: random() < 0.8 }) },
    "changes the network": {
      share: 5,
      run: ({ phone }) => phone.changeWeather({ network: pick(["wifi", "cellular"]) }),
    },
    "turns the phone on or off": { share: 6, run: ({ phone }) => phone.show(random() < 0.7) },
    "turns the clock": { share: 2, run: ({ phone }) => phone.turnClock((random() - 0.5) * 4 * HOUR_MS) },
    "touches the page": { share: 8, run: ({ phone }) => phone.touch() },
    "loses every connection": { share: 3, run: () => town.server.control({ dropSockets: true }) },
    "signs out": {
      share: 2,
      when: ({ isSignedIn }) => isSignedIn(),
      run: (person) => goOut(person, () => person.signOut()),
    },
    "is signed out elsewhere": { share: 2, run: ({ phone }) => phone.signIn(undefined) },
    "signs in": { share: 8, run: ({ phone, id }) => phone.signIn(id) },
  };

  async function pass(ms: number): Promise<void> {
    const end = town.clock.now() + ms;
    while (town.clock.now() < end) {
      await town.advance(Math.min(500, end - town.clock.now()));
      for (const person of people) if (!dead.has(person)) look(person);
      for (const person of people) for (const trouble of indiscretionsOf(person, people)) problems.add(trouble);
    }
  }

  await pass(2_000);
  async function waitUntil(isTrue: () => boolean, limit: number): Promise<void> {
    const end = town.clock.now() + limit;
    while (!isTrue() && town.clock.now() < end) await pass(1_000);
  }

  for (let round = 0; round < ROUNDS && problems.size === 0; round++) {
    const person = pick(people.filter((one) => !dead.has(one)));
    const possible = Object.entries(deeds).filter(([, { when }]) => !when || when(person));
    const name = pick(possible.flatMap(([deed, { share }]) => Array<string>(share).fill(deed)));
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${person.name} ${name}`);
    void deeds[name]?.run(person);
    await pass(Math.ceil(random() * (random() < 0.6 ? 300 : LONGEST_PAUSE_MS)));
  }
  if (problems.size > 0) return [...problems];

  // The weather clears.
  await pass(6_000);
  const alive = people.filter((person) => !dead.has(person));
  for (const { phone, id } of alive) {
    phone.changeWeather(fair);
    phone.show(true);
    phone.signIn(id);
    phone.touch();
  }
  await pass(AWAY_MS);
  const troubles = () => alive.flatMap((person) => troublesOf(person, town));
  const isRight = () => troubles().length === 0;
  await waitUntil(isRight, CALM_MS);
  // Where it isn't, one press of whoever is told so mends it, on either side of the link.
  const seesTrouble = ({ view }: Guest) => Object.values(view.links).includes("failed");
  for (const person of seed % 2 ? alive : [...alive].reverse()) {
    if (!seesTrouble(person)) continue;
    tell(`${person.name} presses`);
    person.rooms.reconnect();
    const isLinked = () => {
      const { links, members, blockedIds } = person.view;
      const wanted = wantedLinks(person.id, members, blockedIds);
      return wanted.every((id) => links[id] === "connected");
    };
    await waitUntil(isLinked, PRESS_MS);
    if (!isLinked()) problems.add(`a press of ${person.name} doesn't help`);
  }
  await waitUntil(isRight, CALM_MS);
  for (const trouble of troubles()) problems.add(trouble);

  // Whatever has become of all this, it keeps nobody from meeting again.
  for (const { rooms } of alive) void rooms.leave();
  await pass(10_000);
  outside.clear();
  left.clear();
  state.blocks = [];
  const [host, ...guests] = alive as [Guest, ...Guest[]];
  void host.rooms.create({ ...wishes(), micPolicy: "free", seats: 8 });
  await pass(4_000);
  for (const { rooms } of guests) void rooms.join(host.view.room?.id ?? "");
  await pass(4_000);
  for (const { rooms } of guests) void rooms.sit();
  await pass(4_000);
  for (const { rooms } of alive) void rooms.setMic(true);
  await pass(5_000);
  await waitUntil(isRight, 15_000);
  for (const trouble of troubles()) problems.add(`in the end ${trouble}`);
  const speaking = alive.filter(({ view }) => view.micOpen).length;
  if (speaking !== Math.min(8, alive.length)) problems.add(`in the end only ${speaking} can speak`);

  for (const { rooms } of alive) void rooms.leave();
  await pass(10_000);
  for (const what of town.stillOpen()) problems.add(`still open in the end: ${what}`);
  for (const { name, meters } of alive) if (meters() > 0) problems.add(`${name} still measures`);
  for (const { id } of rooms()) problems.add(`${id} is still open`);
  return [...problems];
}

/** At no time is anybody heard whose own phone says that the microphone is closed. */
function indiscretionsOf(person: Guest, people: readonly Guest[]): string[] {
  return person.hears().flatMap((id) => {
    const speaker = people.find((one) => one.id === id);
    const { micOpen, me } = speaker?.view ?? {};
    return micOpen && me && !me.muted && me.seat >= 0 ? [] : `${person.name} hears ${id}, who believes to be muted`;
  });
}

/** In fair weather everybody hears whom the room lets speak, and sees the room as it is. */
function troublesOf(person: Guest, { server: { state } }: ReturnType<typeof createSimulatedTown>): string[] {
  const { id, name, phone, view } = person;
  const room = roomWith(state, id);
  const open = phone.stillOpen().sort();
  if (!view.room || !room) {
    if (view.room || open.length > 0) return [`${name} is in no room, but has open: ${open}`];
    return [];
  }
  const blocked = blockedIn(state, room, id);
  const speakers = [...room.guests].filter(([other, { seat, muted }]) => other !== id && seat >= 0 && !muted);
  const allowed = speakers.flatMap(([other]) => (blocked.includes(other) ? [] : other)).sort();
  const problems: string[] = [];
  const heard = person.hears();
  if (heard.join() !== allowed.join()) problems.push(`${name} hears ${heard} and not ${allowed}`);
  const mine = room.guests.get(id) as Pick<RoomMember, "seat" | "muted">;
  const seen = view.me;
  if (seen?.seat !== mine.seat || seen.muted !== mine.muted) problems.push(`${name} is wrong about the own seat`);
  if (open.includes("microphone") !== !mine.muted) problems.push(`${name} is wrong about the own microphone`);
  if (view.members.length !== room.guests.size) problems.push(`${name} is wrong about who is there`);
  return problems;
}
