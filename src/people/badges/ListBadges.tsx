import { Suspense } from "react";
import { lazyScreen } from "../../ui/lazy";
import type { BadgeHolder } from "./useBadges";

// A list whose marks don't load goes without them.
const UserBadges = lazyScreen(() =>
  import("./UserBadges").then(
    (file) => file.UserBadges,
    () => () => null,
  ),
);

/** The marks beside a name in the lists that the app starts with, which stand before the marks are there. */
export function ListBadges({ person }: { person: BadgeHolder }) {
  return (
    <Suspense>
      <UserBadges still person={person} />
    </Suspense>
  );
}
