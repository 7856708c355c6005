import { createContext, type ReactNode, useContext } from "react";
import type { GiftItem } from "./gifts";

/** Somebody in the room. A negative seat is a listener's. */
export interface RoomPerson {
  id: string;
  name: string;
  username?: string | undefined;
  avatarUrl?: string | undefined;
  frame?: string | undefined;
  seat: number;
}

/** A gift that waits to be shown. */
export interface GiftEvent {
  id: number;
  from: { id: string; name: string };
  to: { name: string };
  /** the id of its `GiftItem` */
  gift: string;
  count: number;
}

/** Somebody who came in and waits to be announced. */
export interface EntryEvent {
  id: number;
  user: { id: string; name: string };
  /** the name of the scene */
  entrance: string;
}

/** What gifts and entrances need of the room that one is in, in the form in which the room's screens have it. */
export interface RoomOfEffects {
  view: {
    members: readonly RoomPerson[];
    me: RoomPerson | null;
    catalog: readonly GiftItem[];
    counts: readonly number[];
    coins: number | null;
    error: string;
    gifts: readonly GiftEvent[];
    entries: readonly EntryEvent[];
    /** the ids of those who speak now */
    speaking: readonly string[];
  };
  ctl: {
    loadGifts(): Promise<unknown>;
    sendGift(userId: string, giftId: string, count: number, key: string): Promise<boolean>;
    giftShown(id: number): void;
    entryShown(id: number): void;
  };
  /** what stays in reach above a scene, like the microphone's button */
  dock?: ReactNode;
}

const Room = createContext<RoomOfEffects | null>(null);

/** The room's stage puts its room here, around the gift dialog and the two stages. */
export const EffectsRoom = Room.Provider;

export function useEffectsRoom(): RoomOfEffects {
  const room = useContext(Room);
  if (!room) throw new Error("Gifts and entrances are shown inside <EffectsRoom>");
  return room;
}

// not translated: it stands where a name stands
const NOBODY = "شخص";

export const displayName = ({ name, username }: Pick<RoomPerson, "name" | "username">): string =>
  name || username || NOBODY;
