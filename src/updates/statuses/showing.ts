import type { Device } from "../../core/device";
import type { Undo } from "../../core/events";
import { createStore, type Readable } from "../../core/store";
import { STATUS_TEXT_MS, type StatusItem } from "./status";

export interface ShowingView {
  /** which of the statuses is on screen */
  place: number;
  /** how far its bar had come when it last set off, 0 to 1 */
  from: number;
  /** how long it goes on from there; unknown until its picture or film is here */
  ms: number | undefined;
  isHeld: boolean;
}

type Hold = "finger" | "layer" | "page";

/** A press that is shorter is a tap. */
const HOLD_MS = 400;

interface Options {
  items: readonly StatusItem[];
  /** the place of the first one */
  first: number;
  onShow(item: StatusItem): void;
  onEnd(): void;
}

/** Shows one person's statuses, each for its time. The time stands still while a finger rests on the screen. */
export function createShowing({ clock, page }: Pick<Device, "clock" | "page">, options: Options) {
  const { items, first, onShow, onEnd } = options;
  const view = createStore<ShowingView>({ place: first, from: 0, ms: undefined, isHeld: false });
  const holds = new Set<Hold>();
  let whole = 0;
  let setOffAt = 0;
  let pressedAt = 0;
  let stopTimer: Undo = () => {};

  const current = () => items[view.get().place];

  function run(part: Partial<ShowingView>): void {
    stopTimer();
    view.set((now) => ({ ...now, ...part, isHeld: holds.size > 0 }));
    const { ms, isHeld } = view.get();
    setOffAt = clock.now();
    if (ms !== undefined && !isHeld) stopTimer = clock.after(ms, () => step(1));
  }

  function show(place: number): void {
    const item = items[place];
    if (!item) return;
    run({ place, from: 0, ms: undefined });
    onShow(item);
    if (item.kind === "text") ready(item, STATUS_TEXT_MS);
  }

  function step(by: 1 | -1): void {
    const next = view.get().place + by;
    if (next < items.length) show(next);
    else {
      stopTimer();
      onEnd();
    }
  }

  /** Its picture or film is here; a film tells so again after each rest. */
  function ready(item: StatusItem, ms: number): void {
    if (item !== current() || view.get().ms !== undefined) return;
    whole = ms;
    run({ ms });
  }

  let reached = 0;
  function hold(why: Hold): void {
    const { from, ms } = view.get();
    if (holds.size === 0) reached = ms ? from + (1 - from) * Math.min(1, (clock.now() - setOffAt) / ms) : from;
    holds.add(why);
    stopTimer();
    view.set((now) => ({ ...now, isHeld: true }));
  }

  function letGo(why: Hold): void {
    if (!holds.delete(why) || holds.size > 0) return;
    const { ms } = view.get();
    // Who held a picture wants to see it: it gets its whole time anew. A film goes on from where it stood.
    const left = current()?.kind === "video" ? whole * (1 - reached) : whole;
    run({ from: reached, ms: ms === undefined ? undefined : left });
  }

  return {
    ...(view as Readable<ShowingView>),
    ready,
    hold,
    letGo,
    step,

    /** A film has come to its end. */
    ended(item: StatusItem): void {
      if (item === current()) step(1);
    },

    /** `at`: when the finger itself did it, which a busy page hears later. */
    press(at: number): void {
      pressedAt = at;
      hold("finger");
    },
    /** After the press: only a short one was meant as a step. */
    tap(by: 1 | -1, at: number): void {
      if (at - pressedAt < HOLD_MS) step(by);
    },

    start(): Undo {
      // Nobody sees what passes behind another app.
      const stop = page.onVisibility((isVisible) => (isVisible ? letGo("page") : hold("page")));
      show(first);
      return () => {
        stop();
        stopTimer();
      };
    },
  };
}
