/*
 * Pins down the pure functions behind the player: how seconds read as a clock, how far a zoomed
 * picture may shift, and how a subtitle file becomes WebVTT. They get literal values and no player
 * or element. The subtitle helpers are mostly tried one at a time.
 */
import { expect, test } from "vitest";
import { decodeSubtitles, isSubtitleFile, srtToVtt, withFewAtOnce, withWholeFractions } from "./subtitles";
import { formatPlaybackTime } from "./time";
import { clampZoomState, NO_ZOOM, panZoom, pinchZoom, stepZoom, zoomTransform } from "./zoom";

test.each([
  [0, "0:00"],
  [75.9, "1:15"],
  [3_725, "1:02:05"],
  [-4, "0:00"],
  [Number.POSITIVE_INFINITY, "0:00"],
])("%s seconds read %s", (seconds, text) => {
  expect(formatPlaybackTime(seconds)).toBe(text);
});

test("a picture grows in steps, stays over its surface, and lies in the middle again at its own size", () => {
  const size = [300, 200] as const;
  // The farthest shift is half of what the picture outgrows its surface by: 300 × (2 - 1) / 2 =
  // 150 across and 200 × (2 - 1) / 2 = 100 down.
  expect(clampZoomState({ zoom: 2, x: 999, y: -999 }, ...size)).toEqual({ zoom: 2, x: 150, y: -100 });
  expect(panZoom({ zoom: 3, x: 0, y: 0 }, 40, -500, ...size)).toEqual({ zoom: 3, x: 40, y: -200 });
  expect(panZoom(NO_ZOOM, 40, 40, ...size)).toEqual(NO_ZOOM);
  // The shift grows with the part above the picture's own size: that goes from 1 to 1.5, so 60
  // becomes 90 and 30 becomes 45.
  expect(stepZoom({ zoom: 2, x: 60, y: 30 }, 1, ...size)).toEqual({ zoom: 2.5, x: 90, y: 45 });
  expect(stepZoom({ zoom: 1.5, x: 60, y: 30 }, -1, ...size)).toEqual(NO_ZOOM);
  expect(stepZoom({ zoom: 4, x: 0, y: 0 }, 1, ...size).zoom).toBe(4);
  // The new zoom comes from the 1.5 passed in, not from the 2 in the state: 1.5 × 1.111 = 1.6665,
  // rounded to 1.67.
  expect(pinchZoom({ zoom: 2, x: 10, y: 0 }, 1.5, 1.111, ...size)).toEqual({ zoom: 1.67, x: 10, y: 0 });
  expect(pinchZoom(NO_ZOOM, Number.NaN, Number.NaN, ...size)).toEqual(NO_ZOOM);
  expect(zoomTransform({ zoom: 1.5, x: 3.6, y: -2 })).toBe("translate(4px, -2px) scale(1.5)");
  expect(zoomTransform(NO_ZOOM)).toBeUndefined();
});

test("subtitles of the common kind become those that browsers read", () => {
  // The extra line break after "second line" makes a blank line, so "no time here" is a block
  // without times and is dropped. The third cue goes too, as nothing is left once its tags are
  // removed.
  const srt = [
    "\ufeff1",
    "00:00:01,5  -->  00:00:04,000 X1:40",
    '<font color="red">Hello</font> <i>there</i> <b class="x">you</b>',
    "second line\r\n",
    "no time here",
    "",
    "2",
    "0:00:05.25 --> 0:00:06,5",
    "{\\an8}up",
    "",
    "3",
    "00:00:07,000 --> 00:00:08,000",
    "<font></font>",
  ].join("\r\n");
  const vtt = srtToVtt(srt);
  expect(vtt).toBe(
    `WEBVTT

00:00:01.5 --> 00:00:04.000 X1:40
Hello <i>there</i> <b class="x">you</b>
second line

0:00:05.25 --> 0:00:06.5
up
`,
  );
  // Text that already starts with WEBVTT is only trimmed, so its last line break is lost.
  expect(srtToVtt(` ${vtt}`)).toBe(vtt.trim());
  expect(withWholeFractions(vtt)).toContain("00:00:01.500 --> 00:00:04.000 X1:40\n");
  expect(withWholeFractions(vtt)).toContain("0:00:05.250 --> 0:00:06.500\n");
});

test("a file that opens tags and closes none is read in no time", () => {
  // If a match could run past the next opening, each of the 60,000 would scan the rest of its
  // line.
  const words = ["<a", "<b ", "{\\"].map((opening) => opening.repeat(60_000)).join("\n");
  expect(srtToVtt(`00:00:01,000 --> 00:00:02,000\n${words}`)).toContain(words.trim());
});

test("no more than ten lines are on screen at once, whatever a file wants", () => {
  const cue = (from: string, to: string, words: string) => `00:${from}.000 --> 00:${to}.000\n${words}`;
  const crowd = Array.from({ length: 2_000 }, (_, index) => cue("00:05", "00:09", `حشد ${index}`));
  // Some files leave out the blank lines, or aren't in order.
  const vtt = `WEBVTT\n\n${crowd.join("\n")}\n\n${cue("00:09", "00:12", "بعده")}\n\n${cue("00:01", "00:06", "قبله")}\n`;
  const words = withFewAtOnce(vtt).match(/\p{Script=Arabic}+.*/gu);
  // The cue from 1 to 6 is still on screen at 5, which leaves nine places for the crowd. At 9 all
  // of those have ended, so the last one fits. What remains keeps the order of the file.
  expect(words).toEqual([...Array.from({ length: 9 }, (_, index) => `حشد ${index}`), "بعده", "قبله"]);
  const usual = `WEBVTT\n\n${crowd.slice(0, 10).join("\n\n")}\n`;
  expect(withFewAtOnce(usual)).toBe(usual);
});

test("an Arabic file in the old Windows alphabet reads like one of today", () => {
  // 0xe3 must be followed by a continuation byte in UTF-8 and 0xd1 is none, so the strict decoder
  // throws and the fallback reads the bytes.
  expect(decodeSubtitles(new Uint8Array([0xe3, 0xd1, 0xcd, 0xc8, 0xc7]).buffer)).toBe("مرحبا");
  expect(decodeSubtitles(new TextEncoder().encode("مرحبا").buffer)).toBe("مرحبا");
  expect(["a.SRT", "a.vtt", "a.txt"].map((name) => isSubtitleFile({ name, size: 2_000_000 }))).toEqual([
    true,
    true,
    false,
  ]);
  expect(isSubtitleFile({ name: "a.srt", size: 2_000_001 })).toBe(false);
});
