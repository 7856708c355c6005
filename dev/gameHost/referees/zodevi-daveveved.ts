/*
 * Referees a detective case with five suspects: two players and three robots, one of whom is the
 * culprit. The players open clues in turn until one of them opens the vote; then players and
 * robots vote, and each player's result is read from their own view. The game's case functions
 * hold the rules, while this code adds the turns, the waiting times and the robots' votes. Times
 * are counted from `phaseStart`, which is set at the start and again when the vote opens.
 */
import { hasWon } from "../../../games/zodevi-daveveved/career";
import {
  botChoice,
  CLUE_KINDS,
  caseExpired,
  type DetectiveCase,
  deadlineAt,
  detectiveStep,
  detectiveView,
  expireCase,
  makeCase,
  THEMES,
} from "../../../games/zodevi-daveveved/case";
import type { DetectiveRoomView } from "../../../games/zodevi-daveveved/room";
import type { Moment, Outcome, Referee, Seat } from "../referee";

const PLAYERS = ["p1", "p2"];
const ROBOTS = [
  { id: "bot-1", personality: "analytical", skill: 0.95 },
  { id: "bot-2", personality: "cautious", skill: 0.75 },
  { id: "bot-3", personality: "impulsive", skill: 0.45 },
];
const SEATS: Seat[] = [1, 2];
/** Nobody has read the evidence sooner than this. */
const READING_MS = 1000;
/** The robots vote one after the other. */
const ROBOT_EVERY_MS = 1500;
const XP: Record<Outcome, number> = { win: 40, draw: 20, loss: 10, expired: 0 };

type Match = { state: DetectiveCase; phaseStart: number };

/**
 * The host passes `code` on to the page, which can tell refusals apart by it.
 */
const refuse = (message: string, code: string) => Object.assign(new Error(message), { code });

/** The first clue that is closed is the next to be opened, by the players in turn. */
const nextClue = ({ clues, found }: DetectiveCase) => clues.find(({ id }) => !found.includes(id));
/**
 * The number of opened clues decides, so no turn needs storing: after 0 or 2 clues it is p1's,
 * after 1 or 3 it is p2's.
 */
const turnOf = ({ found }: DetectiveCase) => PLAYERS[found.length % PLAYERS.length] as string;

function start({ now, random }: Moment): Match {
  const pick = <Item>(list: readonly Item[]): Item => list[Math.floor(random() * list.length)] as Item;
  const suspects = [...PLAYERS, ...ROBOTS.map(({ id }) => id)];
  const culprit = pick(suspects);
  const theme = pick(THEMES);
  // Shuffles by giving each innocent one random place and sorting by it. In seating order, a
  // clue's number would give away whom it clears.
  const innocents = suspects
    .filter((id) => id !== culprit)
    .map((id) => ({ id, place: random() }))
    .sort((one, other) => one.place - other.place);
  // One clue for each of the four innocents, clearing that one alone; all four together leave only
  // the culprit.
  const clues = innocents.map(({ id }, index) => ({
    id: `${theme}-${index + 1}`,
    excludes: [id],
    kind: CLUE_KINDS[index % CLUE_KINDS.length] as string,
  }));
  return { state: { ...makeCase(suspects, culprit, clues), theme }, phaseStart: now };
}

export const referee: Referee<Match> = {
  gameId: "zodevi-daveveved",
  title: "Zodevi Daveveved",
  address: "/games/zodevi-daveveved/",
  start,
  move({ state, phaseStart }, seat, event, { now }) {
    const actor = `p${seat}`;
    switch (event.type) {
      case "discover":
        if (turnOf(state) !== actor) throw refuse("It is the other player's turn.", "not-your-turn");
        // The page only asks for a clue; which one opens is settled here.
        return { state: detectiveStep(state, { type: "discover", id: nextClue(state)?.id ?? "" }), phaseStart };
      case "open-vote":
        // Starting the clock anew makes the reading time, the robots' turns and the deadline count
        // from the opening of the vote.
        return { state: detectiveStep(state, { type: "open-vote" }), phaseStart: now };
      case "vote":
        if (now - phaseStart < READING_MS) throw refuse("Too fast.", "too-fast");
        return { state: detectiveStep(state, { type: "vote", actor, choice: event.choice as string }), phaseStart };
      default:
        throw new Error("unknown action");
    }
  },
  tick(match, { now, random }) {
    const { state, phaseStart } = match;
    // Expiry is checked before the robots, so a vote that is due too late no longer counts.
    if (caseExpired(state.phase, phaseStart, now)) return { ...match, state: expireCase(state) };
    // The first robot without a vote is next, and its place sets its time: bot-1 votes 1.5 s after
    // the vote opens, bot-2 after 3 s, bot-3 after 4.5 s. When all have voted the index is -1,
    // `robot` is undefined and the match stays as it is.
    const turn = ROBOTS.findIndex(({ id }) => !Object.hasOwn(state.votes, id));
    const robot = ROBOTS[turn];
    if (state.phase !== "vote" || !robot || now < phaseStart + (turn + 1) * ROBOT_EVERY_MS) return match;
    // The robot chooses from its own view of the case, not from the full state that names the
    // culprit.
    const choice = botChoice(detectiveView(state, robot.id), robot.skill, random());
    return { ...match, state: detectiveStep(state, { type: "vote", actor: robot.id, choice }) };
  },
  view({ state, phaseStart }, seat): DetectiveRoomView {
    const you = `p${seat}`;
    // `voted` lists who has voted, without their choices.
    return {
      ...detectiveView(state, you),
      you,
      clueCount: state.clues.length,
      turn: turnOf(state),
      canVote: state.phase === "vote" && !Object.hasOwn(state.votes, you),
      voted: Object.keys(state.votes),
      bots: ROBOTS.map(({ id, personality }) => ({ id, personality })),
      deadline: deadlineAt(state.phase, phaseStart),
      theme: state.theme ?? "",
    };
  },
  result({ state }) {
    if (state.phase !== "finished") return null;
    return SEATS.map((seat) => {
      const view = detectiveView(state, `p${seat}`);
      const decided = hasWon(view) ? "win" : "loss";
      // A tie and an expired case come before `decided`, which knows only win and loss.
      const outcome = view.result === "tie" ? "draw" : view.result === "expired" ? "expired" : decided;
      return { seat, outcome, xp: XP[outcome] };
    });
  },
};
