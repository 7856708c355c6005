import type { GameRoom } from "../link";
import type { MatchView } from "./match";
import type { DrawMoves } from "./moves";
import type { RoundView, Stroke } from "./round";
import { byId, setText, showMatch } from "./screen";
import { RESULT_TEXT, type Showing, type Stamp } from "./show";
import type {} from "./table";

/** A match in a room of the host. The server holds it: the page proposes moves and shows the room that comes back. */

const GAME = "rade-dirodudov";
const OUTCOMES = new Map([
  ["win", "فزت بالمباراة"],
  ["loss", "خسرت المباراة"],
  ["draw", "تعادل"],
]);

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

const { t, onChange } = window.ZorvaText;
const link = window.ZorvaLink;
const table = window.ZorvaDraw;
const { ZORVA_MOVES: moves } = globalThis as unknown as { ZORVA_MOVES: DrawMoves };

let room: Room | null = null;
let isBusy = false;
let pending: Stroke[] = [];
let soundedRound = "";
let shownRound = 0;
let voice = "";

const version = ({ stateVersion }: GameRoom) => stateVersion ?? 0;
const roundOf = (): RoundView | undefined => room?.view?.round;
const isActive = () => room?.state === "active";

function canDraw(): boolean {
  const round = roundOf();
  return isActive() && round?.phase === "drawing" && round.drawer === room?.view?.you;
}

function nameOf(id: string): string {
  const player = room?.players.find(({ seat }) => seat === Number(id.slice(1)));
  const name = player ? `@${player.username}` : t("لاعب");
  return id === room?.view?.you ? t("{0} (أنت)", name) : name;
}

function playersLine({ players }: Room): string {
  const one = ({ username, you, status, connected }: Room["players"][number]) => {
    const name = you ? t("{0} (أنت)", `@${username}`) : `@${username}`;
    if (status === "left") return name + t(" · غادر");
    return connected === false ? name + t(" · غير متصل") : name;
  };
  return players.map(one).join(" · ");
}

function finalText({ result, mySeat }: Room): string {
  const mine = result?.players.find(({ seat }) => seat === mySeat);
  if (!mine) return t("انتهت المباراة");
  const outcome = t(OUTCOMES.get(mine.outcome) ?? "انتهت المباراة");
  return `${outcome}${result?.reason === "forfeit" ? t(" · بانسحاب") : ""} · +${mine.xp} XP`;
}

function statusText(shown: Room, { phase, drawer, guesser }: RoundView, you: string): string {
  if (shown.state !== "active") return finalText(shown);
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
  return Math.max(0, Math.ceil((round.deadline - link.now()) / 1000));
}

const hasWon = ({ result, drawer, guesser }: RoundView, you: string) =>
  (result === "drawer-wins" && drawer === you) || (result === "guesser-wins" && guesser === you);

function stampOf(round: RoundView, you: string): Stamp | null {
  if (!round.answer) return null;
  if (!round.result) return canDraw() ? { word: table.label(round.answer), text: "", isWin: false } : null;
  return { word: table.label(round.answer), text: t(RESULT_TEXT[round.result] ?? "—"), isWin: hasWon(round, you) };
}

function show(): void {
  if (!room) return;
  setText(byId("onlinePlayers"), playersLine(room));
  const { view } = room;
  if (!view?.round) {
    setText(byId("onlineStatus"), t(room.state === "cancelled" ? "أُغلقت الغرفة" : "بانتظار اللاعب الآخر…"));
    table.show({ ...NOTHING, phase: t("بانتظار الخصم") });
    return;
  }
  const { round, you, index, total, points } = view;
  const { phase } = round;
  const isOver = phase === "finished";
  if (isOver && soundedRound !== `${index}:done`) {
    soundedRound = `${index}:done`;
    table.cue(hasWon(round, you));
  }
  const result = round.result && RESULT_TEXT[round.result];
  setText(byId("onlineStatus"), statusText(room, round, you));
  table.show({
    score: `${points[0]} : ${points[1]} · ${index}/${total}`,
    roundLabel: t("الجولة {0}/{1} · أونلاين", index, total),
    phase: phaseText(round),
    secondsLeft: secondsLeft(),
    drawer: nameOf(round.drawer),
    guesser: nameOf(round.guesser),
    category: t("أونلاين"),
    secret: round.answer ? table.label(round.answer) : isOver ? "" : t("مخفية عنك"),
    champion: isActive() ? (isOver ? (result ? t(result) : "—") : t("المباراة مستمرة")) : finalText(room),
    canDraw: canDraw() && !isBusy,
    options: phase === "guessing" && isActive() ? round.options : [],
    canGuess: round.guesser === you && !isBusy,
    next: isActive() && isOver && index < total ? (isBusy ? "busy" : "ready") : "hidden",
    strokes: round.strokes,
    over: [...pending, ...table.line()],
    isTheirs: round.drawer !== you,
    stamp: stampOf(round, you),
  });
  if (index !== shownRound) {
    shownRound = index;
    showMatch();
  }
}

async function propose(event: { type: string }): Promise<void> {
  try {
    await link.move(event);
    table.say("");
  } catch (error) {
    table.say(t((error as Error).message));
  }
}

async function draw(stroke: Stroke): Promise<void> {
  pending = [...pending, stroke];
  show();
  await propose(moves.stroke(stroke));
  pending = pending.filter((one) => one !== stroke);
  show();
}

/** Any other move: the controls wait for its answer. */
async function move(event: { type: string }): Promise<void> {
  isBusy = true;
  show();
  await propose(event);
  isBusy = false;
  show();
}

function makeBar() {
  const bar = document.createElement("section");
  bar.className = "panel online";
  bar.hidden = true;
  const part = (tag: string, id: string) => Object.assign(document.createElement(tag), { id });
  const [status, players] = [part("strong", "onlineStatus"), part("span", "onlinePlayers")];
  const [talk, leave] = [part("button", "onlineVoice"), part("button", "onlineLeave")];
  status.textContent = "—";
  leave.className = "danger";
  talk.addEventListener("click", () => link.voice());
  leave.addEventListener("click", () => link.exit());
  bar.append(status, players, talk, leave);
  document.querySelector("header")?.after(bar);
  return bar;
}

function labelButtons(): void {
  const talk = voice === "connecting" ? "🎙 جارٍ الاتصال…" : voice === "connected" ? "🎙 الصوت متصل" : "🎙 الصوت";
  setText(byId("onlineVoice"), t(talk));
  setText(byId("onlineLeave"), t("مغادرة المباراة"));
}

function goOnline(): void {
  link.online = true;
  table.match = null;
  table.solo = null;
  for (const id of ["campaign", "judging", "record", "privacy", "again"]) byId(id).hidden = true;
  for (const control of document.querySelectorAll<HTMLElement>(".setup")) control.hidden = true;
  bar.hidden = false;
  setText(byId("badge"), t("Online · الخادم هو الحكم"));
  table.controls = {
    canDraw,
    stroke: (stroke) => void draw(stroke),
    press: (button) => void move(moves[button]()),
    guess: (choice) => void move(moves.guess(choice)),
    render: show,
  };
  setInterval(() => table.showTime(secondsLeft()), 250);
}

const bar = makeBar();
labelButtons();
onChange(() => {
  labelButtons();
  if (room) setText(byId("badge"), t("Online · الخادم هو الحكم"));
});

link.start(GAME, {
  init(config, save) {
    window.ZorvaText.set(config?.locale ?? "");
    const offered = config?.mode !== "solo" && config?.room?.gameId === GAME ? (config.room as Room) : null;
    if (offered) {
      if (!room) goOnline();
      else if (version(offered) < version(room)) return;
      room = offered;
      show();
    } else if (!room) {
      // The counts first: joining the campaigns may send the record back up at once.
      const { stats, campaign } = (save?.state ?? {}) as { stats?: unknown; campaign?: unknown };
      table.restoreStats(stats);
      if (typeof campaign === "object" && campaign) table.hooks?.restoreCampaign(campaign);
    }
  },
  room(next) {
    if (next.id !== room?.id) return;
    // A late answer may be older than the room that the host handed over when it resumed the page.
    if (Number.isFinite(next.stateVersion) && version(next) < version(room)) return;
    room = next as Room;
    show();
  },
  voice(state) {
    voice = state;
    labelButtons();
  },
});
