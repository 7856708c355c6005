/**
 * One round: the drawer draws a secret word, the guesser picks it from three that look alike, a review judges.
 * Every function takes plain data and the time, and gives new data.
 */

export type Point = [x: number, y: number];

/** Points from [0, 0] to [1, 1] on a board of 16:10; the width is a share of the board's width. */
export interface Stroke {
  points: Point[];
  color: string;
  width: number;
}

export type Difficulty = "easy" | "medium" | "hard";
export type Phase = "drawing" | "guessing" | "review" | "finished";
export type Verdict = "valid" | "wrong-drawing" | "written-answer" | "uncertain";
export type RoundResult = "drawer-wins" | "guesser-wins" | "both-lose" | "no-contest";

export interface Round {
  drawer: string;
  guesser: string;
  options: string[];
  /**
   * One of `options`, as makeDrawRound checks. drawView leaves it out for the guesser until the
   * round is finished.
   */
  answer: string;
  phase: Phase;
  /**
   * In milliseconds, on the same scale as `now`. It ends drawing and guessing; review has no time
   * limit, so there the last value just stays.
   */
  deadline: number;
  /**
   * The time of the last accepted event. drawStep takes no earlier time, so a round cannot run
   * backwards.
   */
  clock: number;
  strokes: Stroke[];
  guess: string | null;
  result: RoundResult | null;
}

/** The round as one player may see it. */
export type RoundView = Omit<Round, "answer"> & { answer?: string };

export type DrawEvent =
  | { type: "tick" }
  | { type: "stroke"; actor: string; points: Point[]; color?: string; width?: number }
  | { type: "undo" | "clear" | "submit"; actor: string }
  | { type: "guess"; actor: string; choice: string }
  | { type: "review"; actor: string; verdict: Verdict };

export const REVIEWER = "trusted-review-service";
export const MAX_POINTS = 128;
const MAX_STROKES = 500;
const DRAWING_MS = 60_000;
const GUESSING_MS = 20_000;

/**
 * The three words of a row become the options, so they must differ or makeDrawRound refuses them.
 * Each of them can be the answer.
 */
const DECK: [difficulty: Difficulty, words: [string, string, string]][] = [
  ["easy", ["tree", "car", "house"]],
  ["easy", ["fish", "chair", "sun"]],
  ["medium", ["umbrella", "parasol", "tent"]],
  ["medium", ["guitar", "violin", "cello"]],
  ["hard", ["grand-piano", "upright-piano", "organ"]],
  ["hard", ["sailboat", "catamaran", "canoe"]],
];

const copyStroke = ({ points, color, width }: Stroke): Stroke => ({
  points: points.map(([x, y]) => [x, y]),
  color,
  width,
});

/**
 * The spread alone would share the arrays with the old round, and the push and pop in `apply`
 * would then change that one too.
 */
const copyRound = (round: Round): Round => ({
  ...round,
  options: [...round.options],
  strokes: round.strokes.map(copyStroke),
});

export function makeDrawRound(start: {
  drawer: string;
  guesser: string;
  options: string[];
  answer: string;
  now: number;
}): Round {
  const { drawer, guesser, options, answer, now } = start;
  const playersFit = drawer && guesser && drawer !== guesser;
  const wordsFit = Array.isArray(options) && options.length === 3 && new Set(options).size === 3;
  if (!playersFit || !wordsFit || !options.includes(answer) || !Number.isInteger(now) || now < 0)
    throw new Error("invalid round");
  return {
    drawer,
    guesser,
    options: [...options],
    answer,
    phase: "drawing",
    deadline: now + DRAWING_MS,
    clock: now,
    strokes: [],
    guess: null,
    result: null,
  };
}

/**
 * Number.isFinite converts nothing, so the string "0.5" is refused along with NaN and Infinity.
 */
const inBoard = (value: unknown) => Number.isFinite(value) && (value as number) >= 0 && (value as number) <= 1;
const isPoint = (point: unknown) => Array.isArray(point) && point.length === 2 && point.every(inBoard);

function isStroke({ points, color, width }: Stroke): boolean {
  if (!Array.isArray(points) || points.length === 0 || points.length > MAX_POINTS || !points.every(isPoint))
    return false;
  if (typeof color !== "string" || !/^#[0-9a-f]{6}$/i.test(color)) return false;
  return Number.isFinite(width) && width >= 0.001 && width <= 0.05;
}

/**
 * Reads the guess only for "valid", where a null guess (time ran out) counts as wrong and the
 * drawer wins. An unknown verdict gives undefined, which `apply` refuses.
 */
function judge(round: Round, verdict: Verdict): RoundResult | undefined {
  if (verdict === "valid") return round.guess === round.answer ? "guesser-wins" : "drawer-wins";
  if (verdict === "wrong-drawing") return "guesser-wins";
  if (verdict === "written-answer") return "both-lose";
  if (verdict === "uncertain") return "no-contest";
  return undefined;
}

/**
 * Changes the round it is given. The two checks stand in this order so that one late event can
 * cross both: from a start at 0, a tick at 85000 passes 60000, moves the deadline to 80000, passes
 * that as well and lands in review.
 */
function passDeadlines(round: Round, now: number): void {
  if (round.phase === "drawing" && now >= round.deadline) {
    round.phase = "guessing";
    // Counted from the old deadline, not from `now`, so a late event does not lengthen the
    // guessing time.
    round.deadline += GUESSING_MS;
  }
  if (round.phase === "guessing" && now >= round.deadline) round.phase = "review";
}

/** Applies the event to a round of its own; false when the rules refuse it. */
function apply(round: Round, event: DrawEvent, now: number): boolean {
  const draws = round.phase === "drawing" && "actor" in event && event.actor === round.drawer;
  switch (event.type) {
    case "tick":
      return true;
    case "stroke": {
      // The defaults stand in only for undefined; a null colour or width goes on to isStroke and
      // is refused.
      const { points, color = "#171717", width = 0.008 } = event;
      const stroke = { points, color, width };
      if (!draws || round.strokes.length >= MAX_STROKES || !isStroke(stroke)) return false;
      round.strokes.push(copyStroke(stroke));
      return true;
    }
    case "undo":
      // On an empty board `pop` gives undefined, so the undo is refused, whereas a clear of an
      // empty board is accepted.
      return draws && round.strokes.pop() !== undefined;
    case "clear":
      if (draws) round.strokes = [];
      return draws;
    case "submit":
      if (!draws) return false;
      round.phase = "guessing";
      // Counted from `now`, so an early submit still leaves the guesser 20 seconds: submitted at
      // 10000, the deadline is 30000.
      round.deadline = now + GUESSING_MS;
      return true;
    case "guess":
      if (round.phase !== "guessing" || event.actor !== round.guesser) return false;
      if (!round.options.includes(event.choice)) return false;
      round.guess = event.choice;
      round.phase = "review";
      return true;
    case "review": {
      const result = judge(round, event.verdict);
      if (round.phase !== "review" || event.actor !== REVIEWER || !result) return false;
      round.result = result;
      round.phase = "finished";
      return true;
    }
    default:
      return false;
  }
}

/** The round after one event. Deadlines pass first, so that a late event is judged in the phase that time has reached. */
export function drawStep(round: Round, event: DrawEvent, now: number): Round {
  if (!Number.isInteger(now) || now < round.clock) throw new Error("invalid clock");
  if (round.phase === "finished") throw new Error("invalid action");
  // The work is done on a copy, so a refused event leaves the caller's round untouched. That
  // includes a deadline passed on the way: the new phase is kept only once some event, such as a
  // tick, is accepted.
  const next = { ...copyRound(round), clock: now };
  passDeadlines(next, now);
  if (!apply(next, event, now)) throw new Error("invalid action");
  return next;
}

export function drawView(round: Round, actor: string): RoundView {
  if (actor !== round.drawer && actor !== round.guesser) throw new Error("not participant");
  // Taking `answer` out here leaves the guesser's view without the key at all, not with an empty
  // one.
  const { answer, ...view } = copyRound(round);
  return actor === round.drawer || round.phase === "finished" ? { ...view, answer } : view;
}

/** A word to draw, with the three to choose from turned so that the answer does not always stand in one place. */
export function drawPrompt(difficulty: Difficulty, random: number): { answer: string; options: string[] } {
  if (!Number.isFinite(random) || random < 0 || random >= 1) throw new Error("bad random");
  const prompts = DECK.filter(([level]) => level === difficulty).flatMap(([, words]) =>
    words.map((answer) => ({ answer, words })),
  );
  // One number picks both the word and the turn. For "easy" and 0.4, floor(0.4 * 6) = 2 gives
  // "house"; floor(398.8) % 3 = 2 then puts the options as house, tree, car. An unknown difficulty
  // leaves no prompts, so the index finds nothing.
  const prompt = prompts[Math.floor(random * prompts.length)];
  if (!prompt) throw new Error("bad difficulty");
  const turn = Math.floor(random * 997) % 3;
  return { answer: prompt.answer, options: [...prompt.words.slice(turn), ...prompt.words.slice(0, turn)] };
}
