/*
 * Plays the solo game with a clock that moves when told, a fixed chance and records that begin
 * empty. Each test builds its own table through createTable, makes moves or lets time pass, then
 * reads the state, the notice or the records. Time limits, refused moves, repeated questions and
 * the pause during a match are covered.
 */
import { expect, test } from "vitest";
import { createSoloGame } from "./game";
import { createRecords } from "./records";

/** The second seed of four suspects makes the first robot the culprit, and every robot follows the evidence. */
const CHANCE = 0.000001;

function createTable(random = CHANCE) {
  let now = 0;
  let isOnline = false;
  const records = createRecords({ read: () => null, write() {}, saveToAccount() {} });
  const device = { clock: () => now, random: () => random, isOnline: () => isOnline };
  const game = createSoloGame(device, records, () => {});
  return {
    game,
    records,
    // Has to be read anew after a move: the game replaces its table, so a state kept earlier can
    // serve for comparison.
    state: () => game.table().game.state,
    pass: (milliseconds: number) => {
      now += milliseconds;
    },
    goOnline: () => {
      isOnline = true;
    },
    investigate() {
      for (const _ of game.table().game.state.clues) game.discover();
    },
  };
}

// After 120 of 240 seconds exactly half is left, which still earns three stars; one second more
// costs a star.
test.each([
  [120, 3],
  [121, 2],
])("a case whose vote opens after %i of 240 seconds earns %i stars", (seconds, stars) => {
  const { game, records, state, pass, investigate } = createTable();
  // The 7 has no effect: with a stage given, the number of robots comes from stageConfig.
  game.begin(7, 0);
  expect([state().suspects.length, game.timeLeft()]).toEqual([4, 240_000]);
  investigate();
  pass(seconds * 1000);
  game.openVote();
  expect(game.timeLeft()).toBe(45_000);
  game.vote("bot-1");
  expect(game.table().notice).toEqual({ kind: "stars", stars, isNextOpened: true });
  expect([records.campaign().stars[0], records.stats().played, game.timeLeft()]).toEqual([stars, 1, null]);
  // The case is finished by now, so neither this vote nor the tick may book it again.
  game.vote("bot-1");
  game.tick();
  expect(records.stats().played).toBe(1);
});

test("no move lands after the deadline: the case closes, and nothing is booked", () => {
  const { game, records, state, pass } = createTable();
  pass(180_000);
  game.discover();
  expect([state().result, state().found, records.stats().played]).toEqual(["expired", [], 0]);
});

test("a move that the rules refuse says so and changes nothing", () => {
  const { game, state } = createTable();
  const before = state();
  game.openVote();
  expect([game.table().notice, state()]).toEqual([{ kind: "invalid" }, before]);
  game.discover();
  expect(game.table().notice).toBeNull();
});

test("a question asked again is known as such until there is a new clue", () => {
  const { game } = createTable();
  const ask = () => {
    game.ask("bot-2", "alibi");
    const { answer } = game.table();
    return [answer?.reply.repeated, answer?.asked];
  };
  expect([ask(), ask()]).toEqual([
    [false, 0],
    [true, 1],
  ]);
  game.discover();
  // The clue clears the answer and makes the question fresh, but the count of questions goes on to
  // 2.
  expect([game.table().answer, ask()]).toEqual([null, [false, 2]]);
});

test("the solo game stands still while a match is on", () => {
  const { game, state, pass, goOnline } = createTable();
  const before = state();
  goOnline();
  pass(999_999);
  game.tick();
  game.discover();
  game.begin(3);
  expect(state()).toBe(before);
});
