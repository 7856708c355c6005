/*
 * Runs the drawing game's rules without a page: rounds and matches are stepped with hand-written
 * events and clock values in milliseconds, and the outcomes are compared. Small builders at the
 * top make a fixed round and the events for it; the three exported functions then test a round's
 * course, the drawing tools and a whole match. Each takes its own set of checks and returns its
 * count. Time and randomness are passed in as plain numbers, so no check waits for a real clock.
 */
import { createChecks } from "../checks";
import { matchStep, matchView, newMatch, nextRound } from "./match";
import {
  type DrawEvent,
  drawPrompt,
  drawStep,
  drawView,
  makeDrawRound,
  REVIEWER,
  type Round,
  type Verdict,
} from "./round";

/**
 * The round starts at 0, so the clock values below can be read as time since its start.
 */
const begin = () =>
  makeDrawRound({ drawer: "a", guesser: "b", options: ["tree", "flower", "bush"], answer: "tree", now: 0 });
/**
 * The spread comes last, so a check can replace any field, even with a wrong type; the cast lets
 * such broken strokes past the compiler.
 */
const stroke = (fields: object = {}) => ({ type: "stroke", actor: "a", points: [[0.5, 0.5]], ...fields }) as DrawEvent;
const submit: DrawEvent = { type: "submit", actor: "a" };
const guess = (choice: string): DrawEvent => ({ type: "guess", actor: "b", choice });
const review = (verdict: Verdict, actor = REVIEWER): DrawEvent => ({ type: "review", actor, verdict });
/**
 * Feeds the events in order to a new round, the first at time 1, the second at 2, so the clock
 * moves on with every step.
 */
const play = (...events: DrawEvent[]) => events.reduce((round, event, i) => drawStep(round, event, i + 1), begin());

export function testDraw(): number {
  const { is, fails, count } = createChecks();

  is(drawView(begin(), "b").answer, undefined, "the guesser's word");
  is(drawView(begin(), "a").answer, "tree", "the drawer's word");
  fails("not participant", () => drawView(begin(), "c"), "a stranger's view");

  // Choice, verdict and expected result. The answer is `tree`, so `bush` is a wrong guess, yet it
  // wins for the guesser when the drawing is judged wrong.
  const verdicts: [string, Verdict, Round["result"]][] = [
    ["tree", "valid", "guesser-wins"],
    ["bush", "valid", "drawer-wins"],
    ["tree", "written-answer", "both-lose"],
    ["bush", "wrong-drawing", "guesser-wins"],
    ["tree", "uncertain", "no-contest"],
  ];
  for (const [choice, verdict, result] of verdicts) {
    const round = play(submit, guess(choice), review(verdict));
    is([round.phase, round.result], ["finished", result], `${choice}, ${verdict}`);
    is(drawView(round, "b").answer, "tree", "the word after the round");
    fails("invalid action", () => drawStep(round, { type: "tick" }, 9), "a tick after the end");
  }

  // One tick at 80,000 passes the end of drawing at 60,000 and the end of guessing 20,000 later.
  // It must land in review and not stop at guessing.
  const late = drawStep(begin(), { type: "tick" }, 80_000);
  is(late.phase, "review", "both deadlines passed by one tick");
  is(drawStep(late, review("valid"), 80_000).result, "drawer-wins", "no guess");
  // The tick comes 1,000 late, yet guessing ends at 60,000 + 20,000 = 80,000. Counted from the
  // tick it would be 81,000.
  is(drawStep(begin(), { type: "tick" }, 61_000).deadline, 80_000, "guessing counts from the deadline");
  // No tick came first: the guess itself arrives exactly at the deadline, which already counts as
  // too late.
  fails("invalid action", () => drawStep(begin(), guess("tree"), 80_000), "a late guess");
  fails("invalid action", () => drawStep(late, review("valid", "a"), 80_001), "a player's own verdict");
  fails("invalid action", () => play(submit, guess("house")), "a word that was not offered");
  // `late` stands at 80,000, so a step one earlier is refused, while the verdict above was
  // accepted at the very same time.
  fails("invalid clock", () => drawStep(late, { type: "tick" }, 79_999), "time going back");
  fails("invalid round", () => makeDrawRound({ ...begin(), now: 0, guesser: "a" }), "one player alone");

  for (const difficulty of ["easy", "medium", "hard"] as const) {
    // These are the middles of six equal slices between 0 and 1, from about 0.083 to 0.917, and
    // each must pick a different word.
    const prompts = [0, 1, 2, 3, 4, 5].map((i) => drawPrompt(difficulty, (i + 0.5) / 6));
    is(new Set(prompts.map(({ answer }) => answer)).size, 6, `different ${difficulty} words`);
    is(
      prompts.every(({ answer, options }) => options.includes(answer)),
      true,
      `${difficulty} answers on offer`,
    );
  }
  fails("bad difficulty", () => drawPrompt("trivial" as "easy", 0.5), "an unknown difficulty");
  fails("bad random", () => drawPrompt("easy", 1), "a random number of 1");
  return count();
}

export function testDrawingTools(): number {
  const { is, fails, count } = createChecks();
  const fresh = begin();
  const drawn = drawStep(fresh, stroke(), 1);
  // Later checks start from `fresh` and `drawn` again, which works only because a step returns a
  // new round.
  is([fresh.strokes.length, drawn.strokes.length], [0, 1], "the round passed in stays as it was");
  is(drawn.strokes[0], { points: [[0.5, 0.5]], color: "#171717", width: 0.008 }, "a stroke without a style");
  is(drawStep(drawn, { type: "undo", actor: "a" }, 2).strokes, [], "undo");
  // One millisecond before the drawing time ends; the table below has the same event refused at
  // 60,000.
  is(drawStep(fresh, { type: "clear", actor: "a" }, 59_999).strokes, [], "clearing an empty board in time");

  // `drawn` already holds a stroke, so the guesser's undo is refused for its actor and not for an
  // empty board. The last row fills a round with 500 copies of one stroke instead of taking 500
  // steps.
  const refused: [what: string, round: Round, event: DrawEvent, now: number][] = [
    ["undo by the guesser", drawn, { type: "undo", actor: "b" }, 2],
    ["undo on an empty board", fresh, { type: "undo", actor: "a" }, 2],
    ["clearing after the time", drawn, { type: "clear", actor: "a" }, 60_000],
    ["a stroke by the guesser", fresh, stroke({ actor: "b" }), 1],
    ["a point outside", fresh, stroke({ points: [[2, 0]] }), 1],
    ["a point that is none", fresh, stroke({ points: [["0", 0]] }), 1],
    ["no points", fresh, stroke({ points: [] }), 1],
    ["129 points", fresh, stroke({ points: Array(129).fill([0, 0]) }), 1],
    ["a colour by name", fresh, stroke({ color: "red" }), 1],
    ["too thin a line", fresh, stroke({ width: 0.0009 }), 1],
    ["a 501st stroke", { ...drawn, strokes: Array(500).fill(drawn.strokes[0]) }, stroke(), 2],
  ];
  for (const [what, round, event, now] of refused) fails("invalid action", () => drawStep(round, event, now), what);
  is(drawStep(fresh, stroke({ width: 0.05 }), 1).strokes.length, 1, "the thickest line");
  return count();
}

export function testMatch(): number {
  const { is, fails, count } = createChecks();
  let match = newMatch(["a", "b"], "easy", 2, 0, 0);
  const first = match.round.answer;
  fails("round unavailable", () => nextRound(match, 1, 0), "leaving a running round");
  is(matchView(match, "b").round.answer, undefined, "the guesser's word");

  match = matchStep(match, { type: "tick" }, 80_000);
  match = matchStep(match, review("valid"), 80_000);
  is([match.points, match.history], [[1, 0], ["drawer-wins"]], "the drawer's point");
  // The finished round refuses a second verdict, and this error is what keeps the point from being
  // added again.
  fails("invalid action", () => matchStep(match, review("valid"), 80_000), "booking a round twice");

  // The random number is 0 as in the first round, so the match has to look further for a different
  // word.
  match = nextRound(match, 80_001, 0);
  is([match.round.drawer, match.round.answer === first], ["b", false], "the other draws another word");
  match = matchStep(match, { type: "submit", actor: "b" }, 80_002);
  match = matchStep(match, { type: "guess", actor: "a", choice: match.round.answer }, 80_003);
  match = matchStep(match, review("valid"), 80_004);
  // Player `a` won once as drawer and once as guesser. Both points stand in the first place, since
  // points follow the players and not the roles.
  is([match.points, matchView(match, "a").complete], [[2, 0], true], "the end");
  fails("round unavailable", () => nextRound(match, 80_005, 0), "a round too many");

  for (const verdict of ["written-answer", "uncertain"] as const) {
    const reviewed = matchStep(newMatch(["a", "b"], "hard", 4, 0, 0.4), { type: "tick" }, 80_000);
    const { points, history } = matchStep(reviewed, review(verdict), 80_000);
    is([points, history.length], [[0, 0], 1], `no point for ${verdict}`);
  }
  // One below the range of 2 to 20, one above it, and a fraction within it.
  for (const rounds of [1, 21, 2.5])
    fails("invalid match", () => newMatch(["a", "b"], "easy", rounds, 0, 0), `${rounds} rounds`);
  // A single space is a truthy string, so only trimming shows that it is no name.
  for (const other of ["a", " "]) fails("invalid match", () => newMatch(["a", other], "easy", 4, 0, 0), "two names");
  return count();
}
