/*
 * Follows what happens between writing a text and its arrival: a warning that holds back a code, a
 * sticker, and messages scheduled for later. Answers to the scheduling requests are cut off on
 * purpose, to see that nothing is sent twice and that a cancelled text returns to the box. The
 * order matters, because the message box carries its content from one step to the next and the
 * counts at the end cover the whole run.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld } from "./world";

const HOUR_MS = 3_600_000;
const bubble = (page: Page, text: string) => page.locator(".v2-bubble", { hasText: text });

test("a code stays on the phone, a sticker arrives, and what was left for later comes once, after a lost answer too", async () => {
  const world = await createWorld();
  const open = async (who: string, to: string) => {
    const page = await world.open(who);
    await button(page, "المحادثات").click();
    await page.locator(".zv-chat", { hasText: to }).click();
    await page.locator(".v2-bubble").first().waitFor();
    return page;
  };
  const [sara, ahmad] = await Promise.all([open("sara", "أحمد"), open("ahmad", "سارة")]);
  const box = sara.getByLabel("رسالتك");

  await button(sara, "أدوات الكتابة").click();
  // Switches the warning on first; the code typed next is then stopped by a question instead of
  // being sent.
  await button(sara, "تنبيه المعلومات الحساسة").click();
  await box.fill("رمز التحقق: 482913");
  await button(sara, "إرسال").click();
  await button(sara, "ارجع وعدّل الرسالة").click();
  await box.fill("وصلني الرمز");
  await button(sara, "إرسال").click();
  await bubble(ahmad, "وصلني الرمز").waitFor();

  await button(sara, "إيموجي").click();
  await sara.getByRole("tab", { name: "ملصقات" }).click();
  await button(sara, "أحبك").click();
  await ahmad.getByRole("img", { name: "أحبك" }).waitFor();

  await box.fill("كل عام وأنت بخير");
  await button(sara, "إرسال لاحقاً").click();
  // Set just before the click, because it applies to the next POST to /scheduled. The page loses
  // the answer, yet it has to report success, and the count at the end must be 1.
  await world.control({ next: { path: "/scheduled", method: "POST", fate: "cut" } });
  await sara.getByRole("button", { name: "بعد ساعة" }).click();
  await sara.getByText("ستُرسل الرسالة في الوقت الذي اخترته.").waitFor();
  expect(await box.inputValue()).toBe("");
  await box.fill("لا ترسلها");
  await button(sara, "إرسال لاحقاً").click();
  await sara.getByRole("button", { name: "بعد ساعة" }).click();
  await expect.poll(() => box.inputValue()).toBe("");
  await button(sara, "إرسال لاحقاً").click();
  const waiting = sara.locator(".later-list > div", { hasText: "لا ترسلها" });
  await waiting.waitFor();
  const cut = { path: "/scheduled", fate: "cut" } as const;
  // Cancelling has to cope with two losses: the answer to its POST, and the GET that would show
  // how things stand.
  await world.control({
    next: [
      { ...cut, method: "POST" },
      { ...cut, method: "GET" },
    ],
  });
  await button(waiting, "إلغاء الإرسال").click();
  await sara.getByText("الخدمة غير متاحة حالياً.").waitFor();
  await sara.keyboard.press("Escape");
  await button(sara, "إرسال لاحقاً").click();
  // Once the list can be read again, the cancelled text is back in the box, so nothing written is
  // lost.
  await expect.poll(() => box.inputValue()).toBe("لا ترسلها");
  await sara.keyboard.press("Escape");
  // Two hours lie well past both one-hour delays, so whatever is still scheduled becomes due.
  await world.jump(2 * HOUR_MS);
  await bubble(ahmad, "كل عام وأنت بخير").waitFor();
  expect(await bubble(ahmad, "كل عام وأنت بخير").count()).toBe(1);
  // Checked only after the scheduled message has arrived, since an absence proves nothing before
  // messages had the chance to come.
  for (const text of ["482913", "لا ترسلها"]) expect(await bubble(ahmad, text).count()).toBe(0);
});
