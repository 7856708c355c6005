/*
 * Runs a campaign of stages on top of a kingdom: it keeps a record of progress, pays rewards into
 * the kingdom and sets how the robot rival behaves. Events go through progressStep, which works on
 * validated copies and returns a new record, a new kingdom and notes of what happened. Stored text
 * passes through the same validation on its way in and out. The completed list is the base of it
 * all: it holds the ids from 1 upwards without a gap, and the current stage is read from its
 * length.
 */
import { type BattleOutcome, battlePreview, resolveBattle } from "./battle";
import {
  type BotStyle,
  type Building,
  capacity,
  copyKingdom,
  isCount,
  type Kingdom,
  RESOURCES,
  type Stock,
} from "./kingdom";

export type Goal = Building | "troops" | "xp" | "wins";
type CampaignBot = {
  style: BotStyle;
  /** Milliseconds between its turns. */
  every: number;
  /** The share of its army that it raids with; 0 never raids. */
  raid: number;
};
/**
 * All goals of a stage must hold at the same time. The reward goes to the kingdom's stores, the xp
 * to the campaign's own count.
 */
export type CampaignStage = { id: number; goal: [Goal, number][]; bot: CampaignBot; reward: Stock; xp: number };

const stage = (
  id: number,
  goal: CampaignStage["goal"],
  [style, every, raid]: [BotStyle, number, number],
  [gold, wood, stone, food]: [number, number, number, number],
  xp: number,
): CampaignStage => ({ id, goal, bot: { style, every, raid }, reward: { gold, wood, stone, food }, xp });

// biome-ignore format: a table reads best as rows
const LAST_STAGE = stage(8, [["castle", 5], ["wins", 6]], ["guard", 8000, 0.7], [500, 400, 400, 400], 250);

// biome-ignore format: a table reads best as rows
export const CAMPAIGN_STAGES: readonly CampaignStage[] = [
  stage(1, [["castle", 2]], ["builder", 15000, 0], [60, 60, 60, 60], 30),
  stage(2, [["sawmill", 2], ["farm", 2]], ["builder", 14000, 0], [80, 80, 80, 80], 50),
  stage(3, [["troops", 20]], ["balanced", 13000, 0], [100, 0, 0, 120], 75),
  stage(4, [["wins", 1]], ["balanced", 12000, 0.3], [150, 100, 100, 100], 100),
  stage(5, [["castle", 3], ["xp", 100]], ["balanced", 11000, 0.3], [200, 150, 150, 150], 125),
  stage(6, [["quarry", 3], ["wins", 3]], ["guard", 10000, 0.5], [250, 200, 200, 200], 150),
  stage(7, [["castle", 4], ["troops", 60]], ["guard", 9000, 0.5], [300, 250, 250, 300], 175),
  LAST_STAGE,
];
export const MAX_STAGE = CAMPAIGN_STAGES.length;

export type KingdomsProgress = {
  format: "zorva.kingdoms.progress";
  schema: 1;
  /**
   * Derived from completed each time a record is validated; a stored value is not read.
   */
  stage: number;
  completed: number[];
  achievements: Achievement[];
  xp: number;
  /** The kingdom's XP that the campaign XP already holds. */
  seenXp: number;
  wins: number;
  defenses: number;
};

/**
 * The names are stored in saved records, so renaming one makes records that hold it fail
 * validation. Their order here is also the order in which they are checked and joined.
 */
export const ACHIEVEMENT_TESTS = {
  builder: (k) => k.buildings.castle >= 3,
  army: (k) => k.troops >= 20,
  veteran: (_, p) => p.xp >= 500,
  wealth: (k) => RESOURCES.every((name) => k.resources[name] >= 250),
  "first-victory": (_, p) => p.wins >= 1,
  warlord: (_, p) => p.wins >= 10,
  defender: (_, p) => p.defenses >= 3,
  campaign: (_, p) => p.completed.length === MAX_STAGE,
} satisfies Record<string, (kingdom: Kingdom, progress: KingdomsProgress) => boolean>;

export type Achievement = keyof typeof ACHIEVEMENT_TESTS;
export const ACHIEVEMENT_IDS = Object.keys(ACHIEVEMENT_TESTS) as Achievement[];

const FORMAT = "zorva.kingdoms.progress";
const MOST_XP = 1_000_000_000;
const MOST_BATTLES = 10_000_000;
const LONGEST_SAVE = 4000;

/**
 * With all stages completed the number stays at the last one instead of going past it.
 */
const stageAfter = (completed: number[]): number => Math.min(MAX_STAGE, completed.length + 1);

export const newProgress = (): KingdomsProgress => ({
  format: FORMAT,
  schema: 1,
  stage: 1,
  completed: [],
  achievements: [],
  xp: 0,
  seenXp: 0,
  wins: 0,
  defenses: 0,
});

/**
 * Every field is unknown here, so the compiler demands a check before a stored value is used.
 */
type Stored = { [K in keyof KingdomsProgress]?: unknown };

/** Turns what was stored into a clean record, or fails. Records of the first form knew only stages and achievements. */
export function validateProgress(value: unknown): KingdomsProgress {
  if (typeof value !== "object" || value === null) throw new Error("invalid progress");
  const stored: Stored = value;
  // Only a record with neither field counts as the first form; one with just a format or just a
  // schema is refused below.
  const firstForm = stored.format === undefined && stored.schema === undefined;
  if (!firstForm && (stored.format !== FORMAT || stored.schema !== 1)) throw new Error("unknown progress");

  const completed = readCompleted(stored.completed);
  const entries: unknown[] = Array.isArray(stored.achievements) ? stored.achievements : [];
  if (entries.length > ACHIEVEMENT_IDS.length) throw new Error("invalid progress");
  const achievements = [...new Set(entries)].filter((id): id is Achievement =>
    ACHIEVEMENT_IDS.includes(id as Achievement),
  );
  // The set has already dropped repeats, so in the present form a repeated id is refused as well
  // as an unknown one.
  if (!firstForm && achievements.length < entries.length) throw new Error("unknown achievement");

  // The first form's counters are not taken over, whatever they hold. In the present form a
  // missing counter fails, except defenses, which is read as 0.
  const counter = (counted: unknown, most: number): number => {
    if (firstForm) return 0;
    if (!isCount(counted) || counted > most) throw new Error("invalid progress");
    return counted;
  };
  return {
    format: FORMAT,
    schema: 1,
    stage: stageAfter(completed),
    completed,
    achievements,
    xp: counter(stored.xp, MOST_XP),
    seenXp: counter(stored.seenXp, Number.MAX_SAFE_INTEGER),
    wins: counter(stored.wins, MOST_BATTLES),
    defenses: counter(stored.defenses ?? 0, MOST_BATTLES),
  };
}

/**
 * Anything but a list reads as no stages. Repeats and order are forgiven, gaps are not: [2, 1, 1]
 * gives [1, 2], but in [1, 3] the 3 stands where 2 must be, and it throws.
 */
function readCompleted(stored: unknown): number[] {
  const entries: unknown[] = Array.isArray(stored) ? stored : [];
  if (entries.length > MAX_STAGE) throw new Error("invalid progress");
  const ids = [...new Set(entries)].map((id) => {
    if (!isCount(id) || id < 1 || id > MAX_STAGE) throw new Error("invalid stage");
    return id;
  });
  ids.sort((a, b) => a - b);
  if (ids.some((id, index) => id !== index + 1)) throw new Error("stages out of order");
  return ids;
}

export const saveProgress = (progress: KingdomsProgress): string => JSON.stringify(validateProgress(progress));

export function loadProgress(text: string): KingdomsProgress {
  // The length is checked before parsing, so an oversized text costs no work. Text that is not
  // JSON fails with the parser's own error.
  if (typeof text !== "string" || text.length > LONGEST_SAVE) throw new Error("invalid progress");
  return validateProgress(JSON.parse(text));
}

/** Joins two copies of one campaign. The copy whose kingdom is on screen comes first: its bookmark holds. */
export function mergeProgress(onScreen: KingdomsProgress, other: KingdomsProgress): KingdomsProgress {
  // Both lists are free of gaps once validated, so the longer one contains the shorter and can
  // stand for both. Counters take the larger value because a sum would count the shared past
  // twice.
  const a = validateProgress(onScreen);
  const b = validateProgress(other);
  return validateProgress({
    ...a,
    completed: b.completed.length > a.completed.length ? b.completed : a.completed,
    achievements: ACHIEVEMENT_IDS.filter((id) => a.achievements.includes(id) || b.achievements.includes(id)),
    xp: Math.max(a.xp, b.xp),
    wins: Math.max(a.wins, b.wins),
    defenses: Math.max(a.defenses, b.defenses),
  });
}

/** Another copy of the campaign, with what this one earned between two moments on top. No stage is paid for twice. */
export function withEarned(copy: KingdomsProgress, before: KingdomsProgress, now: KingdomsProgress): KingdomsProgress {
  // Stages completed between the two moments that the other copy had already completed, and so had
  // been paid for.
  const paidTwice = CAMPAIGN_STAGES.filter(
    ({ id }) => now.completed.includes(id) && !before.completed.includes(id) && copy.completed.includes(id),
  );
  // Say the copy has 120 XP and this one went from 100 to 180, with 50 of that for a stage the
  // copy already has: 120 + 80 − 50 = 150. Only the three counters move; stages, achievements and
  // seenXp stay as the copy has them.
  return {
    ...copy,
    xp: copy.xp + now.xp - before.xp - paidTwice.reduce((sum, { xp }) => sum + xp, 0),
    wins: copy.wins + now.wins - before.wins,
    defenses: copy.defenses + now.defenses - before.defenses,
  };
}

/**
 * The number of completed stages is the index of the next, as ids start at 1 and indexes at 0.
 * After the last stage the index finds nothing and the last stage stays current, its robot too.
 */
export const currentStage = (progress: KingdomsProgress): CampaignStage =>
  CAMPAIGN_STAGES[progress.completed.length] ?? LAST_STAGE;

export const campaignBot = (progress: KingdomsProgress): CampaignBot => ({ ...currentStage(progress).bot });

export type GoalLine = { what: Goal; target: number; value: number; done: boolean };

/**
 * The xp goal looks at the kingdom's own experience, not the campaign's. Values are capped for
 * display, so 25 troops for a goal of 20 read as 20, while done compares the real number.
 */
export function stageGoals(stage: CampaignStage, kingdom: Kingdom, progress: KingdomsProgress): GoalLine[] {
  const reached = { ...kingdom.buildings, troops: kingdom.troops, xp: kingdom.xp, wins: progress.wins };
  return stage.goal.map(([what, target]) => ({
    what,
    target,
    value: Math.min(target, reached[what]),
    done: reached[what] >= target,
  }));
}

/**
 * Works on a copy and reports what really fitted in: a reward of 60 with room for 20 gives 20, and
 * the rest is lost. A store already over its capacity gives 0, never a deduction.
 */
export function grant(kingdom: Kingdom, reward: Stock): { kingdom: Kingdom; given: Stock } {
  const next = copyKingdom(kingdom);
  const given = { ...reward };
  for (const name of RESOURCES) {
    given[name] = Math.max(0, Math.min(reward[name], capacity(next) - next.resources[name]));
    next.resources[name] += given[name];
  }
  return { kingdom: next, given };
}

/** The level n begins at 40 × (n − 1)² XP, on the server as well. */
export const levelFor = (xp: number): number => 1 + Math.floor(Math.sqrt(Math.max(0, xp) / 40));
/**
 * The XP at which this level ends: 40 for level 1, 160 for level 2. Called with level − 1 it gives
 * where the level begins, which is 0 for level 1.
 */
export const nextLevelXp = (level: number): number => 40 * level ** 2;

export type CampaignEvent =
  { type: "observe" } | { type: "battle"; won: boolean } | { type: "defended" } | { type: "reset" };

export type ProgressNote =
  | { kind: "stage"; id: number; reward: Stock; xp: number }
  | { kind: "achievement"; id: Achievement }
  | { kind: "level"; level: number };

/** What the campaign makes of an event. The returned kingdom holds the rewards. */
export function progressStep(
  progress: KingdomsProgress,
  kingdom: Kingdom,
  event: CampaignEvent,
): { progress: KingdomsProgress; kingdom: Kingdom; notes: ProgressNote[] } {
  // Validation builds a new record with new lists, so the changes below do not reach the caller's
  // record.
  const p = validateProgress(progress);
  let k = copyKingdom(kingdom);
  const notes: ProgressNote[] = [];
  const levelBefore = levelFor(p.xp);

  switch (event.type) {
    case "reset":
      // Only the bookmark moves to the new kingdom's XP. Leaving here means that no XP, stage or
      // achievement comes from a reset.
      return { progress: { ...p, seenXp: k.xp }, kingdom: k, notes };
    case "battle":
      if (typeof event.won !== "boolean") throw new Error("invalid battle");
      if (event.won) p.wins += 1;
      break;
    case "defended":
      p.defenses += 1;
      break;
    case "observe":
      break;
    default:
      throw new Error("unknown campaign event");
  }

  // Only what was gained since the last look is added, so observing twice counts once. If the
  // kingdom's XP is below the bookmark, nothing is taken away and the bookmark moves down with it.
  p.xp += Math.max(0, k.xp - p.seenXp);
  p.seenXp = k.xp;

  // One event can complete several stages, for instance when a kingdom has farm 2 and sawmill 2
  // before castle 2. A stage's xp goes to the campaign only, so it cannot meet a later xp goal.
  while (p.completed.length < MAX_STAGE) {
    const current = currentStage(p);
    if (!stageGoals(current, k, p).every((goal) => goal.done)) break;
    const rewarded = grant(k, current.reward);
    k = rewarded.kingdom;
    p.completed.push(current.id);
    p.xp += current.xp;
    notes.push({ kind: "stage", id: current.id, reward: rewarded.given, xp: current.xp });
  }
  p.stage = stageAfter(p.completed);

  // This comes after the stages because "campaign" needs the full list, "veteran" counts stage XP,
  // and "wealth" sees the stores with the rewards in them.
  for (const id of ACHIEVEMENT_IDS) {
    if (p.achievements.includes(id) || !ACHIEVEMENT_TESTS[id](k, p)) continue;
    p.achievements.push(id);
    notes.push({ kind: "achievement", id });
  }
  const level = levelFor(p.xp);
  // Several levels gained at once make a single note, with the highest.
  if (level > levelBefore) notes.push({ kind: "level", level });
  return { progress: validateProgress(p), kingdom: k, notes };
}

/** The robot sends a part of its army when that outnumbers the defenders or is sure to win. */
export function robotRaid(robot: Kingdom, player: Kingdom, now: number, share: number): BattleOutcome | undefined {
  // Written this way round, the test also turns away a share that is not a number.
  if (!(share > 0 && share <= 1) || robot.troops < 5) return undefined;
  const count = Math.max(1, Math.floor(robot.troops * share));
  // Superior numbers go without a forecast and may still lose against a strong castle. The
  // forecast uses the same moment as the battle, so both count from the same state.
  if (count <= player.troops && !battlePreview(robot, player, count, now).won) return undefined;
  return resolveBattle(robot, player, count, now);
}
