import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { CHATS, createDeeds, type Stage } from "./deeds";
import { createPerson, type Person } from "./phone";

const NAMES = ["sara", "ahmad", "layla"];
const STEPS = 25;
const LONGEST_STEP_MS = 12_000;
const CALM_MS = 30 * 60_000;
const WINDOW = 80;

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

  // The weather clears, and everybody looks into every chat once more.
  for (const { phone } of people) phone.changeWeather(fair);
  const problems: string[] = [];
  for (const [scope, scopeId] of CHATS) {
    for (const person of people) {
      person.reload();
      person.phone.show(true);
      person.openChat(scope, scopeId);
    }
    problems.push(...(await outcome(`${scope}:${scopeId}`, people, stage)));
  }
  return problems;
}

const textsOf = ({ town }: Stage, chat: string) =>
  (town.server.state.chats.get(chat)?.messages ?? []).map(({ text }) => text);

const repeated = (texts: string[]) => texts.filter((text, index) => text && texts.indexOf(text) !== index);

/** At no time is a message in the list twice, or missing between two others. */
function confusionOf({ name, thread }: Person, { town }: Stage): string[] {
  if (!thread) return [];
  const rows = thread.get().rows.map(({ message }) => message);
  // A message that could not be confirmed is shown as such, even when it did arrive.
  const texts = rows.flatMap((row) => ("phase" in row && row.phase === "failed" ? [] : (row.text ?? "")));
  const problems = repeated(texts).map((text) => `${name} sees "${text}" twice`);

  const sent = town.server.state.chats.get(`${thread.chat.scope}:${thread.chat.scopeId}`)?.messages ?? [];
  const places = new Map(sent.map(({ id }, index) => [id, index]));
  const shown = rows.flatMap((row) => ("phase" in row ? [] : (places.get(row.id) ?? -1)));
  for (const [index, place] of shown.entries()) {
    const above = shown[index - 1] ?? place - 1;
    if (place !== above + 1) problems.push(`${name} sees message ${above} and then ${place} of ${sent.length}`);
  }
  return problems;
}

/** Waits until everybody sees what the server has, trying again whatever had failed, and compares. */
async function outcome(chat: string, people: Person[], stage: Stage): Promise<string[]> {
  const { town, written } = stage;
  const rowsOf = ({ thread }: Person) => thread?.get().rows.map(({ message }) => message) ?? [];
  const lost = () => {
    const arrived = new Set(textsOf(stage, chat));
    return [...written].flatMap(([text, where]) => (where === chat && !arrived.has(text) ? text : []));
  };
  const isUpToDate = (person: Person) => {
    const texts = textsOf(stage, chat);
    const seen = rowsOf(person).map(({ text }) => text);
    return seen.length >= Math.min(WINDOW, texts.length) && seen.join() === texts.slice(-seen.length).join();
  };

  const end = town.clock.now() + CALM_MS;
  while (town.clock.now() < end && !(people.every(isUpToDate) && lost().length === 0)) {
    await town.advance(500);
    for (const person of people)
      for (const row of rowsOf(person)) if ("phase" in row && row.phase === "failed") person.thread?.bubble.retry(row);
  }
  return [
    ...lost().map((text) => `"${text}" is lost`),
    ...repeated(textsOf(stage, chat)).map((text) => `"${text}" arrived twice`),
    ...people.filter((person) => !isUpToDate(person)).map(({ name }) => `${name} doesn't see what the server has`),
  ];
}
