/*
 * Starts the solo game and connects it to the page. A tap becomes an order from the screen, the
 * game carries it out, and `render` draws the game's view again; a timer moves the game on each
 * second. The online match uses the same screen, so drawing and ticking stop while
 * `ZorvaLink.online` is set. The page is wired first, then drawn in Arabic, and only then shared
 * as `Dazidari`.
 */
import { dropStrayTaps } from "../../src/shell/start/strayTaps";
import { byId, goTo, write } from "../dom";
import { battlePreview } from "./battle";
import { campaignBot } from "./campaign";
import { drawCampaign } from "./campaignPanel";
import { createSoloGame, type SoloGame } from "./game";
import { createNews } from "./news";
import { play } from "./parts";
import { createScreen, type Screen } from "./screen";
import { createTexts, type Texts } from "./texts";

/** What the online match takes over from the solo game. */
type SoloPage = { texts: Texts; screen: Screen; game: SoloGame; setLocale(code: string): void };

declare global {
  // It has to be `var`: `let` or `const` would not give `window` a typed property.
  var Dazidari: SoloPage;
}

const texts = createTexts();
const { T } = texts;
const screen = createScreen(texts);
const showNews = createNews();
/**
 * Unlike the wall clock, this one never jumps when the phone's time is changed, but it starts
 * again with each page load.
 */
const clock = () => Math.floor(performance.now());

const game = createSoloGame(
  {
    clock,
    wallClock: Date.now,
    // Storage is reached only inside these calls, so where a browser refuses it the error falls in
    // the save code that catches it, not while the page starts.
    read: (key) => localStorage.getItem(key),
    write: (key, text) => localStorage.setItem(key, text),
    saveToAccount: (state) => ZorvaLink.save(state),
  },
  texts,
  render,
);

function render(): void {
  // The match draws into the same panels, and a solo drawing would cover its numbers.
  if (ZorvaLink.online) return;
  const { player, rival, progress, lines, battle, saveState, message } = game.view();
  screen.drawKingdom(player);
  write(byId("enemy"), T("enemy", { c: rival.buildings.castle, t: rival.troops, g: rival.resources.gold }));
  const { style, every, raid } = campaignBot(progress);
  const robot = T("botInfo", { style: T(`bot.${style}`), sec: every / 1000 });
  write(byId("botInfo"), raid > 0 ? robot + T("botRaids") : robot);
  renderPreview();
  drawCampaign(texts, player, progress);
  write(byId("modeTag"), T("modeSolo"));
  write(byId("saveState"), T(saveState));
  write(byId("battle"), battle);
  write(byId("message"), message);
  showNews(lines);
}

function renderPreview(): void {
  const { player, rival } = game.view();
  // The count is 0 only when there are no troops; otherwise an empty field still means 1.
  const count = screen.armyToSend(player.troops);
  const preview = byId("preview");
  if (count === 0) {
    preview.dataset.mood = "";
    write(preview, T("previewNone"));
    return;
  }
  // The preview must not lie before either kingdom's own time. With the clock at 5,000 and the
  // kingdoms at 5,200 and 5,100, it is reckoned at 5,200.
  const now = Math.max(clock(), player.clock, rival.clock);
  const { won, survivors, lost, loot } = battlePreview(player, rival, count, now);
  const result = T(won ? "previewWin" : "previewLoss");
  preview.dataset.mood = won ? "good" : "bad";
  write(preview, T("preview", { r: result, s: survivors, l: lost, g: loot.gold }));
}

function setLocale(code: string): void {
  texts.set(code);
  document.documentElement.lang = texts.lang;
  document.documentElement.dir = texts.lang === "ar" ? "rtl" : "ltr";
  // Fixed labels carry their text key in `data-text`; what depends on the game is written by
  // `render`, which does nothing during a match.
  for (const label of document.querySelectorAll<HTMLElement>("[data-text]")) write(label, T(label.dataset.text ?? ""));
  render();
}

function second(): void {
  // A hidden page does not tick. The visibilitychange listener calls this too, so the game moves
  // on as soon as the page is seen again, without waiting for the timer.
  if (!ZorvaLink.online && !document.hidden) game.second();
}

function point(name: string | undefined): void {
  const place = document.querySelector(`[data-place="${name}"]`);
  if (!place) return;
  goTo(place, "center");
  // Both frames have the same colour, so it holds for the first 60% of the eased movement. There
  // is no end frame, so it then fades to the place's own background.
  play(
    place,
    [0, 0.6].map((offset) => ({ background: "var(--lift2)", offset })),
    1400,
  );
}

screen.obey({
  upgrade: (building) => game.act({ type: "upgrade", building }),
  train: () => game.act({ type: "train", count: screen.troopsToTrain() }),
  attack() {
    // The army is read at the moment of the tap, and with no troops nothing is sent.
    const count = screen.armyToSend(game.view().player.troops);
    if (count > 0) game.attack(count);
  },
  weigh: renderPreview,
});

// A host's frame may allow neither the browser's own question nor a form.
const question = byId<HTMLDialogElement>("askReset");
byId("reset").addEventListener("click", () => question.showModal());
// One listener serves all the dialog's buttons. Each of them closes it, but only the value "reset"
// begins a new kingdom; taps beside the buttons are ignored.
question.addEventListener("click", ({ target }) => {
  if (!(target instanceof HTMLButtonElement)) return;
  question.close();
  if (target.value === "reset") game.beginAgain();
});

// Listening on the document also covers links drawn later, and `closest` accepts a tap on an icon
// inside one. Without a `data-go` the name is undefined and `point` finds no place.
document.addEventListener("click", ({ target }) => {
  if (target instanceof Element) point(target.closest<HTMLElement>("[data-go]")?.dataset.go);
});
document.addEventListener("visibilitychange", second);
setInterval(second, 1000);

dropStrayTaps();
// This also makes the first drawing, so it must follow the wiring above.
setLocale("ar");
window.Dazidari = { texts, screen, game, setLocale };
