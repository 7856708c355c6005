import { fold } from "../kit/fold";

/** The longest text that is looked through. */
export const MAX_TEXT = 2_600;

/** How the rules compare texts: vowel marks, stretched letters and forms of alef don't count. */
export const foldText = (text: string): string => fold(text, { alef: "أإآٱ", tatweel: true });

export const foldTrimmed = (text: string): string => foldText(text).trim();

/** A letter with its marks, or marks that stand alone. */
const UNIT = /\P{M}\p{M}*|\p{M}+/gu;

interface Range {
  start: number;
  end: number;
}

/** The folded text, and where each of its characters stands in the text as it was written. */
export function mapFoldedText(text: string): { folded: string; places: Range[] } {
  let folded = "";
  const places: Range[] = [];
  for (const { 0: unit, index } of text.matchAll(UNIT)) {
    const plain = foldText(unit);
    folded += plain;
    for (let at = 0; at < plain.length; at++) places.push({ start: index, end: index + unit.length });
  }
  return { folded, places };
}
