/*
 * Looks for phrases that may be taken badly and offers a gentler text or a clarifying question for
 * the draft. The text goes through `findToneIssues` when the button is pressed; an empty result
 * shows a sentence, and a filled one goes to `Issues`. The draft changes only by way of `onAdd`,
 * and `issues.clear` is handed down along with it as `onAdded`.
 */
import { useState } from "react";
import { Select } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Fact } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { AddToDraft, DraftText } from "../kit/draft";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { DraftResultBox } from "./DraftResultBox";
import { SourceField } from "./SourceField";
import { findToneIssues, type ToneIssue } from "./tone";

type Props = Pick<ToolHost, "draft" | "onAdd">;

/** Shows phrases that may be understood in another way than they were meant. */
export function ToneReviewTool({ draft, onAdd }: Props) {
  const [text, setText] = useState("");
  const issues = useOutcome<ToneIssue[]>({ of: [text] });
  return (
    <>
      <Step>
        <Hint>بيعرض عبارات ممكن تنفهم غلط. ما بيحكم على نية الكاتب، وما بيغيّر مسودتك لحاله.</Hint>
        <SourceField label="نص لمراجعة النبرة" value={text} onChange={setText} draft={draft} />
        <Next disabled={!text.trim()} onClick={() => issues.run(() => findToneIssues(text))}>
          راجع نبرة النص
        </Next>
      </Step>
      <Results>
        {issues.is === "done" && issues.value.length === 0 && <Reading>ما لقيت عبارة من القواعد المتاحة.</Reading>}
        {issues.is === "done" && issues.value.length > 0 && (
          <Issues issues={issues.value} draft={draft} onAdd={onAdd} onAdded={issues.clear} />
        )}
      </Results>
    </>
  );
}

/**
 * Shows one finding at a time, with a choice above it when there are several. The rest object
 * `add` carries `draft`, `onAdd` and `onAdded` unchanged to both places that can add something.
 */
function Issues({ issues, ...add }: Props & { issues: ToneIssue[]; onAdded(): void }) {
  const [at, setAt] = useState(0);
  const issue = issues[at];
  // `at` is kept when `issues` changes while this stays mounted, so a shorter list can leave it
  // past the end; nothing is shown then.
  if (!issue) return null;
  // `text` is the whole input with this one phrase replaced, and is undefined for rules without a
  // replacement. The question is then the only thing to add.
  const { phrase, why, question, text } = issue;
  return (
    <div className="dt-made">
      {issues.length > 1 && (
        <Select label="عبارة للمراجعة" value={at} onChange={({ target }) => setAt(Number(target.value))}>
          {issues.map(({ phrase, start }, place) => (
            <option key={start} value={place} {...noI18n(true)}>
              {phrase}
            </option>
          ))}
        </Select>
      )}
      <Fact>
        العبارة المحددة:{" "}
        <b>
          <bdi {...noI18n(true)}>{phrase}</bdi>
        </b>
        . <span>{why}</span>
      </Fact>
      {text && <DraftResultBox area="صياغة ألطف" text={text} {...add} />}
      <Made title="سؤال للتوضيح">
        <DraftText>{question}</DraftText>
        <AddToDraft text={question} label="أضف سؤال التوضيح" isSecond={text !== undefined} {...add} />
      </Made>
    </div>
  );
}
