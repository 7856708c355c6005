/*
 * Keeps the typed code in its own state, cleaned at every change, and hands it to onCode when the
 * form is sent. What follows is up to the parent, which passes busy and error back in and takes
 * the form away after a success.
 */
import { type ReactNode, useState } from "react";
import { Pill } from "../../ui/buttons";
import { Actions, Field } from "../../ui/fields";
import { Note } from "../../ui/rows";
import { CODE_MIN, cleanSecurityCode } from "./code";
import "./security.css";

interface CodeFormProps {
  label: string;
  busy: boolean;
  /**
   * TwoStep leaves it out, as it shows the error below its own group.
   */
  error?: string;
  className?: string;
  onCode(code: string): Promise<unknown>;
  onCancel(): void;
  /** what the code is wanted for */
  children: ReactNode;
}

/** Takes a code of the authenticator app or one of those for its loss. */
export function CodeForm({ label, busy, error, className, onCode, onCancel, children }: CodeFormProps) {
  // Not cleared on sending, so a refused code can be corrected.
  const [code, setCode] = useState("");
  return (
    <form
      className={className}
      onSubmit={(event) => {
        // Without this the browser would send the form itself and load the page anew.
        event.preventDefault();
        // The promise isn't used here: the outcome comes back through the props.
        void onCode(code);
      }}
    >
      {children}
      <Field
        code
        autoFocus
        label={label}
        autoComplete="one-time-code"
        autoCapitalize="none"
        value={code}
        onChange={({ target }) => setCode(cleanSecurityCode(target.value))}
      />
      {error && <Note tone="error">{error}</Note>}
      <Actions>
        <Pill kind="main" type="submit" disabled={busy || code.length < CODE_MIN}>
          تأكيد
        </Pill>
        <Pill onClick={onCancel}>إلغاء</Pill>
      </Actions>
    </form>
  );
}
