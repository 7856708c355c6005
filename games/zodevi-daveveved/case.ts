/**
 * Holds the rules of a deduction game as pure functions over a DetectiveCase. makeCase, or
 * makeSoloCase for a numbered case, builds a state in which the clues leave exactly one suspect.
 * detectiveStep then moves it from investigation through voting to a verdict, while expireCase can
 * end it from either open phase. Each step works on a copy and returns a new state, so callers
 * must keep the result. detectiveView cuts the state down to what one suspect may see, and
 * botChoice decides from such a view alone.
 */
export type Role = "culprit" | "detective";
export type Phase = "investigate" | "vote" | "finished";
export type CaseResult = "detectives-win" | "culprit-wins" | "tie" | "expired";

export type CaseClue = {
  id: string;
  /** The suspects that this clue clears. */
  excludes: string[];
  kind?: string;
};

/** The whole case, known only to whoever referees it. */
export type DetectiveCase = {
  suspects: string[];
  culprit: string;
  clues: CaseClue[];
  /**
   * Ids of the discovered clues, in the order of discovery and without duplicates.
   */
  found: string[];
  /**
   * Maps each voter to the suspect they name.
   */
  votes: Record<string, string>;
  phase: Phase;
  /**
   * Stays null until the phase is "finished".
   */
  result: CaseResult | null;
  theme?: string;
};

/** What one suspect may know. */
export type CaseView = {
  suspects: string[];
  role: Role;
  /**
   * Only the clues found so far, in the order of the case and not of their discovery.
   */
  clues: CaseClue[];
  phase: Phase;
  result: CaseResult | null;
  /**
   * Present only once the case is finished; before that the key itself is absent.
   */
  culprit?: string;
};

export type CaseEvent =
  { type: "discover"; id: string } | { type: "open-vote" } | { type: "vote"; actor: string; choice: string };

export type Limits = Readonly<Record<"investigate" | "vote", number>>;

/**
 * In the same unit as the startedAt and now values that they are compared with. Frozen because it
 * is the shared default of the deadline functions.
 */
export const DEADLINES: Limits = Object.freeze({ investigate: 180_000, vote: 45_000 });

export const THEMES = ["museum", "hotel", "gallery", "library"] as const;
export const CLUE_KINDS = ["access-log", "witness", "receipt"] as const;

const LONGEST_ID = 128;

const isId = (id: unknown): id is string => typeof id === "string" && id.trim() !== "" && id.length <= LONGEST_ID;
const isDistinct = (list: unknown[]): boolean => new Set(list).size === list.length;

/**
 * The refusal becomes the error message, which is how callers can tell one broken rule from
 * another.
 */
function check(holds: boolean, refusal: string): asserts holds {
  if (!holds) throw new Error(refusal);
}

/** The suspects whom none of these clues clears. */
export function uncleared(suspects: readonly string[], clues: readonly CaseClue[]): string[] {
  return suspects.filter((suspect) => !clues.some(({ excludes }) => excludes.includes(suspect)));
}

/**
 * A clue may only name suspects of this case and may never clear the culprit. The culprit
 * therefore always stays uncleared, and when exactly one suspect is left, it must be the culprit.
 */
export function makeCase(suspects: string[], culprit: string, clues: CaseClue[]): DetectiveCase {
  const isClue = (clue: CaseClue | null): boolean =>
    Boolean(clue?.id) &&
    Array.isArray(clue?.excludes) &&
    clue.excludes.every((suspect) => suspect !== culprit && suspects.includes(suspect));

  check(Array.isArray(suspects) && suspects.length >= 4 && suspects.length <= 8, "invalid case");
  check(suspects.every(isId) && isDistinct(suspects) && suspects.includes(culprit), "invalid case");
  check(Array.isArray(clues) && clues.length > 0 && clues.every(isClue), "invalid case");
  check(isDistinct(clues.map(({ id }) => id)), "invalid case");
  check(uncleared(suspects, clues).length === 1, "ambiguous case");
  // The clone cuts the link to the caller's arrays, so later changes to them can't alter the case.
  return structuredClone({ suspects, culprit, clues, found: [], votes: {}, phase: "investigate", result: null });
}

/**
 * Compares only the two highest counts. Votes of 2 and 2 at the top are a tie even if the culprit
 * is one of them; 3 for an innocent and 1 for the culprit let the culprit win.
 */
function verdict({ suspects, culprit, votes }: DetectiveCase): CaseResult {
  const named = Object.values(votes);
  const count = (suspect: string) => named.filter((choice) => choice === suspect).length;
  const [first, second] = suspects
    .map((suspect) => ({ suspect, votes: count(suspect) }))
    .sort((one, other) => other.votes - one.votes);
  if (first?.votes === second?.votes) return "tie";
  return first?.suspect === culprit ? "detectives-win" : "culprit-wins";
}

export function detectiveStep(state: DetectiveCase, event: CaseEvent): DetectiveCase {
  const next = structuredClone(state);
  const { suspects, clues, found, phase } = next;
  check(phase !== "finished", "finished");
  switch (event.type) {
    case "discover": {
      // Refusing unknown and repeated ids keeps found a set of real clue ids, and the length
      // comparison that opens the vote depends on that.
      const isNew = clues.some(({ id }) => id === event.id) && !found.includes(event.id);
      check(phase === "investigate" && isNew, "invalid discovery");
      return { ...next, found: [...found, event.id] };
    }
    case "open-vote":
      check(phase === "investigate" && found.length === clues.length, "evidence incomplete");
      return { ...next, phase: "vote" };
    case "vote": {
      const { actor, choice } = event;
      // Object.hasOwn looks only at cast votes, so a suspect whose id matches an inherited name
      // such as "constructor" can still vote. A second vote by the same actor is refused.
      const isOpen = phase === "vote" && !Object.hasOwn(next.votes, actor);
      // Naming oneself is allowed; only outsiders are refused, as voters and as choices.
      check(isOpen && suspects.includes(actor) && suspects.includes(choice), "invalid vote");
      const voted = { ...next, votes: { ...next.votes, [actor]: choice } };
      // The vote that completes the list closes the case at once; until then the state stays in
      // the voting phase.
      if (Object.keys(voted.votes).length < suspects.length) return voted;
      return { ...voted, phase: "finished", result: verdict(voted) };
    }
    default:
      throw new Error("unknown action");
  }
}

export function detectiveView(state: DetectiveCase, actor: string): CaseView {
  const { suspects, culprit, clues, found, phase, result } = state;
  check(suspects.includes(actor), "not participant");
  // Spreading false adds nothing, so an unfinished view has no culprit key that could give away
  // the answer.
  return structuredClone({
    suspects,
    role: actor === culprit ? "culprit" : "detective",
    clues: clues.filter(({ id }) => found.includes(id)),
    phase,
    result,
    ...(phase === "finished" && { culprit }),
  });
}

/** When this phase runs out; nothing for a phase without a limit. */
export function deadlineAt(phase: Phase, startedAt: number, limits: Limits = DEADLINES): number | null {
  if (phase === "finished" || !Number.isFinite(startedAt) || !Number.isFinite(limits[phase])) return null;
  return startedAt + limits[phase];
}

export function caseExpired(phase: Phase, startedAt: number, now: number, limits: Limits = DEADLINES): boolean {
  const deadline = deadlineAt(phase, startedAt, limits);
  // The deadline itself already counts as expired: a start at 1,000 with a limit of 180,000 runs
  // out at 181,000. A clock value that isn't finite never expires a case.
  return deadline !== null && Number.isFinite(now) && now >= deadline;
}

/**
 * Votes already cast are kept but not counted. Since the phase becomes "finished", detectiveView
 * reveals the culprit afterwards.
 */
export function expireCase(state: DetectiveCase): DetectiveCase {
  check(state.phase !== "finished", "finished");
  return { ...structuredClone(state), phase: "finished", result: "expired" };
}

/** Whom a robot names, seeing what it may see. One chance decides both whether it follows the evidence and whom it picks. */
export function botChoice({ suspects, role, clues }: CaseView, skill: number, random: number): string {
  const isShare = (value: number) => Number.isFinite(value) && value >= 0;
  check(isShare(random) && random < 1 && isShare(skill) && skill <= 1, "invalid bot parameters");
  const plausible = uncleared(suspects, clues);
  const cleared = suspects.filter((suspect) => !plausible.includes(suspect));
  const follows = random < skill && plausible.length > 0;
  // A culprit ignores skill and names someone whom the evidence has cleared, or anyone if nobody
  // is cleared yet. Other robots choose among the uncleared suspects when they follow the
  // evidence, and among all suspects otherwise.
  const pool = role === "culprit" && cleared.length > 0 ? cleared : follows ? plausible : suspects;
  // Scaling spreads the number again after it was compared with skill; used directly, values below
  // a skill of 0.5 would only reach the first half of the pool. For 0.2 the product is 199.4, so
  // with four candidates the fraction 0.4 gives index 1.
  return pool[Math.floor(((random * 997) % 1) * pool.length)] as string;
}

/** A case that these three numbers fully determine: the culprit changes fastest, then the theme, then the clues' order. */
export function makeSoloCase(player: string, botCount: number, seed: number): DetectiveCase & { theme: string } {
  const isPlayer = typeof player === "string" && player.trim() !== "";
  const isCount = Number.isInteger(botCount) && botCount >= 3 && botCount <= 7;
  check(isPlayer && isCount && Number.isSafeInteger(seed) && seed >= 0, "bad solo parameters");

  const suspects = [player];
  for (let number = 1; number <= botCount; number += 1) {
    let id = `bot-${number}`;
    // A player may already be called "bot-1"; the robot then becomes "_bot-1", since makeCase
    // refuses duplicate ids.
    while (suspects.includes(id)) id = `_${id}`;
    suspects.push(id);
  }
  const count = suspects.length;
  const culprit = suspects[seed % count] as string;
  const theme = THEMES[Math.floor(seed / count) % THEMES.length] as string;
  // Reads the seed like a number with mixed digits. With four suspects, seed 16 gives culprit 0,
  // theme 0 and turn 1; the combinations repeat after 4 * 4 * 3 = 48 seeds.
  const turn = Math.floor(seed / (THEMES.length * count)) % (count - 1);
  const innocents = suspects.filter((suspect) => suspect !== culprit);
  // Each clue clears one innocent, so all of them together leave just the culprit. The turn only
  // rotates the order in which innocents are cleared.
  const clues = [...innocents.slice(turn), ...innocents.slice(0, turn)].map((suspect, index) => ({
    id: `${theme}-${index + 1}`,
    excludes: [suspect],
    kind: CLUE_KINDS[index % CLUE_KINDS.length] as string,
  }));
  return { ...makeCase(suspects, culprit, clues), theme };
}
