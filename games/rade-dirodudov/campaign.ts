/*
 * Keeps the player's record against the robot and books match results into it. Stored data of
 * unknown shape goes through `sanitize`, which `merge`, `sameProgress` and `applyResult` start
 * from, so they work on a complete record within the caps. `applyResult` checks the match, works
 * out stars and XP, then updates the counters before it tests the achievements. Records are
 * rebuilt and the one passed in stays unchanged, so the caller has to store the returned one.
 */
import { STAGES } from "./robot";
import type { Difficulty } from "./round";

const ACHIEVEMENTS = ["first-win", "stage-3", "hard-win", "perfect", "ten-matches", "campaign", "all-stars"] as const;
export type Achievement = (typeof ACHIEVEMENTS)[number];

/**
 * Ascending by first level: `levelOf` takes the last entry that the level has reached.
 */
const TITLES = [
  [1, "novice"],
  [3, "sketcher"],
  [5, "artist"],
  [8, "master"],
  [12, "legend"],
] as const;
export type Title = (typeof TITLES)[number][1];

const XP_CAP = 10_000_000;
const COUNT_CAP = 1_000_000;
const MULTIPLIER: Record<Difficulty, number> = { easy: 1, medium: 1.5, hard: 2 };

export interface Progress {
  v: 1;
  /** The highest open stage; it always follows from the stars. */
  unlocked: number;
  stars: Record<number, number>;
  xp: number;
  matches: number;
  wins: number;
  hardWins: number;
  achievements: Achievement[];
}

export interface MatchResult {
  /**
   * `null` is a match outside the campaign, which then needs `difficulty`; a stage brings its own.
   */
  stage: number | null;
  difficulty?: Difficulty;
  /** The player's and the robot's. */
  points: [number, number];
  total: number;
}

export interface Reward {
  progress: Progress;
  won: boolean;
  stars: number;
  xp: number;
  opened: number | null;
  achievements: Achievement[];
  levelUp: boolean;
}

export function blank(): Progress {
  return { v: 1, unlocked: 1, stars: {}, xp: 0, matches: 0, wins: 0, hardWins: 0, achievements: [] };
}

const isCount = (value: unknown): value is number => Number.isInteger(value) && (value as number) >= 0;
const count = (value: unknown, cap: number) => (isCount(value) ? Math.min(value, cap) : 0);
const isObject = (value: unknown): value is Record<string, unknown> => typeof value === "object" && value !== null;
const listed = (value: unknown, item: unknown) => Array.isArray(value) && value.includes(item);

/** Makes a sound record of any stored value: this phone's, the account's, or one of the first format. */
export function sanitize(value: unknown): Progress {
  const clean = blank();
  if (!isObject(value)) return clean;
  clean.xp = count(value.xp, XP_CAP);
  clean.matches = count(value.matches, COUNT_CAP);
  // Wins can't exceed matches, nor hard wins the wins: 5 wins in 3 matches become 3.
  clean.wins = Math.min(count(value.wins, COUNT_CAP), clean.matches);
  clean.hardWins = Math.min(count(value.hardWins, COUNT_CAP), clean.wins);
  const stored = isObject(value.stars) ? value.stars : {};
  for (const { stage } of STAGES) {
    // The first format listed the cleared stages as `completed`, without stars.
    const stars = count(stored[stage], 3) || Number(listed(value.completed, stage));
    if (!stars) continue;
    clean.stars[stage] = stars;
    // The last stage with stars in list order decides, even when an earlier one has none.
    clean.unlocked = Math.min(STAGES.length, stage + 1);
  }
  clean.achievements = ACHIEVEMENTS.filter((id) => listed(value.achievements, id));
  return clean;
}

/** Joins two copies: nothing that either earned is lost, and nothing counts twice. */
export function merge(one: unknown, other: unknown): Progress {
  const [a, b] = [sanitize(one), sanitize(other)];
  const stars = STAGES.map(({ stage }) => [stage, Math.max(a.stars[stage] ?? 0, b.stars[stage] ?? 0)]);
  // Higher values are taken, not sums, since both copies may contain the same matches: 500 and 300
  // XP give 500. Another `sanitize` derives `unlocked` from the joined stars and drops repeated
  // achievements.
  return sanitize({
    xp: Math.max(a.xp, b.xp),
    matches: Math.max(a.matches, b.matches),
    wins: Math.max(a.wins, b.wins),
    hardWins: Math.max(a.hardWins, b.hardWins),
    stars: Object.fromEntries(stars),
    achievements: [...a.achievements, ...b.achievements],
  });
}

/** Sanitising writes every record's fields in one order, so equal progress has equal text. */
export function sameProgress(one: unknown, other: unknown): boolean {
  return JSON.stringify(sanitize(one)) === JSON.stringify(sanitize(other));
}

/**
 * A draw gives 0 stars, like a loss. 3:0 gives 3, 3:1 gives 2 and 3:2 gives 1; a robot without
 * points means 3 stars even at 1:0.
 */
export function starsFor([player, robot]: [number, number]): number {
  if (player <= robot) return 0;
  if (robot === 0) return 3;
  return player - robot >= 2 ? 2 : 1;
}

/**
 * The first levels start at 0, 100, 300 and 600 XP, so level 3 is 300 XP long.
 */
const levelStart = (level: number) => 50 * level * (level - 1);

/**
 * 350 XP is level 3, "sketcher": 50 into a span of 300. A value that isn't a count, or lies above
 * the cap, is treated as 0.
 */
export function levelOf(experience: number) {
  const xp = isCount(experience) && experience <= XP_CAP ? experience : 0;
  let level = 1;
  while (levelStart(level + 1) <= xp) level++;
  const title: Title = TITLES.filter(([from]) => from <= level).at(-1)?.[1] ?? "novice";
  return { level, xp, into: xp - levelStart(level), span: 100 * level, title };
}

const EARNED: Record<Achievement, (progress: Progress) => boolean> = {
  "first-win": ({ wins }) => wins > 0,
  "stage-3": ({ stars }) => Boolean(stars[3]),
  "hard-win": ({ hardWins }) => hardWins > 0,
  perfect: ({ stars }) => Object.values(stars).includes(3),
  "ten-matches": ({ matches }) => matches >= 10,
  campaign: ({ stars }) => STAGES.every(({ stage }) => stars[stage]),
  "all-stars": ({ stars }) => STAGES.every(({ stage }) => stars[stage] === 3),
};

/** Books a finished match against the robot. */
export function applyResult(before: unknown, { stage: number, difficulty, points, total }: MatchResult): Reward {
  const progress = sanitize(before);
  const pointsFit = Array.isArray(points) && points.length === 2 && points.every(isCount);
  if (!pointsFit || !Number.isInteger(total) || points[0] + points[1] > total) throw new Error("bad result");

  // `null` means no stage, `undefined` an unknown one, which the next line rejects.
  const stage = number == null ? null : STAGES.find((one) => one.stage === number);
  if (stage === undefined || (stage && stage.stage > progress.unlocked)) throw new Error("stage locked");
  const level = stage?.difficulty ?? difficulty;
  if (!level || !Object.hasOwn(MULTIPLIER, level)) throw new Error("bad difficulty");

  const stars = starsFor(points);
  const won = stars > 0;
  // On medium, 3:1 gives (30 + 20) * 1.5 = 75; a loss still earns XP.
  let xp = Math.round((10 * points[0] + (won ? 20 : 5)) * MULTIPLIER[level]);
  let opened: number | null = null;
  if (stage) {
    const held = progress.stars[stage.stage] ?? 0;
    if (stars > held) {
      // The stage bonus isn't multiplied. First stars on stage 2 add 60; going from 1 to 3 stars
      // adds 30, and equalling the held stars adds nothing.
      xp += held ? 15 * (stars - held) : 40 + 10 * stage.stage;
      progress.stars[stage.stage] = stars;
    }
    // Winning an older stage again opens nothing, nor does winning the last one.
    if (won && stage.stage === progress.unlocked && stage.stage < STAGES.length) opened = stage.stage + 1;
  }

  progress.unlocked = opened ?? progress.unlocked;
  progress.matches = Math.min(COUNT_CAP, progress.matches + 1);
  progress.wins = Math.min(COUNT_CAP, progress.wins + Number(won));
  progress.hardWins = Math.min(COUNT_CAP, progress.hardWins + Number(won && level === "hard"));
  progress.xp = Math.min(XP_CAP, progress.xp + xp);
  // Tested after the counters and stars have been updated, so this match counts; achievements
  // already held aren't reported again.
  const achievements = ACHIEVEMENTS.filter((id) => !progress.achievements.includes(id) && EARNED[id](progress));
  progress.achievements = ACHIEVEMENTS.filter((id) => progress.achievements.includes(id) || achievements.includes(id));

  const levelUp = levelOf(progress.xp).level > levelOf(Math.max(0, progress.xp - xp)).level;
  return { progress: sanitize(progress), won, stars, xp, opened, achievements, levelUp };
}
