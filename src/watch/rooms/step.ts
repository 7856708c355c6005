import type { Device } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { createReturns } from "./returns";
import type { FilmElement, RoomPlayback, RunningFilm } from "./room";
import { roomPosition } from "./view";

/** What may lie between a film and its room, in seconds. */
export const DRIFT = 1.5;
/** An own seek arrives so near to where it was sent. */
const SEEK_SLACK = 0.5;
/** Further ahead than this no seek is aimed. */
const LONGEST_SEEK = 6;

interface Options {
  device: Pick<Device, "clock" | "page" | "events">;
  /** a clock that nobody turns, in ms */
  monotonic(): number;
  /** Where the room stands, as far as this phone knows or has said; nothing while the film follows nobody. */
  playback(): RoomPlayback | undefined;
  /** Nothing that was said here is still on its way. */
  isSettled(): boolean;
  /** What a person does to the film moves the whole room. */
  canControl(): boolean;
  /** At most one other watches, who waits for whoever is called. */
  isPair(): boolean;
  /** Paused on this phone alone, until somebody presses play. */
  isAway(): boolean;
  setAway(isAway: boolean): void;
  /** Fails when the room couldn't be told. */
  onChange(state: RoomPlayback["state"], position: number): Promise<void>;
  /** The person is back, and the film wants to go on where the room is by now. */
  onReturn(): void;
}

export interface Step {
  /** From the screen's first moment to its last. */
  start(): Undo;
  /** Another service's player follows its room by itself. */
  follow(film: FilmElement | RunningFilm | null): void;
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
  const { device, monotonic, playback, isSettled, canControl, isPair, isAway, setAway, onChange, onReturn } = options;
  const { page, events } = device;
  const returns = createReturns(device);
  let running: FilmElement | RunningFilm | null = null;
  let film: FilmElement | null = null;
  let stopHearing: Undo = () => {};
  /** Paused because nobody sees it: it goes on when the person is back. */
  let isResting = false;
  /** the last pause that somebody here wanted, until they play it again */
  let silence: object | undefined;
  /** as it was last told to be, or has told itself; where it differs, an event is on its way */
  let wasPaused = true;
  /** It has told that it goes elsewhere, and not yet that it is there. */
  let isSought = false;
  /** The system lets it go on, and what had ended begins anew. */
  let isSoughtByItself = false;
  let aim: { to: number; since: number; sequence: number } | undefined;
  /** what a seek takes by now, in seconds: the room goes on meanwhile */
  let seekTakes = 0;

  /** Where a server gives only the whole file, a browser would go back to its start. */
  const canBeAt = ({ duration, seekable }: FilmElement, at: number) =>
    Number.isFinite(duration) && seekable.length > 0 && at <= seekable.end(seekable.length - 1);

  const isOwnSeek = (one: FilmElement) => aim !== undefined && Math.abs(one.currentTime - aim.to) < SEEK_SLACK;

  /** It was sent elsewhere, and hasn't told yet that it is there. */
  const isOnItsWay = (one: FilmElement) => one.seeking || isSought;

  function moveTo(one: FilmElement, at: number, room: RoomPlayback): void {
    // The next seek would pass for a person's.
    if (isOnItsWay(one) || Math.abs(one.currentTime - at) <= DRIFT) return;
    const to = Math.min(one.duration, room.state === "playing" ? at + seekTakes : at);
    if (!canBeAt(one, to)) return;
    aim = { to, since: monotonic(), sequence: room.sequence };
    one.currentTime = to;
  }

  function keepUp(): void {
    const room = playback();
    // Before its length is known, a film can't be moved.
    if (!film || !room || isAway() || !isSettled() || Number.isNaN(film.duration)) return;
    // What somebody has just done to it comes first.
    if (film.paused !== wasPaused || (isOnItsWay(film) && !isOwnSeek(film))) return;
    const at = Math.min(roomPosition(room, monotonic()), film.duration);
    if (room.state === "paused") {
      film.pause();
      moveTo(film, at, room);
    } else {
      moveTo(film, at, room);
      // To play what has ended would begin anew.
      if (at < film.duration && !film.ended)
        film.play().catch(() => {
          // A browser may want a touch first: the play button is there.
        });
    }
    wasPaused = film.paused;
  }

  function comeBack(): void {
    silence = undefined;
    setAway(false);
    isResting = false;
  }

  /** A film that lags behind, or has yet to find its place, takes nobody along. */
  function placeOf(one: RunningFilm, room: RoomPlayback): number {
    const at = roomPosition(room, monotonic());
    return Math.abs(one.currentTime - at) <= DRIFT ? one.currentTime : at;
  }

  const hearers: Record<string, (one: FilmElement) => void> = {
    loadedmetadata: keepUp,
    // It is loaded anew.
    emptied() {
      wasPaused = true;
      isSought = false;
      aim = undefined;
    },
    play(one) {
      wasPaused = false;
      silence = undefined;
      if (one.paused) {
        // Whoever plays it at its very end is back, though it is over at once.
        if (one.ended) setAway(false);
        return;
      }
      const room = playback();
      if (returns.isReturning() && room && (isAway() || room.state === "paused")) {
        one.pause();
        wasPaused = true;
        return;
      }
      setAway(false);
      if (room?.state === "paused" && canControl()) void onChange("playing", placeOf(one, room)).catch(keepUp);
      else keepUp();
    },
    pause(one) {
      wasPaused = true;
      const room = playback();
      if (!one.paused || one.ended || room?.state !== "playing" || isAway()) return;
      // It was over, and somebody went back in that very moment.
      if (one.seeking && roomPosition(room, monotonic()) >= one.duration - DRIFT) return;
      // It is back already, and goes on with the next answer.
      if (returns.isReturning()) return;
      isResting = !page.visible();
      if (isResting || !canControl()) setAway(true);
      else {
        const mine = {};
        silence = mine;
        onChange("paused", placeOf(one, room)).catch(() => {
          // Whoever wants silence has it.
          if (silence === mine && one === film && one.paused) setAway(true);
        });
      }
    },
    seeking() {
      isSought = true;
      isSoughtByItself = returns.isReturning();
    },
    seeked(one) {
      isSought = one.seeking;
      const room = playback();
      // Another seek has begun already.
      if (one.seeking || !room) return;
      const mine = isOwnSeek(one) ? aim : undefined;
      aim = undefined;
      if (mine) {
        seekTakes = Math.min(LONGEST_SEEK, (seekTakes + (monotonic() - mine.since) / 1_000) / 2);
        if (room.sequence !== mine.sequence) keepUp();
        return;
      }
      const at = roomPosition(room, monotonic());
      const isWish = canControl() && canBeAt(one, Math.min(at, one.duration)) && !isSoughtByItself;
      if (!isWish || (isAway() && room.state === "playing")) keepUp();
      else if (Math.abs(one.currentTime - at) > DRIFT) void onChange(room.state, one.currentTime).catch(keepUp);
    },
  };

  function hearOf(one: FilmElement): void {
    wasPaused = one.paused;
    isSought = false;
    // Where it is on its way to already, it was sent before.
    if (one.seeking) aim = { to: one.currentTime, since: monotonic(), sequence: -1 };
    stopHearing = undoAll(
      Object.entries(hearers).map(([name, run]) => {
        const hear = () => run(one);
        one.addEventListener(name, hear);
        return () => one.removeEventListener(name, hear);
      }),
    );
    keepUp();
  }

  return {
    keepUp,
    comeBack,
    start() {
      return undoAll([
        returns.start(),
        events.listen("audio-playing", (medium) => {
          if (!running) return;
          const room = playback();
          if (medium === running) {
            if (!film) setAway(false);
          } else if (room?.state === "playing") {
            const place = placeOf(running, room);
            const isNews = !isAway();
            setAway(true);
            isResting = false;
            // A call or a recording takes a while.
            if (medium === null && isNews && isPair() && canControl())
              onChange("paused", place).catch(() => {
                // The film is silent here all the same.
              });
          }
        }),
        page.onVisibility((isVisible) => {
          if (!isVisible || !isResting) return;
          comeBack();
          onReturn();
        }),
      ]);
    },
    follow(next) {
      stopHearing();
      running = next;
      film = next && "play" in next ? next : null;
      aim = undefined;
      if (film) hearOf(film);
    },
  };
}
