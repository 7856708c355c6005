/*
 * Gathers incidents, reports, staff complaints and appeals into one shape, Matter, and lets staff
 * look into them and decide. mattersOf builds the list afresh for a request and drops what the
 * caller may not see; the queue, the single case, the decision and the evidence download all start
 * from it. A decision runs the matter's own deed from ends or, for a step such as review, just
 * moves the status. Status and history live in courses under the case id, because matters
 * themselves aren't stored. Incidents and complaints have no other desk to close them, so settled
 * remembers their ids.
 */
import { REPORT_REASON_LABELS } from "../../../../src/admin/panel/moderation/tables";
import {
  SAFETY_ACTIONS,
  SAFETY_QUEUES,
  type SafetyCase,
  type SafetyCaseSummary,
} from "../../../../src/admin/panel/safety/cases";
import { Bytes, type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf } from "../../people";
import { idOf } from "../../seed/people";
import { MINUTE_MS } from "../../spans";
import { may, mayTouch, type Right } from "../../staff";
import { records, type State, type StoredBytes } from "../../state";
import { openReports, type Report } from "../reports";
import { warn } from "../strikes";
import { type TicketRecord, tickets } from "../tickets/desk";
import { ban } from "./accounts";
import { decideAppeal, decideReport, openAppeals } from "./moderation";
import { tellOperations } from "./operations";

// Whatever calls for a second look is a case: what the server noticed by itself, and what people reported, complained
// about or object to. Each is decided where it came from, so that no desk works on what another has settled.

const RESTRICTED_HOURS = 24;

type Deed = (call: Call, reason: string) => void;

/**
 * The common shape of the four sources. The id starts with the kind of source and must come out
 * the same on each rebuild, since courses, settled and the evidence ids hang on it.
 */
interface Matter {
  id: string;
  queue: string;
  title: string;
  number: string;
  summary?: string;
  /** the account that it is about */
  about: string;
  /**
   * An entry may turn out empty, for instance when a file is gone. It keeps its place here, and
   * evidenceOf skips it.
   */
  evidence: { text?: string; file?: Pick<StoredBytes, "name" | "mime" | "bytes"> | undefined }[];
  /** what ends it, by action */
  ends: Record<string, Deed>;
}

/** What was done about a case. It stays when the same matter comes up again. */
interface Course {
  status: string;
  history: { id: string; actor: string; action: string; at: number; reason: string }[];
}

/**
 * Kept apart from the matters, which are rebuilt per request and would lose their status and
 * history.
 */
const courses = records<State, Map<string, Course>>(() => new Map());

/**
 * Stores the new course even when the caller just reads, so the object returned is the kept one
 * and changes to it last. A case without a course counts as open.
 */
function courseOf(state: State, id: string): Course {
  const course = courses(state).get(id) ?? { status: "open", history: [] };
  courses(state).set(id, course);
  return course;
}

/** What the case becomes while it goes on. */
const STEPS: Record<string, string> = { review: "review", observe: "observe", escalate: "escalated" };

interface Incident extends Pick<Matter, "id" | "title" | "number" | "summary" | "about"> {
  lines: string[];
}

const incidents = records<State, Incident[]>(() => []);
/** by id; a complaint's ticket goes on */
const settled = records<State, Set<string>>(() => new Set());

export function seed({ state, now }: Town): void {
  const add = (number: number, who: string, title: string, summary: string, lines: string[]) => {
    // The id and the number share their digits: 3304 gives incident-3304 and SC-3304. The course
    // below is found by that same id.
    const id = `incident-${number}`;
    incidents(state).push({ id, number: `SC-${number}`, about: idOf(who), title, summary, lines });
  };
  add(3307, "yazan", "دخول من بلدين خلال ساعة", "دخل الحساب من دمشق ثم من برلين بفارق 38 دقيقة.", [
    "21:04 دمشق · هاتف معروف",
    "21:42 برلين · متصفح جديد",
    "21:44 محاولة تغيير البريد",
  ]);
  add(3304, "maher", "42 محاولة دخول فاشلة", "محاولات متتالية من عنوان واحد خلال عشر دقائق.", [
    "03:11 إلى 03:20 · 42 محاولة",
  ]);
  add(3298, "adel", "جهاز واحد وتسعة حسابات جديدة", "أُنشئت الحسابات التسعة خلال يومين.", ["SM-A105F · 9 حسابات"]);
  const course = courseOf(state, "incident-3304");
  course.status = "review";
  const reason = "صاحب الحساب أبلغ بنفسه.";
  course.history.push({ id: "step-3304", actor: idOf("heba"), action: "review", at: now - 50 * MINUTE_MS, reason });
}

const restrict =
  (about: string): Deed =>
  (call, reason) =>
    void ban(call, accountOf(call.desk.state, about), { scope: "account", hours: RESTRICTED_HOURS, reason });

/** Ends a case that nothing else ends. */
const settle =
  (id: string, deed: Deed = () => {}): Deed =>
  (call, reason) => {
    // The deed comes first: if it throws, the id isn't added and the case stays open for another
    // try.
    deed(call, reason);
    settled(call.desk.state).add(id);
  };

function fromIncident({ lines, ...incident }: Incident): Matter {
  const { id, about } = incident;
  const text = lines.join("\n");
  // Drops the "SC-" in front, so SC-3307 gives sessions-3307.csv.
  const name = `sessions-${incident.number.slice(3)}.csv`;
  // The byte order mark tells spreadsheet programs that the text is UTF-8; without it Arabic may
  // come out garbled. Each " · " becomes a comma, so a line with one separator fills two columns.
  const file = { name, mime: "text/csv", bytes: new TextEncoder().encode(`\uFEFF${text.replaceAll(" · ", ",")}\n`) };
  return {
    ...incident,
    queue: "security",
    evidence: [{ file }, { text }],
    ends: {
      dismiss: settle(id),
      warn: settle(id, ({ desk }, reason) => warn(desk, accountOf(desk.state, about), reason)),
      restrict: settle(id, restrict(about)),
      revoke_sessions: settle(id, ({ desk }) => {
        accountOf(desk.state, about).revokedAt = desk.now();
      }),
    },
  };
}

/** All reports of one message, or of one person, are one case. */
function fromReports({ state }: Call["desk"], all: Report[]): Matter[] {
  // Keeps the first report in the list for each subject. With subjects m1, p2, m1 the places 0 and
  // 1 stay, and place 2 goes because findIndex answers 0. The kept report gives the case its
  // title, number, file and snapshot, while the reasons and notes come from the whole group.
  const latest = all.filter((report, index) => all.findIndex(({ about }) => about === report.about) === index);
  return latest.map((report) => {
    const same = all.filter(({ about }) => about === report.about);
    // The buttons say restrict where the moderation desk says ban. A dismissal passes an empty
    // note on, so its reason is found in the course's history alone.
    const decide =
      (deed: "warn" | "ban" | "dismiss"): Deed =>
      (call, note) =>
        decideReport(call, report, { deed, note: deed === "dismiss" ? "" : note, hours: RESTRICTED_HOURS });
    const file = report.file ? state.files.get(report.file) : undefined;
    return {
      id: `report-${report.about}`,
      queue: "reports",
      title: report.snapshot || "بلاغ عن ملف شخصي",
      number: `SR-${report.id.slice(0, 4).toUpperCase()}`,
      summary: [...new Set(same.map(({ reason }) => REPORT_REASON_LABELS[reason] ?? reason))].join("، "),
      about: report.against,
      evidence: [{ file }, { text: report.snapshot }, ...same.map(({ note }) => ({ text: note }))],
      ends: { warn: decide("warn"), dismiss: decide("dismiss"), restrict: decide("ban") },
    };
  });
}

function fromComplaint({ state }: Call["desk"], ticket: TicketRecord & { about: string }): Matter {
  const id = `complaint-${ticket.id}`;
  // Takes the owner's messages and leaves out replies by others. A ticket without a chat gives an
  // empty list, and a message without a file gives an empty entry that still counts in the
  // numbering.
  const sent = state.chats.get(`ticket:${ticket.id}`)?.messages.filter(({ sender }) => sender === ticket.owner) ?? [];
  return {
    id,
    queue: "staff",
    title: ticket.subject,
    number: ticket.number,
    about: ticket.about,
    evidence: [
      ...sent.map(({ file_id }) => ({ file: file_id ? state.files.get(file_id) : undefined })),
      { text: ticket.description },
    ],
    ends: { resolve: settle(id), dismiss: settle(id) },
  };
}

/** What somebody may look into. Nobody reads what is about themselves. */
function mattersOf(call: Call): Matter[] {
  const { desk, me } = call;
  // Drafts are left out, and so are complaints that name nobody: without an account in about, the
  // rule against reading one's own case couldn't be applied.
  const complaints = tickets(desk.state).filter(
    (ticket): ticket is TicketRecord & { about: string } =>
      ticket.category === "staff_misconduct" && Boolean(ticket.about) && !ticket.isDraft,
  );
  const all: Matter[] = [
    ...incidents(desk.state).map(fromIncident),
    ...fromReports(desk, openReports(call)),
    ...complaints.map((ticket) => fromComplaint(desk, ticket)),
    ...openAppeals(call).map(
      ({ id, account, reason, appeal_text }): Matter => ({
        id: `appeal-${id}`,
        queue: "appeals",
        title: reason,
        number: `SA-${id.slice(-4).toUpperCase()}`,
        about: account,
        evidence: [{ text: appeal_text }],
        ends: {
          // The reason typed by the staff member isn't passed on to the appeal; decide writes it
          // into the history.
          accept: () => decideAppeal(call, id, "accepted"),
          reject: () => decideAppeal(call, id, "rejected"),
        },
      }),
    ),
  ];
  // The right goes by queue, so a matter in the security queue needs safety.security. Since the
  // other functions search this list, a case that is hidden, settled or about the caller can't be
  // opened, decided or downloaded by its id either.
  return all.filter(
    ({ id, queue, about }) => may(call, `safety.${queue}` as Right) && about !== me.id && !settled(desk.state).has(id),
  );
}

/**
 * These act on the account itself, so actionsFor offers them when the caller may touch that
 * account. Dismissing or resolving doesn't need that.
 */
const TOUCHING = ["warn", "restrict", "revoke_sessions"];

/**
 * Lists what the caller may do now, for the panel to show and for decide to check. An open
 * incident about an account out of reach leaves review, observe, escalate and dismiss.
 */
function actionsFor(call: Call, { id, queue, about, ends }: Matter): string[] {
  const { status } = courseOf(call.desk.state, id);
  // What was passed up waits for somebody who may restrict accounts.
  if (status === "escalated" && !may(call, "accounts.restrict")) return [];
  // A step to the present status is left out, review starts from open alone, and observe belongs
  // to the security queue. An escalated incident can thus go back to observe, but not to review.
  const steps = Object.keys(STEPS).filter(
    (action) =>
      STEPS[action] !== status &&
      !(action === "review" && status !== "open") &&
      !(action === "observe" && queue !== "security"),
  );
  const account = call.desk.state.accounts.get(about);
  const isInReach = account !== undefined && mayTouch(call, account);
  return [...steps, ...Object.keys(ends).filter((action) => isInReach || !TOUCHING.includes(action))];
}

/**
 * Answers the same 404 for an unknown id, a settled case and one the caller may not see, so the
 * reply doesn't tell them apart.
 */
function matterOf(call: Call, id: string): Matter {
  return mattersOf(call).find((matter) => matter.id === id) ?? refuse(404, "لم تعد هذه القضية مفتوحة.", "not-found");
}

/**
 * Numbers the entries before dropping empty ones. When a report's file is missing, its snapshot is
 * still entry 1, so an id doesn't shift because a neighbour is empty.
 */
const evidenceOf = ({ id, evidence }: Matter) =>
  evidence.flatMap(({ text, file }, index) => (text || file ? { id: `${id}.${index}`, text, file } : []));

function shown({ desk: { state } }: Call, { id, title, number }: Matter): SafetyCaseSummary {
  return { id, title, number, status: courseOf(state, id).status };
}

function whole(call: Call, matter: Matter): SafetyCase {
  const { state } = call.desk;
  const account = state.accounts.get(matter.about);
  return {
    ...shown(call, matter),
    summary: matter.summary,
    targetLabel: account && `${account.name} \u2066@${account.username}\u2069`,
    evidence: evidenceOf(matter).map(({ id, text, file }) =>
      file ? { id, kind: "file", name: file.name } : { id, kind: "text", text },
    ),
    history: courseOf(state, matter.id).history.map(({ actor, ...step }) => {
      // Staff appear by their code where they have one, otherwise by name. An actor whose account
      // is gone gets the label for a deleted account, so old steps stay readable.
      const { staffIdentity, name = "حساب محذوف" } = state.accounts.get(actor) ?? {};
      return { ...step, actorLabel: staffIdentity?.staffCode ?? name };
    }),
    allowedActions: actionsFor(call, matter),
  };
}

/**
 * The reason is measured after trimming, and 3 and 500 characters are both still accepted. The
 * rights are checked again here because the list of actions sent to the panel may be out of date
 * by the time of the click.
 */
function decide(call: Call, action: string): void {
  const { desk, me, text } = call;
  const matter = matterOf(call, text("id"));
  const reason = text("reason").trim();
  if (reason.length < 3 || reason.length > 500) refuse(400, "اكتب السبب في 3 أحرف على الأقل.", "bad");
  if (!actionsFor(call, matter).includes(action)) refuse(403, "ليست لديك صلاحية لهذا.", "forbidden");
  // Steps such as review have no deed and pass through. A deed that throws stops here, before the
  // status, the history and the audit message record something that didn't happen.
  matter.ends[action]?.(call, reason);
  const course = courseOf(desk.state, matter.id);
  // An ending puts the status back to open. If the same person or message is reported again, the
  // case has the same id and starts open, with its earlier history.
  course.status = STEPS[action] ?? "open";
  course.history.push({ id: desk.newId(), actor: me.id, action, at: desk.now(), reason });
  tellOperations(desk, "audit", [SAFETY_ACTIONS[action], matter.number, me.name].join(" · "));
}

export const endpoints: Endpoints = {
  "GET /admin-safety": (call) => {
    if (call.text("id")) return whole(call, matterOf(call, call.text("id")));
    const queue = call.text("queue");
    // Asks for an own key first, so that an inherited name such as "toString" doesn't pass as a
    // queue.
    if (!Object.hasOwn(SAFETY_QUEUES, queue) || !may(call, `safety.${queue}` as Right))
      refuse(403, "ليست لديك صلاحية لهذا.", "forbidden");
    return {
      cases: mattersOf(call)
        .filter((matter) => matter.queue === queue)
        .map((matter) => shown(call, matter)),
    };
  },

  ...Object.fromEntries(
    Object.keys(SAFETY_ACTIONS).map((action) => [`POST /admin-safety ${action}`, (call: Call) => decide(call, action)]),
  ),

  "GET /admin-safety/evidence/*": (call) => {
    // Searches the caller's own matters, so evidence is reachable just as long as its case is. An
    // id that belongs to a text finds no file and ends in the 404 below.
    const file = mattersOf(call)
      .flatMap(evidenceOf)
      .find(({ id }) => id === call.rest)?.file;
    if (!file) return refuse(404, "لم يعد الملف متاحاً.", "not-found");
    // Somebody sent it to do harm, perhaps: it is kept, never shown.
    const headers = { "content-disposition": "attachment", "x-content-type-options": "nosniff" };
    // The stored type isn't used: a general binary type, together with the two headers, makes a
    // browser save the file and not open it.
    return new Bytes(file.bytes, "application/octet-stream", headers);
  },
};

export const sentences: Sentence[] = [
  ["لم تعد هذه القضية مفتوحة.", "This case is no longer open.", "Bu vaka artık açık değil."],
];
