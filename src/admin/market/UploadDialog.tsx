import { type ReactNode, type SubmitEvent, useId, useState } from "react";
import { errorText } from "../../core/errors/text";
import { Pill } from "../../ui/buttons";
import { Dialog, DialogFoot } from "../../ui/Dialog";
import { ProgressBar } from "../../ui/ProgressBar";
import { Note } from "../../ui/rows";
import "../kit/desk.css";

interface UploadDialogProps {
  title: string;
  /** what sends it */
  button: string;
  /** why it can't be sent yet; nothing when it can */
  check(): string;
  send(onProgress: (part: number) => void): Promise<unknown>;
  onClose(): void;
  /** its fields; they rest while it is sent */
  children: ReactNode;
}

/** A form that sends a large file. It stays open until that has come to an end. */
export function UploadDialog({ title, button, check, send, onClose, children }: UploadDialogProps) {
  const formId = useId();
  /** while it is sent: the part that has gone */
  const [part, setPart] = useState<number>();
  const [error, setError] = useState("");
  const isSending = part !== undefined;

  async function submit(event: SubmitEvent) {
    event.preventDefault();
    if (isSending) return;
    const missing = check();
    setError(missing);
    if (missing) return;
    setPart(0);
    try {
      await send(setPart);
    } catch (reason) {
      setError(errorText(reason, "فشل الرفع."));
      setPart(undefined);
    }
  }

  return (
    <Dialog title={title} className="zv-desk" onClose={isSending ? () => {} : onClose}>
      <form id={formId} noValidate onSubmit={submit}>
        <fieldset className="zv-app-form" disabled={isSending}>
          {children}
        </fieldset>
      </form>
      <DialogFoot>
        {error && <Note tone="error">{error}</Note>}
        {isSending && <ProgressBar label="تقدم الرفع" percent={part * 100} />}
        <Pill kind="main" type="submit" form={formId} disabled={isSending}>
          {isSending ? "جارٍ الرفع…" : button}
        </Pill>
      </DialogFoot>
    </Dialog>
  );
}
