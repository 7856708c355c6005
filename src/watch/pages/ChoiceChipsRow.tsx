/*
 * Draws a titled row of buttons of which one is chosen. It keeps no state: a press calls onChange,
 * and the mark moves once the parent passes a new value.
 */
import { type ReactNode, useId } from "react";
import "./ChoiceChipsRow.css";

interface ChoiceChipsRowProps<Option extends number> {
  icon: ReactNode;
  title: string;
  hint?: string;
  /**
   * NoInfer makes options alone decide the type, so a value outside the list is a type error and
   * doesn't widen it.
   */
  value: NoInfer<Option>;
  /**
   * Each number is also the React key of its button, so none may occur twice.
   */
  options: readonly Option[];
  label(option: NoInfer<Option>): ReactNode;
  onChange(option: NoInfer<Option>): void;
}

/** One of a few, under its name. */
export function ChoiceChipsRow<Option extends number>(props: ChoiceChipsRowProps<Option>) {
  const { icon, title, hint, value, options, label, onChange } = props;
  // Ties the group to its visible title for screen readers, and stays unique with several rows on
  // one page.
  const id = useId();
  return (
    <div className="wp-chips-row">
      <span className="zv-ico" aria-hidden="true">
        {icon}
      </span>
      <span className="zv-txt">
        <b id={id}>{title}</b>
        {hint && <small>{hint}</small>}
      </span>
      <div className="wp-chips" role="radiogroup" aria-labelledby={id}>
        {options.map((option) => (
          // biome-ignore lint/a11y/useSemanticElements: the leaning plate needs a button
          <button
            key={option}
            type="button"
            role="radio"
            aria-checked={option === value}
            className={option === value ? "is-on zv-lean" : undefined}
            onClick={() => onChange(option)}
          >
            {label(option)}
          </button>
        ))}
      </div>
    </div>
  );
}
