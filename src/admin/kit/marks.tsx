import { Fragment, type ReactNode } from "react";
import "./marks.css";

/** `rest`: nothing to tell */
export type LiveState = "on" | "warn" | "off" | "rest";

/** Whether somebody is there, or something runs. The words beside it say the same. */
export function LiveMark({ state }: { state: LiveState }) {
  return <span className={`zv-desk-live is-${state}`} aria-hidden="true" />;
}

export type FlagTone = "good" | "warn" | "bad" | "due" | "na";

/** A state that lasts, at the end of a row. `due`: it waits for somebody; `na`: there is none. */
export function Flag({ tone, children }: { tone: FlagTone; children: ReactNode }) {
  return (
    <span className={`zv-flag is-${tone}`} data-tpl="">
      {children}
    </span>
  );
}

interface SaidProps {
  icon: ReactNode;
  tone?: "good" | "warn";
  children: ReactNode;
}

/** A state, a promise or a warning in one line, its sign in front. */
export function Said({ icon, tone, children }: SaidProps) {
  return (
    <p className={tone ? `zv-said is-${tone}` : "zv-said"}>
      {icon}
      <span data-tpl="">{children}</span>
    </p>
  );
}

/** What is known of something, in one line. Each is translated by itself; a person's own words come as an element. */
export function Facts({ of }: { of: readonly ReactNode[] }) {
  return of.filter(Boolean).map((fact, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a fact is its place
    <Fragment key={index}>
      {index > 0 && " · "}
      {typeof fact === "string" ? <span data-tpl="">{fact}</span> : fact}
    </Fragment>
  ));
}
