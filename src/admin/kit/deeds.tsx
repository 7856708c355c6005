import { type ReactNode, useRef, useState } from "react";
import { sessionGeneration } from "../../core/app";
import { ApiError, isNetworkFailure } from "../../core/server/answer";
import type { Notify } from "../../state/actions";
import { type Question, useConfirm } from "../../ui/Dialog";
import { notifyFailure } from "./texts";
import "./desk.css";

export interface DeedQuestion extends Omit<Question, "className"> {
  /** It reaches everybody: the question wears the tape. */
  forAll?: boolean;
}

/** What somebody on the staff does with one press. */
export interface Deed<Answer> {
  /** what it is about, for `isBusy` */
  mark?: string;
  /** Asked first. Refused, nothing happens. */
  question?: DeedQuestion | undefined;
  run(): Promise<Answer>;
  /** what is said once it is done */
  success?: string | ((answer: Answer) => string);
  /** what to say of a failure that has no words of its own */
  failure: string;
  /** What follows from the success alone: the form is emptied, the dialog closes. */
  done?(answer: Answer): void;
  /** What follows when somebody else was faster: the dialog closes, as there is nothing left to decide. */
  late?(): void;
  /** It has several steps: after a failure, too, the page shows what is true now. */
  inSteps?: boolean;
}

interface Options {
  notify: Notify;
  /** loads what the deeds change */
  onChanged?: (() => Promise<unknown>) | undefined;
  /** Deeds with another mark run beside each other; else one runs at a time. */
  apart?: boolean;
}

export interface Deeds {
  busy: boolean;
  isBusy(mark: string): boolean;
  /** True when it was done. A second press while it runs does nothing. */
  perform<Answer>(deed: Deed<Answer>): Promise<boolean>;
  ask(question: DeedQuestion): Promise<boolean>;
  /** the open question; drawn first among a section's children */
  dialog: ReactNode;
}

/**
 * Whether the page may show what is true no more: the deed may have been done, as its answer was lost, or somebody else
 * was faster. Nobody shall try it again on the strength of that.
 */
const isBehind = (error: unknown) =>
  isNetworkFailure(error) || (error instanceof ApiError && (error.status === 404 || error.status === 409));

/** The deeds of one section: nothing goes out twice, and what was done stands, even when the page can't be loaded anew. */
export function useDeeds({ notify, onChanged, apart = false }: Options): Deeds {
  const confirm = useConfirm();
  const [running, setRunning] = useState<readonly string[]>([]);
  const marks = useRef(new Set<string>());

  const ask = ({ forAll, ...question }: DeedQuestion) =>
    confirm.ask({ ...question, className: forAll ? "zv-desk is-for-all" : "zv-desk" });

  const perform: Deeds["perform"] = async ({ mark = "", question, run, success, failure, done, late, inSteps }) => {
    const mayRun = () => (apart ? !marks.current.has(mark) : marks.current.size === 0);
    if (!mayRun() || (question && !(await ask(question))) || !mayRun()) return false;
    marks.current.add(mark);
    setRunning([...marks.current]);
    const whose = sessionGeneration();
    const isCurrent = () => sessionGeneration() === whose;
    try {
      const answer = await run();
      if (!isCurrent()) return false;
      const told = typeof success === "function" ? success(answer) : (success ?? "");
      done?.(answer);
      if (told) notify(told, "good");
      await onChanged?.().catch(() => {
        if (isCurrent()) notify(told ? `${told} تعذر تحديث الصفحة.` : "تم، لكن تعذر تحديث الصفحة.", "good");
      });
      return true;
    } catch (error) {
      if (!isCurrent()) return false;
      notifyFailure(notify, error, failure);
      if (error instanceof ApiError && error.status === 409) late?.();
      // Whoever reads this knows already that something went wrong.
      if (inSteps || isBehind(error)) await onChanged?.().catch(() => {});
      return false;
    } finally {
      marks.current.delete(mark);
      setRunning([...marks.current]);
    }
  };

  return {
    busy: running.length > 0,
    isBusy: (mark) => running.includes(mark),
    perform,
    ask,
    dialog: confirm.dialog,
  };
}
