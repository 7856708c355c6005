/*
 * A labelled colour input without state of its own: the caller holds the value and receives each
 * new one.
 */
import "../../ui/swatch.css";
import "./scene.css";

interface ColourPickerProps {
  label: string;
  /** as "#rrggbb" */
  value: string;
  onChange(colour: string): void;
}

export const ColourPicker = ({ label, value, onChange }: ColourPickerProps) => (
  <label className="dt-tint">
    {label}
    <input type="color" value={value} onChange={({ target }) => onChange(target.value)} />
  </label>
);
