/*
 * Lets the user load the visible messages, choose one and tick off the questions found in it. The
 * loaded list is a snapshot, so each message is checked against what is visible now, both when
 * rendering and when a button is pressed. The ticks live in Checklist and go no further.
 */
import { ArrowUp } from "lucide-react";
import { memo, useState } from "react";
import { Select, TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Aside, Fact } from "../kit/asides";
import type { ToolHost, VisibleMessage } from "../kit/contract";
import { cut } from "../kit/cut";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { useOutcome } from "../kit/outcome";
import { isStillVisible } from "../kit/visible";
import { extractQuestions } from "./questions";

/**
 * The latest messages are kept: of 40 visible ones, the first 8 are left out.
 */
const OFFERED = 32;
/**
 * Shortens the label in the list only; the questions are taken from the full text.
 */
const SHOWN_LENGTH = 110;

type Props = Partial<Pick<ToolHost, "readVisible" | "isCurrent" | "jump">>;

/** Lists the questions of a message, to be ticked off. */
export const QuestionReviewTool = memo(function QuestionReviewTool(props: Props) {
  const { readVisible, jump } = props;
  const [messages, setMessages] = useState<VisibleMessage[]>();
  const [chosenId, setChosenId] = useState("");
  const questions = useOutcome<string[]>({ of: [messages, chosenId] });
  // Takes `props` whole, so the check uses the functions handed in with the current render.
  const isHere = (message: VisibleMessage) => isStillVisible(props, message);
  // Undefined means that nothing was loaded yet, an empty array that no loaded message is still
  // visible. The page keeps the two apart: only the second shows the words for no text.
  const offered = messages?.filter(isHere);
  // Looked up among the messages still visible. If the chosen one goes away, this becomes
  // undefined and its buttons and result vanish, though `chosenId` stays set.
  const chosen = offered?.find(({ id }) => id === chosenId);

  const load = () => {
    // Without `readVisible` this would store undefined, the state before loading; the button is
    // disabled in that case.
    setMessages(readVisible?.().slice(-OFFERED));
    setChosenId("");
  };
  // A message can change between a render and a press, so the handlers ask again. Extraction then
  // gives an empty list, whose words cover both no question and a changed message; the jump simply
  // doesn't happen.
  return (
    <>
      <Step>
        <Hint>اختَر رسالة ظاهرة وحدد الأسئلة اللي راجعتها هون. ما بيتغيّر عداد غير المقروء بالمحادثة.</Hint>
        <Next kind={offered ? "quiet" : "main"} still={offered !== undefined} disabled={!readVisible} onClick={load}>
          اعرض الرسائل الظاهرة للاختيار
        </Next>
        {offered && offered.length > 0 && (
          <Select label="رسالة للمراجعة" value={chosen?.id ?? ""} onChange={({ target }) => setChosenId(target.value)}>
            <option value="">اختَر رسالة</option>
            {offered.map(({ id, text }) => (
              <option key={id} value={id} {...noI18n(true)}>
                {cut(text, SHOWN_LENGTH)}
              </option>
            ))}
          </Select>
        )}
        {chosen && (
          <>
            <Next onClick={() => questions.run(() => (isHere(chosen) ? extractQuestions(chosen.text) : []))}>
              استخرج الأسئلة المحددة
            </Next>
            {jump && (
              <Aside icon={<ArrowUp aria-hidden="true" />} onClick={() => isHere(chosen) && jump(chosen.id)}>
                ارجع للرسالة الأصلية
              </Aside>
            )}
          </>
        )}
      </Step>
      <Results>
        {offered?.length === 0 && <Reading>ما في نص ظاهر متاح.</Reading>}
        {chosen && questions.is === "done" && (
          <Made title="الأسئلة القابلة للمراجعة">
            {questions.value.length > 0 ? (
              <Checklist questions={questions.value} />
            ) : (
              <Reading>ما في سؤال صريح أو تغيّرت الرسالة.</Reading>
            )}
          </Made>
        )}
      </Results>
    </>
  );
});

/**
 * Counts and shows which questions were dealt with. With three questions and one ticked, the line
 * reads 1 of 3.
 */
function Checklist({ questions }: { questions: string[] }) {
  // Ticks are kept by the question's own words, which are also the React key, so the questions
  // have to differ from one another.
  const [ticked, setTicked] = useState<string[]>([]);
  return (
    <>
      <Fact>{`راجعت ${ticked.length} من ${questions.length}`}</Fact>
      {questions.map((question) => (
        <TickBox
          key={question}
          checked={ticked.includes(question)}
          onChange={(isDone) => setTicked(isDone ? [...ticked, question] : ticked.filter((one) => one !== question))}
        >
          <bdi {...noI18n(true)}>{question}</bdi>
        </TickBox>
      ))}
    </>
  );
}
