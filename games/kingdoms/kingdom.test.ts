/*
 * Checks the rules of a kingdom, its robot, its battles and its saved form as plain functions: a
 * record and a time go in, a new record or an error comes out. Most tests start from a new kingdom
 * at time 0 and change as little as the rule needs. Inputs are often frozen, so a rule that wrote
 * into its argument would fail at once. The battle tests run through whole ranges of army sizes,
 * and the save tests alter one field of a valid save at a time.
 */
import { expect, test } from "vitest";
import { battlePreview, resolveBattle } from "./battle";
import {
  type BotStyle,
  type Kingdom,
  type KingdomAction,
  kingdomBotTurn,
  kingdomStep,
  loadCampaign,
  newKingdom,
  RESOURCES,
  saveCampaign,
} from "./kingdom";

const tick = (kingdom: Kingdom, now: number) => kingdomStep(kingdom, { type: "tick" }, now);
/**
 * Training refuses a count of 0, hence the second branch. The 100 gold of a new kingdom pays for
 * 20 troops at most.
 */
const trained = (count: number): Kingdom =>
  count > 0 ? kingdomStep(newKingdom(0), { type: "train", count }, 0) : newKingdom(0);
/**
 * A given part replaces the whole field, so `resources` and `buildings` must be passed complete.
 */
const withPart = (part: Partial<Kingdom>): Kingdom => ({ ...newKingdom(0), ...part });

/** Nothing may change a record that was passed in. */
function freeze(kingdom: Kingdom): Kingdom {
  // Freezing reaches one level deep, so the inner records are frozen separately.
  Object.freeze(kingdom.resources);
  Object.freeze(kingdom.buildings);
  return Object.freeze(kingdom);
}

test("whole seconds are credited once, the rest of a second counts later, and one step credits an hour at most", () => {
  const start = freeze(newKingdom(0));
  // The first tick credits 1 second and keeps 700 ms. The second adds 1600 to that, credits 2
  // seconds of the 2300 and keeps 300, so wood grows from 100 to 103.
  const late = tick(tick(start, 1700), 3300);
  expect([late.resources.wood, late.remainderMs]).toEqual([103, 300]);
  expect(tick(late, 3300)).toEqual(late);
  // The step is cut to 3600 seconds at 1 gold each, well below the store's 11,000.
  expect(tick(start, 999_999_999).resources.gold).toBe(3700);
  // One millisecond before the kingdom's own clock is already refused.
  expect(() => tick(late, 3299)).toThrow("bad clock");
});

test("an upgrade follows the castle and is paid with what has grown until then", () => {
  const upgrade = (kingdom: Kingdom, building: string, now = 0) =>
    kingdomStep(kingdom, { type: "upgrade", building } as KingdomAction, now);
  const start = freeze(newKingdom(0));
  // The sawmill stands at 1, level with the castle, and has to wait until the castle has risen.
  expect(() => upgrade(start, "sawmill")).toThrow("invalid upgrade");
  const castle = freeze(upgrade(start, "castle"));
  expect(castle).toMatchObject({ xp: 10, buildings: { castle: 2 }, resources: { gold: 70, wood: 80, food: 100 } });
  expect(upgrade(castle, "sawmill").buildings.sawmill).toBe(2);

  const poor = withPart({ resources: { gold: 29, wood: 100, stone: 100, food: 0 } });
  expect(() => upgrade(poor, "castle")).toThrow("not enough resources");
  // The castle costs 30 gold. One second brings the missing piece, and growth is credited before
  // the price is taken.
  expect(upgrade(poor, "castle", 1000).resources.gold).toBe(0);
  // "constructor" can be found on every plain object, so a mere look into the buildings would not
  // be enough to refuse it.
  for (const building of ["tower", "constructor", undefined]) {
    expect(() => upgrade(start, building as string)).toThrow("invalid upgrade");
  }
  expect(() => kingdomStep(start, { type: "steal" } as unknown as KingdomAction, 0)).toThrow("unknown action");
});

test.each([
  [10, { troops: 10, xp: 10, resources: { gold: 50, food: 60 } }],
  [50, "not enough resources"],
  [-1, "invalid troops"],
  [2.5, "invalid troops"],
  [51, "invalid troops"],
])("training %s troops", (count, outcome) => {
  const train = () => kingdomStep(newKingdom(0), { type: "train", count }, 0);
  if (typeof outcome === "string") expect(train).toThrow(outcome);
  else expect(train()).toMatchObject(outcome);
});

test.each<BotStyle>(["balanced", "builder", "guard"])("the %s robot plays two hours within the rules", (style) => {
  let kingdom = newKingdom(0);
  // 600 turns of 12 seconds make 7200 seconds.
  for (let turn = 1; turn <= 600; turn += 1) {
    kingdom = kingdomBotTurn(freeze(kingdom), turn * 12_000, style).state;
    // Saving validates the kingdom, so each turn is checked against the limits for levels, stores
    // and army.
    expect(() => saveCampaign(kingdom, kingdom)).not.toThrow();
  }
  expect(kingdom.buildings.castle).toBeGreaterThan(5);
  expect(kingdom.troops).toBeGreaterThan(4);
});

test("each robot begins in its own way, and rests when it can pay for nothing", () => {
  const start = newKingdom(0);
  // The builder prefers the other buildings, but none may rise above a level 1 castle, so the
  // castle is what remains.
  expect(kingdomBotTurn(start, 0, "builder").action).toEqual({ type: "upgrade", building: "castle" });
  // This robot wants 10 troops at castle 1 and recruits at most 5 in a turn.
  expect(kingdomBotTurn(start, 0, "guard").action).toEqual({ type: "train", count: 5 });
  const poor = withPart({ resources: { gold: 0, wood: 0, stone: 0, food: 0 } });
  // With empty stores even the recruits come to 0, which training refuses, so every wish fails.
  expect(kingdomBotTurn(poor, 0).action).toEqual({ type: "tick" });
});

test("a battle moves troops and loot and creates nothing; its preview tells the truth", () => {
  // Twenty is as many troops as a new kingdom can pay for.
  for (let own = 1; own <= 20; own += 1) {
    for (let others = 0; others <= 20; others += 1) {
      const attacker = freeze(trained(own));
      const defender = freeze(trained(others));
      for (let count = 1; count <= own; count += 1) {
        const battle = resolveBattle(attacker, defender, count, 0);
        // `survivors` is taken out because the battle reports losses instead; the next check ties
        // the two together.
        const { survivors, ...preview } = battlePreview(attacker, defender, count, 0);
        expect(battle).toMatchObject(preview);
        expect(survivors).toBe(count - battle.lost);
        expect([battle.attacker.troops, battle.defender.troops]).toEqual([
          own - battle.lost,
          others - battle.defendersLost,
        ]);
        for (const name of RESOURCES) {
          // Loot only changes hands: for each resource the sum over both kingdoms stays the same.
          expect(battle.attacker.resources[name] + battle.defender.resources[name]).toBe(
            attacker.resources[name] + defender.resources[name],
          );
        }
      }
    }
  }
});

test("who wins, what it costs and what it brings", () => {
  const ten = trained(10);
  // Ten troops carry off 10 of the 100 gold and lose one of their number.
  expect(resolveBattle(ten, newKingdom(0), 10, 0)).toMatchObject({ won: true, lost: 1, loot: { gold: 10 } });
  expect(resolveBattle(trained(1), trained(20), 1, 0)).toMatchObject({ won: false, lost: 1, loot: { gold: 0 } });
  const rich = withPart({ troops: 10, resources: { gold: 11_000, wood: 0, stone: 0, food: 0 } });
  // The gold store is full at 11,000, so no gold is taken, while the other three still bring 10
  // each.
  expect(resolveBattle(rich, newKingdom(0), 10, 0).loot).toEqual({ gold: 0, wood: 10, stone: 10, food: 10 });
  expect(() => resolveBattle(ten, newKingdom(0), 11, 0)).toThrow("invalid army");
  // A kingdom cannot fight itself: the same record stands on both sides.
  expect(() => resolveBattle(ten, ten, 5, 0)).toThrow("invalid army");
  // Any gain would leave the range of exact integers.
  const sage = withPart({ troops: 1, xp: Number.MAX_SAFE_INTEGER });
  expect(() => resolveBattle(sage, ten, 1, 0)).toThrow("battle experience overflow");
});

test("a saved pair comes back at the new clock, without gains for the time between", () => {
  const player = withPart({ clock: 2000, remainderMs: 200, troops: 5, xp: 6 });
  const loaded = loadCampaign(saveCampaign(player, newKingdom(9)), 0);
  // The 200 ms left over survive the reload, but the clocks 2000 and 9 both become 0.
  expect(loaded).toEqual({ player: { ...player, clock: 0 }, opponent: newKingdom(0) });
});

// At castle 1 the army ends at 50 and each store at 11,000, so 51 and 11,001 are the first values
// beyond.
test.each<[string, object, string]>([
  ["half a troop", { troops: 0.5 }, "invalid kingdom"],
  ["a whole second left over", { remainderMs: 1000 }, "invalid kingdom"],
  ["too many troops", { troops: 51 }, "invalid army"],
  ["a missing building", { buildings: { castle: 1 } }, "invalid building"],
  ["a farm above the castle", { buildings: { castle: 1, sawmill: 1, quarry: 1, farm: 2 } }, "invalid building tier"],
  ["more than the store holds", { resources: { gold: 11_001, wood: 0, stone: 0, food: 0 } }, "invalid resource"],
])("a tampered save is refused: %s", (_, change, reason) => {
  const saved = JSON.parse(saveCampaign(newKingdom(0), newKingdom(0)));
  // Replaces whole fields, so the building list without a sawmill really lacks it.
  Object.assign(saved.opponent, change);
  expect(() => loadCampaign(JSON.stringify(saved), 0)).toThrow(reason);
});

test("what is not a save is refused", () => {
  // These texts are valid JSON without the format's name; null must not cause a different error.
  for (const text of ["{}", "null", "7"]) expect(() => loadCampaign(text, 0)).toThrow("unknown save");
  // One character over the limit, refused by length before anything is parsed.
  expect(() => loadCampaign(" ".repeat(16_001), 0)).toThrow("invalid save");
  expect(() => loadCampaign(saveCampaign(newKingdom(0), newKingdom(0)), -1)).toThrow("invalid save");
});
