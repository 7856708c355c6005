import { errorText } from "../../core/errors/text";
import type { Undo } from "../../core/events";
import type { Api } from "../../core/server/server";
import { createStore, keepIfSame, type Readable } from "../../core/store";
import type { StatusFeed, StatusGroup, StatusItem } from "./status";

interface FeedView extends StatusFeed {
  /** the server has told them */
  isKnown: boolean;
  /** why the last try failed */
  error: string;
}

const EMPTY: FeedView = { mine: [], people: [], isKnown: false, error: "" };

/** The statuses of an account and its friends, as the server last told them. */
export function createStatusFeed({ api }: { api: Api }) {
  const view = createStore(EMPTY);
  /** what was seen here: an answer may have set out before the server heard of it */
  let seen = new Set<string>();
  let loads = 0;
  let taken = 0;

  const take = (part: Partial<FeedView>) => view.set((now) => keepIfSame(now, { ...now, ...part }));

  function asSeen(group: StatusGroup): StatusGroup {
    const items = group.items.map((item) => (seen.has(item.id) ? { ...item, seen: true } : item));
    return { ...group, items, allSeen: items.every((item) => item.seen) };
  }

  return {
    ...(view as Readable<FeedView>),

    async load(): Promise<void> {
      const number = ++loads;
      const mine = seen;
      // An old answer would undo what was just done, or tell one account of another's friends.
      const isLate = () => number < taken || mine !== seen;
      try {
        const answer = await api<StatusFeed>("/statuses");
        if (isLate()) return;
        taken = number;
        take({ mine: answer.mine, people: answer.people.map(asSeen), isKnown: true, error: "" });
      } catch (error) {
        if (!isLate()) take({ error: errorText(error, "تعذر تحميل الحالات.") });
      }
    },

    /** Its ring changes at once; who posted it learns of it as soon as the network allows. */
    see({ id }: StatusItem): void {
      seen.add(id);
      take({ people: view.get().people.map(asSeen) });
      api("/statuses", { action: "view", id }).catch(() => {
        // One view less in somebody's count.
      });
    },

    /** Nothing of one account stays for the next. */
    start: (): Undo => () => {
      seen = new Set();
      view.set(EMPTY);
    },
  };
}
