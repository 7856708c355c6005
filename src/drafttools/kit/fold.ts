import { toAsciiDigits } from "../../core/digits";

interface FoldRules {
  /** these forms of alef count as the bare one */
  alef?: keyof typeof ALEF;
  /** Arabic digits count as the others */
  digits?: true;
  /** the stroke that only stretches a word goes */
  tatweel?: true;
  /** "ends": none around the text; "single": one between the words, too */
  spaces?: "ends" | "single";
}

// nothing here is translated: forms of one letter
const ALEF = { أإآ: /[أإآ]/g, أإآٱ: /[أإآٱ]/g };

/** A text as it is compared with others: what people write in more than one way is written in one. */
export function fold(text: string, { alef, digits, tatweel, spaces }: FoldRules = {}): string {
  let folded = text.normalize("NFKC").toLowerCase().replace(/\p{M}/gu, "");
  if (alef) folded = folded.replace(ALEF[alef], "ا");
  if (digits) folded = toAsciiDigits(folded);
  if (tatweel) folded = folded.replaceAll("ـ", "");
  if (spaces) folded = folded.trim();
  return spaces === "single" ? folded.replace(/\s+/g, " ") : folded;
}
