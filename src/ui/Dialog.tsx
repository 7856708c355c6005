import { X } from "lucide-react";
import { type KeyboardEvent, type ReactNode, useEffect, useEffectEvent, useId, useRef, useState } from "react";
import { createPortal } from "react-dom";
import { listen } from "../core/events";
import { Pill } from "./buttons";
import { Actions } from "./fields";
import { noI18n } from "./noI18n";
import { Note } from "./rows";
import "./Dialog.css";

interface DialogProps {
  title: ReactNode;
  /** asks the owner to stop drawing the dialog */
  onClose(): void;
  children?: ReactNode;
  className?: string;
  /** the title is a person's own words */
  titleRaw?: boolean;
}

export function Dialog({ title, onClose, children, className = "", titleRaw = false }: DialogProps) {
  const headingId = useId();
  const panel = useRef<HTMLDivElement>(null);
  const pressBeganOutside = useRef(false);
  const [focusedBefore] = useState(() => document.activeElement);
  const closeLatest = useEffectEvent(() => onClose());

  useEffect(() => {
    // A field that asked for the focus itself keeps it.
    if (!panel.current?.contains(document.activeElement))
      panel.current?.querySelector<HTMLElement>("input, textarea, button")?.focus({ preventScroll: true });
    return () => {
      if (focusedBefore instanceof HTMLElement && focusedBefore.isConnected)
        focusedBefore.focus({ preventScroll: true });
    };
  }, [focusedBefore]);

  useEffect(
    () =>
      listen("back", (_, event) => {
        event.preventDefault();
        closeLatest();
      }),
    [],
  );

  const onKeyDown = (event: KeyboardEvent) => {
    if (event.key === "Escape") {
      event.preventDefault();
      event.stopPropagation();
      onClose();
    } else if (event.key === "Tab") {
      event.stopPropagation();
      if (panel.current && keepFocusInside(panel.current, event.shiftKey)) event.preventDefault();
    }
  };

  return createPortal(
    // biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the button and the keys
    // biome-ignore lint/a11y/useKeyWithClickEvents: the panel hears the keys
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
      <div
        ref={panel}
        className="v2-dialog"
        role="dialog"
        aria-modal="true"
        aria-labelledby={headingId}
        onKeyDown={onKeyDown}
      >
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
    </div>,
    document.body,
  );
}

const FOCUSABLE = "button:enabled, input:enabled, textarea:enabled, select:enabled, a[href]";

/** Moves the focus round the end of the panel; false where the browser's own move stays inside. */
export function keepFocusInside(panel: HTMLElement, backwards: boolean): boolean {
  const inside = [...panel.querySelectorAll<HTMLElement>(FOCUSABLE)].filter(isShown);
  const last = backwards ? inside[0] : inside.at(-1);
  if (!last || document.activeElement !== last) return false;
  (backwards ? inside.at(-1) : inside[0])?.focus();
  return true;
}

function isShown(element: HTMLElement): boolean {
  return element.getClientRects().length > 0 && getComputedStyle(element).visibility !== "hidden";
}

interface Question {
  title: string;
  text?: string;
  ok: string;
  cancel?: string;
  /** accepting destroys something */
  danger?: boolean;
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
    <Dialog title={question.title} onClose={() => answer(false)}>
      {question.text && <Note>{question.text}</Note>}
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
