/*
 * Builds the state a server starts with, out of the tables of people, talks and files. Accounts
 * come first, then private chats and groups are written, and all of it is put into one state with
 * friendships, requests and a block. Last, each family that has a seed adds its own part to that
 * state.
 */
import { families } from "../families";
import { DAY_MS, MINUTE_MS } from "../spans";
import { type Chat, emptyState, newChat, newMember, pairOf, type State } from "../state";
import { seedFiles } from "./files";
import { idOf, seedPeople } from "./people";
import { circles, everyday, type Line, privateTalks, type Talk } from "./talks";
import { writeTalk } from "./write";

/**
 * The first in a row is a friend of all the others in it; those others aren't thereby friends of
 * each other.
 */
const friendships = [
  ["sara", "ahmad", "layla", "omar", "souad", "yazan", "heba", "maher"],
  ["ahmad", "layla", "omar", "yazan", "heba", "zaid"],
  ["layla", "omar", "tariq", "heba"],
  ["omar", "yazan", "maher", "tariq"],
  ["tariq", "abeer", "adnan"],
];

/** People who know each other, in the middle of their conversations. */
export function seedTown(now: number, newId: () => string): State {
  const accounts = seedPeople(now);
  const chats = new Map<string, Chat>();
  const tell = (chat: Chat, talk: Talk) => writeTalk(chat, talk, { now, newId });
  // The key carries the scope, as in "dm:" plus the id, and crowd.ts builds its keys the same way.
  const keep = (chat: Chat) => chats.set(`${chat.scope}:${chat.id}`, chat);

  for (const [pair, talk] of Object.entries(privateTalks)) {
    const [one = "", other = ""] = pair.split(" ").map(idOf);
    const members = new Map([one, other].map((id) => [id, newMember()]));
    const chat = newChat("dm", pairOf(one, other), members);
    tell(chat, talk);
    keep(chat);
  }

  for (const { id, name, description, members, admins = [], picture, chatter = 0, ...talk } of circles) {
    const role = (member: string) => (member === members[0] ? "owner" : admins.includes(member) ? "admin" : "member");
    const chat = newChat("group", id, new Map(members.map((member) => [idOf(member), newMember(role(member))])));
    // Filled up or cut to 24 characters, which gives 48 hex digits for an ASCII id, the same at
    // every start.
    const invitation = Buffer.from(id.padEnd(24, "-").slice(0, 24)).toString("hex");
    const rights = { send: "all", edit: "admins", add: "admins" };
    const owner = idOf(members[0] ?? "");
    const createdAt = now - 300 * DAY_MS;
    chat.group = { name, description, owner, avatarId: picture ?? null, createdAt, ...rights, invitation };
    const oldest = talk.lines[0]?.[1] ?? 0;
    const small = Array.from({ length: chatter }, (_, index): Line => {
      const who = members[(index * 5 + (index >> 2)) % members.length] ?? "";
      // With 260 phrases the first is 9,620 minutes older than the group's own first line, the
      // last 37 minutes older.
      return [who, oldest + (chatter - index) * 37, everyday[index % everyday.length] ?? ""];
    });
    // The phrases go first, to keep the lines in order of time.
    tell(chat, { ...talk, lines: [...small, ...talk.lines] });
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
  // Runs on the finished state, so a seed can find the accounts and chats.
  for (const { seed } of families) seed?.({ state, now, newId });
  return state;
}
