import { Field } from "../../ui/fields";

interface TimeFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
  maxLength?: number;
}

/** Takes a time in seconds, as `parseSecondsToMs` reads it. */
export function TimeField({ onChange, maxLength = 7, ...field }: TimeFieldProps) {
  return (
    <Field
      dir="ltr"
      inputMode="decimal"
      maxLength={maxLength}
      onChange={({ target }) => onChange(target.value)}
      {...field}
    />
  );
}
