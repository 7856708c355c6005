/*
 * Searches the visible messages for a query and its synonyms when the button is pressed, and lists
 * excerpts with a button to jump to each. The matches are kept as an outcome, but each render
 * filters them again by what is still visible, so a message that has left the chat leaves the list
 * without a new search.
 */
import { ArrowUp } from "lucide-react";
import { useState } from "react";
import { Aside } from "../kit/asides";
import type { ToolHost, VisibleMessage } from "../kit/contract";
import { cut } from "../kit/cut";
import { Hint, Made, Next, Quote, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { isStillVisible } from "../kit/visible";
import { findSynonymMatches } from "./messages";

const SHOWN = 180;

/** Finds messages by what a word means, too. */
export function SynonymSearch({ readVisible, isCurrent, jump }: Pick<ToolHost, "readVisible" | "isCurrent" | "jump">) {
  const [query, setQuery] = useState("");
  const found = useOutcome<VisibleMessage[]>({ of: [query] });
  // Used twice: to filter the list on render, and again on a click, since a message may go away
  // between the two.
  const isHere = (row: VisibleMessage) => isStillVisible({ readVisible, isCurrent }, row);
  // Result numbers come from this filtered list. If the first of two matches disappears, the
  // second becomes result 1.
  const rows = found.is === "done" ? found.value.filter(isHere) : [];
  return (
    <>
      <Step>
        <Hint>بيبحث بمرادفات محدودة ضمن الرسائل الظاهرة والمسموح فيها هون، بعد طلبك بس.</Hint>
        <TextField label="عن شو عم تدوّر؟" maxLength={120} value={query} onChange={setQuery} />
        <Next
          disabled={!query.trim() || !readVisible}
          onClick={() => readVisible && found.run(() => findSynonymMatches(query, readVisible()))}
        >
          ابحث بالمرادفات
        </Next>
      </Step>
      <Results>
        {found.is === "done" && (
          <Made title="نتائج المرادفات">
            {rows.length === 0 && <Reading>ما لقيت نتائج ضمن الرسائل المتاحة.</Reading>}
            {rows.map((row, at) => (
              <div key={row.id}>
                <Quote>{cut(row.text, SHOWN)}</Quote>
                <Aside
                  icon={<ArrowUp aria-hidden="true" />}
                  disabled={!jump}
                  onClick={() => isHere(row) && jump?.(row.id)}
                >{`افتح نتيجة ${at + 1}`}</Aside>
              </div>
            ))}
          </Made>
        )}
      </Results>
    </>
  );
}
