import type { ComponentProps, InputEvent, ReactNode } from "react";
import { toAsciiDigits } from "../core/digits";
import "./fields.css";

interface FieldProps extends ComponentProps<"input"> {
  label?: ReactNode;
  /** a PIN or code: centred, large, left to right */
  code?: boolean;
}

export function Field({ label, code = false, className = "", ...input }: FieldProps) {
  return (
    <label className="zv-fieldwrap">
      {label}
      <input
        className={`zv-field${code ? " is-code" : ""} ${className}`.trim()}
        onBeforeInput={input.type === "number" ? keepDigits : undefined}
        {...input}
      />
    </label>
  );
}

/**
 * The browser's own field for a number drops the digits and the decimal sign of Arabic keyboards, and gives no other way
 * to write into it.
 */
function keepDigits(event: InputEvent<HTMLInputElement>): void {
  const digits = toAsciiDigits(event.data).replace("٫", ".");
  if (digits === event.data) return;
  event.preventDefault();
  document.execCommand("insertText", false, digits);
}

interface TextAreaProps extends ComponentProps<"textarea"> {
  label?: ReactNode;
}

export function TextArea({ label, className = "", ...area }: TextAreaProps) {
  return (
    <label className="zv-fieldwrap">
      {label}
      <textarea className={`zv-field ${className}`.trim()} {...area} />
    </label>
  );
}

/** The buttons under a form or a dialog. */
export function Actions({ children }: { children?: ReactNode }) {
  return <div className="zv-actions">{children}</div>;
}
