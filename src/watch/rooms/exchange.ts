import { clampNumber } from "../../core/clampNumber";
import { type Device, withinTime } from "../../core/device";
import type { Api } from "../../core/server/server";
import type { WatchRoom } from "./room";

/** What takes longer is no help to a film that runs. */
const WORD_MS = 8_000;

interface Options {
  clock: Device["clock"];
  /** a clock that nobody turns, in ms */
  monotonic(): number;
  api: Api;
}

export type Exchange = ReturnType<typeof createExchange>;

/** What this phone tells its room, and hears from it. */
export function createExchange({ clock, monotonic, api }: Options) {
  let line: Promise<unknown> = Promise.resolve();
  let unsaid = 0;
  let asked = 0;
  let heard = 0;
  /** Up to which question the answers know nothing of what was last said here. */
  let outdated = 0;
  /** so many ms this phone's clock is ahead of the server's */
  let ahead: number | undefined;

  const call = <Answer>(path: string, body?: object) =>
    withinTime(clock, WORD_MS, (signal) => api<Answer>(path, body, { signal }));

  async function ask(id: string): Promise<WatchRoom> {
    const askedAt = monotonic();
    const { room } = await call<{ room: WatchRoom }>(`/watch?id=${id}`);
    // The answer was written somewhere between its question and its arrival.
    const [from, to] = [askedAt - room.serverTime, monotonic() - room.serverTime];
    ahead = clampNumber(ahead ?? (from + to) / 2, from, to);
    return { ...room, playback: { ...room.playback, updatedAt: room.playback.updatedAt + ahead } };
  }

  return {
    /** Nothing that was said here is still on its way. */
    isSettled: () => unsaid === 0,
    /** One phone's words go one after the other. */
    say<Answer>(word: () => Promise<Answer>): Promise<Answer> {
      unsaid++;
      const said = line.then(word).finally(() => {
        unsaid--;
        outdated = asked;
      });
      line = said.catch(() => {
        // Whoever said it hears of it.
      });
      return said;
    },
    post: <Answer = void>(action: string, fields: object) => call<Answer>("/watch", { action, ...fields }),
    ask,
    /** The room as it is; nothing where this phone knows better, or has heard a later answer. */
    async hear(id: string): Promise<WatchRoom | undefined> {
      const number = ++asked;
      const isNews = () => number > heard && number > outdated && unsaid === 0;
      try {
        const room = await ask(id);
        if (!isNews()) return undefined;
        heard = number;
        return room;
      } catch (error) {
        if (isNews() && number === asked) throw error;
        return undefined;
      }
    },
    /** What is still asked is no answer any more. */
    forget(): void {
      outdated = asked;
    },
  };
}
