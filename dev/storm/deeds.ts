import type { PendingMessage } from "../../src/chat/send/pending";
import type { ChatScope } from "../../src/core/records";
import type { createSimulatedTown } from "../sim/town";
import type { Person } from "./phone";

type Chat = [scope: ChatScope, id: string];
const GROUP: Chat = ["group", "group-all"];
export const CHATS: Chat[] = [["dm", "user-ahmad~user-sara"], GROUP];
const BIG_FILE = 800 * 1024;
const TROUBLES = [429, 500, 503];
const SAYINGS = ["ok", "نعم", "وينك؟"];
const DAY = 24 * 3_600_000;

export interface Stage {
  town: ReturnType<typeof createSimulatedTown>;
  random(): number;
  pick<Item>(items: Item[]): Item;
  /** every message that has to arrive, by what its phone calls it */
  written: Map<string, Written>;
}

interface Written {
  chat: string;
  writer: string;
  /** the same for two that nobody can tell apart */
  says: string;
}

type Deed = (person: Person) => void;

/** What a message says, as its phone knows it before it has arrived. */
export const sayingOf = ({ text, file, payload }: PendingMessage) =>
  `${file ? "a file: " : (payload?.type ?? "")}${text}`;

/** What may happen to a person at any time, and how often it does beside the others. */
export function createDeeds({ town, random, pick, written }: Stage): Record<string, [share: number, run: Deed]> {
  let count = 0;

  const open = (person: Person) => person.openChat(...pick(CHATS));

  function write(person: Person): void {
    const { actions, get, chat } = person.thread ?? open(person);
    // People repeat themselves, and a photo often comes without a word.
    const text = random() < 0.5 ? pick(SAYINGS) : `${person.name} ${++count}`;
    const size = random() < 0.02 ? BIG_FILE : 1 + Math.floor(random() * 2_000);
    const file = new File(["".padEnd(size, ".")], "photo.txt", { type: "text/plain" });
    const kind = random();
    if (kind < 0.7) {
      actions.type(text, text.length);
      actions.sendFromComposer();
    } else if (kind < 0.9) actions.sendFromComposer({ file, caption: random() < 0.7 ? "" : text });
    else actions.sendFromComposer({ payload: { type: "location", latitude: 33.5, longitude: 36.3, label: "" } });
    const own = get().rows.at(-1)?.message;
    if (!own || !("clientId" in own)) return;
    written.set(own.clientId, { chat: `${chat.scope}:${chat.scopeId}`, writer: person.id, says: sayingOf(own) });
  }

  function takeBack({ id, thread }: Person): void {
    const own = thread?.get().rows.filter(({ message }) => message.sender === id && !("phase" in message)) ?? [];
    const message = own.length > 0 ? pick(own).message : undefined;
    if (message) thread?.actions.removeMessages("delete", [message]);
  }

  /** Whatever hasn't left for the server yet can still be called back. */
  function cancel({ thread, unsent }: Person): void {
    const waiting = unsent().filter(({ phase }) => phase !== "sent");
    const message = waiting.length > 0 ? pick(waiting) : undefined;
    if (!message || !thread) return;
    thread.bubble.cancel(message);
    if (!unsent().some(({ clientId }) => clientId === message.clientId)) written.delete(message.clientId);
  }

  /** Now and then so much at once that the newest page doesn't reach back to what a phone holds. */
  function flood(): void {
    const [scope, scopeId] = GROUP;
    for (let left = random() < 0.5 ? 5 : 105; left > 0; left--) {
      const call = { as: "layla", path: "/messages", body: { scope, scopeId, text: pick(SAYINGS) } };
      town.server.control({ call });
    }
  }

  return {
    writes: [30, write],
    "takes a message back": [4, takeBack],
    "cancels what is on its way": [4, cancel],
    "turns the clock": [2, ({ phone }) => phone.turnClock((random() - 0.6) * DAY)],
    "opens a chat": [10, (person) => void open(person)],
    "closes the chat": [6, (person) => person.closeChat()],
    "reloads the page": [8, (person) => person.reload()],
    "finds or loses the network": [8, ({ phone }) => phone.changeWeather({ online: random() < 0.5 })],
    "turns the phone on or off": [5, ({ phone }) => phone.show(random() < 0.6)],
    "looks at the phone": [15, ({ phone }) => phone.show(true)],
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
