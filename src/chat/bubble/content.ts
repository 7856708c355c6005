import type { Message } from "../../core/records";
import { baseType, showsPicture } from "../../media/files/kinds";
import type { PendingMessage } from "../send/pending";
import type { RowMessage } from "../thread/types";

/** A message of the server, or one that is still on its way and has a phase. */
export type BubbleMessage = Message & Partial<Omit<PendingMessage, keyof Message>>;

/** Whether a message has a file, which may be a picture. */
export function fileOf({ file_id, file, ...sent }: BubbleMessage): "picture" | "file" | undefined {
  if (!file_id && !file) return undefined;
  const [name, type] = file_id ? [sent.file_name, sent.file_mime] : [file?.name, baseType(file?.type ?? "")];
  return showsPicture(name ?? "", type ?? "") ? "picture" : "file";
}

/** It has a row of its own kind in the place of a bubble. */
export const isCallLog = (message: RowMessage): boolean =>
  message.payload?.type === "call" && !("deleted_at" in message && message.deleted_at);
