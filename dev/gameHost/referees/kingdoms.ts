/*
 * Referees a ten-minute match between two kingdoms, one for each seat. Moves and the passing of
 * time go through the game's own `kingdomStep` and `resolveBattle`, and their results are put into
 * a new match object. Both `move` and `tick` first settle the time with `latest`, so a kingdom
 * isn't asked to step backwards. Once `tick` has marked the match finished, the kingdoms' xp
 * decides it.
 */
import { resolveBattle } from "../../../games/kingdoms/battle";
import { levelFor, nextLevelXp } from "../../../games/kingdoms/campaign";
import { type Kingdom, type KingdomAction, kingdomStep, newKingdom } from "../../../games/kingdoms/kingdom";
import type { KingdomsRoomView, RoomBattle } from "../../../games/kingdoms/room";
import { type OnlineRecord, outcomes, type Referee, type Seat } from "../referee";

const MATCH_MS = 10 * 60_000;
/** How often the players see their stocks grow. */
const SHOWN_EVERY_MS = 1000;

type Kingdoms = Record<Seat, Kingdom>;
type Match = { kingdoms: Kingdoms; battles: RoomBattle[]; endsAt: number; finished: boolean };

const other = (seat: Seat): Seat => (seat === 1 ? 2 : 1);

/** The host's clock may be set back; a kingdom's never is. */
const latest = ({ kingdoms }: Match, now: number): number => Math.max(now, kingdoms[1].clock, kingdoms[2].clock);

function attack(match: Match, seat: Seat, count: number, now: number): Match {
  // The battle returns both kingdoms as it leaves them; whatever else it reports is kept as the
  // entry in `battles`.
  const { attacker, defender, ...outcome } = resolveBattle(
    match.kingdoms[seat],
    match.kingdoms[other(seat)],
    count,
    now,
  );
  // Both seats are replaced together: if seat 2 attacks, key 2 holds the attacker and key 1 the
  // defender.
  const kingdoms = { [seat]: attacker, [other(seat)]: defender } as Kingdoms;
  return { ...match, kingdoms, battles: [...match.battles, { attacker: `p${seat}`, ...outcome }] };
}

/**
 * Worked out afresh from the totals, with nothing stored. After 3 matches and 1 win: "first-match"
 * and "first-win" are earned, the daily challenge stands at 2 of 2 and completed, the weekly at 1
 * of 5.
 */
function onlineProgress({ played, wins, xp }: OnlineRecord): object {
  const level = levelFor(xp);
  const earned = {
    "first-match": played >= 1,
    "first-win": wins >= 1,
    "five-wins": wins >= 5,
    "ten-matches": played >= 10,
  };
  const challenge = (period: string, metric: string, progress: number, goal: number, rewardXp: number) => ({
    period,
    metric,
    progress: Math.min(progress, goal),
    goal,
    rewardXp,
    completed: progress >= goal,
    claimed: false,
  });
  return {
    level,
    xp,
    nextLevelXp: nextLevelXp(level),
    wins,
    played,
    achievements: Object.entries(earned).flatMap(([id, isEarned]) => (isEarned ? [{ id }] : [])),
    challenges: [challenge("daily", "played", played, 2, 20), challenge("weekly", "wins", wins, 5, 60)],
  };
}

export const referee: Referee<Match> = {
  gameId: "kingdoms",
  title: "Dazidari",
  address: "/games/kingdoms/",
  start: ({ now }) => ({
    kingdoms: { 1: newKingdom(now), 2: newKingdom(now) },
    battles: [],
    endsAt: now + MATCH_MS,
    finished: false,
  }),
  move(match, seat, event, moment) {
    const now = latest(match, moment.now);
    if (event.type === "attack") return attack(match, seat, event.count as number, now);
    // Lets just these two through to `kingdomStep`, which also knows "tick"; a page must not send
    // that itself.
    if (event.type !== "upgrade" && event.type !== "train") throw new Error("unknown action");
    const kingdom = kingdomStep(match.kingdoms[seat], event as unknown as KingdomAction, now);
    return { ...match, kingdoms: { ...match.kingdoms, [seat]: kingdom } };
  },
  tick(match, moment) {
    const now = latest(match, moment.now);
    const { 1: first, 2: second } = match.kingdoms;
    // Returning the same object tells the room that nothing changed. The older clock counts: with
    // clocks at 5000 and 5800, nothing happens at 5900, and at 6000 both kingdoms step.
    if (match.finished || now - Math.min(first.clock, second.clock) < SHOWN_EVERY_MS) return match;
    const grown = (kingdom: Kingdom) => kingdomStep(kingdom, { type: "tick" }, now);
    // The tick that reaches `endsAt` still steps both kingdoms before the match counts as
    // finished.
    return { ...match, kingdoms: { 1: grown(first), 2: grown(second) }, finished: now >= match.endsAt };
  },
  view({ kingdoms, battles, endsAt, finished }, seat): KingdomsRoomView {
    const { buildings, troops, resources } = kingdoms[other(seat)];
    // The rival is cut down to castle, troops and gold; the player's own kingdom goes out whole.
    const rival = { castle: buildings.castle, troops, gold: resources.gold };
    return { kingdom: kingdoms[seat], rival, you: `p${seat}`, finished, endsAt, battles };
  },
  // This xp was gathered by the kingdoms in this match; the xp for the account comes from
  // `outcomes`.
  result: ({ finished, kingdoms }) => (finished ? outcomes(kingdoms[1].xp, kingdoms[2].xp) : null),
  progress: onlineProgress,
};
