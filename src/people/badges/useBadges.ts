import { useEffect, useMemo } from "react";
import type { Person } from "../../core/records";
import { useStore } from "../../core/store";
import { badgeHolderIds, badgeTypes, rememberBadgeHolders } from "./badges";
import { type BadgeType, pickBadges } from "./badgeTypes";

/** Whoever has badges, as the lists of people, members and contacts carry them. */
export interface BadgeHolder extends Partial<Pick<Person, "id" | "badges" | "staffIdentity" | "avatarUrl">> {
  uid?: string;
}

interface Badges {
  person?: BadgeHolder | undefined;
  /** takes the place of the person's id */
  userId?: string | undefined;
  /** take the place of the person's badges */
  ids?: readonly string[] | undefined;
  limit: number;
}

/** What to show of somebody's badges. Redraws only when that changes. */
export function useBadges({ person, userId = person?.id || person?.uid, ids, limit }: Badges): BadgeType[] {
  const told = person?.badges;
  useEffect(() => rememberBadgeHolders(userId, told), [userId, told]);

  const given = ids ?? told;
  const unknown = given ? undefined : userId;
  const held = useStore(useMemo(() => badgeHolderIds(unknown), [unknown]));
  return useStore(badgeTypes, (types) => pickBadges(given ?? held, types, limit));
}
