import type { WatchMediaItem } from "../items/item";
import { nextQueueIndex, previousQueueIndex, type QueueMode } from "../items/queue";
import type { WatchLibraryEntry } from "../library/entry";

// What is on, what follows it and which page shows, as one value. Everything that changes it is an event.

export type WatchPage = "home" | "player" | "history" | "favorites" | "lists" | "list" | "settings" | "sources";
type PlayerTab = "details" | "room";

export interface WatchState {
  page: WatchPage;
  playerTab: PlayerTab;
  /** the list that the page "list" shows */
  listId: string;
  current: WatchMediaItem | undefined;
  /** what the player steps through; with `entries` it holds the current item alone */
  queue: readonly WatchMediaItem[];
  /** a part of the library that the player steps through, each by its link */
  entries: readonly WatchLibraryEntry[] | undefined;
  /** the place in `entries`, or else in `queue` */
  index: number;
  queueMode: QueueMode;
  /** where the current item begins, in seconds */
  startAt: number;
  /** the room has put it on, and starts it */
  isSent: boolean;
}

const IN_ORDER: QueueMode = { shuffle: false, repeat: false };

const NOTHING_ON = {
  current: undefined,
  queue: [],
  entries: undefined,
  index: 0,
  queueMode: IN_ORDER,
  startAt: 0,
  isSent: false,
} satisfies Partial<WatchState>;

export const FIRST_STATE: WatchState = { ...NOTHING_ON, page: "home", playerTab: "details", listId: "" };

/** A part of the library, played from one of its places. */
export interface EntryList {
  entries: readonly WatchLibraryEntry[];
  index: number;
  mode?: QueueMode;
}

export type WatchEvent =
  /** A person puts something on. Whatever was stepped through before is over. */
  | { type: "open"; item: WatchMediaItem; startAt?: number; queue?: readonly WatchMediaItem[]; list?: EntryList }
  /** The next or the previous one of the same list or queue. */
  | { type: "step"; item: WatchMediaItem; index: number }
  /** The room has another film. */
  | { type: "sent"; item: WatchMediaItem }
  /** The same medium under a new id, or with more known about it. */
  | { type: "replace"; id: string; item: WatchMediaItem; startAt?: number; isSent?: boolean }
  /** Another picture of the album. */
  | { type: "turn"; index: number }
  | { type: "close" }
  | { type: "go"; page: WatchPage; listId?: string }
  | { type: "tab"; tab: PlayerTab };

export function reduceWatch(state: WatchState, event: WatchEvent): WatchState {
  switch (event.type) {
    case "open": {
      const { item, startAt = 0, queue = [item], list } = event;
      const { entries, index, mode: queueMode } = { index: 0, mode: IN_ORDER, entries: undefined, ...list };
      const on = { current: item, queue, entries, index, queueMode, startAt, isSent: false };
      return { ...state, ...on, page: "player", playerTab: "details" };
    }
    case "step": {
      const { item, index } = event;
      const queue = state.entries ? [item] : state.queue;
      return { ...state, current: item, queue, index, startAt: 0, isSent: false };
    }
    case "sent":
      return { ...state, ...NOTHING_ON, current: event.item, queue: [event.item], isSent: true };
    case "replace": {
      const { id, item, startAt = state.startAt, isSent = state.isSent } = event;
      if (state.current?.id !== id) return state;
      const queue = state.queue.map((one) => (one.id === id ? item : one));
      return { ...state, current: item, queue, startAt, isSent };
    }
    case "turn":
      return { ...state, index: event.index, current: state.queue[event.index] ?? state.current };
    case "close":
      return { ...state, ...NOTHING_ON, page: state.page === "player" ? "home" : state.page };
    case "go":
      return { ...state, page: event.page, listId: event.listId ?? state.listId };
    case "tab":
      return { ...state, page: "player", playerTab: event.tab };
  }
}

const PICTURES: readonly string[] = ["image", "gif", "album"];
const isPicture = ({ kind }: WatchMediaItem) => PICTURES.includes(kind);

/** It plays in the phone's own player, over the whole screen. */
export const isStream = (item: WatchMediaItem | undefined): boolean =>
  item?.playable === true && item.engine === "media3";

/** It goes on playing in the dock when its page is left. */
export const playsInStage = (item: WatchMediaItem | undefined): boolean =>
  item?.playable === true && item.mode !== "preview" && !isStream(item) && !isPicture(item);

/** Pictures that were opened together are one album. */
export const albumOf = ({ current, entries, queue }: WatchState): readonly WatchMediaItem[] | undefined =>
  current && !entries && queue.length > 1 && queue.every(isPicture) ? queue : undefined;

export const stepCount = ({ entries, queue }: WatchState): number => (entries ?? queue).length;

/** -1 when there is none */
export const nextPlace = (state: WatchState, random?: () => number): number =>
  nextQueueIndex(stepCount(state), state.index, state.queueMode, random);
export const previousPlace = (state: WatchState): number =>
  previousQueueIndex(stepCount(state), state.index, state.queueMode.repeat);

/** Where the step back leads; nothing from the first page. */
export const pageBehind = ({ page }: WatchState): WatchPage | undefined =>
  page === "home" ? undefined : page === "list" ? "lists" : "home";

/** The items whose file on the phone nobody shows any more. A medium that was loaded anew keeps its file. */
export function leftBehind(before: WatchState, after: WatchState): WatchMediaItem[] {
  const all = ({ current, queue }: WatchState) => [...(current ? [current] : []), ...queue];
  const kept = new Set(all(after).map(({ local }) => local?.objectUrl));
  return all(before).filter(({ local }) => local && !kept.has(local.objectUrl));
}
