import type { EntryEvent, GiftEvent } from "../effects/room";

const MOST_GIFTS = 12;
const MOST_ENTRIES = 3;

/** What waits to be shown, and up to which event everything is known. */
export interface Shows<Event> {
  waiting: readonly Event[];
  /** nothing before the first answer: what happened before one came is not shown */
  since: number | undefined;
}

interface News<Event> {
  /** the highest id so far */
  top: number | undefined;
  events: readonly Event[] | undefined;
}

function merge<Event extends { id: number }>(
  { waiting, since }: Shows<Event>,
  { top, events = [] }: News<Event>,
  isShown: (event: Event) => boolean,
): { fresh: Event[]; since: number | undefined } {
  if (typeof top !== "number") return { fresh: [], since };
  if (since === undefined) return { fresh: [], since: top };
  const known = new Set(waiting.map(({ id }) => id));
  const fresh = events.filter((event) => event.id > since && !known.has(event.id) && isShown(event));
  return { fresh, since: Math.max(since, top, ...events.map(({ id }) => id)) };
}

/** While as many gifts wait as can, new ones are only noted. */
export function mergeGiftEvents(
  shows: Shows<GiftEvent>,
  news: News<GiftEvent>,
  blockedIds: readonly string[],
): Shows<GiftEvent> {
  const { fresh, since } = merge(shows, news, ({ from }) => !blockedIds.includes(from.id));
  const { waiting } = shows;
  if (fresh.length === 0 || waiting.length >= MOST_GIFTS) return { waiting, since };
  const inOrder = fresh.sort((one, other) => one.id - other.id);
  return { waiting: [...waiting, ...inOrder].slice(-MOST_GIFTS), since };
}

/** One's own entrance is for the others. */
export function mergeEntryEvents(
  shows: Shows<EntryEvent>,
  news: News<EntryEvent>,
  hiddenIds: readonly string[],
): Shows<EntryEvent> {
  const { fresh, since } = merge(shows, news, ({ user }) => !hiddenIds.includes(user.id));
  const { waiting } = shows;
  return { waiting: fresh.length > 0 ? [...waiting, ...fresh].slice(-MOST_ENTRIES) : waiting, since };
}
