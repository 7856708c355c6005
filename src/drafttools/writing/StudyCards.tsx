/*
 * Turns pasted notes into question and answer cards, to flip through or to be quizzed on.
 * `StudyCards` holds the notes and the parsed cards, and `Deck` shows either `Cards` or `Quiz`,
 * which both draw the question through `Card`. Place and score live inside those two, so switching
 * the mode starts them over. The deck handed down is never empty, which the modulo and the
 * division by its length rely on.
 */
import { Check, X } from "lucide-react";
import { type CSSProperties, memo, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { Pill } from "../../ui/buttons";
import { ChoiceBar } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Fact } from "../kit/asides";
import { Area } from "../kit/draft";
import { Alert, Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { bringIntoSight } from "../kit/sight";
import { MAX_NOTES, parseStudyCards, quizChoices, type StudyCard } from "./cards";
import "./writing.css";

/** Makes cards of one's notes, to turn over or to be asked. */
export const StudyCards = memo(function StudyCards() {
  const [notes, setNotes] = useState("");
  const cards = useOutcome<StudyCard[]>({ of: [notes] });
  return (
    <>
      <Step>
        <Hint>
          الصق ملخّصك: كل سؤال وجوابه بسطر وبينهم |، أو مصطلح وتعريفه وبينهم نقطتين. البطاقات ما بتخترع إجابات من برّا
          النص.
        </Hint>
        <Area label="ملاحظات المذاكرة" rows={4} maxLength={MAX_NOTES} value={notes} onChange={setNotes} />
        <Next disabled={!notes.trim()} onClick={() => cards.run(() => parseStudyCards(notes))}>
          جهّز بطاقات المراجعة
        </Next>
      </Step>
      <Results>
        {cards.is === "done" && cards.value.length === 0 && (
          <Alert>ما لقيت سؤال مع جوابه. جرّب: عاصمة سوريا | دمشق</Alert>
        )}
        {cards.is === "done" && cards.value.length > 0 && <Deck cards={cards.value} />}
      </Results>
    </>
  );
});

type Mode = "cards" | "quiz";

const MODES = [
  ["cards", "بطاقات"],
  ["quiz", "اختبار"],
] as const;

/**
 * A quiz needs two different answers somewhere in the deck. `quizChoices` finds none for the first
 * card just when all answers are the same, and then it finds none for the others either, so asking
 * about index 0 settles it for the whole deck.
 */
function Deck({ cards }: { cards: StudyCard[] }) {
  const [mode, setMode] = useState<Mode>("cards");
  return (
    <Made title="بطاقات المراجعة">
      <ChoiceBar
        label="بطاقات المراجعة"
        value={mode}
        options={MODES}
        disabled={quizChoices(cards, 0).length === 0}
        onChange={setMode}
      />
      {mode === "cards" ? <Cards cards={cards} /> : <Quiz cards={cards} />}
    </Made>
  );
}

function Cards({ cards }: { cards: StudyCard[] }) {
  const [index, setIndex] = useState(0);
  const [isOpen, setOpen] = useState(false);
  const answer = cards[index]?.answer;
  // Goes round: with 3 cards, index 2 leads to 3 % 3 = 0. The next card starts covered, or its
  // answer would show at once.
  const goOn = () => {
    setIndex((index + 1) % cards.length);
    setOpen(false);
  };
  return (
    <>
      <Card cards={cards} index={index} isAnswered={isOpen}>
        {isOpen && <p {...noI18n(true)}>{answer}</p>}
      </Card>
      <Pill onClick={() => setOpen(!isOpen)}>{isOpen ? "خبّي الجواب" : "اكشف الجواب"}</Pill>
      <Next onClick={goOn}>البطاقة التالية</Next>
    </>
  );
}

/**
 * `index` may run one past the last card, and that is the end of the quiz: no card is found there,
 * and the result is shown instead. `choice` is undefined until an answer is picked.
 */
function Quiz({ cards }: { cards: StudyCard[] }) {
  const [index, setIndex] = useState(0);
  const [choice, setChoice] = useState<string>();
  const [score, setScore] = useState(0);
  const card = cards[index];

  // A card scores once at most, since the buttons are disabled as soon as `choice` is set and no
  // step leads back to it.
  const choose = (answer: string) => {
    setChoice(answer);
    if (answer === card?.answer) setScore(score + 1);
  };
  const goOn = () => {
    setIndex(index + 1);
    setChoice(undefined);
  };
  // `choice` needs no reset here, as `goOn` cleared it on the way to the result.
  const startAgain = () => {
    setIndex(0);
    setScore(0);
  };
  if (!card)
    return (
      <>
        <Reading>{`نتيجة الاختبار: ${score} من ${cards.length}`}</Reading>
        <Next onClick={startAgain}>أعد الاختبار</Next>
      </>
    );
  return (
    <>
      <Card cards={cards} index={index} isAnswered={choice !== undefined} />
      <div className="dt-answers">
        {quizChoices(cards, index).map((answer) => {
          // Nothing is marked before a choice. After it the right answer is marked whichever was
          // picked, and the picked one is marked wrong only if it differs.
          const isRight = choice !== undefined && answer === card.answer;
          const isWrong = choice === answer && !isRight;
          return (
            <button
              key={answer}
              type="button"
              className={isRight ? "is-right" : isWrong ? "is-wrong" : undefined}
              disabled={choice !== undefined}
              onClick={() => choose(answer)}
              {...noI18n(true)}
            >
              {isRight && <Check aria-hidden="true" />}
              {isWrong && <X aria-hidden="true" />}
              {answer}
            </button>
          );
        })}
      </div>
      {choice !== undefined && (
        <>
          <Fact>
            {choice === card.answer ? "صح!" : "مو صح."} الجواب: <bdi {...noI18n(true)}>{card.answer}</bdi>
          </Fact>
          <Next onClick={goOn}>{index === cards.length - 1 ? "النتيجة" : "البطاقة التالية"}</Next>
        </>
      )}
    </>
  );
}

interface CardProps {
  cards: StudyCard[];
  index: number;
  isAnswered: boolean;
  children?: ReactNode;
}

function Card({ cards, index, isAnswered, children }: CardProps) {
  const card = useRef<HTMLDivElement>(null);
  // The first card, while unanswered, is left where it is, so opening the deck does not move the
  // page. A later card or a shown answer brings the card into view, before the browser paints.
  useLayoutEffect(() => {
    if ((index > 0 || isAnswered) && card.current) bringIntoSight(card.current, "start");
  }, [index, isAnswered]);
  // How far one has come in the deck, for the style sheet: card 3 of 4 gives 3 / 4 * 100 = 75%.
  // The cast is needed because `CSSProperties` knows no custom properties.
  const done = { "--done": `${((index + 1) / cards.length) * 100}%` } as CSSProperties;
  return (
    <div ref={card} className="dt-card" style={done}>
      <small data-tpl="">{`بطاقة ${index + 1} من ${cards.length}`}</small>
      <b dir="auto" {...noI18n(true)}>
        {cards[index]?.question}
      </b>
      {children}
    </div>
  );
}
