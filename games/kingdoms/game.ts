/*
 * Runs one kingdom against a robot and holds everything the page shows in a single `view`. Orders,
 * seconds and the host's answer all pass through `attempt`: the rules work out new kingdoms, `set`
 * puts them into the view, `advance` lets the campaign judge the result, `persist` hands it to the
 * saves, and `changed` is called at the end. The order within a change matters, because `advance`
 * and `persist` read the view as it stands at that moment. Creating the game loads the stored
 * state, writes the opening line and observes the campaign once.
 */
import { resolveBattle } from "./battle";
import {
  type CampaignEvent,
  campaignBot,
  type KingdomsProgress,
  newProgress,
  type ProgressNote,
  progressStep,
  robotRaid,
} from "./campaign";
import {
  type Kingdom,
  type KingdomAction,
  kingdomBotTurn,
  kingdomStep,
  newKingdom,
  RESOURCES,
  type Stock,
} from "./kingdom";
import { createSaves, type SaveDevice } from "./saves";
import type { Texts } from "./texts";

const LONGEST_LOG = 12;
const TURNS_BETWEEN_RAIDS = 4;

/**
 * The clock must not run backwards, since `kingdomStep` refuses a time before the kingdom's own.
 */
export type GameDevice = SaveDevice & {
  /** Whole milliseconds since the page began. */
  clock(): number;
};

/** News with a mood deserve more than a line in the log. */
export type LogLine = { id: number; text: string; mood?: "good" | "great" | "bad" | undefined };

type GameView = {
  player: Kingdom;
  rival: Kingdom;
  progress: KingdomsProgress;
  /** Newest first. */
  lines: LogLine[];
  /**
   * What the last battle or raid brought; empty until there is one in the present kingdom.
   */
  battle: string;
  /**
   * Stays at "saveOn" until a load has failed or the saves have reported a result.
   */
  saveState: "saveOn" | "saved" | "saveFail";
  /**
   * The last refusal. The next accepted order clears it, but a passing second does not, so the
   * player has time to read it.
   */
  message: string;
};

export type SoloGame = ReturnType<typeof createSoloGame>;

/** A kingdom played alone against a robot. `changed` is called after each change of the view. */
export function createSoloGame(device: GameDevice, texts: Texts, changed: () => void) {
  const { T, N } = texts;
  const saves = createSaves(device);
  const start = device.clock();
  let view: GameView = {
    player: newKingdom(start),
    rival: newKingdom(start),
    progress: newProgress(),
    lines: [],
    battle: "",
    saveState: "saveOn",
    message: "",
  };
  let lastBot = start;
  let botTurns = 0;
  // Goes on counting when a new kingdom begins: the news recognises fresh lines by a higher id,
  // and id 1 stays reserved for the opening line.
  let lineCount = 0;

  // Does not call `changed`, so several steps of one change reach the page together.
  const set = (change: Partial<GameView>): void => {
    view = { ...view, ...change };
  };

  const log = (text: string, mood?: LogLine["mood"]): void => {
    lineCount += 1;
    set({ lines: [{ id: lineCount, text, mood }, ...view.lines].slice(0, LONGEST_LOG) });
  };

  const persist = (): void => {
    // An undefined result leaves the shown state as it is.
    const kept = saves.keep(view);
    if (kept !== undefined) set({ saveState: kept ? "saved" : "saveFail" });
  };

  /** A refusal says why and leaves the kingdoms as they were. */
  const attempt = (change: () => void): void => {
    // A throw skips the rest of the change, `persist` included, but whatever was already set
    // stays. The rules are therefore called before their result is set.
    try {
      change();
    } catch (error) {
      set({ message: error instanceof Error ? error.message : String(error) });
    }
    changed();
  };

  const rewardText = (reward: Stock): string => {
    // Amounts of zero are left out; if none remains, the joined text is empty and "rewardFull" is
    // used instead.
    const parts = RESOURCES.filter((name) => reward[name] > 0).map((name) => `${reward[name]} ${N(name)}`);
    return parts.join(texts.lang === "ar" ? "، " : ", ") || T("rewardFull");
  };

  const noteText = (note: ProgressNote): string => {
    switch (note.kind) {
      case "stage":
        return T("stageDone", { title: T(`st${note.id}`), reward: rewardText(note.reward), xp: note.xp });
      case "achievement":
        return T("achDone", { title: T(`ach.${note.id}`) });
      case "level":
        return T("levelUp", { n: note.level });
    }
  };

  // The campaign may hand back a changed kingdom, so the player is set along with the progress.
  // Call it after the new player is in the view, or the campaign judges the old one.
  function advance(event: CampaignEvent): void {
    const { progress, kingdom, notes } = progressStep(view.progress, view.player, event);
    set({ progress, player: kingdom });
    for (const note of notes) log(noteText(note), note.kind === "stage" ? "great" : "good");
  }

  function fought(text: string, mood: LogLine["mood"]): void {
    set({ battle: text });
    log(text, mood);
  }

  function robotTurn(now: number): void {
    const { style, every, raid } = campaignBot(view.progress);
    // Turns that were missed are not made up: with a pace of 15 seconds, a call after 40 seconds
    // makes one turn, and the next is due 15 seconds later.
    if (now - lastBot < every) return;
    set({ rival: kingdomBotTurn(view.rival, now, style).state });
    lastBot = now;
    botTurns += 1;
    log(T("botMoved"));
    // A `raid` of 0 means that this robot does not raid. Otherwise turns 4, 8, 12 and so on do.
    if (raid === 0 || botTurns % TURNS_BETWEEN_RAIDS !== 0) return;

    const outcome = robotRaid(view.rival, view.player, now, raid);
    // Without an outcome there was no raid, and the turn ends with the line already written.
    if (!outcome) return;
    set({ rival: outcome.attacker, player: outcome.defender });
    if (outcome.won) {
      fought(T("raidWon", { lost: outcome.defendersLost, gold: outcome.loot.gold }), "bad");
    } else {
      fought(T("raidHeld", { lost: outcome.lost }), "good");
      advance({ type: "defended" });
    }
  }

  const stored = saves.load(start);
  // The stored kingdom and campaign must be in place before the first `advance` below, which works
  // on both.
  if (stored.kingdoms) set({ player: stored.kingdoms.player, rival: stored.kingdoms.opponent });
  if (stored.progress) set({ progress: stored.progress });
  if (stored.failed) set({ saveState: "saveFail" });
  // A failed load comes first, even if one half of the save could be read.
  const opening = stored.failed ? "readFail" : stored.kingdoms ? "restored" : "fresh";
  log(T(opening));
  try {
    advance({ type: "observe" });
  } catch {
    // The first second tries again and says what is wrong.
  }
  // The campaign as it stood at the start, kept so that the saves can tell what was won before the
  // host answered.
  const opened = view.progress;

  return {
    view: (): GameView => view,

    /** Called every second while the game is played. */
    second: () =>
      attempt(() => {
        const now = device.clock();
        const tick: KingdomAction = { type: "tick" };
        // Both kingdoms reach the same moment before the robot moves, so a raid compares them at
        // equal times.
        set({ player: kingdomStep(view.player, tick, now), rival: kingdomStep(view.rival, tick, now) });
        robotTurn(now);
        advance({ type: "observe" });
        persist();
      }),

    act: (action: KingdomAction) =>
      attempt(() => {
        // A refused order throws here, so the lines below are written for accepted orders alone.
        set({ player: kingdomStep(view.player, action, device.clock()), message: "" });
        if (action.type === "upgrade") log(T("upgraded", { b: N(action.building) }));
        if (action.type === "train") log(T("trained", { n: action.count }));
        advance({ type: "observe" });
        persist();
      }),

    attack: (count: number) =>
      attempt(() => {
        const outcome = resolveBattle(view.player, view.rival, count, device.clock());
        const { won, lost, loot } = outcome;
        set({ player: outcome.attacker, rival: outcome.defender, message: "" });
        fought(won ? T("win", { lost, gold: loot.gold }) : T("loss", { lost }), won ? "good" : "bad");
        // The battle counts for the campaign whether it was won or lost; `won` tells which.
        advance({ type: "battle", won });
        persist();
      }),

    /** New kingdoms; the campaign goes on. */
    beginAgain: () =>
      attempt(() => {
        const now = device.clock();
        // Must come before `persist`: it lifts the hold on an unreadable save and lets the new
        // kingdom replace the account's.
        saves.beginAgain();
        lastBot = now;
        botTurns = 0;
        set({ player: newKingdom(now), rival: newKingdom(now), lines: [], battle: "", message: "" });
        advance({ type: "reset" });
        log(T("fresh"));
        persist();
      }),

    /** The host has opened the page, perhaps with the copy that the account keeps. */
    openedByHost: (accountCopy: unknown) =>
      attempt(() => {
        // The page spoke before its host had named the language.
        set({ lines: view.lines.map((line) => (line.id === 1 ? { ...line, text: T(opening) } : line)) });
        // Receives the present view and the campaign from the start, because what was won in
        // between is added to the account's campaign.
        const { kingdoms, progress } = saves.fromAccount(accountCopy, view, opened, device.clock());
        if (kingdoms) {
          set({ player: kingdoms.player, rival: kingdoms.opponent });
          log(T("cloudRestored"), "good");
        }
        if (progress) {
          set({ progress });
          log(T("cloudProgress"), "good");
        }
        // If nothing was taken over, the next second saves as usual.
        if (kingdoms || progress) persist();
      }),
  };
}
