/**
 * Answers a question from lines of notes: the question and the left side of a line go through the
 * same normalising before they are compared.
 */
export const MAX_REFERENCE = 4_000;
const MAX_ANSWER = 450;
const ARROW = "=>";

const questionForm = (text: string) => text.trim().normalize("NFKC").replace(/[؟?]$/, "").trim().toLowerCase();

/** Looks a question up in lines like "سؤال => جواب". Two that differ are no answer. */
export function findReferenceAnswer(question: string, reference: string): string | undefined {
  const wanted = questionForm(question);
  if (!wanted || reference.length > MAX_REFERENCE) return undefined;
  const answers = reference.split(/\r?\n/).flatMap((line) => {
    // The first arrow past the line's start divides it, so "a => b => c" answers "b => c", and "=>
    // b" has no question.
    const arrow = line.indexOf(ARROW, 1);
    const answer = line.slice(arrow + ARROW.length).trim();
    const counts = arrow > 0 && questionForm(line.slice(0, arrow)) === wanted;
    return counts && answer && answer.length <= MAX_ANSWER ? [answer] : [];
  });
  return new Set(answers).size === 1 ? answers[0] : undefined;
}
