import { useState } from "react";
import { Field } from "../../ui/fields";
import type { ToolHost } from "../kit/contract";
import { Hint, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { DraftResultBox } from "./DraftResultBox";
import { type Idiom, lookUpIdiom } from "./idioms";

/** Explains a Levantine saying, and how one says it in English. */
export function IdiomTool({ draft, onAdd }: Pick<ToolHost, "draft" | "onAdd">) {
  const [text, setText] = useState("");
  const found = useOutcome<Idiom | undefined>({ of: [text] });
  return (
    <>
      <Step>
        <Hint>قاموس تعابير شامي صغير: المعنى بحسب السياق، والترجمة عبارة قريبة مو ترجمة حرفية.</Hint>
        <Field
          label="التعبير الشامي"
          dir="auto"
          maxLength={240}
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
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
