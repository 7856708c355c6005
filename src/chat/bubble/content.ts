import type { Message } from "../../core/records";
import { parseStickerCode, type StickerId } from "../emoji/stickerCode";
import { baseType, showsPicture } from "../files/kinds";
import type { PendingMessage } from "../send/pending";
import type { RowMessage } from "../thread/types";

/** A message of the server, or one that is still on its way and has a phase. */
export type BubbleMessage = Message & Partial<Omit<PendingMessage, keyof Message>>;

/** What a bubble is made of: one of these. */
export type Content =
  { kind: "deleted" | "card" | "picture" | "file" | "text" | "nothing" } | { kind: "sticker"; id: StickerId };

export function contentOf({ deleted_at, payload, file_id, file, text, ...sent }: BubbleMessage): Content {
  if (deleted_at) return { kind: "deleted" };
  if (payload) return { kind: "card" };
  if (file_id) return { kind: showsPicture(sent.file_name ?? "", sent.file_mime ?? "") ? "picture" : "file" };
  if (file) return { kind: showsPicture(file.name, baseType(file.type)) ? "picture" : "file" };
  if (!text) return { kind: "nothing" };
  const sticker = parseStickerCode(text);
  return sticker ? { kind: "sticker", id: sticker.id } : { kind: "text" };
}

/** It has a row of its own kind in the place of a bubble. */
export const isCallLog = (message: RowMessage): boolean =>
  message.payload?.type === "call" && !("deleted_at" in message && message.deleted_at);
