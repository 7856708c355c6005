import type { ReactNode } from "react";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { Actions } from "../../ui/fields";
import { Note } from "../../ui/rows";
import "./SendWarning.css";

interface Props {
  title: string;
  text: string;
  /** what was noticed */
  children?: ReactNode;
  back: string;
  send: string;
  onBack(): void;
  onSend(): void;
}

/** Stands between the send button and the message. The safe way, back to the text, is the main one. */
export function SendWarning({ title, text, children, back, send, onBack, onSend }: Props) {
  return (
    <Dialog title={title} className="is-warning" onClose={onBack}>
      <Note>{text}</Note>
      {children}
      <Actions>
        <Pill kind="main" onClick={onBack}>
          {back}
        </Pill>
        <Pill className="v2-btn" onClick={onSend}>
          {send}
        </Pill>
      </Actions>
    </Dialog>
  );
}
