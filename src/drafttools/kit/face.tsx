import { Check, CircleAlert } from "lucide-react";
import { type ComponentProps, type ReactNode, type Ref, useLayoutEffect, useRef } from "react";
import { Pill } from "../../ui/buttons";
import { noI18n } from "../../ui/noI18n";
import { bringIntoSight } from "./sight";
import "../../ui/fields.css";
import "./face.css";

// What every tool is drawn with. Its face has one order: what it does, fields, the next touch, the result.
//
//   <Step>
//     <Hint>…</Hint>
//     <Field … />
//     <Next onClick={…}>احسب الحصص</Next>
//   </Step>
//   <Results>{outcome.is === "done" && <Reading>…</Reading>}</Results>

interface StepProps {
  title?: string;
  children: ReactNode;
}

/** Fields and the one button that takes them further. The button rests while `Results` after it hold something. */
export function Step({ title, children }: StepProps) {
  return (
    <section className="dt-step">
      {title && <h3>{title}</h3>}
      {children}
    </section>
  );
}

export function Hint({ children }: { children: ReactNode }) {
  return (
    <p className="dt-note" data-tpl="">
      {children}
    </p>
  );
}

/** Two short fields beside each other. */
export const Pair = ({ children }: { children: ReactNode }) => <div className="dt-pair">{children}</div>;

interface NextProps extends ComponentProps<typeof Pill> {
  /** stays in its place: below a picture on which a finger works */
  still?: boolean;
}

/** The next touch, docked to the drawer's lower edge once it can be pressed. */
export function Next({ still, ...button }: NextProps) {
  return (
    <div className={still ? "dt-next is-still" : "dt-next"}>
      <Pill kind="main" {...button} />
    </div>
  );
}

/** The place of what comes out, read aloud and brought into sight when it comes. It stands there from the start. */
export function Results({ children }: { children?: ReactNode }) {
  const place = useRef<HTMLDivElement>(null);
  const held = useRef<Element[]>(undefined);
  useLayoutEffect(() => {
    const results = place.current;
    if (!results) return;
    const shown = [...results.children];
    const isNew = shown.some((one) => held.current?.includes(one) === false);
    held.current = shown;
    // A player takes its place only once it has its sound.
    if (isNew) requestAnimationFrame(() => bringIntoSight(results, "nearest"));
  });
  return (
    <div ref={place} className="dt-results" aria-live="polite">
      {children}
    </div>
  );
}

/** One result, with a name of its own where it needs one. */
export function Made({ title, children }: StepProps) {
  return (
    <section className="dt-made" aria-label={title}>
      {title && <h3>{title}</h3>}
      {children}
    </section>
  );
}

/** What only informs. */
export function Reading({ children }: { children: ReactNode }) {
  return (
    <div className="dt-read" data-tpl="">
      {children}
    </div>
  );
}

function show(line: HTMLElement | null): void {
  if (line) bringIntoSight(line, "nearest");
}

/** What was done. */
export function Said({ children }: { children: ReactNode }) {
  return (
    <p ref={show} className="dt-said" role="status">
      <Check aria-hidden="true" />
      <span data-tpl="">{children}</span>
    </p>
  );
}

/** What has come of a touch. */
export interface Answer {
  is: "said" | "failed";
  text: string;
}

export const Told = ({ is, text }: Answer) => (is === "said" ? <Said>{text}</Said> : <Alert>{text}</Alert>);

interface AlertProps {
  /** `comeIntoSight`, where it comes far from what was touched */
  ref?: Ref<HTMLParagraphElement>;
  children: ReactNode;
}

/** What went wrong. */
export function Alert({ ref, children }: AlertProps) {
  return (
    <p ref={ref} className="dt-alert" role="alert">
      <CircleAlert aria-hidden="true" />
      <span data-tpl="">{children}</span>
    </p>
  );
}

export function Warning({ ref, children }: AlertProps) {
  return (
    <p ref={ref} className="dt-warn" data-tpl="">
      {children}
    </p>
  );
}

/** Work of unknown length. */
export function Busy({ children }: { children: ReactNode }) {
  return (
    <p className="dt-busy" role="status">
      {children}
    </p>
  );
}

/** Somebody's own words. */
export function Quote({ children }: { children: string }) {
  return (
    <blockquote className="dt-quote" {...noI18n(true)}>
      <p dir="auto">{children}</p>
    </blockquote>
  );
}
