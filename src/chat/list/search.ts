import type { Clock } from "../../core/device";
import type { ChatScope } from "../../core/records";
import { createStore, type Readable } from "../../core/store";
import { withoutStickers } from "../../settings/language/format";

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
  /** what the list goes by: the query as soon as its letters rest */
  sought: string;
  results: ChatSearchResult[];
  /** the answer for this query is on its way */
  searching: boolean;
}

interface ChatSearch extends Readable<SearchView> {
  type(query: string): void;
}

/** Letters that follow each other faster than anybody reads change the list once. */
export const LETTERS_REST_MS = 100;
export const SEARCH_AFTER_MS = 400;
const MIN_LENGTH = 2;

/** Searches all messages once the person stops typing. Only the answer for the latest text counts. */
export function createChatSearch(deps: { clock: Clock; api<Answer>(path: string): Promise<Answer> }): ChatSearch {
  const view = createStore<SearchView>({ query: "", sought: "", results: [], searching: false });
  let drop = () => {};
  let stay = () => {};

  const search = async (text: string, isLatest: () => boolean) => {
    const ask = deps.api<{ results?: ChatSearchResult[] }>(`/chats?q=${encodeURIComponent(text)}`);
    const results = await ask.then(
      (answer) => withoutStickers(answer.results ?? []),
      () => [],
    );
    if (isLatest()) view.set((now) => ({ ...now, results, searching: false }));
  };
  /** An emptied field brings the whole list back at once. */
  const seek = (query: string) => {
    stay();
    const follow = () => view.set((now) => ({ ...now, sought: query }));
    if (query.trim() === "") follow();
    else stay = deps.clock.after(LETTERS_REST_MS, follow);
  };

  return {
    ...view,
    type(query) {
      drop();
      const text = query.trim();
      const isSearched = text.length >= MIN_LENGTH;
      view.set((now) => ({ ...now, query, results: isSearched ? now.results : [], searching: isSearched }));
      seek(query);
      if (!isSearched) return;
      let isLatest = true;
      const stop = deps.clock.after(SEARCH_AFTER_MS, () => void search(text, () => isLatest));
      drop = () => {
        isLatest = false;
        stop();
      };
    },
  };
}
