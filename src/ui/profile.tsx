/*
 * Draws the pieces of a person's page: a grid of figures, a card with name and details, a
 * full-screen sheet and a large head with the avatar. They keep no state of their own: content
 * comes in as props, and presses go out through callbacks. Cells, card and avatar become real
 * buttons when they are given a callback and are plain blocks otherwise. The sheet leaves height,
 * focus and the step back to `Layer`, and text marked as a person's own words gets the attribute
 * that keeps the translator away.
 */
import { ArrowRight, ChevronLeft, Mail } from "lucide-react";
import type { ReactNode } from "react";
import { Layer } from "./layers";
import { noI18n } from "./noI18n";
import "./profile.css";

export interface StatCell {
  /**
   * Hidden from screen readers, so the label has to carry the meaning alone.
   */
  icon?: ReactNode;
  value: ReactNode;
  /**
   * Serves as the React key too, so it must be unique within one grid.
   */
  label: string;
  onClick?: () => void;
  disabled?: boolean;
}

export function StatGrid({ cells }: { cells: readonly StatCell[] }) {
  return (
    <div className="zv-stats">
      {cells.map(({ icon, value, label, onClick, disabled }) => {
        const content = (
          <>
            {icon && (
              <span className="zv-stat-ico" aria-hidden="true">
                {icon}
              </span>
            )}
            <b>{value}</b>
            <small>{label}</small>
          </>
        );
        // `disabled` alone is enough for a button, one that can't be pressed; with `disabled:
        // false` and no `onClick` the cell stays a `div`.
        return onClick || disabled ? (
          <button
            key={label}
            type="button"
            className="zv-stat is-action"
            disabled={disabled}
            onClick={() => onClick?.()}
          >
            {content}
          </button>
        ) : (
          <div key={label} className="zv-stat">
            {content}
          </div>
        );
      })}
    </div>
  );
}

interface ProfileCardProps {
  avatar: ReactNode;
  name: ReactNode;
  /**
   * Set in a left-to-right `bdi`, like the email, so that its signs keep their order within
   * right-to-left text.
   */
  handle?: ReactNode;
  email?: string | undefined;
  bio?: string | undefined;
  /** the role's title */
  badge?: ReactNode;
  /** the name and the bio are a person's own words */
  raw?: boolean;
  /**
   * Makes the whole card one button and adds the chevron. The other props must then hold no
   * buttons or links, as a button can't contain another control.
   */
  onClick?: () => void;
  /** right after the name: the person's marks */
  after?: ReactNode;
}

export function ProfileCard(props: ProfileCardProps) {
  const { avatar, name, handle, email, bio, badge, raw, onClick, after } = props;
  // Built from inline elements such as `span`, `b` and `small`, because it may end up inside a
  // button, where a `div` or `p` isn't allowed.
  const content = (
    <>
      <span className="zv-profile-avatar">{avatar}</span>
      <span className="zv-profile-text">
        <b dir="auto" {...noI18n(raw)}>
          {name}
        </b>
        {after}
        {badge && <span className="zv-role zv-lean">{badge}</span>}
        {handle && (
          <small>
            <bdi dir="ltr">{handle}</bdi>
          </small>
        )}
        {email && (
          <small className="zv-profile-mail">
            <Mail />
            <bdi dir="ltr">{email}</bdi>
          </small>
        )}
        {bio && (
          <i dir="auto" {...noI18n(raw)}>
            {bio}
          </i>
        )}
      </span>
      {onClick && <ChevronLeft className="zv-chev" />}
      <svg className="zv-swoosh" aria-hidden="true" viewBox="0 0 320 60" preserveAspectRatio="none">
        <path d="M0 52C96 62 214 40 320 4V12C214 50 100 70 0 60Z" />
        <path d="M0 60C110 62 226 48 320 20V24C226 54 110 66 0 64Z" />
      </svg>
    </>
  );
  return onClick ? (
    <button type="button" className="zv-profile" onClick={() => onClick()}>
      {content}
    </button>
  ) : (
    <div className="zv-profile">{content}</div>
  );
}

interface InfoSheetProps {
  title: string;
  subtitle?: string | undefined;
  /** the subtitle is a person's own words */
  raw?: boolean;
  /**
   * Called by the button in the bar, and handed to the layer for the step back and Escape. The
   * sheet is open for as long as it is rendered, so the caller has to stop rendering it here.
   */
  onBack(): void;
  end?: ReactNode;
  /** stays above what scrolls */
  head?: ReactNode;
  footer?: ReactNode;
  /** the sheet's accessible name, when the title isn't */
  label?: string | undefined;
  className?: string;
  children?: ReactNode;
}

/** A full-screen page above the app. */
export function InfoSheet(props: InfoSheetProps) {
  // A modal layer of level `sheet` counts as filling the screen by default, so `fills` needn't be
  // passed. Only `children` go into the scrolling part; `head` and `footer` stand outside it.
  const { title, subtitle, raw, onBack, end, head, footer, label, className = "", children } = props;
  return (
    <Layer level="sheet" scope="sheet" modal onBack={onBack}>
      <section
        className={`zv-info zv-lit ${className}`.trim()}
        role="dialog"
        aria-modal="true"
        aria-label={label ?? title}
      >
        <header className="zv-info-bar">
          <button type="button" className="zv-btn" aria-label="رجوع" onClick={() => onBack()}>
            <ArrowRight className="zv-flip" />
          </button>
          <div className="zv-info-title">
            <h1 data-tpl="">{title}</h1>
            {subtitle && (
              <p dir="auto" {...noI18n(raw)}>
                {subtitle}
              </p>
            )}
          </div>
          <div className="zv-info-end">{end}</div>
        </header>
        {head}
        <div className="zv-info-scroll">{children}</div>
        {footer && <footer className="zv-info-dock">{footer}</footer>}
      </section>
    </Layer>
  );
}

interface ProfileHeroProps {
  avatar: ReactNode;
  /** makes the avatar a button, named `avatarLabel` */
  onAvatar?: (() => void) | undefined;
  /**
   * Replaces whatever name the avatar's own content would give the button, and is unused without
   * `onAvatar`.
   */
  avatarLabel?: string;
  name?: ReactNode;
  children?: ReactNode;
}

export function ProfileHero({ avatar, onAvatar, avatarLabel, name, children }: ProfileHeroProps) {
  return (
    <div className="zv-hero">
      {onAvatar ? (
        <button type="button" className="zv-hero-face" aria-label={avatarLabel} onClick={() => onAvatar()}>
          {avatar}
        </button>
      ) : (
        <div className="zv-hero-face">{avatar}</div>
      )}
      {name && <h2 dir="auto">{name}</h2>}
      {children}
    </div>
  );
}
