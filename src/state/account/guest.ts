import type { AppUser } from "../../core/records";
import { readLocalJson } from "../../core/storage/localJson";
import { GUEST } from "../../core/storage/session";

interface GuestDeps {
  storage: { getItem(key: string): string | null };
  uuid(): string;
  now(): number;
}

export const isGuest = (id: string): boolean => id.startsWith(GUEST);

/** Who is current while no account is signed in. */
export function guestProfile({ storage, uuid, now }: GuestDeps): AppUser {
  return (
    storedGuest(storage) ?? {
      id: `${GUEST}${uuid()}`,
      // not translated: a name like any other
      name: "ضيف زورفا",
      // not translated: its letter
      avatar: "أ",
      color: "#ed2446",
      joinedAt: now(),
      points: 0,
      wins: 0,
      matches: 0,
      gamesPlayed: 0,
      coins: 0,
      badges: [],
    }
  );
}

function storedGuest(storage: GuestDeps["storage"]): AppUser | undefined {
  const guest = readLocalJson("zorva2.guest", storage) as AppUser | null;
  return typeof guest?.id === "string" && isGuest(guest.id) ? guest : undefined;
}
