const LETTER = "[\\p{L}\\p{M}\\p{N}]";

/**
 * Finds words, not what only looks like them inside others: "رح" isn't in "مرحبا". Each may stand after "و". A star lets a
 * word begin earlier or go on, as in "مستعد*" or "*موقف*".
 */
export function wordPattern(...words: string[]): RegExp {
  const one = (word: string) => {
    const start = word.startsWith("*") ? "" : `(?<!${LETTER})و?`;
    const end = word.endsWith("*") ? "" : `(?!${LETTER})`;
    return start + word.replaceAll("*", "").replace(/ +/g, "\\s+") + end;
  };
  return new RegExp(words.map(one).join("|"), "iu");
}
