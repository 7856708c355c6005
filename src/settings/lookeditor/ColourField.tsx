/*
 * Edits one colour through a picker, a HEX field and an RGB field that all show the same value.
 * Each of them reports a change to the parent, which passes the new colour back down. No value
 * means automatic, and the fallback is then displayed without being chosen.
 */
import { useState } from "react";
import { readHex, readRgb, writeRgb } from "./colorText";
import "../../ui/swatch.css";

interface ColourFieldProps {
  label: string;
  value: string | undefined;
  /** the colour in effect without one */
  fallback: string;
  onChange(color: string | undefined): void;
}

export function ColourField({ label, value, fallback, onChange }: ColourFieldProps) {
  // An undefined value stays undefined for the parent; only the display is filled in.
  const color = value ?? fallback;
  return (
    <div className="zv-colour">
      <label>
        <input type="color" value={color} onChange={(event) => onChange(event.target.value.toLowerCase())} />
        {label}
      </label>
      <button type="button" aria-pressed={!value} onClick={() => onChange(undefined)}>
        تلقائي
      </button>
      <div dir="ltr">
        <ColorText name={`${label} HEX`} shown={color} maxLength={7} read={readHex} onChange={onChange} />
        <ColorText name={`${label} RGB`} shown={writeRgb(color)} maxLength={13} read={readRgb} onChange={onChange} />
      </div>
    </div>
  );
}

interface ColorTextProps {
  name: string;
  shown: string;
  maxLength: number;
  /**
   * Gives undefined for text that is not a colour yet, and such text is not reported.
   */
  read(text: string): string | undefined;
  onChange(color: string): void;
}

/** While somebody writes in it, the text is theirs: "#abc" may become "#abcdef". */
function ColorText({ name, shown, maxLength, read, onChange }: ColorTextProps) {
  // Undefined means that nobody is writing and the field follows the current colour. Leaving the
  // field returns to that, which also discards unreadable text.
  const [typed, setTyped] = useState<string>();
  const type = (text: string) => {
    setTyped(text);
    const color = read(text);
    if (color) onChange(color);
  };
  return (
    <input
      className="zv-field"
      aria-label={name}
      value={typed ?? shown}
      maxLength={maxLength}
      autoComplete="off"
      autoCapitalize="none"
      spellCheck={false}
      onChange={(event) => type(event.target.value)}
      onBlur={() => setTyped(undefined)}
    />
  );
}
