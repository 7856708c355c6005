import { chatRef, privateChatId } from "../../core/chatRef";
import { isMuted, MUTE_FOREVER } from "../../core/muted";
import { messageablePeople } from "../../core/people/social";
import type { ChatFolder, ChatSummary, GroupChat, Person, SocialGraph } from "../../core/records";

const HOUR_MS = 3_600_000;

export const MUTE_CHOICES: readonly (readonly [label: string, ms: number])[] = [
  ["ساعة واحدة", HOUR_MS],
  ["8 ساعات", 8 * HOUR_MS],
  ["أسبوع", 168 * HOUR_MS],
  ["دائماً", MUTE_FOREVER],
];
export const CATCH_UP_MIN_UNREAD = 3;
export const MAX_FOLDERS = 6;
export const RECENT_MAX = 3;
export const FOLDER_NAME_MAX = 20;

export const muteUntil = (ms: number, now: number): number => Math.min(now + ms, MUTE_FOREVER);

/** News brings an archived chat back, unless it is muted. */
export function isArchived(chat: ChatSummary | undefined, now = Date.now()): boolean {
  return Boolean(chat?.archivedAt) && ((chat?.at ?? 0) <= (chat?.archivedAt ?? 0) || isMuted(chat, now));
}

/** "all", "unread" or the id of a folder. */
export function chatMatchesFilter(chat: ChatSummary | undefined, filter: string): boolean {
  if (!chat) return false;
  if (filter === "all") return true;
  return filter === "unread" ? chat.unread > 0 : chat.folderId === filter;
}

export function normalizeChatFilter(filter: string, folders: ChatFolder[]): string {
  return filter === "unread" || folders.some(({ id }) => id === filter) ? filter : "all";
}

interface WithChat {
  chat?: ChatSummary | undefined;
}

export function sortChatRows<Row extends WithChat>(rows: readonly Row[]): Row[] {
  return [...rows].sort(
    (one, other) =>
      (other.chat?.pinnedAt || 0) - (one.chat?.pinnedAt || 0) || (other.chat?.at ?? 0) - (one.chat?.at ?? 0),
  );
}

/** What a person most likely wants to go on with: unread chats first, then the latest. */
export function recentChats<Row extends WithChat>(rows: readonly Row[], count = RECENT_MAX, now = Date.now()): Row[] {
  const isNews = ({ chat }: Row) => (chat?.unread ? 1 : 0);
  return rows
    .filter((row) => (row.chat?.at ?? 0) > 0 && !isArchived(row.chat, now) && (isNews(row) || !isMuted(row.chat, now)))
    .sort((one, other) => isNews(other) - isNews(one) || (other.chat?.at ?? 0) - (one.chat?.at ?? 0))
    .slice(0, count);
}

/** The lines of a summary without their bullets. */
export function summaryLines(text: string): string[] {
  const lines = text.split("\n").map((line) => line.replace(/^\s*[-•*]\s*/, "").trim());
  return lines.filter(Boolean);
}

/** A chat of the list with whom it is. */
export type ListedChat = WithChat & { id: string } & (
    | { scope: "dm"; party: Person /** added the user and awaits an answer */; asks: boolean }
    | { scope: "group"; party: GroupChat }
  );

export type FindChat = (key: string) => ChatSummary | undefined;

/** by person: the names of the private chat with them, as long as the same one asks */
const chatNames = new WeakMap<Person, { userId: string; id: string; key: string }>();

function chatName(userId: string, person: Person) {
  let name = chatNames.get(person);
  if (name?.userId !== userId) {
    const id = privateChatId(userId, person.id);
    name = { userId, id, key: chatRef("dm", id) };
    chatNames.set(person, name);
  }
  return name;
}

export function privateChats(social: SocialGraph, userId: string, find: FindChat): ListedChat[] {
  const asking = new Set(social.requests.map(({ id }) => id));
  for (const { id } of social.friends) asking.delete(id);
  return messageablePeople(social).map((party) => {
    const { id, key } = chatName(userId, party);
    return { scope: "dm", id, party, asks: asking.has(party.id), chat: find(key) };
  });
}

export const groupChats = (groups: GroupChat[], find: FindChat): ListedChat[] =>
  groups.map((party) => ({ scope: "group", id: party.id, party, chat: find(chatRef("group", party.id)) }));

export interface ShownChats {
  rows: ListedChat[];
  /** how many rows the archive holds */
  archived: number;
  inArchive: boolean;
}

/** The rows that a list shows: its archive while that is open and holds any, else everything beside it. */
export function shownChats(listed: ListedChat[], filter: string, openArchive: boolean, now: number): ShownChats {
  // A new group has no summary yet and must still be found.
  const isShown = ({ scope, chat }: ListedChat) =>
    (scope === "group" && filter === "all") || chatMatchesFilter(chat, filter);
  const rows = sortChatRows(listed.filter(isShown));
  const archive = rows.filter(({ chat }) => isArchived(chat, now));
  const inArchive = openArchive && archive.length > 0;
  return {
    rows: inArchive ? archive : rows.filter(({ chat }) => !isArchived(chat, now)),
    archived: archive.length,
    inArchive,
  };
}

export const startOfDay = (now: number): number => new Date(now).setHours(0, 0, 0, 0);

/** When time alone changes a list next: a mute ends, or the day does. */
export function nextChange(listed: readonly WithChat[], now: number): number {
  const ends = listed.map(({ chat }) => chat?.mutedUntil ?? 0).filter((end) => end > now);
  return ends.reduce((next, end) => Math.min(next, end), new Date(now).setHours(24, 0, 0, 0));
}
