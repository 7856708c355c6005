/*
 * Checks the campaign's rules on small hand-made kingdoms, then plays the whole campaign through
 * in simulated time. Most cases pass a record and a kingdom to progressStep or validateProgress
 * and compare what comes back, including what must stay unchanged.
 */
import { expect, test } from "vitest";
import { battlePreview, resolveBattle } from "./battle";
import {
  CAMPAIGN_STAGES,
  campaignBot,
  grant,
  type KingdomsProgress,
  levelFor,
  loadProgress,
  mergeProgress,
  newProgress,
  nextLevelXp,
  progressStep,
  robotRaid,
  saveProgress,
  validateProgress,
} from "./campaign";
import { type Kingdom, type KingdomAction, kingdomStep, newKingdom, RESOURCES, saveCampaign } from "./kingdom";

/**
 * Validation recomputes the stage from the completed list, so a test need not keep the two in step
 * by hand.
 */
const progressWith = (part: Partial<KingdomsProgress>): KingdomsProgress =>
  validateProgress({ ...newProgress(), ...part });
const withTroops = (troops: number, castle = 1): Kingdom => {
  const kingdom = newKingdom(0);
  return { ...kingdom, troops, buildings: { ...kingdom.buildings, castle } };
};

// The upgrade leaves the kingdom with 10 XP and the stage pays 30, which makes 40, exactly where
// level 2 begins. The second observation adds nothing, because seenXp already stands at 10.
test("the first upgrade completes the first stage, with its reward and a new level", () => {
  const kingdom = kingdomStep(newKingdom(0), { type: "upgrade", building: "castle" }, 0);
  const before = newProgress();
  const { progress, kingdom: rewarded, notes } = progressStep(before, kingdom, { type: "observe" });
  expect(progress).toMatchObject({ completed: [1], stage: 2, xp: 40, seenXp: 10 });
  expect(rewarded.resources.gold).toBe(kingdom.resources.gold + 60);
  expect(notes).toEqual([
    { kind: "stage", id: 1, reward: { gold: 60, wood: 60, stone: 60, food: 60 }, xp: 30 },
    { kind: "level", level: 2 },
  ]);
  // The record that was passed in must not change, as callers may still hold it.
  expect(before).toEqual(newProgress());
  expect(progressStep(progress, rewarded, { type: "observe" })).toMatchObject({ progress: { xp: 40 }, notes: [] });
});

// Twenty troops would meet the goal of stage 3, but stage 1 still wants castle 2. Achievements do
// not wait for stages, so "army" is earned at once.
test("a later stage's goal waits for its turn", () => {
  const { progress } = progressStep(newProgress(), withTroops(20), { type: "observe" });
  expect(progress).toMatchObject({ completed: [], achievements: ["army"] });
});

// The win is added before the goals are looked at, so the same event completes stage 4. Stage 5
// then stops the loop, as it wants castle 3.
test("a victory counts for the stage that asks for it", () => {
  const atFour = progressWith({ completed: [1, 2, 3] });
  const { progress } = progressStep(atFour, newKingdom(0), { type: "battle", won: true });
  expect(progress).toMatchObject({ wins: 1, completed: [1, 2, 3, 4], achievements: ["first-victory"] });
});

// Without the reset the bookmark would stay at 30 and the new kingdom's first 5 XP would be lost;
// with it the campaign goes from 30 to 35.
test("a new kingdom's experience counts from its own beginning", () => {
  const old = { ...newKingdom(0), xp: 30 };
  const seen = progressStep(newProgress(), old, { type: "observe" }).progress;
  const anew = progressStep(seen, newKingdom(0), { type: "reset" }).progress;
  expect(anew).toMatchObject({ xp: 30, seenXp: 0 });
  expect(progressStep(anew, { ...newKingdom(0), xp: 5 }, { type: "observe" }).progress.xp).toBe(35);
});

// Gold above the capacity is neither added to nor cut back, and the note of what was given says 0
// instead of the promised 500.
test("a full store takes no reward", () => {
  const full = newKingdom(0);
  full.resources.gold = 11_000;
  expect(grant(full, { gold: 500, wood: 1, stone: 0, food: 0 })).toMatchObject({
    kingdom: { resources: { gold: 11_000, wood: 101 } },
    given: { gold: 0, wood: 1 },
  });
});

// At 159 XP the root of 159/40 is just under 2, so the level is still 2; at 160 it is exactly 2
// and level 3 begins.
test("levels begin where the one before ends", () => {
  expect([0, 39, 40, 159, 160, 1000].map(levelFor)).toEqual([1, 1, 2, 2, 3, 6]);
  expect(nextLevelXp(2)).toBe(160);
});

// Each row fails at a different point or for a different field. Nine entries are refused by their
// number alone, before any id is read, while a single 9 gets as far as the range check.
test.each<[string, unknown, string]>([
  ["nothing", null, "invalid progress"],
  ["another format", { format: "other", schema: 1 }, "unknown progress"],
  ["a gap", { ...newProgress(), completed: [2] }, "stages out of order"],
  ["a ninth stage", { ...newProgress(), completed: [9] }, "invalid stage"],
  ["nine stages", { ...newProgress(), completed: [1, 2, 3, 4, 5, 6, 7, 8, 9] }, "invalid progress"],
  ["negative experience", { ...newProgress(), xp: -5 }, "invalid progress"],
  ["too many wins", { ...newProgress(), wins: 10_000_001 }, "invalid progress"],
  ["an invented achievement", { ...newProgress(), achievements: ["cheater"] }, "unknown achievement"],
])("a tampered campaign is refused: %s", (_, value, reason) => {
  expect(() => loadProgress(JSON.stringify(value))).toThrow(reason);
});

// The stored stage and XP are dropped: the stage follows from the completed list and the counters
// start at 0. The unknown "gone" is skipped here, though a record of the present form would be
// refused for it.
test("a record of the first form keeps its stages and known achievements", () => {
  const old = { stage: 7, completed: [2, 1], achievements: ["builder", "gone"], xp: 900 };
  expect(validateProgress(old)).toEqual(progressWith({ completed: [1, 2], achievements: ["builder"] }));
});

// The larger counters win instead of being added up, and seenXp stays with the first copy even
// though 50 is larger than 7. Joining the same copy again must change nothing.
test("two copies of a campaign join without losing or adding anything", () => {
  const phone = progressWith({ completed: [1, 2], achievements: ["army"], xp: 90, wins: 2, seenXp: 7 });
  const account = progressWith({ completed: [1], achievements: ["builder"], xp: 120, wins: 1, seenXp: 50 });
  const joined = mergeProgress(phone, account);
  expect(joined).toEqual(
    progressWith({ completed: [1, 2], achievements: ["builder", "army"], xp: 120, wins: 2, seenXp: 7 }),
  );
  expect(saveProgress(mergeProgress(joined, phone))).toBe(saveProgress(joined));
});

// With walls at castle 2, five defenders hold 5 × 12 + 10 = 70. Six raiders outnumber them, so
// they go and lose with 66; four do not, and the forecast of 44 keeps them at home.
test.each<[string, Kingdom, Kingdom, number, [won: boolean, lost: boolean] | undefined]>([
  ["a peaceful robot", withTroops(30), newKingdom(0), 0, undefined],
  ["no army", newKingdom(0), newKingdom(0), 0.5, undefined],
  ["nobody at home", withTroops(30), newKingdom(0), 0.5, [true, true]],
  ["more raiders than defenders, but strong walls", withTroops(12), withTroops(5, 2), 0.5, [false, true]],
  ["too few to dare", withTroops(8), withTroops(5, 2), 0.5, undefined],
])("a robot's raid: %s", (_, robot, player, share, expected) => {
  const outcome = robotRaid(robot, player, 100_000, share);
  expect(outcome && [outcome.won, outcome.attacker.troops < robot.troops]).toEqual(expected);
});

test("the robots grow bolder and quicker from stage to stage", () => {
  const bots = CAMPAIGN_STAGES.map((_, done) =>
    campaignBot(progressWith({ completed: CAMPAIGN_STAGES.slice(0, done).map(({ id }) => id) })),
  );
  expect(bots[7]).toEqual({ style: "guard", every: 8000, raid: 0.7 });
  // The slice shifts the index by one, so bots[index] is the robot of the stage before. The
  // fallbacks 0 and 1 would fail the comparison, not hide a missing entry.
  bots.slice(1).forEach((bot, index) => {
    expect(bot.every).toBeLessThan(bots[index]?.every ?? 0);
    expect(bot.raid).toBeGreaterThanOrEqual(bots[index]?.raid ?? 1);
  });
});

// Each step stands for six seconds, so the 1200 steps allow two hours of play. The rival only
// lives through its ticks and the battles; it takes no turns of its own.
test("the whole campaign can be won by playing", () => {
  let player = newKingdom(0);
  let rival = newKingdom(0);
  let progress = newProgress();
  const observe = (event: Parameters<typeof progressStep>[2]) => {
    // Both have to be taken over: the stage rewards are in the returned kingdom, and the old
    // record would pay for the same stage again.
    ({ progress, kingdom: player } = progressStep(progress, player, event));
  };
  // A refused action throws before the assignment, so the player simply goes on to the next
  // attempt.
  const attempt = (action: KingdomAction, now: number) => {
    try {
      player = kingdomStep(player, action, now);
    } catch {
      // not affordable yet
    }
  };
  for (let step = 1; step <= 1200 && progress.completed.length < CAMPAIGN_STAGES.length; step += 1) {
    const now = step * 6000;
    rival = kingdomStep(rival, { type: "tick" }, now);
    player = kingdomStep(player, { type: "tick" }, now);
    attempt(
      { type: "upgrade", building: (["castle", "farm", "sawmill", "quarry"] as const)[step % 4] ?? "castle" },
      now,
    );
    attempt({ type: "train", count: 5 }, now);
    observe({ type: "observe" });
    const count = Math.floor(player.troops * 0.8);
    // The player fights at every fifth step at most, and only when the forecast promises a win,
    // with four fifths of the army: of 10 troops, 8 go.
    if (step % 5 === 0 && player.troops >= 10 && battlePreview(player, rival, count, now).won) {
      const battle = resolveBattle(player, rival, count, now);
      [player, rival] = [battle.attacker, battle.defender];
      observe({ type: "battle", won: battle.won });
    }
    // Every state reached on the way has to be one that can be stored, not just the last one.
    expect(() => saveCampaign(player, rival)).not.toThrow();
  }
  // If the steps run out before the last stage is done, this is where the test fails.
  expect(progress.achievements).toContain("campaign");
  expect(RESOURCES.every((name) => player.resources[name] > 0)).toBe(true);
});
