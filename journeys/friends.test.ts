import type { Locator, Page } from "playwright";
import { expect, test } from "vitest";
import type {} from "../dev/phone/phone";
import { createWorld } from "./world";

const button = (page: Page | Locator, name: string) => page.getByRole("button", { name, exact: true });
const line = (page: Page, name: string) => page.getByRole("dialog").locator(".zv-person").filter({ hasText: name });

async function openAddFriend(page: Page): Promise<void> {
  await button(page, "المحادثات").click();
  await button(page, "إضافة صديق").first().click();
}

test("one shows a code, the other scans it and adds, the first accepts: they are friends", async () => {
  const { open } = await createWorld();
  const [rana, omar] = await Promise.all([open("rana_q"), open("omar", { phone: true })]);
  await Promise.all([rana, omar].map(openAddFriend));

  await button(rana, "رمزي").click();
  const screen = await rana.getByRole("img", { name: "رمز QR لحسابي" }).screenshot();
  await omar.evaluate((seen) => window.phone.show(seen), `data:image/png;base64,${screen.toString("base64")}`);

  await button(omar, "قراءة رمز صديق").click();
  await button(line(omar, "@rana_q"), "إضافة").click();
  await button(line(rana, "@omar"), "قبول").click();

  await rana.getByText("أصبحتما صديقين.").waitFor();
  await button(line(omar, "@rana_q"), "اتصال صوتي").waitFor();
});

test("a friend's link opens on that friend, at the start, while the app runs and out of the clipboard", async () => {
  const { open } = await createWorld();
  const phone = await open("rana_q", { phone: true, query: "friend=layla" });
  await button(line(phone, "@layla"), "إضافة").waitFor();
  await phone.evaluate(() => window.phone.fire("App", "appUrlOpen", { url: "https://zorva.example/?friend=omar" }));
  await button(line(phone, "@omar"), "إضافة").waitFor();
  expect(await line(phone, "@layla").count()).toBe(0);

  // A browser on a computer reads no codes.
  const page = await open("heba", { context: { permissions: ["clipboard-read", "clipboard-write"] } });
  await openAddFriend(page);
  await page.getByText("قراءة الرمز بالكاميرا غير متاحة على هذا الجهاز").waitFor();
  await page.evaluate(() => navigator.clipboard.writeText("https://zorva.example/?friend=tariq"));
  await button(page, "لصق رابط صديق").click();
  await button(line(page, "@tariq"), "إضافة").waitFor();
});
