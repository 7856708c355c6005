import type { ChatScope } from "./records";

/** One text for a chat: what events, stored rows and the chat list know it by. */
export const chatRef = (scope: ChatScope, id: string): string => `${scope}:${id}`;

/** A private chat is named after its two people, whoever of them asks. */
export const privateChatId = (one: string, other: string): string =>
  one < other ? `${one}~${other}` : `${other}~${one}`;

/** With whom one has a private chat. */
export const peerIn = (chatId: string, userId: string): string | undefined =>
  chatId.split("~").find((one) => one !== userId);

/** Where the server has a chat's messages. */
export const messagesPath = (scope: ChatScope, id: string): string =>
  `/messages?scope=${scope}&id=${encodeURIComponent(id)}`;

/** Back to scope and id; nothing when the text names no chat. */
export function splitChatRef(ref: string): [scope: ChatScope, id: string] | undefined {
  const colon = ref.indexOf(":");
  return colon > 0 ? [ref.slice(0, colon) as ChatScope, ref.slice(colon + 1)] : undefined;
}
