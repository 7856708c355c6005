/*
 * Keeps a list of tasks for each account and turns free text into proposals for new ones. The
 * "plan" route stores nothing: it splits the text into sentences, `readTask` makes a proposal of
 * each, and the client sends what it wants to keep to "add". Stored tasks carry `dueAt` as a
 * number with 0 for no date, whereas proposals carry `due` as text without a time zone.
 */
import type { AiTask, TaskProposal } from "../../../../src/assist/ai/tasks/task";
import { type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { DAY_MS, HOUR_MS } from "../../spans";
import { type Account, records } from "../../state";

const TITLE_MAX = 140;

const tasksOf = records<Account, { list: AiTask[] }>(() => ({ list: [] }));

/**
 * Open tasks come first, then the earliest due. A `dueAt` of 0 counts as Infinity and so goes
 * last; two of those give Infinity - Infinity, which is NaN, and the final 0 makes them equal.
 */
const byTime = (one: AiTask, other: AiTask) =>
  Number(one.done) - Number(other.done) || (one.dueAt || Infinity) - (other.dueAt || Infinity) || 0;

/** Words for a day, with how many days ahead it is. */
const DAYS: [word: RegExp, ahead: number][] = [
  [/بعد (?:بكرة|غد)|day after tomorrow|öbür gün/i, 2],
  [/بكر[ةا]|غداً?|tomorrow|yarın/i, 1],
  [/اليوم|today|bugün/i, 0],
];
/**
 * The trailing part takes in a suffix such as the one in "saat 5'te", so that it doesn't stay
 * behind in the title.
 */
const HOUR = /(?:الساعة|at|saat)\s*(\d{1,2})(?::(\d{2}))?(?:'?\w*)/i;
const BETWEEN = /[،,.\n]|\sثم\s/;
/**
 * A closing phrase without digits that begins with this word becomes the notes: "خبز من الفرن"
 * gives the title "خبز" and the notes "من الفرن". The space in front is required, so a sentence
 * that starts with the word stays whole.
 */
const PLACE = /\s+(من [^\d]+)$/;

/**
 * `\d` matches only ASCII digits, so Arabic ones are changed before any pattern runs: "٥" is
 * 0x665, less 0x660 is 5.
 */
const toDigits = (text: string) => text.replace(/[٠-٩]/g, (digit) => String(digit.charCodeAt(0) - 0x660));

/** There is no model behind it: it knows sentences, a few days and the hour. Hours before 8 are in the afternoon. */
function readTask(sentence: string, now: string): TaskProposal | undefined {
  // The first match wins. The row for two days has to stand before the one for tomorrow, as "day
  // after tomorrow" contains "tomorrow".
  const day = DAYS.find(([word]) => word.test(sentence));
  const [, hour, minute = "00"] = HOUR.exec(sentence) ?? [];
  const words = sentence
    .replace(day?.[0] ?? "", "")
    .replace(HOUR, "")
    .replace(/\s+/g, " ")
    .trim();
  // Drops a leading "and", but only before an alef, since other words may simply begin with that
  // letter.
  const rest = words.replace(/^و(?=[اأ])/, "");
  // Also drops the empty pieces that splitting leaves, such as the one after a final full stop.
  if (rest.length < 3) return undefined;
  const [, place] = PLACE.exec(rest) ?? [];
  const task = { title: rest.replace(PLACE, "").slice(0, TITLE_MAX), ...(place && { notes: place }), due: "" };
  if (!day && !hour) return task;
  // The date is read and written as UTC, so the server's time zone can't shift it: "2025-01-31"
  // with 1 day ahead gives "2025-02-01". An hour without a day means today.
  const date = new Date(Date.parse(`${now.slice(0, 10)}T00:00Z`) + (day?.[1] ?? 0) * DAY_MS);
  // 5 becomes 17 and 8 stays 8. A day without an hour gets 9 in the morning.
  const clock = hour ? Number(hour) + (Number(hour) < 8 ? 12 : 0) : 9;
  return { ...task, due: `${date.toISOString().slice(0, 10)}T${String(clock).padStart(2, "0")}:${minute}` };
}

export const endpoints: Endpoints = {
  "POST /ai/tasks list": ({ me }) => ({ tasks: [...tasksOf(me).list].sort(byTime) }),
  "POST /ai/tasks plan": ({ text }) => ({
    proposals: toDigits(text("text"))
      .split(BETWEEN)
      .flatMap((sentence) => readTask(sentence, text("now")) ?? []),
  }),
  "POST /ai/tasks add"({ desk, me, text, number, field }) {
    const one = { title: text("title"), dueAt: number("dueAt"), source: text("source") };
    // A `tasks` list takes precedence; without one, the single fields of the request make up the
    // only task.
    const added = (field("tasks") as Partial<AiTask>[] | undefined) ?? [one as Partial<AiTask>];
    for (const { title = "", notes, dueAt = 0, source = "manual" } of added) {
      if (!title.trim()) refuse(400, "اكتب المهمة أولاً.", "empty");
      tasksOf(me).list.push({
        id: desk.newId(),
        title: title.trim(),
        ...(notes && { notes }),
        dueAt,
        done: false,
        source,
      });
    }
  },
  "POST /ai/tasks update"({ me, text, field }) {
    const task = tasksOf(me).list.find(({ id }) => id === text("id"));
    // Anything but true opens the task again.
    if (!task) refuse(404, "لم تعد هذه المهمة موجودة.", "gone");
    else task.done = field("done") === true;
  },
  "POST /ai/tasks remove"({ me, text, field }) {
    const own = tasksOf(me);
    // With `done` set, all finished tasks go and the id is ignored. Otherwise only the task with
    // this id goes, and an unknown id changes nothing.
    own.list = own.list.filter(({ id, done }) => (field("done") === true ? !done : id !== text("id")));
  },
};

export function seed({ state, now, newId }: Town): void {
  const sara = state.accounts.get("user-sara");
  if (!sara) return;
  const add = (title: string, dueAt: number, done = false) =>
    tasksOf(sara).list.push({ id: newId(), title, dueAt, done, source: "manual" });
  // The three samples cover a task with a date, one without, and one that is done.
  add("موعد دكتور العيون، آخذ معي النظارة القديمة والوصفة", now + 2 * DAY_MS);
  add("خبز من الفرن", 0);
  add("أسقي الياسمين", now - 10 * HOUR_MS, true);
}

export const sentences: Sentence[] = [
  ["اكتب المهمة أولاً.", "Write the task first.", "Önce görevi yaz."],
  ["لم تعد هذه المهمة موجودة.", "This task is gone.", "Bu görev artık yok."],
];
