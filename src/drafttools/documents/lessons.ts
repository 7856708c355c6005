import { toAsciiDigits } from "../../core/digits";

interface LessonStep {
  /** whole seconds from the start */
  time: number;
  instruction: string;
}

export interface LessonGuide {
  steps: LessonStep[];
  /** the numbers of the lines that are no steps of this video */
  invalid: number[];
}

export const MAX_STEPS_TEXT = 4_000;
const MOST_LINES = 30;

const STEP = /^\[?(?:(\d{1,2}):)?(\d{1,3}):([0-5]\d)\]?\s*(?:[–—-]\s*)?(?<=\s)(\S.{0,249})$/u;

/** Reads lines like "00:15 اخلط المكوّنات", for a video of so many seconds. */
export function parseLessonSteps(text: string, duration: number): LessonGuide {
  const guide: LessonGuide = { steps: [], invalid: [] };
  if (!Number.isFinite(duration) || duration <= 0 || text.length > MAX_STEPS_TEXT) return guide;
  for (const [at, line] of text.split(/\r?\n/).slice(0, MOST_LINES).entries()) {
    const typed = toAsciiDigits(line.trim());
    if (!typed) continue;
    const [, hours, minutes, seconds, instruction = ""] = STEP.exec(typed) ?? [];
    const time = Number(hours ?? 0) * 3_600 + Number(minutes) * 60 + Number(seconds);
    const isStep = time < duration && (hours === undefined || Number(minutes) < 60);
    if (isStep) guide.steps.push({ time, instruction });
    else guide.invalid.push(at + 1);
  }
  guide.steps.sort((one, other) => one.time - other.time);
  return guide;
}

/** As in "62:03". */
export const writeMinutes = (time: number): string => `${Math.floor(time / 60)}:${String(time % 60).padStart(2, "0")}`;
