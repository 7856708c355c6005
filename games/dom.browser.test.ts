/*
 * Lays out right-to-left lines filled by write and compares where single characters land on
 * screen, an order that textContent cannot show.
 */
import { afterEach, expect, test } from "vitest";
import { write } from "./dom";

afterEach(() => document.body.replaceChildren());

test.each([
  ["ربحت! +110 XP ★★★", "+", "1"],
  ["المستوى 0 / 100 XP", "0", "X"],
  ["هزمك @omar. خسائرك: 3", "@", "o"],
  ["هزمك @omar. خسائرك: 3", ".", "@"],
])("in the Arabic line «%s», %s stands to the left of %s", (text, left, right) => {
  const line = document.createElement("p");
  line.dir = "rtl";
  document.body.append(line);
  write(line, text);
  expect(line.textContent).toBe(text);
  // Gives the left edge of the sign's first occurrence; it walks the text nodes because write may
  // split the line, with some parts inside bdi elements.
  const placeOf = (sign: string) => {
    const texts = document.createTreeWalker(line, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const at = texts.currentNode.nodeValue?.indexOf(sign) ?? -1;
      const range = document.createRange();
      if (at < 0) continue;
      range.setStart(texts.currentNode, at);
      range.setEnd(texts.currentNode, at + 1);
      return range.getBoundingClientRect().left;
    }
    throw new Error(`${sign} is missing`);
  };
  expect(placeOf(left)).toBeLessThan(placeOf(right));
});
