/*
 * Shows the search within one chat: a field, and below it the messages found. Query, results and
 * progress live in the thread's store; each change of the field goes there as an action and comes
 * back as a new view.
 */
import { Search, X } from "lucide-react";
import { useStore } from "../../core/store";
import { plainFileName } from "../../media/files/kinds";
import { formatDate } from "../../settings/language/format";
import { useStepBack } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { MessageText } from "../bubble/MessageText";
import type { SearchView, Thread } from "../thread/types";
import "./SearchPanel.css";

/**
 * Counted in characters after trimming, not in UTF-16 units: " a " is one and shows no results,
 * and an emoji such as "😀" is one as well, though its `length` is 2.
 */
const SHORTEST_QUERY = 2;

export function SearchPanel({ thread }: { thread: Thread }) {
  const search = useStore(thread, (view) => view.search);
  // Called whether the search is open or not, because hooks must run in the same order at every
  // render; its first argument says if a step back is to close the search.
  useStepBack(search.state === "open", thread.actions.closeSearch);
  // The panel is mounted anew at each opening, which is what lets `autoFocus` put the cursor into
  // the field every time.
  return search.state === "open" ? <Panel thread={thread} search={search} /> : null;
}

function Panel({ thread, search }: { thread: Thread; search: SearchView & { state: "open" } }) {
  // Results are drawn even while `searching` is true. The line about progress or about nothing
  // found appears only when there are none.
  const { query, searching, results } = search;
  const { closeSearch, pickResult } = thread.actions;
  return (
    <div className="wa-search">
      <div className="wa-search-field">
        <Search aria-hidden="true" />
        <input
          // biome-ignore lint/a11y/noAutofocus: it was opened to write in it
          autoFocus
          dir="auto"
          enterKeyHint="search"
          placeholder="ابحث في هذه المحادثة"
          aria-label="ابحث في هذه المحادثة"
          value={query}
          onChange={(event) => thread.actions.search(event.target.value)}
        />
        <button type="button" aria-label="إغلاق البحث" onClick={closeSearch}>
          <X />
        </button>
      </div>
      {[...query.trim()].length >= SHORTEST_QUERY && (
        <div className="wa-search-results">
          {results.map(({ id, name, text, file_name, created_at }) => (
            <button key={id} type="button" onClick={() => pickResult(id)}>
              <span>
                <b dir="auto" {...noI18n(true)}>
                  {name}
                </b>
                <time>{formatDate(created_at, { day: "numeric", month: "short" })}</time>
              </span>
              <small dir="auto" {...noI18n(Boolean(text || file_name))}>
                {text ? <MessageText text={text} /> : plainFileName(file_name) || "مرفق"}
              </small>
            </button>
          ))}
          {results.length === 0 && <p role="status">{searching ? "جارٍ البحث…" : "لا توجد نتائج."}</p>}
        </div>
      )}
    </div>
  );
}
