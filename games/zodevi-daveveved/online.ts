import { byId, write } from "../dom";
import type { GameRoom, MoveError } from "../link";
import type { DetectiveMove, ZORVA_MOVES } from "./moves";
import { allCluesOpen, caseView, type DetectiveRoom, playersText, resultLine, statusText, suspectName } from "./room";
import type {} from "./solo";
import { clockText, fill } from "./texts";

const GAME = "zodevi-daveveved";
const TICK_MS = 500;

const link = ZorvaLink;
const { texts, screen, setLocale, openedByHost } = Zodevi;
const moves = (window as unknown as { ZORVA_MOVES: typeof ZORVA_MOVES }).ZORVA_MOVES;

let room: DetectiveRoom | undefined;
let isBusy = false;
let voice = "";
let shownPhase = "";

const isOurs = (candidate: GameRoom | null | undefined): candidate is DetectiveRoom => candidate?.gameId === GAME;

/** A late answer must not turn the match back. */
const isOlder = (candidate: GameRoom): boolean => (candidate.stateVersion ?? 0) < (room?.stateVersion ?? 0);

function makeBar(): HTMLElement {
  const bar = document.createElement("section");
  bar.id = "onlineBar";
  bar.className = "panel";
  bar.hidden = true;
  const part = (tag: string, id: string) => Object.assign(document.createElement(tag), { id });
  const [label, status, players] = [part("h3", "onlineLabel"), part("p", "onlineStatus"), part("p", "onlinePlayers")];
  const [talk, leave] = [part("button", "onlineVoice"), part("button", "onlineLeave")];
  status.textContent = "—";
  status.role = "status";
  players.className = "hint";
  leave.className = "danger";
  talk.addEventListener("click", () => link.voice());
  leave.addEventListener("click", () => link.exit());
  bar.append(label, status, players, talk, leave);
  document.querySelector("header")?.after(bar);
  return bar;
}

function goOnline(first: DetectiveRoom): void {
  link.online = true;
  room = first;
  bar.hidden = false;
  for (const id of ["interrogation", "caseCampaign", "again", "stars"]) byId(id).hidden = true;
  for (const control of document.querySelectorAll<HTMLElement>(".setup")) control.hidden = true;
  write(byId("message"), "");
  write(byId("saveStatus"), "");
  screen.obey({
    async discover() {
      await send(moves.discover());
      screen.follow("clue");
    },
    openVote: () => send(moves.openVote()),
    vote: (choice) => send(moves.vote(choice)),
  });
  setInterval(() => {
    if (!document.hidden) showClock();
  }, TICK_MS);
}

async function send(move: DetectiveMove): Promise<void> {
  isBusy = true;
  show();
  try {
    await link.move(move);
    write(byId("message"), "");
  } catch (error) {
    const { code, message } = error as MoveError;
    write(byId("message"), code === "too-fast" ? texts.L().online.tooFast : message);
  }
  isBusy = false;
  show();
}

function showVoice(): void {
  const { connecting, connected, voice: plain } = texts.L().online;
  const isOn = room !== undefined;
  write(
    byId("onlineVoice"),
    isOn && voice === "connected" ? connected : isOn && voice === "connecting" ? connecting : plain,
  );
}

function showClock(): void {
  const view = room?.state === "active" ? caseView(room) : undefined;
  const deadline = view?.deadline;
  const { clockVote, clockInvestigate } = texts.L();
  const text = view?.phase === "vote" ? clockVote : clockInvestigate;
  const isRunning = typeof deadline === "number" && Number.isFinite(deadline);
  write(byId("clock"), isRunning ? fill(text, clockText(deadline - link.now())) : "");
}

function show(): void {
  if (!room) return;
  const shown = room;
  const { match, leave, tag, player, voted: hasVoted } = texts.L().online;
  write(byId("onlineLabel"), match);
  write(byId("onlineLeave"), leave);
  write(byId("modeTag"), tag);
  write(byId("onlinePlayers"), playersText(shown, texts));
  write(byId("onlineStatus"), statusText(shown, texts));
  showVoice();
  const view = caseView(shown);
  if (!view) {
    screen.close();
    return;
  }
  const { phase, suspects, bots = [], voted = [], theme = "" } = view;
  const isActive = shown.state === "active";
  const mayOpen = isActive && phase === "investigate" && !isBusy;
  const robots = new Map(bots.map(({ id, personality }) => [id, texts.personalityName(personality)]));
  screen.draw({
    ...view,
    theme,
    bots,
    stage: "",
    canDiscover: mayOpen && !allCluesOpen(view) && view.turn === view.you,
    canOpen: mayOpen && allCluesOpen(view),
    cards: suspects.map((id) => ({ id, tags: [robots.get(id) ?? player, ...(voted.includes(id) ? [hasVoted] : [])] })),
    choices: isActive && view.canVote ? suspects : [],
    isBusy,
    verdict: resultLine(shown, texts),
    name: (id) => suspectName(id, shown, texts),
  });
  showClock();
  if (phase !== shownPhase && phase !== "investigate") screen.follow("ballot");
  shownPhase = phase;
}

const bar = makeBar();
showVoice();

link.start(GAME, {
  init(config, save) {
    setLocale(config?.locale);
    const offered = config?.mode === "solo" ? undefined : config?.room;
    if (isOurs(offered)) {
      if (!room) goOnline(offered);
      else if (!isOlder(offered)) room = offered;
    } else if (!room) {
      openedByHost(save);
    }
    showVoice();
    show();
  },
  room(next) {
    if (next.id !== room?.id || (Number.isFinite(next.stateVersion) && isOlder(next))) return;
    room = next as DetectiveRoom;
    show();
  },
  voice(state) {
    voice = state;
    showVoice();
  },
});
