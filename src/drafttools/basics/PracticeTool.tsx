/*
 * Runs a short rehearsal in which each answer gets a scripted reply and a tip. PracticeTool holds
 * the choice of scenario, while Talk holds the turns and what is being typed. An answer goes
 * through `practiceTurn` together with the turns so far, and the result is appended to them.
 * Nothing here touches the draft or the chat.
 */
import { RotateCcw } from "lucide-react";
import { useLayoutEffect, useRef, useState } from "react";
import { ChoiceBar, TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Aside } from "../kit/asides";
import { Area } from "../kit/draft";
import { Hint, Next, Reading } from "../kit/face";
import { bringIntoSight } from "../kit/sight";
import {
  LONGEST_ANSWER,
  MAX_TURNS,
  PRACTICE_SCENARIOS,
  type PracticeTurn,
  practiceTurn,
  type ScenarioId,
  SHORTEST_ANSWER,
} from "./practice";
import "../kit/talk.css";
import "./basics.css";

/** Rehearses a hard conversation with somebody who doesn't exist. */
export function PracticeTool() {
  const [scenario, setScenario] = useState<ScenarioId>("apology");
  // Part of Talk's key: going from "apology 0" to "apology 1" makes React mount a new Talk, which
  // empties turns, answer and tip at once. Choosing another scenario does the same.
  const [round, setRound] = useState(0);
  return (
    <>
      <Hint>تدريب مع شخصية افتراضية على هالجهاز. ما بيقرأ رسائل المحادثة، وما بينحفظ أو بينبعت شي.</Hint>
      <ChoiceBar
        label="تدريب محادثة"
        value={scenario}
        options={PRACTICE_SCENARIOS.map(({ id, title }) => [id, title] as const)}
        onChange={setScenario}
      />
      <Talk key={`${scenario} ${round}`} scenario={scenario} onRestart={() => setRound(round + 1)} />
    </>
  );
}

function Talk({ scenario, onRestart }: { scenario: ScenarioId; onRestart(): void }) {
  const [turns, setTurns] = useState<PracticeTurn[]>([]);
  const [answer, setAnswer] = useState("");
  // True from an accepted answer until the next typing. After the last turn the field is gone, so
  // the note stays.
  const [hasJustAnswered, setJustAnswered] = useState(false);
  const [showsTip, setShowsTip] = useState(false);
  const talk = useRef<HTMLDivElement>(null);
  const latest = turns.at(-1);
  // Runs once the new turn is in the DOM but before the browser paints. Every turn is a new
  // object, so a repeated reply still triggers it; before the first turn `latest` is undefined and
  // nothing scrolls.
  useLayoutEffect(() => {
    // Relies on the turns being the last children of this container.
    const said = latest && talk.current?.lastElementChild;
    if (said) bringIntoSight(said, "start");
  }, [latest]);

  const goOn = () => {
    const turn = practiceTurn(scenario, answer, turns);
    // A refused answer stays in the field.
    if (!turn) return;
    setTurns([...turns, turn]);
    setAnswer("");
    setJustAnswered(true);
  };
  return (
    <>
      <div ref={talk} className="dt-talk" aria-live="polite">
        <p>
          <b>الشخصية الافتراضية:</b>
          {PRACTICE_SCENARIOS.find(({ id }) => id === scenario)?.opening}
        </p>
        {turns.map((turn, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a turn is its place
          <div key={index}>
            <p className="is-me">
              <b>أنت:</b>
              <span dir="auto" {...noI18n(true)}>
                {turn.answer}
              </span>
            </p>
            <p>
              <b>الشخصية الافتراضية:</b>
              {turn.reply}
            </p>
          </div>
        ))}
      </div>
      {turns.length < MAX_TURNS && (
        <section className="dt-step">
          <Area
            label="ردّك بالتدريب"
            maxLength={LONGEST_ANSWER}
            value={answer}
            onChange={(text) => {
              setAnswer(text);
              setJustAnswered(false);
            }}
          />
          <Next disabled={answer.trim().length < SHORTEST_ANSWER} onClick={goOn}>
            تابع التدريب
          </Next>
        </section>
      )}
      {hasJustAnswered && <Hint>هاد الرد ضمن التدريب بس، مو رسالة بالمحادثة.</Hint>}
      {latest && (
        <>
          <TickBox checked={showsTip} onChange={setShowsTip}>
            اعرض اقتراح للتطوير
          </TickBox>
          {showsTip && <Reading>{latest.tip}</Reading>}
          <Aside icon={<RotateCcw aria-hidden="true" />} onClick={onRestart}>
            ابدأ من جديد
          </Aside>
        </>
      )}
    </>
  );
}
