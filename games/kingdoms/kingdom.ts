/** The rules of one kingdom. Times are whole milliseconds of whatever clock drives the game. */

export const RESOURCES = ["gold", "wood", "stone", "food"] as const;
/**
 * The order counts for the robot: among buildings of equal level it tries the earlier one first.
 */
const BUILDINGS = ["castle", "sawmill", "quarry", "farm"] as const;

export type Resource = (typeof RESOURCES)[number];
export type Building = (typeof BUILDINGS)[number];
export type Stock = Record<Resource, number>;

export type Kingdom = {
  version: 1;
  /** The kingdom is up to date until here. */
  clock: number;
  /** What is left of the last second; it counts towards the next one. */
  remainderMs: number;
  /**
   * Between 0 and `capacity`, which grows with the castle.
   */
  resources: Stock;
  /**
   * Levels run from 1 to 100, and no building stands above the castle.
   */
  buildings: Record<Building, number>;
  /**
   * At most `armyLimit`.
   */
  troops: number;
  /**
   * Earned by upgrades and training; no rule here spends it.
   */
  xp: number;
};

export type KingdomAction =
  { type: "tick" } | { type: "upgrade"; building: Building } | { type: "train"; count: number };

export type BotStyle = "balanced" | "builder" | "guard";

/** Which building brings in which resource. */
export const SOURCE: Record<Resource, Building> = { gold: "castle", wood: "sawmill", stone: "quarry", food: "farm" };

const MAX_LEVEL = 100;
export const MAX_TRAINING = 50;
/**
 * Time beyond this is lost, not saved up: after five hours in one step, one hour is credited and
 * the clock still moves to the present.
 */
const TICKS_PER_STEP = 3600;
const SAVE_FORMAT = "zorva.kingdoms";
const LONGEST_SAVE = 16_000;

/**
 * Refuses fractions, negative numbers, NaN, numeric strings and integers too large to be exact.
 */
export const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

const isWithin = (value: unknown, least: number, most: number): value is number =>
  isCount(value) && value >= least && value <= most;

/**
 * Needs just the buildings, so validation can ask before the kingdom is complete. Castle 1 gives
 * 11,000 for each resource.
 */
export const capacity = (kingdom: Pick<Kingdom, "buildings">): number => 10_000 + 1000 * kingdom.buildings.castle;

export const armyLimit = (kingdom: Pick<Kingdom, "buildings">): number => 50 * kingdom.buildings.castle;

/**
 * `level` is the one the building has now: going from 3 to 4 costs 90 gold, 60 wood and 60 stone.
 */
export const upgradeCost = (level: number): Stock => ({
  gold: 30 * level,
  wood: 20 * level,
  stone: 20 * level,
  food: 0,
});

/**
 * Ten troops cost 50 gold and 40 food.
 */
export const trainingCost = (count: number): Stock => ({ gold: 5 * count, wood: 0, stone: 0, food: 4 * count });

export const canPay = (stock: Stock, cost: Stock): boolean => RESOURCES.every((name) => stock[name] >= cost[name]);

/**
 * The castle leads: another building may draw level with it but not pass it.
 */
export const mayRise = (buildings: Kingdom["buildings"], building: Building): boolean =>
  buildings[building] < MAX_LEVEL && (building === "castle" || buildings[building] < buildings.castle);

/**
 * The inner records are copied too, because the steps below write into them and the caller's
 * kingdom must stay as it was.
 */
export const copyKingdom = (kingdom: Kingdom): Kingdom => ({
  ...kingdom,
  resources: { ...kingdom.resources },
  buildings: { ...kingdom.buildings },
});

export function newKingdom(now: number): Kingdom {
  if (!isCount(now)) throw new Error("bad clock");
  return {
    version: 1,
    clock: now,
    remainderMs: 0,
    resources: { gold: 100, wood: 100, stone: 100, food: 100 },
    buildings: { castle: 1, sawmill: 1, quarry: 1, farm: 1 },
    troops: 0,
    xp: 0,
  };
}

/**
 * Works on a copy that is credited up to `now` before the action, so an order can be paid with
 * what has just grown. A refused action throws and the copy is dropped, growth included.
 */
export function kingdomStep(state: Kingdom, action: KingdomAction, now: number): Kingdom {
  // An equal time is allowed; it simply credits nothing.
  if (!Number.isSafeInteger(now) || now < state.clock) throw new Error("bad clock");
  const next = copyKingdom(state);
  collect(next, now);
  switch (action.type) {
    case "tick":
      return next;
    case "upgrade":
      return upgrade(next, action.building);
    case "train":
      return train(next, action.count);
    default:
      // The types rule this out, but an action from outside may still arrive in another shape.
      throw new Error("unknown action");
  }
}

function collect(kingdom: Kingdom, now: number): void {
  const elapsed = now - kingdom.clock + (kingdom.remainderMs ?? 0);
  if (!Number.isSafeInteger(elapsed)) throw new Error("bad elapsed time");
  // With 700 ms left over and 1600 ms passed, 2300 ms give 2 ticks and leave 300.
  const ticks = Math.min(TICKS_PER_STEP, Math.floor(elapsed / 1000));
  kingdom.clock = now;
  kingdom.remainderMs = elapsed % 1000;
  if (ticks === 0) return;
  const most = capacity(kingdom);
  for (const name of RESOURCES) {
    // A building's level is what it brings in per second: a sawmill at 4 yields 40 wood in 10
    // seconds.
    const gain = ticks * kingdom.buildings[SOURCE[name]];
    kingdom.resources[name] = Math.min(most, kingdom.resources[name] + gain);
  }
}

function pay(kingdom: Kingdom, cost: Stock): void {
  // The whole price is checked first, so a refusal leaves no resource partly paid.
  if (!canPay(kingdom.resources, cost)) throw new Error("not enough resources");
  for (const name of RESOURCES) kingdom.resources[name] -= cost[name];
}

function upgrade(kingdom: Kingdom, building: Building): Kingdom {
  // The name is checked first, since looking up an unknown one would also find properties that
  // every object inherits.
  if (!BUILDINGS.includes(building) || !mayRise(kingdom.buildings, building)) throw new Error("invalid upgrade");
  const level = kingdom.buildings[building];
  pay(kingdom, upgradeCost(level));
  kingdom.buildings[building] = level + 1;
  // Counts the level before the rise: from 1 to 2 earns 10, from 2 to 3 earns 20.
  kingdom.xp += 10 * level;
  return kingdom;
}

function train(kingdom: Kingdom, count: number): Kingdom {
  // Two limits apply: one order's size, and the army as a whole. At castle 1 with 45 troops, 6
  // more are refused.
  if (!isWithin(count, 1, MAX_TRAINING) || kingdom.troops + count > armyLimit(kingdom)) {
    throw new Error("invalid troops");
  }
  pay(kingdom, trainingCost(count));
  kingdom.troops += count;
  kingdom.xp += count;
  return kingdom;
}

/** The robot does the first thing on its list that the rules allow. */
export function kingdomBotTurn(
  state: Kingdom,
  now: number,
  style: BotStyle = "balanced",
): { state: Kingdom; action: KingdomAction } {
  if (!["balanced", "builder", "guard"].includes(style)) throw new Error("invalid bot style");
  // Credits the time first, so the wishes are weighed with the stores as they are now. The step
  // for a wish has the same `now` and credits nothing more.
  const rested = kingdomStep(state, { type: "tick" }, now);
  for (const action of botWishes(rested, style)) {
    try {
      // Trying a wish is the check: the robot is bound by the same rules as the player.
      return { state: kingdomStep(rested, action, now), action };
    } catch {
      // Refused: the robot turns to its next wish.
    }
  }
  return { state: rested, action: { type: "tick" } };
}

function botWishes(kingdom: Kingdom, style: BotStyle): KingdomAction[] {
  const { buildings, resources, troops } = kingdom;
  const castle: KingdomAction = { type: "upgrade", building: "castle" };
  // The filter yields a new array, so sorting leaves `BUILDINGS` alone. The lowest level comes
  // first.
  const works = BUILDINGS.filter((building) => building !== "castle")
    .sort((a, b) => buildings[a] - buildings[b])
    .map((building): KingdomAction => ({ type: "upgrade", building }));
  // Takes the smallest of the limits. It can come to 0, which training refuses, and the robot
  // moves on.
  const recruits: KingdomAction = {
    type: "train",
    count: Math.min(5, Math.floor(resources.gold / 5), Math.floor(resources.food / 4), armyLimit(kingdom) - troops),
  };
  // The army wanted before anything is built: at castle 4 that is 0, 20 or 40; the balanced robot
  // stops at 30.
  const guards = { builder: 0, balanced: Math.min(30, 5 * buildings.castle), guard: 10 * buildings.castle }[style];
  // Recruits also stand last, so a robot with enough guards still trains when it can build
  // nothing.
  return [
    ...(troops < guards ? [recruits] : []),
    ...(style === "builder" ? [...works, castle] : [castle, ...works]),
    recruits,
  ];
}

/**
 * The same names with unknown values, so each value has to be checked before it is used.
 */
type Loose<T> = { [K in keyof T]?: unknown };

/** Turns what was stored into a clean kingdom, or fails. */
export function validateKingdom(value: unknown): Kingdom {
  // A missing remainder counts as 0. Null or undefined becomes an empty record and fails on its
  // version.
  const { version, clock, remainderMs = 0, troops, xp, ...rest } = (value ?? {}) as Loose<Kingdom>;
  if (version !== 1 || !isCount(clock) || !isCount(xp) || !isCount(troops) || !isWithin(remainderMs, 0, 999)) {
    throw new Error("invalid kingdom");
  }
  const levels = (rest.buildings ?? {}) as Loose<Kingdom["buildings"]>;
  const level = (building: Building): number => {
    const stored = levels[building];
    if (!isWithin(stored, 1, MAX_LEVEL)) throw new Error("invalid building");
    return stored;
  };
  const buildings = {
    castle: level("castle"),
    sawmill: level("sawmill"),
    quarry: level("quarry"),
    farm: level("farm"),
  };
  if (BUILDINGS.some((building) => buildings[building] > buildings.castle)) throw new Error("invalid building tier");
  // Comes after the levels are checked, because the limit is worked out from the castle.
  if (troops > armyLimit({ buildings })) throw new Error("invalid army");

  // Built from known fields alone, so extra ones in the stored record are dropped. The starting
  // resources are replaced below.
  const kingdom: Kingdom = { ...newKingdom(clock), remainderMs, buildings, troops, xp };
  const stocks = (rest.resources ?? {}) as Loose<Stock>;
  for (const name of RESOURCES) {
    const stock = stocks[name];
    // The store's limit depends on the castle, which is already in `kingdom`.
    if (!isWithin(stock, 0, capacity(kingdom))) throw new Error("invalid resource");
    kingdom.resources[name] = stock;
  }
  return kingdom;
}

/**
 * Validates before writing, so a kingdom that could not be loaded again throws here.
 */
export function saveCampaign(player: Kingdom, opponent: Kingdom): string {
  return JSON.stringify({
    format: SAVE_FORMAT,
    schema: 1,
    player: validateKingdom(player),
    opponent: validateKingdom(opponent),
  });
}

/** The time between saving and loading produces nothing: both clocks start at `now`. */
export function loadCampaign(text: string, now: number): { player: Kingdom; opponent: Kingdom } {
  // The length is checked before parsing; text that is not JSON then fails in the parser itself.
  if (typeof text !== "string" || text.length > LONGEST_SAVE || !isCount(now)) throw new Error("invalid save");
  const saved = JSON.parse(text);
  if (saved?.format !== SAVE_FORMAT || saved.schema !== 1) throw new Error("unknown save");
  const player = validateKingdom(saved.player);
  const opponent = validateKingdom(saved.opponent);
  // Only the clocks are replaced; the rest of a second stays with each kingdom.
  return { player: { ...player, clock: now }, opponent: { ...opponent, clock: now } };
}
