/*
 * Runs the chat's search: each keystroke stops the waiting timer and starts a new one, and only a
 * pause sends the request. `asked` grows with every cancel and request, so an answer counts only
 * while its number is still the latest.
 */
import { messagesPath } from "../../core/chatRef";
import type { Undo } from "../../core/events";
import { withoutStickers } from "../../settings/language/format";
import type { ThreadContext } from "./state";
import type { SearchResult } from "./types";

const PAUSE_MS = 350;
const SHORTEST_QUERY = 2;

/** Looks for a text in the whole chat, once the typing pauses. */
export function createSearch({ deps, chat, get, set }: ThreadContext) {
  let timer: Undo | undefined;
  let asked = 0;

  function cancel(): void {
    timer?.();
    asked++;
  }

  async function ask(query: string): Promise<void> {
    const turn = ++asked;
    // Appending with `&` relies on the path already having a query part.
    const path = `${messagesPath(chat.scope, chat.scopeId)}&q=${encodeURIComponent(query)}`;
    // A failed request ends like one without hits: an empty list, no error line.
    const answer = await deps.api<{ results?: SearchResult[] }>(path).catch(() => undefined);
    const { search } = get();
    if (turn !== asked || search.state === "closed") return;
    set({ search: { ...search, searching: false, results: withoutStickers(answer?.results ?? []) } });
  }

  return {
    open(): void {
      cancel();
      set({ search: { state: "open", query: "", searching: false, results: [] } });
    },

    close(): void {
      cancel();
      set({ search: { state: "closed" } });
    },

    search(query: string): void {
      const { search } = get();
      if (search.state === "closed") return;
      cancel();
      const wanted = query.trim();
      // Spreading counts code points, so an emoji of two UTF-16 units counts as one.
      const isLong = [...wanted].length >= SHORTEST_QUERY;
      // Earlier hits stay visible until the new answer comes.
      set({ search: { ...search, query, searching: isLong, results: isLong ? search.results : [] } });
      if (isLong) timer = deps.device.clock.after(PAUSE_MS, () => void ask(wanted));
    },

    cancel,
  };
}
