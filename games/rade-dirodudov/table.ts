/*
 * Holds one drawing match and keeps the page in step with it. Buttons and the pen go through
 * `table.controls`, which another script may replace. The local controls turn them into events for
 * `act`, which stores the match that `matchStep` returns and then renders. `render` rebuilds the
 * view from `table.match`, `table.solo` and `isRevealed`, so a change to these shows only after a
 * render. A timer ends the timed phases and keeps the countdown moving. The shared table is put on
 * `window.ZorvaDraw` before the first match begins.
 */
import { dropStrayTaps } from "../../src/shell/start/strayTaps";
import { byId, goTo, write } from "../dom";
import type {} from "../link";
import { createBoard } from "./board";
import type { Reward } from "./campaign";
import { type Match, matchStep, newMatch, nextRound } from "./match";
import { CATEGORIES, WORDS } from "./names";
import { offer } from "./offer";
import { createPen } from "./pen";
import { createRecord, type DrawRecord } from "./record";
import type { RobotSettings } from "./robot";
import { type Difficulty, type DrawEvent, REVIEWER, type Stroke, type Verdict } from "./round";
import { createShow, RESULT_TEXT, type Showing, type Stamp, verdictOf } from "./show";
import type {} from "./text";
import { createTools } from "./tools";

/**
 * `you` and `robot` are player ids, compared with the drawer and guesser of the round to tell
 * whose turn it is.
 */
type SoloSettings = RobotSettings & { you: string; robot: string };

/** What the page's controls do: another script takes them over by putting its own here. */
export interface Controls {
  /**
   * Also asked by the pen and by `line()`, so replaced controls decide when a line may start and
   * when an unfinished one is dropped.
   */
  canDraw(): boolean;
  stroke(stroke: Stroke): void;
  press(button: "undo" | "clear" | "submit" | "next"): void;
  guess(word: string): void;
  render(): void;
}

/** The end of a match against the robot: the stars and the stage to play now. */
interface SoloEnd {
  stars: number;
  /**
   * With null, the button for another match falls back to the opponent, difficulty and round count
   * chosen on the page.
   */
  stage: number | null;
}

/** Filled by the solo script. */
interface SoloHooks {
  startRobot(stage: number | null): void;
  /** Shows what a match against the robot has earned. */
  matchEnded(reward: Reward): SoloEnd;
  showCampaign(): void;
}

/** The match on this page, which the solo and the online script share. */
export interface Table {
  match: Match | null;
  /**
   * Null when no robot plays; the page then shows the privacy step and the review buttons.
   */
  solo: SoloSettings | null;
  hooks: SoloHooks | null;
  controls: Controls;
  begin(players: [string, string], difficulty: Difficulty, rounds: number, solo: SoloSettings | null): void;
  act(event: DrawEvent): void;
  render(): void;
  show(view: Showing): void;
  showTime(seconds: number | null): void;
  /** The line being drawn, to lie on top of the drawing. It is dropped when the time to draw is over. */
  line(): Stroke[];
  say(text: string): void;
  /** The players' names by their ids; Arabic, translated when shown. */
  names: Map<string, string>;
  label(id: string): string;
  cue(won: boolean): void;
  record: DrawRecord;
  /** The host has opened the page for solo play, perhaps with the account's copy of the record. */
  openedByHost(copy: unknown): void;
  clock(): number;
}

declare global {
  var ZorvaDraw: Table;
}

const VERDICTS: [Verdict, string][] = [
  ["valid", "الرسمة مطابقة"],
  ["wrong-drawing", "الرسمة لا تطابق"],
  ["written-answer", "كُتبت الإجابة"],
  ["uncertain", "غير مؤكدة"],
];

/**
 * Read once at load, so `window.ZorvaText` must be set before this module runs.
 */
const { t, word, onChange } = window.ZorvaText;
const canvas = byId<HTMLCanvasElement>("board");
const opponent = byId<HTMLSelectElement>("opponent");

/**
 * Whole milliseconds since the page loaded. Round deadlines are compared with this clock, so a
 * change of the device's time doesn't shorten or stretch a round.
 */
const clock = () => Math.floor(performance.now());
const say = (text: string) => write(byId("message"), text);

const names = new Map([
  ["a", "اللاعب 1"],
  ["b", "اللاعب 2"],
]);

/**
 * Player ids are looked up first, then the words. An id found in neither is shown as it is.
 */
function label(id: string): string {
  const player = names.get(id);
  return player ? t(player) : word(id, t(WORDS.get(id) ?? id));
}

/**
 * Whether the drawer may see the word and draw. When two people share the page, each round starts
 * with false, until the reveal button is pressed, so that the guesser can look away first.
 */
let isRevealed = false;
/**
 * Stays null until the sound box is ticked, and `cue` is silent until then.
 */
let sound: AudioContext | null = null;
/** Set when the last round of the running match is over. */
let end: SoloEnd | null = null;

/**
 * `window.ZorvaLink` is looked up when a copy is saved, not here, so it needn't exist while this
 * module loads.
 */
const record = createRecord({
  read: (key) => localStorage.getItem(key),
  write: (key, text) => localStorage.setItem(key, text),
  saveToAccount: (copy) => window.ZorvaLink.save(copy, true),
});

function showStats(): void {
  const { played, wins } = record.stats();
  write(byId("stats"), t("مباريات مكتملة: {0} · انتصارات: {1}", played, wins));
}

/**
 * Plays a tone of 0.16 seconds, 660 Hz for a win and 220 Hz otherwise. An oscillator can be
 * started only once, so a new one is made each time.
 */
function cue(won: boolean): void {
  if (!sound || !byId<HTMLInputElement>("sound").checked) return;
  try {
    const [tone, gain] = [sound.createOscillator(), sound.createGain()];
    tone.frequency.value = won ? 660 : 220;
    gain.gain.value = 0.04;
    tone.connect(gain).connect(sound.destination);
    tone.start();
    tone.stop(sound.currentTime + 0.16);
  } catch {
    // The game goes on without its sound.
  }
}

/**
 * The one way for an event to change the match. When `matchStep` throws, its message is shown and
 * the function returns before any booking or rendering.
 */
function act(event: DrawEvent): void {
  if (!table.match) return;
  try {
    table.match = matchStep(table.match, event, clock());
  } catch (error) {
    say((error as Error).message);
    return;
  }
  say("");
  const { round, index, total, points } = table.match;
  if (event.type === "review") cue(round.result === "guesser-wins");
  // A finished round ends the match only when it is the last: with 4 rounds, index 4 books the
  // result, while index 3 leaves the "next" button ready.
  if (round.phase === "finished" && index === total) {
    const { solo, hooks } = table;
    const result = solo ? { stage: solo.stage, difficulty: solo.difficulty, points, total } : undefined;
    // Equal points count as no win: 2 to 2 passes false. Without a robot there is no `result` to
    // pass, yet the match is still booked.
    const reward = record.book(points[0] > points[1], result);
    // The fallback matters even when nothing was earned, because `render` shows the "again" button
    // as soon as `end` is set.
    end = (reward && hooks?.matchEnded(reward)) ?? { stars: 0, stage: null };
    showStats();
  }
  render();
}

/**
 * Before there is a result, the stamp is just the word for a drawer who may see it, and otherwise
 * null. Afterwards it carries the verdict too.
 */
function stampOf({ round }: Match): Stamp | null {
  if (!round.result) return canDraw() ? { word: label(round.answer), verdict: [], isWin: false } : null;
  // A result other than these two leaves `winner` undefined. That is no win in either kind of
  // match; with two people, a win by either of them counts.
  const winner = { "drawer-wins": round.drawer, "guesser-wins": round.guesser }[round.result as string];
  const isWin = table.solo ? winner === table.solo.you : winner !== undefined;
  return { word: label(round.answer), verdict: verdictOf(round), isWin, stars: end?.stars };
}

function phaseText({ phase, drawer, guesser }: Match["round"]): string {
  if (phase === "drawing") return t("دور الرسم · {0}", label(drawer));
  if (phase === "guessing") return t("دور التخمين · {0}", label(guesser));
  return t(phase === "review" ? "تحكيم الجولة" : "انتهت الجولة");
}

const canDraw = () => table.match?.round.phase === "drawing" && isRevealed;

function render(): void {
  const { match, solo } = table;
  if (!match) return;
  const { round, index, total, points } = match;
  const { phase } = round;
  const isTimed = phase === "drawing" || phase === "guessing";
  const isOver = phase === "finished";
  const category = CATEGORIES[byId<HTMLSelectElement>("difficulty").value as Difficulty];

  // The seconds are rounded up, so 1800 ms left shows 2, and a passed deadline shows 0 rather than
  // a negative number. The word is left blank unless the drawer may see it or the round is
  // finished.
  table.show({
    score: `${points[0]} : ${points[1]} · ${index}/${total}`,
    roundLabel: t("الجولة {0}/{1}", index, total),
    phase: phaseText(round),
    secondsLeft: isTimed ? Math.max(0, Math.ceil((round.deadline - clock()) / 1000)) : null,
    drawer: label(round.drawer),
    guesser: label(round.guesser),
    category: category ? t(category) : "—",
    secret: canDraw() || isOver ? label(round.answer) : "",
    champion: round.result ? t(RESULT_TEXT[round.result]) : index === total ? "—" : t("المباراة مستمرة"),
    canDraw: canDraw(),
    options: phase === "guessing" ? round.options : [],
    canGuess: !solo || round.guesser === solo.you,
    next: isOver && index < total ? "ready" : "hidden",
    strokes: round.strokes,
    over: table.line(),
    isTheirs: solo !== null && round.drawer === solo.robot,
    stamp: stampOf(match),
  });

  // Shown only to two people sharing the page, while the drawing phase waits for the drawer to
  // reveal the word.
  byId("privacy").hidden = solo !== null || phase !== "drawing" || isRevealed;
  byId("judging").hidden = solo !== null;
  byId("review").hidden = solo !== null || phase !== "review";
  offer(
    byId("review"),
    VERDICTS.map(([verdict, text]) => [verdict, t(text)]),
    (verdict) => act({ type: "review", actor: REVIEWER, verdict: verdict as Verdict }),
  );
  const again = byId("again");
  // `end` is set back to null by `begin`, which hides this button again as the new match is
  // rendered.
  again.hidden = !end;
  write(again, end?.stage ? t("المرحلة {0}", end.stage) : t("ابدأ مباراة"));
}

/**
 * If the robot is chosen but no solo script has filled `hooks`, a match for two begins instead.
 */
function startChosen(): void {
  if (opponent.value === "robot" && table.hooks) {
    table.hooks.startRobot(null);
    return;
  }
  // An empty, zero or non-numeric choice becomes 4 rounds.
  const rounds = Number(byId<HTMLSelectElement>("roundCount").value) || 4;
  table.begin(["a", "b"], byId<HTMLSelectElement>("difficulty").value as Difficulty, rounds, null);
}

/**
 * Controls for a page that is its own referee. The actor is taken from the running round, since
 * whoever holds the device plays the role whose turn it is.
 */
const local: Controls = {
  canDraw,
  stroke: (stroke) => actAsDrawer({ type: "stroke", ...stroke }),
  press(button) {
    // Undo, clear and submit are events of the round; "next" isn't one and replaces the match
    // through `nextRound` below.
    if (button !== "next") return actAsDrawer({ type: button });
    if (!table.match) return;
    try {
      table.match = nextRound(table.match, clock(), Math.random());
    } catch (error) {
      return say((error as Error).message);
    }
    // Hides the word from the next pair of eyes: in a match for two this is false, and in solo
    // play it is true only if the player draws.
    isRevealed = table.solo !== null && table.match.round.drawer === table.solo.you;
    say("");
    render();
    goTo(byId("play"));
  },
  guess(choice) {
    if (table.match) act({ type: "guess", actor: table.match.round.guesser, choice });
  },
  render,
};

/**
 * The `infer` makes the type go through the union member by member. A plain `Omit` on the union
 * would keep only the fields that all events share. Events without an actor drop out.
 */
type DrawersEvent = DrawEvent extends infer E ? (E extends { actor: string } ? Omit<E, "actor"> : never) : never;
/**
 * Without a match the actor is undefined, but `act` then returns before using it.
 */
const actAsDrawer = (event: DrawersEvent) => act({ ...event, actor: table.match?.round.drawer } as DrawEvent);

const board = createBoard(canvas);
const tools = createTools();
const pen = createPen(canvas, {
  // The pen asks `table.controls` at each call, so controls put in later take effect at once. The
  // arrow also delays the reading of `table`, which is declared further down.
  canDraw: () => table.controls.canDraw(),
  pointOf: board.pointOf,
  style: tools.style,
  moved: () => table.controls.render(),
  drawn: (stroke) => table.controls.stroke(stroke),
});

const table: Table = {
  match: null,
  solo: null,
  hooks: null,
  controls: local,
  ...createShow(board, label, (id) => table.controls.guess(id)),
  // Replaces any running match. The new state is set, and the old end, unfinished line and message
  // are cleared, before the render that reads them.
  begin(players, difficulty, rounds, solo) {
    table.solo = solo;
    table.match = newMatch(players, difficulty, rounds, clock(), Math.random());
    isRevealed = solo !== null;
    end = null;
    pen.drop();
    say("");
    render();
  },
  act,
  render,
  line() {
    if (!table.controls.canDraw()) pen.drop();
    return pen.line ? [pen.line] : [];
  },
  say,
  names,
  label,
  cue,
  record,
  // The record takes the copy in first, because the statistics are read from it.
  openedByHost(copy) {
    record.openedByHost(copy);
    showStats();
    table.hooks?.showCampaign();
  },
  clock,
};
window.ZorvaDraw = table;

for (const id of ["undo", "clear", "submit", "next"] as const)
  byId(id).addEventListener("click", () => table.controls.press(id));
byId("reveal").addEventListener("click", () => {
  isRevealed = true;
  render();
});
byId("start").addEventListener("click", () => {
  startChosen();
  goTo(byId("play"));
});
byId("again").addEventListener("click", () => {
  if (end?.stage) table.hooks?.startRobot(end.stage);
  else startChosen();
  goTo(byId("play"));
});
byId("sound").addEventListener("change", () => {
  if (!byId<HTMLInputElement>("sound").checked) return;
  try {
    // Made within the tap: the web view plays no sound that no tap has asked for.
    sound ??= new AudioContext();
    // An existing context may be suspended, so it is resumed each time the box is ticked.
    void sound.resume();
  } catch {
    // No sound here.
  }
});
matchMedia("(orientation: portrait)").addEventListener("change", () => {
  // A phone that is turned lays the page out anew.
  if (table.controls.canDraw()) goTo(byId("play"));
});
onChange(() => {
  tools.show();
  showStats();
  table.controls.render();
});

dropStrayTaps();
showStats();
// `hooks` is still null at this point, so the first match is for two, whatever opponent is
// selected.
startChosen();
setInterval(() => {
  const round = table.match?.round;
  if (!round) return;
  const isTimed = round.phase === "drawing" || round.phase === "guessing";
  // The tick comes up to about a quarter of a second after the deadline. `act` renders by itself,
  // hence the `else`.
  if (isTimed && clock() >= round.deadline) act({ type: "tick" });
  else render();
}, 250);
