/*
 * Offers the writing languages in a select whose value the parent holds. The cast is sound only
 * while the option values match the members of `WritingLanguage`.
 */
import { Select } from "../../ui/choosing";
import type { WritingLanguage } from "./compose";

interface Props {
  value: WritingLanguage;
  onChange(language: WritingLanguage): void;
}

/** In which language greeting and closing are written. */
export const WritingLanguageSelect = ({ value, onChange }: Props) => (
  <Select label="لغة الصياغة" value={value} onChange={({ target }) => onChange(target.value as WritingLanguage)}>
    <option value="shami">عربي شامي</option>
    <option value="formal">عربي فصيح</option>
    <option value="en">إنجليزي</option>
  </Select>
);
