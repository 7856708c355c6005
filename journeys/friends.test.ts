/*
 * Takes two people from strangers to friends by way of a code, scanned inside the app or by the
 * phone's camera, and opens friend links from the address and the clipboard. The code is not
 * faked: a screenshot of one page becomes the picture that the other page's phone sees. One side
 * then adds and the other accepts, both in lines found by user name in the open dialog.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import type {} from "../dev/phone/phone";
import { button, createWorld } from "./world";

/**
 * Looks only inside a dialog, so the same person in a list behind it is not matched.
 */
const line = (page: Page, name: string) => page.getByRole("dialog").locator(".zv-person").filter({ hasText: name });

async function openAddFriend(page: Page): Promise<void> {
  await button(page, "المحادثات").click();
  await button(page, "إضافة صديق").first().click();
}

/** Opens the own code, and gives what another phone's camera sees of it. */
async function showCode(page: Page): Promise<string> {
  await button(page, "رمزي").click();
  // Encodes the picture as a data URL, so that it can be passed into another page as a plain
  // string.
  const screen = await page.getByRole("img", { name: "رمز QR لحسابي" }).screenshot();
  return `data:image/png;base64,${screen.toString("base64")}`;
}

test("one shows a code, the other scans it and adds, the first accepts: they are friends", async () => {
  const { open } = await createWorld();
  const [rana, omar] = await Promise.all([open("rana_q"), open("omar", { phone: true })]);
  await Promise.all([rana, omar].map(openAddFriend));
  const seen = await showCode(rana);
  // The picture must be in front of the camera before the scanner is opened.
  await omar.evaluate((picture) => window.phone.show(picture), seen);
  await button(omar, "قراءة رمز صديق").click();
  await button(line(omar, "@rana_q"), "إضافة").click();
  await button(line(rana, "@omar"), "قبول").click();
  await rana.getByText("أصبحتما صديقين.").waitFor();
  // The call button takes the place of the add button, which shows that the acceptance has reached
  // the one who asked.
  await button(line(omar, "@rana_q"), "اتصال صوتي").waitFor();
});

test("read by the phone's own camera, a code opens the app on the friend: three presses in all", async () => {
  const { open } = await createWorld();
  const [rana, omar] = await Promise.all([open("rana_q"), open("omar", { phone: true })]);
  await openAddFriend(rana);
  const seen = await showCode(rana);
  // The greeting shows that the app has started; an event fired earlier might find nobody
  // listening.
  await omar.getByText("أهلاً بعودتك").waitFor();
  // Decodes the picture in the page and fires the opening event with the link it holds, as the
  // system does when a link is opened from outside. The app's own scanner takes no part.
  await omar.evaluate(async (picture) => {
    const image = await createImageBitmap(await (await fetch(picture)).blob());
    window.phone.fire("App", "appUrlOpen", { url: await window.phone.readCode(image) });
  }, seen);
  await button(line(omar, "@rana_q"), "إضافة").click();
  await button(line(rana, "@omar"), "قبول").click();
  await button(line(omar, "@rana_q"), "اتصال صوتي").waitFor();
});

test("a friend's link opens on that friend, at the start and out of the clipboard", async () => {
  const { open } = await createWorld();
  const page = await open("heba", {
    query: "friend=tariq",
    context: { permissions: ["clipboard-read", "clipboard-write"] },
  });
  await button(line(page, "@tariq"), "إضافة").waitFor();

  // A browser on a computer reads no codes.
  await page.getByText("قراءة الرمز بالكاميرا غير متاحة على هذا الجهاز").waitFor();
  // Works because this context was opened with clipboard permissions.
  await page.evaluate(() => navigator.clipboard.writeText("https://zorva.example/?friend=maher"));
  await button(page, "لصق رابط صديق").click();
  await button(line(page, "@maher"), "إضافة").waitFor();
  // The pasted link has to replace the friend from the address, not add a second line.
  expect(await line(page, "@tariq").count()).toBe(0);
  // A reload would open it again.
  expect(new URL(page.url()).search).toBe("");
});
