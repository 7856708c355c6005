/*
 * Ties the bottom navigation to the place store: each item opens a page, and some count what waits
 * there.
 */
import { House, LayoutGrid, MessageCircle, Settings } from "lucide-react";
import { useStore } from "../../core/store";
import { place } from "../../state/app";
import { useNews } from "../../state/fresh/news";
import type { PlaceView } from "../../state/place/place";
import { BottomNav, type NavItem } from "./BottomNav";

export const NAV_ITEMS: readonly NavItem[] = [
  {
    id: "home",
    label: "الرئيسية",
    icon: House,
    // Going home also closes the open chat, which lies over the page and would otherwise still
    // cover it.
    open() {
      place.closeChat();
      place.go("home");
    },
  },
  {
    id: "chats",
    label: "المحادثات",
    icon: MessageCircle,
    open: () => place.openChats(),
    count: ({ dm }) => dm,
  },
  {
    id: "more",
    label: "المزيد",
    icon: LayoutGrid,
    open: () => place.go("more"),
    count: ({ requests, channel, group }) => requests + channel + group,
  },
  { id: "profile", label: "الإعدادات", icon: Settings, open: () => place.openSettings() },
];

/**
 * Finds the item to light. The friends page belongs to "chats" on its chats tab and to "more" on
 * another; a page without its own item, such as "groups", gives "more".
 */
function activeItem({ page, friendsTab }: PlaceView): string {
  if (page === "friends") return friendsTab === "chats" ? "chats" : "more";
  return page === "home" || page === "profile" ? page : "more";
}

export function BottomBar() {
  return <BottomNav items={NAV_ITEMS} active={useStore(place, activeItem)} news={useNews()} />;
}
