/*
 * Reads typed lines of "question | answer" into facts, finds an answer by its question and writes
 * the facts out as text. Parsing and lookup compare by the same questionKey, so spacing and
 * closing marks make no difference to either.
 */
import { cleanField, matchKey, readRecords } from "./fields";

export interface Fact {
  question: string;
  answer: string;
}

const MAX_FACTS = 16;

const questionKey = (text: string) =>
  matchKey(text)
    .replace(/[؟?!.,،]+$/, "")
    .trim();

/** Questions with their answers, one a line, and how many lines are none. */
export function parseFacts(text: string): { out: Fact[]; errors: number } {
  const facts = new Map<string, Fact>();
  let errors = 0;
  for (const [first = "", second = "", ...more] of readRecords(text, MAX_FACTS)) {
    const key = questionKey(first);
    const question = cleanField(first, 120);
    const answer = cleanField(second, 300);
    // The first answer to a question stays: a repeated question counts as an error, as does a
    // third field or a missing answer.
    if (key && question && answer && more.length === 0 && !facts.has(key)) facts.set(key, { question, answer });
    else errors++;
  }
  return { out: [...facts.values()], errors };
}

export function answerFromFacts(question: string, facts: readonly Fact[]): string | undefined {
  const key = questionKey(question);
  // A question of nothing but marks has an empty key and gets no answer.
  return key ? facts.find((fact) => questionKey(fact.question) === key)?.answer : undefined;
}

export const writeFacts = (facts: readonly Fact[]): string =>
  facts.map(({ question, answer }) => `س: ${question}\nج: ${answer}`).join("\n");
