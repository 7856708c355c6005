/*
 * Referees a drawing and guessing match by handing the players' events to the game's `matchStep`,
 * while the host itself plays the reviewer. A step that ends in the review phase is judged at
 * once, before the match is returned.
 */
import { type Match, matchStep, matchView, newMatch, nextRound } from "../../../games/rade-dirodudov/match";
import { type DrawEvent, REVIEWER } from "../../../games/rade-dirodudov/round";
import { outcomes, type Referee } from "../referee";

/** Nobody looks at the drawing here: one stroke makes it valid. */
function judged(match: Match, now: number): Match {
  const { phase, strokes } = match.round;
  if (phase !== "review") return match;
  return matchStep(
    match,
    { type: "review", actor: REVIEWER, verdict: strokes.length ? "valid" : "wrong-drawing" },
    now,
  );
}

const PLAYERS_MOVES = ["stroke", "undo", "clear", "submit", "guess"];

export const referee: Referee<Match> = {
  gameId: "rade-dirodudov",
  title: "Rade Dirodudov",
  address: "/games/rade-dirodudov/offline/",
  start: ({ now, random }) => newMatch(["p1", "p2"], "easy", 4, now, random()),
  move(match, seat, event, { now, random }) {
    // Stands apart from the other moves because a new round needs a random number.
    if (event.type === "next") return nextRound(match, now, random());
    // Keeps a page from sending "review" or "tick", which belong to the host.
    if (!PLAYERS_MOVES.includes(event.type)) throw new Error("invalid action");
    // `actor` comes after the spread, so the seat overrides any actor named in the page's event.
    return judged(matchStep(match, { ...event, actor: `p${seat}` } as unknown as DrawEvent, now), now);
  },
  tick(match, { now }) {
    const { phase, deadline } = match.round;
    // Only these two phases run out; otherwise the same match goes back and the room sends
    // nothing.
    const isDue = (phase === "drawing" || phase === "guessing") && now >= deadline;
    return isDue ? judged(matchStep(match, { type: "tick" }, now), now) : match;
  },
  view: (match, seat) => ({ ...matchView(match, `p${seat}`), you: `p${seat}` }),
  result: (match) => (matchView(match, "p1").complete ? outcomes(...match.points) : null),
};
