import type { GameRoom } from "../link";
import { byId, write } from "./dom";
import type { KingdomsMove, ZORVA_MOVES } from "./moves";
import { createNews } from "./news";
import { battleText, isRunning, type KingdomsRoom, matchView, opponentName, playersText, statusText } from "./room";
import { drawServerProgress } from "./serverPanel";

const GAME = "kingdoms";

const link = ZorvaLink;
const { texts, screen, game, setLocale } = Dazidari;
const moves = (window as unknown as { ZORVA_MOVES: typeof ZORVA_MOVES }).ZORVA_MOVES;
const { T } = texts;
const showNews = createNews();

let room: KingdomsRoom | undefined;
let busy = false;
let voiceState = "";
let serverProgress: Record<string, unknown> | undefined;

const isOurs = (candidate: GameRoom | undefined): candidate is KingdomsRoom => candidate?.gameId === GAME;

/** A late answer must not turn the match back. */
const isOlder = (candidate: GameRoom): boolean => (candidate.stateVersion ?? 0) < (room?.stateVersion ?? 0);

function goOnline(first: KingdomsRoom): void {
  link.online = true;
  room = first;
  document.body.classList.add("online");
  byId("onlineBar").hidden = false;
  byId("reset").hidden = true;
  byId("campaignPanel").hidden = true;
  write(byId("botInfo"), "");
  write(byId("preview"), "");
  write(byId("message"), "");
  for (const place of document.querySelectorAll(".wanted")) place.classList.remove("wanted");
  screen.obey({
    upgrade: (building) => send(moves.upgrade(building)),
    train: () => send(moves.train(Math.floor(screen.troopsToTrain()))),
    attack() {
      const view = room && matchView(room);
      if (view) send(moves.attack(screen.armyToSend(view.kingdom.troops)));
    },
    weigh() {},
  });
  byId("onlineLeave").addEventListener("click", () => link.exit());
  byId("onlineVoice").addEventListener("click", () => link.voice());
  setInterval(() => {
    if (!document.hidden) showStatus();
  }, 1000);
  show();
}

async function send(move: KingdomsMove): Promise<void> {
  busy = true;
  show();
  try {
    await link.move(move);
    write(byId("message"), "");
  } catch (error) {
    write(byId("message"), (error as Error).message);
  }
  busy = false;
  show();
}

function showVoice(): void {
  const keys: Record<string, string> = { connecting: "voiceConnecting", connected: "voiceConnected" };
  write(byId("onlineVoice"), T((Object.hasOwn(keys, voiceState) && keys[voiceState]) || "voice"));
}

function showStatus(): void {
  if (room) write(byId("onlineStatus"), statusText(room, link.now(), texts));
}

function show(): void {
  if (!room) return;
  write(byId("modeTag"), T("modeOnline"));
  write(byId("saveState"), T("onlineSave"));
  write(byId("onlinePlayers"), playersText(room, texts));
  showVoice();
  showStatus();
  const view = matchView(room);
  if (!view) {
    screen.close();
    return;
  }
  const { kingdom, rival, battles, you } = view;
  const o = opponentName(room, texts);
  screen.drawKingdom(kingdom, isRunning(room) && !busy);
  write(byId("enemy"), T("oEnemy", { o, c: rival.castle, t: rival.troops, g: rival.gold }));
  const lines = battles.map((battle, index) => ({
    id: index + 1,
    text: battleText(battle, you, o, texts),
    mood: (battle.attacker === you) === battle.won ? ("good" as const) : ("bad" as const),
  }));
  write(byId("battle"), lines.at(-1)?.text ?? "");
  showNews(lines.reverse());
}

window.addEventListener("message", ({ source, data }) => {
  if (!link.embedded || source !== window.parent || typeof data !== "object" || data === null) return;
  if (data.channel !== "zorva-game-sdk" || data.gameId !== GAME || data.type !== "progress") return;
  if (typeof data.progress !== "object" || data.progress === null) return;
  serverProgress = data.progress as Record<string, unknown>;
  drawServerProgress(serverProgress, texts);
});

showVoice();
link.start(GAME, {
  init(config, save) {
    if (typeof config?.locale === "string" && config.locale !== texts.lang) {
      setLocale(config.locale);
      showVoice();
      show();
      if (serverProgress) drawServerProgress(serverProgress, texts);
    }
    const offered = config?.mode === "solo" ? undefined : config?.room;
    if (isOurs(offered)) {
      if (!room) goOnline(offered);
      else if (!isOlder(offered)) {
        room = offered;
        show();
      }
    } else if (!room) {
      game.openedByHost(save?.state);
    }
  },
  room(next) {
    if (!room || next.id !== room.id || (Number.isFinite(next.stateVersion) && isOlder(next))) return;
    room = next as KingdomsRoom;
    show();
  },
  voice(state) {
    voiceState = state;
    showVoice();
  },
});
