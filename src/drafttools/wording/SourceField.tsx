import { DraftTextField } from "../kit/draft";
import { MAX_TEXT } from "./folded";

interface SourceFieldProps {
  label: string;
  value: string;
  onChange(text: string): void;
  draft: string;
}

/** The text that is looked through: typed, or taken from the draft. */
export const SourceField = ({ draft, ...field }: SourceFieldProps) => (
  <DraftTextField rows={4} maxLength={MAX_TEXT} draft={draft} {...field} />
);
