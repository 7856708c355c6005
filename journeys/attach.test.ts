/*
 * Runs two pages of one world, one opened as a phone, and sends a contact, a place and a photo
 * from it. Both first bring up their shared chat. After that the rounds run one after another
 * through the same sheet: choose what to attach, let the phone supply it, send, and wait for the
 * text in a bubble on the other page.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld } from "./world";

async function openChat(page: Page, name: string): Promise<void> {
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: name }).click();
  await page.locator(".v2-bubble").first().waitFor();
}

test("what the phone itself knows reaches the other one: a contact, a place and a photo", async () => {
  const { open } = await createWorld();
  const [sara, ahmad] = await Promise.all([open("sara", { phone: true }), open("ahmad")]);
  await Promise.all([openChat(sara, "أحمد"), openChat(ahmad, "سارة")]);
  // A locator is looked up again at every use, so this means whichever dialog is last in the page
  // at that moment.
  const sheet = sara.getByRole("dialog").last();
  const attach = async (what: string) => {
    await button(sara, "إرفاق").click();
    await sheet.getByText(what, { exact: true }).click();
  };
  const send = (name: string) => sheet.getByRole("button", { name, exact: true }).click();
  const received = (text: string) => ahmad.locator(".v2-bubble", { hasText: text }).waitFor();

  await attach("جهة اتصال");
  await button(sara, "اختيار جهة اتصال من الجهاز").click();
  // The click does not wait for the picked contact, so the field is polled until the number is in
  // it.
  await expect.poll(() => sara.getByLabel("رقم جهة الاتصال").inputValue()).toBe("+963 944 123 456");
  await send("إرسال");
  await received("+963 944 123 456");

  await attach("الموقع");
  await sara.getByRole("img", { name: "خريطة" }).waitFor();
  await sara.getByLabel("اسم المكان").fill("عند النافورة");
  await send("إرسال");
  await received("عند النافورة");

  await attach("الكاميرا");
  await sara.getByLabel("تعليق").fill("شوف الوردة");
  await send("إرسال المرفق");
  await received("شوف الوردة");
});
