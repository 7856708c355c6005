/*
 * Turns the server's room for an online match into the lines of text that the player reads.
 * caseView is the gate: statusText and resultLine go through it before they read the case, and
 * without a list of suspects they treat the case as not there. Ids made of p and a number stand
 * for seats and are named after the room's players; the texts name the others.
 */
import type { GameRoom } from "../link";
import { finalText, playersText } from "../roomTexts";
import type { CaseClue, CaseResult, Phase, Role } from "./case";
import { fill, type Texts } from "./texts";

/** The case as this player may see it. */
export type DetectiveRoomView = {
  suspects: string[];
  you: string;
  role: Role;
  phase: Phase;
  clues: Pick<CaseClue, "kind" | "excludes">[];
  clueCount: number;
  /** Who opens the next clue. */
  turn: string;
  canVote: boolean;
  voted?: string[];
  bots?: { id: string; personality: string }[];
  result?: CaseResult | null;
  culprit?: string;
  /** By the server's clock. */
  deadline?: number | null;
  theme?: string;
};

export type DetectiveRoom = GameRoom<DetectiveRoomView>;

/** Nothing until the server has made the case. */
export const caseView = ({ view }: DetectiveRoom): DetectiveRoomView | undefined =>
  Array.isArray(view?.suspects) ? view : undefined;

/**
 * p12 means seat 12. An empty seat gives the general word for a player, and the viewer's own id
 * gets the suffix in either case.
 */
export function suspectName(id: string, room: DetectiveRoom, texts: Texts): string {
  if (!/^p\d+$/.test(id)) return texts.name(id);
  const { player, youSuffix } = texts.L().online;
  const found = room.players.find(({ seat }) => seat === Number(id.slice(1)));
  const name = found ? `@${found.username}` : player;
  return id === room.view?.you ? name + youSuffix : name;
}

export function playersLine(room: DetectiveRoom, { L }: Texts): string {
  const { youSuffix, left, offline } = L().online;
  return playersText(room, { you: (name) => name + youSuffix, left, away: offline });
}

const ending = (room: DetectiveRoom, { L }: Texts): string =>
  finalText(room, { ...L().online, outcomes: L().online.outcome });

export const allCluesOpen = ({ clues, clueCount }: DetectiveRoomView): boolean => clues.length >= clueCount;

/**
 * The tests go from the room inwards. Without a view only closed or waiting can be told; a room
 * that is no longer active shows its ending, even if the view still says vote.
 */
export function statusText(room: DetectiveRoom, texts: Texts): string {
  const online = texts.L().online;
  const view = caseView(room);
  if (!view) return room.state === "cancelled" ? online.closed : online.waiting;
  if (room.state !== "active") return ending(room, texts);
  if (view.phase === "vote") return view.canVote ? online.myVote : online.waitVotes;
  if (view.phase !== "investigate") return online.caseClosed;
  if (allCluesOpen(view)) return online.allClues;
  return view.turn === view.you ? online.myClue : fill(online.turnOf, suspectName(view.turn, room, texts));
}

/**
 * Goes by the phase of the case and not by the state of the room. It is empty during the
 * investigation, and the culprit is named only if the view has one.
 */
export function resultLine(room: DetectiveRoom, texts: Texts): string {
  const view = caseView(room);
  if (view?.phase === "vote") return fill(texts.L().online.votes, view.voted?.length ?? 0, view.suspects.length);
  if (view?.phase !== "finished") return "";
  const culprit = view.culprit ? fill(texts.L().culpritWas, suspectName(view.culprit, room, texts)) : "";
  return `${texts.resultText(view.result)}${culprit} · ${ending(room, texts)}`;
}
