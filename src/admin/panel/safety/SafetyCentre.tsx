/*
 * Lets somebody switch between the review queues they were given and shows the cases of one queue,
 * or the single case opened from it. The list holds summaries only; a click reads the full case,
 * and a decision reloads the list and whichever case is open by then. Because these requests
 * overlap with clicks, late callbacks compare ids with the openId ref instead of trusting the
 * state of the render they came from.
 */
import { FileSearch, ShieldHalf, TriangleAlert } from "lucide-react";
import { useRef, useState } from "react";
import { api } from "../../../core/app";
import { isRefusal } from "../../../core/server/answer";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { LongList } from "../../../ui/LongList";
import { Group, Note, Row, Section } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { useDeeds } from "../../kit/deeds";
import { Flag } from "../../kit/marks";
import { NotLoaded } from "../../kit/NotLoaded";
import { knownQueues, SAFETY_QUEUES, type SafetyCase, type SafetyCaseSummary, stateOf } from "./cases";
import { OpenCase } from "./OpenCase";
import "./safety.css";

interface SafetyCentreProps {
  queues: readonly string[];
  notify: Notify;
}

/** Cases that call for a second look, with the evidence that one may see. */
export function SafetyCentre({ queues, notify }: SafetyCentreProps) {
  // The empty start is no known queue, so the first one offered is shown until somebody chooses.
  const [chosen, setChosen] = useState("");
  const offered = knownQueues(queues);
  // Worked out anew on each render: if the chosen queue is no longer offered, the first one takes
  // its place, and with none offered this is undefined and no queue is mounted.
  const queue = offered.includes(chosen) ? chosen : offered[0];
  return (
    <>
      <Section
        title={
          <>
            <ShieldHalf aria-hidden="true" /> مركز السلامة والأمان
          </>
        }
      >
        <Note>أدلة محدودة للقضية · سجل موثق · صلاحيات مستقلة</Note>
        {queue ? (
          <div className="zv-switcher">
            {offered.map((id) => (
              <Pill
                key={id}
                kind={id === queue ? "main" : "quiet"}
                aria-pressed={id === queue}
                onClick={() => setChosen(id)}
              >
                {SAFETY_QUEUES[id]}
              </Pill>
            ))}
          </div>
        ) : (
          <Note>لا توجد صلاحيات مراجعة ممنوحة.</Note>
        )}
      </Section>
      {queue && <SafetyQueue key={queue} queue={queue} notify={notify} />}
    </>
  );
}

interface SafetyQueueProps {
  queue: string;
  notify: Notify;
}

const readCase = (id: string) => api<SafetyCase>(`/admin-safety?id=${encodeURIComponent(id)}`);

/** Another queue has another key: neither its list nor an open case is this one's. */
function SafetyQueue({ queue, notify }: SafetyQueueProps) {
  const { answer, error, load } = useQuestion(() =>
    api<{ cases?: SafetyCaseSummary[] }>(`/admin-safety?queue=${encodeURIComponent(queue)}`),
  );
  const [open, setOpen] = useState<SafetyCase>();
  /** the id of the open one, for what goes on with it right after something was done */
  const openId = useRef("");
  // The last bad message, kept on screen until another case is opened or the open one is closed.
  const [problem, setProblem] = useState("");

  // The ref changes at once, the state only with the next render, so both are set together here.
  // Without an argument it leads back to the list.
  const turnTo = (next?: SafetyCase) => {
    openId.current = next?.id ?? "";
    setOpen(next);
    setProblem("");
  };
  /** The note stays, but who has turned to another queue hears it, too. */
  const tell: Notify = (text, tone) => {
    // Only failures are kept in place; a success goes to notify alone.
    if (tone === "bad") setProblem(text);
    notify(text, tone);
  };
  // Two sets of deeds, so a decision that is still running doesn't keep other cases from being
  // opened.
  const reading = useDeeds({ notify: tell });
  const deciding = useDeeds({
    notify: tell,
    // Also runs after a decision met a conflict, which is how the case comes to show what a
    // colleague did.
    async onChanged() {
      await load();
      // Read only after the list has loaded, since the case may have been closed or swapped
      // meanwhile.
      const id = openId.current;
      if (!id) return;
      // A refusal means that the case can't be shown any more: undefined brings back the list.
      // Other errors are passed on and leave the open case as it is.
      const now = await readCase(id).catch((reason) => {
        if (!isRefusal(reason)) throw reason;
        return undefined;
      });
      // Checked again after the second wait. If somebody went from case 7 to case 8 while 7 was
      // being read, the answer for 7 is dropped.
      if (openId.current === id) setOpen(now);
    },
  });

  const cases = answer?.cases ?? [];
  return (
    <>
      {deciding.dialog}
      {open ? (
        <OpenCase
          key={open.id}
          of={open}
          reading={reading}
          deciding={deciding}
          // One that has just been decided closes itself, not the next one.
          onClose={() => openId.current === open.id && turnTo()}
        />
      ) : (
        <Section>
          <Note>لا تُعرض إلا القضايا المصرح بها. الاشتباه التقني ليس دليلاً على مخالفة.</Note>
          {cases.length > 0 && (
            <Group>
              <LongList items={cases}>
                {({ id, title, number, status }) => (
                  <Row
                    key={id}
                    icon={<FileSearch />}
                    title={title}
                    titleDir="auto"
                    hint={number}
                    hintDir="ltr"
                    noI18n="text"
                    trailing={<Flag tone={stateOf(status).tone}>{stateOf(status).name}</Flag>}
                    chevron={false}
                    disabled={reading.busy}
                    onClick={() =>
                      void reading.perform({ run: () => readCase(id), done: turnTo, failure: "تعذر فتح القضية." })
                    }
                  />
                )}
              </LongList>
            </Group>
          )}
          {answer && cases.length === 0 && !error && <Note>لا توجد قضايا معروضة.</Note>}
          {!answer && !error && <Note>جارٍ التحميل…</Note>}
          {error && <NotLoaded error={error} load={load} />}
        </Section>
      )}
      {problem && (
        <Note tone="error">
          <TriangleAlert className="zv-safety-sign" aria-hidden="true" />
          <span data-tpl="">{problem}</span>
        </Note>
      )}
    </>
  );
}
