import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createOnePage } from "../../core/onePage";
import { OUTBOX_KEY, type Outbox } from "./outbox";
import { chatKeyOf } from "./pending";
import type { SendQueue } from "./queue";

interface WaitingDeps {
  device: Pick<Device, "clock" | "events" | "network" | "page">;
  outbox: Outbox;
  queue: SendQueue;
}

/** so long until what didn't go now is looked at again */
const AGAIN_MS = 20_000;

/**
 * Sends what waits, whether its chat is open or not, for as long as its writer is signed in: at once, when the phone
 * finds a network, and when the server answers anything after a message had failed. In a tunnel the phone often doesn't
 * know that it has no network. Where one may not write any more, the server says why, and the message stays with that.
 */
export function createWaiting({ device, outbox, queue }: WaitingDeps) {
  return (account: string): Undo => {
    /**
     * What a page of this browser has written is left to it, and to one of the others once it is closed or its chat opens
     * there.
     */
    const pages = new Map<string, ReturnType<typeof createOnePage>>();
    let isDue = true;
    let isRunning = false;
    let isOver = false;
    let cancelAgain: Undo | undefined;
    const lookAgain = () => {
      cancelAgain ??= device.clock.after(AGAIN_MS, () => {
        cancelAgain = undefined;
        isDue = true;
      });
    };

    function isOurs(name: string): Promise<boolean> {
      const page = pages.get(name) ?? createOnePage(device, `${OUTBOX_KEY} ${name}`, () => {});
      pages.set(name, page);
      return page.resume();
    }

    async function sendAll(): Promise<void> {
      const wasDue = isDue;
      isDue = false;
      const kept = wasDue ? await outbox.chatsOf(account) : [];
      const names = [...new Set([outbox.page, ...kept.map(({ page }) => page)])];
      const ours = new Set<string>();
      for (const name of names) if (!isOver && (await isOurs(name))) ours.add(name);
      // The other page may be closed later.
      if (ours.size < names.length) lookAgain();
      const own = kept.filter(({ page }) => ours.has(page));
      const chats = new Map([...own, ...queue.stuck()].map((chat) => [chatKeyOf(chat), chat]));
      if (!isOver) for (const chat of chats.values()) void queue.restoreOutbox(chat, account);
    }

    async function look(): Promise<void> {
      if (isRunning || !(isDue || queue.stuck().length > 0)) return;
      isRunning = true;
      await sendAll();
      isRunning = false;
    }

    const lookAnew = () => {
      isDue = true;
      void look();
    };
    lookAnew();
    const stop = undoAll([
      device.network.onOnline(() => {
        queue.wake();
        lookAnew();
      }),
      // The other page may be closed by now.
      device.page.onVisibility((isVisible) => isVisible && lookAnew()),
      device.events.listen("server-answered", () => void look()),
    ]);
    return () => {
      isOver = true;
      stop();
      cancelAgain?.();
      for (const page of pages.values()) page.leave();
    };
  };
}
