const LETTER = "[\\p{L}\\p{M}\\p{N}]";

/**
 * Finds words, not what only looks like them inside others: "رح" isn't in "مرحبا". Each may stand after "و". With a star
 * a word may go on, as in "مستعد*".
 */
export function wordPattern(...words: string[]): RegExp {
  const one = (word: string) => (word.endsWith("*") ? spaced(word.slice(0, -1)) : `${spaced(word)}(?!${LETTER})`);
  return new RegExp(`(?<!${LETTER})و?(?:${words.map(one).join("|")})`, "iu");
}

const spaced = (word: string) => word.replace(/ +/g, "\\s+");
