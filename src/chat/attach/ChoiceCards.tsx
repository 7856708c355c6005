/*
 * Draws a labelled group of radio cards whose selection belongs entirely to the caller: value says
 * which card is checked, and a choice is only reported through onChange.
 */
import { useId } from "react";
import "./ChoiceCards.css";

interface ChoiceCard<Id extends string | number> {
  id: Id;
  title: string;
  hint: string;
  /** beside the title */
  mark?: string | undefined;
}

interface Props<Id extends string | number> {
  label: string;
  cards: readonly ChoiceCard<Id>[];
  value: Id;
  /**
   * NoInfer leaves it to cards and value to settle Id, so a handler can't widen the type by what
   * it accepts.
   */
  onChange(id: NoInfer<Id>): void;
}

/** One of a few, two in a row, each with what it means. */
export function ChoiceCards<Id extends string | number>({ label, cards, value, onChange }: Props<Id>) {
  // Radios sharing a name form one group in the browser. An id of its own for each instance keeps
  // two sets in the same form from unchecking each other.
  const name = useId();
  return (
    <fieldset className="choice-cards">
      <legend>{label}</legend>
      {cards.map(({ id, title, hint, mark }) => (
        <label key={id}>
          <input type="radio" name={name} checked={id === value} onChange={() => onChange(id)} />
          <b>{title}</b>
          {mark && <i>{mark}</i>}
          <small>{hint}</small>
        </label>
      ))}
    </fieldset>
  );
}
