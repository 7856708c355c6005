/*
 * Follows the work at the admin panel from both sides: one page belongs to the person who runs it,
 * another to somebody it affects. Each test acts in the panel and then looks for the effect on the
 * other page, after a reload or after time has moved on. Time is moved with the world's jump, so
 * bans and warnings run their course without real waiting.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, chooseAccount, createWorld } from "./world";

const HOUR_MS = 3_600_000;

const dialog = (page: Page) => page.getByRole("dialog");
/**
 * Looks inside the dialog only, because the page beneath may have a button of the same name, as
 * "ربط الحساب" does in the recovery form.
 */
const press = (page: Page, name: string) => dialog(page).getByRole("button", { name, exact: true }).click();
const tab = (page: Page, name: string) => page.getByRole("tab", { name, exact: true }).click();

async function openPanel(page: Page, section: string): Promise<void> {
  await button(page, "المزيد").click();
  await page.getByRole("button", { name: /لوحة الإدارة/ }).click();
  await tab(page, section);
}

test("somebody who is watched is banned for an hour, reads why, and gets in again when it is over", async () => {
  const { open, jump } = await createWorld();
  const omar = await open("omar");
  // He is seen to be in before the ban, so the refusal later can't be a sign-in that never worked.
  await omar.getByText("أهلاً بعودتك").waitFor();
  const zaid = await open("zaid");
  await openPanel(zaid, "العمليات");
  await zaid.locator("button.zv-row", { hasText: "عمر حداد" }).click();
  await dialog(zaid).getByLabel("ملاحظة خاصة بالفريق").fill("أرسلها مرة أخرى بعد التنبيه.");
  await press(zaid, "إضافة ملاحظة");
  await dialog(zaid).getByText("أرسلها مرة أخرى بعد التنبيه.").waitFor();
  await press(zaid, "حظر…");
  await dialog(zaid).getByLabel("المدة").selectOption("ساعة");
  await dialog(zaid).getByLabel("السبب (يراه المستخدم)").fill("دعوات متكررة إلى مجموعات عامة");
  await press(zaid, "تأكيد الحظر");
  await tab(zaid, "الموقوفون");
  await zaid.locator(".zv-person", { hasText: "عمر حداد" }).getByText("موقوف").waitFor();

  await omar.reload();
  await omar.getByText("دعوات متكررة إلى مجموعات عامة").waitFor();
  // Exactly the length chosen in the dialog: one hour, 3,600,000 ms. The next reload has to let
  // him in without anybody lifting the ban.
  await jump(HOUR_MS);
  await omar.reload();
  await omar.getByText("أهلاً بعودتك").waitFor();
});

test("who has lost an address finds the account with all its chats behind a new one", async () => {
  const { open } = await createWorld();
  const souad = await open("souad");
  await souad.getByText("أهلاً بعودتك").waitFor();
  const zaid = await open("zaid");
  await openPanel(zaid, "الاسترجاع");
  await zaid.getByLabel("الإيميل القديم أو @username أو المعرّف").fill("souad@gmail.com");
  // A second detail beside the old address; the panel marks it with "✓ يطابق" when it fits the
  // account.
  await zaid.getByLabel("المحافظة").fill("العاصمة");
  await button(zaid, "بحث").click();
  await zaid.getByText("✓ يطابق").waitFor();
  await zaid.getByLabel("الجيميل الجديد").fill("nour.haddad@gmail.com");
  await button(zaid, "ربط الحساب").click();
  // The same words confirm in the dialog what the form has just asked for.
  await press(zaid, "ربط الحساب");
  await zaid.getByText("مربوط بجيميل جديد").waitFor();

  // The device still signed in with the old address is told that the account has moved.
  await souad.reload();
  await souad.getByText("انتقل هذا الحساب إلى بريد آخر.").first().waitFor();
  // Opened without a name, this page starts signed out and goes through the choice of an account.
  const phone = await open();
  await chooseAccount(phone, "نور حداد");
  await button(phone, "فهمت، خلّينا نبدأ").click();
  await button(phone, "المحادثات").click();
  const chat = phone.locator(".zv-chat", { hasText: "سارة العلي" });
  await chat.waitFor();
  // The chat must also be there after a fresh load, not just right after signing in.
  await phone.reload();
  await button(phone, "المحادثات").click();
  await chat.waitFor();
});

test("an emergency reaches everybody, and leaves nothing behind", async () => {
  const { open, jump } = await createWorld();
  const zaid = await open("zaid");
  const sara = await open("sara", { clock: true });
  await sara.getByText("أهلاً بعودتك").waitFor();
  await openPanel(zaid, "العمليات");
  await button(zaid, "تفعيل وضع الطوارئ").click();
  await press(zaid, "تفعيل الآن");
  const warning = sara.getByText("إجراء احترازي مؤقت");
  // Her page isn't reloaded; a minute passing is enough for the warning to appear.
  await jump(60_000);
  await warning.waitFor();
  await button(zaid, "إيقاف الطوارئ").click();
  await press(zaid, "إيقاف الطوارئ");
  // The button to switch it on is back once the emergency has ended, and only then does time move
  // on.
  await button(zaid, "تفعيل وضع الطوارئ").waitFor();
  await jump(60_000);
  await expect.poll(() => warning.count()).toBe(0);
});
