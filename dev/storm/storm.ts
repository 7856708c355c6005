import type { Thread } from "../../src/chat/thread/types";
import type { ChatScope } from "../../src/core/records";
import { seededRandom } from "../sim/random";
import { createSimulatedTown } from "../sim/town";
import { fair, storm } from "../sim/weather";
import { createPerson, type Person } from "./phone";

const NAMES = ["sara", "ahmad", "layla"];
const CHATS: [scope: ChatScope, id: string][] = [
  ["dm", "user-ahmad~user-sara"],
  ["group", "group-all"],
];
const STEPS = 25;
const STEP_MS = 12_000;
const CALM_MS = 30 * 60_000;
const BIG_FILE = 800 * 1024;

/**
 * People write to each other while their phones, their network and the server do what they like. Gives what went
 * wrong; the same seed always gives the same story.
 */
export async function runStorm(seed: number, tell: (news: string) => void = () => {}): Promise<string[]> {
  const town = createSimulatedTown({ seed, people: NAMES });
  // The town's own luck depends on what the phones do; the plot doesn't.
  const random = seededRandom(seed ^ 0x5bd1e995);
  const pick = <Item>(items: Item[]) => items[Math.floor(random() * items.length)] as Item;
  const people = NAMES.slice(0, 2).map((name, index) =>
    createPerson(town, name, { shell: (seed + index) % 2 === 0, weather: storm }),
  );
  const written = new Map<string, string>();
  const problems: string[] = [];
  let count = 0;

  const open = (person: Person) => person.openChat(...pick(CHATS));

  function write(person: Person): void {
    const thread = person.thread ?? open(person);
    const text = `${person.name} ${++count}`;
    written.set(text, `${thread.chat.scope}:${thread.chat.scopeId}`);
    if (random() < 0.75) {
      thread.actions.type(text, text.length);
      thread.actions.sendFromComposer();
    } else {
      const size = random() < 0.02 ? BIG_FILE : 1 + Math.floor(random() * 2_000);
      const file = new File([text.padEnd(size, ".")], `${count}.txt`, { type: "text/plain" });
      thread.actions.sendFromComposer({ file, caption: text });
    }
  }

  /** Now and then so much at once that the newest page doesn't reach back to what a phone holds. */
  function flood(messages = random() < 0.5 ? 5 : 105): void {
    const [scope, scopeId] = CHATS[1] as (typeof CHATS)[number];
    for (let left = messages; left > 0; left--) {
      const text = `layla ${++count}`;
      const call = { as: "layla", path: "/messages", body: { scope, scopeId, text } };
      const { id } = town.server.control({ call }) as { id?: string };
      if (id) written.set(text, `${scope}:${scopeId}`);
    }
  }

  const deeds: Record<string, [share: number, run: (person: Person) => void]> = {
    writes: [30, write],
    "opens a chat": [10, (person) => void open(person)],
    "closes the chat": [6, (person) => person.closeChat()],
    "reloads the page": [8, (person) => person.reload()],
    "finds or loses the network": [8, ({ phone }) => phone.changeWeather({ online: random() < 0.5 })],
    "turns the phone on or off": [5, (person) => person.show(random() < 0.6)],
    "scrolls up": [8, ({ thread }) => thread?.actions.scrolled({ above: 0, below: 5_000 })],
    "scrolls down": [8, ({ thread }) => thread?.actions.sawBottom()],
    "asks for older messages": [6, ({ thread }) => thread?.actions.loadOlderMessages()],
    "loses every connection": [4, () => town.server.control({ dropSockets: true })],
    "is flooded": [6, () => flood()],
    "meets a server in trouble": [
      4,
      () => town.server.control({ next: { path: "*", status: pick([429, 500, 503]), times: 3 } }),
    ],
  };
  const lots = Object.entries(deeds).flatMap(([name, [share]]) => Array<string>(share).fill(name));
  function act(): void {
    const person = pick(people);
    const name = pick(lots);
    deeds[name]?.[1](person);
    tell(`${clockTime()} ${person.name} ${name} (${count}, ${person.thread?.chat.scope ?? "no chat"})`);
  }
  const clockTime = () => new Date(town.clock.now()).toISOString().slice(11, 23);

  const server = (chat: string) => town.server.state.chats.get(chat)?.messages ?? [];

  /** What a thread shows of the server's messages is one piece without a hole. */
  function lookForHoles({ name, thread }: Person): void {
    if (!thread) return;
    // A message that could not be confirmed is shown as such, even when it did arrive.
    const texts = thread.get().rows.flatMap(({ message }) => ("error" in message && message.error ? [] : message.text));
    const double = texts.find((text, index) => texts.indexOf(text) !== index);
    if (double) problems.push(`${name} sees ${double} twice`);
    const places = new Map(server(`${thread.chat.scope}:${thread.chat.scopeId}`).map(({ id }, index) => [id, index]));
    const shown = thread
      .get()
      .rows.flatMap(({ message }) => ("phase" in message ? [] : (places.get(message.id) ?? -1)));
    const hole = shown.findIndex((place, index) => index > 0 && place !== (shown[index - 1] ?? 0) + 1);
    if (hole > 0) problems.push(`${name} sees ${shown[hole - 1]} and then ${shown[hole]} of ${places.size}`);
  }

  flood(105);
  const failedRows = (thread?: Thread) =>
    thread?.get().rows.filter(({ message }) => "phase" in message && message.phase === "failed") ?? [];

  for (let step = 0; step < STEPS && problems.length === 0; step++) {
    for (let deedsNow = 1 + Math.floor(random() * 4); deedsNow > 0; deedsNow--) {
      act();
      // Even the quickest finger leaves a phone the time to begin.
      await town.advance(Math.ceil(random() * 50));
    }
    await town.advance(Math.ceil(random() * STEP_MS));
    for (const person of people) lookForHoles(person);
  }
  if (problems.length > 0) return problems;

  // The weather clears. Everybody looks into every chat once more, and tries again what had failed.
  for (const { phone } of people) phone.changeWeather(fair);
  for (const [scope, scopeId] of CHATS) {
    const chat = `${scope}:${scopeId}`;
    for (const person of people) {
      person.reload();
      person.show(true);
      person.openChat(scope, scopeId);
    }
    const expected = () => server(chat).map(({ text }) => text);
    const seenBy = ({ thread }: Person) => thread?.get().rows.map(({ message }) => message.text) ?? [];
    const wanted = [...written].filter(([, where]) => where === chat).map(([text]) => text);
    const isDone = () =>
      server(chat).length >= wanted.length &&
      people.every((person) => seenBy(person).join() === expected().slice(-seenBy(person).length).join()) &&
      people.every((person) => seenBy(person).length >= Math.min(80, server(chat).length));
    const end = town.clock.now() + CALM_MS;
    while (!isDone() && town.clock.now() < end) {
      await town.advance(500);
      for (const { thread } of people) for (const { message } of failedRows(thread)) thread?.bubble.retry(message);
    }
    const texts = expected();
    const lost = wanted.filter((text) => !texts.includes(text));
    const twice = texts.filter((text, index) => texts.indexOf(text) !== index);
    if (lost.length > 0) problems.push(`lost in ${chat}: ${lost.join(", ")}`);
    if (twice.length > 0) problems.push(`twice in ${chat}: ${twice.join(", ")}`);
    if (!isDone() && problems.length === 0)
      for (const person of people)
        problems.push(`${person.name} sees ${seenBy(person).slice(-5).join(", ")} of ${texts.slice(-5).join(", ")}`);
  }
  return problems;
}
