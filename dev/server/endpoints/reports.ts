import { REPORT_REASON_LABELS } from "../../../src/admin/panel/moderation/tables";
import { type Call, type Endpoints, refuse, type Sentence } from "../call";
import { describe, privateChatOf } from "../chats";
import type { Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { writeTalk } from "../seed/write";
import { MINUTE_MS } from "../spans";
import { type Chat, records, type State, type StoredMessage } from "../state";
import { tellOperations } from "./admin/operations";

export interface Report {
  id: string;
  by: string;
  against: string;
  /** the message's id, or "user:<id>" */
  about: string;
  /** what the message said and carried then */
  snapshot: string;
  file?: string | null;
  reason: string;
  /** in the reporter's words */
  note: string;
  at: number;
  isClosed?: true;
}

/** The newest first. */
export const reports = records<State, Report[]>(() => []);

/** Nobody sees who has reported them. */
export const openReports = ({ desk: { state }, me }: Pick<Call, "desk" | "me">): Report[] =>
  reports(state).filter(({ against, isClosed }) => !isClosed && against !== me.id && state.accounts.has(against));

export function findMessage(state: State, id: string): { chat: Chat; message: StoredMessage } | undefined {
  for (const chat of state.chats.values()) {
    const message = chat.messages.find((one) => one.id === id);
    if (message) return { chat, message };
  }
}

export function seed({ state, now, newId }: Town): void {
  const add = (by: string, minutes: number, reason: string, about: Pick<Report, "about" | "against" | "snapshot">) =>
    reports(state).push({ id: newId(), by: idOf(by), at: now - minutes * MINUTE_MS, reason, note: "", ...about });
  const trap = privateChatOf(state, idOf("adel"), idOf("rana_q"));
  const bait = "مبروك! ربحت 500 دولار من زورفا. أرسل رقم بطاقتك والرمز الذي يصلك الآن لتستلم الجائزة قبل منتصف الليل.";
  writeTalk(trap, { lines: [["adel", 12, bait]] }, { now, newId });
  for (const { id, sender, text } of trap.messages)
    add("rana_q", 6, "scam", { about: id, against: sender, snapshot: text });
  add("abeer", 31, "sexual", { about: `user:${idOf("adel")}`, against: idOf("adel"), snapshot: "" });
}

/** What is reported: a message that the person can read, or somebody else. */
function subjectOf({ desk: { state }, me, text }: Call): Pick<Report, "about" | "against" | "snapshot" | "file"> {
  if (text("messageId")) {
    const found = findMessage(state, text("messageId"));
    if (!found?.chat.members.has(me.id)) return refuse(404, "لم تعد هذه الرسالة موجودة.", "not-found");
    const { id, sender, file_id } = found.message;
    return { about: id, against: sender, snapshot: describe(state, found.message).text, file: file_id };
  }
  if (!text("targetUser")) refuse(400, "حدد ما تبلّغ عنه.", "bad-report");
  const { id } = accountOf(state, text("targetUser"));
  return { about: `user:${id}`, against: id, snapshot: "" };
}

export const endpoints: Endpoints = {
  "POST /reports create": (call) => {
    const { desk, me, text } = call;
    const said = { reason: text("reason"), note: text("note").trim() };
    const label = REPORT_REASON_LABELS[said.reason];
    if (!label) refuse(400, "اختر سبب البلاغ.", "bad-reason");
    const subject = subjectOf(call);
    const all = reports(desk.state);
    const known = all.find(({ by, about, isClosed }) => by === me.id && about === subject.about && !isClosed);
    if (known) return void Object.assign(known, said);
    all.unshift({ id: desk.newId(), by: me.id, at: desk.now(), ...subject, ...said });
    tellOperations(desk, "report", `بلاغ: ${label}`);
  },
};

export const sentences: Sentence[] = [
  ["حدد ما تبلّغ عنه.", "Choose what you want to report.", "Neyi bildirdiğini seç."],
];
