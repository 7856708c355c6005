/*
 * Shows what was found in a picture, in one of three ways. FoldingStep looks up a printed mark and
 * gives its instruction, ToneDescription prints the tones, and EditableText lets the text be
 * corrected before it goes to the draft. The first two only display their input, while the last
 * keeps a state of its own.
 */
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { AddToDraft, Area, fitsDraft } from "../kit/draft";
import { Made, Reading } from "../kit/face";
import type { Word } from "./reading";
import type { Tones } from "./tones";

const LONGEST = 3_000;

const FOLDING_STEPS = new Map([
  ["START", "حط ورقة مربعة على سطح مستوٍ، وخلي إحدى الزوايا مقابلك."],
  ["FOLD", "اطوِ زاوية الورقة باتجاه الزاوية المقابلة واضغط خط الطي بإيدك."],
  ["FINISH", "افتح الورقة إذا بدك خط طي واحد، أو اتركها مطوية لتضل على شكل مثلث."],
]);

/** What to do with the paper at the first mark in the picture. */
export function FoldingStep({ words }: { words: Word[] }) {
  // The first supported mark in reading order wins, and it must be a whole word: "FOLDS" isn't
  // found.
  const mark = words.find(({ text }) => FOLDING_STEPS.has(text))?.text;
  if (!mark) return <Reading>العلامة مو واضحة أو مو مدعومة. ما رح أخمّن الخطوة.</Reading>;
  return (
    <Reading>
      <p>
        علامة <b {...noI18n(true)}>{mark}</b>: <span>{FOLDING_STEPS.get(mark)}</span>
      </p>
    </Reading>
  );
}

export const ToneDescription = ({ tones, color, size }: Tones) => (
  <Made title="وصف مبني على البكسلات">
    <Reading>
      <p>
        <span>{tones}</span>. اللون: <span>{color}</span>. الأبعاد: <bdi>{size}</bdi>.
      </p>
    </Reading>
  </Made>
);

interface EditableTextProps extends Pick<ToolHost, "draft" | "onAdd"> {
  read: string;
}

export function EditableText({ read, draft, onAdd }: EditableTextProps) {
  // The text is cut to the field's own limit. It is only a starting value, so a later `read`
  // doesn't replace what was typed.
  const [text, setText] = useState(read.slice(0, LONGEST));
  // Only the copy for the draft is trimmed; the field keeps its spaces while one types.
  const reviewed = text.trim();
  return (
    <Made>
      <Area
        label="النص المستخرج قابل للتعديل"
        className="dt-draft"
        rows={4}
        maxLength={LONGEST}
        value={text}
        onChange={setText}
      />
      <AddToDraft
        text={reviewed}
        draft={draft}
        fits={(draft, text) => text !== "" && fitsDraft(draft, text)}
        onAdd={onAdd}
        label="أضف النص المراجع للمسودة"
      />
    </Made>
  );
}
