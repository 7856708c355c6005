import { Ellipsis, House, type LucideIcon, MessageCircle, Settings } from "lucide-react";
import { startTransition, useState } from "react";
import { useStore } from "../../core/store";
import { shortCount } from "../../ui/count";
import { place } from "../app";
import { type News, useNews } from "../fresh/news";
import type { PlaceView } from "../place/place";

export interface NavItem {
  id: string;
  label: string;
  icon: LucideIcon;
  /** the round button in the middle: it does something and is never where one is */
  action?: boolean;
}

export const NAV_ITEMS: readonly NavItem[] = [
  { id: "home", label: "الرئيسية", icon: House },
  { id: "chats", label: "المحادثات", icon: MessageCircle },
  { id: "more", label: "المزيد", icon: Ellipsis },
  { id: "profile", label: "الإعدادات", icon: Settings },
];

const BADGES: Record<string, (news: News) => number> = {
  chats: ({ dm }) => dm,
  more: ({ requests, channel, group }) => requests + channel + group,
};

const OPENS: Record<string, () => void> = {
  home: () => {
    place.closeChat();
    place.go("home");
  },
  chats: place.openChats,
  more: () => place.go("more"),
  profile: () => place.openSettings(),
};

const activeItem = ({ page, friendsTab }: PlaceView) => {
  if (page === "friends") return friendsTab === "chats" ? "chats" : "more";
  return page === "home" || page === "profile" ? page : "more";
};

export function BottomBar() {
  const active = useStore(place, activeItem);
  const news = useNews();
  const open = (id: string) => startTransition(() => OPENS[id]?.());
  return <BottomNav items={NAV_ITEMS} active={active} news={news} onSelect={open} />;
}

interface BottomNavProps {
  items: readonly NavItem[];
  active: string;
  news: News;
  onSelect(id: string): void;
  variant?: "emerald";
}

export function BottomNav({ items, active, news, onSelect, variant }: BottomNavProps) {
  // The pressed item lights up at once, before its page is there.
  const [pressed, setPressed] = useState({ id: active, at: active });
  const shown = pressed.at === active ? pressed.id : active;
  const press = ({ id, action }: NavItem) => {
    if (!action) setPressed({ id, at: active });
    onSelect(id);
  };
  return (
    <nav className={variant ? "v2-nav sk-nav em-nav" : "v2-nav sk-nav"} aria-label="التنقل الرئيسي">
      {items.map((item) => {
        const count = BADGES[item.id]?.(news) ?? 0;
        return (
          <button
            key={item.id}
            type="button"
            className={item.action ? "is-action" : undefined}
            aria-label={item.label}
            aria-current={!item.action && item.id === shown ? "page" : undefined}
            onClick={() => press(item)}
          >
            <span className="sk-nav-ico">
              <item.icon size={24} aria-hidden="true" />
              {count > 0 && <span className="zv-badge">{shortCount(count)}</span>}
            </span>
            {item.label}
          </button>
        );
      })}
    </nav>
  );
}
