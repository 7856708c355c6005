import { TextField } from "./TextField";

interface TimeFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
  maxLength?: number;
}

/** Takes a time in seconds, as `parseSecondsToMs` reads it. */
export const TimeField = (field: TimeFieldProps) => (
  <TextField dir="ltr" inputMode="decimal" maxLength={7} {...field} />
);
