/*
 * A controlled form over a theme draft: it keeps no state, reads each value from `draft` and hands
 * a changed copy to `onDraft`. A colour input replaces one field, the light switch has
 * `turnedOver` build a new draft, and the calm switch changes the style and the id. The contrast
 * warning is worked out on every render and only informs; it holds no change back.
 */
import { Leaf, Sun } from "lucide-react";
import { Note, Panel, Row } from "../../ui/rows";
import { isColor } from "../themes/colors";
import { CUSTOM_THEME_ID, CUSTOM_THEME_NAME } from "../themes/custom";
import type { Theme } from "../themes/theme";
import { type ColorField, CUSTOM_COLOR_FIELDS, editorColor, lowContrast, turnedOver } from "./rules";
import "../../ui/swatch.css";

interface ThemeEditorProps {
  draft: Theme;
  onDraft(draft: Theme): void;
}

export function ThemeEditor({ draft, onDraft }: ThemeEditorProps) {
  const hardToRead = lowContrast(draft);
  const isCalm = draft.style === "calm";
  // The custom id and name go along with the colour, so a draft never passes for the theme it
  // began from. A value that `isColor` refuses leaves the draft as it was.
  const setColor = (field: ColorField, color: string) => {
    if (isColor(color)) onDraft({ ...draft, id: CUSTOM_THEME_ID, name: CUSTOM_THEME_NAME, [field]: color });
  };
  return (
    <Panel>
      <div className="zv-colors">
        {CUSTOM_COLOR_FIELDS.map(([field, label]) => (
          <label key={field}>
            <input
              type="color"
              value={editorColor(draft, field)}
              onChange={(event) => setColor(field, event.target.value)}
            />
            {label}
          </label>
        ))}
      </div>
      {hardToRead.length > 0 && (
        <Note tone="error">
          {`التباين منخفض في: ${hardToRead.join("، ")}. قد يصعب القراءة؛ اختر لوناً أفتح أو أغمق.`}
        </Note>
      )}
      <Row
        icon={<Sun />}
        title="ثيم فاتح"
        hint="صفحات فاتحة ونص داكن"
        checked={draft.scheme === "light"}
        onClick={() => onDraft(turnedOver(draft))}
      />
      <Row
        icon={<Leaf />}
        title="نمط هادئ"
        hint="بطاقات بسيطة بلا توهج ولا نيون"
        checked={isCalm}
        onClick={() => onDraft({ ...draft, id: CUSTOM_THEME_ID, style: isCalm ? "lux" : "calm" })}
      />
    </Panel>
  );
}
