/*
 * Runs a series of drawing rounds as plain data: events go to the current round, a result is
 * booked as points and history, and only then can the next round open. Each step returns a new
 * match and leaves the one passed in as it was, so callers must keep what they get back; calls out
 * of turn throw. A match contains the answer, so a player should be given the view made for them
 * instead.
 */
import {
  type Difficulty,
  type DrawEvent,
  drawPrompt,
  drawStep,
  drawView,
  makeDrawRound,
  type Round,
  type RoundResult,
  type RoundView,
} from "./round";

/** A series of rounds between the same two players, who take turns at drawing. */
export interface Match {
  players: [string, string];
  difficulty: Difficulty;
  total: number;
  /** The current round's number, from 1. */
  index: number;
  /** Rounds won, in the order of `players`. */
  points: [number, number];
  /**
   * Rounds without a winner are listed too, so this can be longer than the sum of the points.
   */
  history: RoundResult[];
  round: Round;
}

export interface MatchView extends Pick<Match, "index" | "total" | "points" | "history"> {
  round: RoundView;
  complete: boolean;
}

const isName = (name: unknown) => typeof name === "string" && name.trim() !== "";

export function newMatch(
  players: [string, string],
  difficulty: Difficulty,
  rounds: number,
  now: number,
  random: number,
): Match {
  const [drawer, guesser] = Array.isArray(players) && players.length === 2 ? players : [];
  if (!drawer || !guesser || !isName(drawer) || !isName(guesser) || drawer === guesser)
    throw new Error("invalid match");
  if (!Number.isInteger(rounds) || rounds < 2 || rounds > 20) throw new Error("invalid match");
  return {
    players: [drawer, guesser],
    difficulty,
    total: rounds,
    index: 1,
    points: [0, 0],
    history: [],
    round: makeDrawRound({ drawer, guesser, ...drawPrompt(difficulty, random), now }),
  };
}

/** Passes the event to the current round and books its result. */
export function matchStep(match: Match, event: DrawEvent, now: number): Match {
  const round = drawStep(match.round, event, now);
  const { result } = round;
  // Nothing is booked while the round runs. Once it has a result, `drawStep` refuses further
  // events, so the booking below happens once a round.
  if (!result) return { ...match, round };
  // The winner is found by name because the roles change; null equals neither player, so
  // `both-lose` and `no-contest` add no point.
  const winner = result === "drawer-wins" ? round.drawer : result === "guesser-wins" ? round.guesser : null;
  const [first, second] = match.players;
  const points: Match["points"] = [
    match.points[0] + Number(winner === first),
    match.points[1] + Number(winner === second),
  ];
  return { ...match, round, points, history: [...match.history, result] };
}

/** Opens the next round with the roles exchanged. The same word never comes twice in a row. */
export function nextRound(match: Match, now: number, random: number): Match {
  const { index, players, difficulty, round } = match;
  if (round.phase !== "finished" || index >= match.total || now < round.clock) throw new Error("round unavailable");
  let prompt = drawPrompt(difficulty, random);
  // Each retry moves the number on by a twelfth and wraps at 1: from 0.9 it tries about 0.983,
  // then 0.067.
  for (let k = 1; k <= 12 && prompt.answer === round.answer; k++)
    prompt = drawPrompt(difficulty, (random + k / 12) % 1);
  // `index` is still the old round's number: after round 1 the second player draws, after round 2
  // the first again.
  const [drawer, guesser] = index % 2 === 0 ? players : [players[1], players[0]];
  return { ...match, index: index + 1, round: makeDrawRound({ drawer, guesser, ...prompt, now }) };
}

export function matchView(match: Match, actor: string): MatchView {
  const { index, total, points, history, round } = match;
  return {
    index,
    total,
    points: [...points],
    history: [...history],
    round: drawView(round, actor),
    complete: index === total && round.phase === "finished",
  };
}
