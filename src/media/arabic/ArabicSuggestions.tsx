/*
 * Lists the alternatives found in `value` as buttons. They are computed anew on each render, and a
 * press hands `onChange` the whole new text, so the parent owns the text and the list follows from
 * it.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { Fold } from "../../ui/Fold";
import { applyArabicSuggestion, findArabicSuggestions } from "./suggestions";
import "./ArabicSuggestions.css";

/** Words of an Arabic text that could be written otherwise. Nothing changes but by a press. */
export function ArabicSuggestions({ value, onChange }: { value: string; onChange(text: string): void }) {
  const [showsFormal, setShowsFormal] = useState(false);
  const all = findArabicSuggestions(value);
  // This looks at both kinds: a text with formal alternatives alone still gets the fold, or the
  // tick box that reveals them would be out of reach.
  if (all.length === 0) return null;
  const shown = all.filter(({ kind }) => kind === "spelling" || showsFormal);
  return (
    <Fold title="اقتراحات عربية للنص">
      <p>اقتراحات محدودة. الكلمة ما بتتغيّر إلا إذا اخترت بديلها.</p>
      <TickBox checked={showsFormal} onChange={setShowsFormal}>
        اعرض بدائل فصحى اختيارية
      </TickBox>
      {shown.map((one) => (
        <button
          key={one.start}
          type="button"
          className="ar-word"
          data-tpl=""
          onClick={() => onChange(applyArabicSuggestion(value, one))}
        >
          {one.kind === "spelling" ? `تصحيح: ${one.before} ← ${one.after}` : `فصحى: ${one.before} ← ${one.after}`}
        </button>
      ))}
    </Fold>
  );
}
