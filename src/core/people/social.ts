/*
 * Answers what the social graph allows with a person, and puts its lists together without repeats.
 * `relationOf` names the relation, and `canMessage` and `canCall` decide by it. Whether `added` is
 * present, even empty, switches the rule for messaging people who have not accepted yet.
 */
import type { Person, Relation, SocialGraph } from "../records";

export const emptySocial = (): SocialGraph => ({ friends: [], requests: [], pending: [] });

/** Whether people one added may be messaged before they accept. */
export const usesAddedList = ({ added }: SocialGraph): boolean => added !== undefined;

export function relationOf({ friends, requests, added = [], pending }: SocialGraph, userId?: string): Relation {
  const isAmong = (people: Person[]) => people.some(({ id }) => id === userId);
  if (!userId) return "none";
  if (isAmong(friends)) return "friend";
  if (isAmong(requests)) return "request";
  // Reached after friends and requests, so somebody who is in `requests` and `added` counts as a
  // request.
  return isAmong(added) || pending.includes(userId) ? "added" : "none";
}

export function canMessage(social: SocialGraph, userId?: string): boolean {
  const relation = relationOf(social, userId);
  return relation === "friend" || (relation === "added" && usesAddedList(social));
}

export function canCall(social: SocialGraph, { id, callPolicy }: Pick<Person, "id" | "callPolicy">): boolean {
  // Refuses friends too. With no policy set, only friends may call.
  if (callPolicy === "nobody") return false;
  return callPolicy === "everyone" || relationOf(social, id) === "friend";
}

/** The friends, then the people one added. */
export const entryPeople = ({ friends, added = [] }: SocialGraph) => withoutRepeats([...friends, ...added]);

/** Everybody whose private chat may open. */
export function messageablePeople({ friends, added, requests }: SocialGraph): Person[] {
  return withoutRepeats(added ? [...friends, ...added, ...requests] : friends);
}

function withoutRepeats(people: Person[]): Person[] {
  const seen = new Set<string>();
  // `add` returns the set, which is truthy, so the first of each id stays and later ones drop out.
  return people.filter(({ id }) => !seen.has(id) && seen.add(id));
}
