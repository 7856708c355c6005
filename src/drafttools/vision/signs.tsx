/*
 * Lays Arabic words over a picture where their English ones were read. Whole words are looked up
 * in a small fixed dictionary, and each match is placed by its box. The full text read is shown
 * below, with a note if nothing matched.
 */
import { noI18n } from "../../ui/noI18n";
import { Made, Reading } from "../kit/face";
import { Picture } from "./Picture";
import type { Reading as ReadText } from "./reading";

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

interface SignTranslationProps extends ReadText {
  canvas: HTMLCanvasElement;
}

/** The picture with the known words in Arabic, each at its place. */
export function SignTranslation({ text, words, canvas }: SignTranslationProps) {
  // The match is exact, so a word with one sign read as "?" stays without a translation.
  const known = words.filter(({ text }) => SIGN_WORDS.has(text));
  // Boxes are in pixels of the canvas that was read, so that same canvas must be passed. An x of
  // 240 on a width of 960 becomes 25%, which holds at any shown size.
  return (
    <Made title="نتيجة ترجمة اللافتة">
      <Picture canvas={canvas}>
        {known.map(({ text, box: { x, y } }) => (
          <b
            key={`${x} ${y}`}
            role="img"
            aria-label={`ترجمة ${text}`}
            style={{ left: `${(100 * x) / canvas.width}%`, top: `${(100 * y) / canvas.height}%` }}
            {...noI18n(true)}
          >
            {SIGN_WORDS.get(text)}
          </b>
        ))}
      </Picture>
      <Reading>
        {text && (
          <p className="dt-print" dir="ltr" {...noI18n(true)}>
            {text}
          </p>
        )}
        {known.length === 0 && <p>ما في ترجمة مطابقة ضمن القاموس المحلي.</p>}
      </Reading>
    </Made>
  );
}
