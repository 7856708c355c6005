import "./LocalTimeField.css";

interface LocalTimeFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
}

/** Takes a date and a time, as `parseLocalInputValue` reads them. */
export const LocalTimeField = ({ label, value, onChange }: LocalTimeFieldProps) => (
  <label className="dt-inline">
    {label}
    <input type="datetime-local" className="zv-field" value={value} onChange={({ target }) => onChange(target.value)} />
  </label>
);
