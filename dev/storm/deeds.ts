import type { ChatScope } from "../../src/core/records";
import type { createSimulatedTown } from "../sim/town";
import type { Person } from "./phone";

type Chat = [scope: ChatScope, id: string];
const GROUP: Chat = ["group", "group-all"];
export const CHATS: Chat[] = [["dm", "user-ahmad~user-sara"], GROUP];
const BIG_FILE = 800 * 1024;
const TROUBLES = [429, 500, 503];

export interface Stage {
  town: ReturnType<typeof createSimulatedTown>;
  random(): number;
  pick<Item>(items: Item[]): Item;
  /** every text that has to arrive, all of them different, with its chat */
  written: Map<string, string>;
}

type Deed = (person: Person) => void;

/** What may happen to a person at any time, and how often it does beside the others. */
export function createDeeds({ town, random, pick, written }: Stage): Record<string, [share: number, run: Deed]> {
  let count = 0;

  const open = (person: Person) => person.openChat(...pick(CHATS));

  function write(person: Person): void {
    const { chat, actions } = person.thread ?? open(person);
    const text = `${person.name} ${++count}`;
    written.set(text, `${chat.scope}:${chat.scopeId}`);
    if (random() < 0.75) {
      actions.type(text, text.length);
      actions.sendFromComposer();
      return;
    }
    const size = random() < 0.02 ? BIG_FILE : 1 + Math.floor(random() * 2_000);
    const file = new File([text.padEnd(size, ".")], `${count}.txt`, { type: "text/plain" });
    actions.sendFromComposer({ file, caption: text });
  }

  function takeBack({ id, thread }: Person): void {
    const own = thread?.get().rows.filter(({ message }) => message.sender === id && !("phase" in message)) ?? [];
    const message = own.length > 0 ? pick(own).message : undefined;
    if (!message?.text) return;
    written.delete(message.text);
    thread?.actions.removeMessages("delete", [message]);
  }

  /** Now and then so much at once that the newest page doesn't reach back to what a phone holds. */
  function flood(): void {
    const [scope, scopeId] = GROUP;
    for (let left = random() < 0.5 ? 5 : 105; left > 0; left--) {
      const text = `layla ${++count}`;
      const call = { as: "layla", path: "/messages", body: { scope, scopeId, text } };
      const { id } = town.server.control({ call }) as { id?: string };
      if (id) written.set(text, `${scope}:${scopeId}`);
    }
  }

  return {
    writes: [30, write],
    "takes a message back": [4, takeBack],
    "opens a chat": [10, (person) => void open(person)],
    "closes the chat": [6, (person) => person.closeChat()],
    "reloads the page": [8, (person) => person.reload()],
    "finds or loses the network": [8, ({ phone }) => phone.changeWeather({ online: random() < 0.5 })],
    "turns the phone on or off": [5, ({ phone }) => phone.show(random() < 0.6)],
    "scrolls up": [8, ({ thread }) => thread?.actions.scrolled({ above: 0, below: 5_000 })],
    "scrolls down": [8, ({ thread }) => thread?.actions.sawBottom()],
    "asks for older messages": [6, ({ thread }) => thread?.actions.loadOlderMessages()],
    "loses every connection": [4, () => town.server.control({ dropSockets: true })],
    "is flooded": [6, flood],
    "meets a server in trouble": [
      4,
      () => town.server.control({ next: { path: "*", status: pick(TROUBLES), times: 3 } }),
    ],
  };
}
