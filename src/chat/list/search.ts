import type { Clock } from "../../core/device";
import type { ChatScope } from "../../core/records";
import { createStore, type Readable } from "../../core/store";

export interface ChatSearchResult {
  id: string;
  scope: ChatScope;
  chatId: string;
  text: string;
  at: number;
}

export interface SearchView {
  /** as typed */
  query: string;
  results: ChatSearchResult[];
  /** the answer for this query is on its way */
  searching: boolean;
}

export interface ChatSearch extends Readable<SearchView> {
  type(query: string): void;
}

export const SEARCH_AFTER_MS = 400;
const MIN_LENGTH = 2;

/** Searches all messages once the person stops typing. Only the answer for the latest text counts. */
export function createChatSearch(deps: { clock: Clock; api<Answer>(path: string): Promise<Answer> }): ChatSearch {
  const view = createStore<SearchView>({ query: "", results: [], searching: false });
  let drop = () => {};

  const search = async (text: string, isLatest: () => boolean) => {
    const ask = deps.api<{ results?: ChatSearchResult[] }>(`/chats?q=${encodeURIComponent(text)}`);
    const results = await ask.then(
      (answer) => answer.results ?? [],
      () => [],
    );
    if (isLatest()) view.set(({ query }) => ({ query, results, searching: false }));
  };

  return {
    ...view,
    type(query) {
      drop();
      const text = query.trim();
      if (text.length < MIN_LENGTH) return view.set({ query, results: [], searching: false });
      view.set(({ results }) => ({ query, results, searching: true }));
      let isLatest = true;
      const stop = deps.clock.after(SEARCH_AFTER_MS, () => void search(text, () => isLatest));
      drop = () => {
        isLatest = false;
        stop();
      };
    },
  };
}
