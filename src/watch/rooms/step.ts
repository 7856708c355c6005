import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { undoAll } from "../../core/events";
import type { FilmElement, RoomPlayback } from "./room";
import { roomPosition } from "./view";

/** What may lie between a film and its room, in seconds. */
export const DRIFT = 1.5;
/** A pause comes so soon after the other sound that caused it. */
const HUSHED_MS = 1_000;
/** An own seek arrives so near to where it was sent. */
const SEEK_SLACK = 0.5;
/** Further ahead than this no seek is aimed. */
const LONGEST_SEEK = 6;

interface Options {
  device: Pick<Device, "clock" | "page" | "events">;
  /** Where the room stands, as far as this phone knows or has said; nothing while the film follows nobody. */
  playback(): RoomPlayback | undefined;
  /** Nothing that was said here is still on its way. */
  isSettled(): boolean;
  /** What a person does to the film moves the whole room. */
  canControl(): boolean;
  /** The film was put on here, and begins by itself. */
  isOpening(): boolean;
  onBegin(): void;
  onChange(state: RoomPlayback["state"], position: number): void;
}

export interface Step {
  follow(element: FilmElement | null): void;
  /** Brings the film to where its room is. */
  keepUp(): void;
  /** Where it was paused alone, the person wants it to run again. */
  comeBack(): void;
}

/**
 * Keeps a film in step with its room, and tells what a person does to it. What the phone does by itself stays on the
 * phone: it pauses for a call, for another sound, behind another app and at the end.
 */
export function createStep(options: Options): Step {
  const { device, playback, isSettled, canControl, isOpening, onBegin, onChange } = options;
  const { clock, page, events } = device;
  let element: FilmElement | null = null;
  let stop: Undo = () => {};
  /** Paused here alone, until somebody presses play. */
  let isAway = false;
  let hushedAt = Number.NEGATIVE_INFINITY;
  /** so many events are still to come of what was done here */
  let own = { play: 0, pause: 0 };
  let seek: { to: number; since: number } | undefined;
  /** what the last seek took, in seconds: the room goes on meanwhile */
  let seekTakes = 0;

  function moveTo(film: FilmElement, at: number): void {
    if (seek || Math.abs(film.currentTime - at) <= DRIFT) return;
    const ahead = playback()?.state === "playing" ? seekTakes : 0;
    const to = Math.min(film.duration, at + ahead);
    seek = { to, since: clock.now() };
    film.currentTime = to;
  }
  function pause(film: FilmElement): void {
    if (film.paused) return;
    own.pause++;
    film.pause();
  }
  function play(film: FilmElement): void {
    if (!film.paused) return;
    own.play++;
    film.play().catch((error: Error) => {
      // A browser wants a touch first: the play button is there, and no event comes of it.
      if (error.name === "NotAllowedError") own.play = 0;
    });
  }

  function keepUp(): void {
    const room = playback();
    // Before its length is known, a film can't be moved.
    if (!element || !room || !isSettled() || !(element.duration > 0) || element.duration === Infinity) return;
    const at = Math.min(roomPosition(room, clock.now()), element.duration);
    if (room.state === "paused") {
      if (isOpening()) return;
      pause(element);
      moveTo(element, at);
    } else if (!isAway) {
      moveTo(element, at);
      // To play what has ended would begin anew.
      if (at < element.duration && !element.ended) play(element);
    }
  }

  const isHushed = () => !page.visible() || Math.abs(clock.now() - hushedAt) < HUSHED_MS;

  const hearers: Record<string, (film: FilmElement) => void> = {
    loadedmetadata: keepUp,
    play(film) {
      if (own.play > 0) own.play--;
      else {
        const room = playback();
        if (film.paused || !room) return;
        isAway = false;
        onBegin();
        // After its end it begins anew, for everybody.
        const isOver = roomPosition(room, clock.now()) >= film.duration;
        if ((room.state === "paused" || isOver) && canControl()) onChange("playing", film.currentTime);
        else keepUp();
      }
    },
    pause(film) {
      if (own.pause > 0) own.pause--;
      else {
        if (!film.paused || film.ended || playback()?.state !== "playing") return;
        if (isHushed() || !canControl()) isAway = true;
        else onChange("paused", film.currentTime);
      }
    },
    seeked(film) {
      const mine = seek;
      seek = undefined;
      if (mine && Math.abs(film.currentTime - mine.to) < SEEK_SLACK) {
        seekTakes = Math.min(LONGEST_SEEK, Math.max(0, clock.now() - mine.since) / 1_000);
        return;
      }
      const room = playback();
      if (!room || Math.abs(film.currentTime - roomPosition(room, clock.now())) <= DRIFT) return;
      if (canControl()) onChange(room.state, film.currentTime);
      else keepUp();
    },
  };

  return {
    keepUp,
    comeBack() {
      isAway = false;
    },
    follow(next) {
      stop();
      stop = () => {};
      element = next;
      own = { play: 0, pause: 0 };
      seek = undefined;
      if (!next) return;
      const undos = Object.entries(hearers).map(([name, run]) => {
        const hear = () => run(next);
        next.addEventListener(name, hear);
        return () => next.removeEventListener(name, hear);
      });
      const stopHearing = events.listen("audio-playing", (medium) => {
        if ((medium as unknown) !== next) hushedAt = clock.now();
      });
      stop = undoAll([...undos, stopHearing]);
      keepUp();
    },
  };
}
