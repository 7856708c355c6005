/*
 * Supplies the season's bottom bar with its items, the lit item and the news counts, and leaves
 * the drawing to `BottomNav`. The lit item is worked out from the current place, not remembered
 * from the last tap, so it also follows moves made elsewhere. Tapping an item changes the place or
 * opens a sheet, and the bar is drawn again from the stores.
 */
import { CircleDashed, House, LayoutGrid, MessageCircle, Phone, Plus, UsersRound } from "lucide-react";
import { useStore } from "../../core/store";
import { fresh, place } from "../../state/app";
import { useNews } from "../../state/fresh/news";
import { sectionMode } from "../../state/fresh/sectionMode";
import type { PlaceView } from "../../state/place/place";
import { openSheet } from "../../state/place/sheets";
import { BottomNav, type NavItem } from "../frame/BottomNav";
import "./season.css";

export const SEASON_NAV_ITEMS: readonly NavItem[] = [
  {
    id: "home",
    label: "الرئيسية",
    icon: House,
    // Going home also closes an open chat, in addition to changing the page.
    open() {
      place.closeChat();
      place.go("home");
    },
  },
  { id: "chats", label: "الدردشات", icon: MessageCircle, open: () => place.openChats(), count: ({ dm }) => dm },
  { id: "people", label: "الأصدقاء", icon: UsersRound, open: () => place.openPeople() },
  { id: "compose", label: "رسالة جديدة", icon: Plus, open: () => openSheet({ compose: true }), action: true },
  { id: "statuses", label: "الحالات", icon: CircleDashed, open: () => place.go("statuses") },
  { id: "calls", label: "المكالمات", icon: Phone, open: () => place.go("calls") },
  {
    id: "more",
    label: "المزيد",
    icon: LayoutGrid,
    open: () => place.go("more"),
    // Adds up the news that has no item of its own here: 2 requests, 1 channel and 4 group items
    // show as 7. Direct messages are left out because the chats item counts them.
    count: ({ requests, channel, group }) => requests + channel + group,
  },
];

/** The settings have no item here: nothing is lit on their page. */
const OWN_ITEM = ["home", "statuses", "calls", "profile"];

/**
 * Returns the id of the item to light. An id that no item has is allowed and lights nothing.
 */
function activeItem({ page, friendsTab }: PlaceView): string {
  // Chats and people share the "friends" page, so its open tab decides. The tab's name is used
  // directly as an item id and must match one.
  if (page === "friends") return friendsTab;
  // A listed page lights the item of the same name; an unlisted one falls under "more".
  return OWN_ITEM.includes(page) ? page : "more";
}

export function SeasonBar() {
  const active = useStore(place, activeItem);
  // Selects just the mode of the statuses section, so changes to other features don't redraw the
  // bar through this line.
  const statuses = useStore(fresh, ({ features }) => sectionMode(features.sections, "statuses"));
  // Only "hidden" removes the statuses item; in every other mode it stays. The shared list is
  // filtered into a new one and never changed.
  const items = SEASON_NAV_ITEMS.filter(({ id }) => id !== "statuses" || statuses !== "hidden");
  return <BottomNav items={items} active={active} news={useNews()} variant="emerald" />;
}
