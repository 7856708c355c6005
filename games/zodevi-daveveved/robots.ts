/*
 * Puts robot players into a detective case for one person: starts the game, answers questions put
 * to the robots and casts their votes. The caller holds the SoloGame; interview, soloAction and
 * soloExpire return a new object, which must replace the one passed in. The rules of the case
 * itself stay in ./case. A robot's opinion and vote are worked out from detectiveView for its own
 * id, not from the full state.
 */
import {
  botChoice,
  type CaseEvent,
  type CaseView,
  type DetectiveCase,
  detectiveStep,
  detectiveView,
  expireCase,
  makeSoloCase,
  uncleared,
} from "./case";

export const TOPICS = ["evidence", "alibi", "suspects"] as const;
export type Topic = (typeof TOPICS)[number];
type OpinionKind = "need-evidence" | "question-evidence" | "strong-suspicion" | "consider";
type ReplyKind = OpinionKind | "public-alibi" | "unconfirmed-alibi";

export type Robot = { id: string; personality: string; skill: number };
export type RobotOpinion = { kind: OpinionKind; suspects: string[] };

export type InterviewReply = {
  id: string;
  topic: Topic;
  kind: ReplyKind;
  suspects: string[];
  /** The clues that were open when the question was asked. */
  evidence: string[];
  repeated: boolean;
};

export type SoloGame = {
  player: string;
  state: DetectiveCase;
  /** Oldest first. */
  interviews: InterviewReply[];
  bots: Robot[];
};

export type SoloEvent =
  | Exclude<CaseEvent, { type: "vote" }>
  /** One chance for each robot. */
  | { type: "vote"; choice: string; randoms: number[] };

export type SoloView = CaseView & {
  theme: string;
  clueCount: number;
  bots: Pick<Robot, "id" | "personality">[];
  canVote: boolean;
};

/**
 * Taken from the top, so a count of 3 gives an analytical, a cautious and an impulsive robot.
 * There can be no more robots than rows.
 */
const CHARACTERS: readonly [personality: string, skill: number][] = [
  ["analytical", 0.95],
  ["cautious", 0.75],
  ["impulsive", 0.45],
  ["observant", 0.9],
  ["skeptical", 0.8],
  ["calm", 0.7],
  ["competitive", 0.6],
];
/** They never commit themselves, and so a culprit who answers like them gives nothing away. */
const RESERVED = ["cautious", "skeptical"];
/**
 * Compared with the skill after scaling: a calm robot reaches it at a game skill of 1, but at 0.9
 * it has 0.63 and falls short.
 */
const SURE_SKILL = 0.7;
const LONGEST_LOG = 64;

export function startSolo(player: string, count: number, seed: number, skill = 1): SoloGame {
  // Phrased as a negation so that NaN, which fails both comparisons, is refused too.
  if (!(skill >= 0.3 && skill <= 1)) throw new Error("bad robot skill");
  const state = makeSoloCase(player, count, seed);
  // The first suspect is passed over: robot 0 takes suspects[1]. Skills are rounded to three
  // decimals, so 0.95 at a game skill of 0.5 becomes 0.475.
  const bots = CHARACTERS.slice(0, count).map(([personality, base], index) => ({
    id: state.suspects[index + 1] as string,
    personality,
    skill: Math.round(base * skill * 1000) / 1000,
  }));
  return { player, state, interviews: [], bots };
}

/**
 * The robots' skill is left out of the view. The test for an own key keeps an id such as
 * "constructor" from looking like a vote already cast.
 */
export function soloView({ player, state, bots }: SoloGame): SoloView {
  return {
    ...detectiveView(state, player),
    theme: state.theme ?? "museum",
    clueCount: state.clues.length,
    bots: bots.map(({ id, personality }) => ({ id, personality })),
    canVote: state.phase === "vote" && !Object.hasOwn(state.votes, player),
  };
}

function robotOf({ bots }: SoloGame, id: string): Robot {
  const robot = bots.find((bot) => bot.id === id);
  if (!robot) throw new Error("unknown bot");
  return robot;
}

/**
 * With no clues open, every robot asks for evidence, the culprit included. After that the culprit
 * and the reserved robots give one and the same answer. The others name a lone remaining candidate
 * firmly if their skill is at least 0.7; otherwise they only consider up to the first three.
 */
export function botOpinion(game: SoloGame, id: string): RobotOpinion {
  const { personality, skill } = robotOf(game, id);
  const { suspects, role, clues } = detectiveView(game.state, id);
  const candidates = uncleared(suspects, clues);
  if (clues.length === 0) return { kind: "need-evidence", suspects: [] };
  if (role === "culprit" || RESERVED.includes(personality)) return { kind: "question-evidence", suspects: [] };
  if (candidates.length === 1 && skill >= SURE_SKILL) return { kind: "strong-suspicion", suspects: candidates };
  return { kind: "consider", suspects: candidates.slice(0, 3) };
}

export function interview(game: SoloGame, id: string, topic: Topic): [SoloGame, InterviewReply] {
  if (game.state.phase !== "investigate" || !TOPICS.includes(topic)) throw new Error("invalid interview");
  // Called for its throw alone: an alibi question does not go through botOpinion, so an unknown id
  // would otherwise get an answer.
  robotOf(game, id);
  const { clues } = detectiveView(game.state, id);
  const isCleared = clues.some(({ excludes }) => excludes.includes(id));
  const answer =
    topic === "alibi"
      ? { kind: isCleared ? ("public-alibi" as const) : ("unconfirmed-alibi" as const), suspects: [] }
      : botOpinion(game, id);
  // A clue opened in between makes the same question count as new: asked at one clue and again at
  // two, it is not repeated. Only questions still in the log are compared.
  const repeated = game.interviews.some(
    (earlier) => earlier.id === id && earlier.topic === topic && earlier.evidence.length === clues.length,
  );
  const reply = { id, topic, ...answer, evidence: clues.map((clue) => clue.id), repeated };
  // The caller gets a clone, so changing the reply leaves the log alone. A 65th entry pushes out
  // the oldest.
  return [{ ...game, interviews: [...game.interviews, reply].slice(-LONGEST_LOG) }, structuredClone(reply)];
}

/** A vote brings the robots' votes with it, and so ends the case. */
export function soloAction(game: SoloGame, event: SoloEvent): SoloGame {
  const { player, state, bots } = game;
  if (event.type === "discover" || event.type === "open-vote") return { ...game, state: detectiveStep(state, event) };
  if (event.type !== "vote" || !Array.isArray(event.randoms) || event.randoms.length !== bots.length) {
    throw new Error("invalid solo action");
  }
  const { choice, randoms } = event;
  // The player's vote is the starting value, so it is cast first. Each robot then chooses from the
  // state that the votes before it have left, using the random number at its own index.
  const voted = bots.reduce(
    (now, { id, skill }, index) =>
      detectiveStep(now, {
        type: "vote",
        actor: id,
        choice: botChoice(detectiveView(now, id), skill, randoms[index] as number),
      }),
    detectiveStep(state, { type: "vote", actor: player, choice }),
  );
  return { ...game, state: voted };
}

export const soloExpire = (game: SoloGame): SoloGame => ({ ...game, state: expireCase(game.state) });
