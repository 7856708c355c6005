import { errorText } from "./errors/text";
import { createStore, keepIfSame, type Readable } from "./store";

export interface Answered<Answer> {
  answer: Answer | undefined;
  /** why the last one failed, in the person's language */
  error: string;
}

export interface Question<Answer> extends Readable<Answered<Answer>> {
  /** Asks, and comes back when that is settled. It never rejects: a failure stands in `error`. */
  load(): Promise<void>;
  /** Shows one's own deed at once. What was asked for before knows nothing of it, and is asked for again. */
  change(next: (answer: Answer) => Answer): void;
  forget(): void;
}

export interface QuestionOptions<Answer> {
  /** what to say of a failure that has no words of its own */
  failure?: string | undefined;
  /** Keeps what an answer repeats. By default that is all or nothing; long lists take `keepEach`. */
  keep?: ((held: Answer, next: Answer) => Answer) | undefined;
  /** Changes with the account: nothing is taken for one that has left. */
  whose?: (() => unknown) | undefined;
}

/** One question that is asked again and again. The latest answer counts, and an equal one redraws nothing. */
export function createQuestion<Answer>(
  ask: () => Promise<Answer>,
  { failure, keep = keepIfSame, whose = () => "" }: QuestionOptions<Answer> = {},
): Question<Answer> {
  const nothing: Answered<Answer> = { answer: undefined, error: "" };
  const view = createStore(nothing);
  let asked = 0;
  /** the latest whose answer was taken */
  let taken = 0;
  /** up to which they know nothing of what was done here */
  let outdated = 0;
  /** up to which nobody wants to know any more */
  let forgotten = 0;

  async function load(): Promise<void> {
    const number = ++asked;
    const owner = whose();
    const isWanted = () => number > forgotten && number > taken && whose() === owner;
    try {
      const next = await ask();
      if (!isWanted()) return;
      if (number > outdated) {
        taken = number;
        return take(next);
      }
    } catch (reason) {
      // A later one may still succeed.
      if (isWanted() && number === asked) view.set(({ answer }) => ({ answer, error: errorText(reason, failure) }));
      return;
    }
    if (number === asked) await load();
  }

  const take = (next: Answer) =>
    view.set((now) => {
      const answer = now.answer === undefined ? next : keep(now.answer, next);
      return Object.is(answer, now.answer) && !now.error ? now : { answer, error: "" };
    });

  return {
    ...view,
    load,
    change(next) {
      outdated = asked;
      view.set((now) => (now.answer === undefined ? now : { ...now, answer: next(now.answer) }));
    },
    forget() {
      forgotten = asked;
      view.set(nothing);
    },
  };
}
