import type { Thread } from "../../src/chat/thread/types";
import { LIST_MAX_SPAN, LIST_STEP } from "../../src/chat/thread/window";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { CHATS, createDeeds, type Stage } from "./deeds";
import { createPerson, type Person } from "./phone";

const NAMES = ["sara", "ahmad", "layla"];
const STEPS = 25;
const LONGEST_STEP_MS = 12_000;
const CALM_MS = 30 * 60_000;
const WINDOW = 24;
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
  const stage: Stage = { town, random, pick, written: new Map(), writers: new Map() };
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
  const pending = new Map(rows.flatMap((row) => ("clientId" in row ? [[row.clientId, row] as const] : [])));
  const settled = new Set(rows.flatMap((row) => ("phase" in row ? [] : row.id)));
  const problems: string[] = [];
  for (const [clientId, where] of stage.written) {
    if (where !== nameOf(thread)) continue;
    const arrived = chat?.posted.get(`${id} ${clientId}`);
    const row = pending.get(clientId);
    // One that could not be confirmed is shown as such, even when it did arrive.
    if (row && arrived && settled.has(arrived) && !["failed", "sending"].includes(row.phase))
      problems.push(`${name} sees "${row.text}" twice`);
    if (row || arrived || isCut || stage.writers.get(clientId) !== id || stage.town.clock.now() - since < FILES_READ_MS)
      continue;
    // Of a chat that the phone knows nothing of, an equal older message may be taken for one that has left unanswered.
    const isGuessed = unsent().some((message) => message.clientId === clientId && message.posted && !message.after);
    if (!isGuessed) problems.push(`${name} doesn't see what is on its way: ${clientId}`);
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
  const { town, written, writers } = stage;
  const open = new Set(people.flatMap(({ thread }) => (thread ? nameOf(thread) : [])));
  const lost = () =>
    [...written].filter(([clientId, where]) => {
      const isTried = people.some(
        ({ id, thread }) => id === writers.get(clientId) && thread && nameOf(thread) === where,
      );
      return isTried && !chatOf(stage, where)?.posted.has(`${writers.get(clientId)} ${clientId}`);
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
    ...lost().map(([clientId]) => `${clientId} is lost`),
    ...doubled.map((text) => `"${text}" arrived twice`),
    ...people.filter((person) => !isUpToDate(person)).map(({ name }) => `${name} doesn't see what the server has`),
  ];
}
