/*
 * Two journeys cover what happens after something is reported. In the first, a report travels from
 * Sara to Zaid, comes back to Omar as a warning, and his objection goes to Zaid again; the second
 * settles a safety case. Each later step finds its entry by the text an earlier person typed, so
 * those texts must stay the same in both places.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, openPanel } from "./world";

/**
 * Must stay longer than the app's own threshold for a long press, or the message only gets a
 * click.
 */
const LONG_PRESS_MS = 400;

const press = (page: Page, name: string) => page.getByRole("dialog").getByRole("button", { name, exact: true }).click();

async function openPrivacy(page: Page): Promise<void> {
  await button(page, "الإعدادات").click();
  await page.getByRole("button", { name: /^الخصوصية/ }).click();
}

test("a message is reported, its writer is warned, objects, and is heard", async () => {
  const { open } = await createWorld();
  const sara = await open("sara");
  await button(sara, "المحادثات").click();
  await sara.locator(".zv-chat", { hasText: "عمر حداد" }).click();
  const message = sara.locator(".v2-bubble", { hasText: "المفاتيح عند أبو يزن" });
  await message.click({ delay: LONG_PRESS_MS });
  // More than one button may carry this label while the chat is open; the last one belongs to the
  // message.
  await button(sara, "المزيد").last().click();
  await sara.getByRole("dialog").getByText("إبلاغ عن الرسالة").click();
  await sara.getByRole("radio", { name: "إزعاج أو رسائل مزعجة" }).click();
  await press(sara, "إرسال البلاغ");
  await sara.getByText("وصل بلاغك إلى فريق زورفا").waitFor();

  const zaid = await open("zaid");
  await openPanel(zaid, "الإشراف");
  const report = zaid.locator(".zv-q", { hasText: "المفاتيح عند أبو يزن" });
  await report.getByText("المُبلِّغ: ").waitFor();
  await report.getByRole("button", { name: "تحذير" }).click();
  await zaid.getByLabel("ملاحظة (يراها صاحب الحساب)").fill("لا ترسل عناوين الآخرين.");
  await press(zaid, "تأكيد");
  await report.waitFor({ state: "detached" });

  const omar = await open("omar");
  await openPrivacy(omar);
  const strike = omar.locator(".zv-row", { hasText: "لا ترسل عناوين الآخرين." });
  await strike.getByRole("button", { name: "اعتراض" }).click();
  await omar.getByLabel("سبب الاعتراض").fill("كان عنوان بيتي أنا.");
  await button(omar, "إرسال الاعتراض").click();
  await strike.getByText("اعتراضك قيد المراجعة").waitFor();

  // Zaid's panel was open before Omar objected; leaving the tab and coming back brings the
  // objection in.
  await zaid.getByRole("tab", { name: "العمليات" }).click();
  await zaid.getByRole("tab", { name: "الإشراف" }).click();
  const appeal = zaid.locator(".zv-q", { hasText: "كان عنوان بيتي أنا." });
  await appeal.getByRole("button", { name: "قبول" }).click();
  await appeal.waitFor({ state: "detached" });
  // Omar's page still shows the old state, so it is loaded again before the outcome is read.
  await omar.reload();
  await openPrivacy(omar);
  await strike.getByText("قُبل اعتراضك وأُزيل التنبيه").waitFor();
});

test("a case is opened, its evidence kept, and closed with a reason", async () => {
  const { open } = await createWorld();
  const zaid = await open("zaid");
  await openPanel(zaid, "السلامة والأمان");
  await zaid.getByRole("button", { name: /SC-3307/ }).click();
  // Listening starts together with the click, since a download that began earlier would be missed.
  // Only the file's name is checked, not its content.
  const [file] = await Promise.all([
    zaid.waitForEvent("download"),
    zaid.getByRole("button", { name: "sessions-3307.csv" }).click(),
  ]);
  expect(file.suggestedFilename()).toBe("sessions-3307.csv");
  await zaid.getByLabel("سبب القرار").fill("سافر صاحب الحساب.");
  await button(zaid, "إغلاق دون مخالفة").click();
  // The same label again, now inside the dialog that asks for confirmation; press looks nowhere
  // else.
  await press(zaid, "إغلاق دون مخالفة");
  await zaid.getByText("حُفظ القرار.").waitFor();
  await zaid.getByRole("button", { name: /SC-3307/ }).waitFor({ state: "detached" });
});
