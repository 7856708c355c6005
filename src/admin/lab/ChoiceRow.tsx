import { Select } from "../../ui/choosing";
import { Row } from "../../ui/rows";
import "./lab.css";

interface ChoiceRowProps<Id extends string> {
  title: string;
  /** what the list is called for who can't see the title beside it */
  label: string;
  value: Id;
  options: readonly (readonly [id: Id, name: string])[];
  disabled: boolean;
  onChange(id: NoInfer<Id>): void;
}

/** A row with a list of choices at its end. */
export function ChoiceRow<Id extends string>(props: ChoiceRowProps<Id>) {
  const { title, label, value, options, disabled, onChange } = props;
  return (
    <Row
      className="zv-choice-row"
      title={title}
      trailing={
        <Select
          label=""
          aria-label={label}
          value={value}
          disabled={disabled}
          onChange={({ target }) => onChange(target.value as Id)}
        >
          {options.map(([id, name]) => (
            <option key={id} value={id}>
              {name}
            </option>
          ))}
        </Select>
      }
    />
  );
}
