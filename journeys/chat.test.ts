import type { Locator, Page } from "playwright";
import { expect, test } from "vitest";
import { createWorld, type Opening } from "./world";

const button = (page: Page, name: string) => page.getByRole("button", { name, exact: true });
const bubble = (page: Page, text: string) => page.locator(".v2-bubble", { hasText: text });
const box = (page: Page) => page.getByLabel("رسالتك");

async function talk(world: Awaited<ReturnType<typeof createWorld>>, who: string, to: string, opening?: Opening) {
  const page = await world.open(who, opening);
  await button(page, "المحادثات").click();
  await page.locator(".zv-chat", { hasText: to }).click();
  await page.locator(".v2-bubble").first().waitFor();
  return page;
}

async function write(page: Page, text: string): Promise<Locator> {
  await box(page).fill(text);
  await button(page, "إرسال").click();
  await bubble(page, text).waitFor();
  return bubble(page, text);
}

/** A long press, and what the toolbar offers then. */
async function hold(page: Page, text: string, offer: string) {
  const { x = 0, y = 0, width = 0, height = 0 } = (await bubble(page, text).boundingBox()) ?? {};
  await page.mouse.move(x + width / 2, y + height / 2);
  await page.mouse.down();
  await page.getByRole("toolbar", { name: "الرسائل المحددة" }).waitFor();
  await page.mouse.up();
  await button(page, offer).click();
}

test("two people talk: what one does, the other sees at once", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([talk(world, "sara", "أحمد"), talk(world, "ahmad", "سارة")]);

  await box(sara).pressSequentially("وين");
  await ahmad.getByText("يكتب…").waitFor();
  const sent = await write(sara, "وينك هلق؟");
  await bubble(ahmad, "وينك هلق؟").waitFor();
  await sent.getByLabel("تمت القراءة").waitFor();

  await hold(ahmad, "وينك هلق؟", "رد");
  await write(ahmad, "بالطريق");
  await bubble(sara, "بالطريق").locator("blockquote", { hasText: "وينك هلق؟" }).waitFor();
  await hold(sara, "بالطريق", "تفاعل ❤️");
  await bubble(ahmad, "بالطريق").getByRole("button", { name: "❤️" }).waitFor();

  await hold(ahmad, "بالطريق", "تعديل");
  await write(ahmad, "بالطريق، عشر دقايق");
  await bubble(sara, "عشر دقايق").getByText("تم التعديل").waitFor();

  await hold(ahmad, "عشر دقايق", "تثبيت");
  await sara.locator(".zv-pin", { hasText: "رسالة مثبتة" }).waitFor();

  await write(sara, "غلطة");
  await hold(sara, "غلطة", "حذف");
  await button(sara, "حذف للجميع").click();
  await bubble(ahmad, "حُذفت هذه الرسالة").waitFor();

  await hold(sara, "عشر دقايق", "إعادة توجيه");
  await sara.getByRole("dialog").getByRole("button", { name: "ليلى" }).click();
  await sara.getByText("أُعيد توجيه الرسالة.").waitFor();
  await button(sara, "الرجوع للمحادثات").click();
  await sara.locator(".zv-chat", { hasText: "ليلى" }).getByText("عشر دقايق").waitFor();
});
