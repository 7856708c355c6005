import type { GameRoom } from "../link";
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

/** Signs would change sides in front of Latin letters in an Arabic sentence: isolated, they stay where they belong. */
const latin = (text: string, { L }: Texts): string => (L().dir === "rtl" ? `\u2066${text}\u2069` : text);

export function suspectName(id: string, room: DetectiveRoom, texts: Texts): string {
  if (!/^p\d+$/.test(id)) return texts.name(id);
  const { player, youSuffix } = texts.L().online;
  const found = room.players.find(({ seat }) => seat === Number(id.slice(1)));
  const name = found ? latin(`@${found.username}`, texts) : player;
  return id === room.view?.you ? name + youSuffix : name;
}

export function playersText({ players }: DetectiveRoom, texts: Texts): string {
  const { youSuffix, left, offline } = texts.L().online;
  return players
    .map(({ username, you, status, connected }) => {
      const absence = status === "left" ? left : connected === false ? offline : "";
      return latin(`@${username}`, texts) + (you ? youSuffix : "") + absence;
    })
    .join(" · ");
}

function finalText({ result, mySeat }: DetectiveRoom, texts: Texts): string {
  const { ended, outcome, other, forfeit } = texts.L().online;
  const mine = result?.players.find(({ seat }) => seat === mySeat);
  if (!mine) return ended;
  const text = Object.hasOwn(outcome, mine.outcome) ? outcome[mine.outcome as keyof typeof outcome] : other;
  return `${text}${result?.reason === "forfeit" ? forfeit : ""} · ${latin(`+${mine.xp} XP`, texts)}`;
}

export const allCluesOpen = ({ clues, clueCount }: DetectiveRoomView): boolean => clues.length >= clueCount;

export function statusText(room: DetectiveRoom, texts: Texts): string {
  const online = texts.L().online;
  const view = caseView(room);
  if (!view) return room.state === "cancelled" ? online.closed : online.waiting;
  if (room.state !== "active") return finalText(room, texts);
  if (view.phase === "vote") return view.canVote ? online.myVote : online.waitVotes;
  if (view.phase !== "investigate") return online.caseClosed;
  if (allCluesOpen(view)) return online.allClues;
  return view.turn === view.you ? online.myClue : fill(online.turnOf, suspectName(view.turn, room, texts));
}

export function resultLine(room: DetectiveRoom, texts: Texts): string {
  const view = caseView(room);
  if (view?.phase === "vote") return fill(texts.L().online.votes, view.voted?.length ?? 0, view.suspects.length);
  if (view?.phase !== "finished") return "";
  const culprit = view.culprit ? fill(texts.L().culpritWas, suspectName(view.culprit, room, texts)) : "";
  return `${texts.resultText(view.result)}${culprit} · ${finalText(room, texts)}`;
}
