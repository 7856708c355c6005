/*
 * Drives the safety centre in a browser against a mocked api, from choosing a queue to deciding a
 * case. Many answers are queued one by one, so the order and number of requests is part of what is
 * tested: an additional request would take the answer meant for the next. The later tests settle
 * requests by hand to check answers that arrive after somebody has moved on.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ApiError } from "../../../core/server/answer";
import { button, show } from "../../../ui/testScreen";
import { evidenceFileName, type SafetyCase } from "./cases";
import { SafetyCentre } from "./SafetyCentre";

/**
 * vi.mock is hoisted above the imports, so its factory can only use a function that vi.hoisted has
 * made by then.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
// Only api is replaced; everything else in the module stays real.
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
const centre = (...queues: string[]) => show(<SafetyCentre queues={queues} notify={notify} />);
const summary = { id: "7", title: "دخول من بلدين", number: "SC-7", status: "open" };
const one: SafetyCase = {
  ...summary,
  evidence: [{ id: "7.0", kind: "text", text: "21:04 دمشق" }],
  history: [],
  allowedActions: ["restrict", "dance", "dismiss"],
};

// A reset also drops queued answers, so one left over can't leak into the next test.
beforeEach(() => vi.resetAllMocks());

it("offers only the queues that it knows", async () => {
  api.mockResolvedValue({});
  // "constructor" is found on every plain object through its prototype, so this fails if the
  // lookup stops asking for own properties.
  const { redraw } = centre("gossip", "appeals", "constructor");
  await expect.element(page.getByText("لا توجد قضايا معروضة.")).toBeVisible();
  expect(api.mock.calls).toEqual([["/admin-safety?queue=appeals"]]);
  redraw(<SafetyCentre queues={["gossip"]} notify={notify} />);
  await expect.element(page.getByText("لا توجد صلاحيات مراجعة ممنوحة.")).toBeVisible();
});

it("drops what comes for a queue that was left, and never shows a failure as an empty one", async () => {
  // Each request stays pending under its path until the test settles it, which lets the first
  // queue answer after it was left.
  const answers = new Map<string, { resolve(answer: object): void; reject(error: Error): void }>();
  api.mockImplementation((path: string) => new Promise((resolve, reject) => answers.set(path, { resolve, reject })));
  centre("security", "staff");
  await button("شكاوى الإدارة").click();
  answers.get("/admin-safety?queue=security")?.resolve({ cases: [summary] });
  answers.get("/admin-safety?queue=staff")?.reject(new Error("الخادم متوقف."));
  await expect.element(page.getByRole("alert")).toHaveTextContent("الخادم متوقف.");
  expect(page.getByText(/SC-7|لا توجد قضايا/).query()).toBeNull();
});

it("decides with a reason and a second yes, and keeps the case open when that is refused", async () => {
  api.mockResolvedValueOnce({ cases: [summary] }).mockResolvedValueOnce(one);
  centre("security");
  await button(/SC-7/).click();
  await expect.element(page.getByText("21:04 دمشق")).toBeVisible();
  expect(page.getByText("dance").query()).toBeNull();
  const reason = page.getByLabelText("سبب القرار");
  // Trimmed, this has two letters, one fewer than needed.
  await reason.fill(" لا ");
  await expect.element(button("تقييد مؤقت")).toBeDisabled();
  await reason.fill(" جهاز غريب ");

  await button("تقييد مؤقت").click();
  await page.getByRole("dialog").getByRole("button", { name: "إلغاء" }).click();
  // The two calls are the list and the case: a cancelled question sends nothing.
  expect(api).toHaveBeenCalledTimes(2);

  const confirm = async () => {
    await button("تقييد مؤقت").click();
    await page.getByRole("dialog").getByRole("button", { name: "تقييد مؤقت" }).click();
  };
  api.mockRejectedValueOnce(new Error("ليست لديك صلاحية لهذا."));
  await confirm();
  await expect.element(page.getByRole("alert")).toHaveTextContent("ليست لديك صلاحية لهذا.");
  await expect.element(reason).toHaveValue(" جهاز غريب ");

  // Somebody else was faster: the case shows how it is now.
  api.mockRejectedValueOnce(new ApiError("سبقك زميل.", 409)).mockResolvedValueOnce({ cases: [summary] });
  // A conflict reloads the list first and then the open case, so the answers have to be queued in
  // this order.
  api.mockResolvedValueOnce({ ...one, summary: "قُيّد قبل قليل" });
  await confirm();
  await expect.element(page.getByText("قُيّد قبل قليل")).toBeVisible();

  // The first answer is for the decision; all requests after it get the empty list.
  api.mockResolvedValueOnce({}).mockResolvedValue({ cases: [] });
  await confirm();
  await expect.element(page.getByText("لا توجد قضايا معروضة.")).toBeVisible();
  // Calls 0 and 1 loaded the list and the case, so 2 is the first decision sent, with its reason
  // trimmed.
  expect(api.mock.calls[2]).toEqual(["/admin-safety", { action: "restrict", id: "7", reason: "جهاز غريب" }]);
  expect(notify.mock.lastCall).toEqual(["حُفظ القرار.", "good"]);
});

it("leaves a case alone that was opened while another was being decided", async () => {
  const other = { ...one, id: "8", number: "SC-8" };
  api.mockImplementation(async (path: string) =>
    path.endsWith("=7") ? one : path.endsWith("=8") ? other : { cases: [one, other] },
  );
  centre("security");
  await button(/SC-7/).click();
  const reason = page.getByLabelText("سبب القرار");
  await reason.fill("جهاز غريب");
  let decide = (_: object) => {};
  // The promise runs its callback at once, so decide is the real resolver before anything is
  // clicked.
  api.mockReturnValueOnce(new Promise((resolve) => (decide = resolve)));
  await button("إغلاق دون مخالفة").click();
  await page.getByRole("dialog").getByRole("button", { name: "إغلاق دون مخالفة" }).click();
  await button("رجوع للقضايا").click();
  await button(/SC-8/).click();
  await reason.fill("دخل من بلدين");
  decide({});
  // The button is enabled again only when the decision on the first case is no longer busy, so the
  // reason is checked after its late answer had its chance to do harm.
  await expect.element(button("تقييد مؤقت")).toBeEnabled();
  await expect.element(reason).toHaveValue("دخل من بلدين");
});

it("saves evidence under a name that leads nowhere", () => {
  // Only the slashes are replaced. The dots stay, as without a separator they are just part of a
  // name.
  expect(evidenceFileName("../a\\b.csv")).toBe(".._a_b.csv");
  expect(evidenceFileName("")).toBe("evidence");
});
