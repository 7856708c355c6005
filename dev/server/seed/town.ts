import { families } from "../families";
import {
  type Chat,
  emptyState,
  newChat,
  newMember,
  newMessage,
  pairOf,
  type State,
  type StoredMessage,
} from "../state";
import { seedFiles } from "./files";
import { idOf, seedPeople } from "./people";
import { circles, everyday, type Line, privateTalks, type Talk } from "./talks";

const MINUTE_MS = 60_000;
const DAY_MS = 86_400_000;

const friendships = [
  ["sara", "ahmad", "layla", "omar", "souad", "yazan", "heba", "maher"],
  ["ahmad", "layla", "omar", "yazan", "heba", "zaid"],
  ["layla", "omar", "tariq", "heba"],
  ["omar", "yazan", "maher", "tariq"],
];

/** People who know each other, in the middle of their conversations. */
export function seedTown(now: number, newId: () => string): State {
  const accounts = seedPeople(now);
  const chats = new Map<string, Chat>();
  const keep = (chat: Chat) => chats.set(`${chat.scope}:${chat.id}`, chat);

  function fill(chat: Chat, { lines, unread = {} }: Talk): void {
    const written: StoredMessage[] = [];
    for (const line of lines) {
      const message = write(newId(), line, now, (chat.messages.at(-1)?.created_at ?? 0) + 1);
      const quoted = line[3]?.reply && written.at(-line[3].reply);
      if (quoted) message.reply_to = quoted.id;
      written.push(message);
      chat.messages.push(message);
    }
    for (const [id, member] of chat.members) {
      const username = id.replace(idOf(""), "");
      const upTo = chat.messages.at(-1)?.created_at ?? 0;
      const readUpTo = chat.messages.at(-1 - (unread[username] ?? 0))?.created_at ?? 0;
      member.delivered = [{ upTo, at: upTo + 900 }];
      member.read = [{ upTo: readUpTo, at: readUpTo + 4000 }];
    }
  }

  for (const [pair, talk] of Object.entries(privateTalks)) {
    const [one = "", other = ""] = pair.split(" ").map(idOf);
    const members = new Map([one, other].map((id) => [id, newMember()]));
    const chat = newChat("dm", pairOf(one, other), members);
    fill(chat, talk);
    keep(chat);
  }

  for (const { id, name, description, members, admins = [], picture, chatter = 0, ...talk } of circles) {
    const role = (member: string) => (member === members[0] ? "owner" : admins.includes(member) ? "admin" : "member");
    const chat = newChat("group", id, new Map(members.map((member) => [idOf(member), newMember(role(member))])));
    const invitation = Buffer.from(id.padEnd(24, "-").slice(0, 24)).toString("hex");
    const rights = { send: "all", edit: "admins", add: "admins" };
    const owner = idOf(members[0] ?? "");
    const createdAt = now - 300 * DAY_MS;
    chat.group = { name, description, owner, avatarId: picture ?? null, createdAt, ...rights, invitation };
    const oldest = talk.lines[0]?.[1] ?? 0;
    const small = Array.from({ length: chatter }, (_, index): Line => {
      const who = members[(index * 5 + (index >> 2)) % members.length] ?? "";
      return [who, oldest + (chatter - index) * 37, everyday[index % everyday.length] ?? ""];
    });
    fill(chat, { ...talk, lines: [...small, ...talk.lines] });
    keep(chat);
  }

  const pairs = friendships.flatMap(([one = "", ...others]) => others.map((other) => pairOf(idOf(one), idOf(other))));
  const state: State = {
    ...emptyState(),
    accounts,
    friends: new Set(pairs),
    requests: [
      { from: idOf("rana_q"), to: idOf("sara"), at: now - 50 * MINUTE_MS },
      { from: idOf("sara"), to: idOf("tariq"), at: now - DAY_MS },
      { from: idOf("tariq"), to: idOf("ahmad"), at: now - DAY_MS },
    ],
    blocks: [{ by: idOf("omar"), whom: idOf("samer") }],
    chats,
    files: seedFiles(),
  };
  for (const { seed } of families) seed?.({ state, now, newId });
  return state;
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
