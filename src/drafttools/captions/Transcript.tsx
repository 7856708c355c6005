/*
 * Puts the timed lines above an editable copy of their text, which can go into the draft once.
 * Corrections change only that copy: the segments, and the transcript joined from them, stay as
 * they came, which is what makes going back to the original possible.
 */
import { ArrowDownToLine, Undo2 } from "lucide-react";
import { useState } from "react";
import { ArabicSuggestions } from "../../media/arabic/ArabicSuggestions";
import { Aside } from "../kit/asides";
import type { ToolHost } from "../kit/contract";
import { Area, fitsDraft } from "../kit/draft";
import { Hint, Made, Next, Said, Warning } from "../kit/face";
import { type CaptionToolProps, Segments, textOf } from "./Segments";

const LONGEST = 4_000;

/** The lines to listen to, and their text to be corrected and taken into the draft. */
export function Transcript({ segments, player, draft, onAdd }: CaptionToolProps) {
  return (
    <>
      <Made title="مقاطع التفريغ">
        <Segments segments={segments} player={player} />
      </Made>
      <TranscriptCorrection transcript={textOf(segments)} draft={draft} onAdd={onAdd} />
    </>
  );
}

interface TranscriptCorrectionProps extends Pick<ToolHost, "draft" | "onAdd"> {
  transcript: string;
}

function TranscriptCorrection({ transcript, draft, onAdd }: TranscriptCorrectionProps) {
  // The transcript is only the starting value. If the prop changes while this stays mounted, the
  // text being corrected isn't replaced.
  const [text, setText] = useState(transcript);
  const [isAdded, setAdded] = useState(false);
  const corrected = text.trim();
  // Worked out at each drawing from the current draft, so making room there enables the button
  // without touching the text.
  const fits = fitsDraft(draft, corrected);
  return (
    <Made title="تصحيح نص التفريغ">
      <Hint>صحّح الكلمات هون قبل النسخ. المقاطع فوق والتسجيل الأصلي ما بيتغيّروا.</Hint>
      <Area
        label="نص التفريغ القابل للتصحيح"
        className="dt-draft"
        rows={4}
        maxLength={LONGEST}
        disabled={isAdded}
        value={text}
        onChange={setText}
      />
      {!isAdded && <ArabicSuggestions value={text} onChange={setText} />}
      <Aside
        icon={<Undo2 aria-hidden="true" />}
        disabled={isAdded || text === transcript}
        onClick={() => setText(transcript)}
      >
        رجّع نص التفريغ الأصلي
      </Aside>
      {!isAdded && !fits && <Warning>النص ما بيوسع بالمسودة. اختصره أو فرّغ مساحة فيها.</Warning>}
      <Next
        icon={<ArrowDownToLine aria-hidden="true" />}
        disabled={isAdded || !corrected || !fits}
        onClick={() => {
          // Hands over the trimmed text. Setting isAdded then locks the field and both buttons and
          // hides the suggestions, so the same transcript can't be added twice.
          onAdd(corrected);
          setAdded(true);
        }}
      >
        انسخ النص المراجَع للمسودة
      </Next>
      {isAdded && <Said>انضاف النص للمسودة بدون إرسال.</Said>}
    </Made>
  );
}
