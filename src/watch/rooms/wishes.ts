import { isNetworkFailure } from "../../core/server/answer";
import type { Exchange } from "./exchange";
import type { RoomMedia, RoomPlayback } from "./room";
import { playbackGap, roomPosition, SAME } from "./view";

/** A wish that is older when it turns out to be lost is of no use any more. */
const WISH_MS = 10_000;

interface Options {
  exchange: Exchange;
  /** a clock that nobody turns, in ms */
  monotonic(): number;
  room(): { roomId: string; playback: RoomPlayback };
  /** Whether the room still plays what is on here. */
  isOn(media: RoomMedia): boolean;
  /** The room has it. */
  onGranted(wish: RoomPlayback): void;
}

export type Wishes = ReturnType<typeof createWishes>;

/** What somebody here does to the film, until the room has it. */
export function createWishes({ exchange, monotonic, room, isOn, onGranted }: Options) {
  let wish: RoomPlayback | undefined;
  let telling: Promise<void> | undefined;

  async function tell(mine: RoomPlayback): Promise<void> {
    const { roomId: id, playback: before } = room();
    const post = () => exchange.post("playback", { id, state: mine.state, position: roomPosition(mine, monotonic()) });
    try {
      await post();
    } catch (error) {
      if (!isNetworkFailure(error)) throw error;
      const { playback, media } = await exchange.ask(id);
      if (!media || !isOn(media)) throw error;
      const now = monotonic();
      const gap = playbackGap(playback, before, now);
      // Only the answer was lost.
      if (playbackGap(playback, mine, now) < gap) return;
      // Whoever has moved the room meanwhile was later.
      if (gap > SAME || wish !== mine || now - mine.updatedAt > WISH_MS) throw error;
      await post();
    }
  }

  return {
    get: () => wish,
    /** Something else is on. */
    forget(): void {
      wish = undefined;
    },
    /** Only the last wish counts: whoever drags along a film's line has many. */
    want(next: RoomPlayback): Promise<void> {
      wish = next;
      telling ??= exchange.say(async () => {
        telling = undefined;
        const mine = wish;
        if (!mine) return;
        try {
          await tell(mine);
          if (wish === mine) onGranted(mine);
        } finally {
          if (wish === mine) wish = undefined;
        }
      });
      return telling;
    },
  };
}
