/*
 * Works through two queues, reports about people or messages and appeals against warnings. Each
 * decision looks its case up among the open ones again, so one that was decided meanwhile ends in
 * a 409 and not in a second deed. `decideReport` carries out the deed first, then closes the
 * reports, tells those who made them and leaves a line for the audit. `decideAppeal` marks the
 * warning itself and tells its owner.
 */
import type { AppealRow, ReportRow } from "../../../../src/admin/panel/moderation/queue";
import { REPORT_ACTIONS, REPORT_REASON_LABELS, type ReportAction } from "../../../../src/admin/panel/moderation/tables";
import { type Call, type Desk, type Endpoints, refuse, type Sentence } from "../../call";
import { erase, tellChat, touch } from "../../chats";
import { tellPerson } from "../../news";
import { accountOf } from "../../people";
import { behind, forbid, may, mayTouch } from "../../staff";
import { findMessage, openReports, type Report, reports } from "../reports";
import { warn, warnings } from "../strikes";
import { ban } from "./accounts";
import { tellOperations } from "./operations";

/**
 * The most reports in one answer; `offset` leads to the next ones.
 */
const PAGE = 300;
const LONGEST_NOTE = 300;

function deleteMessage(desk: Desk, id: string): void {
  // If the message is gone, the 404 ends the whole decision and its reports stay open.
  const { chat, message } = findMessage(desk.state, id) ?? refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");
  erase(message, desk.now());
  touch(chat, message, desk.now());
  tellChat(desk, chat, "message", message.sender);
}

export interface Decision {
  deed: ReportAction;
  note: string;
  /** of a ban; 0: for good */
  hours: number;
}

/** Decides all that is open about the same message or person, and tells those who reported it. */
export function decideReport(call: Call, { about, against, reason }: Report, { deed, note, hours }: Decision): void {
  const { desk, me } = call;
  const account = accountOf(desk.state, against);
  if (deed === "delete-message") deleteMessage(desk, about);
  else if (deed !== "dismiss") {
    // A warning or a ban falls on the person, so the right to touch that account is asked first.
    if (!mayTouch(call, account)) forbid();
    // The note goes before the label of the reason, and the bare reason serves where there is no
    // label.
    const said = note || (REPORT_REASON_LABELS[reason] ?? reason);
    if (deed === "warn") warn(desk, account, said);
    else ban(call, account, { scope: "account", hours, reason: said });
  }
  // Comes after the deed on purpose: if that was refused, no report has been closed. When three
  // people reported the same message, one decision closes all three reports and each of them hears
  // of it.
  for (const report of reports(desk.state)) {
    if (report.about !== about || report.isClosed) continue;
    report.isClosed = true;
    tellPerson(desk, report.by, "راجع فريق زورفا بلاغك واتخذ قراراً.");
  }
  // Written for each deed, a dismissal too: what was done, to whom and by whom.
  tellOperations(desk, "audit", [REPORT_ACTIONS[deed], `@${account.username}`, me.name].join(" · "));
}

/**
 * `account` is the id that leads back to the warning's owner. "GET /appeals" takes it out before
 * answering.
 */
export interface Appeal extends AppealRow {
  account: string;
}

/** Against warnings, the latest first. Nobody decides their own. */
export const openAppeals = ({ desk: { state }, me }: Pick<Call, "desk" | "me">): Appeal[] =>
  [...state.accounts.values()]
    .filter(({ id }) => id !== me.id)
    .flatMap((account) =>
      warnings(account).flatMap(({ id, reason, created_at, appeal_status, appeal }) =>
        appeal && appeal_status === "pending"
          ? {
              id,
              account: account.id,
              name: account.name,
              reason,
              created_at,
              appeal_status,
              appeal_at: appeal.at,
              appeal_text: appeal.text,
            }
          : [],
      ),
    )
    .sort((one, other) => (other.appeal_at ?? 0) - (one.appeal_at ?? 0));

export function decideAppeal(call: Call, id: string, status: string): void {
  if (status !== "accepted" && status !== "rejected") refuse(400, "خيار غير معروف.");
  // `openAppeals` leaves out the caller's own appeals and the decided ones, so both end in the
  // same refusal below.
  const appeal = openAppeals(call).find((one) => one.id === id);
  // A missing appeal gives no owner and so no warning, which lets one check cover all three.
  const owner = call.desk.state.accounts.get(appeal?.account ?? "");
  const warning = owner && warnings(owner).find((one) => one.id === id);
  if (!warning) refuse(409, "بُتّ في هذا الاعتراض من قبل.", "decided");
  // Written to the stored warning, as the appeal is only a copy made for the list. From here on it
  // is no longer pending and leaves the queue.
  warning.appeal_status = status;
  tellPerson(call.desk, owner.id, "راجع فريق زورفا اعتراضك.");
}

export const endpoints: Endpoints = behind("moderation", {
  "GET /admin-resources": (call) => {
    if (call.text("section") !== "reports") return refuse(404, "هذه الخدمة غير موجودة.", "not-found");
    const { state } = call.desk;
    const counts = new Map<string, number>();
    // Counts closed reports as well, so `target_reports` tells how often a person was reported in
    // all, not how many cases are open.
    for (const { against } of reports(state)) counts.set(against, (counts.get(against) ?? 0) + 1);
    const offset = call.number("offset");
    // An offset of 300 gives the 301st to the 600th open report.
    const rows = openReports(call).slice(offset, offset + PAGE);
    return {
      rows: rows.map(
        ({ id, by, against, about, snapshot, reason, at }): ReportRow => ({
          id,
          status: "open",
          created_at: at,
          message_id: about,
          snapshot,
          reason,
          target_name: state.accounts.get(against)?.name,
          target_reports: counts.get(against) ?? 0,
          reporter_name: state.accounts.get(by)?.name,
        }),
      ),
    };
  },

  "POST /admin-resources report-action": (call) => {
    const { text, number } = call;
    const deed = text("do") as ReportAction;
    // Checked before `deed` serves as a key: an inherited name such as "toString" isn't an action.
    if (!Object.hasOwn(REPORT_ACTIONS, deed)) refuse(400, "خيار غير معروف.");
    // A ban needs this right on top of access to the queue.
    if (deed === "ban" && !may(call, "accounts.restrict")) forbid();
    const report = openReports(call).find(({ id }) => id === text("id"));
    if (!report) return refuse(409, "بُتّ في هذا البلاغ من قبل.", "decided");
    // `hours` has a meaning for a ban alone. The note is trimmed before it is cut, so spaces at
    // its start don't use up the 300 characters.
    decideReport(call, report, { deed, note: text("note").trim().slice(0, LONGEST_NOTE), hours: number("hours") });
  },

  "GET /appeals": (call) => ({ appeals: openAppeals(call).map(({ account: _, ...appeal }) => appeal) }),
  "POST /appeals decide": (call) => decideAppeal(call, call.text("id"), call.text("status")),
});

export const sentences: Sentence[] = [
  ["بُتّ في هذا البلاغ من قبل.", "This report was decided already.", "Bu bildirim zaten karara bağlandı."],
  ["بُتّ في هذا الاعتراض من قبل.", "This appeal was decided already.", "Bu itiraz zaten karara bağlandı."],
  [
    "راجع فريق زورفا بلاغك واتخذ قراراً.",
    "The ZORVA team has decided about your report.",
    "ZORVA ekibi bildirimini karara bağladı.",
  ],
  ["راجع فريق زورفا اعتراضك.", "The ZORVA team has decided your appeal.", "ZORVA ekibi itirazını karara bağladı."],
];
