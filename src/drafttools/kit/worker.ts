/*
 * Calls the function that a message names in a folder's long rules and posts its result, or an
 * error's message, back under the same id.
 */
import type { Answer, Question } from "./longWork";

type Rules = Record<string, (...given: unknown[]) => unknown>;

const all = import.meta.glob<Rules>("../*/longRules.ts", { eager: true });

addEventListener("message", async ({ data: { id, folder, name, given } }: MessageEvent<Question>) => {
  const answer = (said: Omit<Answer, "id">) => postMessage({ id, ...said });
  try {
    answer({ result: await all[`../${folder}/longRules.ts`]?.[name]?.(...given) });
  } catch (error) {
    answer({ error: error instanceof Error ? error.message : "failed" });
  }
});
