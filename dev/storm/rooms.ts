import type { RoomMember } from "../../src/calls/records";
import { wantedLinks } from "../../src/calls/rooms/links";
import type { RoomView } from "../../src/calls/rooms/view";
import { giftCatalog } from "../server/endpoints/rooms/gifts";
import { blockedIn, openRooms, roomWith } from "../server/endpoints/rooms/room";
import { accountOf } from "../server/people";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm, type Weather } from "../sim/weather";
import { createRoomsDeeds, isInCall, pagesOf, type RoomsStage } from "./roomsDeeds";
import { createGuest, GIFT, type Guest } from "./roomsPhone";

const NAMES = "adel bana dima essa fadi ghada hani iman jad karam lina majd".split(" ");
const ROUNDS = 80;
const LONGEST_PAUSE_MS = 4_000;
/** so long the server still counts in who is silent */
const AWAY_MS = 65_000;
const CALM_MS = 60_000;
/** so long a link takes after a press, even if it has to be dialled twice */
const PRESS_MS = 25_000;
const COINS = 1_000;
const rough: Weather = { ...storm, linkLife: [5_000, 60_000] };

/**
 * Up to twelve people, one of them often in two pages of a browser, meet in rooms while their phones, their network and the server do what they like. Gives what went
 * wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const names = NAMES.slice(0, 2 + (seed % 11));
  const town = createSimulatedTown({ seed, people: names });
  const random = seededRandom(seed ^ 0x3c6ef35);
  const pick: RoomsStage["pick"] = (items) => items[Math.floor(random() * items.length)] as (typeof items)[number];
  const people = names.map((name) => createGuest(town, name, { weather: random() < 0.5 ? rough : fair }));
  if (random() < 0.5) {
    const [{ id, phone }] = people as [Guest];
    people.push(createGuest(town, id.replace("user-", ""), { beside: phone, weather: random() < 0.5 ? rough : fair }));
  }
  const stage: RoomsStage = { town, random, pick, people, dead: new Set(), outside: new Set() };
  const deeds = createRoomsDeeds(stage);
  const alive = () => people.filter((person) => !stage.dead.has(person));
  const problems = new Set<string>();
  const note = (troubles: string[]) => {
    for (const trouble of troubles) problems.add(trouble);
  };
  const say = ({ name }: Guest, news: string) =>
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${name} ${news}`);

  async function pass(ms: number): Promise<void> {
    const end = town.clock.now() + ms;
    while (town.clock.now() < end) {
      await town.advance(Math.min(500, end - town.clock.now()));
      note(alive().flatMap((person) => wrongsOf(person, stage)));
    }
  }
  async function waitUntil(isTrue: () => boolean, limit: number): Promise<boolean> {
    const end = town.clock.now() + limit;
    while (!isTrue() && town.clock.now() < end) await pass(1_000);
    return isTrue();
  }

  await pass(2_000);
  for (let round = 0; round < ROUNDS; round++) {
    const person = pick(alive());
    const possible = Object.entries(deeds).filter(([, { when }]) => !when || when(person));
    const name = pick(possible.flatMap(([deed, { share }]) => Array<string>(share).fill(deed)));
    say(person, name);
    void deeds[name]?.run(person);
    await pass(Math.ceil(random() * (random() < 0.6 ? 300 : LONGEST_PAUSE_MS)));
    if (problems.size > 0) return [...problems];
  }

  // The weather clears, after whoever is about to sign out has done so.
  await pass(6_000);
  for (const { phone, id } of alive()) {
    phone.changeWeather(fair);
    phone.show(true);
    phone.signIn(id);
    phone.touch();
  }
  for (const { calls } of alive()) calls.hangUp();
  await pass(AWAY_MS);
  const troubles = () => alive().flatMap((person) => troublesOf(person, stage));
  const isRight = () => troubles().length === 0;
  await waitUntil(isRight, CALM_MS);
  // Where it isn't, one press of whoever is told so mends it, on either side of the link.
  for (const person of seed % 2 ? alive() : alive().reverse()) {
    if (!Object.values(person.view.links).includes("failed")) continue;
    say(person, "presses");
    person.rooms.reconnect();
    if (!(await waitUntil(() => isLinked(person), PRESS_MS))) note([`a press of ${person.name} doesn't help`]);
  }
  await waitUntil(isRight, CALM_MS);
  note(troubles());
  note(alive().flatMap((person) => debtsOf(person, stage)));

  // Whatever has become of all this, it keeps nobody from meeting again.
  for (const { rooms } of alive()) void rooms.leave();
  await pass(10_000);
  stage.outside.clear();
  town.server.state.blocks = [];
  const inOnePage = new Map(alive().map((person) => [person.id, person]));
  const [host, ...guests] = [...inOnePage.values()] as [Guest, ...Guest[]];
  void host.rooms.create({ title: "غرفة", topic: "", privacy: "public", micPolicy: "free", seats: 8 });
  await waitUntil(() => host.view.room !== null, CALM_MS);
  for (const { rooms } of guests) void rooms.join(host.view.room?.id ?? "");
  await pass(4_000);
  for (const { rooms } of guests) void rooms.sit();
  await pass(4_000);
  for (const { rooms } of inOnePage.values()) void rooms.setMic(true);
  await pass(5_000);
  await waitUntil(isRight, 15_000);
  note(troubles());
  const speakers = alive().filter(({ view }) => view.micOpen).length;
  if (speakers !== Math.min(8, inOnePage.size)) note([`in the end only ${speakers} can speak`]);

  for (const { rooms } of alive()) void rooms.leave();
  await pass(10_000);
  note(town.stillOpen().map((what) => `still open in the end: ${what}`));
  note(alive().flatMap(({ name, meters }) => (meters() > 0 ? `${name} still measures` : [])));
  note([...openRooms(town.server.state).keys()].map((id) => `the room ${id} is still open`));
  return [...problems];
}

/** What must not be at any time: a way back into a room that was left, a gift twice, a voice that believes to be mute. */
function wrongsOf(person: Guest, stage: RoomsStage): string[] {
  const { people, outside } = stage;
  const pages = pagesOf(stage, person.id);
  const { name, view } = person;
  const wrongs = person.lookAtGifts();
  if (view.room && (outside.has(name) || outside.has(`${name} ${view.room.id}`))) wrongs.push(`${name} is put back`);
  if (view.room && pages.some(isInCall)) wrongs.push(`${name} is in a call, too`);
  if (pages.filter((page) => page.view.room).length > 1) wrongs.push(`${name} is in a room with two pages`);
  for (const heard of person.hears()) {
    const isOpen = ({ micOpen, me }: RoomView) => micOpen && me && !me.muted && me.seat >= 0;
    if (!people.some((page) => page.id === heard && isOpen(page.view)))
      wrongs.push(`${name} hears ${heard}, who believes to be muted`);
  }
  return wrongs;
}

function isLinked({ id, view: { links, members, blockedIds } }: Guest): boolean {
  return wantedLinks(id, members, blockedIds).every((other) => links[other] === "connected");
}

/** In fair weather everybody hears whom the room lets speak, and sees the room as it is. */
function troublesOf(person: Guest, { town }: RoomsStage): string[] {
  const { id, name, phone, view } = person;
  const { state } = town.server;
  const room = roomWith(state, id);
  const open = phone.stillOpen().sort();
  if (!view.room || !room) return view.room || open.length > 0 ? [`${name} is in no room, but has open: ${open}`] : [];

  const blocked = blockedIn(state, room, id);
  const speakers = [...room.guests].filter(([other, { seat, muted }]) => other !== id && seat >= 0 && !muted);
  const allowed = speakers.flatMap(([other]) => (blocked.includes(other) ? [] : other)).sort();
  const mine = room.guests.get(id) as Pick<RoomMember, "seat" | "muted">;
  const checks: [isRight: boolean, trouble: string][] = [
    [person.hears().join() === allowed.join(), `${name} hears ${person.hears()} and not ${allowed}`],
    [view.me?.seat === mine.seat && view.me.muted === mine.muted, `${name} is wrong about the own seat`],
    [open.includes("microphone") === !mine.muted, `${name} is wrong about the own microphone`],
    [view.members.length === room.guests.size, `${name} is wrong about who is there`],
  ];
  return checks.flatMap(([isRight, trouble]) => (isRight ? [] : trouble));
}

/** Each wish is paid once at most, and each gift that the person was told of is. */
function debtsOf({ id, name }: Guest, { town, people }: RoomsStage): string[] {
  const paid = (COINS - giftCatalog(accountOf(town.server.state, id)).coins) / GIFT.price;
  const gifts = people.filter((page) => page.id === id).map((page) => page.gifts());
  const [wished, sent] = [
    gifts.reduce((sum, one) => sum + one.wished, 0),
    gifts.reduce((sum, one) => sum + one.sent, 0),
  ];
  return paid >= sent && paid <= wished ? [] : [`${name} wished for ${wished} gifts, sent ${sent} and paid ${paid}`];
}
