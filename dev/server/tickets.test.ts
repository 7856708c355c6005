/*
 * Walks support tickets through their rules: who finds and reads them, who may act on them, and
 * how complaints, appeals, delegations and lent builds go. Requests go to `/tickets` for reading
 * and the everyday tools and to `/ticket-workflow` for the longer procedures, while `/messages`
 * holds a ticket's chat. Most tests are sequences on one seeded ticket, in which each step relies
 * on the state that the one before left, so their order matters.
 */
import { expect, it } from "vitest";
import type { TicketAnswer, TicketsAnswer } from "../../src/admin/support/records";
import { DAY_MS } from "./spans";
import { openServer } from "./testServer";
import { makeIdToken } from "./tokens";

const VOICE = "/tickets?id=5a7a0000-0000-4000-8000-000000001046";

// The counts come from the seeded tickets, so a ticket added to the town may change several rows.
it.each([
  ["sara", "", 2],
  ["omar", "", 1],
  ["rami", "", 6],
  ["rami", "view=appeals", 0],
  ["rami", "view=waiting", 1],
  ["rami", "view=archived", 2],
  ["rami", "number=ZV-1046", 1],
  ["ayoubi", "banned=1", 1],
])("%s finds with «%s» the tickets they may see", (who, search, count) => {
  const { value } = openServer().ask<TicketsAnswer>(who, `/tickets?${search}`);
  expect(value.tickets).toHaveLength(count);
});

it("keeps a ticket from who has no part in it", () => {
  const { ask } = openServer();
  // The ticket is hidden with 404, while its chat is refused with 403.
  expect(ask("layla", VOICE).status).toBe(404);
  expect(ask("rami", "/tickets?banned=1").status).toBe(403);
  const chat = "/messages?scope=ticket&id=5a7a0000-0000-4000-8000-000000001046";
  expect(ask("layla", chat).status).toBe(403);
  expect(ask("dana", VOICE).status).toBe(200);
  expect(ask("dana", chat).status).toBe(200);
});

it("ends a task, and the way into everybody's chats, with somebody's place on the staff", () => {
  const { ask } = openServer();
  const chat = "/messages?scope=ticket&id=5a7a0000-0000-4000-8000-000000001046";
  const id = "5a7a0000-0000-4000-8000-000000001046";
  const see = (who: string) => [ask(who, VOICE).status, ask(who, chat).status];
  ask("dana", "/ticket-workflow", { action: "delegate", id, employee: "heba", instruction: "اتصلي به" });
  // Dana goes first, so heba's turn also shows that a task outlives the place of whoever gave it.
  for (const who of ["dana", "heba"]) {
    expect(see(who)).toEqual([200, 200]);
    expect(ask("zaid", "/admin", { action: "role", id: `user-${who}`, role: "member" }).status).toBe(200);
    // The chat is asked for before the ticket, so its refusal can't depend on a ticket request
    // having come first.
    expect(ask(who, chat).status).toBe(403);
    expect(see(who)).toEqual([404, 403]);
  }
});

it("holds each tool behind the right to it", () => {
  const { ask } = openServer();
  const id = "5a7a0000-0000-4000-8000-000000001047";
  const act = (who: string, action: string, more = {}) => ask(who, "/tickets", { id, action, ...more }).status;
  expect(act("rami", "close")).toBe(403);
  expect(act("rami", "claim", { priority: "urgent" })).toBe(200);
  // Rami has claimed it by now, so a second claim is a conflict and not a matter of rights.
  expect(act("dana", "claim")).toBe(409);
  expect(act("rami", "escalate", { reason: "x" })).toBe(400);
  expect(act("rami", "transfer", { username: "sara" })).toBe(404);
  expect(act("rami", "transfer", { username: "SL-1005" })).toBe(200);
  expect(act("rami", "close")).toBe(403);
  const { ticket } = ask<TicketAnswer>("dana", `/tickets?id=${id}`).value;
  // The claim passed with `urgent` in it, yet the priority is unchanged: the extra field had no
  // effect. The assignee shows that SL-1005 is dana's staff number.
  expect(ticket).toMatchObject({ priority: "normal", assigned: "user-dana" });
});

const complaint = {
  action: "draft",
  kind: "staff_misconduct",
  subject: "أُغلقت تذكرتي",
  description: "أُغلقت دون أي رد على سؤالي.",
  reportedStaff: "SP-1006",
  fields: {},
};

it("keeps a complaint from whom it names, and forgets a name that its kind doesn't ask for", () => {
  const { ask } = openServer();
  // Drafts the complaint, checks that dana can't read the draft, submits it and returns what dana
  // and rami then get.
  const send = (kind: string) => {
    const { id } = ask<{ id: string }>("layla", "/ticket-workflow", { ...complaint, kind }).value;
    expect(ask("dana", `/tickets?id=${id}`).status).toBe(404);
    const submit = { action: "submit", id, attachmentIds: [] };
    // Submitting twice must give the same ticket both times and not a second one.
    const sent = [1, 2].map(() => ask<TicketAnswer>("layla", "/ticket-workflow", submit).value.ticket.id);
    expect(sent).toEqual([id, id]);
    return ["dana", "rami"].map((who) => ask(who, `/tickets?id=${id}`).status);
  };
  expect(send("staff_misconduct")).toEqual([200, 404]);
  // The same staff number is sent, but a suggestion names nobody, so rami isn't shut out as above.
  expect(send("suggestion")).toEqual([200, 200]);
});

it("lets somebody else than who closed it decide an appeal, in time", () => {
  const { ask, pass } = openServer();
  const id = "5a7a0000-0000-4000-8000-000000001042";
  const act = (who: string, more: object) => ask(who, "/ticket-workflow", { id, ...more }).status;
  const appeal = { action: "appeal", description: "لم يعد المبلغ الثاني بعد." };
  const decide = { action: "appeal-decide", decision: "accepted", reason: "محقة" };
  expect(act("rami", appeal)).toBe(403);
  expect(act("layla", appeal)).toBe(200);
  // Refused because her first appeal is still undecided.
  expect(act("layla", appeal)).toBe(403);
  // Rami may not decide here, though he is staff, and dana may: the one who closed the ticket is
  // kept out.
  expect(act("rami", decide)).toBe(403);
  expect(act("dana", decide)).toBe(200);
  expect(ask<TicketAnswer>("layla", `/tickets?id=${id}`).value.ticket.status).toBe("open");

  // The accepted appeal opened the ticket again, so it has to be closed anew before a late appeal
  // can be tried.
  ask("dana", "/tickets", { id, action: "close" });
  pass(31 * DAY_MS);
  expect(act("layla", appeal)).toBe(403);
});

it("lets an employee work on one ticket alone, as long as they are asked to", () => {
  const { ask } = openServer();
  const id = "5a7a0000-0000-4000-8000-000000001046";
  const delegate = { action: "delegate", id, employee: "dana", instruction: "تحقق من سجل الأخطاء" };
  expect(ask("rami", "/ticket-workflow", delegate).status).toBe(403);
  expect(ask("ayoubi", "/ticket-workflow", { ...delegate, employee: "sara" }).status).toBe(404);
  expect(ask("ayoubi", "/ticket-workflow", { ...delegate, employee: "rami" }).status).toBe(200);
  const read = () => ask<TicketAnswer>("rami", `/tickets?id=${id}`).value;
  expect(read().workflow?.allowedActions).toContain("escalate");
  // The delegation's id is known only from the ticket's answer, and taking it back needs that id.
  const [given] = read().delegations ?? [];
  ask("ayoubi", "/ticket-workflow", { action: "revoke-delegation", id, delegationId: given?.id });
  // Rami can still read the ticket, but no action is left to him.
  expect(read().workflow?.allowedActions).toEqual([]);
});

it("lends a build to the owner of one ticket, once it is approved and until it is taken back", () => {
  const { ask, server } = openServer();
  const id = "5a7a0000-0000-4000-8000-000000001046";
  const act = (who: string, action: string, more = {}) => ask(who, "/ticket-workflow", { id, action, ...more }).status;
  const offer = () => ask<TicketAnswer>("omar", `/tickets?id=${id}`).value.workflow?.recovery;
  expect(act("dana", "request-recovery", { releaseId: "release-5", reason: "الصوت" })).toBe(404);
  expect(act("dana", "request-recovery", { releaseId: "release-8", reason: "الصوت" })).toBe(200);
  // A request alone offers omar nothing; dana, who made it, can't approve it either.
  expect(offer()).toBeUndefined();
  expect(act("dana", "approve-recovery")).toBe(403);
  expect(act("ayoubi", "approve-recovery")).toBe(200);
  expect(offer()).toMatchObject({ version: "1.1.0", reason: "الصوت" });
  // Built by hand because `ask` puts `/api` before every path, and the download lies outside it.
  const authorization = `Bearer ${makeIdToken({ account: "user-omar", signedInAt: server.now() }, server.now())}`;
  const load = () =>
    server.handle({ method: "GET", url: "/download/release-8.apk", headers: { authorization } }).status;
  expect(load()).toBe(200);
  act("ayoubi", "revoke-recovery");
  // The same token that loaded the build a moment ago now gets 404, so access is looked up at each
  // download.
  expect([load(), offer()]).toEqual([404, undefined]);
});
