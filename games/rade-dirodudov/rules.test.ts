/*
 * Checks the rules of the round, the robot, the campaign record, the pen and the translations by
 * calling their functions directly, with no page. Times and random numbers are passed in as fixed
 * values, so each run gives the same result. The drawings of the sketch book are played through a
 * real round, which ties their size and colours to what drawStep accepts. The campaign tables
 * compare only the fields they name.
 */
import { expect, test } from "vitest";
import { applyResult, blank, levelOf, merge, type Progress, sanitize } from "./campaign";
import { testDraw, testDrawingTools, testMatch } from "./checks";
import { ROWS } from "./dictionary";
import { append } from "./pen";
import { robotGuess, robotVerdict } from "./robot";
import { drawStep, makeDrawRound, type Point } from "./round";
import { sketchFor, sketchWords } from "./sketches";

// Each check returns a number, and more than 10 is asked for, so a check that stops early with a
// low number fails too.
test.each(Object.entries({ testDraw, testDrawingTools, testMatch }))("%s finds the rules kept", (_, check) => {
  expect(check()).toBeGreaterThan(10);
});

test("every sketch is a drawing that the rules take, and a robot in a hurry draws the first part of it", () => {
  expect(sketchWords).toHaveLength(18);
  for (const word of sketchWords) {
    const options = [word, "x", "y"];
    // A round needs three different options with the answer among them; "x" and "y" only fill the
    // places.
    let round = makeDrawRound({ drawer: "bot", guesser: "you", options, answer: word, now: 0 });
    for (const stroke of sketchFor(word)) {
      expect(stroke.points.length).toBeLessThanOrEqual(25);
      // Every stroke comes at time 0, which drawStep allows because the clock may stand still. A
      // bad point, colour or width would throw here.
      round = drawStep(round, { type: "stroke", actor: "bot", ...stroke }, 0);
    }
    expect(round.strokes.slice(0, 2)).toEqual(sketchFor(word, 0));
  }
  // The share is rounded up: 4 strokes * 0.6 = 2.4 gives 3, and 11 * 0.6 = 6.6 gives 7. A word
  // without a sketch gives an empty list.
  expect([sketchFor("tree", 0.6).length, sketchFor("upright-piano", 0.6).length, sketchFor("flower")]).toEqual([
    3,
    7,
    [],
  ]);
});

test("the robot is right with the chance of its skill, and a drawing needs enough strokes", () => {
  // With a skill of 0.3, 0.2 lies below it and hits the answer, while 0.3 itself already misses.
  // The two misses also show that the number picks among the wrong words.
  const choices = [0.2, 0.3, 0.99].map((random) => robotGuess(["car", "tree", "house"], "tree", 0.3, random));
  expect(choices).toEqual(["tree", "car", "house"]);
  const round = makeDrawRound({ drawer: "you", guesser: "bot", options: ["a", "b", "c"], answer: "a", now: 0 });
  // The round has no strokes at all. It falls short of the 2 asked for when the robot guesses, but
  // the count does not matter when the robot is the drawer.
  expect([robotVerdict(round, "bot", 2), robotVerdict(round, "you", 2)]).toEqual(["wrong-drawing", "valid"]);
});

/**
 * The points are the player's own, then the opponent's.
 */
const result = (stage: number | null, points: [number, number], total = 4) => ({ stage, points, total });
const with3Stars = (...stages: number[]) => sanitize({ stars: Object.fromEntries(stages.map((stage) => [stage, 3])) });

test.each<[string, Progress, Parameters<typeof applyResult>[1], object]>([
  [
    "a first win",
    blank(),
    result(1, [3, 1]),
    { stars: 2, xp: 100, opened: 2, achievements: ["first-win"], levelUp: true },
  ],
  ["one more star", sanitize({ stars: { 1: 2 } }), result(1, [4, 0]), { stars: 3, xp: 75, opened: null }],
  ["no more stars", with3Stars(1), result(1, [3, 1]), { stars: 2, xp: 50, progress: { stars: { 1: 3 } } }],
  ["a tie", blank(), result(1, [2, 2]), { won: false, stars: 0, progress: { wins: 0, matches: 1, unlocked: 1 } }],
  ["a lost free match", blank(), { ...result(null, [1, 3]), difficulty: "medium" }, { won: false, xp: 23 }],
  [
    "the last star",
    with3Stars(1, 2, 3, 4, 5, 6, 7),
    result(8, [8, 0], 8),
    { opened: null, achievements: ["first-win", "stage-3", "hard-win", "perfect", "campaign", "all-stars"] },
  ],
])("the campaign books %s", (_, before, match, reward) => {
  expect(applyResult(before, match)).toMatchObject(reward);
});

test("a locked stage and impossible points are refused", () => {
  // Stars on stages 1 to 3 open stage 4, so 5 is still locked. In the next case 3 + 2 points are
  // more than the 4 rounds can give.
  expect(() => applyResult(with3Stars(1, 2, 3), result(5, [4, 0]))).toThrow("stage locked");
  expect(() => applyResult(blank(), result(1, [3, 2]))).toThrow("bad result");
});

// 99 and 100 stand on both sides of a level's edge: at the edge `into` starts again from 0.
test.each([
  [99, { level: 1, title: "novice", into: 99, span: 100 }],
  [100, { level: 2, into: 0 }],
  [1000, { level: 5, title: "artist", into: 0, span: 500 }],
  [6600, { level: 12, title: "legend" }],
])("%i experience", (xp, level) => {
  expect(levelOf(xp)).toMatchObject(level);
});

test.each([
  ["an invented stage", { unlocked: 8, stars: { 1: 1 } }, { unlocked: 2 }],
  ["more wins than matches", { matches: 3, wins: 5 }, { wins: 3 }],
  ["too many stars", { stars: { 1: 7, 9: 3, x: 1 } }, { stars: { 1: 3 } }],
  ["the first format", { completed: [1, 2] }, { stars: { 1: 1, 2: 1 }, unlocked: 3 }],
  ["nonsense", "[]", blank()],
])("a stored record with %s is repaired", (_, stored, sound) => {
  expect(sanitize(stored)).toMatchObject(sound);
});

test("joining two copies loses nothing that either earned", () => {
  const phone = { xp: 500, stars: { 1: 3 }, achievements: ["perfect"] };
  const account = { xp: 800, stars: { 2: 1 }, achievements: ["first-win"] };
  // Experience takes the larger value, 800, not the sum of 1300, while stars and achievements are
  // united.
  const joined = { xp: 800, stars: { 1: 3, 2: 1 }, unlocked: 3, achievements: ["first-win", "perfect"] };
  expect(merge(phone, account)).toMatchObject(joined);
});

test("a long line is thinned and keeps both of its ends", () => {
  let points: Point[] = [];
  for (let i = 0; i <= 1000; i++) points = append(points, [i / 1000, 0]);
  expect(points.length).toBeLessThanOrEqual(128);
  expect([points[0], points.at(-1)]).toEqual([
    [0, 0],
    [1, 0],
  ]);
});

test("no translation loses one of its values", () => {
  // Sorted, because a translation may put its values in another order; a value used twice must
  // still appear twice.
  const places = (text: string) => [...text.matchAll(/\{\d\}/g)].map(String).sort().join();
  for (const [arabic, translations] of Object.entries(ROWS))
    for (const text of translations) expect(places(text), text).toBe(places(arabic));
});
