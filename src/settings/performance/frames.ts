/** How smoothly a run of frames was drawn. Times in ms. */
export interface FrameStats {
  fps: number;
  /** the time between two frames, in the middle of all */
  frameMs: number;
  /** the slowest twentieth took longer than this */
  slowMs: number;
  /** percentage of frames that took half as long again as usual */
  late: number;
  /** how many were counted */
  frames: number;
}

export interface ScreenStats {
  screen: string;
  stats: FrameStats;
}

const MIN_GAPS = 10;
/** After so long the page was frozen or away; that says nothing of its smoothness. */
const GAP_END = 2_000;
const USED_FOR_MS = 700;

export function roundTo(value: number, decimals = 1): number {
  const factor = 10 ** decimals;
  return Math.round(value * factor) / factor;
}

/** Nothing while there are too few frames to say anything. */
export function frameStats(times: readonly number[]): FrameStats | null {
  return gapStats(times.slice(1).map((time, index) => time - (times[index] ?? 0)));
}

function gapStats(all: readonly number[]): FrameStats | null {
  const gaps = all.filter((gap) => Number.isFinite(gap) && gap > 0).sort((one, other) => one - other);
  if (gaps.length < MIN_GAPS) return null;
  const at = (share: number) => gaps[Math.floor(share * gaps.length)] as number;
  const total = gaps.reduce((sum, gap) => sum + gap, 0);
  const late = gaps.filter((gap) => gap > 1.5 * at(0.5)).length;
  return {
    fps: roundTo((gaps.length * 1000) / total),
    frameMs: roundTo(at(0.5), 2),
    slowMs: roundTo(at(0.95)),
    late: roundTo((late * 100) / gaps.length),
    frames: gaps.length,
  };
}

/** Whether the page still counts as being used. */
export const withinInputWindow = (lastInput: number, now: number, window = USED_FOR_MS): boolean =>
  now - lastInput <= window;

/** Knows the frame before, and forgets it where frames were not followed. */
class FrameChain {
  private last: number | undefined;

  break(): void {
    this.last = undefined;
  }

  /** The time since the frame before, where it counts. */
  next(time: number): number | undefined {
    const gap = this.last === undefined ? 0 : time - this.last;
    this.last = time;
    return gap > 0 && gap < GAP_END ? gap : undefined;
  }
}

/** Collects the gaps between frames over several bursts of use. */
export class FrameGapSampler {
  private readonly chain = new FrameChain();
  private gaps: number[] = [];

  get size(): number {
    return this.gaps.length;
  }

  /** The next frame starts anew: the time since the last burst is no gap. */
  burst(): void {
    this.chain.break();
  }

  tick(time: number): void {
    const gap = this.chain.next(time);
    if (gap) this.gaps.push(gap);
  }

  /** Gives the statistics once there are enough gaps, and starts collecting again. */
  take(count: number): FrameStats | null {
    if (this.gaps.length < count) return null;
    const stats = gapStats(this.gaps);
    this.gaps = [];
    return stats;
  }

  reset(): void {
    this.gaps = [];
    this.chain.break();
  }
}

/** Files each gap under the screen that was showing. */
export class ScreenFrameRecorder {
  private readonly chain = new FrameChain();
  private readonly gaps = new Map<string, number[]>();

  burst(): void {
    this.chain.break();
  }

  tick(time: number, screen: string): void {
    const gap = this.chain.next(time);
    if (!gap) return;
    const known = this.gaps.get(screen);
    if (known) known.push(gap);
    else this.gaps.set(screen, [gap]);
  }

  /** The worst screen comes first. */
  summary(): { overall: FrameStats | null; screens: ScreenStats[] } {
    const screens = [...this.gaps].flatMap(([screen, gaps]) => {
      const stats = gapStats(gaps);
      return stats ? [{ screen, stats }] : [];
    });
    screens.sort((one, other) => other.stats.late - one.stats.late);
    return { overall: gapStats([...this.gaps.values()].flat()), screens };
  }
}
