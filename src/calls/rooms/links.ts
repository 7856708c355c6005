import type { RoomMember } from "../records";

const FIRST_REDIAL_MS = 2_000;
const REDIALS = 3;

/** Who is to be linked with a person: everybody, if one of the two has a seat. Two who only listen need no link. */
export function wantedLinks(
  selfId: string,
  members: readonly Pick<RoomMember, "id" | "seat">[],
  blockedIds: readonly string[],
): string[] {
  const me = members.find(({ id }) => id === selfId);
  if (!me) return [];
  return members
    .filter(({ id, seat }) => id !== selfId && !blockedIds.includes(id) && (seat >= 0 || me.seat >= 0))
    .map(({ id }) => id);
}

/** Of two people only one sends offers, so that they never cross. */
export const dialerOf = (one: string, other: string): string => (one < other ? one : other);

/** The wait before a link is dialled again, after so many failures in a row; none when it is for the person to try. */
export const redialDelay = (failures: number): number | undefined =>
  failures <= REDIALS ? FIRST_REDIAL_MS * 2 ** (failures - 1) : undefined;
