/*
 * Keeps the list of tasks, sends changes to the server and has the phone's reminders follow the
 * list. A change is posted first; if that fails, the error reaches the caller and the held list
 * stays as it was. Ticking and removing then alter the held list at once through show, while
 * adding waits for the next load, since the tasks sent have no id yet.
 */
import { api, sessionGeneration, whileSignedIn } from "../../../core/app";
import { createQuestion } from "../../../core/question";
import { keepEach } from "../../../core/store";
import { scheduleTaskReminders } from "./app";
import { type AiTask, atLocal, localNow, type TaskProposal } from "./task";

/**
 * fields is spread after action, so a field of that name would replace it.
 */
const post = <Answer>(action: string, fields: object = {}) => api<Answer>("/ai/tasks", { action, ...fields });

const tasks = createQuestion(async () => (await post<{ tasks: AiTask[] }>("list")).tasks, {
  failure: "تعذر تحميل المهام.",
  keep: keepEach,
  whose: sessionGeneration,
});
whileSignedIn(() => tasks.forget);

/**
 * An empty list counts as an answer and clears the reminders; a missing or failed one leaves them
 * alone.
 */
function remind(): void {
  const { answer, error } = tasks.get();
  if (answer && !error) void scheduleTaskReminders(answer);
}

async function load(): Promise<void> {
  await tasks.load();
  remind();
}

/** What the server has done holds here too, though the next list may not come. */
async function show(change: (held: AiTask[]) => AiTask[]): Promise<void> {
  // Reminders are set from the changed list before loading, so a removed task needn't wait for the
  // server's next list.
  tasks.change(change);
  remind();
  await load();
}

/** The account's tasks. The screen may close in the middle of anything: their reminders follow all the same. */
export const taskList = {
  ...tasks,
  load,

  async plan(text: string): Promise<TaskProposal[]> {
    // not translated: the server reads it
    const weekday = new Date().toLocaleDateString("en-GB", { weekday: "long" });
    return (await post<{ proposals: TaskProposal[] }>("plan", { text, now: localNow(), weekday })).proposals;
  },
  async keep(proposals: readonly TaskProposal[]): Promise<void> {
    // Turns the local time text into a number, with 0 for none.
    const kept = proposals.map(({ title, notes, due }) => ({ title, notes, dueAt: atLocal(due), source: "ai" }));
    await post("add", { tasks: kept });
    await load();
  },
  async add(title: string, due: string): Promise<void> {
    await post("add", { title, dueAt: atLocal(due), source: "manual" });
    await load();
  },
  async tick({ id, done }: AiTask): Promise<void> {
    // Sends the opposite of the task as it was shown, not of what the list holds by now.
    await post("update", { id, done: !done });
    await show((held) => held.map((task) => (task.id === id ? { ...task, done: !done } : task)));
  },
  async remove({ id }: AiTask): Promise<void> {
    await post("remove", { id });
    await show((held) => held.filter((task) => task.id !== id));
  },
  async removeDone(): Promise<void> {
    await post("remove", { done: true });
    await show((held) => held.filter(({ done }) => !done));
  },
};
