/*
 * Turns the page from the solo game to an online match once a room is entered. Orders from the
 * screen are sent as moves, and each new state of the room is drawn by `show`; no rule is worked
 * out here. If there is no match, the host's save goes to the solo game instead. Separately, the
 * host window may post progress, which is kept and drawn in the current language.
 */
import { byId, write } from "../dom";
import { followRoom } from "../room";
import type { ZORVA_MOVES } from "./moves";
import { createNews } from "./news";
import { battleText, isRunning, type KingdomsRoom, matchView, opponentName, playersLine, statusText } from "./room";
import { drawServerProgress } from "./serverPanel";

const GAME = "kingdoms";

const { texts, screen, game, setLocale } = Dazidari;
/**
 * The import above brings in just the type, so the script that puts the moves on `window` must
 * have run first.
 */
const moves = (window as unknown as { ZORVA_MOVES: typeof ZORVA_MOVES }).ZORVA_MOVES;
const { T } = texts;
const showNews = createNews();

/**
 * Kept so that the panel can be drawn again when the language changes.
 */
let serverProgress: Record<string, unknown> | undefined;

const match = followRoom<KingdomsRoom>({
  gameId: GAME,
  speak(locale) {
    // Does nothing for an unchanged language, which spares a needless redraw.
    if (typeof locale !== "string" || locale === texts.lang) return;
    setLocale(locale);
    if (serverProgress) drawServerProgress(serverProgress, texts);
  },
  barTexts: () => ({
    match: T("onlineMatch"),
    voice: T("voice"),
    connecting: T("voiceConnecting"),
    connected: T("voiceConnected"),
    leave: T("leave"),
  }),
  enter() {
    document.body.classList.add("online");
    byId("reset").hidden = true;
    byId("campaignPanel").hidden = true;
    for (const id of ["botInfo", "preview", "message"]) write(byId(id), "");
    for (const place of document.querySelectorAll(".wanted")) place.classList.remove("wanted");
    // From here on the screen's orders go to the room and no longer to the solo game.
    screen.obey({
      upgrade: (building) => match.send(moves.upgrade(building)),
      train: () => match.send(moves.train(Math.floor(screen.troopsToTrain()))),
      attack() {
        // The room is read when the order is given, so the army is measured against the latest
        // troops; without a kingdom in the match nothing is sent.
        const room = match.room();
        const view = room && matchView(room);
        if (view) match.send(moves.attack(screen.armyToSend(view.kingdom.troops)));
      },
      weigh() {},
    });
    // The status depends on the time, so it is rewritten each second even if the room sends
    // nothing.
    setInterval(() => {
      if (!document.hidden) showStatus();
    }, 1000);
  },
  show,
  // Called with undefined when there is no save, so the solo game still learns that the host has
  // opened the page.
  playAlone: (save) => game.openedByHost(save?.state),
});

function showStatus(): void {
  const room = match.room();
  if (room) write(byId("onlineStatus"), statusText(room, ZorvaLink.now(), texts));
}

function show(): void {
  const room = match.room();
  if (!room) return;
  write(byId("modeTag"), T("modeOnline"));
  write(byId("saveState"), T("onlineSave"));
  write(byId("onlinePlayers"), playersLine(room, texts));
  showStatus();
  const view = matchView(room);
  // The room exists but offers no kingdom to show.
  if (!view) {
    screen.close();
    return;
  }
  const { kingdom, rival, battles, you } = view;
  const o = opponentName(room, texts);
  screen.drawKingdom(kingdom, isRunning(room) && !match.isBusy());
  write(byId("enemy"), T("oEnemy", { o, c: rival.castle, t: rival.troops, g: rival.gold }));
  // Ids follow the place in the list, oldest first, so a new battle at the end gets a higher id
  // and counts as news. The mood is good if you attacked and won, or if the other side attacked
  // and lost.
  const lines = battles.map((battle, index) => ({
    id: index + 1,
    text: battleText(battle, you, o, texts),
    mood: (battle.attacker === you) === battle.won ? ("good" as const) : ("bad" as const),
  }));
  // Must come before `reverse`, which turns the array round in place; afterwards the last line
  // would be the oldest.
  write(byId("battle"), lines.at(-1)?.text ?? "");
  showNews(lines.reverse());
}

window.addEventListener("message", ({ source, data }) => {
  // Accepts messages from the embedding window alone. Null needs its own check because its type is
  // also "object".
  if (!ZorvaLink.embedded || source !== window.parent || typeof data !== "object" || data === null) return;
  if (data.channel !== "zorva-game-sdk" || data.gameId !== GAME || data.type !== "progress") return;
  if (typeof data.progress !== "object" || data.progress === null) return;
  serverProgress = data.progress as Record<string, unknown>;
  drawServerProgress(serverProgress, texts);
});
