import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ROLE_TITLES } from "../../../core/people/roles";
import { ApiError } from "../../../core/server/answer";
import { button, show } from "../../../ui/testScreen";
import { RecoveryDesk } from "./RecoveryDesk";
import type { RecoveryResult } from "./records";

/**
 * Hoisted because vi.mock moves above the imports and its factory would otherwise reach for api
 * before it exists.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
const result = (id: string, part: Partial<RecoveryResult> = {}): RecoveryResult => ({
  id,
  name: id,
  username: id,
  email: `${id}@gmail.com`,
  role: "member",
  active: true,
  residence: { country: "SY", governorate: "حماة" },
  createdAt: 1,
  ...part,
});
const query = page.getByLabelText("الإيميل القديم أو @username أو المعرّف");
const newAddress = page.getByLabelText("الجيميل الجديد");
const posted = () => api.mock.calls.map(([, body]) => body);
const found = (...results: RecoveryResult[]) => api.mockResolvedValueOnce({ results });

async function search(text: string): Promise<void> {
  await query.fill(text);
  await button("بحث").click();
}

beforeEach(() => {
  // Also drops answers still queued, so that no case uses up those of the one before.
  vi.resetAllMocks();
  show(<RecoveryDesk myId="me" roleLabels={ROLE_TITLES} notify={notify} />);
});

it("compares only what was said, and never asks for two letters", async () => {
  // Four characters, but two once trimmed, which is below the three that a search needs.
  await query.fill(" هب ");
  await expect.element(button("بحث")).toBeDisabled();
  // Enter has its own way to the search, which a disabled button doesn't close.
  (query.element() as HTMLElement).dispatchEvent(new KeyboardEvent("keydown", { key: "Enter", bubbles: true }));
  expect(posted()).toEqual([]);

  found(result("heba"));
  await search("heba");
  await expect.element(page.getByText("heba@gmail.com")).toBeVisible();
  expect(page.getByText("لم يُدخل").query()).toBeNull();

  // One part fails to match and two are null, hence two marks for "not entered" below.
  found(result("heba", { match: { country: null, governorate: null, city: false } }));
  await page.getByLabelText("المدينة").fill("السلمية");
  await button("بحث").click();
  await expect.element(page.getByText("✗ لا يطابق")).toBeVisible();
  expect(page.getByText("لم يُدخل").elements()).toHaveLength(2);
  expect(posted()).toEqual([
    { action: "search", q: "heba" },
    { action: "search", q: "heba", claim: { country: "", governorate: "", city: "السلمية" } },
  ]);
});

it("keeps an address that was typed for one account from every other", async () => {
  // With four results none opens by itself, and "me" and the owner get a note in place of the
  // button.
  found(result("heba"), result("hebat"), result("me"), result("zaid", { role: "owner" }));
  await search("heba");
  await expect.element(page.getByText("هذا حسابك.")).toBeVisible();
  // Neither one's own nor the owner's can be opened.
  expect(button("فتح خيارات الاسترجاع").elements()).toHaveLength(2);
  await button("فتح خيارات الاسترجاع").first().click();
  await newAddress.fill("heba.new@gmail.com");
  // The first account's button went away when it opened, so this is the second account's. Its
  // options are mounted anew, with an empty address.
  await button("فتح خيارات الاسترجاع").click();
  await expect.element(newAddress).toHaveValue("");
});

it("finds an account again that has another name now", async () => {
  found(result("u1", { username: "heba" }));
  await search("heba");
  await button("تعديل البيانات").click();
  await page.getByLabelText("اسم المستخدم", { exact: true }).fill("Hiba_S");
  // Three answers in turn: the save, the old search that no longer finds anybody, and the search
  // by id.
  api.mockResolvedValueOnce({});
  found();
  found(result("u1", { username: "hiba_s" }));
  await button("حفظ البيانات الجديدة").click();
  await expect.element(page.getByText("@hiba_s")).toBeVisible();
  await expect.element(newAddress).toBeVisible();
  expect(posted().slice(1)).toEqual([
    {
      ...{ action: "update-data", id: "u1", name: "u1", username: "hiba_s" },
      ...{ resCountry: "SY", governorate: "حماة", city: "" },
    },
    { action: "search", q: "heba" },
    { action: "search", q: "u1" },
  ]);
});

it("names whom it links to which address, and keeps what was typed when that fails", async () => {
  found(result("heba"), result("hebat"));
  await search("heba");
  await button("فتح خيارات الاسترجاع").first().click();
  await newAddress.fill("heba.new@gmail.com");
  // The promise below runs its executor at once, so refuse is the real reject by the time it is
  // called.
  let refuse = (_: Error) => {};
  api.mockReturnValueOnce(new Promise((_, reject) => (refuse = reject)));
  // Answers the search that follows the refusal. Its changed name shows when that search has
  // arrived, so the typed address is checked after it and not before.
  found(result("heba"), result("hebat", { name: "هبة ت" }));
  await button("ربط الحساب").click();
  const question = page.getByRole("dialog");
  for (const part of ["@heba", "heba.new@gmail.com", "سيتوقف الدخول بالجيميل القديم."])
    await expect.element(question).toHaveTextContent(part);
  await question.getByRole("button", { name: "ربط الحساب" }).click();
  // The new search that follows could close it again, with what was typed.
  await expect.element(button("فتح خيارات الاسترجاع")).toBeDisabled();
  refuse(new ApiError("لهذا البريد حساب آخر.", 409));
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("لهذا البريد حساب آخر.");
  await expect.element(page.getByText("هبة ت")).toBeVisible();
  await expect.element(newAddress).toHaveValue("heba.new@gmail.com");
});
