import type { LucideIcon } from "lucide-react";
import { startTransition, useState } from "react";
import type { News } from "../../state/fresh/news";
import { Count } from "../../ui/Count";

export interface NavItem {
  id: string;
  label: string;
  icon: LucideIcon;
  open(): void;
  count?(news: News): number;
  /** the round button in the middle: it does something and is never where one is */
  action?: true;
}

interface BottomNavProps {
  items: readonly NavItem[];
  /** the item of the page that shows */
  active: string;
  news: News;
  variant?: "emerald";
}

export function BottomNav({ items, active, news, variant }: BottomNavProps) {
  const [pressed, press] = usePressed(active);
  return (
    <nav className={variant ? "v2-nav sk-nav em-nav" : "v2-nav sk-nav"} aria-label="التنقل الرئيسي">
      {items.map(({ id, label, icon: Icon, open, count, action }) => {
        const waiting = count?.(news) ?? 0;
        const onClick = () => {
          if (!action) press(id);
          startTransition(open);
        };
        return (
          <button
            key={id}
            type="button"
            className={action && "is-action"}
            aria-label={label}
            aria-describedby={`nav-${id}`}
            aria-current={!action && id === (pressed ?? active) ? "page" : undefined}
            onClick={onClick}
          >
            <span className="sk-nav-ico zv-lean">
              <Icon aria-hidden="true" />
              <Count id={`nav-${id}`} of={waiting} />
            </span>
            <span className="sk-nav-word">{label}</span>
          </button>
        );
      })}
    </nav>
  );
}

/** The pressed item lights up at once, before its page is there, and counts until another page is. */
function usePressed(active: string) {
  const [pressed, setPressed] = useState<string>();
  const [during, setDuring] = useState(active);
  if (during !== active) {
    setDuring(active);
    setPressed(undefined);
  }
  return [pressed, setPressed] as const;
}
