// nothing here is translated: words that people write

export interface ArabicSuggestion {
  /** where the word stands in the text */
  start: number;
  before: string;
  after: string;
  /** a mistake, or a word of the dialect that has a formal sister */
  kind: "spelling" | "formal";
}

export const ARABIC_SPELLING_FIXES = new Map([
  ["الإتصال", "الاتصال"],
  ["الإجتماع", "الاجتماع"],
  ["الإشتراك", "الاشتراك"],
  ["الإستماع", "الاستماع"],
]);
export const ARABIC_FORMAL_WORDS = new Map([
  ["هلق", "الآن"],
  ["هلأ", "الآن"],
  ["بكرا", "غدًا"],
  ["هون", "هنا"],
  ["هنيك", "هناك"],
  ["إيمتى", "متى"],
]);
const QUOTE_PAIRS = new Map([
  ["«", "»"],
  ["“", "”"],
  ["‘", "’"],
  ['"', '"'],
]);

const MAX_TEXT = 4_000;
const MAX_SUGGESTIONS = 20;
const MAX_QUOTES = 32;
/** What steers the direction of a text could make a change show elsewhere than it happens. */
const DIRECTION_CONTROL = /[\u202a-\u202e\u2066-\u2069\u200e\u200f\u061c]/;
const WORD = /^((?:(?=\p{L})\p{Script=Arabic})+)[،؛؟.!]*$/u;

/** What could be written otherwise in a text, quotations left alone. */
export function findArabicSuggestions(text: string): ArabicSuggestion[] {
  if (text.length > MAX_TEXT || DIRECTION_CONTROL.test(text)) return [];
  const found: ArabicSuggestion[] = [];
  /** the marks that will end the quotations that are open */
  const closing: string[] = [];
  for (const { 0: run, index: start } of text.matchAll(/\S+/g)) {
    let isQuoted = closing.length > 0;
    for (const letter of run) {
      const end = QUOTE_PAIRS.get(letter);
      if (letter === closing.at(-1)) closing.pop();
      else if (end) {
        closing.push(end);
        isQuoted = true;
      }
      if (closing.length > MAX_QUOTES) return [];
    }
    const before = isQuoted ? undefined : WORD.exec(run)?.[1];
    const suggestion = before && suggestionFor(before);
    if (suggestion) found.push({ start, before, ...suggestion });
    if (found.length === MAX_SUGGESTIONS) break;
  }
  return found;
}

function suggestionFor(word: string): Pick<ArabicSuggestion, "after" | "kind"> | undefined {
  const fixed = ARABIC_SPELLING_FIXES.get(word);
  if (fixed) return { after: fixed, kind: "spelling" };
  const formal = ARABIC_FORMAL_WORDS.get(word);
  return formal ? { after: formal, kind: "formal" } : undefined;
}

/** Changes nothing when the text has moved on since the suggestion was made. */
export function applyArabicSuggestion(text: string, { start, before, after, kind }: ArabicSuggestion): string {
  const isThere = findArabicSuggestions(text).some(
    (one) => one.start === start && one.before === before && one.after === after && one.kind === kind,
  );
  const changed = text.slice(0, start) + after + text.slice(start + before.length);
  return isThere && changed.length <= MAX_TEXT ? changed : text;
}
