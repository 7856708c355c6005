/*
 * Shows the account's tasks and offers two ways to add to them: free text that the server turns
 * into proposals, and a small form for a single task. AiTasks holds the text, the proposals and
 * the shared busy and error state; the parts below it hand their actions up, and those run through
 * the same run call, so a failure appears in one note at the end. The saved tasks themselves live
 * in the taskList store, which Tasks reads directly, so nothing here copies a new task into the
 * list by hand.
 */
import { Bell, Check, ListChecks, Trash2, WandSparkles } from "lucide-react";
import { useState } from "react";
import { isNativePlatform } from "../../../core/native/shell";
import { useStore } from "../../../core/store";
import { Pill } from "../../../ui/buttons";
import { TickBox } from "../../../ui/choosing";
import { Actions, Field, TextArea } from "../../../ui/fields";
import { LoadFailed } from "../../../ui/LoadFailed";
import { noI18n } from "../../../ui/noI18n";
import { Note, Panel } from "../../../ui/rows";
import { Skeleton } from "../../../ui/states";
import { useLoading } from "../../../ui/useLoading";
import { useTask } from "../../../ui/useTask";
import { taskList } from "./list";
import { type AiTask, atLocal, type TaskProposal, taskTimeLabel } from "./task";
import "./AiTasks.css";

const FAILURE = "تعذر تنفيذ العملية.";
const NOTHING_FOUND = "لم أجد مهاماً في ما كتبت. اكتبها بجمل قصيرة، مع اليوم أو الساعة إن وُجدا.";
/**
 * Counted after trimming, so spaces alone don't enable the button.
 */
const SHORTEST_TEXT = 3;

/**
 * keep is the tick on the screen. It lives only here: taskList.keep copies the other fields one by
 * one, so it isn't sent.
 */
type Proposal = TaskProposal & { keep: boolean };

/** What one has to do: told in one's own words, and put in order by the server's AI. */
export function AiTasks() {
  const { busy, error, run, setError } = useTask();
  const [text, setText] = useState("");
  const [proposals, setProposals] = useState<Proposal[]>([]);

  async function plan(): Promise<void> {
    // Filled inside the callback, because run tells only whether the work succeeded and not what
    // it gave back.
    let found: TaskProposal[] = [];
    const hasAnswer = await run(async () => {
      found = await taskList.plan(text);
    }, FAILURE);
    // After a failure the earlier proposals stay on the screen together with the error.
    if (!hasAnswer) return;
    // Replaces the earlier proposals, ticks included, and starts with everything ticked. An empty
    // answer therefore also takes the old panel away before the message is set.
    setProposals(found.map((proposal) => ({ ...proposal, keep: true })));
    if (found.length === 0) setError(NOTHING_FOUND);
  }

  // Saves the ticked proposals and drops the others. Text and proposals are cleared only after
  // success, so that after a failure one can press again without writing or ticking anew.
  async function keep(): Promise<void> {
    if (!(await run(() => taskList.keep(proposals.filter(({ keep }) => keep)), FAILURE))) return;
    setProposals([]);
    setText("");
  }

  return (
    <section className="td-tasks" aria-label="مهامي">
      <Panel>
        <TextArea
          label="اكتب ما عليك بكلامك، وأنا أرتّبه مهاماً بأوقاتها"
          rows={3}
          maxLength={2_000}
          dir="auto"
          placeholder="مثال: بكرة الساعة 5 اتصل بالبنك، واشترِ خبزاً من الفرن"
          value={text}
          onChange={({ target }) => setText(target.value)}
        />
        <Pill
          kind={proposals.length > 0 ? "quiet" : "main"}
          icon={<WandSparkles />}
          disabled={busy || text.trim().length < SHORTEST_TEXT}
          onClick={() => void plan()}
        >
          رتّبها لي
        </Pill>
      </Panel>
      {proposals.length > 0 && (
        <Proposals proposals={proposals} busy={busy} onChange={setProposals} onKeep={() => void keep()} />
      )}
      <Panel>
        <NewTask busy={busy} onAdd={(title, due) => run(() => taskList.add(title, due), FAILURE)} />
        <Tasks onChange={(change) => void run(change, FAILURE)} />
      </Panel>
      {error && <Note tone="error">{error}</Note>}
    </section>
  );
}

interface ProposalsProps {
  proposals: Proposal[];
  busy: boolean;
  /**
   * Receives the whole new list, not the single change. An empty list removes the panel, which is
   * how cancelling works; the written text stays for another try.
   */
  onChange(proposals: Proposal[]): void;
  onKeep(): void;
}

/**
 * Keeps no state of its own: a tick goes up as a new list and comes back through the props.
 */
function Proposals({ proposals, busy, onChange, onKeep }: ProposalsProps) {
  // Finds the proposal by object identity, since two may have the same words and time. Only the
  // chosen one is copied; the others stay the same objects, so order and index keys hold.
  const choose = (chosen: Proposal, keep: boolean) =>
    onChange(proposals.map((one) => (one === chosen ? { ...one, keep } : one)));
  return (
    <fieldset className="zv-panel td-offers" aria-label="المهام المقترحة">
      <Note>هذه اقتراحات فقط. اختر ما تريد حفظه.</Note>
      <ul>
        {proposals.map((proposal, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two may say the same
          <li key={index}>
            <TickBox checked={proposal.keep} onChange={(keep) => choose(proposal, keep)}>
              <span className="td-what">
                <b dir="auto" {...noI18n(true)}>
                  {[proposal.title, proposal.notes].filter(Boolean).join(" · ")}
                </b>
                <small>{taskTimeLabel(atLocal(proposal.due)) || "بلا وقت"}</small>
              </span>
            </TickBox>
          </li>
        ))}
      </ul>
      <Actions>
        <Pill kind="main" icon={<Check />} disabled={busy || !proposals.some(({ keep }) => keep)} onClick={onKeep}>
          حفظ المختار
        </Pill>
        <Pill onClick={() => onChange([])}>إلغاء</Pill>
      </Actions>
    </fieldset>
  );
}

/**
 * The fields belong to this form, and onAdd answers whether the task was saved. They are emptied
 * only on true, so a failed attempt can be sent again as it stands.
 */
function NewTask({ busy, onAdd }: { busy: boolean; onAdd(title: string, due: string): Promise<boolean> }) {
  const [title, setTitle] = useState("");
  // The text of the datetime-local input, such as "2026-01-05T15:00". It stays empty when no time
  // is chosen, which taskList.add turns into a dueAt of 0.
  const [due, setDue] = useState("");
  async function add(): Promise<void> {
    if (!(await onAdd(title, due))) return;
    setTitle("");
    setDue("");
  }
  return (
    <form
      className="td-new"
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        void add();
      }}
    >
      <Field
        aria-label="مهمة جديدة"
        placeholder="مهمة جديدة"
        maxLength={140}
        dir="auto"
        value={title}
        onChange={({ target }) => setTitle(target.value)}
      />
      <Field
        aria-label="الوقت (اختياري)"
        type="datetime-local"
        dir="ltr"
        value={due}
        onChange={({ target }) => setDue(target.value)}
      />
      <Pill type="submit" disabled={busy || !title.trim()}>
        إضافة
      </Pill>
    </form>
  );
}

/**
 * Reads the store and passes each change up as a function that hasn't started yet, so the parent
 * can run it under its busy and error handling.
 */
function Tasks({ onChange }: { onChange(change: () => Promise<void>): void }) {
  const { answer: tasks, error } = useStore(taskList);
  useLoading(taskList.load, error !== "");
  // Only a missing list leads to the error or the skeleton. An empty list is truthy and goes on to
  // its own note, and a list already held stays visible when a later load fails.
  if (!tasks) return error ? <LoadFailed error={error} load={taskList.load} /> : <Skeleton rows={2} />;
  return (
    <>
      {tasks.length > 0 ? (
        <ul>
          {tasks.map((task) => (
            <Task
              key={task.id}
              task={task}
              onTick={() => onChange(() => taskList.tick(task))}
              onRemove={() => onChange(() => taskList.remove(task))}
            />
          ))}
        </ul>
      ) : (
        <Note>لا مهام بعد.</Note>
      )}
      {tasks.some(({ done }) => done) && (
        <Pill mini className="td-clear" icon={<ListChecks />} onClick={() => onChange(taskList.removeDone)}>
          حذف المنجزة
        </Pill>
      )}
      {!isNativePlatform() && <Note>التذكير في وقته يعمل في تطبيق الهاتف.</Note>}
    </>
  );
}

/**
 * Draws one task and leaves both actions to its parent. The first button works in both directions,
 * so its label and pressed state follow done. A dueAt of 0 means no time, and then no bell is
 * shown.
 */
function Task({ task, onTick, onRemove }: { task: AiTask; onTick(): void; onRemove(): void }) {
  const { title, dueAt, done } = task;
  return (
    <li className={done ? "td-task is-done" : "td-task"}>
      <button type="button" aria-label={done ? "إرجاعها غير منجزة" : "تمت"} aria-pressed={done} onClick={onTick}>
        <span className={done ? "zv-tick is-on" : "zv-tick"}>{done && <Check />}</span>
      </button>
      <span className="td-what">
        <b dir="auto" {...noI18n(true)}>
          {title}
        </b>
        {dueAt > 0 && (
          <time>
            <Bell aria-hidden="true" />
            {taskTimeLabel(dueAt)}
          </time>
        )}
      </span>
      <button type="button" aria-label="حذف المهمة" onClick={onRemove}>
        <Trash2 />
      </button>
    </li>
  );
}
