/*
 * Simulates a phone: the app in front, the focused field, the scroll offset and a Memory for each
 * app. show builds the visible page afresh by asking the front app to draw, then cuts a window of
 * rows out of its parts and places them. Input goes the other way: press, write, back, scroll and
 * open change a Memory or the store, and end by setting a new state object, so that a change
 * inside a Memory also reaches the store.
 */
import { createStore, type Readable } from "../../src/core/store";
import { APPS, type AppPage, type Memory, type Part } from "./apps";

export const OWN_APP = "com.zorva.app";
export const HOME = "home";

/**
 * Row 0 covers 0.15 to 0.218 and row 1 starts at 0.23, so a touch at 0.22 falls in the gap and
 * hits nothing.
 */
const FIRST_TOP = 0.15;
const ROW = 0.08;
const GAP = 0.012;
const ROWS = 9;
const HALF_A_SCREEN = 5;

/** A part as it lies on the screen; fractions of its height. */
export interface PlacedPart extends Part {
  top: number;
  height: number;
  /** what is typed there */
  value: string;
  hasFocus: boolean;
}

export interface Shown extends Omit<AppPage, "parts"> {
  /** the app in front */
  pkg: string;
  /** changes with the page */
  place: string;
  parts: PlacedPart[];
}

export type Handset = ReturnType<typeof createHandset>;

/** A small phone: a few plain apps beside our own, and whoever touches them. It needs no page, and draws nothing. */
export function createHandset() {
  const memories = new Map<string, Memory>();
  const start = { front: OWN_APP, focus: "", scrolled: 0 };
  /** A new object with each change. */
  const state = createStore(start);
  // Without arguments it still sets a new object; write relies on this, as its change lies in a
  // Memory and not in this state.
  const move = (next: Partial<typeof start> = {}) => state.set((now) => ({ ...now, ...next }));

  // Stores the memory it creates, so that callers can change the returned object and later draws
  // see it.
  function memoryOf(pkg: string): Memory {
    const memory = memories.get(pkg) ?? { at: "", typed: {}, done: [] };
    memories.set(pkg, memory);
    return memory;
  }

  function draw(): AppPage {
    const { front } = state.get();
    if (front === OWN_APP) return { title: "زورفا", parts: [] };
    // HOME is no app's package, so nothing is found and the icons are drawn.
    const app = APPS.find(({ pkg }) => pkg === front);
    if (app) return app.draw(memoryOf(front));
    const icons = [{ pkg: OWN_APP, label: "زورفا" }, ...APPS];
    return {
      title: "الشاشة الرئيسية",
      parts: icons.map(({ pkg, label }) => ({ is: "button", text: label, press: () => open(pkg) })),
    };
  }

  function show(): Shown {
    const { front: pkg, focus, scrolled } = state.get();
    const { parts, ...page } = draw();
    const { at, typed } = memoryOf(pkg);
    return {
      ...page,
      pkg,
      place: `${pkg}/${at}`,
      parts: parts.slice(scrolled, scrolled + ROWS).map((part, row) => ({
        ...part,
        top: FIRST_TOP + row * ROW,
        height: ROW - GAP,
        value: typed[part.text] ?? "",
        hasFocus: focus === part.text,
      })),
    };
  }

  // Without at, the app reopens on the page where it was left; an empty at leads to its first
  // page. The memory changes before move, so that whoever hears of the move already sees the right
  // page.
  const open = (pkg: string, at?: string) => {
    if (at !== undefined) memoryOf(pkg).at = at;
    move({ ...start, front: pkg });
  };

  // Searches the visible rows alone: a field that is scrolled away doesn't count as focused.
  const focused = () => show().parts.find(({ is, hasFocus }) => hasFocus && (is === "field" || is === "password"));

  function write(name: string, value: string): void {
    memoryOf(state.get().front).typed[name] = value;
    move();
  }

  return {
    subscribe: state.subscribe as Readable<unknown>["subscribe"],
    show,
    focused,
    write,
    open,
    has: (pkg: string) => pkg === OWN_APP || APPS.some((app) => app.pkg === pkg),
    press({ is, text, press }: Part): void {
      if (is === "field" || is === "password") {
        move({ focus: text });
        return;
      }
      // Read before the handler runs, because the handler may change the page. Focus and scroll
      // are dropped when the place differs afterwards.
      const { place } = show();
      press?.();
      move(show().place === place ? {} : { focus: "", scrolled: 0 });
    },
    /** Whatever lies at this height. */
    partAt: (y: number) => show().parts.find(({ top, height }) => y >= top && y <= top + height),
    back(): void {
      const { front } = state.get();
      const memory = memoryOf(front);
      // Drops the last step of the path: "خبز/pay" becomes "خبز", and a single step becomes empty,
      // the first page.
      const [, ...before] = memory.at.split("/").reverse();
      if (memory.at) open(front, before.reverse().join("/"));
      else open(HOME);
    },
    scroll(isDown: boolean): void {
      const { scrolled } = state.get();
      // With 12 parts last is 3, so scrolling down from 0 stops at 3 instead of 5.
      const last = Math.max(0, draw().parts.length - ROWS);
      move({ scrolled: Math.min(last, Math.max(0, scrolled + (isDown ? HALF_A_SCREEN : -HALF_A_SCREEN))) });
    },
  };
}
