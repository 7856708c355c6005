/*
 * Adds very long lists and chats to a state that is already seeded, for it copies Ahmad's account
 * for each new person. One helper makes accounts, another makes a friendship and, if there are
 * messages, its chat. The tickets come last, because they are written by friends made in the loop
 * before.
 */
import { addTicket } from "../endpoints/tickets/seed";
import { newChat, newMember, pairOf, type State } from "../state";
import { idOf } from "./people";
import { everyday, type Line } from "./talks";
import { writeTalk } from "./write";

const FRIENDS = 5_000;
const CHATS = 2_000;
/** so many of them are long, the others have three messages */
const LONG_CHATS = 60;
const LONG = 300;
const TICKETS = 300;

/**
 * The longest lists and chats that anybody has, for measuring: "many" has 5,000 friends and 2,000 chats, "talker" a chat
 * of 20,000 messages, one of 100 and one of 20, and the support a queue of 300 tickets.
 */
export function addCrowd(state: State, now: number, newId: () => string): void {
  const model = state.accounts.get(idOf("ahmad"));
  if (!model) throw new Error("The crowd needs the town's people.");

  const add = (username: string, name: string) => {
    const id = idOf(username);
    // A deep copy, so that thousands of accounts don't share nested objects with Ahmad.
    const { picture: _, ...account } = structuredClone(model);
    state.accounts.set(id, {
      ...account,
      id,
      username,
      name,
      email: `${username}@gmail.com`,
      devices: [],
      seenAt: now - 3_600_000,
    });
    return username;
  };
  /** `age`: minutes since the last of their messages */
  const befriend = (one: string, other: string, count: number, age: number) => {
    const id = pairOf(idOf(one), idOf(other));
    state.friends.add(id);
    if (count === 0) return;
    // Minutes fall by one per line, which puts the oldest message first.
    const lines = Array.from({ length: count }, (_, index): Line => {
      // Steps of 13 through 20 texts use each of them before one repeats: 0, 13, 6, 19 and so on.
      const text = everyday[(index * 13) % everyday.length] ?? "";
      // Of five lines in a row, the first and fourth are by `one`, the rest by `other`.
      return [(index * 7) % 5 < 2 ? one : other, age + count - index, text];
    });
    const members = new Map([one, other].map((who) => [idOf(who), newMember()]));
    const chat = newChat("dm", id, members);
    writeTalk(chat, { lines }, { now, newId });
    state.chats.set(`dm:${id}`, chat);
  };

  const talker = add("talker", "نادر الصباغ");
  befriend(talker, add("tall", "طويل"), 20_000, 1);
  befriend(talker, add("short", "قصير"), 20, 2);
  befriend(talker, add("middle", "وسيط"), 100, 3);
  befriend(talker, add("other", "آخر"), 5, 4);

  const many = add("many", "كريم الواسع");
  // Taken before the loop, so the list doesn't grow with the friends.
  const names = [...state.accounts.values()].map(({ name }) => name.split(" ")[0]);
  for (let index = 0; index < FRIENDS; index++) {
    const name = `${names[index % names.length]} ${everyday[index % everyday.length]?.slice(0, 9)} ${index}`;
    // That makes 60 chats of 300 messages, 1,940 of three, and 3,000 friends without a chat.
    const count = index >= CHATS ? 0 : index < LONG_CHATS ? LONG : 3;
    befriend(many, add(`friend_${index}`, name), count, index * 7);
  }

  for (let index = 0; index < TICKETS; index++) {
    const subject = everyday[(index * 5) % everyday.length] ?? "";
    addTicket({ state, now, newId }, 900 - index, {
      by: `friend_${index}`,
      subject,
      lines: [[`friend_${index}`, 30_000 + index * 90, subject]],
    });
  }
}
