/*
 * Checks the rules for tickets as plain functions, without a server or a page. Tables of cases
 * cover the tools a viewer gets, the request made for a list and the problems found with
 * attachments, while single tests cover the server's own list of tools and the filters.
 */
import { expect, it } from "vitest";
import type { AppUser, Ticket } from "../../core/records";
import { attachmentProblem } from "./formal/attachments";
import { findTickets, listQuery, numberSearched, readsTickets, ticketStatus, ticketTools } from "./rules";

const viewer = (fields: Partial<AppUser>) => ({ id: "me", ...fields });
const powers = (read: boolean, assign: boolean) => viewer({ ticketPowers: { read, reply: read, assign } });
/**
 * Open by default, with neither an owner nor an assignee; each case adds only what it is about.
 */
const ticket = (fields: Partial<Ticket> = {}): Ticket => ({
  id: "t",
  number: "ZV-12",
  subject: "الصوت",
  status: "open",
  created_at: 0,
  ...fields,
});
/**
 * The order counts, since the tools are joined and compared as one string.
 */
const ALL = "transfer participant-add participant-remove priority escalate close";

// Each row holds a title, the viewer, what differs in the ticket and the expected tools, where an
// empty string means none.
it.each([
  ["support", viewer({ role: "support" }), {}, "claim"],
  ["support", viewer({ role: "support" }), { assigned: "other" }, ""],
  ["who follows it", viewer({ role: "support" }), { assigned: "me" }, ALL],
  ["who follows it", viewer({ role: "support" }), { assigned: "me", status: "closed" }, "reopen"],
  ["support", viewer({ role: "support" }), { assigned: "other", status: "closed" }, ""],
  ["a support lead", viewer({ role: "support_lead" }), { assigned: "other" }, ALL],
  ["a member who may read", powers(true, false), {}, "claim"],
  ["a member who may only assign", powers(false, true), {}, ""],
  ["its owner", viewer({}), { owner: "me" }, ""],
] as const)("%s may do with a ticket what the rights say", (_, who, fields, tools) => {
  expect(ticketTools(who, ticket(fields)).join(" ")).toBe(tools);
});

it("takes the tools of the formal workflow from the server, but for unknown ones", () => {
  // Every object inherits "toString", so this fails if names are looked up without regard to own
  // keys. The viewer has no role, which shows that the server's word is enough.
  expect(ticketTools(viewer({}), ticket(), ["reopen", "destroy", "toString", 7])).toEqual(["reopen"]);
  // An empty list is an answer too: even an owner gets no tools from their role then.
  expect(ticketTools(viewer({ role: "owner" }), ticket(), [])).toEqual([]);
  expect(readsTickets(powers(true, false))).toBe(true);
});

it("tells where a ticket stands, and counts one that is being closed as open", () => {
  const closing = ticket({ id: "closing", status: "closing", assigned: "me" });
  const closed = ticket({ id: "closed", status: "closed", number: "ZV-34" });
  const tickets = [ticket(), closing, closed];
  expect(tickets.map((one) => ticketStatus(one).tone)).toEqual(["wait", "wait", "done"]);
  const ids = (...search: [Parameters<typeof findTickets>[1], string]) =>
    findTickets(tickets, ...search).map(({ id }) => id);
  expect(ids("open", "")).toEqual(["t", "closing"]);
  // The closing ticket is left out twice over: it is assigned, and its status isn't "open".
  expect(ids("unassigned", "")).toEqual(["t"]);
  // "banned" has no filter of its own on the device, so only the search narrows the three tickets.
  expect(ids("banned", " zv-34 ")).toEqual(["closed"]);
});

// "1041" lacks the "ZV-" and isn't asked for as a number.
it.each([
  ["zv-1041 ", "all", "/tickets?number=ZV-1041"],
  ["1041", "open", "/tickets?number="],
  ["", "banned", "/tickets?number=&banned=1"],
  ["", "delegated", "/tickets?number=&view=delegated"],
] as const)("asks for «%s» under the chip %s", (search, chip, query) => {
  expect(listQuery(chip, numberSearched(search))).toBe(query);
});

const MB = 1_048_576;
const photo = { name: "a.jpg", type: "IMAGE/JPEG", size: MB };
/**
 * "(" is no valid regular expression. The rule after it must still accept the photo, whose type is
 * in upper case on purpose.
 */
const config = {
  attachmentRules: [
    { pattern: "(", max: 0, label: "خطأ" },
    { pattern: "^image/", max: 2 * MB, label: "صورة" },
  ],
};

// Eleven files go over a limit of 10 although the config sets none, and without rules no type is
// allowed.
it.each([
  [[photo], config, ""],
  [Array(11).fill(photo), config, "الحد الأقصى 10 مرفقات."],
  [[photo], {}, "نوع الملف «a.jpg» غير مسموح."],
  [[photo, { ...photo, size: 3 * MB }], config, "صورة «a.jpg» أكبر من 2MB."],
])("names what is wrong with evidence: %#", (files, rules, problem) => {
  expect(attachmentProblem(files, rules)).toBe(problem);
});
