/*
 * Plays a match in a host's room: it follows the room's state, shows it on the shared table and
 * sends this player's moves. Entering clears the table's own match and puts in controls that pass
 * moves to the room; `show` then works out the screen anew from the room's current view. A
 * finished stroke waits in `pending` until its proposal has resolved, so it stays visible
 * meanwhile. The globals for texts, table and moves are read while loading and must be set before.
 */
import { byId, goTo, write } from "../dom";
import type { GameRoom } from "../link";
import { followRoom } from "../room";
import { finalText, playersText } from "../roomTexts";
import type { MatchView } from "./match";
import type { DrawMoves } from "./moves";
import type { RoundView, Stroke } from "./round";
import { RESULT_TEXT, type Showing, type Stamp, verdictOf } from "./show";
import type {} from "./table";

/** A match in a room of the host: each phone is one player. */

/** The screen before the match has begun. */
const NOTHING: Showing = {
  score: "0 : 0",
  roundLabel: "",
  phase: "",
  secondsLeft: null,
  drawer: "—",
  guesser: "—",
  category: "—",
  secret: "",
  champion: "—",
  canDraw: false,
  options: [],
  canGuess: false,
  next: "hidden",
  strokes: [],
  over: [],
  isTheirs: false,
  stamp: null,
};

type Room = GameRoom<MatchView & { you: string }>;

const { t } = window.ZorvaText;
const table = window.ZorvaDraw;
/**
 * Only the type is imported, which leaves nothing at run time, so the script that sets this global
 * has to run first.
 */
const { ZORVA_MOVES: moves } = globalThis as unknown as { ZORVA_MOVES: DrawMoves };

let pending: Stroke[] = [];
/**
 * The last round whose end was sounded, as `1:done`. `show` can run many times for one finished
 * round, and the cue should come once.
 */
let soundedRound = "";
/**
 * Rounds count from 1, so 0 makes the first round shown count as new.
 */
let shownRound = 0;

const match = followRoom<Room>({
  gameId: "rade-dirodudov",
  speak: (locale) => window.ZorvaText.set(String(locale ?? "")),
  barTexts: () => ({
    voice: t("🎙 الصوت"),
    connecting: t("🎙 جارٍ الاتصال…"),
    connected: t("🎙 الصوت متصل"),
    leave: t("مغادرة المباراة"),
  }),
  enter() {
    table.match = null;
    table.solo = null;
    for (const id of ["campaign", "judging", "record", "privacy", "again"]) byId(id).hidden = true;
    for (const control of document.querySelectorAll<HTMLElement>(".setup")) control.hidden = true;
    table.controls = {
      canDraw,
      // Strokes take the way through `draw`, which keeps them on the screen while they are under
      // way; the other moves are sent directly.
      stroke: (stroke) => void draw(stroke),
      press: (button) => void match.send(moves[button]()),
      guess: (choice) => void match.send(moves.guess(choice)),
      render: show,
    };
    // The seconds run down even when the room sends nothing new, so the time is refreshed by
    // itself, about four times a second.
    setInterval(() => table.showTime(secondsLeft()), 250);
  },
  show,
  playAlone: (save) => table.openedByHost(save?.state),
  refusal: ({ message }) => t(message),
});

const roundOf = (): RoundView | undefined => match.room()?.view?.round;
const isActive = () => match.room()?.state === "active";

function canDraw(): boolean {
  const round = roundOf();
  return isActive() && round?.phase === "drawing" && round.drawer === match.room()?.view?.you;
}

function nameOf(id: string): string {
  const { players = [], view } = match.room() ?? {};
  // An id is one character and then the seat number, so an id like `p2` looks for seat 2. A seat
  // that is not listed gets the general word for a player.
  const player = players.find(({ seat }) => seat === Number(id.slice(1)));
  const name = player ? `@${player.username}` : t("لاعب");
  return id === view?.you ? t("{0} (أنت)", name) : name;
}

const ending = (room: Room) =>
  finalText(room, {
    outcomes: { win: t("فزت بالمباراة"), loss: t("خسرت المباراة"), draw: t("تعادل") },
    other: t("انتهت المباراة"),
    ended: t("انتهت المباراة"),
    forfeit: t(" · بانسحاب"),
  });

function statusText(room: Room, { phase, drawer, guesser }: RoundView, you: string): string {
  // The room's state comes before the phase, since a match can end by forfeit in the middle of a
  // round.
  if (!isActive()) return ending(room);
  if (phase === "drawing") return t(drawer === you ? "دورك: ارسم الكلمة" : "الخصم يرسم الآن");
  if (phase === "guessing") return t(guesser === you ? "دورك: خمّن الكلمة" : "الخصم يخمّن الآن");
  return t(phase === "finished" ? "انتهت الجولة" : "الخادم يحكم الجولة");
}

function phaseText({ phase, drawer, guesser }: RoundView): string {
  if (phase === "drawing") return t("دور الرسم · {0}", nameOf(drawer));
  if (phase === "guessing") return t("دور التخمين · {0}", nameOf(guesser));
  if (phase === "review") return t("تحكيم الخادم");
  return phase === "finished" ? t("انتهت الجولة") : "—";
}

function secondsLeft(): number | null {
  const round = roundOf();
  if (!round || !isActive() || (round.phase !== "drawing" && round.phase !== "guessing")) return null;
  // Rounding up keeps 0 for the deadline itself: 1,001 ms left show as 2 and 1 ms as 1. After the
  // deadline it stays at 0 until the next phase arrives. Both times must come from the same clock.
  return Math.max(0, Math.ceil((round.deadline - window.ZorvaLink.now()) / 1000));
}

/**
 * With `both-lose` or `no-contest` this is false for both players.
 */
const hasWon = ({ result, drawer, guesser }: RoundView, you: string) =>
  (result === "drawer-wins" && drawer === you) || (result === "guesser-wins" && guesser === you);

function stampOf(round: RoundView, you: string): Stamp | null {
  // The guesser's view has no answer before the round ends, so no stamp can give the word away.
  if (!round.answer) return null;
  const word = table.label(round.answer);
  if (round.result) return { word, verdict: verdictOf(round), isWin: hasWon(round, you) };
  return canDraw() ? { word, verdict: [], isWin: false } : null;
}

function show(): void {
  const room = match.room();
  if (!room) return;
  write(byId("badge"), t("Online · الخادم هو الحكم"));
  write(
    byId("onlinePlayers"),
    playersText(room, { you: (name) => t("{0} (أنت)", name), left: t(" · غادر"), away: t(" · غير متصل") }),
  );
  const { view } = room;
  // A room can be there before its match has a round; the empty screen then stands in for the
  // view.
  if (!view?.round) {
    write(byId("onlineStatus"), t(room.state === "cancelled" ? "أُغلقت الغرفة" : "بانتظار اللاعب الآخر…"));
    table.show({ ...NOTHING, phase: t("بانتظار الخصم") });
    return;
  }
  const { round, you, index, total, points } = view;
  const { phase } = round;
  const isOver = phase === "finished";
  const isBusy = match.isBusy();
  if (isOver && soundedRound !== `${index}:done`) {
    soundedRound = `${index}:done`;
    table.cue(hasWon(round, you));
  }
  const result = round.result && RESULT_TEXT[round.result];
  write(byId("onlineStatus"), statusText(room, round, you));
  // `over` holds what the round does not contain yet: the strokes under way and the line still
  // under the pen. While a move is being sent, `isBusy` blocks drawing, guessing and the next
  // round, so that no second move starts on top of it.
  table.show({
    score: `${points[0]} : ${points[1]} · ${index}/${total}`,
    roundLabel: t("الجولة {0}/{1} · أونلاين", index, total),
    phase: phaseText(round),
    secondsLeft: secondsLeft(),
    drawer: nameOf(round.drawer),
    guesser: nameOf(round.guesser),
    category: t("أونلاين"),
    secret: round.answer ? table.label(round.answer) : isOver ? "" : t("مخفية عنك"),
    champion: isActive() ? (isOver ? (result ? t(result) : "—") : t("المباراة مستمرة")) : ending(room),
    canDraw: canDraw() && !isBusy,
    options: phase === "guessing" && isActive() ? round.options : [],
    canGuess: round.guesser === you && !isBusy,
    next: isActive() && isOver && index < total ? (isBusy ? "busy" : "ready") : "hidden",
    strokes: round.strokes,
    over: [...pending, ...table.line()],
    isTheirs: round.drawer !== you,
    stamp: stampOf(round, you),
  });
  // Only a new round moves the page to the board; doing so at each update would pull back a player
  // who has scrolled away.
  if (index !== shownRound) {
    shownRound = index;
    goTo(byId("play"));
  }
}

async function draw(stroke: Stroke): Promise<void> {
  pending = [...pending, stroke];
  show();
  await match.propose(moves.stroke(stroke));
  // Strokes are compared by identity, so one drawn meanwhile stays, even with equal points. The
  // second `show` then takes the settled stroke out of the overlay.
  pending = pending.filter((one) => one !== stroke);
  show();
}
