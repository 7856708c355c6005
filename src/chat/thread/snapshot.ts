import type { SyncView } from "../../core/messages/merge";
import type { Message, Receipt } from "../../core/records";

/** rows kept in a snapshot */
export const SNAPSHOT_ROWS = 60;

/** A chat's last answer, kept on the device so that the chat opens with something in it. */
export interface ChatSnapshot {
  v: 1;
  messages: Message[];
  receipts: Receipt[];
  pinned: Message[];
  /** seconds */
  disappear: number;
  recipientCount: number;
  hasMore: boolean;
  savedAt: number;
}

export function makeChatSnapshot(
  answer: Partial<SyncView> | undefined,
  now: number,
  limit = SNAPSHOT_ROWS,
): ChatSnapshot | null {
  if (!Array.isArray(answer?.messages)) return null;
  const { messages, receipts, pinned, disappear, recipientCount, hasMore } = answer;
  return {
    v: 1,
    messages: messages.slice(-limit),
    receipts: receipts ?? [],
    pinned: Array.isArray(pinned) ? pinned : [],
    disappear: typeof disappear === "number" ? disappear : 0,
    recipientCount: typeof recipientCount === "number" ? recipientCount : 1,
    hasMore: hasMore === true || messages.length > limit,
    savedAt: now,
  };
}

/** Nothing for what another version wrote, or what is damaged. */
export function readChatSnapshot(value: unknown): ChatSnapshot | null {
  const { v, messages } = (value ?? {}) as Partial<ChatSnapshot>;
  const isSound = v === 1 && Array.isArray(messages) && messages.every(isMessage);
  return isSound ? (value as ChatSnapshot) : null;
}

const isMessage = (row: unknown) =>
  typeof row === "object" &&
  row !== null &&
  typeof (row as Message).id === "string" &&
  typeof (row as Message).created_at === "number";
