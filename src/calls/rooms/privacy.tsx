/*
 * Holds the icon and words for each kind of room privacy, and finds the entry for a given one.
 */
import { Globe, Lock, UsersRound } from "lucide-react";
import type { Choice } from "../../ui/rows";
import type { Room } from "../records";

/** Who may come into a room. */
export const PRIVACIES: readonly Choice<Room["privacy"]>[] = [
  { id: "public", icon: <Globe />, title: "عامة", hint: "تظهر لكل من يستخدم زورفا" },
  { id: "friends", icon: <UsersRound />, title: "للأصدقاء", hint: "يراها أصدقاؤك فقط" },
  { id: "invite", icon: <Lock />, title: "بدعوة فقط", hint: "لا يدخلها إلا من تدعوه" },
];

/**
 * A value that isn't in the list gets the first entry, public.
 */
export const privacyOf = (privacy: Room["privacy"]) =>
  PRIVACIES.find(({ id }) => id === privacy) ?? (PRIVACIES[0] as Choice<Room["privacy"]>);
