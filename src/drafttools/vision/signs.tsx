import { noI18n } from "../../ui/noI18n";
import { Made, Reading } from "../kit/face";
import type { Reading as ReadText, Word } from "./reading";

const SIGN_WORDS = new Map([
  ["EXIT", "مخرج"],
  ["STOP", "قف"],
  ["OPEN", "مفتوح"],
  ["CLOSED", "مغلق"],
  ["PUSH", "ادفع"],
  ["PULL", "اسحب"],
  ["START", "ابدأ"],
  ["FINISH", "انتهى"],
]);

/** The known words in Arabic, each over its place in the picture. */
export const SignLabels = ({ words, canvas }: { words: Word[]; canvas: HTMLCanvasElement }) =>
  words.map(({ text, box: { x, y } }) => {
    const translated = SIGN_WORDS.get(text);
    return (
      translated && (
        <b
          key={`${x} ${y}`}
          role="img"
          aria-label={`ترجمة ${text}`}
          style={{ left: `${(100 * x) / canvas.width}%`, top: `${(100 * y) / canvas.height}%` }}
          {...noI18n(true)}
        >
          {translated}
        </b>
      )
    );
  });

export const SignTranslation = ({ text, words }: ReadText) => (
  <Made title="نتيجة ترجمة اللافتة">
    <Reading>
      {text && (
        <p className="dt-print" dir="ltr" {...noI18n(true)}>
          {text}
        </p>
      )}
      {!words.some(({ text }) => SIGN_WORDS.has(text)) && <p>ما في ترجمة مطابقة ضمن القاموس المحلي.</p>}
    </Reading>
  </Made>
);
