/*
 * Checks the staff's side of the server: reports, appeals against strikes, safety cases, client
 * errors and the numbers on the dashboards. openDesk wraps the requests for reports and strikes,
 * and openCases adds those for safety cases on top of it. The tests usually let one person act and
 * then ask as another, since who may see or decide something matters as much as the outcome.
 * Several of them read the first row right after complaining, and so rely on the newest report
 * being listed first.
 */
import { describe, expect, it } from "vitest";
import type { InsightsAnswer } from "../../src/admin/panel/accounts/AccountInsights";
import type { AppealRow, ReportRow } from "../../src/admin/panel/moderation/queue";
import type { PulseAnswer, StatsAnswer } from "../../src/admin/panel/pulse/AppPulse";
import type { ClientError } from "../../src/admin/panel/pulse/ClientErrorList";
import type { SafetyCase, SafetyCaseSummary } from "../../src/admin/panel/safety/cases";
import type { Message } from "../../src/core/records";
import type { Strike } from "../../src/settings/privacy/StrikesSection";
import { HOUR_MS } from "./spans";
import { openServer } from "./testServer";

/**
 * The id of a direct chat is made of both account ids, joined by "~".
 */
const CHAT = "scope=dm&id=user-omar~user-sara";

function openDesk() {
  const server = openServer();
  const { ask } = server;
  const messages = (who = "sara") => ask<{ messages: Message[] }>(who, `/messages?${CHAT}`).value.messages;
  // "about" is spread last and names either a message or a person; the answer is reduced to its
  // status.
  const complain = (who: string, about: object, reason = "spam") =>
    ask(who, "/reports", { action: "create", reason, note: "", ...about }).status;
  const rows = (who = "zaid") =>
    ask<{ rows: ReportRow[] }>(who, "/admin-resources?section=reports&offset=0").value.rows;
  // "more" comes last, so that a test can replace the empty note or the zero hours.
  const act = (who: string, id: string | undefined, deed: string, more = {}) =>
    ask(who, "/admin-resources", { action: "report-action", id, do: deed, note: "", hours: 0, ...more }).status;
  const strikes = (who: string) => ask<{ strikes: Strike[] }>(who, "/my-strikes").value.strikes;
  return { ...server, messages, complain, rows, act, strikes };
}

describe("reports", () => {
  it("reach the staff, and one decision settles all that are about the same message", () => {
    const { ask, messages, complain, rows, act, strikes } = openDesk();
    // The server starts with reports of its own, so the test compares with this count instead of
    // expecting a fixed number.
    const seeded = rows().length;
    const message = messages().find(({ sender }) => sender === "user-omar");
    const about = { messageId: message?.id };
    // Sara complains twice about one message, and both are taken. Layla isn't part of that chat
    // and gets 404, as if the message didn't exist.
    expect([complain("sara", about), complain("sara", about, "scam"), complain("layla", about)]).toEqual([
      200, 200, 404,
    ]);
    const [report] = rows();
    // Two accepted complaints make one row: the second replaced the reason "spam" with "scam", and
    // target_reports stays at 1.
    expect(rows()).toHaveLength(seeded + 1);
    expect(report).toMatchObject({
      snapshot: message?.text,
      reason: "scam",
      target_name: "عمر حداد",
      target_reports: 1,
    });
    expect(ask<InsightsAnswer>("zaid", "/admin-insights?user=user-omar").value.stats.reportsAgainst).toBe(1);

    // Rami may not even warn. Shihabi may warn, as the next step shows, but not ban. Neither
    // refusal may settle the report, or the warning below would fail.
    expect([act("rami", report?.id, "warn"), act("shihabi", report?.id, "ban")]).toEqual([403, 403]);
    expect(act("shihabi", report?.id, "warn", { note: "لا تكرر الدعوة" })).toBe(200);
    // The warning has closed the report, so even Zaid, who may do more, comes too late.
    expect(act("zaid", report?.id, "delete-message")).toBe(409);
    expect(rows()).toHaveLength(seeded);
    // The note written with the decision is what the warned person reads as the strike's reason.
    expect(strikes("omar")[0]).toMatchObject({ reason: "لا تكرر الدعوة", appeal_status: "" });
    // The person who complained is told that a decision was made, but not which one.
    expect(ask<{ events: object[] }>("sara", "/activity?after=0").value.events.at(-1)).toMatchObject({
      text: "راجع فريق زورفا بلاغك واتخذ قراراً.",
    });
  });

  it("take a message away from everyone, and ban for a time", () => {
    const { ask, pass, messages, complain, rows, act } = openDesk();
    const id = messages().find(({ sender }) => sender === "user-omar")?.id;
    complain("sara", { messageId: id });
    act("zaid", rows()[0]?.id, "delete-message");
    // The message keeps its place in the chat: its text is emptied and deleted_at is set, so
    // omar's list still has an entry with this id.
    expect(messages("omar").find((one) => one.id === id)).toMatchObject({ text: "", deleted_at: expect.any(Number) });
    complain("sara", { targetUser: "user-omar" });
    act("zaid", rows()[0]?.id, "ban", { hours: 24 });
    expect(ask("omar", "/features").status).toBe(403);
    // Another report makes it longer, never shorter.
    complain("layla", { targetUser: "user-omar" });
    // One hour would end before the running 24, so it gets 409 and leaves the report open. That is
    // why the same row can then be used for the 48 hours.
    expect([1, 48].map((hours) => act("zaid", rows()[0]?.id, "ban", { hours }))).toEqual([409, 200]);
    // No time passed between the two bans, so the longer one ends 48 hours after both: at 47 omar
    // is still kept out, and one hour more lets him in.
    pass(47 * HOUR_MS);
    expect(ask("omar", "/features").status).toBe(403);
    pass(HOUR_MS);
    expect(ask("omar", "/features").status).toBe(200);
  });

  it("stay hidden from those whom they name", () => {
    const { complain, rows, act } = openDesk();
    complain("sara", { targetUser: "user-shihabi" });
    const id = rows()[0]?.id;
    expect(rows("shihabi").some((one) => one.id === id)).toBe(false);
    // Hiding the row isn't enough, as the id could be known some other way; the action itself has
    // to refuse too.
    expect(act("shihabi", id, "dismiss")).toBe(409);
    expect(act("ayoubi", id, "warn")).toBe(200);
  });
});

it("an appeal is decided once, by somebody else", () => {
  const { ask, strikes } = openDesk();
  const appeals = () => ask<{ appeals: AppealRow[] }>("shihabi", "/appeals").value.appeals;
  const decide = (id: string | undefined, status: string) =>
    ask("shihabi", "/appeals", { action: "decide", id, status }).status;
  ask("omar", "/my-strikes", { action: "appeal", id: "strike-flood", text: "كانت دعوة عرس." });
  const [appeal] = appeals();
  expect(appeal).toMatchObject({ name: "عمر حداد", appeal_text: "كانت دعوة عرس." });
  // An unknown status is turned down with 400 and leaves the appeal open. The acceptance then
  // counts, and the later rejection gets 409 without changing it.
  expect([decide(appeal?.id, "maybe"), decide(appeal?.id, "accepted"), decide(appeal?.id, "rejected")]).toEqual([
    400, 200, 409,
  ]);
  expect(strikes("omar")[0]?.appeal_status).toBe("accepted");
});

describe("safety cases", () => {
  const openCases = () => {
    const desk = openDesk();
    const { ask } = desk;
    const cases = (who: string, queue: string) =>
      ask<{ cases?: SafetyCaseSummary[] }>(who, `/admin-safety?queue=${queue}`).value.cases;
    const read = (who: string, id = "") => ask<SafetyCase>(who, `/admin-safety?id=${encodeURIComponent(id)}`);
    // The default reason is one the server accepts, so a test passes its own only when the reason
    // is what it checks.
    const decide = (who: string, id: string | undefined, action: string, reason = "بعد المراجعة") =>
      ask(who, "/admin-safety", { action, id, reason }).status;
    return { ...desk, cases, read, decide };
  };

  it("open only to those with the queue's own right, with evidence to keep", () => {
    const { ask, server, cases, read } = openCases();
    // Without the right to a queue the answer has no cases at all, which differs from an empty
    // list. "constructor" is a name every plain object inherits, so a careless lookup by queue
    // name would find something there.
    expect([cases("ayoubi", "security"), cases("heba", "appeals"), cases("heba", "constructor")]).toEqual([
      undefined,
      undefined,
      undefined,
    ]);
    const id = cases("heba", "security")?.[0]?.id;
    // The answer is 404 and not 403, so it doesn't give away that such a case exists.
    expect(read("ayoubi", id).status).toBe(404);
    const file = read("heba", id).value.evidence.find(({ kind }) => kind === "file");
    const path = `/admin-safety/evidence/${encodeURIComponent(file?.id ?? "")}`;
    expect(ask("heba", path).text).toContain("دمشق");
    expect(ask("ayoubi", path).status).toBe(404);
    // This goes to the server directly, without the headers that ask would send for a person, and
    // so gets 401 for want of an account.
    expect(server.handle({ method: "GET", url: `/api${path}`, headers: {} }).status).toBe(401);
  });

  it("go up to who may restrict accounts, and end where they came from", () => {
    const { rows, cases, read, decide } = openCases();
    const id = cases("heba", "reports")?.[0]?.id;
    // The warning with a two-letter reason gets 400 and accepting gets 403. Both leave the case
    // open, so that it can still be escalated.
    expect([decide("heba", id, "warn", "لا"), decide("heba", id, "accept"), decide("heba", id, "escalate")]).toEqual([
      400, 403, 200,
    ]);
    // Heba can still read the case she has passed on, but has nothing left to do in it.
    expect(read("heba", id).value).toMatchObject({ status: "escalated", allowedActions: [] });
    const before = rows().length;
    expect(decide("zaid", id, "restrict")).toBe(200);
    // The case and the row in the list of reports are two views of one thing: restricting the
    // account from here takes the report away there.
    expect(rows()).toHaveLength(before - 1);
    expect(cases("heba", "reports")?.some((one) => one.id === id)).toBe(false);
  });

  it("keep a complaint from whom it is about", () => {
    const { ask, cases, decide } = openCases();
    const words = { subject: "رد غير لائق", description: "كتب لي كلاماً جارحاً.", displayName: "", fields: {} };
    const draft = { action: "draft", kind: "staff_misconduct", reportedStaff: "heba", ...words };
    const { value } = ask<{ id: string }>("sara", "/ticket-workflow", draft);
    // A draft isn't shown to the staff until it is submitted.
    expect(cases("zaid", "staff")).toEqual([]);
    ask("sara", "/ticket-workflow", { action: "submit", id: value.id, attachmentIds: [] });
    // Heba gets an empty list and not undefined: the queue is open to her, and only the case about
    // herself is left out.
    expect(cases("heba", "staff")).toEqual([]);
    const id = cases("zaid", "staff")?.[0]?.id;
    expect(decide("heba", id, "dismiss")).toBe(404);
    expect(decide("zaid", id, "resolve")).toBe(200);
    expect(cases("zaid", "staff")).toEqual([]);
  });
});

it("what breaks on a phone is counted by its code, and managers drop it", () => {
  const { ask } = openServer();
  const faults = (who = "rami") => ask<{ errors: ClientError[] }>(who, "/client-errors").value.errors;
  // The two messages differ only in their number. They count as one fault, which shows the message
  // that came last.
  for (const line of [7, 99])
    ask("sara", "/client-errors", { scope: "chat", message: `row ${line} is gone`, stack: "", component: "" });
  const [fault] = faults();
  expect(fault).toMatchObject({ count: 2, message: "row 99 is gone" });
  expect(faults("sara")).toBeUndefined();
  // Rami can read the faults but not clear them; Ayoubi may do both things that follow.
  expect(ask("rami", "/client-errors", { action: "clear" }).status).toBe(403);
  ask("ayoubi", "/client-errors", { action: "resolve", code: fault?.code });
  expect(faults().some(({ code }) => code === fault?.code)).toBe(false);
  ask("ayoubi", "/client-errors", { action: "clear" });
  expect(faults()).toEqual([]);
});

it("the pulse counts what is there", () => {
  const { ask } = openServer();
  const { pulse, top } = ask<PulseAnswer>("shihabi", "/admin-insights").value;
  expect(pulse).toMatchObject({ newToday: 1, openReports: 2, activeBans: 1, suspended: 0 });
  expect(top[0]?.n).toBeGreaterThan(top[1]?.n ?? 0);
  const { users } = ask<StatsAnswer>("shihabi", "/admin-stats").value.series;
  expect(users).toHaveLength(14);
  // The series covers 14 days and ends with the current day of the test's clock.
  expect(users.at(-1)).toEqual({ day: "2027-01-04", n: 1 });
  expect([ask("rami", "/admin-insights").status, ask("rami", "/admin-stats").status]).toEqual([403, 403]);
});
