/*
 * Controls to choose with: one of a few, one from a native list, or yes and no. The bar and the
 * tick box keep no choice themselves, so a press shows only once the caller draws them again with
 * the new value. The list hands its props straight to the native element.
 */
import { Check, ChevronDown } from "lucide-react";
import type { ComponentProps, ReactNode } from "react";
import { noI18n } from "./noI18n";
import "./bars.css";
import "./fields.css";
import "./rows.css";
import "./choosing.css";

interface ChoiceBarProps<Id extends string | number> {
  label: string;
  /**
   * Compared by `===`, so the number 1 doesn't choose an option whose id is "1". A value that no
   * option has leaves all of them unchecked.
   */
  value: Id;
  options: readonly (readonly [id: Id, name: string, icon?: ReactNode])[];
  onChange(id: NoInfer<Id>): void;
  disabled?: boolean;
  /** The names are the same in every language. */
  raw?: boolean;
}

/** One of a few, side by side. */
export function ChoiceBar<Id extends string | number>(props: ChoiceBarProps<Id>) {
  const { label, value, options, onChange, disabled, raw } = props;
  return (
    <div className="zv-tabs" role="radiogroup" aria-label={label}>
      {options.map(([id, name, icon]) => (
        // biome-ignore lint/a11y/useSemanticElements: the leaning plate needs a button
        <button
          key={id}
          type="button"
          role="radio"
          aria-checked={id === value}
          className={id === value ? "is-on zv-lean" : undefined}
          disabled={disabled}
          onClick={() => onChange(id)}
          {...noI18n(raw)}
        >
          {icon}
          {raw ? <bdi>{name}</bdi> : name}
        </button>
      ))}
    </div>
  );
}

/** The phone's own list. */
export function Select({ label, children, ...select }: ComponentProps<"select"> & { label: ReactNode }) {
  // The rest is spread after the class, so a `className` given here replaces `zv-field`.
  return (
    <label className="zv-fieldwrap">
      {label}
      <span className="zv-select">
        <select className="zv-field" {...select}>
          {children}
        </select>
        <ChevronDown aria-hidden="true" />
      </span>
    </label>
  );
}

interface TickBoxProps {
  checked: boolean;
  onChange(checked: boolean): void;
  disabled?: boolean;
  children: ReactNode;
}

/**
 * The real checkbox takes the keys and tells its state, and the span is a picture of `checked`
 * that screen readers skip. One label holds it all, so a press on the children ticks the box too.
 */
export function TickBox({ checked, onChange, disabled, children }: TickBoxProps) {
  return (
    <label className="zv-tickbox">
      <input
        type="checkbox"
        checked={checked}
        disabled={disabled}
        onChange={({ target }) => onChange(target.checked)}
      />
      <span className={checked ? "zv-tick is-on" : "zv-tick"} aria-hidden="true">
        {checked && <Check />}
      </span>
      {children}
    </label>
  );
}
