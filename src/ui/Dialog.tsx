import { X } from "lucide-react";
import { type ReactNode, useEffect, useId, useRef, useState } from "react";
import { Pill } from "./buttons";
import { Actions } from "./fields";
import { Layer } from "./layers";
import { noI18n } from "./noI18n";
import { Note, SubHeading } from "./rows";
import "./Dialog.css";

interface DialogProps {
  title: ReactNode;
  /** asks the owner to stop drawing the dialog */
  onClose(): void;
  children?: ReactNode;
  className?: string | undefined;
  /** the title is a person's own words */
  titleRaw?: boolean;
  /** asked for by something that can't be seen: it opens above whatever is open */
  fromAfar?: boolean;
}

/** A question or a form above whatever called it. */
export function Dialog({ title, onClose, children, className = "", titleRaw = false, fromAfar }: DialogProps) {
  const headingId = useId();
  const pressBeganOutside = useRef(false);
  return (
    <Layer level="dialog" scope="dialog" modal fromAfar={fromAfar} onBack={onClose}>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the button and the keys */}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the layer hears the keys */}
      <div
        className={`v2-dialog-backdrop ${className}`.trim()}
        onPointerDown={(event) => {
          pressBeganOutside.current = event.target === event.currentTarget;
        }}
        // Closing on the press itself would let the tap's click fall through to the page below.
        onClick={() => {
          if (pressBeganOutside.current) onClose();
        }}
      >
        <div className="v2-dialog" role="dialog" aria-modal="true" aria-labelledby={headingId}>
          <header className="v2-dialog-head">
            <h2 id={headingId} data-tpl="" {...noI18n(titleRaw)}>
              {title}
            </h2>
            <button type="button" className="v2-icon-button" aria-label="إغلاق النافذة" onClick={() => onClose()}>
              <X />
            </button>
          </header>
          {children}
        </div>
      </div>
    </Layer>
  );
}

/** The one thing that a long dialog is for stays in sight, also above the keyboard. It comes last. */
export function DialogFoot({ children }: { children: ReactNode }) {
  return <div className="v2-dialog-foot">{children}</div>;
}

/** Whom or what it is about, in people's own words. */
export const DialogAbout = ({ name }: { name: string }) => (
  <SubHeading>
    <bdi {...noI18n(true)}>{name}</bdi>
  </SubHeading>
);

export interface Question {
  title: string;
  /** whom or what it is about */
  about?: string;
  /** each line is a paragraph */
  text?: string;
  ok: string;
  cancel?: string;
  /** accepting destroys something */
  danger?: boolean;
  className?: string;
}

interface Confirm {
  /** Shows the question; resolves to true when it is accepted, to false in every other case. */
  ask(question: Question): Promise<boolean>;
  /** The caller draws this somewhere in its own output. */
  dialog: ReactNode;
}

export function useConfirm(): Confirm {
  const [question, setQuestion] = useState<Question | null>(null);
  const pending = useRef<((accepted: boolean) => void) | null>(null);

  const answer = (accepted: boolean) => {
    const resolve = pending.current;
    pending.current = null;
    setQuestion(null);
    resolve?.(accepted);
  };
  useEffect(
    () => () => {
      pending.current?.(false);
      pending.current = null;
    },
    [],
  );

  const ask = (next: Question) => {
    answer(false);
    setQuestion(next);
    return new Promise<boolean>((resolve) => {
      pending.current = resolve;
    });
  };

  const dialog = question && (
    <Dialog title={question.title} className={question.className} onClose={() => answer(false)}>
      {question.about && <DialogAbout name={question.about} />}
      {question.text?.split("\n").map((line) => (
        <Note key={line}>{line}</Note>
      ))}
      <Actions>
        <Pill kind={question.danger ? "danger" : "main"} onClick={() => answer(true)}>
          {question.ok}
        </Pill>
        <Pill onClick={() => answer(false)}>{question.cancel ?? "إلغاء"}</Pill>
      </Actions>
    </Dialog>
  );
  return { ask, dialog };
}
