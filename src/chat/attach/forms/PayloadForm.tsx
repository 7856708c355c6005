/*
 * Wraps the fields of any attachment form with one submit button and one place for errors, and
 * turns the draft into a payload when submitted.
 */
import type { SyntheticEvent } from "react";
import type { MessagePayload } from "../../../core/records";
import { serverNow } from "../../../state/app";
import { Pill } from "../../../ui/buttons";
import { Note } from "../../../ui/rows";
import { useAsk } from "../useAsk";
import type { AttachForm, FieldsProps } from "./form";

interface Props extends Pick<FieldsProps, "draft" | "onChange"> {
  form: AttachForm;
  disabled: boolean;
  onSend(payload: MessagePayload): void;
}

/** Around the fields of whatever is sent as a card. */
export function PayloadForm({ form, draft, onChange, disabled, onSend }: Props) {
  // The fields get this same ask, so a lookup of theirs blocks sending, and both sides share one
  // error line.
  const { ask, busy, error, setError } = useAsk(disabled);
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    if (busy || disabled) return;
    // read answers with a payload, or with a string that says what is wrong. Passing the server's
    // time lets it work out an end for live sharing: 15 minutes end at now plus 900,000 ms. A
    // successful read also clears an earlier error.
    const read = form.read(draft, serverNow());
    setError(typeof read === "string" ? read : "");
    if (typeof read !== "string") onSend(read);
  };
  return (
    <form className="attach-form" onSubmit={submit}>
      <form.Fields draft={draft} onChange={onChange} ask={ask} busy={busy} />
      <div className="attach-send">
        {error && <Note tone="error">{error}</Note>}
        <Pill type="submit" kind="main" disabled={busy || disabled}>
          {form.sendLabel?.(draft) ?? "إرسال"}
        </Pill>
      </div>
    </form>
  );
}
