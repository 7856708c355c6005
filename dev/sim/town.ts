import { createAppServer } from "../server/server";
import { emptyState, newAccount, newChat, newMember, pairOf, type State } from "../server/state";
import { sealInOrder } from "./crypto";
import { createSimulatedDevice, type PhoneOptions } from "./device";
import type { Air } from "./media/transport";
import { seededRandom } from "./random";
import { createSimulatedTime } from "./time";

const START = Date.UTC(2027, 0, 4, 9);

interface TownOptions {
  /** the same seed gives the same story */
  seed: number;
  /** user names; their account ids begin with "user-" */
  people: string[];
}

/** A server and as many phones as one likes, in one process, on simulated time. Everyone here is friends. */
export function createSimulatedTown({ seed, people }: TownOptions) {
  sealInOrder();
  const random = seededRandom(seed);
  const { clock, ...time } = createSimulatedTime(START);
  const server = createAppServer({ now: clock.now, random, seed: (now) => seedFriends(people, now) });
  const air: Air = new Map();
  const town = { server, clock, random, air };
  const phones: [owner: string, phone: ReturnType<typeof createSimulatedDevice>][] = [];
  return {
    ...town,
    ...time,
    phone(username: string, options: PhoneOptions = {}) {
      const phone = createSimulatedDevice(town, { account: `user-${username}`, ...options });
      phones.push([username, phone]);
      return phone;
    },
    /** every microphone, camera, screen, sound and peer that an app has not closed, as in "sara: microphone" */
    stillOpen: () => phones.flatMap(([owner, phone]) => phone.stillOpen().map((what) => `${owner}: ${what}`)),
  };
}

/** Nobody has written anything yet. There is one group of all, "group-all". */
function seedFriends(people: string[], now: number): State {
  const ids = people.map((username) => `user-${username}`);
  const accounts = people.map((username) => {
    const account = newAccount(`user-${username}`, `${username}@gmail.com`, username, now);
    return { ...account, username };
  });
  const group = newChat(
    "group",
    "group-all",
    new Map(ids.map((id, index) => [id, newMember(index ? "member" : "owner")])),
  );
  const details = { name: "الجميع", description: "", owner: ids[0] ?? "", avatarId: null, createdAt: now };
  group.group = { ...details, send: "all", edit: "admins", add: "admins", invitation: "0".repeat(48) };
  return {
    ...emptyState(),
    accounts: new Map(accounts.map((account) => [account.id, account])),
    friends: new Set(ids.flatMap((one) => ids.filter((other) => one < other).map((other) => pairOf(one, other)))),
    chats: new Map([["group:group-all", group]]),
  };
}
