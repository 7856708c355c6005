/*
 * Feeds written commands to the parser, in Arabic and English with several kinds of digits and
 * separators, and compares the seconds. The second table holds commands that must give nothing.
 */
import { expect, test } from "vitest";
import { canBeRecorded, parseTrimCommand } from "./trim";

test.each<[command: string, duration: number, start: number, end: number]>([
  ["قص من ١٫٢ إلى ٣", 10, 1.2, 3],
  ["trim 00:01 to 00:03", 10, 1, 3],
  ["قصّ من ۱ لغاية ۳ ثانية", 10, 1, 3],
  ["من ١ إلى ٣ ثواني", 10, 1, 3],
  ["اقتطع 1 الى 3 ثوان", 10, 1, 3],
  ["قص من ١ ل ٣", 10, 1, 3],
  ["قصلي الفيديو من ١ حتى ٣", 10, 1, 3],
  ["من الثانية ١ للثانية ٣.", 10, 1, 3],
  ["من ١ ثواني لـ \u200f٣ ثوانٍ", 10, 1, 3],
  ["CUT from2,5until4s", 10, 2.5, 4],
  ["1:05.5 – 1:10", 70, 65.5, 70],
  ["3.1-3.35", 10, 3.1, 3.35],
])("«%s» is a part of a film", (command, duration, start, end) => {
  expect(parseTrimCommand(command, duration)).toEqual({ start, end });
});

// Among these are a part under 250 ms, a reversed one, an end past the film, 60 as seconds,
// unusable durations and a text of 102 characters.
test.each<[command: string, duration?: number]>([
  ["TRIM 1.0-1.2"],
  ["قص من 3 إلى 1"],
  ["قص من 1 إلى 12"],
  ["0:60 to 0:70", 100],
  ["قص1 إلى 3"],
  ["قص أول ٣ ثواني"],
  ["1 to 3", 0],
  ["1 to 3", Number.POSITIVE_INFINITY],
  [`1 ${" ".repeat(95)} to 3`],
])("«%s» is none", (command, duration = 10) => {
  expect(parseTrimCommand(command, duration)).toBeUndefined();
});

test("half a minute can be recorded", () => {
  expect(canBeRecorded({ start: 0.1, end: 30.1 })).toBe(true);
  // 30.01 seconds are 30,010 ms, just over the limit.
  expect(canBeRecorded({ start: 0, end: 30.01 })).toBe(false);
});
