/*
 * Gives two ways to fill one text that the parent holds: typing, with the draft at hand, or
 * picking a recorded phrase. Both report through `change`, so the parent can't tell them apart.
 */
import { phraseTexts } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import { Select } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { DraftTextField } from "../kit/draft";

const LONGEST = 160;

interface PhraseFieldProps {
  language: PhraseLanguage;
  value: string;
  label: string;
  change(text: string): void;
  draft: string;
}

/** Takes a phrase: typed, from the draft, or one of those that are recorded. */
export function PhraseField({ language, value, label, change, draft }: PhraseFieldProps) {
  // The list is held at "", so it acts as a filler and shows no pick of its own.
  return (
    <>
      <DraftTextField label={label} rows={2} maxLength={LONGEST} value={value} onChange={change} draft={draft} />
      <Select label="أمثلة عبارات مدعومة" value="" onChange={({ target }) => change(target.value)}>
        <option value="">اختَر لتعبّي النص</option>
        {phraseTexts(language).map((phrase) => (
          <option key={phrase} dir="auto" {...noI18n(true)}>
            {phrase}
          </option>
        ))}
      </Select>
    </>
  );
}
