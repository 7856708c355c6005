/*
 * Checks that case, vowel marks, spacing and closing marks don't hinder a match, while another
 * language, extra words or a lone question mark find nothing.
 */
import { expect, test } from "vitest";
import { matchPhrase } from "./phrases";

test.each<[text: string, from: "ar" | "en" | "fr", found: string | undefined]>([
  ["  THANK YOU !! ", "en", "Teşekkür ederim."],
  ["thank you", "ar", undefined],
  ["شُكراً   لكَ ؟", "ar", "Teşekkür ederim."],
  ["Pouvez-vous répéter", "fr", "Tekrar eder misiniz?"],
  ["hello there", "en", undefined],
  ["?", "en", undefined],
])("%s, typed as %s, is said in Turkish as %s", (text, from, found) => {
  expect(matchPhrase(text, from, "tr")?.text).toBe(found);
});
