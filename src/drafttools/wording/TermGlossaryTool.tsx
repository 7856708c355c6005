/*
 * Finds technical terms in a text that is typed or taken from the draft, and lists them with their
 * meanings. The button starts `matchTechTerms` on the current text through the outcome hook, and
 * the result area stays empty until that outcome is "done". A result without terms shows a
 * sentence in place of the list. Nothing goes back to the draft from here.
 */
import { useState } from "react";
import { Fold } from "../../ui/Fold";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Made, Next, Quote, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { SourceField } from "./SourceField";
import { matchTechTerms, type Term } from "./terms";
import "./wording.css";

/** Explains the technical terms in a text. */
export function TermGlossaryTool({ draft }: Pick<ToolHost, "draft">) {
  const [text, setText] = useState("");
  // `of` ties the outcome to the text. The quote below shows the current `text` and not a copy
  // from the run, so both must belong together.
  const terms = useOutcome<Term[]>({ of: [text] });
  return (
    <>
      <Step>
        <SourceField label="نص المصطلحات" value={text} onChange={setText} draft={draft} />
        <Next disabled={!text.trim()} onClick={() => terms.run(() => matchTechTerms(text))}>
          فسّر المصطلحات
        </Next>
      </Step>
      <Results>
        {terms.is === "done" && (
          <Made title="معاني المصطلحات">
            <Fold title="النص الأصلي بلا تغيير">
              <Quote>{text}</Quote>
            </Fold>
            <Reading>
              {terms.value.length > 0 ? (
                <dl className="dt-terms">
                  {terms.value.map(([term, meaning]) => (
                    <div key={term}>
                      <dt {...noI18n(true)}>{term}</dt>
                      <dd>{meaning}</dd>
                    </div>
                  ))}
                </dl>
              ) : (
                "ما لقيت مصطلح من القاموس المحلي."
              )}
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
}
