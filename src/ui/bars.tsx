/*
 * Draws the bars of a page: its tabs, its headings, and a top bar with the buttons for it. The
 * parts keep no choice of their own: values come in as props, and presses go out through
 * callbacks. Only the row of tabs works on the document itself, where it scrolls the chosen tab to
 * the middle after each change of the choice or of the number of tabs.
 */
import { ArrowRight, Bell } from "lucide-react";
import { type ReactNode, useLayoutEffect, useRef } from "react";
import { BrandLogo } from "./brand";
import { Count } from "./Count";
import { noI18n } from "./noI18n";
import "./bars.css";

interface TabBarProps<Id extends string> {
  tabs: readonly (readonly [id: Id, label: string, count?: number])[];
  value: Id;
  /**
   * `NoInfer` keeps the callback out of the inference, so the ids come from `tabs` and `value`
   * alone.
   */
  onChange(id: NoInfer<Id>): void;
  label: string;
}

export function TabBar<Id extends string>({ tabs, value, onChange, label }: TabBarProps<Id>) {
  const list = useRef<HTMLDivElement>(null);
  // False until the first layout effect has run. The first centring then jumps into place, and
  // later ones follow the scroll behaviour that the styles set.
  const wasShown = useRef(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the chosen tab moves with these two
  useLayoutEffect(() => {
    if (list.current) centreChosenTab(list.current, wasShown.current ? "auto" : "instant");
    wasShown.current = true;
  }, [value, tabs.length]);
  return (
    <div ref={list} className="zv-tabs" role="tablist" aria-label={label}>
      {tabs.map(([id, title, count = 0]) => (
        <button
          key={id}
          type="button"
          role="tab"
          aria-selected={id === value}
          className={id === value ? "is-on zv-lean" : undefined}
          onClick={() => onChange(id)}
        >
          {title}
          <Count of={count} />
        </button>
      ))}
    </div>
  );
}

function centreChosenTab(list: HTMLElement, behavior: ScrollBehavior): void {
  // Two always fit, and to measure them would lay the page out before it is complete.
  if (list.children.length <= 2) return;
  const tab = list.querySelector('[aria-selected="true"]');
  // Both widths are rounded to whole pixels, so a difference of one is no sign that there is
  // anything to scroll.
  if (!tab || list.scrollWidth - list.clientWidth <= 1) return;
  // The distance between the two middles works in either reading direction: a tab centred at 300
  // in a list centred at 180 scrolls by 120, one centred at 80 by -100.
  list.scrollBy({ left: centreOf(tab) - centreOf(list), behavior });
}

function centreOf(element: Element): number {
  const { left, width } = element.getBoundingClientRect();
  return left + width / 2;
}

interface PageHeaderProps {
  title: ReactNode;
  subtitle?: ReactNode;
  end?: ReactNode;
  /** the title is a person's own words */
  raw?: boolean;
}

export function PageHeader({ title, subtitle, end, raw }: PageHeaderProps) {
  return (
    <header className="zv-head">
      <span className="zv-slash" aria-hidden="true" />
      <div className="zv-head-text">
        <h1 data-tpl="" {...noI18n(raw)}>
          {title}
        </h1>
        {subtitle && <p data-tpl="">{subtitle}</p>}
      </div>
      {end && <div className="zv-head-end">{end}</div>}
    </header>
  );
}

/** The header of a main tab's page. */
export function TabHeader({ title, action, subtitle }: { title: ReactNode; action?: ReactNode; subtitle?: ReactNode }) {
  return <PageHeader title={title} subtitle={subtitle} end={action} />;
}

export function TopBar({ lead, bell }: { lead: ReactNode; bell: ReactNode }) {
  return (
    <div className="zv-top">
      <div className="zv-top-lead">{lead}</div>
      <BrandLogo />
      <div className="zv-top-end">{bell}</div>
    </div>
  );
}

/**
 * The handler is called with nothing, so it doesn't get the press event as an argument.
 */
export function BackButton({ onClick, label = "رجوع" }: { onClick(): void; label?: string }) {
  return (
    <button type="button" className="zv-btn" aria-label={label} onClick={() => onClick()}>
      <ArrowRight className="zv-flip" size={20} />
    </button>
  );
}

interface BellButtonProps {
  /** there is something new */
  dot?: boolean;
  onClick(): void;
  label?: string;
}

/**
 * The dot is hidden from screen readers, so the label has to tell of it in words.
 */
export function BellButton({ dot = false, onClick, label = "الإشعارات" }: BellButtonProps) {
  return (
    <button
      type="button"
      className="zv-btn zv-bell"
      aria-label={dot ? `${label}، يوجد جديد` : label}
      onClick={() => onClick()}
    >
      <Bell />
      {dot && <span className="zv-dot" aria-hidden="true" />}
    </button>
  );
}
