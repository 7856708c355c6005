import { caseStars, stageConfig } from "./campaign";
import { type CaseResult, caseExpired, DEADLINES, deadlineAt, type Limits } from "./case";
import type { Records } from "./records";
import {
  type InterviewReply,
  interview,
  type SoloEvent,
  type SoloGame,
  soloAction,
  soloExpire,
  soloView,
  startSolo,
  type Topic,
} from "./robots";

const PLAYER = "human";
const SEEDS = 1_000_000;

export type GameDevice = {
  /** Milliseconds since the page began, whatever the phone's clock is set to. */
  clock(): number;
  random(): number;
  /** While an online match has the screen, the solo game stands still. */
  isOnline(): boolean;
};

export type Notice = { kind: "invalid" } | { kind: "stars"; stars: number; isNextOpened: boolean };

export type Table = {
  game: SoloGame;
  /** The campaign's case; nothing for a free one. */
  stage: number | null;
  limits: Limits;
  phaseStart: number;
  /** The last answer, and how many questions that robot had been asked before. */
  answer: { reply: InterviewReply; asked: number } | null;
  notice: Notice | null;
};

const isDecided = (result: CaseResult | null): boolean => result !== null && result !== "expired";

/** The solo game: one case at a time against robots. `changed` is called after each change of the table. */
export function createSoloGame(device: GameDevice, records: Records, changed: () => void) {
  let table = deal(4, null);
  let isBooked = false;
  let investigateLeft = 0;
  let asked = new Map<string, number>();

  function deal(bots: number, stage: number | null): Table {
    const config = stage === null ? { bots, skill: 1, limits: DEADLINES } : stageConfig(stage);
    const game = startSolo(PLAYER, config.bots, Math.floor(device.random() * SEEDS), config.skill);
    return { game, stage, limits: config.limits, phaseStart: device.clock(), answer: null, notice: null };
  }

  function set(change: Partial<Table>): void {
    table = { ...table, ...change };
    book();
    changed();
  }

  function book(): void {
    const { game, stage, limits } = table;
    if (isBooked || !isDecided(game.state.result)) return;
    isBooked = true;
    const view = soloView(game);
    const stars = caseStars({ ...view, you: PLAYER }, investigateLeft, limits.investigate, game.state.votes);
    const { isNextOpened } = records.book(view, stage, stars);
    if (stage !== null) table = { ...table, notice: { kind: "stars", stars, isNextOpened } };
  }

  /** Closes the case when its time has come. */
  function tick(): void {
    const { game, phaseStart, limits } = table;
    if (device.isOnline() || !caseExpired(game.state.phase, phaseStart, device.clock(), limits)) return;
    set({ game: soloExpire(game) });
  }

  /** No move lands after a deadline, and a refused one changes nothing. */
  function attempt(move: () => Partial<Table>): void {
    tick();
    if (device.isOnline() || table.game.state.phase === "finished") return;
    let change: Partial<Table>;
    try {
      change = move();
    } catch {
      change = { notice: { kind: "invalid" } };
    }
    set(change);
  }

  const act = (event: SoloEvent): Partial<Table> => ({
    game: soloAction(table.game, event),
    answer: null,
    notice: null,
  });

  return {
    table: (): Table => table,
    tick,

    /** The milliseconds left in this phase; nothing once the case is closed. */
    timeLeft(): number | null {
      const deadline = deadlineAt(table.game.state.phase, table.phaseStart, table.limits);
      return deadline === null ? null : deadline - device.clock();
    },

    begin(bots: number, stage: number | null = null): void {
      if (device.isOnline()) return;
      const next = deal(bots, stage);
      isBooked = false;
      investigateLeft = 0;
      asked = new Map();
      set(next);
    },

    discover: () =>
      attempt(() => {
        const { clues, found } = table.game.state;
        return act({ type: "discover", id: clues.find(({ id }) => !found.includes(id))?.id ?? "" });
      }),

    openVote: () =>
      attempt(() => {
        const change = act({ type: "open-vote" });
        const now = device.clock();
        investigateLeft = table.phaseStart + table.limits.investigate - now;
        return { ...change, phaseStart: now };
      }),

    vote: (choice: string) =>
      attempt(() => act({ type: "vote", choice, randoms: table.game.bots.map(() => device.random()) })),

    ask: (id: string, topic: Topic) =>
      attempt(() => {
        const [game, reply] = interview(table.game, id, topic);
        const before = asked.get(id) ?? 0;
        asked.set(id, before + 1);
        return { game, answer: { reply, asked: before } };
      }),
  };
}
