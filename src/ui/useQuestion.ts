import { useEffect, useMemo, useRef } from "react";
import { device, sessionGeneration } from "../core/app";
import { everyVisible } from "../core/everyVisible";
import { type Answered, createQuestion, type Question, type QuestionOptions } from "../core/question";
import { useStore } from "../core/store";
import { useNetworkBack } from "./useLoading";

interface Options<Answer> extends Omit<QuestionOptions<Answer>, "whose"> {
  /** Another id or another search is another question: what was asked before counts no more. */
  about?: string | undefined;
  /** asks again after so many ms, while the page is visible */
  every?: number | undefined;
}

/** What a screen asks the server: when it opens, when the network is back after a failure, and whenever it likes. */
export function useQuestion<Answer>(
  ask: () => Promise<Answer>,
  { about = "", every, failure, keep }: Options<Answer> = {},
): Answered<Answer> & Omit<Question<Answer>, "get" | "subscribe"> {
  const latest = useRef({ ask, keep });
  useEffect(() => {
    latest.current = { ask, keep };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another subject is another question
  const question = useMemo(
    () =>
      createQuestion<Answer>(() => latest.current.ask(), {
        failure,
        whose: sessionGeneration,
        ...(keep && { keep: (held, next) => latest.current.keep?.(held, next) ?? next }),
      }),
    [about],
  );
  const { answer, error } = useStore(question);
  const { load, change, forget } = question;
  useEffect(() => void load(), [load]);
  useEffect(() => (every ? everyVisible(device, () => void load(), every) : undefined), [load, every]);
  useNetworkBack(load, error !== "");
  return { answer, error, load, change, forget };
}
