import { FileSearch, RotateCw, ShieldHalf, TriangleAlert } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { Group, Note, Row, Section } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { useTask } from "../../../ui/useTask";
import { Flag } from "../../kit/marks";
import { knownQueues, SAFETY_QUEUES, type SafetyCase, type SafetyCaseSummary, stateOf } from "./cases";
import { OpenCase } from "./OpenCase";
import "./safety.css";

interface SafetyCentreProps {
  queues: readonly string[];
  notify: Notify;
}

/** Cases that call for a second look, with the evidence that one may see. */
export function SafetyCentre({ queues, notify }: SafetyCentreProps) {
  const [chosen, setChosen] = useState("");
  const task = useTask();
  const offered = knownQueues(queues);
  const queue = offered.includes(chosen) ? chosen : offered[0];
  const choose = (id: string) => {
    setChosen(id);
    task.setError("");
  };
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
                disabled={task.busy}
                onClick={() => choose(id)}
              >
                {SAFETY_QUEUES[id]}
              </Pill>
            ))}
          </div>
        ) : (
          <Note>لا توجد صلاحيات مراجعة ممنوحة.</Note>
        )}
      </Section>
      {queue && <SafetyQueue key={queue} queue={queue} task={task} notify={notify} />}
      {task.error && <Problem text={task.error} />}
    </>
  );
}

const Problem = ({ text }: { text: string }) => (
  <Note tone="error">
    <TriangleAlert className="zv-safety-sign" aria-hidden="true" />
    <span data-tpl="">{text}</span>
  </Note>
);

interface SafetyQueueProps {
  queue: string;
  task: ReturnType<typeof useTask>;
  notify: Notify;
}

/** Another queue has another key: neither its list nor an open case is this one's. */
function SafetyQueue({ queue, task, notify }: SafetyQueueProps) {
  const { answer, error, load } = useQuestion(() =>
    api<{ cases?: SafetyCaseSummary[] }>(`/admin-safety?queue=${encodeURIComponent(queue)}`),
  );
  const [open, setOpen] = useState<SafetyCase>();
  const show = (id: string) =>
    void task.run(
      async () => setOpen(await api<SafetyCase>(`/admin-safety?id=${encodeURIComponent(id)}`)),
      "تعذر فتح القضية.",
    );
  if (open) {
    const close = () => {
      setOpen(undefined);
      task.setError("");
    };
    const leave = () => {
      close();
      notify("حُفظ القرار.", "good");
      void load();
    };
    return <OpenCase of={open} task={task} onClose={close} onDecided={leave} />;
  }

  const cases = answer?.cases ?? [];
  return (
    <Section>
      <Note>لا تُعرض إلا القضايا المصرح بها. الاشتباه التقني ليس دليلاً على مخالفة.</Note>
      {cases.length > 0 && (
        <Group>
          {cases.map(({ id, title, number, status }) => {
            const { name, tone } = stateOf(status);
            return (
              <Row
                key={id}
                icon={<FileSearch />}
                title={title}
                titleDir="auto"
                hint={number}
                hintDir="ltr"
                noI18n="text"
                trailing={<Flag tone={tone}>{name}</Flag>}
                chevron={false}
                disabled={task.busy}
                onClick={() => show(id)}
              />
            );
          })}
        </Group>
      )}
      {answer && cases.length === 0 && !error && <Note>لا توجد قضايا معروضة.</Note>}
      {!answer && !error && <Note>جارٍ التحميل…</Note>}
      {error && (
        <>
          <Problem text={error} />
          <Pill icon={<RotateCw />} onClick={() => void load()}>
            إعادة المحاولة
          </Pill>
        </>
      )}
    </Section>
  );
}
