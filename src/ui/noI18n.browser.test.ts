/*
 * Checks which elements the in-place translator passes over, judged for the `b` in each snippet.
 */
import { expect, test } from "vitest";
import { isTranslationExcluded, TRANSLATION_SKIP_SELECTOR } from "./noI18n";

// In the last row `closest` meets the `i` before the bubble, and `data-ui` lifts the exclusion
// only when the match is a bubble.
test.each([
  ["<b></b>", false],
  ["<p data-no-i18n><b></b></p>", true],
  ['<p class="v2-bubble"><b></b></p>', true],
  ['<p class="v2-bubble"><b data-ui></b></p>', false],
  ['<b class="v2-bubble" data-ui></b>', false],
  ['<b class="v2-bubble" data-ui data-no-i18n></b>', true],
  ['<p class="v2-bubble"><i data-no-i18n><b data-ui></b></i></p>', true],
])("%s is left alone: %s", (html, excluded) => {
  const host = document.createElement("div");
  host.innerHTML = html;
  expect(isTranslationExcluded(host.querySelector("b"), TRANSLATION_SKIP_SELECTOR)).toBe(excluded);
});
