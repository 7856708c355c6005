import { chatRef } from "../../core/chatRef";
import { namedLike } from "../../core/searchText";
import type { ListedChat } from "./rules";
import type { ChatSearchResult } from "./search";

/** Says of a chat whether the search finds it. */
export function finder(query: string): (chat: ListedChat) => boolean {
  const isFound = namedLike(query);
  return ({ party }) => isFound(party);
}

/** The chats that a message search found, each with the message in place of its last one. */
export function foundChats(results: ChatSearchResult[], listed: ListedChat[]): { key: string; found: ListedChat }[] {
  if (results.length === 0) return [];
  const chats = new Map(listed.map((chat) => [chatRef(chat.scope, chat.id), chat]));
  return results.flatMap(({ id, scope, chatId, text, at }) => {
    const chat = chats.get(chatRef(scope, chatId));
    return chat ? [{ key: id, found: { ...chat, chat: { scope, id: chatId, text, at, unread: 0 } } }] : [];
  });
}

interface EmptyCase {
  rows: readonly unknown[];
  archived: number;
  filter: string;
  hasFriends: boolean;
  query: string;
  /** how many messages the search found */
  found: number;
  searching: boolean;
}

/** Why the private list has nothing to show; undefined while it has, or while a search may still find something. */
export function emptyReason({ rows, archived, filter, hasFriends, query, found, searching }: EmptyCase) {
  if (rows.length > 0) return undefined;
  if (query.trim()) return found > 0 || searching ? undefined : "search";
  if (!hasFriends && archived === 0) return "friends";
  if (filter !== "all") return "filter";
  return archived === 0 ? "chats" : undefined;
}
