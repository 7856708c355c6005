/*
 * Shows an online match on the same screen object that Zodevi provides. followRoom holds the room:
 * enter hides the solo controls and turns taps into moves for match.send, while show draws the
 * room's view. Between draws a timer refreshes the clock alone.
 */
import { byId, write } from "../dom";
import { followRoom } from "../room";
import type { ZORVA_MOVES } from "./moves";
import { allCluesOpen, caseView, type DetectiveRoom, playersLine, resultLine, statusText, suspectName } from "./room";
import type {} from "./solo";
import { clockText, fill } from "./texts";

const TICK_MS = 500;

const { texts, screen, setLocale, openedByHost } = Zodevi;
/**
 * The import of the moves is a type and loads no code, so the script that puts ZORVA_MOVES on the
 * window has to run before this one.
 */
const moves = (window as unknown as { ZORVA_MOVES: typeof ZORVA_MOVES }).ZORVA_MOVES;

/**
 * The phase of the last draw. It starts empty, so a page that joins during the vote also moves to
 * the ballot.
 */
let shownPhase = "";

const match = followRoom<DetectiveRoom>({
  gameId: "zodevi-daveveved",
  speak: setLocale,
  barTexts: () => texts.L().online,
  enter() {
    for (const id of ["interrogation", "t-suspectsLead", "caseCampaign", "again", "stars"]) byId(id).hidden = true;
    for (const control of document.querySelectorAll<HTMLElement>(".setup")) control.hidden = true;
    write(byId("message"), "");
    write(byId("saveStatus"), "");
    screen.obey({
      async discover() {
        await match.send(moves.discover());
        screen.follow("clue");
      },
      openVote: () => match.send(moves.openVote()),
      vote: (choice) => match.send(moves.vote(choice)),
    });
    setInterval(() => {
      if (!document.hidden) showClock();
    }, TICK_MS);
  },
  show,
  playAlone: openedByHost,
  refusal: ({ code }) => (code === "too-fast" ? texts.L().online.tooFast : undefined),
});

function showClock(): void {
  const room = match.room();
  const view = room?.state === "active" ? caseView(room) : undefined;
  const deadline = view?.deadline;
  const { clockVote, clockInvestigate } = texts.L();
  const text = view?.phase === "vote" ? clockVote : clockInvestigate;
  // A missing or infinite deadline, or a room that is not active, leaves the clock blank.
  const isRunning = typeof deadline === "number" && Number.isFinite(deadline);
  write(byId("clock"), isRunning ? fill(text, clockText(deadline - ZorvaLink.now())) : "");
}

function show(): void {
  const room = match.room();
  if (!room) return;
  const { tag, player, voted: hasVoted } = texts.L().online;
  write(byId("modeTag"), tag);
  write(byId("onlinePlayers"), playersLine(room, texts));
  write(byId("onlineStatus"), statusText(room, texts));
  const view = caseView(room);
  if (!view) {
    screen.close();
    return;
  }
  const { phase, suspects, bots = [], voted = [], theme = "" } = view;
  const isActive = room.state === "active";
  const isBusy = match.isBusy();
  // While a sent move is pending, neither a clue nor the vote can be opened, which keeps a second
  // tap from sending another.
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
    verdict: resultLine(room, texts),
    name: (id) => suspectName(id, room, texts),
  });
  showClock();
  // Compared before shownPhase is updated, so the page scrolls once per change of phase and not at
  // each new state.
  if (phase !== shownPhase && phase !== "investigate") screen.follow("ballot");
  shownPhase = phase;
}
