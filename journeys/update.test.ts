/*
 * Runs the app as on a phone, with the test answering for its native side. `control` sets what the
 * server offers, `window.phone.answer` what the phone replies, and `window.phone.calls` tells what
 * the app asked of it. The first test goes from the offer to the installer, the second through a
 * forced update and a restart.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import type {} from "../dev/phone/phone";
import { button, createWorld } from "./world";

const release = {
  id: "release-8",
  version: "1.1.0",
  version_code: 8,
  url: "https://zorva.test/zorva-8.apk",
  sha256: "5d41402abc4b2a76b9719d911017c592",
  size: 31_400_000,
};

const offer = (page: Page) => page.getByRole("alertdialog", { name: "يتوفر تحديث جديد" });

test("an update is put off, fails twice, is allowed and installed", async () => {
  const { open, control } = await createWorld();
  await control({ release });
  const page = await open("sara", { phone: true });
  await offer(page).waitFor();
  await page.evaluate(() => {
    // ends with the phone's question only once the package may be installed
    let isAllowed = false;
    // The three lasting answers share `isAllowed`, so one visit to the permission screen turns
    // `permission` into `prompt`.
    window.phone.answer("ZorvaRuntime", "canInstallUpdates", () => ({ allowed: isAllowed }));
    window.phone.answer("ZorvaRuntime", "openInstallPermission", () => {
      isAllowed = true;
    });
    window.phone.answer("ZorvaRuntime", "installUpdate", () => ({ status: isAllowed ? "prompt" : "permission" }));
    const refuse = (code: string, message: string) => () => {
      throw Object.assign(new Error(message), { code });
    };
    // An answer with 1 serves one call, and the later of two goes first: storage fails on the
    // first try, network on the second. After them the lasting answer above holds again.
    window.phone.answer("ZorvaRuntime", "installUpdate", refuse("network", "انقطع الاتصال بالخادم."), 1);
    window.phone.answer("ZorvaRuntime", "installUpdate", refuse("storage", "مساحة الهاتف لا تكفي."), 1);
  });

  await button(page, "لاحقاً").click();
  await page.getByRole("status").getByText("الإصدار 1.1.0").waitFor();
  await button(page, "تحديث").click();
  await button(page, "تحديث الآن").click();
  await page.getByText("مساحة الهاتف لا تكفي.").waitFor();
  await button(page, "إعادة المحاولة").click();
  await page.getByText("انقطع الاتصال بالخادم.").waitFor();
  // Nobody presses retry here: coming online starts the third try, which ends at the missing
  // permission.
  await page.evaluate(() => window.setOnline(true));

  await button(page, "السماح بالتثبيت").click();
  // Back from the permission screen: the app learns of it through this event and tries again, now
  // allowed.
  await page.evaluate(() => window.phone.fire("App", "appStateChange", { isActive: true }));
  await page.getByText("أكّد التثبيت في نافذة Android").waitFor();
  const asked = await page.evaluate(() => window.phone.calls.filter(({ method }) => method === "installUpdate").at(-1));
  expect(asked?.options).toMatchObject({
    url: release.url,
    sha256: release.sha256,
    versionCode: 8,
    size: release.size,
  });
  expect(asked?.options.idToken).toBeTruthy();
});

test("a build that the server refuses must be updated, and a restart is obeyed once", async () => {
  const { open, control } = await createWorld();
  await control({ updateRequired: true, release });
  const page = await open("sara", { phone: true });
  await offer(page).getByText("يرجى تحديث التطبيق للاستمرار في استخدام زورفا.").waitFor();
  // `count` doesn't wait, so the dialog has to be up before a missing button means anything.
  expect(await button(page, "لاحقاً").count()).toBe(0);
  await page.evaluate(() => window.phone.fire("App", "backButton", { canGoBack: true }));
  await page.waitForFunction(() => window.phone.calls.some(({ method }) => method === "minimizeApp"));

  await control({ updateRequired: false, release: null, restart: 5 });
  await page.reload();
  await page.getByText("أهلاً بعودتك").waitFor();
  // The app has noted restart 5, so 6 is a new order when it next asks.
  await page.waitForFunction(() => localStorage.getItem("zorva.restart") === "5");
  await control({ restart: 6 });
  await button(page, "الإعدادات").click();
  // Listening starts before the click, or a quick load could be missed. `again` is the same page,
  // loaded anew.
  const [again] = await Promise.all([page.waitForEvent("load"), page.getByText("تحقق من التحديثات").click()]);
  await again.getByText("أهلاً بعودتك").waitFor();
});
