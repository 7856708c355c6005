/*
 * Pulls the questions out of a message line by line, without its links, bullets and repeats.
 */
import { withoutLinks } from "../kit/links";

const MOST_QUESTIONS = 8;
const SHORTEST = 4;
/**
 * Of a question with more than 200 characters before its mark, only the last 200 are kept.
 */
const QUESTION = /[^؟?!]{3,200}[؟?]/gu;

/** The questions that a message asks. */
export function extractQuestions(text: string): string[] {
  const questions = withoutLinks(text)
    .split(/\r?\n/)
    .flatMap((line) => line.match(QUESTION) ?? [])
    .map((question) =>
      question
        .replace(/^\s*[-•]\s*/, "")
        .replace(/\s+/g, " ")
        .trim(),
    )
    .filter(({ length }) => length >= SHORTEST);
  return [...new Set(questions)].slice(0, MOST_QUESTIONS);
}
