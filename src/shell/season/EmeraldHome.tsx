/*
 * Builds the season's home page: a hero that opens the timeline, the countdown while its phase
 * lasts, shortcuts and the latest chats. Mounting, or switching account, asks the `fresh` store to
 * load friends, groups and chats. Shortcuts lead away through `place` or open a sheet, while the
 * timeline is a dialog that the page keeps for itself.
 */
import { ChevronLeft, Clapperboard, MessageCirclePlus, Store, UsersRound } from "lucide-react";
import { type ReactNode, useEffect, useState } from "react";
import { useStore } from "../../core/store";
import { useLiberationSeason } from "../../settings/season/season";
import { account, fresh, place } from "../../state/app";
import { openSheet } from "../../state/place/sheets";
import { Dialog } from "../../ui/Dialog";
import { SyrianFlag } from "../../ui/flags";
import { useRecentRows } from "../pages/home/RecentChats";
import { LiberationCountdown } from "./Countdown";
import "./season.css";

export function EmeraldHome() {
  // Only "countdown" draws the strip; in any other phase the rest of the page stays the same. The
  // ticking state lives inside the strip, so the page doesn't render again every second.
  const { phase } = useLiberationSeason();
  // Selects the id alone, so other changes to the user neither redraw the page from here nor load
  // the lists again.
  const userId = useStore(account, ({ user }) => user.id);
  // Held locally, so the timeline closes with this page, unlike the compose dialog, which is
  // opened as a shared sheet.
  const [timeline, setTimeline] = useState(false);

  // biome-ignore lint/correctness/useExhaustiveDependencies: another account has lists of its own
  useEffect(() => {
    // The three loads run side by side, and `allSettled` lets one fail without an unhandled
    // rejection. The results are not used here.
    void Promise.allSettled([fresh.loadSocial(), fresh.loadGroups(), fresh.loadChats()]);
  }, [userId]);

  return (
    <div className="em-home">
      <button type="button" className="em-hero" onClick={() => setTimeline(true)}>
        <h1>من الثورة إلى التحرير</h1>
      </button>
      {phase === "countdown" && (
        <div className="em-count">
          <LiberationCountdown />
        </div>
      )}
      <div className="em-shortcuts">
        <Shortcut icon={<MessageCirclePlus />} title="رسالة جديدة" onClick={() => openSheet({ compose: true })} />
        <Shortcut icon={<UsersRound />} title="أصدقائي" onClick={() => place.openPeople()} />
      </div>
      <LatestChats />
      <Shortcut
        className="em-studio"
        icon={<Clapperboard />}
        title="استوديو زورفا"
        hint="مونتاج الفيديو"
        onClick={() => place.openFrom("studio", "home")}
      >
        <Film />
      </Shortcut>
      <Shortcut
        className="em-studio em-store"
        icon={<Store />}
        title="متجر التطبيقات"
        hint="تطبيقات وألعاب"
        onClick={() => place.openFrom("market", "home")}
      >
        <ChevronLeft className="zv-chev" />
      </Shortcut>
      {timeline && <Timeline onClose={() => setTimeline(false)} />}
    </div>
  );
}

interface ShortcutProps {
  /**
   * Added after "em-shortcut", so a variant such as "em-studio em-store" keeps the shared styles.
   */
  className?: string;
  icon: ReactNode;
  title: string;
  /**
   * Left out entirely when missing or empty, so the tile shows its title alone.
   */
  hint?: string;
  onClick(): void;
  /**
   * Drawn after the text at the end of the button: the film strip for the studio, an arrow for the
   * store.
   */
  children?: ReactNode;
}

function Shortcut({ className = "", icon, title, hint, onClick, children }: ShortcutProps) {
  // `trim` removes the space that would trail "em-shortcut" when no class is given. The icon is
  // hidden from screen readers because the title already names the button.
  return (
    <button type="button" className={`em-shortcut ${className}`.trim()} onClick={onClick}>
      <span className="em-tile-icon" aria-hidden="true">
        {icon}
      </span>
      <span className="em-tile-text">
        <b>{title}</b>
        {hint && <small>{hint}</small>}
      </span>
      {children}
    </button>
  );
}

function LatestChats() {
  // A falsy result is what brings up the note for no chats. An empty array would count as rows and
  // draw an empty group.
  const rows = useRecentRows();
  return (
    <section className="em-chats" aria-labelledby="em-chats-title">
      <h2 id="em-chats-title">آخر المحادثات</h2>
      {rows ? <div className="zv-group">{rows}</div> : <p className="em-no-chats">آخر محادثاتك رح تظهر هون.</p>}
    </section>
  );
}

/**
 * The middle of each film hole across the 76-wide drawing, 14 apart. Each hole is 6 wide, so 8
 * covers 5 to 11 and 64 covers 61 to 67.
 */
const HOLES = [8, 22, 36, 50, 64];

/** A strip of film, for the look of it. */
function Film() {
  // Each number draws two holes, one at height 4 to 8 and one at 32 to 36, above and below the
  // three frames that fill 12 to 28. The drawing is hidden from screen readers.
  return (
    <svg className="em-film" viewBox="0 0 76 40" aria-hidden="true">
      <rect width="76" height="40" rx="6" />
      {HOLES.map((x) => (
        <path key={x} d={`M${x - 3} 4h6v4h-6zM${x - 3} 32h6v4h-6z`} />
      ))}
      <path d="M5 12h20v16H5zM28 12h20v16H28zM51 12h20v16H51z" />
    </svg>
  );
}

/**
 * Opens in a new tab, where `noopener` keeps the page from reaching this one and `noreferrer`
 * withholds the address it was opened from.
 */
const SOURCE = "https://www.britannica.com/event/Syrian-Civil-War";

/**
 * Mounted only while open, so closing it removes the dialog from the page. Its text is fixed and
 * it loads nothing.
 */
function Timeline({ onClose }: { onClose(): void }) {
  return (
    <Dialog title="من الثورة إلى التحرير" onClose={onClose}>
      <div className="em-timeline">
        <SyrianFlag />
        <ol>
          <li>
            <b>١٥ آذار ٢٠١١</b>
            <p>خرج السوريون في مظاهرات تطالب بالحرية والكرامة، وبدأت الثورة.</p>
          </li>
          <li>
            <b>٨ كانون الأول ٢٠٢٤</b>
            <p>دخل الثوار دمشق وسقط نظام الأسد، وصار هذا اليوم ذكرى التحرير.</p>
          </li>
        </ol>
        <a href={SOURCE} target="_blank" rel="noopener noreferrer">
          اقرأ التقرير الكامل
        </a>
      </div>
    </Dialog>
  );
}
