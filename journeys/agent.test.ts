/*
 * Tries the two tools of the assistant that act on the phone: the agent that works in other apps,
 * and the tasks that ring as reminders. Both tests open the tool as the same user on a simulated
 * phone, whose calls and rings can be read from window.phone. The first steers the agent from the
 * bar over the other apps; the second changes tasks in the app and on the server, then moves time
 * to see what still rings.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, googleButton, type Opening } from "./world";

type World = Awaited<ReturnType<typeof createWorld>>;

/** the apps beside ours, and the bar over them */
const glass = (page: Page) => page.frameLocator("#phone-glass");

/**
 * Goes through the settings and the assistant to the tool with this name; opening decides what
 * kind of page it is, such as a phone.
 */
async function openTool(world: World, name: string, opening: Opening = {}): Promise<Page> {
  const page = await world.open("sara", opening);
  await button(page, "الإعدادات").click();
  await page.getByText("مساعد زورفا الذكي").click();
  await button(page, name).click();
  return page;
}

test("the agent writes a message on the phone, and sends it when its owner says so on the bar", async () => {
  const world = await createWorld();
  const page = await openTool(world, "وضع المهام (تجريبي)", { phone: true });
  // The match is exact, so the bar's sentence, which quotes the same words, doesn't count as the
  // sent message.
  const sent = glass(page).getByText("أنا بالطريق", { exact: true });
  await page.getByLabel("المهمة", { exact: true }).fill("افتح الرسائل واكتب لأم يزن: أنا بالطريق");
  await button(page, "ابدأ المهمة").click();
  const bar = glass(page).getByLabel("شريط المهمة");
  await bar.getByText("أضغط «إرسال» في «الرسائل»، والمكتوب: «أنا بالطريق».").waitFor();
  // The text is written but must not be sent before the owner agrees.
  expect(await sent.count()).toBe(0);
  await bar.getByRole("button", { name: "أكمل" }).click();
  await sent.waitFor();
  await bar.waitFor({ state: "hidden" });

  // The next one is stopped on the bar, in the middle of it.
  await glass(page).getByRole("button", { name: "الرئيسية" }).click();
  await glass(page).getByRole("button", { name: "زورفا" }).click();
  await page.getByText("انتهت المهمة.").waitFor();
  await page.getByLabel("المهمة", { exact: true }).fill("احذف محادثة أم يزن من الرسائل");
  await button(page, "ابدأ المهمة").click();
  await bar.getByText("موافق؟").waitFor();
  await bar.getByRole("button", { name: "إيقاف", exact: true }).click();
  // "attached" is enough, as the app's page may be covered by the other app while the task stops.
  await page.getByText("أوقفتَ المهمة.").waitFor({ state: "attached" });
  // The message is still there, so the stopped task deleted nothing.
  await sent.waitFor();
  expect(await page.evaluate(() => window.phone.small.stillOpen())).toEqual([]);
});

test("tasks told in one's own words ring once, and no more when they are deleted or their person has left", async () => {
  const world = await createWorld();
  // Set before the tool opens, because the first loading of the list is the request that has to
  // fail.
  await world.control({ next: { path: "/ai/tasks", status: 500, body: {} } });
  const page = await openTool(world, "مهامي", { phone: true, clock: true });
  // A list that didn't load is no empty one.
  await page.locator(".td-tasks").getByRole("button", { name: "إعادة المحاولة" }).click();
  await page.getByText("موعد دكتور العيون").waitFor();
  const rung = () => page.evaluate(() => window.phone.rung);
  const told = "بكرة الساعة 5 اتصل بالبنك، بكرة الساعة 6 اشترِ خبزاً من الفرن، بكرة الساعة 7 احجز الفندق";
  await page.getByLabel("اكتب ما عليك بكلامك").fill(told);
  await button(page, "رتّبها لي").click();
  await page.getByText("اشترِ خبزاً · من الفرن").waitFor();
  await button(page, "حفظ المختار").click();
  const task = (name: string) => page.getByRole("listitem").filter({ hasText: name });
  // One told task is deleted here and one added by hand is marked as done below; neither may ring
  // later.
  await task("اشترِ خبزاً").getByRole("button", { name: "حذف المهمة" }).click();
  await task("اشترِ خبزاً").waitFor({ state: "detached" });
  await page.getByLabel("مهمة جديدة").fill("مفتاح الجيران");
  await button(page, "إضافة").click();
  await task("مفتاح الجيران").getByRole("button", { name: "تمت" }).click();
  await task("مفتاح الجيران").getByRole("button", { name: "إرجاعها غير منجزة" }).waitFor();

  // Another phone of hers deletes one, and nobody looks at the tasks here.
  await button(page, "مهامي").click();
  const tasks = (body: object) =>
    world.control<{ tasks: { id: string; title: string }[] }>({ call: { as: "sara", path: "/ai/tasks", body } });
  const hotel = (await tasks({ action: "list" })).tasks.find(({ title }) => title.includes("الفندق"));
  // Removed through the server only, as another device would do it; this page has to find out by
  // itself.
  await tasks({ action: "remove", id: hotel?.id });
  // Fifteen minutes, in which the phone must renew its reminders without the list being open.
  await world.jump(900_000);
  // Until then it may have taken the old ones away and not set the new ones yet.
  const isSet = () =>
    page.evaluate(() => {
      // The last call counts: a "cancel" at the end means the new reminders aren't set yet, and a
      // "schedule" that still names the hotel is an old one.
      const last = window.phone.calls.filter(({ method }) => method === "schedule" || method === "cancel").at(-1);
      return last?.method === "schedule" && !JSON.stringify(last.options).includes("احجز الفندق");
    });
  await expect.poll(isSet).toBe(true);

  // Her appointment with the doctor is in 48 hours.
  await world.jump(41 * 3_600_000);
  const once = ["تذكير من زورفا: اتصل بالبنك"];
  await expect.poll(rung).toEqual(once);
  await button(page, "رجوع").last().click();
  await page.locator(".zv-row", { hasText: "تسجيل الخروج" }).last().click();
  await googleButton(page).waitFor();
  // Now the appointment's time has passed too, but after the sign-out the count must stay at one.
  await world.jump(80 * 3_600_000);
  expect(await rung()).toEqual(once);
});
