/*
 * Tests the staff's panel and what its decisions do to other people's pages. A release is
 * published and stopped on one phone while a second one has to follow; a person loses the right to
 * the panel while it is open; and an address with a query leads to the panel or not, depending on
 * who opens it. Pages whose own timers matter are opened with a clock that the test can move.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { button, createWorld, openPanel } from "./world";

/**
 * Looks inside the dialog, because the panel has a button of the same name: "إيقاف النشر" opens
 * the question there and confirms it here.
 */
const press = (page: Page, name: string) => page.getByRole("dialog").getByRole("button", { name, exact: true }).click();

test("a release reaches a second phone, turns out bad, and is gone from there", async () => {
  const { open, jump } = await createWorld();
  const zaid = await open("zaid", { phone: true });
  await openPanel(zaid, "التحديثات");
  await button(zaid, "اعتماد ونشر").click();
  await press(zaid, "نشر");
  await zaid.getByText("نُشر الإصدار.").waitFor();

  const sara = await open("sara", { phone: true, clock: true });
  const offer = sara.getByRole("alertdialog", { name: "يتوفر تحديث جديد" });
  await offer.waitFor();

  await zaid.getByLabel("سبب الإيقاف (اختياري)").fill("شاشة سوداء عند فتح الكاميرا");
  await button(zaid, "إيقاف النشر").click();
  await zaid.getByText("سيرى من على البناء ٨ فقط هذا السبب.").waitFor();
  await press(zaid, "إيقاف النشر");
  await zaid.getByText("أُوقف النشر وأُرسل الإشعار للبناء المتأثر فقط.").waitFor();
  // Moves Sara's clock on by a minute, so that her phone learns of the stop without being touched.
  await jump(60_000);
  await offer.waitFor({ state: "detached" });
});

test("who loses the right to the panel reads why, and keeps nobody's address", async () => {
  const { open, control, jump } = await createWorld();
  const page = await open("ayoubi", { clock: true });
  await openPanel(page, "التحديثات");
  await page.getByText("رفع إصدار APK").waitFor();
  // Nine requests to the panel are refused. The ten jumps of six seconds below make up one minute,
  // in which the open panel has to notice it by itself.
  await control({
    next: { path: "/admin", status: 403, times: 9, body: { error: "سُحبت صلاحيتك.", code: "forbidden" } },
  });
  // Its turns come one by one.
  for (let turn = 0; turn < 10; turn++) await jump(6_000);
  await page.getByRole("alert").getByText("سُحبت صلاحيتك.").waitFor();
  // The reason alone isn't enough: the panel's tabs must be gone from the page too.
  await expect.poll(() => page.getByRole("tab").count()).toBe(0);
});

test("an address that asks for the staff's site leads there, and only the staff", async () => {
  const { open } = await createWorld();
  const zaid = await open("zaid", { query: "open=admin" });
  await zaid.waitForURL("**/admin");
  const sara = await open("sara", { query: "open=admin" });
  await sara.getByText("أهلاً بعودتك").waitFor();
  // The query is still in the address, so Sara was shown home without being led anywhere else.
  expect(new URL(sara.url()).search).toContain("open=admin");
});
