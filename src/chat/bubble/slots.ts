import type { ComponentType } from "react";
import type { Message, StaffIdentity } from "../../core/records";
import type { RowMessage } from "../thread/types";
import { PlainCard, PlainLink, PlainSticker } from "./plain";

export interface Sticker {
  id: string;
}

export interface TextPart {
  text: string;
  mention?: boolean;
}

interface BubbleSlots {
  /** a place, a contact, a poll or an event */
  MessageCard: ComponentType<{ message: RowMessage & Pick<Message, "payload">; own: boolean }>;
  /** the sticker whose code the whole text is */
  parseStickerCode(text: string): Sticker | null;
  StickerArt: ComponentType<{ def: Sticker; size?: number }>;
  splitMentions(text: string): TextPart[];
  /** what the text's first link leads to; nothing without one */
  LinkPreview: ComponentType<{ text: string }>;
  /** the marks beside a person's name */
  UserBadges?: ComponentType<{ userId: string; size?: number; still?: boolean }>;
  /** Without it, staff show their role like everyone else. */
  StaffEmblems?: ComponentType<{ identity: StaffIdentity }>;
}

const STICKER_CODE = /^\[\[sticker:([a-z0-9-]{2,24})\]\]$/;

/** What a bubble shows beyond texts and files, and who draws it. */
export const slots: BubbleSlots = {
  MessageCard: PlainCard,
  parseStickerCode(text) {
    const id = STICKER_CODE.exec(text.trim())?.[1];
    return id ? { id } : null;
  },
  StickerArt: PlainSticker,
  splitMentions: (text) => [{ text }],
  LinkPreview: PlainLink,
};
