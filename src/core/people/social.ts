import type { Person, Relation, SocialGraph } from "../records";
import { searchText } from "../searchText";

export interface FriendEntry {
  person: Person;
  relation: "friend" | "added";
}

export const emptySocial = (): SocialGraph => ({ friends: [], requests: [], pending: [] });

/** Whether people one added may be messaged before they accept. */
export const usesAddedList = ({ added }: SocialGraph): boolean => added !== undefined;

export function relationOf({ friends, requests, added = [], pending }: SocialGraph, userId?: string): Relation {
  const isAmong = (people: Person[]) => people.some(({ id }) => id === userId);
  if (!userId) return "none";
  if (isAmong(friends)) return "friend";
  if (isAmong(requests)) return "request";
  return isAmong(added) || pending.includes(userId) ? "added" : "none";
}

export function canMessage(social: SocialGraph, userId?: string): boolean {
  const relation = relationOf(social, userId);
  return relation === "friend" || (relation === "added" && usesAddedList(social));
}

export function canCall(social: SocialGraph, { id, callPolicy }: Pick<Person, "id" | "callPolicy">): boolean {
  if (callPolicy === "nobody") return false;
  return callPolicy === "everyone" || relationOf(social, id) === "friend";
}

const arabicOrder = new Intl.Collator("ar");

function byName(one: Person, other: Person): number {
  return arabicOrder.compare(one.name, other.name) || arabicOrder.compare(one.username ?? "", other.username ?? "");
}

const entryPeople = ({ friends, added = [] }: SocialGraph) => withoutRepeats([...friends, ...added]);

/** Friends by name, then the people one added; with a search, those in whom every word occurs. */
export function friendEntries(social: SocialGraph, query = ""): FriendEntry[] {
  const words = searchText(query).split(" ");
  const matches = ({ name, username }: Person) => {
    const text = `${searchText(name)} ${searchText(username)}`;
    return words.every((word) => text.includes(word));
  };
  const isFriend = new Set(social.friends);
  const found = entryPeople(social).filter(matches);
  return [
    ...found
      .filter((person) => isFriend.has(person))
      .sort(byName)
      .map((person) => ({ person, relation: "friend" as const })),
    ...found.filter((person) => !isFriend.has(person)).map((person) => ({ person, relation: "added" as const })),
  ];
}

export const friendCount = (social: SocialGraph): number => entryPeople(social).length;

/** Everybody whose private chat may open. */
export function messageablePeople({ friends, added, requests }: SocialGraph): Person[] {
  return withoutRepeats(added ? [...friends, ...added, ...requests] : friends);
}

function withoutRepeats(people: Person[]): Person[] {
  const seen = new Set<string>();
  return people.filter(({ id }) => !seen.has(id) && seen.add(id));
}

export function friendStatusLine({ person, relation }: FriendEntry): string {
  if (relation === "added") return "بانتظار القبول";
  if (person.busy) return "مشغول";
  return person.online ? "متصل الآن" : `@${person.username ?? ""}`;
}

export function mutualFriendsText(count: number): string {
  if (count === 1) return "صديق مشترك واحد";
  return count === 2 ? "صديقان مشتركان" : `${count} أصدقاء مشتركون`;
}
