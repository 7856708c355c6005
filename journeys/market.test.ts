/*
 * One journey takes an app through the store: Sara uploads it, Zaid refuses and later publishes
 * it, Omar alone is allowed to see it, and Ahmad must not. Their pages stay open side by side, so
 * openMarket is called again wherever one person has to see what another has changed. The order of
 * the steps is fixed, since each needs the state left by the last.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import type {} from "../dev/phone/phone";
import { button, createWorld } from "./world";

const dialog = (page: Page) => page.getByRole("dialog");
const openTab = (page: Page, name: string | RegExp) => page.getByRole("tab", { name }).click();

/** Opens it anew each time: what happened meanwhile is there. */
async function openMarket(page: Page, section: string): Promise<void> {
  await button(page, "المزيد").click();
  await page.getByRole("button", { name: /متجر التطبيقات/ }).click();
  await openTab(page, section);
}

const apk = (version: string) => {
  // Begins with the signature of a ZIP file, the format of an APK, and is then filled with the
  // version. So each version has different content, and for "1" the file is 4 + 1 + 2,000,000
  // bytes long.
  const buffer = Buffer.concat([Buffer.from(`PK\x03\x04${version}`), Buffer.alloc(2_000_000, version)]);
  return { name: `naqla-${version}.apk`, mimeType: "application/vnd.android.package-archive", buffer };
};

async function publish(page: Page, version: string): Promise<void> {
  await button(page, "انشر تطبيقاً أو لعبة").click();
  await dialog(page).getByLabel("الاسم", { exact: true }).fill("نقلة");
  await dialog(page).getByLabel("اسم الحزمة (اختياري)").fill("Sy.Sara.Naqla");
  await dialog(page)
    .getByLabel(/اختر ملف APK/)
    .setInputFiles(apk(version));
  await button(page, "ارفع للمراجعة").click();
}

test("an app goes up, is refused, comes again, is published for one person, installed and taken down", async () => {
  const { open, control } = await createWorld();
  const sara = await open("sara");
  await openMarket(sara, "تطبيقاتي");
  // Set before publishing, because it applies to the next upload. The delayed answer keeps the
  // progress bar on screen long enough for the poll to see it at 100.
  await control({ next: { path: "/market-upload", fate: { late: 1_500 } } });
  await publish(sara, "1");
  const progress = sara.getByRole("progressbar", { name: "تقدم الرفع" });
  await expect.poll(() => progress.getAttribute("aria-valuenow")).toBe("100");
  await sara.getByText("رُفع التطبيق وهو الآن بانتظار المراجعة.").waitFor();

  const zaid = await open("zaid");
  await openMarket(zaid, "لوحة الإدارة");
  await openTab(zaid, /المراجعة/);
  // The text is matched without regard to case, so the capitals typed by Sara don't matter. A
  // locator searches anew at each use, so this one also finds the second upload.
  const waiting = zaid.locator("section", { hasText: "sy.sara.naqla" });
  await waiting.getByLabel("ملاحظة للناشر").fill("الأيقونة تشبه تطبيقاً آخر.");
  await waiting.getByRole("button", { name: "ارفض" }).click();
  await zaid.getByText("رُفض التطبيق.").waitFor();

  await openMarket(sara, "تطبيقاتي");
  await sara.getByText("الأيقونة تشبه تطبيقاً آخر.").waitFor();
  await publish(sara, "2");
  await sara.getByText("بانتظار المراجعة", { exact: true }).waitFor();
  // The second upload must take the place of the refused one, not stand beside it.
  expect(await sara.getByText("مرفوض").count()).toBe(0);

  await openMarket(zaid, "لوحة الإدارة");
  await openTab(zaid, /المراجعة/);
  await waiting.getByRole("button", { name: "اقبل وانشر" }).click();
  await waiting.waitFor({ state: "detached" });
  await openTab(zaid, "التطبيقات");
  await zaid.getByRole("button", { name: /نقلة/ }).click();
  await dialog(zaid).getByRole("radio", { name: "أشخاص محددون" }).click();
  await dialog(zaid).getByLabel("اسم المستخدم").fill("@omar");
  await button(zaid, "أضف").click();
  await dialog(zaid).getByText("عمر حداد").waitFor();

  const ahmad = await open("ahmad");
  await openMarket(ahmad, "متجر المستخدمين");
  // Another app is awaited first, so the zero counted next means that the list has loaded without
  // this one.
  await ahmad.getByText("مواقيت حلب").waitFor();
  expect(await ahmad.getByText("نقلة").count()).toBe(0);
  const omar = await open("omar", { phone: true });
  await openMarket(omar, "متجر المستخدمين");
  await omar.getByRole("button", { name: /نقلة/ }).click();
  await button(omar, "تنزيل وتثبيت").click();
  await omar.getByText("أكمل التثبيت على شاشة Android.").waitFor();
  // Only the form of the checksum is tested, 64 lower-case hex digits, not whether it fits the
  // file.
  const asked = await omar.evaluate(() => window.phone.calls.find(({ method }) => method === "installStoreApp"));
  expect(asked?.options.sha256).toMatch(/^[0-9a-f]{64}$/);

  await button(zaid, "اسحب من العرض").click();
  await zaid.getByText("سُحب من العرض.").waitFor();
  // The app's dialog is still open and has to go before the menu can be used again.
  await button(omar, "إغلاق النافذة").click();
  await openMarket(omar, "متجر المستخدمين");
  await omar.getByText("مواقيت حلب").waitFor();
  expect(await omar.getByText("نقلة").count()).toBe(0);
});
