/*
 * Pins down the texts that the format helpers give, mostly as tables of input and expected output
 * around the limits where the wording changes. Ages and chat labels are measured from the fixed
 * `now`, built from local date parts, so the calendar cases don't hang on the time zone of the
 * machine.
 */
import { describe, expect, it, vi } from "vitest";
import {
  chatTimeLabel,
  formatBytes,
  formatDate,
  formatDuration,
  formatSize,
  formatTime,
  previewKind,
  relativeTime,
  withoutStickers,
} from "./format";

const MINUTE = 60_000;
const DAY = 24 * 60 * MINUTE;
/**
 * Months count from 0, so this is Wednesday, 14 May 2025, 15:30.
 */
const now = new Date(2025, 4, 14, 15, 30).getTime();

describe("sizes and durations", () => {
  // Units step by 1,024, so 1,536 bytes are 1.5 KB. The decimal goes at exactly 10 units:
  // 10,485,759 is one byte short of 10 MB and still reads "10.0 MB".
  it.each([
    [0, "en", ""],
    [Number.NaN, "en", ""],
    [1_023, "en", "1,023 B"],
    [1_536, "en", "1.5 KB"],
    [1_536, "de", "1,5 KB"],
    [1_536, "ar", "1.5 ك.ب"],
    [10_240, "en", "10 KB"],
    [10_485_759, "en", "10.0 MB"],
    [10_485_760, "en", "10 MB"],
    [1_610_612_736, "en", "1.5 GB"],
  ])("formatBytes(%s, %s)", (bytes, language, text) => {
    expect(formatBytes(bytes, language)).toBe(text);
  });

  it.each([
    [100, "1 KB"],
    [1_048_576, "1.0 MB"],
    [1_610_612_736, "1.50 GB"],
  ])("formatSize(%s)", (bytes, text) => {
    expect(formatSize(bytes, "en")).toBe(text);
  });

  // An endless duration counts as none, a single millisecond already as a minute, and a full hour
  // drops its zero minutes.
  it.each([
    [Number.POSITIVE_INFINITY, "ar", "0 د"],
    [1, "ar", "1 د"],
    [60 * MINUTE, "ar", "1 س"],
    [61 * MINUTE, "ar", "1 س 1 د"],
    [121 * MINUTE, "en", "2 hr 1 min"],
  ])("formatDuration(%s, %s)", (ms, language, text) => {
    expect(formatDuration(ms, language)).toBe(text);
  });
});

describe("times", () => {
  it("go with the phone into another time zone while the app stays open", () => {
    // One instant, 17:00 UTC, is 20:00 in Damascus and 12:00 in New York. A formatter kept from
    // the first zone would fail the second.
    const shown = ["Asia/Damascus", "America/New_York"].map((zone) => {
      vi.stubEnv("TZ", zone);
      return formatTime(Date.UTC(2027, 0, 5, 17), { timeStyle: "short" }, "en");
    });
    // Restored before the assertion, so a failure can't leave the zone to later tests.
    vi.unstubAllEnvs();
    expect(shown).toEqual(["8:00 PM", "12:00 PM"]);
  });

  // Units are cut off, not rounded: a millisecond short of a day is 23 hours. From 30 days on the
  // date stands instead, and a time in the future reads "now".
  it.each([
    [-MINUTE, false, "now"],
    [59_000, false, "now"],
    [9_000, true, "now"],
    [59_000, true, "59 sec. ago"],
    [59 * MINUTE, false, "59 min. ago"],
    [DAY - 1, false, "23 hr. ago"],
    [DAY, false, "yesterday"],
    [30 * DAY - 1, false, "29 days ago"],
    [30 * DAY, false, "4/14/2025"],
  ])("relativeTime of %s ms, seconds %s", (passed, seconds, text) => {
    expect(relativeTime(now - passed, { now, seconds }, "en")).toBe(text);
  });

  // Calendar days count, not hours: 7 May 23:59 is less than 7 * 24 hours back, yet seven dates
  // away, so it gets a date while 8 May keeps its weekday. The \s also accepts the narrow space
  // that some Intl data puts before AM.
  it.each([
    [new Date(2025, 4, 14, 0, 0), /^12:00\sAM$/],
    [new Date(2025, 4, 13, 23, 59), /^أمس$/],
    [new Date(2025, 4, 12, 12, 0), /^Monday$/],
    [new Date(2025, 4, 8, 0, 0), /^Thursday$/],
    [new Date(2025, 4, 7, 23, 59), /^5\/7\/25$/],
    [undefined, /^$/],
  ])("chatTimeLabel(%s)", (time, text) => {
    expect(chatTimeLabel(time, now, "en")).toMatch(text);
  });

  it("takes times as the server writes them, and says nothing for what is none", () => {
    const noon = new Date(2025, 4, 7, 12, 0);
    expect(formatDate(noon.toISOString(), {}, "en")).toBe("5/7/2025");
    expect(formatTime(noon.getTime(), undefined, "de")).toBe("12:00");
    expect(formatDate("", {}, "en")).toBe("");
  });
});

// A call is known by its whole trimmed text, so one more word makes it plain text, which keeps its
// spaces. A capital letter in the id is no sticker.
it.each([
  [" مكالمة فائتة صوتية ", undefined, "missed", "مكالمة فائتة صوتية"],
  ["مكالمة فيديو", "text", "call", "مكالمة فيديو"],
  ["مكالمة فيديو غداً", "text", "text", "مكالمة فيديو غداً"],
  ["", "image", "image", "صورة"],
  ["[[sticker:cat-2]]", "text", "sticker", "ملصق"],
  ["[[sticker:Cat]]", "text", "text", "[[sticker:Cat]]"],
  [" مرحبا ", "text", "text", " مرحبا "],
])("previewKind(%j, %s)", (text, kind, expected, shown) => {
  expect(previewKind(text, kind)).toEqual({ kind: expected, text: shown });
});

it("leaves out of what was found what nobody has written", () => {
  // The word searched for also occurs in the sticker's code, which nobody typed; an entry without
  // text has to stay.
  const found = [{ text: "love" }, { text: "[[sticker:love]]" }, { text: null }];
  expect(withoutStickers(found)).toEqual([found[0], found[2]]);
});
