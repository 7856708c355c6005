export type Seat = 1 | 2;

/** When something happens, in whole milliseconds of the host's clock, and the chance that it brings. */
export interface Moment {
  now: number;
  random(): number;
}

export type Outcome = "win" | "loss" | "draw" | "expired";

/**
 * How the stand-in host runs online matches of one game between two players, in seats 1 and 2, whom the game's
 * rules know as "p1" and "p2". Each game has a file in `referees/` that exports one as `referee`.
 * A match is plain data that is never changed in place.
 */
export interface Referee<Match = unknown> {
  gameId: string;
  title: string;
  /** Where the game's page is served. */
  address: string;
  start(moment: Moment): Match;
  /** The match after a player's move. Throws to refuse it; a `code` on the error goes to the page. */
  move(match: Match, seat: Seat, event: { type: string } & Record<string, unknown>, moment: Moment): Match;
  /** The match after time has passed (deadlines, robots): the same object when nothing changed. */
  tick(match: Match, moment: Moment): Match;
  /** What this player may see: the `view` of the room. */
  view(match: Match, seat: Seat, now: number): unknown;
  /** Nothing while the match runs. */
  result(match: Match): { seat: Seat; outcome: Outcome; xp: number }[] | null;
  /** The player's online progress, for a game that shows one. */
  progress?(record: OnlineRecord): object;
}

/** What the host counts for each player and game. */
export interface OnlineRecord {
  played: number;
  wins: number;
  xp: number;
}

/** Wins, losses and draws from two scores, in the order of the seats, with the experience for each. */
export function outcomes(first: number, second: number): { seat: Seat; outcome: Outcome; xp: number }[] {
  const entry = (seat: Seat, mine: number, other: number) => {
    if (mine === other) return { seat, outcome: "draw" as const, xp: 20 };
    return mine > other ? { seat, outcome: "win" as const, xp: 40 } : { seat, outcome: "loss" as const, xp: 10 };
  };
  return [entry(1, first, second), entry(2, second, first)];
}
