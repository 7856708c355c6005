/*
 * Looks up a saying in a small local dictionary and shows its meaning, with a close English phrase
 * that can go to the draft. The meaning itself is for reading and isn't offered to the draft.
 */
import { useState } from "react";
import type { ToolHost } from "../kit/contract";
import { Hint, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { DraftResultBox } from "./DraftResultBox";
import { type Idiom, lookUpIdiom } from "./idioms";

/** Explains a Levantine saying, and how one says it in English. */
export function IdiomTool({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [text, setText] = useState("");
  // Undefined is a proper answer here: the saying isn't in the dictionary. The page therefore asks
  // first whether the lookup is done, and then whether it found something; testing the value alone
  // would mix up "not found" with "not asked yet".
  const found = useOutcome<Idiom | undefined>({ of: [text] });
  return (
    <>
      <Step>
        <Hint>قاموس تعابير شامي صغير: المعنى بحسب السياق، والترجمة عبارة قريبة مو ترجمة حرفية.</Hint>
        <TextField label="التعبير الشامي" maxLength={240} value={text} onChange={setText} />
        <Next disabled={!text.trim()} onClick={() => found.run(() => lookUpIdiom(text))}>
          فسّر التعبير وترجمه
        </Next>
      </Step>
      <Results>
        {found.is === "done" && !found.value && <Reading>ما لقيت التعبير بالقاموس المحلي.</Reading>}
        {found.is === "done" && found.value && (
          <>
            <Reading>{found.value.meaning}</Reading>
            <DraftResultBox area="الترجمة الثقافية" text={found.value.english} draft={draft} onAdd={onAdd} />
          </>
        )}
      </Results>
    </>
  );
}
