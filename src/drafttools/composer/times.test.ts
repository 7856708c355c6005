/*
 * Checks that local date fields and milliseconds convert both ways, and that impossible times are
 * refused.
 */
import { expect, test } from "vitest";
import { parseLocalInputValue, toLocalInputValue } from "./times";

test("a field's time is read as the phone's own, and only when there is such a time", () => {
  const noon = new Date(2026, 4, 1, 12, 5).getTime();
  // The field has no seconds, so 59 of them still give 12:05.
  expect(toLocalInputValue(noon + 59_000)).toBe("2026-05-01T12:05");
  expect(parseLocalInputValue("2026-05-01T12:05")).toBe(noon);
  // 2028 is a leap year; the same day in 2026 is refused below.
  expect(parseLocalInputValue("2028-02-29T08:00")).toBe(new Date(2028, 1, 29, 8).getTime());
  const wrong = ["", "2026-05-01 10:00", "2026-5-1T10:00", "2026-05-01T10:00:00", "2026-13-01T10:00"];
  const impossible = [
    "2026-02-30T10:00",
    "2026-02-29T10:00",
    "2026-04-31T10:00",
    "2026-05-01T24:00",
    "2026-05-01T10:60",
  ];
  for (const text of [...wrong, ...impossible]) expect(parseLocalInputValue(text), text).toBeUndefined();
});
