/*
 * Buttons that set their own classes around a native one. They are of type "button" unless the
 * caller of a pill or an icon button says otherwise, so a press inside a form doesn't submit it.
 */
import type { ComponentProps, ReactNode } from "react";
import "./buttons.css";

interface PillProps extends ComponentProps<"button"> {
  kind?: "quiet" | "main" | "danger";
  mini?: boolean;
  icon?: ReactNode;
}

/**
 * `className` and `type` are taken out of the rest because that is spread last and would overwrite
 * both. A mini main pill gets `zv-pill is-main is-mini`.
 */
export function Pill({ kind = "quiet", mini = false, icon, className = "", type, children, ...button }: PillProps) {
  return (
    <button
      type={type ?? "button"}
      className={`zv-pill is-${kind}${mini ? " is-mini" : ""} ${className}`.trim()}
      {...button}
    >
      {icon}
      {children}
    </button>
  );
}

interface IconButtonProps extends Omit<ComponentProps<"button">, "children"> {
  /**
   * The icon is all that the button holds, so this is its name for screen readers.
   */
  label: string;
  icon: ReactNode;
  tone?: "main" | "danger" | undefined;
}

export function IconButton({ label, icon, tone, className = "", type, ...button }: IconButtonProps) {
  return (
    <button
      type={type ?? "button"}
      className={`zv-btn zv-ibtn${tone ? ` is-${tone}` : ""} ${className}`.trim()}
      aria-label={label}
      {...button}
    >
      {icon}
    </button>
  );
}

/** Holds `ActionButton`s: one centred row, or with `grid` four columns. */
export function ActionGrid({ grid = false, children }: { grid?: boolean; children?: ReactNode }) {
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset is for form fields
    <div className={grid ? "zv-acts is-grid" : "zv-acts"} role="group">
      {children}
    </div>
  );
}

interface ActionButtonProps {
  icon: ReactNode;
  label: ReactNode;
  onClick?: () => void;
  disabled?: boolean | undefined;
  /** When given at all, the button can be pressed in and out. */
  on?: boolean | undefined;
}

/**
 * Without `on` there is no `aria-pressed`, and it reads as a plain button. False is written out,
 * and marks one that can be pressed in but isn't.
 */
export function ActionButton({ icon, label, onClick, disabled, on }: ActionButtonProps) {
  return (
    <button
      type="button"
      className={on ? "zv-act is-on" : "zv-act"}
      aria-pressed={on}
      disabled={disabled}
      onClick={() => onClick?.()}
    >
      <span className="zv-act-ico" aria-hidden="true">
        {icon}
      </span>
      <b data-tpl="">{label}</b>
    </button>
  );
}
