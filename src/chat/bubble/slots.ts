import type { ComponentType } from "react";
import type { Message, StaffIdentity } from "../../core/records";
import type { RowMessage } from "../thread/types";
import { PlainCard, PlainLink } from "./plain";

interface BubbleSlots {
  /** a place, a contact, a poll or an event */
  MessageCard: ComponentType<{ message: RowMessage & Pick<Message, "payload">; own: boolean }>;
  /** what the text's first link leads to; nothing without one */
  LinkPreview: ComponentType<{ text: string }>;
  /** the marks beside a person's name */
  UserBadges?: ComponentType<{ userId: string; size?: number; still?: boolean }>;
  /** Without it, staff show their role like everyone else. */
  StaffEmblems?: ComponentType<{ identity: StaffIdentity }>;
}

/** What a bubble shows beyond texts and files, and who draws it. */
export const slots: BubbleSlots = {
  MessageCard: PlainCard,
  LinkPreview: PlainLink,
};
