/*
 * Checks the arithmetic behind the performance feature without a browser: gaps become statistics,
 * statistics a verdict, verdicts a level, and a finished report its text. Times are made up from
 * lists of gaps, so each expected number can be worked out by hand. The level tests feed one
 * letter per judged window through the real step function, carrying its state along.
 */
import { describe, expect, it } from "vitest";
import { FrameGapSampler, type FrameStats, frameStats, ScreenFrameRecorder } from "./frames";
import { frameVerdict, GOVERNOR_START, type GovernorState, stepPerfLevel, type Verdict } from "./level";
import { emptyBlockStats, type PerfReport, performanceReportText, performanceVerdict } from "./report";

const COOL = { thermal: 0, saver: false };
/**
 * Turns gaps into frame times starting at 0, so n gaps give n + 1 times.
 */
const frames = (gaps: number[]) => {
  let now = 0;
  return [
    now,
    ...gaps.map((gap) => {
      now += gap;
      return now;
    }),
  ];
};
const even = (count: number, gap = 16.7) => Array<number>(count).fill(gap);

it("says nothing of fewer than ten frames", () => {
  expect(frameStats(frames(even(9)))).toBeNull();
  expect(frameStats(frames(even(10)))).toEqual({ fps: 59.9, frameMs: 16.7, slowMs: 16.7, late: 0, frames: 10 });
  // Twenty gaps with 10 in the middle: 16 and 40 both exceed 15, which makes 2 of 20 late, or 10%.
  // The slow mark is the gap at index 19 of the sorted list, 40.
  expect(frameStats(frames([...even(18, 10), 16, 40]))).toMatchObject({ frameMs: 10, slowMs: 40, late: 10 });
});

it("adds bursts of use up to one window, without the pauses between them", () => {
  const sampler = new FrameGapSampler();
  for (const start of [0, 60_000]) {
    sampler.burst();
    for (let frame = 0; frame <= 6; frame++) sampler.tick(start + frame * 10);
  }
  // A gap of exactly 2,000 ms is already too long to count. The size stays at 12: two bursts of
  // seven frames with six gaps each.
  sampler.tick(60_060 + 2_000); // the page froze
  expect(sampler.size).toBe(12);
  expect(sampler.take(13)).toBeNull();
  expect(sampler.take(12)).toMatchObject({ fps: 100, frames: 12 });
  expect(sampler.size).toBe(0);
});

it("files frames under their screens, the worst first", () => {
  const recorder = new ScreenFrameRecorder();
  let now = 0;
  const draw = (screen: string, gaps: number[]) => {
    for (const gap of gaps) {
      now += gap;
      recorder.tick(now, screen);
    }
  };
  // The very first frame has none before it, so 21 draws leave 20 gaps.
  draw("home", even(21, 10));
  draw("chat", [...even(9, 10), 50]);
  // Three gaps are too few for a line of their own, yet they count in the overall 20 + 10 + 3 =
  // 33.
  draw("seen for a moment", even(3, 10));
  const { overall, screens } = recorder.summary();
  expect(screens.map(({ screen, stats }) => [screen, stats.late])).toEqual([
    ["chat", 10],
    ["home", 0],
  ]);
  expect(overall?.frames).toBe(33);
});

it.each<[Partial<FrameStats>, Verdict]>([
  [{ frames: 39 }, "unclear"],
  [{}, "good"],
  [{ late: 12, slowMs: 30 }, "unclear"],
  [{ late: 18 }, "bad"],
  [{ slowMs: 50 }, "bad"],
])("judges %o as %s", (stats, verdict) => {
  // Each case changes a smooth window in just the named values. Late 12 with slow 30 is past the
  // smooth limits of 6 and 25 but short of the bad ones, 18 and 50.
  expect(frameVerdict({ fps: 60, frameMs: 16.7, slowMs: 20, late: 2, frames: 120, ...stats })).toBe(verdict);
});

describe("the level", () => {
  const levelAfter = (verdicts: string, power = COOL, from: GovernorState = GOVERNOR_START) => {
    const names: Record<string, Verdict> = { b: "bad", g: "good", u: "unclear" };
    return [...verdicts].reduce((state, letter) => stepPerfLevel(state, names[letter] as Verdict, power), from).level;
  };
  // An unclear window breaks a row just as an opposite one does, so "bub" raises nothing. In the
  // case with a bad window after seven good ones, the count of good ones starts again and the
  // level stays at 2.
  it.each([
    ["b", 0],
    ["bub", 0],
    ["bb", 1],
    ["bbbb", 2],
    ["bbbbbb", 2],
    ["bbbbgggggggg", 1],
    ["bbbbgggggggbgggg", 2],
    ["bbgggggggg", 0],
  ])("after %s is %i", (verdicts, level) => expect(levelAfter(verdicts)).toBe(level));

  it("never falls below what the phone's heat and battery ask for", () => {
    // The heat asks for 2 from the first window on, however good the frames are. With only the
    // saver on, good windows bring 2 down to 1 and no further.
    expect(levelAfter("gggggggggggggggg", { thermal: 3, saver: false })).toBe(2);
    expect(levelAfter("bbbbgggggggggggggggg", { thermal: 0, saver: true })).toBe(1);
  });
});

describe("the report", () => {
  const smooth: FrameStats = { fps: 59.9, frameMs: 16.7, slowMs: 17, late: 1.2, frames: 900 };
  // Built and printed in local time, so the expected text holds in whichever time zone the test
  // runs. Months count from 0.
  const report: PerfReport = {
    at: new Date(2027, 2, 5, 14, 7, 9).getTime(),
    seconds: 30,
    mode: "تلقائي",
    level: 0,
    overall: smooth,
    screens: [],
    blocked: emptyBlockStats,
    slowTaps: 0,
    worstTapMs: 0,
    heapStartMB: null,
    heapEndMB: null,
    nodes: 812,
    screenHz: null,
  };

  it("is short where there is nothing to tell", () => {
    expect(performanceReportText({ ...report, overall: null })).toBe(
      [
        "تقرير أداء زورفا (05/03/2027, 14:07:09)",
        "مدة التسجيل: 30 ثانية، الوضع: تلقائي",
        "الشاشة: غير معروفة (متصفح)",
        "الإطارات: لم يُلمس التطبيق بما يكفي",
        "توقف الصفحة: 0 مرات، المجموع 0 مللي ثانية، الأطول 0",
        "لمسات بطيئة (فوق 200 مللي ثانية): 0، أبطؤها 0 مللي ثانية",
        "عناصر الصفحة: 812",
        "الخلاصة: لم يُلمس التطبيق بما يكفي لقياس الإطارات. مرّر القوائم وافتح المحادثات والمتجر أثناء التسجيل.",
      ].join("\n"),
    );
  });

  it("names what was slow", () => {
    expect(performanceVerdict({ ...report, slowTaps: 2 })).toBe(
      "الأداء سلس: لا تقطّع يُذكر أثناء الاستخدام. 2 لمسات تأخرت أكثر من 200 مللي ثانية.",
    );
    const stutter = { ...smooth, late: 9.5 };
    // A longest block of 180 ms passes the 100 ms from which the verdict mentions one.
    const blocked = { count: 3, totalMs: 400, maxMs: 180 };
    expect(
      performanceVerdict({ ...report, overall: stutter, blocked, screens: [{ screen: "الرئيسية", stats: stutter }] }),
    ).toBe(
      "فيه تقطّع: 9.5% من الإطارات تأخرت. الصفحة توقفت 180 مللي ثانية في أطول مرة (3 مرات توقف). أسوأ شاشة: الرئيسية (9.5% إطارات متأخرة).",
    );
  });
});
