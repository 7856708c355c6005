/*
 * Turns the room sent by the server into the sentences a player reads: the opponent's name, the
 * players' line, the battles and the status. Nothing here keeps state or touches the page; each
 * function works from its arguments alone. The status goes through `matchView` and `isRunning`,
 * because a room may have no view yet and a match can be over before its room is closed.
 */
import type { GameRoom } from "../link";
import { finalText, playersText } from "../roomTexts";
import type { Stock } from "./kingdom";
import type { ShownKingdom } from "./screen";
import type { Texts } from "./texts";

export type RoomBattle = {
  /** A player as the server names them. */
  attacker: string;
  /**
   * Told from the attacker's side, as `lost` is; a defender reads true as a defeat.
   */
  won: boolean;
  lost: number;
  defendersLost: number;
  loot?: Partial<Stock>;
};

/** The match as this player may see it. */
export type KingdomsRoomView = {
  kingdom: ShownKingdom;
  rival: { castle: number; troops: number; gold: number };
  /**
   * Named in the same way as `attacker`, since the two are compared to tell whose battle it was.
   */
  you: string;
  /**
   * May be true while the room's state is still "active".
   */
  finished: boolean;
  /** By the server's clock. */
  endsAt: number;
  /** Oldest first. */
  battles: RoomBattle[];
};

export type KingdomsRoom = GameRoom<KingdomsRoomView>;

/**
 * A view without a kingdom counts as none, so callers can draw from the result without checking it
 * again.
 */
export const matchView = (room: KingdomsRoom): KingdomsRoomView | undefined =>
  room.view?.kingdom ? room.view : undefined;

/**
 * An active room with no view counts as running, so ask `matchView` first where that matters.
 */
export const isRunning = (room: KingdomsRoom): boolean => room.state === "active" && !matchView(room)?.finished;

export function opponentName({ players, mySeat }: KingdomsRoom, { T }: Texts): string {
  // Before a second player has a seat nobody is found, and the general word for a rival stands in.
  const opponent = players.find(({ seat }) => seat !== mySeat);
  return opponent ? `@${opponent.username}` : T("rival");
}

export const playersLine = (room: KingdomsRoom, { T }: Texts): string =>
  playersText(room, { you: (name) => name + T("you"), left: T("gone"), away: T("away") });

export function battleText(battle: RoomBattle, you: string, o: string, { T }: Texts): string {
  // `lost` is the attacker's loss and `dl` the defender's, so a player who was beaten at home is
  // told `dl`.
  const { won, lost, defendersLost: dl, loot } = battle;
  const gold = loot?.gold ?? 0;
  if (battle.attacker === you) return won ? T("oWin", { o, lost, gold }) : T("oLoss", { o, lost });
  return won ? T("oHit", { o, dl, gold }) : T("oHeld", { o, lost });
}

export function statusText(room: KingdomsRoom, now: number, { T }: Texts): string {
  const view = matchView(room);
  // The view comes first: without one there is neither an end time nor a result to tell.
  if (!view) return T(room.state === "cancelled" ? "closed" : "waiting");
  if (!isRunning(room)) {
    const outcomes = { win: T("outWin"), loss: T("outLoss"), draw: T("outDraw") };
    return finalText(room, { outcomes, other: T("ended"), ended: T("ended"), forfeit: T("byForfeit") });
  }
  // `now` must be on the server's clock, like `endsAt`. With 61 seconds left this gives 2, and
  // after the end it stays at 0 until the match is marked as over.
  return T("remaining", { m: Math.max(0, Math.ceil((view.endsAt - now) / 60_000)) });
}
