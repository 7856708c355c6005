/*
 * Defines the recorded report and puts it into words. `verdictSentences` weighs frames, blocks and
 * slow taps with the same smoothness limits that the governor uses; `performanceVerdict` joins its
 * sentences, and the full text ends with them. Values that could not be measured are null, and
 * each has its own wording or is left out.
 */
import type { PerfLevel, Preferences } from "../prefs/rules";
import type { FrameStats, ScreenStats } from "./frames";
import { isSmooth, SMOOTH } from "./level";

/** Times when the page did nothing else; whole ms. */
interface BlockStats {
  count: number;
  totalMs: number;
  maxMs: number;
}

/** What half a minute of use has shown. */
export interface PerfReport {
  at: number;
  seconds: number;
  /** the chosen performance mode, in words */
  mode: string;
  /**
   * The automatic level when the recording ended; 0 means that nothing was eased.
   */
  level: PerfLevel;
  /**
   * Null when there were fewer than ten gaps between frames.
   */
  overall: FrameStats | null;
  /**
   * Sorted by the share of late frames, highest first; the verdict relies on this order.
   */
  screens: ScreenStats[];
  blocked: BlockStats;
  slowTaps: number;
  worstTapMs: number;
  heapStartMB: number | null;
  heapEndMB: number | null;
  /** elements on the page */
  nodes: number;
  screenHz: { current: number; highest: number } | null;
}

// not translated: they stand in the report, which goes to the support team
export const PERF_MODE_LABELS: Record<Preferences["perf"], string> = {
  auto: "تلقائي",
  saver: "اقتصادي",
  balanced: "متوازن",
  high: "فائق",
};

export const emptyBlockStats: Readonly<BlockStats> = { count: 0, totalMs: 0, maxMs: 0 };

/**
 * Rounds before adding, so that total and longest agree: 120 ms and then 80.4 ms give a count of
 * 2, a total of 200 and a longest of 120.
 */
export function addBlock({ count, totalMs, maxMs }: BlockStats, duration: number): BlockStats {
  const ms = Math.round(duration);
  return { count: count + 1, totalMs: totalMs + ms, maxMs: Math.max(maxMs, ms) };
}

const LONG_BLOCK_MS = 100;

/** The verdict sentence by sentence, each of which can be translated. */
export function verdictSentences({ overall, blocked, screens, slowTaps }: PerfReport): string[] {
  // Without frames this is the whole verdict, even if blocks or slow taps were counted.
  if (!overall) return ["لم يُلمس التطبيق بما يكفي لقياس الإطارات. مرّر القوائم وافتح المحادثات والمتجر أثناء التسجيل."];
  const sentences: string[] = [];
  const froze = blocked.maxMs >= LONG_BLOCK_MS;
  const [worst] = screens;
  // Called smooth only if the frames are smooth and no block reached 100 ms. One long block is
  // enough to leave this branch, and then only the block may be named.
  if (isSmooth(overall) && !froze) sentences.push("الأداء سلس: لا تقطّع يُذكر أثناء الاستخدام.");
  else {
    if (!isSmooth(overall)) sentences.push(`فيه تقطّع: ${overall.late}% من الإطارات تأخرت.`);
    if (froze) sentences.push(`الصفحة توقفت ${blocked.maxMs} مللي ثانية في أطول مرة (${blocked.count} مرات توقف).`);
    // The first screen is the worst. It is named only above 6% late frames, so slow frames alone,
    // with few of them late, blame no screen.
    if (worst && worst.stats.late > SMOOTH.late)
      sentences.push(`أسوأ شاشة: ${worst.screen} (${worst.stats.late}% إطارات متأخرة).`);
  }
  // Stands apart from the branches above: slow taps can follow a smooth verdict too.
  if (slowTaps > 0) sentences.push(`${slowTaps} لمسات تأخرت أكثر من 200 مللي ثانية.`);
  return sentences;
}

export const performanceVerdict = (report: PerfReport): string => verdictSentences(report).join(" ");

/** The report as the support team gets it. */
// not translated: the support team reads it
export function performanceReportText(report: PerfReport): string {
  const { overall, blocked, screenHz, heapStartMB, heapEndMB, nodes } = report;
  const eased = report.level === 0 ? "" : `، خُفّض تلقائياً إلى المستوى ${report.level}`;
  return [
    `تقرير أداء زورفا (${new Date(report.at).toLocaleString("en-GB")})`,
    `مدة التسجيل: ${report.seconds} ثانية، الوضع: ${report.mode}${eased}`,
    screenHz
      ? `الشاشة: تعمل على ${screenHz.current} هرتز، أعلى معدل ${screenHz.highest} هرتز`
      : "الشاشة: غير معروفة (متصفح)",
    overall
      ? `الإطارات أثناء اللمس: ${overall.fps} في الثانية، متأخرة ${overall.late}%، أبطأ 5% منها ${overall.slowMs} مللي ثانية (${overall.frames} إطاراً)`
      : "الإطارات: لم يُلمس التطبيق بما يكفي",
    ...report.screens.map(
      ({ screen, stats }) => `  - ${screen}: ${stats.fps} إطار/ث، متأخرة ${stats.late}% (${stats.frames} إطاراً)`,
    ),
    `توقف الصفحة: ${blocked.count} مرات، المجموع ${blocked.totalMs} مللي ثانية، الأطول ${blocked.maxMs}`,
    `لمسات بطيئة (فوق 200 مللي ثانية): ${report.slowTaps}، أبطؤها ${report.worstTapMs} مللي ثانية`,
    heapStartMB !== null && heapEndMB !== null
      ? `ذاكرة الصفحة: من ${heapStartMB} إلى ${heapEndMB} ميغابايت، عناصر الصفحة ${nodes}`
      : `عناصر الصفحة: ${nodes}`,
    `الخلاصة: ${performanceVerdict(report)}`,
  ].join("\n");
}
