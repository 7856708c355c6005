/** by chat: the message that a search of all chats has found there */
const found = new Map<string, string>();

export const openAtFound = (chat: string, message: string): void => void found.set(chat, message);

/** Where a chat opens, once. */
export function takeFound(chat: string): string | undefined {
  const message = found.get(chat);
  found.delete(chat);
  return message;
}
