/*
 * Lists the tasks of the agent and offers the step that fits the state of each: a proposal can be
 * applied or discarded, and a trial can be merged or discarded. The steps don't call the server
 * for this themselves but go through run, which the parent supplies; the parent's deeds tell them
 * when to disable their buttons. Only a trial asks the server on its own, since the outcome of its
 * checks decides whether merging is possible.
 */
import { CircleCheck, CircleX, FileDiff, FilePlus2, GitMerge, Hammer, Hourglass, Pencil, X } from "lucide-react";
import { useState } from "react";
import { api } from "../../../core/app";
import { Pill } from "../../../ui/buttons";
import { noI18n } from "../../../ui/noI18n";
import { Note, Panel, Row, Section } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { Decide } from "../../kit/Decide";
import type { DeedQuestion, Deeds } from "../../kit/deeds";
import { Flag, Said } from "../../kit/marks";
import { type CheckState, DEV_TASK_STATES, type DevTask, diffLines } from "./devAgent";

const LONGEST_TITLE = 120;
const CHECKS_MS = 30_000;

interface DevTasksProps {
  tasks: readonly DevTask[];
  deeds: Deeds;
  /**
   * Without success there is no message text of its own, as when a proposal is discarded. The
   * question is passed for merging only.
   */
  run(action: string, task: DevTask, success?: string, question?: DeedQuestion): void;
}

/** What the agent was asked to change, each with its next step. */
export function DevTasks({ tasks, ...more }: DevTasksProps) {
  // One id for the whole list, so opening the changes of one task closes those of another.
  const [openId, setOpenId] = useState("");
  return (
    <Section title="مهام المطوّر">
      {tasks.map((task) => {
        // A task may come without files. The empty list then hides the row that opens the changes.
        const { id, request, state, summary, files = [] } = task;
        // A state that the table doesn't know is shown under its raw name in the "na" tone.
        // Without the fallback, taking the pair apart would throw and the list would fail to
        // render.
        const [label, tone] = DEV_TASK_STATES[state] ?? [state, "na"];
        const isOpen = id === openId;
        return (
          <Panel key={id} className="zv-task">
            <div className="zv-task-head">
              <b {...noI18n(true)}>
                <bdi>{request.slice(0, LONGEST_TITLE)}</bdi>
              </b>
              <Flag tone={tone}>{label}</Flag>
            </div>
            {summary && (
              <p className="zv-note" {...noI18n(true)}>
                <bdi>{summary}</bdi>
              </p>
            )}
            {files.length > 0 && (
              <Row
                icon={<FileDiff />}
                title={isOpen ? "إخفاء التفاصيل" : `عرض التعديلات (${files.length} ملف)`}
                expanded={isOpen}
                onClick={() => setOpenId(isOpen ? "" : id)}
              />
            )}
            {isOpen && <Changes files={files} />}
            {state === "proposed" && <Proposal task={task} {...more} />}
            {state === "pr" && <Trial task={task} {...more} />}
          </Panel>
        );
      })}
    </Section>
  );
}

/**
 * Each edit gets a block of its own, whose lines diffLines marks as new or old. The inner isNew
 * belongs to a line and hides the outer one, which belongs to the file. Paths serve as keys, so a
 * path may occur only once in a task.
 */
function Changes({ files }: { files: NonNullable<DevTask["files"]> }) {
  return files.map(({ path, isNew, edits }) => (
    <div key={path} className="zv-files" dir="ltr" {...noI18n(true)}>
      <p>
        {isNew ? <FilePlus2 /> : <Pencil />}
        {path}
      </p>
      {edits.map((edit, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: an edit is its place
        <pre key={index} className="zv-diff">
          {diffLines(edit).map(({ text, isNew }, line) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a line is its place
            <span key={line} className={isNew ? "is-new" : "is-old"}>
              {text}
            </span>
          ))}
        </pre>
      ))}
    </div>
  ));
}

/**
 * The props of the list with one task in place of all of them, which lets DevTasks spread the rest
 * of its own props into either step.
 */
type StepProps = Omit<DevTasksProps, "tasks"> & { task: DevTask };

/**
 * Any running deed disables both buttons, but the label changes only for the task whose own apply
 * is running.
 */
function Proposal({ task, deeds: { busy, isBusy }, run }: StepProps) {
  return (
    <Decide>
      <Pill
        kind="main"
        icon={<Hammer />}
        disabled={busy}
        onClick={() => run("apply", task, "أُنشئت نسخة تجريبية وبدأ فحصها.")}
      >
        {isBusy(`apply ${task.id}`) ? "جارٍ الإنشاء…" : "اعتمد وابنِ نسخة تجريبية"}
      </Pill>
      <Pill kind="danger" icon={<X />} disabled={busy} onClick={() => run("discard", task)}>
        تجاهل
      </Pill>
    </Decide>
  );
}

const MERGE: DeedQuestion = {
  title: "دمج التعديل ونشر تحديث؟",
  text: "سيُدمج التعديل وينشر تحديثاً لكل المستخدمين تلقائياً.",
  ok: "ادمج وانشر التحديث",
  forAll: true,
};

/** A change that is built for trial: it asks for the outcome as long as it is there. */
function Trial({ task, deeds: { busy }, run }: StepProps) {
  const { id, prUrl = "" } = task;
  // Each task in the "pr" state has its own Trial and its own polling, so three trials make three
  // requests every 30 seconds. Merging stays disabled until an answer says exactly "success",
  // which includes the time before the first answer.
  const { answer: checks } = useQuestion(() => api<{ state: CheckState }>("/dev-agent", { action: "checks", id }), {
    every: CHECKS_MS,
  });
  return (
    <>
      <Outcome state={checks?.state} />
      {/^https?:/.test(prUrl) && (
        <a className="zv-desk-url" href={prUrl} target="_blank" rel="noopener noreferrer" dir="ltr" {...noI18n(true)}>
          {prUrl.replace(/^https?:\/\//, "")}
        </a>
      )}
      <Decide>
        <Pill
          kind="main"
          icon={<GitMerge />}
          disabled={busy || checks?.state !== "success"}
          onClick={() => run("merge", task, "تم الدمج. سيصل التحديث للمستخدمين بعد اكتمال البناء.", MERGE)}
        >
          ادمج وانشر التحديث
        </Pill>
        <Pill
          kind="danger"
          icon={<X />}
          disabled={busy}
          onClick={() => run("discard", task, "أُلغيت النسخة التجريبية.")}
        >
          إلغاء
        </Pill>
      </Decide>
    </>
  );
}

function Outcome({ state }: { state: CheckState | undefined }) {
  // No answer has arrived yet, which is different from a build that is known to be running.
  if (!state) return <Note>جارٍ فحص البناء…</Note>;
  if (state === "failure")
    return (
      <div role="alert">
        <Said icon={<CircleX />} tone="warn">
          فشل الفحص. لا يمكن دمجه.
        </Said>
      </div>
    );
  // Takes in whatever is neither failure nor success, so a state unknown here reads as still
  // building and not as passed.
  if (state !== "success") return <Said icon={<Hourglass />}>البناء مستمر (نحو 8 دقائق)…</Said>;
  return (
    <Said icon={<CircleCheck />} tone="good">
      اجتاز الفحص والبناء
    </Said>
  );
}
