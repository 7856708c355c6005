import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { everyVisible } from "../../core/everyVisible";
import { createReturns } from "../rooms/returns";
import type { RoomPlayback, RunningFilm, WatchRoomView } from "../rooms/room";
import { estimateRoomPosition } from "../rooms/view";

interface Options {
  device: Pick<Device, "clock" | "page" | "events">;
  /** stands for this player among those that are heard one at a time */
  running: RunningFilm;
  /** a clock that nobody turns, in ms */
  monotonic(): number;
  /** how often it is looked whether the player has left the room's second */
  checkEveryMs: number;
  canCommand(): boolean;
  /** Takes the player to where the room stands. */
  apply(state: RoomPlayback["state"], position: number): void;
  hasDrifted(position: number): boolean;
  seek(position: number): void;
  pause(): void;
}

/** What the player tells so soon after another sound was on its way before. */
const LATE_MS = 300;

export type Follower = ReturnType<typeof createFollower>;

/** Keeps another service's player with its room. Where nobody saw it, it goes on when the person is back. */
export function createFollower(options: Options) {
  const { device, running, monotonic, checkEveryMs, canCommand, apply, hasDrifted, seek, pause } = options;
  const { events, page } = device;
  const returns = createReturns(device);
  let room: WatchRoomView = {};
  let applied = -1;
  let isPlaying = false;
  let isResting = false;
  let hushedAt = Number.NEGATIVE_INFINITY;

  const position = () => estimateRoomPosition(room, monotonic());
  const isRoomPlaying = () => room.playback?.state === "playing";

  function obey(): void {
    const { playback } = room;
    if (!playback || room.isAway || !canCommand() || playback.sequence === applied) return;
    applied = playback.sequence;
    apply(playback.state, position());
  }

  /** The person is back. */
  function goOn(): void {
    if (!isResting) return;
    isResting = false;
    applied = -1;
    obey();
  }

  return {
    obey,
    isPlaying: () => isPlaying,
    isRoomPlaying,
    /** A new player, which knows nothing yet. */
    start(): Undo {
      applied = -1;
      isPlaying = false;
      return undoAll([
        returns.start(),
        everyVisible(
          device,
          () => {
            if (isPlaying && isRoomPlaying() && canCommand() && hasDrifted(position())) seek(position());
          },
          checkEveryMs,
        ),
        events.listen("audio-playing", (playing) => {
          if (playing === running) return;
          isResting = false;
          hushedAt = monotonic();
          if (canCommand()) pause();
        }),
        page.onVisibility((isVisible) => {
          if (isVisible) goOn();
        }),
      ]);
    },
    follow(next: WatchRoomView): void {
      // What it did alone is over.
      if (!room.playback) applied = -1;
      room = next;
      obey();
    },
    /** The player tells what it does. */
    hear(nowPlaying: boolean): void {
      const wasPlaying = isPlaying;
      isPlaying = nowPlaying;
      if (!nowPlaying) {
        const isUnseen = !page.visible() || returns.isReturning();
        isResting ||= wasPlaying && !room.isAway && isRoomPlaying() && isUnseen;
        // It may tell so only after the person is back.
        if (page.visible()) goOn();
      } else if ((room.isAway && returns.isReturning()) || monotonic() - hushedAt < LATE_MS) pause();
      else {
        isResting = false;
        const state = room.playback?.state;
        if (state !== "paused" || room.isAway) events.emit("audio-playing", running);
        if (state && !wasPlaying && hasDrifted(position())) seek(position());
        if (state === "paused") pause();
      }
    },
  };
}
