/*
 * Runs a timed recording of real use and turns it into one stored report. While the countdown
 * lasts, observers count long tasks and slow input, and followed frames are filed under the screen
 * on show. Then all of them are stopped, their totals are put together with the memory, page size
 * and screen rate, and listeners are told. The stored report can be read or cleared later, and a
 * separate measurement draws frames without waiting for input.
 */
import { emit, type Undo } from "../../core/events";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import { readLocalJson } from "../../core/storage/localJson";
import { readPrefs } from "../prefs/prefs";
import { badgeTexts, showPerfBadge } from "./badge";
import { type FrameStats, frameStats, roundTo, ScreenFrameRecorder } from "./frames";
import { getAutoPerf } from "./governor";
import { addBlock, emptyBlockStats, PERF_MODE_LABELS, type PerfReport } from "./report";
import { followUse } from "./use";

const STORAGE_KEY = "zorva-perf-report";
const SLOW_TAP_MS = 200;
/** The shortest input event that browsers report. */
const REPORTED_TAP_MS = 104;
const COUNTDOWN_MS = 500;
const MB = 1_048_576;

/**
 * Shared by the whole module: a second recording is refused while one is counting down.
 */
let perfRecording = false;

export const isPerfRecording = (): boolean => perfRecording;

/** Measures how the page is drawn while the person uses it, screen by screen. It can't be stopped early. */
export async function recordPerformance(seconds = 30): Promise<PerfReport> {
  if (perfRecording) throw new Error("التسجيل يعمل الآن.");
  perfRecording = true;

  const frames = new ScreenFrameRecorder();
  // `addBlock` returns a new object, so the shared empty value is never changed.
  let blocked = emptyBlockStats;
  let slowTaps = 0;
  let worstTapMs = 0;
  const undos = [
    observe({ type: "longtask" }, (duration) => {
      blocked = addBlock(blocked, duration);
    }),
    observe({ type: "event", durationThreshold: REPORTED_TAP_MS }, (duration) => {
      // Events from 104 to 200 ms arrive here too. They don't count as slow but can still set the
      // worst time.
      if (duration > SLOW_TAP_MS) slowTaps++;
      worstTapMs = Math.max(worstTapMs, Math.round(duration));
    }),
    followUse({
      wanted: () => true,
      burst: () => frames.burst(),
      frame: (time) => frames.tick(time, currentScreenLabel(document)),
    }),
  ];
  const heapStartMB = heapMB();
  const badge = showPerfBadge();
  const texts = badgeTexts();
  await countDown(seconds, (left) => badge.set(texts.left(left)));

  perfRecording = false;
  for (const undo of undos) undo();
  const { perf } = readPrefs();
  const report: PerfReport = {
    at: Date.now(),
    seconds,
    mode: PERF_MODE_LABELS[perf],
    level: getAutoPerf().level,
    ...frames.summary(),
    blocked,
    slowTaps,
    worstTapMs,
    heapStartMB,
    heapEndMB: heapMB(),
    nodes: document.getElementsByTagName("*").length,
    screenHz: isNativeShell() ? await ZorvaRuntime.refreshInfo().catch(() => null) : null,
  };
  try {
    localStorage.setItem(STORAGE_KEY, JSON.stringify(report));
  } catch {
    // Whoever asked for it still gets it.
  }
  // Sent after the write, so that a listener reading the stored report finds the new one.
  emit("perf-report");
  badge.done(texts.done);
  return report;
}

function countDown(seconds: number, tell: (left: number) => void): Promise<void> {
  const start = performance.now();
  tell(seconds);
  const timer = setInterval(() => {
    // Worked out from the clock and not by counting ticks, which can come late: 12,600 ms into 30
    // seconds rounds to 13 and shows 17. A late tick can't show less than 0.
    tell(Math.max(0, seconds - Math.round((performance.now() - start) / 1000)));
  }, COUNTDOWN_MS);
  return new Promise((resolve) => {
    setTimeout(() => {
      clearInterval(timer);
      resolve();
    }, seconds * 1000);
  });
}

/** Browsers that can't observe this tell nothing. */
function observe(what: PerformanceObserverInit & { durationThreshold?: number }, run: (ms: number) => void): Undo {
  const observer = new PerformanceObserver((list) => {
    for (const { duration } of list.getEntries()) run(duration);
  });
  observer.observe(what);
  return () => observer.disconnect();
}

export const readPerfReport = () => readLocalJson(STORAGE_KEY) as PerfReport | null;

export function clearPerfReport(): void {
  try {
    localStorage.removeItem(STORAGE_KEY);
  } catch {
    // It stays, and is shown again.
  }
  emit("perf-report");
}

/** Draws for a while and tells how fast the screen really is. */
export function measureFrameRate(ms = 2_000): Promise<FrameStats | null> {
  const start = performance.now();
  const times: number[] = [];
  return new Promise((resolve) => {
    // Keeps asking for frames by itself, so nobody has to touch the page. The result is null if
    // fewer than ten usable gaps came together in that time.
    requestAnimationFrame(function onFrame(time) {
      times.push(time);
      if (time - start < ms) requestAnimationFrame(onFrame);
      else resolve(frameStats(times));
    });
  });
}

export function currentScreenLabel(page: Document): string {
  // An open chat wins over the marked navigation item. The label is also the key under which
  // frames are gathered, so screens with the same label share their statistics.
  if (page.querySelector(".v2-chat-screen")) return "المحادثة المفتوحة";
  const item = page.querySelector("nav.v2-nav [aria-current=page]");
  return item?.getAttribute("aria-label") || item?.textContent?.trim() || "شاشة أخرى";
}

/** What the page's scripts hold, where the browser tells. */
export function heapMB(): number | null {
  // `memory` is not in the standard types and exists only in some browsers, hence the cast and the
  // null.
  const { memory } = performance as Performance & { memory?: { usedJSHeapSize: number } };
  return memory ? roundTo(memory.usedJSHeapSize / MB) : null;
}
