/*
 * Turns typed lines of questions and answers into facts, lets the person tick some of them, and
 * offers those as text for the draft. Control runs in stages: the text is parsed on a button
 * press, the ticks pick from the parsed facts, and both the trial question and the message work on
 * the ticked ones alone. A later stage is drawn only when the one before has something to give.
 */
import { useState } from "react";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import type { ToolHost } from "../kit/contract";
import { Area, ForDraft, fitsDraftAsTyped } from "../kit/draft";
import { Alert, Hint, Made, Next, Quote, Reading, Results, Step } from "../kit/face";
import { Group } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { bringIntoSight } from "../kit/sight";
import { TextField } from "../kit/TextField";
import { answerFromFacts, type Fact, parseFacts, writeFacts } from "./facts";

type Props = Pick<ToolHost, "draft" | "onAdd">;

/** Puts questions with their answers into one message. */
export function FactsMessageTool(props: Props) {
  const [text, setText] = useState("");
  // The parsed facts together with a count of errors. A single error blocks the choice altogether,
  // even when other lines were good, so the person has to mend the text and parse it again.
  const facts = useOutcome<ReturnType<typeof parseFacts>>({ of: [text] });
  return (
    <>
      <Step>
        <Hint>
          اختَر الحقائق اللي بدك المتلقي يشوفها، حتى ١٦ حقيقة. اكتب سؤالاً وجوابه بكل سطر، بينهم |. المعاينة هون بتجاوب عن
          الأسئلة المختارة بس، وإضافتها للمحادثة بتكون كنص.
        </Hint>
        <Area label="الحقائق المقترحة" maxLength={5_000} value={text} onChange={setText} />
        <Next disabled={!text.trim()} onClick={() => facts.run(() => parseFacts(text))}>
          راجع حقائق السؤال والجواب
        </Next>
      </Step>
      <Results>
        {facts.is === "done" && (
          <Made title="اختيار حقائق المعاينة">
            {facts.value.errors > 0 ? (
              <Alert>في حقائق غير مكتملة أو أسئلة مكرّرة. عدّل الإدخال قبل ما تكمل.</Alert>
            ) : facts.value.out.length === 0 ? (
              <Reading>ما في حقائق صالحة.</Reading>
            ) : (
              <Choice facts={facts.value.out} {...props} />
            )}
          </Made>
        )}
      </Results>
    </>
  );
}

function Choice({ facts, draft, onAdd }: Props & { facts: Fact[] }) {
  // The ticked facts, found again by identity, so they must be the very objects in `facts`. Each
  // tick filters `facts` anew instead of appending, which keeps the order in which they were
  // written: ticking the third and then the first gives the first, then the third.
  const [chosen, setChosen] = useState<Fact[]>([]);
  return (
    <>
      <Group title="الحقائق المسموح عرضها">
        {facts.map((fact) => (
          <TickBox
            key={fact.question}
            checked={chosen.includes(fact)}
            onChange={(isWanted) => setChosen(facts.filter((one) => (one === fact ? isWanted : chosen.includes(one))))}
          >
            <span>
              اختَر <bdi {...noI18n(true)}>{fact.question}</bdi>
            </span>
          </TickBox>
        ))}
      </Group>
      {chosen.length > 0 && (
        <>
          <Trial facts={chosen} />
          <ForDraft
            text={writeFacts(chosen)}
            draft={draft}
            fits={fitsDraftAsTyped}
            onAdd={onAdd}
            label="أضف الحقائق المختارة للمسودة"
          />
        </>
      )}
    </>
  );
}

/**
 * A ref callback: React hands it the answer's element when that appears, and null when it goes,
 * which is passed over.
 */
function show(answer: HTMLElement | null): void {
  if (answer) bringIntoSight(answer, "start");
}

/** Answers as the other person could with the chosen facts alone. */
function Trial({ facts }: { facts: Fact[] }) {
  const [question, setQuestion] = useState("");
  // The ticked facts belong to `of` as much as the question does, because an answer depends on
  // both. An undefined value is a finished outcome too, namely that no chosen fact answers; hence
  // `is` is looked at before `value`, and an empty value gets the sentence for no answer.
  const answer = useOutcome<string | undefined>({ of: [facts, question] });
  return (
    <>
      <TextField label="جرّب سؤالاً بالمعاينة" maxLength={120} value={question} onChange={setQuestion} />
      <Pill disabled={!question.trim()} onClick={() => answer.run(() => answerFromFacts(question, facts))}>
        اسأل الحقائق المختارة
      </Pill>
      {answer.is === "done" && (
        <div ref={show}>
          <Made title="جواب المعاينة">
            {answer.value ? <Quote>{answer.value}</Quote> : <Reading>ما في جواب من الحقائق اللي اخترتها.</Reading>}
          </Made>
        </div>
      )}
    </>
  );
}
