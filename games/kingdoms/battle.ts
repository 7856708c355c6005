/*
 * Decides a battle by plain arithmetic, without chance, so a forecast can run the same calculation
 * as the fight. Both kingdoms are first brought to the same moment; losses, loot and experience
 * are then worked out from that state.
 */
import { capacity, isCount, type Kingdom, kingdomStep, RESOURCES, type Stock } from "./kingdom";

export type BattleOutcome = {
  attacker: Kingdom;
  defender: Kingdom;
  /** Whether the attacker won. */
  won: boolean;
  lost: number;
  defendersLost: number;
  loot: Stock;
};

export type BattleForecast = Pick<BattleOutcome, "won" | "lost" | "defendersLost" | "loot"> & { survivors: number };

export function resolveBattle(attacker: Kingdom, defender: Kingdom, count: number, now: number): BattleOutcome {
  const a = kingdomStep(attacker, { type: "tick" }, now);
  const d = kingdomStep(defender, { type: "tick" }, now);
  if (!isCount(a.xp + 10) || !isCount(d.xp + 10)) throw new Error("battle experience overflow");
  if (!isCount(count) || count < 1 || count > a.troops || attacker === defender) throw new Error("invalid army");

  // An army of 30 with castle 1 attacks with 330; no troops behind castle 1 defend with 5. The
  // winner loses ceil(30 × 5/330 × 0.5) = 1. A tie goes to the defender, and a loser gives up half
  // its troops, rounded up.
  const attack = count * (10 + a.buildings.castle);
  const defense = d.troops * (10 + d.buildings.castle) + 5 * d.buildings.castle;
  const won = attack > defense;
  const lost = Math.min(count, Math.ceil(count * Math.min(1, defense / attack) * 0.5));
  const defendersLost = Math.min(d.troops, Math.ceil(d.troops * Math.min(1, attack / defense) * 0.5));
  a.troops -= lost;
  d.troops -= defendersLost;

  const loot: Stock = { gold: 0, wood: 0, stone: 0, food: 0 };
  if (won) {
    for (const name of RESOURCES) {
      const room = capacity(a) - a.resources[name];
      // The smallest limit decides: from 300 gold, 12 raiders with enough room take min(30, 24) =
      // 24. An overfull store makes room negative, hence the floor of 0.
      loot[name] = Math.max(0, Math.min(Math.floor(d.resources[name] / 10), 2 * count, room));
      a.resources[name] += loot[name];
      d.resources[name] -= loot[name];
    }
  }
  a.xp += won ? 10 : 2;
  d.xp += won ? 2 : 10;
  return { attacker: a, defender: d, won, lost, defendersLost, loot };
}

export function battlePreview(attacker: Kingdom, defender: Kingdom, count: number, now: number): BattleForecast {
  const { won, lost, defendersLost, loot } = resolveBattle(attacker, defender, count, now);
  return { won, lost, defendersLost, loot, survivors: count - lost };
}
