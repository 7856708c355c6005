/*
 * Tests how the support screen treats answers that arrive late, repeat themselves, or belong to
 * another question. Polling is under the tests' control: the timer is replaced by a function they
 * call themselves, and the forms and the ticket page are left empty because only the list and the
 * help matter here. Redraws are measured through the mocked time format, which a row calls when it
 * is drawn.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import type { AppUser, Ticket } from "../../core/records";
import { show } from "../../ui/testScreen";
import { Support } from "./Support";

/**
 * `poll` is a placeholder until the screen registers its own function through `everyVisible`;
 * `draws` counts drawn rows.
 */
const phone = vi.hoisted(() => ({ api: vi.fn(), poll: () => {}, draws: vi.fn(() => "أمس") }));
vi.mock("../../core/app", async (original) => ({ ...(await original<object>()), api: phone.api }));
vi.mock("../../core/everyVisible", () => ({
  everyVisible(_: unknown, run: () => void) {
    phone.poll = run;
  },
}));
vi.mock("../../settings/language/format", () => ({ relativeTime: phone.draws }));
vi.mock("./ticket/TicketPage", () => ({ TicketPage: () => null }));
vi.mock("./formal/WorkflowTicketForm", () => ({ WorkflowTicketForm: () => null }));
vi.mock("./NewTicketForm", () => ({ NewTicketForm: () => null }));

/**
 * Makes a new object each time, as a parsed answer would, so equal tickets are never the same
 * object.
 */
const ticket = (number: number, more: Partial<Ticket> = {}): Ticket => ({
  id: `${number}`,
  number: `ZV-${number}`,
  subject: `طلب ${number}`,
  status: "open",
  owner: "omar",
  created_at: 0,
  ...more,
});
const rami = { id: "rami", role: "support" } as AppUser;
const rows = () => page.getByRole("button", { name: /ZV-/ }).elements().length;

async function openList() {
  show(<Support profile={rami} onOpenTicket={() => {}} notify={() => {}} workflowEnabled={false} />);
  await page.getByRole("tab", { name: /^قائمة الدعم/ }).click();
}

beforeEach(() => {
  phone.api.mockReset();
});

it("redraws only the ticket that a poll changes, and none when it brings nothing new", async () => {
  phone.api.mockImplementation(async () => ({ tickets: [1, 2, 3].map((number) => ticket(number)) }));
  await openList();
  await expect.poll(rows).toBe(3);
  // Drops the draws of the first load, so that only those caused by the polls are counted.
  phone.draws.mockClear();
  phone.poll();
  phone.api.mockImplementation(async () => ({ tickets: [ticket(1), ticket(2, { assigned: "rami" }), ticket(3)] }));
  phone.poll();
  await expect.element(page.getByText("قيد المتابعة")).toBeVisible();
  // Ticket 2 alone has changed. Tickets 1 and 3 come as new objects with equal content and must
  // not be drawn again.
  expect(phone.draws).toHaveBeenCalledTimes(1);
});

it("keeps a ticket that was found by its number until the search is cleared", async () => {
  const all = [ticket(1), ticket(2)];
  phone.api.mockImplementation(async (path: string) => {
    if (path.includes("ZV-900")) return { tickets: [ticket(900)] };
    return { tickets: path.includes("ZV-") ? [] : all };
  });
  await openList();
  const search = page.getByRole("searchbox");
  await search.fill("zv-900");
  // Typing only filters what is loaded, and neither ticket fits. The server is asked for the
  // number once the form is submitted.
  expect(rows()).toBe(0);
  (search.element().closest("form") as HTMLFormElement).requestSubmit();
  await expect.poll(rows).toBe(1);
  phone.poll();
  // The three calls are the first list, the search and the poll. The poll must repeat the number,
  // or its answer would replace the found ticket with the ordinary list.
  await vi.waitFor(() => expect(phone.api).toHaveBeenCalledTimes(3));
  expect(phone.api).toHaveBeenLastCalledWith("/tickets?number=ZV-900");
  expect(rows()).toBe(1);
  await search.fill("zv-901");
  (search.element().closest("form") as HTMLFormElement).requestSubmit();
  await vi.waitFor(() => expect(phone.api).toHaveBeenLastCalledWith("/tickets?number=ZV-901"));
  await expect.element(page.getByText("لا نتائج مطابقة")).toBeVisible();
  // Waits a frame, so that a wrong text drawn just after the right one would be caught. A search
  // without a hit must not claim that there are no tickets at all.
  await new Promise(requestAnimationFrame);
  expect(page.getByText("لا توجد تذاكر بعد").query()).toBeNull();
  // Other words look through all tickets again, without another press.
  await search.fill("2");
  await expect.poll(rows).toBe(1);
  await page.getByRole("button", { name: "مسح البحث" }).click();
  await expect.element(search).toHaveFocus();
  await expect.poll(rows).toBe(2);
});

it("tells of all one's tickets, whichever part the list shows", async () => {
  // Only queries with "view=" are answered with nothing, which makes the appeals an empty part of
  // a list that isn't empty.
  phone.api.mockImplementation(async (path: string) => ({ tickets: path.includes("view=") ? [] : [ticket(1)] }));
  const omar = { id: "omar", role: "member" } as AppUser;
  show(<Support profile={omar} onOpenTicket={() => {}} notify={() => {}} workflowEnabled />);
  await page.getByRole("tab", { name: /^تذاكري/ }).click();
  await page.getByRole("tab", { name: "الاعتراضات" }).click();
  await expect.element(page.getByText("لا نتائج مطابقة")).toBeVisible();
  await page.getByRole("tab", { name: "المساعدة" }).click();
  // The help tab still offers ticket 1, so it can't be using the empty answer that the list was
  // showing last.
  await expect.element(page.getByRole("button", { name: /ZV-1/ })).toBeVisible();
});

it("never shows the last chip's tickets under another one, nor a failure as an empty list", async () => {
  let answerPoll = (_: object) => {};
  phone.api.mockImplementation(async () => ({ tickets: [ticket(1)], canBanned: true }));
  await openList();
  await expect.poll(rows).toBe(1);
  // Holds back the answer to one poll until `answerPoll` is called; the calls after it fail.
  phone.api.mockImplementationOnce(() => new Promise((resolve) => (answerPoll = resolve)));
  phone.poll();
  phone.api.mockRejectedValue(new Error("انقطع الاتصال."));
  await page.getByRole("tab", { name: "المحظورون" }).click();
  // The old question is answered after the chip has changed. Its ticket belongs to the former chip
  // and must not show up under this one.
  answerPoll({ tickets: [ticket(1)], canBanned: true });
  await expect.element(page.getByRole("alert")).toHaveTextContent("انقطع الاتصال.");
  expect(rows()).toBe(0);
  // The chip depends on `canBanned`, which no answer confirms now. It has to outlast the failure,
  // or the selected chip would disappear.
  await expect.element(page.getByRole("tab", { name: "المحظورون", selected: true })).toBeVisible();
  expect(page.getByText("لا توجد تذاكر بعد").elements()).toEqual([]);
});
