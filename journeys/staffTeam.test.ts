/*
 * Here one signed-in page changes another account's standing, and a second page that stays open
 * has to show it without a reload. Each test builds its own world, opens the watching page with
 * the clock option, acts as zaid in the panel and waits for the confirmation there. Only then does
 * it move time on, so that the watching page asks again and finds the change. Both the giving and
 * the taking back are played.
 */
import { expect, test } from "vitest";
import { button, createWorld, openPanel } from "./world";

/** A minute in steps: what a page asks for again comes in turns. */
async function passMinute(jump: (ms: number) => Promise<void>): Promise<void> {
  // Ten awaited jumps of 6,000 ms make 60,000 ms. One single jump would leave no turn for a
  // request that starts only after the answer to an earlier one.
  for (let turn = 0; turn < 10; turn++) await jump(6_000);
}

test("a badge that the staff give stands beside the name at a friend's", async () => {
  const { open, jump } = await createWorld();
  const sara = await open("sara", { clock: true });
  await button(sara, "المحادثات").click();
  const layla = sara.getByRole("button", { name: /ليلى خوري/ }).first();
  await layla.waitFor();
  const mark = layla.getByRole("img", { name: "نجمة المجتمع" });
  // count() reads at once and doesn't wait, so the chat's button is awaited first; on a list still
  // empty a zero would prove nothing.
  expect(await mark.count()).toBe(0);

  const zaid = await open("zaid");
  await openPanel(zaid, "الشارات");
  await zaid.getByRole("searchbox").fill("ليلى");
  await zaid.getByRole("radio", { name: /ليلى خوري/ }).click();
  await zaid.getByText("لا يحمل هذا الحساب أي شارة.").waitFor();
  await zaid.getByRole("radio", { name: /نجمة المجتمع/ }).click();
  await button(zaid, "منح الشارة").click();
  await zaid.getByText("مُنحت الشارة.").waitFor();
  await passMinute(jump);
  await mark.waitFor();

  await button(zaid, "سحب").click();
  await zaid.getByText("سُحبت الشارة.").waitFor();
  await passMinute(jump);
  // The wait is for the mark to leave the page's tree, not just to be hidden.
  await mark.waitFor({ state: "detached" });
});

test("whose address is let in works at once, and reads it when that ends", async () => {
  const { open, jump } = await createWorld();
  const omar = await open("omar", { clock: true });
  const zaid = await open("zaid");
  await openPanel(zaid, "الفريق");
  await zaid.getByLabel("البريد").fill("omar@gmail.com");
  await zaid.getByLabel("الرتبة").selectOption("أدمن");
  await button(zaid, "إضافة الصلاحية").click();
  await zaid.getByText("تمت إضافة الصلاحية.").waitFor();

  await passMinute(jump);
  await openPanel(omar, "السجل");
  await omar.getByRole("button", { name: /عرض آخر/ }).click();
  await omar.getByText("omar@gmail.com").waitFor();

  await zaid.getByRole("button", { name: /omar@gmail\.com/ }).click();
  await button(zaid, "سحب الصلاحية").last().click();
  // The button on the page and the one that confirms bear the same words, so this click is bound
  // to the dialog.
  await zaid.getByRole("dialog").getByRole("button", { name: "سحب الصلاحية" }).click();
  await zaid.getByText("تم السحب.").waitFor();
  await passMinute(jump);
  await omar.getByText("ليست لديك صلاحية لهذا.").waitFor();
  // The refusal is awaited first: a count taken before it would still see the old list.
  expect(await omar.getByText("omar@gmail.com").count()).toBe(0);
});
