import type { GameRoom } from "../link";
import type { Stock } from "./kingdom";
import type { ShownKingdom } from "./screen";
import type { Texts } from "./texts";

export type RoomBattle = {
  /** A player as the server names them. */
  attacker: string;
  won: boolean;
  lost: number;
  defendersLost: number;
  loot?: Partial<Stock>;
};

/** The match as this player may see it. */
export type KingdomsRoomView = {
  kingdom: ShownKingdom;
  rival: { castle: number; troops: number; gold: number };
  you: string;
  finished: boolean;
  /** By the server's clock. */
  endsAt: number;
  /** Oldest first. */
  battles: RoomBattle[];
};

export type KingdomsRoom = GameRoom<KingdomsRoomView>;

export const matchView = (room: KingdomsRoom): KingdomsRoomView | undefined =>
  room.view?.kingdom ? room.view : undefined;

export const isRunning = (room: KingdomsRoom): boolean => room.state === "active" && !matchView(room)?.finished;

/** A sign would change sides in front of Latin letters in an Arabic sentence: isolated, it stays where it belongs. */
const latin = (text: string, lang: string): string => (lang === "ar" ? `\u2066${text}\u2069` : text);

const handle = (username: string, lang: string): string => latin(`@${username}`, lang);

export function opponentName(room: KingdomsRoom, { T, lang }: Texts): string {
  const opponent = room.players.find(({ seat }) => seat !== room.mySeat);
  return opponent ? handle(opponent.username, lang) : T("rival");
}

export const playersText = (room: KingdomsRoom, { T, lang }: Texts): string =>
  room.players
    .map(({ username, you, status, connected }) => {
      const absence = status === "left" ? T("gone") : connected === false ? T("away") : "";
      return handle(username, lang) + (you ? T("you") : "") + absence;
    })
    .join(" · ");

export function battleText(battle: RoomBattle, you: string, o: string, { T }: Texts): string {
  const { won, lost, defendersLost: dl, loot } = battle;
  const gold = loot?.gold ?? 0;
  if (battle.attacker === you) return won ? T("oWin", { o, lost, gold }) : T("oLoss", { o, lost });
  return won ? T("oHit", { o, dl, gold }) : T("oHeld", { o, lost });
}

function finalText({ result, mySeat }: KingdomsRoom, { T, lang }: Texts): string {
  const mine = result?.players.find(({ seat }) => seat === mySeat);
  if (!mine) return T("ended");
  const outcomes: Record<string, string> = { win: "outWin", loss: "outLoss", draw: "outDraw" };
  const outcome = Object.hasOwn(outcomes, mine.outcome) ? outcomes[mine.outcome] : undefined;
  const reason = result?.reason === "forfeit" ? T("byForfeit") : "";
  return `${T(outcome ?? "ended")}${reason} · ${latin(`+${mine.xp} XP`, lang)}`;
}

export function statusText(room: KingdomsRoom, now: number, texts: Texts): string {
  const view = matchView(room);
  if (!view) return texts.T(room.state === "cancelled" ? "closed" : "waiting");
  if (!isRunning(room)) return finalText(room, texts);
  return texts.T("remaining", { m: Math.max(0, Math.ceil((view.endsAt - now) / 60_000)) });
}
