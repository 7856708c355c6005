/*
 * Runs a poll between two options on one device, with nothing but running counts kept in component
 * state. Setup hands over the options, which swaps in the poll; clearing sets them back to
 * undefined, which unmounts the poll and drops its counts. Within the poll each vote or reading
 * ends a turn, and a new turn gives the next person a fresh ballot. Once a reading yields a
 * summary, the ballot is gone and clearing is all that is left.
 */
import { Eraser } from "lucide-react";
import { useId, useState } from "react";
import { Pill } from "../../ui/buttons";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Aside } from "../kit/asides";
import { Hint, Made, Next, Reading, Results, Step } from "../kit/face";
import { Group } from "../kit/group";
import { TextField } from "../kit/TextField";
import { areOptions, MAX_VOTES, type PollSummary, readPoll } from "./poll";
import "./practical.css";

/** A vote on one phone that goes from hand to hand. */
export function LocalPollTool() {
  // Undefined means that no poll is open, and it alone decides between setup and poll.
  const [options, setOptions] = useState<string[]>();
  return (
    <>
      <Hint>
        تجربة اقتراع محلية على نفس الجهاز. ما بتتحقّق من هويّات المشاركين وما بتعرض أصوات أفراد أو أعداد كل خيار. النتيجة
        بتنحجب إذا عدد الأصوات صغير أو ممكن ينكشف تفضيل شخص.
      </Hint>
      {options ? <Poll options={options} onClear={() => setOptions(undefined)} /> : <Setup onOpen={setOptions} />}
    </>
  );
}

function Setup({ onOpen }: { onOpen(options: string[]): void }) {
  const [first, setFirst] = useState("");
  const [second, setSecond] = useState("");
  // The trimmed pair is both what `areOptions` judges and what is handed on, so the poll gets
  // exactly what was checked.
  const options = [first.trim(), second.trim()];
  return (
    <Step>
      <TextField label="الخيار الأول" maxLength={80} value={first} onChange={setFirst} />
      <TextField label="الخيار الثاني" maxLength={80} value={second} onChange={setSecond} />
      <Next disabled={!areOptions(options)} onClick={() => onOpen(options)}>
        افتح الاقتراع المحلي
      </Next>
    </Step>
  );
}

function Poll({ options, onClear }: { options: string[]; onClear(): void }) {
  // One count for each option, at the same index. Who voted for what is not stored, so a vote
  // can't be taken back singly.
  const [counts, setCounts] = useState(options.map(() => 0));
  // What the last reading returned as `withheldAt`, handed to `readPoll` at the next one. It
  // outlives the votes in between: `count` clears the summary but leaves this alone.
  const [withheldAt, setWithheldAt] = useState<number>();
  const [summary, setSummary] = useState<PollSummary>();
  // Serves as the ballot's key. A new number makes React mount a new ballot, which forgets the
  // choice and the consent of the person before.
  const [turn, setTurn] = useState(0);
  const votes = counts.reduce((all, count) => all + count, 0);

  // Adds one at the chosen index: with counts 2 and 1, a vote for index 0 gives 3 and 1. The shown
  // verdict is dropped, since it was read from the counts before this vote.
  const count = (choice: number) => {
    setCounts(counts.map((held, at) => (at === choice ? held + 1 : held)));
    setSummary(undefined);
    setTurn(turn + 1);
  };
  // A reading may be refused. The ballot then stays, with the refusal below it, and voting can go
  // on; only the status `summary` closes the poll.
  const read = () => {
    const reading = readPoll(options, counts, withheldAt);
    setWithheldAt(reading.withheldAt);
    setSummary(reading.summary);
    setTurn(turn + 1);
  };
  return (
    <>
      {summary?.status !== "summary" && (
        <Ballot key={turn} options={options} isFull={votes >= MAX_VOTES} onVote={count} onRead={read} />
      )}
      <Results>
        {summary && (
          <Made title="النتيجة المجمّعة">
            <Reading>
              <Verdict {...summary} />
            </Reading>
          </Made>
        )}
      </Results>
      <Aside icon={<Eraser aria-hidden="true" />} onClick={onClear}>
        امسح الاقتراع
      </Aside>
    </>
  );
}

interface BallotProps {
  options: string[];
  isFull: boolean;
  onVote(choice: number): void;
  onRead(): void;
}

/** One person's turn: whoever comes next finds nothing of it. */
function Ballot({ options, isFull, onVote, onRead }: BallotProps) {
  // Undefined until somebody picks. The first option is index 0, so the checks compare with
  // undefined; a plain truth test would take it for no choice.
  const [choice, setChoice] = useState<number>();
  const [agrees, setAgrees] = useState(false);
  // Gives the radio buttons one shared name, which makes them a single group, and one that no
  // other ballot on the page uses.
  const name = useId();
  return (
    <Step>
      <Group title="اختيار المشارك الحالي">
        {options.map((option, at) => (
          <label key={option} className="dt-vote">
            <input type="radio" name={name} checked={at === choice} onChange={() => setChoice(at)} />
            <bdi {...noI18n(true)}>{option}</bdi>
          </label>
        ))}
      </Group>
      <TickBox checked={agrees} onChange={setAgrees}>
        أوافق على احتساب اختياري بالمجموع
      </TickBox>
      <Next disabled={!agrees || choice === undefined || isFull} onClick={() => choice !== undefined && onVote(choice)}>
        احتسب الصوت بدون اسم
      </Next>
      <Pill onClick={onRead}>اعرض النتيجة المجمّعة</Pill>
    </Step>
  );
}

/**
 * Any status but `summary` gets the same sentence, which tells nothing of the counts. Several
 * winners are a tie and are named together.
 */
function Verdict({ status, winners }: PollSummary) {
  if (status !== "summary") return "الأصوات المتوافقة على المشاركة مو كافية لعرض نتيجة خاصة.";
  return (
    <>
      <p>
        {winners.length > 1 ? "اقتراحات متعادلة:" : "الاقتراح المتقدّم:"}{" "}
        <b>
          <bdi {...noI18n(true)}>{winners.join("، ")}</bdi>
        </b>
      </p>
      <p>الاقتراع انتهى عند عرض النتيجة. ابدأ اقتراعاً جديداً إذا بدك تغيّر الخيارات.</p>
    </>
  );
}
