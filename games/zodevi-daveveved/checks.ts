/*
 * Exercises the case rules, solo sessions, career and campaign through their public functions.
 * Each exported test makes its own checker with createChecks, runs its assertions and returns that
 * checker's count. The small helpers at the top build events and fold them over a state, so a
 * scenario reads as a list of moves. Many scenarios reuse an earlier state after playing on from
 * it, which works only because the steps return new states; several assertions look at the old
 * state to confirm that.
 */
import { createChecks } from "../checks";
import {
  achievementsFor,
  type ChapterCampaign,
  campaignView,
  caseStars,
  loadCampaign,
  mergeCampaign,
  migrateChapters,
  newCampaign,
  rankFor,
  recordStage,
  STAGES,
  saveCampaign,
  stageConfig,
  stageUnlocked,
} from "./campaign";
import { loadProgress, newProgress, progressView, recordResult, saveProgress } from "./career";
import {
  botChoice,
  type CaseClue,
  type CaseEvent,
  type CaseResult,
  caseExpired,
  type DetectiveCase,
  deadlineAt,
  detectiveStep,
  detectiveView,
  expireCase,
  makeCase,
  makeSoloCase,
  type Role,
} from "./case";
import { botOpinion, interview, type SoloGame, soloAction, soloExpire, soloView, startSolo } from "./robots";

const clue = (id: string, ...excludes: string[]): CaseClue => ({ id, excludes });
/**
 * The smallest allowed cast: the first clue clears a and b, the second clears c, so only d is left
 * as the culprit.
 */
const small = () => makeCase(["a", "b", "c", "d"], "d", [clue("1", "a", "b"), clue("2", "c")]);
const discover = (id: string): CaseEvent => ({ type: "discover", id });
const vote = (actor: string, choice: string): CaseEvent => ({ type: "vote", actor, choice });
/**
 * Feeds each returned state into the next step; an event that is refused throws and ends the whole
 * sequence.
 */
const play = (state: DetectiveCase, ...events: CaseEvent[]) => events.reduce(detectiveStep, state);
/**
 * Finds every clue before opening the vote, because detectiveStep refuses to open it with evidence
 * missing.
 */
const opened = (state: DetectiveCase) =>
  play(state, ...state.clues.map(({ id }) => discover(id)), { type: "open-vote" });

export function testDetective(): number {
  const { is, fails, count } = createChecks("assertion");
  const make = (suspects: string[], culprit = "d", clues = [clue("1", "a", "b"), clue("2", "c")]) =>
    makeCase(suspects, culprit, clues);

  // With only a cleared, b, c and d all remain possible, so the case has no single solution.
  fails("ambiguous case", () => make(["a", "b", "c", "d"], "d", [clue("1", "a")]));
  // Three suspects here and nine below sit just outside the allowed range of four to eight.
  fails("invalid case", () => make(["b", "c", "d"]));
  fails("invalid case", () => make(["a", "b", "c", "d", "e", "f", "g", "h", "i"]));
  fails("invalid case", () => make(["a", "b", "c", "d", " "]));
  fails("invalid case", () => make(["a", "b", "c", "d", "a"]));
  fails("invalid case", () => make(["a", "b", "c", "d"], "e"));
  // The clue also clears d, the culprit, which makeCase refuses before it looks at how many
  // suspects are left.
  fails("invalid case", () => make(["a", "b", "c", "d"], "d", [clue("1", "a", "b", "c", "d")]));
  fails("invalid case", () => make(["a", "b", "c", "d"], "d", [clue("1", "a", "b"), clue("1", "c")]));
  // An id of 128 characters is the longest accepted; one more character is refused.
  const longest = "x".repeat(128);
  is(make(["a", "b", "c", longest], longest).culprit, longest);
  fails("invalid case", () => make(["a", "b", "c", `${longest}x`], `${longest}x`));

  const fresh = detectiveView(small(), "a");
  // Testing for the key with "in" also catches a culprit that is present but undefined.
  is([fresh.clues, "culprit" in fresh, fresh.role], [[], false, "detective"]);
  fails("not participant", () => detectiveView(small(), "x"));
  fails("evidence incomplete", () => play(small(), discover("1"), { type: "open-vote" }));
  fails("invalid discovery", () => play(small(), discover("1"), discover("1")));
  fails("invalid discovery", () => play(small(), discover("3")));
  fails("invalid vote", () => play(small(), vote("a", "b")));
  fails("unknown action", () => play(small(), { type: "arrest" } as unknown as CaseEvent));
  // The clues are found in reverse, yet the view lists them in the order of the case.
  is(detectiveView(play(small(), discover("2"), discover("1")), "a").clues, [clue("1", "a", "b"), clue("2", "c")]);

  const open = opened(small());
  fails("invalid vote", () => play(open, vote("a", "b"), vote("a", "c")));
  fails("invalid vote", () => play(open, vote("a", "x")));
  fails("invalid vote", () => play(open, vote("x", "a")));
  // Three votes for d against one for a convict the culprit. The next assertion also confirms that
  // the state played from still has no votes.
  const solved = play(open, vote("a", "d"), vote("b", "d"), vote("c", "d"), vote("d", "a"));
  is([solved.result, detectiveView(solved, "a").culprit, open.votes], ["detectives-win", "d", {}]);
  fails("finished", () => play(solved, discover("1")));

  // Each string lists the choices of a, b, c and d in that order. "ddaa" gives two votes each to d
  // and a, "abcd" one vote to everybody, and "aaad" three to an innocent.
  const verdicts: [choices: string, result: CaseResult][] = [
    ["ddaa", "tie"],
    ["abcd", "tie"],
    ["aaad", "culprit-wins"],
  ];
  for (const [choices, result] of verdicts) {
    const votes = ["a", "b", "c", "d"].map((actor, index) => vote(actor, choices[index] as string));
    is(play(open, ...votes).result, result);
  }
  return count();
}

export function testDeadlines(): number {
  const { is, fails, count } = createChecks("deadline assertion");
  // Started at 1,000, the default investigation of 180,000 ends at 181,000; the moment just before
  // it must still be open.
  is(
    [180_999, 181_000].map((now) => caseExpired("investigate", 1_000, now)),
    [false, true],
  );
  is(
    [44_999, 45_000].map((now) => caseExpired("vote", 0, now)),
    [false, true],
  );
  // A finished case has no deadline however late it is, and a clock value of NaN must not end a
  // running one.
  is([caseExpired("finished", 0, 1e12), caseExpired("vote", 0, Number.NaN)], [false, false]);
  // Custom limits replace the defaults: 10 + 5 = 15.
  is([deadlineAt("investigate", 10, { investigate: 5, vote: 1 }), deadlineAt("finished", 10)], [15, null]);

  const running = play(opened(small()), vote("a", "d"));
  const expired = expireCase(running);
  // Expiry keeps the one vote already cast, and the state it started from is still in its voting
  // phase.
  is([expired.phase, expired.result, expired.votes, running.phase], ["finished", "expired", { a: "d" }, "vote"]);
  is(detectiveView(expired, "a").culprit, "d");
  fails("finished", () => expireCase(expired));
  fails("finished", () => play(expired, vote("b", "d")));
  return count();
}

const human = "human";
/**
 * Starts from the clues of the game passed in and threads each new game into the next discovery,
 * so it expects none of them to be found yet.
 */
const investigated = (game: SoloGame) =>
  game.state.clues.reduce((now, { id }) => soloAction(now, { type: "discover", id }), game);
const readyToVote = (game: SoloGame) => soloAction(investigated(game), { type: "open-vote" });

export function testSoloCase(): number {
  const { is, fails, count } = createChecks("solo assertion");
  // Runs the smallest and the largest number of robots. Seed 2 picks the suspect at index 2 in
  // both casts, so the culprit is bot-2 and not the human.
  for (const bots of [3, 7]) {
    const state = makeSoloCase(human, bots, 2);
    is([state.suspects.length, state.culprit === human, detectiveView(state, human).clues], [bots + 1, false, []]);
    const ready = opened(state);
    // With all evidence open only the culprit is plausible, and at skill 1 any valid random number
    // follows the evidence, so the choice is certain.
    is(botChoice(detectiveView(ready, human), 1, 0.2), state.culprit);
    const ballots = state.suspects.map((id) =>
      vote(id, id === human ? state.culprit : botChoice(detectiveView(ready, id), 1, 0.2)),
    );
    // Everyone but the culprit names the culprit, which gives 3 votes to 1 with three robots and 7
    // to 1 with seven.
    is(play(ready, ...ballots).result, "detectives-win");
  }
  const cleared = (seed: number) => makeSoloCase(human, 3, seed).clues.map(({ excludes }) => excludes[0]);
  const { culprit, theme, clues } = makeSoloCase(human, 3, 0);
  is([culprit, theme, clues.map(({ id }) => id)], [human, "museum", ["museum-1", "museum-2", "museum-3"]]);
  is(
    clues.map(({ kind }) => kind),
    ["access-log", "witness", "receipt"],
  );
  // For four suspects the clue order changes every 16 seeds: seed 16 has the same culprit and
  // theme as seed 0, but its clues begin with bot-2.
  is(
    [cleared(0), cleared(16)],
    [
      ["bot-1", "bot-2", "bot-3"],
      ["bot-2", "bot-3", "bot-1"],
    ],
  );
  // Seed 4 has used up the four culprits once and moves to the second theme; seed 1 only moves the
  // culprit from the human to bot-1.
  is([makeSoloCase(human, 3, 4).theme, makeSoloCase(human, 3, 1).culprit], ["hotel", "bot-1"]);
  // The player's name takes the first robot's usual id, so that robot must get another one.
  is(makeSoloCase("bot-1", 3, 0).suspects, ["bot-1", "_bot-1", "bot-2", "bot-3"]);
  fails("bad solo parameters", () => makeSoloCase(human, 2, 0));
  fails("bad solo parameters", () => makeSoloCase(human, 3, 0.5));
  fails("bad solo parameters", () => makeSoloCase(" ", 3, 0));
  return count();
}

export function testSoloSession(): number {
  const { is, fails, count } = createChecks("session assertion");
  // Seed 1 with three robots makes bot-1 the culprit, and the opinions and ballots below depend on
  // that.
  const fresh = startSolo(human, 3, 1);
  const view = soloView(fresh);
  // Three clues belong to four suspects, one for each innocent.
  is([view.bots.length, view.theme, view.clueCount, "culprit" in view, view.canVote], [3, "museum", 3, false, false]);
  is(botOpinion(fresh, "bot-1").kind, "need-evidence");
  const known = investigated(fresh);
  is([botOpinion(known, "bot-1").kind, botOpinion(known, "bot-2").kind], ["question-evidence", "question-evidence"]);
  is(botOpinion(known, "bot-3"), { kind: "consider", suspects: ["bot-1"] });
  // Seed 2 makes bot-2 the culprit, so this time bot-1 is innocent and is expected to name bot-2
  // firmly.
  is(botOpinion(investigated(startSolo(human, 3, 2)), "bot-1"), { kind: "strong-suspicion", suspects: ["bot-2"] });

  const ready = readyToVote(fresh);
  // The human names bot-1, the culprit, and the list has to supply one random number for each of
  // the three robots.
  const ballot = (...randoms: number[]) => soloAction(ready, { type: "vote", choice: "bot-1", randoms });
  is(
    [soloView(ready).canVote, ballot(0.1, 0.1, 0.1).state.result, ready.state.phase],
    [true, "detectives-win", "vote"],
  );
  // Two numbers for three robots are refused as an action. Three numbers including 1 fail in a
  // different way, because a random number must stay below 1.
  fails("invalid solo action", () => ballot(0.1, 0.1));
  fails("invalid bot parameters", () => ballot(0.1, 0.1, 1));
  return count();
}

export function testInterviews(): number {
  const { is, fails, count } = createChecks("interview assertion");
  for (let seed = 0; seed < 32; seed += 1) {
    // The number of robots cycles from 3 to 7 while the seed advances, so every cast size meets
    // several seeds.
    const game = startSolo(human, 3 + (seed % 5), seed);
    const [asked, first] = interview(game, "bot-1", "alibi");
    const [again, second] = interview(asked, "bot-1", "alibi");
    // Asking the same thing again without new evidence must be marked as repeated.
    is([first.kind, first.evidence, first.repeated, second.repeated], ["unconfirmed-alibi", [], false, true]);
    // Interviews return a new game, so the original still has none, and an answer must not carry
    // the robot's role or the culprit.
    is([game.interviews.length, "role" in first, "culprit" in first], [0, false, false]);
    const clue = game.state.clues[0] as CaseClue;
    // A clue found in between makes the same question count as new.
    const [, third] = interview(soloAction(again, { type: "discover", id: clue.id }), "bot-1", "alibi");
    // The alibi becomes public only if the discovered clue clears bot-1 itself; a clue about
    // somebody else leaves it unconfirmed.
    const kind = clue.excludes.includes("bot-1") ? "public-alibi" : "unconfirmed-alibi";
    is([third.kind, third.evidence.length, third.repeated], [kind, 1, false]);
  }
  let game = startSolo(human, 3, 1);
  // Asks 70 questions, more than the 64 that the game is expected to keep.
  for (let question = 0; question < 70; question += 1) game = interview(game, "bot-2", "suspects")[0];
  is(game.interviews.length, 64);
  // Interviews belong to the investigation and are refused once the vote is open.
  fails("invalid interview", () => interview(readyToVote(game), "bot-1", "alibi"));
  fails("unknown bot", () => interview(game, human, "alibi"));
  return count();
}

export function testBots(): number {
  const { is, fails, count } = createChecks("bot assertion");
  for (let seed = 0; seed < 40; seed += 1) {
    const ready = readyToVote(startSolo(human, 3 + (seed % 5), seed));
    const { culprit } = ready.state;
    // A random number of 0 lies below any positive skill, so in botChoice every innocent robot
    // follows the evidence.
    const { state } = soloAction(ready, { type: "vote", choice: culprit, randoms: ready.bots.map(() => 0) });
    is(
      [state.phase, ready.bots.every(({ id }) => (state.votes[id] === culprit) === (id !== culprit))],
      ["finished", true],
    );
    is([soloExpire(ready).state.result, ready.state.phase], ["expired", "vote"]);
  }
  is(
    startSolo(human, 7, 0, 0.95).bots.map(({ skill }) => skill),
    [0.903, 0.712, 0.428, 0.855, 0.76, 0.665, 0.57],
  );
  is(startSolo(human, 3, 0, 0.5).bots[0]?.skill, 0.475);
  // Overall skills of 2 and 0.1 lie outside the accepted range on either side.
  fails("bad robot skill", () => startSolo(human, 3, 0, 2));
  fails("bad robot skill", () => startSolo(human, 3, 0, 0.1));
  return count();
}

export function testProgress(): number {
  const { is, fails, count } = createChecks("progress assertion");
  const roles: Role[] = ["detective", "culprit"];
  const results: CaseResult[] = ["detectives-win", "culprit-wins", "tie"];
  let progress = newProgress();
  // Plays both roles through all three decided results: two wins, two ties and two losses, worth
  // 200 + 80 + 40 = 320 points. Each step also survives a round trip through the save text.
  for (const role of roles) {
    for (const result of results) {
      progress = recordResult(progress, { phase: "finished", role, result });
      is(loadProgress(saveProgress(progress)), progress);
    }
  }
  is(progressView(progress), { version: 1, rounds: 6, wins: 2, ties: 2, xp: 320, level: 2, next: 180 });
  is(newProgress(), { version: 1, rounds: 0, wins: 0, ties: 0, xp: 0 });
  fails("unfinished round", () => recordResult(progress, { phase: "vote", role: "detective", result: null }));
  // A case that ran out of time is finished, but still can't be recorded.
  fails("unfinished round", () => recordResult(progress, { phase: "finished", role: "detective", result: "expired" }));
  // Valid JSON with plausible fields, but zero rounds can't have earned any points.
  fails("invalid progress", () => loadProgress('{"version":1,"rounds":0,"wins":0,"ties":0,"xp":999}'));
  // The text parses to null, which must end in the ordinary validation error.
  fails("invalid progress", () => loadProgress("null"));
  fails(null, () => loadProgress("bad"));
  return count();
}

export function testCampaign(): number {
  const { is, fails, count } = createChecks("campaign assertion");
  const fresh = newCampaign();
  // STAGES is one past the last index, so it must not count as an open stage.
  is([stageUnlocked(fresh, 0), stageUnlocked(fresh, 1), stageUnlocked(fresh, STAGES)], [true, false, false]);
  fails("stage locked", () => recordStage(fresh, 1, 3));
  fails("invalid stars", () => recordStage(fresh, 0, 4));
  // Zero stars may be recorded but don't open the next case.
  is(stageUnlocked(recordStage(fresh, 0, 0), 1), false);
  const two = recordStage(fresh, 0, 2);
  // Two stars open the next case, and a worse replay with one star doesn't lower them.
  is([stageUnlocked(two, 1), recordStage(two, 0, 1).stars[0]], [true, 2]);

  const stages = fresh.stars.map((_, stage) => stageConfig(stage));
  is([stages[0]?.bots, stages[14]?.bots, stages[2]?.limits.investigate], [3, 7, 230_000]);
  // Compares a stage with the one before it; equal values pass, since robots and skill stay the
  // same within a chapter. Only stage 0 may lack a predecessor.
  const isHarder = (stage: number) => {
    const [before, after] = [stages[stage - 1], stages[stage]];
    if (!before || !after) return stage === 0;
    return (
      after.limits.investigate <= before.limits.investigate && after.bots >= before.bots && after.skill <= before.skill
    );
  };
  is(
    stages.every(({ stage }) => isHarder(stage)),
    true,
  );
  fails("unknown stage", () => stageConfig(STAGES));

  // Two stars on the first case and one on each of the other fourteen add up to 16 of 45:
  // complete, but not perfect.
  const complete: ChapterCampaign = { version: 1, stars: fresh.stars.map((_, stage) => (stage === 0 ? 2 : 1)) };
  const { total, max, next, completed, chapters } = campaignView(complete);
  is([total, max, next, completed, chapters.every(({ cleared }) => cleared)], [16, 45, null, true, true]);
  // Ten wins are worth 1,000 points, which is exactly the start of level 5.
  const earned = achievementsFor({ version: 1, rounds: 10, wins: 10, ties: 0, xp: 1000 }, complete);
  const ids = ["ten-wins", "archive-complete", "level-5", "perfect-archive", "three-stars"];
  is(
    ids.map((id) => earned.includes(id)),
    [true, true, true, false, false],
  );

  is(loadCampaign(saveCampaign(complete)), complete);
  // The second case has a star while the first has none, a gap that the unlocking rule can't
  // produce.
  fails("invalid campaign", () => loadCampaign(JSON.stringify({ version: 1, stars: [0, 1, ...Array(13).fill(0)] })));
  fails("invalid campaign", () => loadCampaign(JSON.stringify({ version: 1, stars: [4, ...Array(14).fill(0)] })));
  // The first record contributes its 3 on the opening case, the second its single star on the last
  // one.
  const merged = mergeCampaign(recordStage(fresh, 0, 3), complete).stars;
  is([merged[0], merged[14]], [3, 1]);
  // Counts the starred cases: 3 and "3" both give 6, a single open chapter gives none, and 9 is
  // capped at five chapters and gives 12.
  const migrated = [3, "3", 1, 9, "x", ""].map(
    (unlocked) => migrateChapters({ unlocked }).stars.filter(Boolean).length,
  );
  is(migrated, [6, 6, 0, 12, 0, 0]);

  // The player is a, the culprit is d and the limit is 180,000, so the speed star needs 90,000
  // left.
  const stars = (role: Role, result: CaseResult, left: number, votes: Record<string, string>) =>
    caseStars({ phase: "finished", role, result, culprit: "d", you: "a" }, left, 180_000, votes);
  is(stars("detective", "detectives-win", 100_000, { a: "d", b: "d" }), 3);
  // The win alone counts here: too little time is left, and the player's own vote named b although
  // the others found d.
  is(stars("detective", "detectives-win", 10_000, { a: "b", b: "d" }), 1);
  is(stars("detective", "expired", 170_000, { a: "d" }), 0);
  // Speed and a correct vote are worth nothing without the win.
  is(stars("detective", "culprit-wins", 170_000, { a: "d", b: "c" }), 0);
  is(stars("culprit", "culprit-wins", 0, { a: "d", b: "c" }), 1);
  // Only one of three votes names the culprit, less than half, which earns the vote star; one of
  // two above is exactly half and doesn't.
  is(stars("culprit", "culprit-wins", 0, { a: "c", b: "c", c: "d" }), 2);
  is([1, 5, 40, 0].map(rankFor), ["rookie", "inspector", "legend", "rookie"]);
  return count();
}
