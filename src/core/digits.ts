const ARABIC_DIGITS = /[\u0660-\u0669\u06f0-\u06f9]/g;

/** What keyboards for Arabic, Persian and Urdu write: both rows of their digits begin at a code that ends in 0. */
export const toAsciiDigits = (text: string): string =>
  text.replace(ARABIC_DIGITS, (digit) => String(digit.charCodeAt(0) & 0xf));

/** A whole number as somebody has typed it; none for anything else. */
export function parseWhole(text: string): number {
  const digits = toAsciiDigits(text).trim();
  return /^\d+$/.test(digits) ? Number(digits) : Number.NaN;
}
