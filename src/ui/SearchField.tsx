/*
 * A search input inside a label. It hands its parent the bare text on each edit, and can show a
 * button that empties it while there is text.
 */
import { Search, X } from "lucide-react";
import type { ComponentProps } from "react";
import { IconButton } from "./buttons";

interface SearchFieldProps extends Omit<ComponentProps<"input">, "type" | "value" | "onChange"> {
  value: string;
  onChange(text: string): void;
  /** offers to empty it */
  clears?: boolean;
}

export function SearchField({ onChange, clears, ...field }: SearchFieldProps) {
  return (
    <label className="zv-search">
      <Search aria-hidden="true" />
      <input type="search" {...field} onChange={({ target }) => onChange(target.value)} />
      {clears && field.value && (
        <IconButton
          className="zv-search-x"
          label="مسح البحث"
          icon={<X />}
          onClick={({ currentTarget }) => {
            // The button leaves once the text is empty and would take the focus with it, so the
            // label's input gets the focus first.
            currentTarget.closest("label")?.control?.focus();
            onChange("");
          }}
        />
      )}
    </label>
  );
}
