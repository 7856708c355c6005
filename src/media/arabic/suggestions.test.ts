/*
 * Pins down what is found in a text and when a suggestion may still be applied.
 */
import { expect, test } from "vitest";
import { applyArabicSuggestion, findArabicSuggestions } from "./suggestions";

// Positions count from the start of the whole text: 32 opening and 32 closing marks and a space
// put the last word at 65.
test.each<[text: string, found: string[]]>([
  ["تم الإتصال، شكراً", ["3 الاتصال spelling"]],
  ["هلق الإجتماع؟!", ["0 الآن formal", "4 الاجتماع spelling"]],
  ["قال «الإتصال» ثم الإتصال", ["17 الاتصال spelling"]],
  ["قال «تم الإتصال وانتهى", []],
  ['قال "هلق" و ‘هون’ “هنيك هون”', []],
  ["قال «أ “ب” » هون", ["13 هنا formal"]],
  ["والإتصال الإتصالات (هون) الإتصال،نعم", []],
  ["الإتصال\u200f", []],
  [`${"«".repeat(32)}${"»".repeat(32)} هون`, ["65 هنا formal"]],
  [`هون ${"«".repeat(33)}`, []],
  ["", []],
])("%s", (text, found) => {
  expect(findArabicSuggestions(text).map(({ start, after, kind }) => `${start} ${after} ${kind}`)).toEqual(found);
});

test("a change is made where it was offered, or not at all", () => {
  const text = "بكرا هون بكرا";
  const [, , last] = findArabicSuggestions(text);
  if (!last) throw new Error("It should be offered.");
  expect(applyArabicSuggestion(text, last)).toBe("بكرا هون غدًا");
  // Two characters in front move the word from 9 to 11, so the old suggestion fits nothing.
  expect(applyArabicSuggestion(`و ${text}`, last)).toBe(`و ${text}`);
  // Exactly 4,000 characters: still searched, but the replacement is one letter longer and would
  // pass the limit.
  const full = `هلق ${"ا".repeat(3_996)}`;
  expect(findArabicSuggestions(`${full}ا`)).toEqual([]);
  for (const one of findArabicSuggestions(full)) expect(applyArabicSuggestion(full, one)).toBe(full);
  expect(findArabicSuggestions("هون ".repeat(30))).toHaveLength(20);
});
