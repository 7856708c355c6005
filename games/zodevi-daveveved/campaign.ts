/*
 * Keeps the star record of a campaign and derives from it which cases are open, how hard each one
 * is and which achievements hold. A record is a plain value: recordStage and mergeCampaign return
 * a new one and leave their arguments alone. Functions that take a campaign pass it through
 * validated, so a malformed record throws before anything is computed from it. caseStars turns a
 * closed case into the number that recordStage accepts, and saveCampaign and loadCampaign carry
 * the record to and from JSON text.
 */
import { type CareerProgress, type ClosedCase, hasWon, parseSave, progressView } from "./career";
import { DEADLINES, type Limits } from "./case";

/** The archive: fifteen cases in five chapters, each worth up to three stars. One star opens the next case. */
export type ChapterCampaign = { version: 1; stars: number[] };

export type StageConfig = {
  stage: number;
  chapter: number;
  case: number;
  bots: number;
  skill: number;
  limits: Limits;
};

export const CHAPTERS = [
  { id: 1, bots: 3, skill: 1, investigate: 240_000 },
  { id: 2, bots: 4, skill: 0.95, investigate: 210_000 },
  { id: 3, bots: 5, skill: 0.9, investigate: 180_000 },
  { id: 4, bots: 6, skill: 0.85, investigate: 165_000 },
  { id: 5, bots: 7, skill: 0.8, investigate: 150_000 },
] as const;
export const CASES_PER_CHAPTER = 3;
export const STAGES = CHAPTERS.length * CASES_PER_CHAPTER;

const MOST_STARS = 3;
/**
 * Taken off once per earlier case in the chapter, so at most 10 seconds. Each chapter starts at
 * least 15 seconds below the one before, so the limit still falls from one chapter to the next.
 */
const SHORTER_EACH_CASE_MS = 5_000;

/**
 * Thresholds must stay in ascending order, because rankFor takes the last one that the level
 * reaches.
 */
export const RANKS = [
  [1, "rookie"],
  [3, "investigator"],
  [5, "inspector"],
  [8, "chief"],
  [12, "legend"],
] as const;
export type Rank = (typeof RANKS)[number][1];

export const newCampaign = (): ChapterCampaign => ({ version: 1, stars: Array(STAGES).fill(0) });

const areStars = (stars: unknown): stars is number =>
  Number.isInteger(stars) && (stars as number) >= 0 && (stars as number) <= MOST_STARS;

/**
 * Stars must form an unbroken run from the first case: [2, 1, 0, ...] passes, [0, 1, ...] throws,
 * since a case can only be solved after the one before it. The result holds a copied array and
 * drops unknown properties.
 */
function validated(campaign: ChapterCampaign): ChapterCampaign {
  // Parsed JSON may be null; the fallback makes that end in the same "invalid campaign" error
  // instead of a TypeError.
  const { version, stars } = campaign ?? {};
  const isRun = (list: number[]) => list.every((count, stage) => count === 0 || stage === 0 || list[stage - 1] !== 0);
  if (version !== 1 || !Array.isArray(stars) || stars.length !== STAGES || !stars.every(areStars) || !isRun(stars)) {
    throw new Error("invalid campaign");
  }
  return { version, stars: [...stars] };
}

const isStage = (stage: number): boolean => Number.isInteger(stage) && stage >= 0 && stage < STAGES;
/**
 * Has no upper bound of its own: in a completed campaign, index 15 would look open, so
 * stageUnlocked tests isStage first.
 */
const isOpen = (stars: readonly number[], stage: number): boolean => stage === 0 || Boolean(stars[stage - 1]);

export function stageUnlocked(campaign: ChapterCampaign, stage: number): boolean {
  const { stars } = validated(campaign);
  return isStage(stage) && isOpen(stars, stage);
}

/**
 * Stage 2 is the third case of chapter 1: two earlier cases take 10,000 off 240,000, which leaves
 * 230,000 to investigate. The voting time is the same for every stage.
 */
export function stageConfig(stage: number): StageConfig {
  const chapter = CHAPTERS[Math.floor(stage / CASES_PER_CHAPTER)];
  // The chapter lookup rounds down, so a fractional stage such as 0.5 would find a chapter;
  // isStage is what refuses it.
  if (!isStage(stage) || !chapter) throw new Error("unknown stage");
  const earlier = stage % CASES_PER_CHAPTER;
  const investigate = chapter.investigate - earlier * SHORTER_EACH_CASE_MS;
  const { id, bots, skill } = chapter;
  return { stage, chapter: id, case: earlier + 1, bots, skill, limits: { investigate, vote: DEADLINES.vote } };
}

/** One star for winning, one for speed, one for a sharp vote. */
export function caseStars(
  view: ClosedCase & { culprit?: string; you?: string },
  investigateLeft: number,
  investigateLimit: number,
  votes: Readonly<Record<string, string>>,
): number {
  const { phase, role, culprit, you = "" } = view;
  if (phase !== "finished" || !hasWon(view)) return 0;
  // Half of the limit or more must be left: with a limit of 180,000, the star needs at least
  // 90,000.
  const isQuick = Number.isFinite(investigateLeft) && investigateLimit > 0 && 2 * investigateLeft >= investigateLimit;
  const named = Object.values(votes);
  const against = named.filter((choice) => choice === culprit).length;
  const own = Object.hasOwn(votes, you) ? votes[you] : undefined;
  // A culprit earns this star when fewer than half of the cast votes name them: one of three is
  // enough, one of two is not. A detective must have voted for the culprit personally.
  const isSharp = role === "culprit" ? 2 * against < named.length : own !== undefined && own === culprit;
  return 1 + Number(isQuick) + Number(isSharp);
}

export function recordStage(campaign: ChapterCampaign, stage: number, stars: number): ChapterCampaign {
  const { version, stars: before } = validated(campaign);
  if (!stageUnlocked(campaign, stage)) throw new Error("stage locked");
  if (!areStars(stars)) throw new Error("invalid stars");
  // The best result stays, so replaying a case for 1 star after earning 2 keeps the 2. Recording 0
  // is allowed and leaves the next case locked.
  return validated({ version, stars: before.map((best, index) => (index === stage ? Math.max(best, stars) : best)) });
}

export function campaignView(campaign: ChapterCampaign) {
  const { stars } = validated(campaign);
  // Because the stars form an unbroken run, the first zero is both the next case to solve and the
  // end of the open ones; no zero means that the archive is complete.
  const next = stars.indexOf(0);
  return {
    total: stars.reduce((sum, count) => sum + count, 0),
    max: STAGES * MOST_STARS,
    next: next < 0 ? null : next,
    completed: next < 0,
    chapters: CHAPTERS.map(({ id, bots }, index) => {
      const first = index * CASES_PER_CHAPTER;
      const own = stars.slice(first, first + CASES_PER_CHAPTER);
      const cases = own.map((count, offset) => ({
        stage: first + offset,
        stars: count,
        unlocked: isOpen(stars, first + offset),
      }));
      return { id, bots, unlocked: isOpen(stars, first), cleared: !own.includes(0), stars: own, cases };
    }),
  };
}

export function mergeCampaign(a: ChapterCampaign, b: ChapterCampaign): ChapterCampaign {
  const [{ stars }, other] = [validated(a), validated(b)];
  // The higher count wins case by case. Two unbroken runs merge into a run as long as the longer
  // one, so the final validation holds.
  return validated({ version: 1, stars: stars.map((count, stage) => Math.max(count, other.stars[stage] ?? 0)) });
}

/** An earlier form of the game only counted the chapters that were open: each case before the last of them gets a star. */
export function migrateChapters(old: unknown): ChapterCampaign {
  const { unlocked } = (old ?? {}) as { unlocked?: unknown };
  // The old count may be a number or numeric text; other text becomes NaN and leads to an empty
  // campaign.
  const count = typeof unlocked === "string" && unlocked.trim() ? Number(unlocked) : unlocked;
  if (!Number.isInteger(count) || (count as number) < 1) return newCampaign();
  // Three open chapters mean that two are solved, so 3 * 2 = 6 cases get a star. Counts above five
  // are capped, which gives 12.
  const solved = CASES_PER_CHAPTER * (Math.min(CHAPTERS.length, count as number) - 1);
  return { version: 1, stars: newCampaign().stars.map((_, stage) => Number(stage < solved)) };
}

export const saveCampaign = (campaign: ChapterCampaign): string => JSON.stringify(validated(campaign));
export const loadCampaign = (text: unknown): ChapterCampaign => validated(parseSave(text) as ChapterCampaign);

/**
 * Level 7 passes the thresholds 1, 3 and 5, so the last match gives "inspector". A level below 1
 * matches none and falls back to "rookie".
 */
export const rankFor = (level: number): Rank => RANKS.filter(([from]) => level >= from).at(-1)?.[1] ?? "rookie";

export function achievementsFor(progress: CareerProgress, campaign: ChapterCampaign): string[] {
  const { rounds, wins, level } = progressView(progress);
  const { chapters, completed, total, max } = campaignView(campaign);
  const earned: [id: string, holds: boolean][] = [
    ["first-case", rounds >= 1],
    ["first-win", wins >= 1],
    ["ten-cases", rounds >= 10],
    ["ten-wins", wins >= 10],
    ["three-stars", campaign.stars.includes(MOST_STARS)],
    ...chapters.map(({ id, cleared }): [string, boolean] => [`chapter-${id}`, cleared]),
    ["archive-complete", completed],
    ["perfect-archive", total === max],
    ["level-5", level >= 5],
    ["level-10", level >= 10],
  ];
  return earned.flatMap(([id, holds]) => (holds ? [id] : []));
}
