import type { ComponentProps } from "react";
import { Field } from "../../ui/fields";

interface TextFieldProps extends Omit<ComponentProps<typeof Field>, "onChange"> {
  onChange(text: string): void;
}

/** One line of text, or of what its `type` says. */
export const TextField = ({ onChange, ...field }: TextFieldProps) => (
  <Field
    // Dates and codes run as the page does.
    dir={field.type ? undefined : "auto"}
    onChange={({ target }) => onChange(target.value)}
    {...field}
  />
);
