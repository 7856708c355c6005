/*
 * Wires the solo game to its page. The texts, screen, records and game are each built once, and
 * clicks and a timer become calls on the game. The game is handed draw as a callback, and draw
 * reads the current table afresh each time, so no painted state is kept here. While
 * ZorvaLink.online is true, the timer and the redraw after a language change stand back, because
 * the online match uses the same texts and screen.
 */
import { dropStrayTaps } from "../../src/shell/start/strayTaps";
import { byId, write } from "../dom";
import { createArchive } from "./archive";
import { stageConfig, stageUnlocked } from "./campaign";
import { createSoloGame } from "./game";
import { createRecords } from "./records";
import { type InterviewReply, soloView } from "./robots";
import { createScreen, type Screen } from "./screen";
import { clockText, createTexts, fill, STATIC, type Texts } from "./texts";

/**
 * Four looks at the clock per second, so the shown second lags by a quarter of a second at most
 * while ticks arrive on time.
 */
const TICK_MS = 250;
const SHOWN_REPLIES = 12;

declare global {
  /** What the online match shares with the solo game. */
  var Zodevi: {
    texts: Texts;
    screen: Screen;
    setLocale(code: unknown): void;
    openedByHost(save: unknown): void;
  };
}

const texts = createTexts();
const { L, name } = texts;
const screen = createScreen(texts);
const records = createRecords({
  read: (key) => localStorage.getItem(key),
  write: (key, text) => localStorage.setItem(key, text),
  saveToAccount: (copy) => ZorvaLink.save(copy, true),
});
/**
 * performance.now() runs on evenly even if the device's clock is changed. draw reads both game and
 * archive, so it must not be called while either is still being built.
 */
const game = createSoloGame(
  { clock: () => performance.now(), random: Math.random, isOnline: () => ZorvaLink.online },
  records,
  draw,
);
const archive = createArchive(texts, records, (stage) => begin(stage));

/**
 * A null stage means free play; draw then titles the case by its number of suspects.
 */
function begin(stage: number | null): void {
  game.begin(Number(byId<HTMLSelectElement>("count").value), stage);
  screen.follow("file");
}

/**
 * Without time left (null) the line tells how the case closed. The limit for "hurry" is inclusive:
 * 15000 ms shows 0:15 with it, while 15001 ms is rounded up to 0:16 and goes without.
 */
function drawClock(): void {
  const { phase, result } = game.table().game.state;
  const left = game.timeLeft();
  const running = phase === "vote" ? L().clockVote : L().clockInvestigate;
  const closed = result === "expired" ? L().clockOver : L().clockDone;
  write(byId("clock"), left === null ? closed : fill(running, clockText(left)));
  byId("desk").classList.toggle("hurry", left !== null && left <= 15_000);
}

const topicLine = ({ id, topic }: InterviewReply): string => `${name(id)} · ${L().topics[topic]}`;

function drawInterviews(): void {
  const { game: solo, answer } = game.table();
  const said = answer && (answer.reply.repeated ? L().repeated : "") + texts.line(answer.reply, answer.asked);
  write(byId("opinion"), answer ? `${topicLine(answer.reply)}: ${said}` : L().pick);
  byId("speech").classList.toggle("said", answer !== null);
  byId("speaker").replaceChildren(...(answer ? [screen.portrait(answer.reply.id)] : []));

  // slice makes a copy, so reverse puts the newest reply first without turning round the game's
  // own list.
  const lines = solo.interviews.slice(-SHOWN_REPLIES).reverse();
  byId("history").replaceChildren(
    ...lines.map((reply) => {
      const line = document.createElement("p");
      const known = fill(L().known, reply.evidence.length);
      // No variant is passed, so the history keeps the first wording, while the opinion above
      // alternates by answer.asked.
      const parts = [topicLine(reply), ...(reply.repeated ? [L().repeatedTag] : []), known, texts.line(reply)];
      line.textContent = parts.join(" · ");
      return line;
    }),
  );
}

/** What to play after this case: the same one until it is won, then the next of the campaign. */
function nextStage(): number | null {
  const { stage } = game.table();
  if (stage === null) return null;
  // The campaign record decides, not the result just reached: with stage 3 on the table, 4 follows
  // if the record unlocks it, otherwise 3 comes again.
  return stageUnlocked(records.campaign(), stage + 1) ? stage + 1 : stage;
}

function drawNotices(): void {
  const { notice, stage } = game.table();
  const status = records.status();
  const stars = notice?.kind === "stars" ? notice.stars : null;
  const opened = notice?.kind === "stars" && notice.isNextOpened ? ` · ${L().nextOpen}` : "";
  // A notice that isn't about stars is shown as the "invalid" text; no notice empties the line.
  write(byId("message"), stars !== null ? fill(L().stars, stars) + opened : notice ? L().invalid : "");
  write(byId("saveStatus"), status && L()[status]);
  byId("saveStatus").dataset.status = status;
  byId("stars").hidden = !stars;
  // Two stars give "★★☆". The number must stay within 0 to 3, since repeat throws on a negative
  // count.
  write(byId("stars"), "★".repeat(stars ?? 0) + "☆".repeat(3 - (stars ?? 0)));

  const next = nextStage();
  byId("again").hidden = game.table().game.state.phase !== "finished";
  write(byId("again"), stage === null || next === null ? L().newCase : archive.stageTitle(next));
}

function draw(): void {
  const { game: solo, stage } = game.table();
  const view = soloView(solo);
  const { phase, clues, clueCount, bots, suspects, result } = view;
  const config = stage === null ? null : stageConfig(stage);
  const areAllOpen = clues.length === clueCount;
  const culprit = view.culprit ? fill(L().culpritWas, name(view.culprit)) : "";
  // The view is spread first, so the keys after it win over its own of the same name. Votes are
  // handed over only once the case is finished.
  screen.draw({
    ...view,
    stage: config && stage !== null ? archive.stageTitle(stage) : fill(L().freePlay, suspects.length),
    canDiscover: phase === "investigate" && !areAllOpen,
    canOpen: phase === "investigate" && areAllOpen,
    cards: bots.map(({ id, personality }) => ({ id, tags: [texts.personalityName(personality)] })),
    canAsk: phase === "investigate",
    choices: view.canVote ? suspects : [],
    verdict: texts.resultText(result) + culprit,
    votes: phase === "finished" ? solo.state.votes : {},
    name,
  });
  drawInterviews();
  drawNotices();
  archive.draw(stage);
  drawClock();
}

function drawStatic(): void {
  document.documentElement.lang = texts.locale();
  document.documentElement.dir = L().dir;
  for (const [id, key] of Object.entries(STATIC)) {
    if (id !== "modeTag" || !ZorvaLink.online) write(byId(id), L()[key]);
  }
}

function setLocale(code: unknown): void {
  // An unknown code or the language already in use changes nothing, so nothing is repainted.
  if (!texts.set(code)) return;
  drawStatic();
  if (!ZorvaLink.online) draw();
}

function tick(): void {
  // A hidden page skips its ticks; the visibilitychange listener ticks as soon as it is shown
  // again.
  if (document.hidden || ZorvaLink.online) return;
  game.tick();
  drawClock();
}

// ask is passed on without its object, so it must work without "this".
screen.obey({
  discover() {
    game.discover();
    screen.follow("clue");
  },
  openVote() {
    game.openVote();
    screen.follow("ballot");
  },
  vote(choice) {
    game.vote(choice);
    screen.follow("ballot");
  },
  ask: game.ask,
});
byId("start").addEventListener("click", () => begin(null));
byId("again").addEventListener("click", () => begin(nextStage()));

// This comes before the first painting, so the page starts in the asked language. A missing "lang"
// gives null, which set refuses, and Arabic stays.
texts.set(new URLSearchParams(location.search).get("lang"));
dropStrayTaps();
drawStatic();
draw();
setInterval(tick, TICK_MS);
document.addEventListener("visibilitychange", tick);

window.Zodevi = {
  texts,
  screen,
  setLocale,
  openedByHost(save) {
    // The records take in the save first, so that the drawing after it shows the new progress.
    records.openedByHost(save);
    draw();
  },
};
