/*
 * Runs the badge office in a browser against a mocked `api` and a mocked store of badges. It
 * checks that nothing of one account is shown under another, that a save which ends late leaves a
 * newer form alone, and that a refusal keeps what was written while a success tells the rest of
 * the app.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { button, show } from "../../../ui/testScreen";
import { BadgeOffice } from "./BadgeOffice";

/**
 * Hoisted because the mock factories below run before the imports of this file. `loadBadgeTypes`
 * returns a promise, as the office waits for it.
 */
const { api, badges } = vi.hoisted(() => ({
  api: vi.fn(),
  badges: { clearBadgeHolders: vi.fn(), loadBadgeTypes: vi.fn(async () => {}) },
}));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));
vi.mock("../../../people/badges/badges", () => badges);

const star = { id: "star", kind: "rank", icon: "star", color: "blue", name: { ar: "نجمة" }, canGrant: true };
const types = [star, { ...star, id: "gem", icon: "gem", name: { ar: "جوهرة" } }];
const users = [
  { id: "u1", name: "سارة", active: true, seen_at: 0 },
  { id: "u2", name: "سامر", active: true, seen_at: 0 },
];
const notify = vi.fn();
const open = (focusUser: string) => show(<BadgeOffice users={users} focusUser={focusUser} notify={notify} />);
/**
 * Leaves out the calls without a body, which are the office's own questions.
 */
const posted = () => api.mock.calls.flatMap(([, body]) => body ?? []);

beforeEach(() => {
  // Clears the recorded calls but keeps the implementations, so `loadBadgeTypes` goes on returning
  // its promise.
  vi.clearAllMocks();
  // One answer serves questions and deeds alike, and any account asked about holds the star.
  api.mockResolvedValue({ types, held: [{ badge: "star", expired: false }], canManageTypes: true });
});

it("shows nobody another's badges, nor what was written about another", async () => {
  open("u1");
  await expect.element(page.getByText("شارات سارة")).toBeVisible();
  await page.getByRole("radio", { name: /جوهرة/ }).click();
  await page.getByLabelText("السبب (اختياري)").fill("ساعد الجميع");
  // From here on no question is answered, so samer's badges stay on their way for the rest of the
  // test. A button for revoking could then only belong to a badge of the account chosen before.
  api.mockReturnValue(new Promise(() => {}));
  await page.getByRole("searchbox").fill("سامر");
  await page.getByRole("radio", { name: "سامر" }).click();
  await expect.element(page.getByText("شارات سامر")).toBeVisible();
  expect(button("سحب").query()).toBeNull();
  expect(page.getByLabelText("السبب (اختياري)").query()).toBeNull();
});

it.each([
  ["another", () => button("تعديل").first().click(), () => button("تعديل").last().click()],
  [
    "another new one",
    () => button("شارة جديدة").click(),
    async () => {
      await button("إلغاء").click();
      await button("شارة جديدة").click();
    },
  ],
])("leaves a badge's form alone that was opened while %s was being saved", async (_, openFirst, openNext) => {
  open("");
  await page.getByRole("tab", { name: "أنواع الشارات" }).click();
  await openFirst();
  // Takes the `resolve` of the held request, so that the test decides when saving ends.
  let save = (_: object) => {};
  // Good for the next call alone, which is the save; the reload after it gets the usual answer.
  api.mockReturnValueOnce(new Promise((resolve) => (save = resolve)));
  await button("حفظ").click();
  await openNext();
  await page.getByLabelText("الاسم بالعربية").fill("لؤلؤة");
  save({});
  // The button is enabled again once the first save is over. Only then does the value below prove
  // that the end of that save didn't reset the new form.
  await expect.element(button("حفظ")).toBeEnabled();
  await expect.element(page.getByLabelText("الاسم بالعربية")).toHaveValue("لؤلؤة");
});

it("tells the whole app of a change, and keeps a form that was refused", async () => {
  // An account that isn't among `users`, so the heading does without a name, and the badge can
  // still be granted.
  open("u3");
  await expect.element(page.getByText("شارات الحساب")).toBeVisible();
  await page.getByRole("radio", { name: /جوهرة/ }).click();
  await page.getByLabelText("السبب (اختياري)").fill("ساعد الجميع");
  api.mockRejectedValueOnce(new Error("هذه الشارة موقوفة."));
  await button("منح الشارة").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("هذه الشارة موقوفة.");
  // A refused deed changed nothing, so what is known of the holders has to stay.
  expect(badges.clearBadgeHolders).not.toHaveBeenCalled();

  // The form isn't filled in again: that this second try posts the same badge and reason shows
  // that the refusal kept them. It stands at index 1, after the refused one.
  await button("منح الشارة").click();
  await expect.poll(() => notify.mock.lastCall).toEqual(["مُنحت الشارة.", "good"]);
  expect(posted()[1]).toEqual({ action: "grant", userId: "u3", badge: "gem", reason: "ساعد الجميع" });
  expect(badges.clearBadgeHolders).toHaveBeenCalledOnce();
  expect(badges.loadBadgeTypes).toHaveBeenCalledWith(true);
  expect(page.getByRole("alert").query()).toBeNull();
  expect(page.getByLabelText("السبب (اختياري)").query()).toBeNull();
});
