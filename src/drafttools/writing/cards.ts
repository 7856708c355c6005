export interface StudyCard {
  question: string;
  answer: string;
}

export const MAX_NOTES = 4_000;
const MAX_CARDS = 24;
const OTHER_CHOICES = 3;

/** Not the one in a link. */
const COLON = /:(?!\/\/)/;

/** Reads "question | answer" or "term: meaning", one a line. */
export function parseStudyCards(notes: string): StudyCard[] {
  const cards = new Map<string, StudyCard>();
  if (notes.length > MAX_NOTES) return [];
  for (const line of notes.split("\n")) {
    if (cards.size === MAX_CARDS) break;
    const at = line.search(line.includes("|") ? /\|/ : COLON);
    if (at < 1) continue;
    const [question, answer] = [line.slice(0, at).trim(), line.slice(at + 1).trim()];
    const isCard = question && answer && question.length <= 140 && answer.length <= 250;
    if (isCard && !cards.has(question)) cards.set(question, { question, answer });
  }
  return [...cards.values()];
}

/** The card's answer among those of others; none while all cards have the same. */
export function quizChoices(cards: readonly StudyCard[], index: number): string[] {
  const own = cards[index]?.answer;
  const answers = new Set(cards.map(({ answer }) => answer));
  const choices = [...answers].filter((answer) => answer !== own).slice(0, OTHER_CHOICES);
  if (own === undefined || choices.length === 0) return [];
  choices.splice(index % (choices.length + 1), 0, own);
  return choices;
}
