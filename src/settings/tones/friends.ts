import type { Person } from "../../core/records";
import { namedLike } from "../../core/searchText";
import { type TonePrefs, toneLabel } from "./tones";

type Named = Pick<Person, "id" | "name" | "username">;

const SHOWN_AT_FIRST = 8;
const SHOWN_WHILE_SEARCHING = 30;

export function findFriends<Friend extends Named>(friends: readonly Friend[], search: string): Friend[] {
  return friends.filter(namedLike(search)).slice(0, search.trim() ? SHOWN_WHILE_SEARCHING : SHOWN_AT_FIRST);
}

/** Who has a tone of their own, with what it is. Who is no longer a friend has no name. */
export function ownTones(prefs: TonePrefs, friends: readonly Named[]) {
  return Object.entries(prefs.people)
    .filter(([, { call, message }]) => call || message)
    .map(([id, { call, message }]) => ({
      id,
      name: friends.find((friend) => friend.id === id)?.name,
      tones: [
        ...(call ? [`مكالمة: ${toneLabel(call, prefs)}`] : []),
        ...(message ? [`رسالة: ${toneLabel(message, prefs)}`] : []),
      ],
    }));
}
