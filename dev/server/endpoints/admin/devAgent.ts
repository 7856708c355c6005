/*
 * Plays the life of a code change with no real model, repository or build behind it. "plan" adds a
 * proposed task, "apply" turns it into a pull request, and "merge" or "discard" ends it; `taskOf`
 * lets each step through only from the states it names. The build is a matter of time: "apply"
 * sets `builtAt` ahead and `checksOf` compares it with the clock. The index is separate from the
 * tasks and grows by one batch per call.
 */
import type { CheckState, DevAgentStatus, DevAnswer, DevTask } from "../../../../src/admin/panel/services/devAgent";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { behind } from "../../staff";
import { records, type State } from "../../state";

/**
 * How long the checks stay pending after "apply": one minute.
 */
const BUILD_MS = 60_000;
const FILES = 1_206;
/**
 * From nothing, the index takes six calls: 240, 480, 720, 960, 1200 and then 1206, where it is
 * capped.
 */
const BATCH = 240;
const LONGEST_QUESTION = 1_500;
const LONGEST_REQUEST = 2_500;

interface Agent {
  /** "owner/name", empty while none is linked */
  repository: string;
  /**
   * Between 0 and `FILES`; "index" counts it up.
   */
  indexed: number;
  /** the latest first */
  tasks: (DevTask & { builtAt?: number })[];
}

const agent = records<State, Agent>(() => ({ repository: "zorva/app", indexed: FILES, tasks: [] }));

export function setRepository(state: State, repository: string): void {
  // Another repository has to be indexed from the start. The tasks stay.
  Object.assign(agent(state), { repository, indexed: 0 });
}

/**
 * The edit finds the existing row and puts the same row back with the new one below it.
 */
const addRow = (path: string, label: string): DevTask["files"] => [
  {
    path,
    isNew: false,
    edits: [{ search: "<AboutRow />", replace: `<AboutRow />\n<Row title="${label}" onClick={openSupport} />` }],
  },
];

/**
 * The second task has `builtAt` at the present moment, so its checks have passed from the start.
 */
export function seed({ state, now }: Town): void {
  agent(state).tasks.push(
    {
      id: "task-support",
      request: "أضف زر «اتصل بالدعم» أسفل صفحة الإعدادات",
      state: "proposed",
      summary: "يضيف سطراً واحداً بعد قسم «حول التطبيق» يفتح صفحة الدعم.",
      files: addRow("src/settings/pages/SettingsPage.tsx", "اتصل بالدعم"),
    },
    {
      id: "task-name",
      request: "اجعل اسم الغرفة يظهر كاملاً في شريط العودة",
      state: "pr",
      summary: "",
      files: [],
      prUrl: "https://github.com/zorva/app/pull/412",
      builtAt: now,
    },
  );
}

/**
 * An unknown id gives 404, a known task in another state 409. Applying the same task twice meets
 * the second case, as it is "pr" by then.
 */
function taskOf({ desk, text }: Call, ...states: string[]): Agent["tasks"][number] {
  const task = agent(desk.state).tasks.find(({ id }) => id === text("id"));
  if (!task) return refuse(404, "هذه المهمة غير موجودة.", "no-task");
  return states.includes(task.state) ? task : refuse(409, "تغيّرت حالة هذه المهمة.", "task-moved");
}

/**
 * The moment `builtAt` itself already counts as success, and so does a task without one.
 */
const checksOf = ({ builtAt = 0 }: Agent["tasks"][number], now: number): CheckState =>
  now < builtAt ? "pending" : "success";

/**
 * Measured after trimming; both limits are themselves allowed.
 */
function wish({ text }: Call, field: string, shortest: number, longest: number): string {
  const words = text(field).trim();
  if (words.length < shortest) refuse(400, "اكتب أكثر قليلاً.", "too-short");
  if (words.length > longest) refuse(400, "النص أطول من المسموح.", "too-long");
  return words;
}

export const endpoints: Endpoints = behind("devAgent", {
  "POST /dev-agent status": ({ desk }): DevAgentStatus => {
    const { repository, indexed, tasks } = agent(desk.state);
    // `builtAt` is for this server's own use and is taken out of each task before it is sent.
    return { configured: repository !== "", indexed, tasks: tasks.map(({ builtAt, ...task }) => task) };
  },
  "POST /dev-agent index": ({ desk }) => {
    // A call on a finished index begins again with one batch: 1206 becomes 240 and 966 are left.
    const mine = agent(desk.state);
    // A whole index is read anew.
    mine.indexed = mine.indexed === FILES ? BATCH : Math.min(FILES, mine.indexed + BATCH);
    return { left: FILES - mine.indexed, total: FILES };
  },
  "POST /dev-agent ask": (call): DevAnswer => {
    // The question is checked for its length alone; the answer is the same for all of them.
    wish(call, "question", 5, LONGEST_QUESTION);
    return {
      answer: "الرصيد يحفظه الخادم وحده. يقرؤه التطبيق مع الملف الشخصي ويعرضه في الإعدادات، ولا يخزّنه على الهاتف.",
      files: ["src/state/account.ts", "src/settings/account/Coins.tsx"],
    };
  },
  "POST /dev-agent plan": (call) => {
    const request = wish(call, "request", 8, LONGEST_REQUEST);
    // Put at the front, which keeps the latest first. The new row's label is the first 20
    // characters of the request.
    agent(call.desk.state).tasks.unshift({
      id: call.desk.newId(),
      request,
      state: "proposed",
      summary: "يضيف سطراً واحداً إلى صفحة الإعدادات.",
      files: addRow("src/settings/pages/SettingsPage.tsx", request.slice(0, 20)),
    });
  },
  "POST /dev-agent apply": (call) => {
    const prUrl = `https://github.com/${agent(call.desk.state).repository}/pull/413`;
    // `taskOf` runs before anything is assigned, so a refused task keeps its state and address.
    Object.assign(taskOf(call, "proposed"), { state: "pr", prUrl, builtAt: call.desk.now() + BUILD_MS });
  },
  "POST /dev-agent checks": (call) => ({ state: checksOf(taskOf(call, "pr"), call.desk.now()) }),
  "POST /dev-agent merge": (call) => {
    const task = taskOf(call, "pr");
    // Asked again here, whatever "checks" answered before: 59 seconds after "apply" the merge is
    // refused, after 60 it goes through.
    if (checksOf(task, call.desk.now()) !== "success") refuse(409, "لم يكتمل فحص البناء.", "not-checked");
    task.state = "merged";
  },
  "POST /dev-agent discard": (call) => {
    // Nothing is asked about the build, so a task can be dropped while its checks are pending.
    taskOf(call, "proposed", "pr").state = "discarded";
  },
});

export const sentences: Sentence[] = [
  ["هذه المهمة غير موجودة.", "This task doesn't exist.", "Böyle bir görev yok."],
  ["تغيّرت حالة هذه المهمة.", "This task has moved on.", "Bu görevin durumu değişti."],
  ["لم يكتمل فحص البناء.", "The build isn't checked yet.", "Derleme henüz denetlenmedi."],
  ["اكتب أكثر قليلاً.", "Write a little more.", "Biraz daha yaz."],
  ["النص أطول من المسموح.", "The text is too long.", "Metin çok uzun."],
];
