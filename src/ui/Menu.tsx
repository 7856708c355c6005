import type { LucideIcon } from "lucide-react";
import { useRef } from "react";
import { useFocus, useStepBack } from "./layers";
import "./Menu.css";

export interface MenuEntry {
  label: string;
  Icon: LucideIcon;
  danger?: boolean;
  run?: (() => void) | undefined;
}

interface MenuProps {
  label: string;
  /** what doesn't apply may stand as `false` */
  entries: readonly (MenuEntry | false)[];
  /** where it begins, in px; else right under the bar of its sheet */
  top?: number;
  onClose(): void;
}

/** What can be done here, under the button in a corner that opened it. */
export function Menu({ label, entries, top, onClose }: MenuProps) {
  const menu = useRef<HTMLDivElement>(null);
  useStepBack(true, onClose);
  useFocus(menu);
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the back button */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes, too */}
      <div className="zv-menu-scrim" onClick={onClose} />
      <div ref={menu} className="zv-menu" role="menu" tabIndex={-1} aria-label={label} style={{ top }}>
        {entries.map(
          (entry) =>
            entry && (
              <button
                key={entry.label}
                type="button"
                role="menuitem"
                className={entry.danger ? "is-danger" : undefined}
                onClick={() => {
                  onClose();
                  entry.run?.();
                }}
              >
                <entry.Icon aria-hidden="true" />
                {entry.label}
              </button>
            ),
        )}
      </div>
    </>
  );
}
