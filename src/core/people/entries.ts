/*
 * Builds the friend list from the social graph and words the line under each person. `entryPeople`
 * supplies the people for both the list and its count.
 */
import type { Person, SocialGraph } from "../records";
import { namedLike, searchText } from "../searchText";
import { entryPeople } from "./social";

export interface FriendEntry {
  person: Person;
  relation: "friend" | "added";
}

const arabicOrder = new Intl.Collator("ar");

function byName(one: Person, other: Person): number {
  // Equal names compare as 0, so the username decides; a missing one counts as empty text.
  return arabicOrder.compare(one.name, other.name) || arabicOrder.compare(one.username ?? "", other.username ?? "");
}

/** Friends by name, then the people one added; with a search, those in whom every word occurs. */
export function friendEntries(social: SocialGraph, query = ""): FriendEntry[] {
  const words = searchText(query).split(" ").map(namedLike);
  // Membership goes by object identity: a copy of a friend's record would be listed as "added".
  const isFriend = new Set(social.friends);
  const found = entryPeople(social).filter((person) => words.every((isIn) => isIn(person)));
  return [
    ...found
      .filter((person) => isFriend.has(person))
      .sort(byName)
      .map((person) => ({ person, relation: "friend" as const })),
    ...found.filter((person) => !isFriend.has(person)).map((person) => ({ person, relation: "added" as const })),
  ];
}

/**
 * Includes the people one added, and ignores any search.
 */
export const friendCount = (social: SocialGraph): number => entryPeople(social).length;

export function friendStatusLine({ person, relation }: FriendEntry): string {
  if (relation === "added") return "بانتظار القبول";
  // Comes before the online check, so a person who is both shows as busy.
  if (person.busy) return "مشغول";
  return person.online ? "متصل الآن" : `@${person.username ?? ""}`;
}

export function mutualFriendsText(count: number): string {
  if (count === 1) return "صديق مشترك واحد";
  return count === 2 ? "صديقان مشتركان" : `${count} أصدقاء مشتركون`;
}
