import { Search } from "lucide-react";
import type { ComponentProps } from "react";

interface SearchFieldProps extends Omit<ComponentProps<"input">, "type" | "value" | "onChange"> {
  value: string;
  onChange(text: string): void;
}

/** What stands between its tags comes behind the text. */
export function SearchField({ onChange, children, ...field }: SearchFieldProps) {
  return (
    <label className="zv-search">
      <Search aria-hidden="true" />
      <input type="search" {...field} onChange={({ target }) => onChange(target.value)} />
      {children}
    </label>
  );
}
