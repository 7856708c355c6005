import type { ToolHost, VisibleMessage } from "./contract";

/** Whether a message that a tool has read still stands in the chat, word for word. */
export function isStillVisible(
  { isCurrent, readVisible }: Partial<Pick<ToolHost, "isCurrent" | "readVisible">>,
  message: VisibleMessage,
): boolean {
  if (isCurrent) return isCurrent(message);
  return readVisible?.().some(({ id, text }) => id === message.id && text === message.text) ?? false;
}
