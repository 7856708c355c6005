import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createOnePage } from "../../core/onePage";
import type { createMayWrite } from "./mayWrite";
import type { Outbox } from "./outbox";
import { type ChatKey, chatKeyOf } from "./pending";
import type { SendQueue } from "./queue";

interface WaitingDeps {
  device: Pick<Device, "events" | "network" | "page">;
  outbox: Outbox;
  queue: SendQueue;
  mayWrite: ReturnType<typeof createMayWrite>;
}

/**
 * Sends what waits, whether its chat is open or not, for as long as its writer is signed in: at once, when the phone
 * finds a network, and when the server answers anything after a message had failed. In a tunnel the phone often doesn't
 * know that it has no network. Nothing is tried blindly: what is on its way can't be taken back.
 */
export function createWaiting({ device, outbox, queue, mayWrite }: WaitingDeps) {
  return (account: string): Undo => {
    // What another page of this browser has written is sent by one of them alone: a film weighs a lot.
    const onePage = createOnePage(device, "zorva2.outbox", () => {});
    /** where one may only read */
    let closed = new Set<string>();
    let isDue = true;
    let isRunning = false;
    let isOver = false;

    async function send(chat: ChatKey): Promise<void> {
      const may = queue.mayWriteIn(chat) ?? (await mayWrite(chat, account));
      if (isOver) return;
      if (may) void queue.open(chat, account);
      else if (may === undefined) isDue = true;
      else closed.add(chatKeyOf(chat));
    }

    async function sendAll(): Promise<void> {
      const kept = isDue && (await onePage.resume()) ? await outbox.chatsOf(account) : [];
      isDue = false;
      const chats = new Map([...kept, ...queue.stuck()].map((chat) => [chatKeyOf(chat), chat]));
      if (!isOver) await Promise.all([...chats.values()].map(send));
    }

    async function look(): Promise<void> {
      const isStuck = () => queue.stuck().some((chat) => !closed.has(chatKeyOf(chat)));
      if (isRunning || !(isDue || isStuck())) return;
      isRunning = true;
      await sendAll();
      isRunning = false;
    }

    const lookAnew = () => {
      isDue = true;
      closed = new Set();
      void look();
    };
    lookAnew();
    const stop = undoAll([
      device.network.onOnline(lookAnew),
      // The other page may be closed by now.
      device.page.onVisibility((isVisible) => isVisible && lookAnew()),
      device.events.listen("server-answered", () => void look()),
    ]);
    return () => {
      isOver = true;
      stop();
      onePage.leave();
    };
  };
}
