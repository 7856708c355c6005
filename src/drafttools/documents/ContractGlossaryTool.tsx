/*
 * Looks up the contract terms that occur in a clause and shows a plain explanation of each.
 * DocTextInput supplies the text and a busy flag, the button hands the text to matchContractTerms,
 * and the outcome is drawn below. An empty list is a normal result with a message of its own, not
 * a failure.
 */
import { memo, useState } from "react";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { type ContractTerm, matchContractTerms } from "./contracts";
import { DocTextInput } from "./DocTextInput";
import "./documents.css";

/** Explains what the clauses of a contract mean. */
export const ContractGlossaryTool = memo(function ContractGlossaryTool() {
  const [text, setText] = useState("");
  // Names the text as what the outcome is of, so that a list of terms goes with the text it was
  // found in.
  const terms = useOutcome<ContractTerm[]>({ of: [text] });
  return (
    <>
      <Step>
        <Hint>
          شرح تعليمي لمصطلحات شائعة، مو استشارة قانونية. القانون والحقوق بيعتمدوا على بلدك ونص العقد؛ إذا عندك قرار مهم
          استشر مختص.
        </Hint>
        <DocTextInput title="نص البند المراد شرحه" text={text} setText={setText}>
          {(isBusy) => (
            <Next disabled={isBusy || !text.trim()} onClick={() => terms.run(() => matchContractTerms(text))}>
              اشرح المصطلحات المطابقة
            </Next>
          )}
        </DocTextInput>
      </Step>
      <Results>
        {terms.is === "done" && (
          <Made title="شروح المصطلحات">
            <Reading>
              {terms.value.length === 0 && "ما لقيت مصطلح مطابق بالقاموس المحلي. هاد ما بيعني إن النص ما فيه مخاطر."}
              {terms.value.map(({ title, definition }) => (
                <div key={title}>
                  <b>{title}</b>
                  <p>{definition}</p>
                </div>
              ))}
            </Reading>
          </Made>
        )}
      </Results>
    </>
  );
});
