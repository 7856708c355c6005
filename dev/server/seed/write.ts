/*
 * Turns a scripted conversation into stored messages with real times, then sets read marks to
 * match. `writeTalk` hands `write` an earliest time taken from the chat's last message, so times
 * rise strictly along the chat even when it held messages before. The marks come last because they
 * are looked up by position in the finished list.
 */
import type { Town } from "../families";
import { DAY_MS, MINUTE_MS } from "../spans";
import { type Chat, newMessage, type StoredMessage } from "../state";
import { idOf } from "./people";
import type { Line, Talk } from "./talks";

/** Puts a conversation into a chat, and marks how far its members have read. */
export function writeTalk(chat: Chat, { lines, unread = {} }: Talk, { now, newId }: Pick<Town, "now" | "newId">): void {
  const written: StoredMessage[] = [];
  for (const line of lines) {
    const message = write(newId(), line, now, (chat.messages.at(-1)?.created_at ?? 0) + 1);
    // A reply counts back from its own line: 1 is the line just before, since this message isn't
    // in `written` yet.
    const quoted = line[3]?.reply && written.at(-line[3].reply);
    if (quoted) message.reply_to = quoted.id;
    written.push(message);
    chat.messages.push(message);
  }
  for (const [id, member] of chat.members) {
    const username = id.replace(idOf(""), "");
    const upTo = chat.messages.at(-1)?.created_at ?? 0;
    // With ten messages and 2 unread, `at(-3)` is the eighth, so the last two stay unread. An
    // unread count as long as the chat gives 0.
    const readUpTo = chat.messages.at(-1 - (unread[username] ?? 0))?.created_at ?? 0;
    member.delivered = [{ upTo, at: upTo + 900 }];
    member.read = [{ upTo: readUpTo, at: readUpTo + 4000 }];
  }
}

function write(id: string, [who, ago, text, more = {}]: Line, now: number, earliest: number): StoredMessage {
  const at = Math.max(Math.floor(now - ago * MINUTE_MS), earliest);
  const payload = more.payload?.type === "event" ? { ...more.payload, startsAt: nextMorning(now) } : more.payload;
  return {
    ...newMessage(id, idOf(who), at),
    text,
    payload: payload ?? null,
    file_id: more.file ?? null,
    forwarded: more.forwarded ?? false,
    reactions: Object.entries(more.reactions ?? {}).map(([username, e]) => ({ e, u: idOf(username) })),
    edited_at: more.edited ? at + MINUTE_MS : 0,
    deleted_at: more.deleted ? at + MINUTE_MS : 0,
    pinned_at: more.pinned ? at + MINUTE_MS : 0,
  };
}

/** Ten o'clock, two days from now. */
const nextMorning = (now: number) => new Date(now + 2 * DAY_MS).setHours(10, 0, 0, 0);
