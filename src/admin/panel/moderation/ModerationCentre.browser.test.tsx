/*
 * Runs the whole moderation screen in a browser with only `api` replaced. Each test fills
 * `answers` by path, shows the screen, acts through its buttons and tabs, and then checks what is
 * visible, what was notified or what was posted. Answers are looked up at the moment of each call,
 * so changing them halfway through a test plays a server that has changed.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ApiError } from "../../../core/server/answer";
import { button, show } from "../../../ui/testScreen";
import { ModerationCentre } from "./ModerationCentre";
import type { ReportRow } from "./queue";

/**
 * `vi.mock` is moved above the imports, so the mock it uses must be created by `vi.hoisted` to
 * exist by then.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
// Everything else in the module stays real; only `api` is exchanged.
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
/**
 * Must equal the path the component asks for, letter by letter. Another one would find no prepared
 * answer and get an empty object without rows.
 */
const REPORTS = "/admin-resources?section=reports&offset=0";
/**
 * Each id gets its own `message_id`, because settling a report removes all rows about the same
 * message. A test that wants two reports to go together sets it itself.
 */
const report = (id: string, more: Partial<ReportRow> = {}): ReportRow => ({
  id,
  status: "open",
  created_at: 1,
  message_id: `message-${id}`,
  snapshot: `قال ${id}`,
  reason: "scam",
  target_reports: 2,
  ...more,
});

/** What the server answers by path; an error is a failure, also for posts. */
let answers: Record<string, unknown>;
// The reset also takes away the mock's implementation, so it has to be given again before each
// test.
beforeEach(() => {
  vi.resetAllMocks();
  answers = { [REPORTS]: { rows: [] }, "/appeals": { appeals: [] }, "/tickets": { tickets: [] } };
  api.mockImplementation(async (path: string, body?: object) => {
    // A call with a body is looked up under "POST " and its path, so loading and deciding on the
    // same path can be answered differently. An unprepared post succeeds with an empty object.
    const answer = answers[body ? `POST ${path}` : path];
    if (answer instanceof Error) throw answer;
    return answer ?? {};
  });
});
const centre = (manager = true) =>
  show(<ModerationCentre manager={manager} notify={notify} onOpenTickets={() => {}} />).host;
/**
 * The bodies of all posts in the order they were sent; calls without a body are loads and are left
 * out.
 */
const posted = () => api.mock.calls.flatMap(([, body]) => (body ? [body] : []));

it("never takes a failure for an empty queue", async () => {
  answers["/appeals"] = new Error("الخادم متوقف.");
  answers[REPORTS] = { rows: [report("a")] };
  centre();
  await expect.element(page.getByText("قال a")).toBeVisible();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر تحميل الاعتراضات. · الخادم متوقف.");
  await page.getByRole("tab", { name: "اعتراضات" }).click();
  // The appeals tab has no rows here, but its load failed, so it must not claim to be empty.
  expect(page.getByText("الطابور فارغ").query()).toBeNull();
  await page.getByRole("tab", { name: "تذاكر" }).click();
  await expect.element(page.getByText("الطابور فارغ")).toBeVisible();
  // The failure belongs to appeals and is not repeated on the tickets tab.
  expect(page.getByRole("alert").query()).toBeNull();

  answers["/appeals"] = { appeals: [] };
  await page.getByRole("tab", { name: "اعتراضات" }).click();
  await button("إعادة المحاولة").click();
  await expect.element(page.getByText("الطابور فارغ")).toBeVisible();
});

it("says why there is nothing at all, and tries again", async () => {
  // A copy is needed: the loop below overwrites the entries of `answers` itself, and the healthy
  // ones are put back later.
  const { ...healthy } = answers;
  for (const path of Object.keys(answers)) answers[path] = new Error("لا شبكة.");
  centre();
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا شبكة.");
  expect(page.getByText("الطابور فارغ").query()).toBeNull();
  answers = healthy;
  await button("إعادة المحاولة").click();
  await expect.element(page.getByText("الطابور فارغ")).toBeVisible();
});

it("offers what can be done: no message to delete of a person, no ban by who isn't a manager", async () => {
  answers[REPORTS] = { rows: [report("a", { message_id: "user:adel", snapshot: "", reason: "rude" })] };
  const host = centre(false);
  await expect.element(page.getByText("بلاغ عن ملف شخصي")).toBeVisible();
  // The report is about a person and the viewer is no manager, so of the four buttons only warning
  // and dismissing remain.
  expect([...host.querySelectorAll(".zv-decide button")].map(({ textContent }) => textContent)).toEqual([
    "تحذير",
    "تجاهل",
  ]);
  // "rude" appears as it came, since a reason without a label is shown raw. The single dots stand
  // for the one character on each side that isolates the name.
  expect(host.querySelector(".zv-q p")?.textContent).toMatch(/^rude · ضد .؟. \(×2\)/);
});

it("names whom it bans, for a day at first, and closes when a colleague has decided", async () => {
  answers[REPORTS] = { rows: [report("a", { target_name: "عادل" }), report("b", { target_name: "عمر" })] };
  centre();
  await button("حظر الحساب").first().click();
  await page.getByLabelText("المدة").selectOptions("دائم");
  // Set before confirming, so that the next load no longer brings the report the colleague has
  // settled.
  answers[REPORTS] = { rows: [report("b", { target_name: "عمر" })] };
  answers["POST /admin-resources"] = new ApiError("بُتّ في هذا البلاغ من قبل.", 409);
  await button("تأكيد").click();
  await expect.poll(() => page.getByRole("dialog").query()).toBeNull();
  expect(notify).toHaveBeenLastCalledWith("بُتّ في هذا البلاغ من قبل.", "bad");
  await button("حظر الحساب").click();
  await expect.element(page.getByRole("dialog", { name: "حظر الحساب" }).getByText("عمر")).toBeVisible();
  // The permanent term chosen for the first report must not carry over: a newly opened dialog
  // starts with a day again.
  await expect.element(page.getByLabelText("المدة")).toHaveDisplayValue("يوم");
});

// Reports "a" and "b" share one message, so banning over "a" must take "b" out too and leave only
// "c".
it("bans for as long as was chosen, and warns without any term", async () => {
  answers[REPORTS] = {
    rows: [report("a"), report("b", { message_id: "message-a", snapshot: "مرة أخرى" }), report("c")],
  };
  answers["POST /admin-resources"] = new Error("لا يمكنك.");
  centre();
  await button("حظر الحساب").first().click();
  await page.getByLabelText("المدة").selectOptions("دائم");
  await page.getByLabelText("ملاحظة (يراها صاحب الحساب)").fill("احتيال");
  await button("تأكيد").click();
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("لا يمكنك.");
  // An ordinary failure keeps the dialog open with its note, so the second attempt below changes
  // only the term.
  await expect.element(page.getByLabelText("ملاحظة (يراها صاحب الحساب)")).toHaveValue("احتيال");

  // It was done, but the queue can't be loaded anew: whatever is settled leaves all the same.
  delete answers["POST /admin-resources"];
  answers[REPORTS] = new Error("down");
  await page.getByLabelText("المدة").selectOptions("أسبوع");
  await button("تأكيد").click();
  await expect.poll(() => page.getByText("مرة أخرى").query()).toBeNull();
  await button("تحذير").click();
  await expect.element(page.getByLabelText("ملاحظة (يراها صاحب الحساب)")).toHaveValue("");
  await button("تأكيد").click();
  // Three posts: the refused ban, the one that went through, and the warning.
  await expect.poll(() => posted().length).toBe(3);
  // The permanent ban is sent as 0 hours and the week as 168. The warning carries 0 as well,
  // although the dialog's own term starts at a day.
  const ban = { action: "report-action", id: "a", do: "ban", note: "احتيال", hours: 0 };
  expect(posted()).toEqual([
    ban,
    { ...ban, hours: 168 },
    { action: "report-action", id: "c", do: "warn", note: "", hours: 0 },
  ]);
});
