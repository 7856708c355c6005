import type { Thread } from "../../src/chat/thread/types";
import { LIST_MAX_SPAN, LIST_STEP } from "../../src/chat/thread/window";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { CHATS, createDeeds, type Stage, sayingOf } from "./deeds";
import { createPerson, type Person } from "./phone";

const NAMES = ["sara", "ahmad", "layla"];
const STEPS = 25;
const LONGEST_STEP_MS = 12_000;
const CALM_MS = 30 * 60_000;
const WINDOW = 24;
/** so long a phone may take until all is sent that waited for a line */
const LINE_IS_BACK_MS = 60_000;
const TUNNEL_MS = 90_000;
/** so long a phone may take to find its unsent files */
const FILES_READ_MS = 1_000;

/**
 * Two people write to each other while their phones, their network and the server do what they like. Gives what went
 * wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  // The town's own luck depends on what the phones do; the plot doesn't.
  const random = seededRandom(seed ^ 0x5bd1e995);
  const pick: Stage["pick"] = (items) => items[Math.floor(random() * items.length)] as (typeof items)[number];
  const stage: Stage = { town, random, pick, written: new Map() };
  const people = NAMES.slice(0, 2).map((name, index) =>
    createPerson(town, name, { shell: (seed + index) % 2 === 0, weather: storm }),
  );
  const deeds = createDeeds(stage);
  const lots = Object.entries(deeds).flatMap(([name, [share]]) => Array<string>(share).fill(name));

  async function act(person: Person, name: string): Promise<void> {
    tell(`${new Date(town.clock.now()).toISOString().slice(11, 23)} ${person.name} ${name}`);
    deeds[name]?.[1](person);
    // Even the quickest finger leaves a phone the time to begin.
    await town.advance(Math.ceil(random() * 50));
  }

  for (const person of people) await act(person, "is flooded");
  for (let step = 0; step < STEPS; step++) {
    for (let left = 1 + Math.floor(random() * 4); left > 0; left--) await act(pick(people), pick(lots));
    await town.advance(Math.ceil(random() * LONGEST_STEP_MS));
    const problems = people.flatMap((person) => confusionOf(person, stage));
    if (problems.length > 0) return problems;
  }

  const late = seed % 2 === 0 ? await leaveTunnel(people, stage) : [];
  if (late.length > 0) return late;

  // The weather clears. First the chats that are open have to be right, then everybody looks into every chat once more.
  for (const { phone } of people) {
    phone.changeWeather(fair);
    phone.show(true);
  }
  const problems = await outcome(people, stage);
  for (const [scope, scopeId] of CHATS) {
    for (const person of people) {
      person.reload();
      person.openChat(scope, scopeId);
    }
    problems.push(...(await outcome(people, stage)));
  }
  return problems;
}

/** No phone notices that the line is dead, nor that it is back, and nobody looks into a chat: all the same everything leaves. */
async function leaveTunnel(people: Person[], stage: Stage): Promise<string[]> {
  const { town, random, written } = stage;
  for (const person of people) {
    if (random() < 0.5) person.reload();
    else person.closeChat();
    person.phone.show(true);
    person.phone.changeWeather({ ...fair, lost: 1 });
  }
  await town.advance(Math.ceil(random() * TUNNEL_MS));
  for (const { phone } of people) phone.changeWeather(fair);
  await town.advance(LINE_IS_BACK_MS);
  return [...written].flatMap(([clientId, { chat, writer, says }]) =>
    chatOf(stage, chat)?.posted.has(`${writer} ${clientId}`) ? [] : `"${says}" still waits`,
  );
}

/** The texts of one writer in a chat arrive in the order in which they were written. A file may come later. */
function disorderOf(where: string, stage: Stage): string[] {
  const chat = chatOf(stage, where);
  const places = new Map(chat?.messages.map(({ id }, index) => [id, index]));
  const last = new Map<string, number>();
  return [...stage.written].flatMap(([clientId, { chat: its, writer, says }]) => {
    const place = places.get(chat?.posted.get(`${writer} ${clientId}`) ?? "");
    if (its !== where || place === undefined || says.startsWith("a file")) return [];
    const isLate = place < (last.get(writer) ?? 0);
    last.set(writer, place);
    return isLate ? `"${says}" has overtaken what was written before it` : [];
  });
}

const chatOf = ({ town }: Stage, chat: string) => town.server.state.chats.get(chat);
const nameOf = ({ chat }: Thread) => `${chat.scope}:${chat.scopeId}`;
const rowsOf = ({ thread }: Person) => thread?.get().rows.map(({ message }) => message) ?? [];

/** At no time is a message in the list twice, or missing: between two others, or before the server has it. */
function confusionOf({ id, name, thread, since, unsent }: Person, stage: Stage): string[] {
  if (!thread) return [];
  const chat = chatOf(stage, nameOf(thread));
  const { atBottom, rows: drawn } = thread.get();
  const rows = drawn.map(({ message }) => message);
  // Who reads far up has what is on its way below what is drawn, of which some may have gone.
  const isCut = !atBottom && rows.length >= LIST_MAX_SPAN - LIST_STEP;
  const isReading = stage.town.clock.now() - since < FILES_READ_MS;
  const pending = rows.flatMap((row) => ("clientId" in row ? row : []));
  // What was taken back says nothing any more by which a phone could know it.
  const settled = new Set(rows.flatMap((row) => ("phase" in row || row.deleted_at ? [] : row.id)));
  const problems: string[] = [];

  // Of two that say the same nobody can tell which has arrived: they are counted.
  const own = [...stage.written].filter(([, { chat, writer }]) => chat === nameOf(thread) && writer === id);
  for (const says of new Set(own.map(([, message]) => message.says))) {
    const alike = own.filter(([, message]) => message.says === says).map(([clientId]) => clientId);
    const arrived = (clientId: string) => chat?.posted.get(`${id} ${clientId}`);
    const shown = pending.filter((row) => sayingOf(row) === says);
    // One that could not be confirmed is shown as such, even when it did arrive.
    const onTheWay = shown.filter(({ phase }) => phase !== "failed");
    if (onTheWay.length > alike.filter((clientId) => !settled.has(arrived(clientId) ?? "")).length)
      problems.push(`${name} sees "${says}" twice`);
    // Of a chat that the phone knows nothing of, an equal older message may be taken for one that has left unanswered.
    const isGuessed = unsent().some((message) => sayingOf(message) === says && message.posted && !message.after);
    if (isCut || isReading || isGuessed) continue;
    if (shown.length < alike.filter((clientId) => !arrived(clientId)).length)
      problems.push(`${name} doesn't see what is on its way: "${says}"`);
  }

  const sent = chat?.messages ?? [];
  const places = new Map(sent.map((message, index) => [message.id, index]));
  const shown = rows.flatMap((row) => ("phase" in row ? [] : (places.get(row.id) ?? -1)));
  for (const [index, place] of shown.entries()) {
    const above = shown[index - 1] ?? place - 1;
    if (place !== above + 1) problems.push(`${name} sees message ${above} and then ${place} of ${sent.length}`);
  }
  return problems;
}

/** Waits until everybody sees what the server has, trying again whatever had failed, and compares. */
async function outcome(people: Person[], stage: Stage): Promise<string[]> {
  const { town, written } = stage;
  const open = new Set(people.flatMap(({ thread }) => (thread ? nameOf(thread) : [])));
  const lost = () =>
    [...written].filter(([clientId, { chat, writer }]) => {
      const isTried = people.some(({ id, thread }) => id === writer && thread && nameOf(thread) === chat);
      return isTried && !chatOf(stage, chat)?.posted.has(`${writer} ${clientId}`);
    });
  const isUpToDate = (person: Person) => {
    if (!person.thread) return true;
    const ids = chatOf(stage, nameOf(person.thread))?.messages.map(({ id }) => id) ?? [];
    const seen = rowsOf(person).map(({ id }) => id);
    return seen.length >= Math.min(WINDOW, ids.length) && seen.join() === ids.slice(-seen.length).join();
  };

  // Who reads far up is shown no newest message.
  for (const { thread } of people) thread?.actions.jumpToNewest();
  const end = town.clock.now() + CALM_MS;
  while (town.clock.now() < end && !(people.every(isUpToDate) && lost().length === 0)) {
    await town.advance(500);
    for (const person of people)
      for (const row of rowsOf(person)) if ("phase" in row && row.phase === "failed") person.thread?.bubble.retry(row);
  }
  const doubled = [...open].flatMap((where) => {
    const chat = chatOf(stage, where);
    const known = [...(chat?.posted.values() ?? [])];
    const own = chat?.messages.filter(({ sender }) => people.some(({ id }) => id === sender)) ?? [];
    return own.filter(({ id }) => known.filter((one) => one === id).length !== 1).map(({ text }) => text);
  });
  return [
    ...[...open].flatMap((where) => disorderOf(where, stage)),
    ...lost().map(([clientId]) => `${clientId} is lost`),
    ...doubled.map((text) => `"${text}" arrived twice`),
    ...people.filter((person) => !isUpToDate(person)).map(({ name }) => `${name} doesn't see what the server has`),
  ];
}
