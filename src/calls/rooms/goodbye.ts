import { type Device, withinTime } from "../../core/device";
import { pause } from "../../core/pause";
import { isGone } from "../../core/server/answer";
import type { Api } from "../../core/server/server";
import { rememberLeft } from "./here";

const ANSWER_MS = 5_000;
const AGAIN_MS = 2_000;
const TRIES = 4;

/** Tells the server that the person has left a room. What it hasn't heard when the page ends, the next one says. */
export function createGoodbye({ clock, storage }: Pick<Device, "clock" | "storage">, api: Api) {
  const left = rememberLeft({ storage });
  let running: { room: string; isOver: Promise<void> } | undefined;

  /** False when it may help to say it again. */
  const tell = (room: string): Promise<boolean> =>
    withinTime(clock, ANSWER_MS, (signal) =>
      // It is carried out even while the page goes away.
      api("/rooms", { action: "leave", id: room }, { signal, keepalive: true }),
    ).then(() => true, isGone);

  async function insist(room: string): Promise<void> {
    for (let tries = 0; tries < TRIES && left.get() === room; tries++) {
      if (await tell(room)) return left.forget(room);
      await pause(clock, AGAIN_MS);
    }
  }

  return {
    tell,
    isOwed: (room: string) => left.get() === room,
    isRunning: () => running !== undefined,
    async say(room: string): Promise<void> {
      left.set(room);
      const mine = { room, isOver: insist(room) };
      running = mine;
      await mine.isOver;
      if (running === mine) running = undefined;
    },
    /** The person is in a room again, which counts as a goodbye to any other. */
    forget: () => left.set(""),
    /** The person wants back in: one that is still on its way would take them out again. */
    async takeBack(room: string): Promise<void> {
      left.forget(room);
      if (running?.room === room) await running.isOver;
    },
  };
}
