/*
 * Runs each check exported from ./checks and compares the structure of the three language tables.
 */
import { expect, test } from "vitest";
import * as checks from "./checks";
import { I18N } from "./texts";

test.each(Object.entries(checks))("%s finds the rules kept", (_, check) => {
  expect(check()).toBeGreaterThan(5);
});

test("the three languages tell the same with the same values", () => {
  // Reduces each text to its sorted placeholders, so languages may order them differently; keys,
  // however, must come in the same order.
  const shape = (texts: unknown): unknown =>
    typeof texts === "string"
      ? (texts.match(/\{\d\}/g) ?? []).sort().join()
      : Object.entries(texts as object).map(([key, text]) => [key, shape(text)]);
  expect(shape(I18N.en)).toEqual(shape(I18N.ar));
  expect(shape(I18N.tr)).toEqual(shape(I18N.ar));
});
