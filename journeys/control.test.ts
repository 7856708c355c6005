/*
 * Lets a staff member change settings on one page and watches a second person's open page take
 * them over. The changes are a hidden feature, an announcement and an emergency, and all are
 * undone at the end. The second page runs on a clock of its own, so a jump of a minute stands in
 * for the wait until it picks up the new state. A change is therefore first confirmed on the staff
 * page and then followed by a jump.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, openPanel } from "./world";

const MINUTE_MS = 60_000;

const tab = (page: Page, name: string) => page.getByRole("tab", { name, exact: true }).click();

test("what the staff switch off and announce reaches a second phone, an emergency lies over it, and all goes again", async () => {
  const { open, jump } = await createWorld();
  const sara = await open("sara", { clock: true });
  await button(sara, "المزيد").click();
  const calls = sara.getByRole("button", { name: /سجل المكالمات/ });
  await calls.waitFor();

  const zaid = await open("zaid");
  // The button reading that there are no changes is the sign that saving is done; jumping earlier
  // could let the other page fetch the old settings.
  const save = async () => {
    await button(zaid, "حفظ التغييرات").click();
    await button(zaid, "لا تغييرات").waitFor();
    await jump(MINUTE_MS);
  };
  await openPanel(zaid, "التحكم المباشر");
  await zaid.getByRole("switch", { name: /سجل المكالمات/ }).click();
  await zaid.getByRole("switch", { name: "إظهار الإعلان" }).click();
  await zaid.getByLabel("نص الإعلان").fill("الغرف الصوتية صارت أوضح");
  await save();
  const news = sara.getByText("الغرف الصوتية صارت أوضح");
  await news.waitFor();
  await calls.waitFor({ state: "detached" });

  await tab(zaid, "العمليات");
  await button(zaid, "تفعيل وضع الطوارئ").click();
  await button(zaid, "تفعيل الآن").click();
  await zaid.getByRole("alert").getByText("وضع الطوارئ مفعّل").waitFor();
  await jump(MINUTE_MS);
  await sara.getByText("إجراء احترازي مؤقت").waitFor();
  // The emergency covers the announcement without deleting it: the text comes back below with
  // nothing saved again.
  expect(await news.count()).toBe(0);
  await button(zaid, "إيقاف الطوارئ").click();
  // The confirming button has the same name as the one that opened the dialog, so the search is
  // limited to the dialog.
  await zaid.getByRole("dialog").getByRole("button", { name: "إيقاف الطوارئ", exact: true }).click();
  await button(zaid, "تفعيل وضع الطوارئ").waitFor();
  await jump(MINUTE_MS);
  await news.waitFor();

  await tab(zaid, "التحكم المباشر");
  // These are the same two switches as before, so a second click puts them back.
  await zaid.getByRole("switch", { name: /سجل المكالمات/ }).click();
  await zaid.getByRole("switch", { name: "إظهار الإعلان" }).click();
  await save();
  await calls.waitFor();
  await expect.poll(() => news.count()).toBe(0);
});
