import type { Page } from "playwright";
import { expect, test } from "vitest";
import { createWorld, googleButton } from "./world";

const lockScreen = (page: Page) => page.getByRole("dialog", { name: "قفل زورفا" });
const atHome = (page: Page) => page.getByText("أهلاً بعودتك");

async function setPin(page: Page): Promise<void> {
  await page.getByRole("button", { name: "الإعدادات" }).click();
  await page.getByRole("button", { name: "قفل التطبيق وحماية حسابك وأجهزتك" }).click();
  await page.getByRole("switch", { name: "رمز القفل" }).click();
  await page.getByLabel("الرمز الجديد").fill("2580");
  await page.getByLabel("تأكيد الرمز").fill("2580");
  await page.getByRole("button", { name: "حفظ الرمز" }).click();
}

test("a PIN set in the settings keeps the app closed over a reload and in a second tab", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  await setPin(page);
  await page.getByRole("radio", { name: "بعد دقيقة", checked: true }).waitFor();

  await page.reload();
  await lockScreen(page).waitFor();
  expect(await atHome(page).isVisible()).toBe(false);
  await page.keyboard.type("2581");
  await lockScreen(page).getByText("الرمز غير صحيح").waitFor();
  await page.keyboard.type("2580");
  await atHome(page).waitFor();

  const second = await page.context().newPage();
  await second.goto(page.url());
  await lockScreen(second).waitFor();
  await page.bringToFront();
  await page.getByRole("button", { name: "قفل خصوصية سريع" }).click();
  await lockScreen(page).waitFor();
  await page.keyboard.type("2580");
  await atHome(page).waitFor();
  await lockScreen(second).waitFor();
});

test("on the phone, who has forgotten the PIN signs out, and the window is no secret any more", async () => {
  const { open } = await createWorld();
  const page = await open("sara", { phone: true });
  const isSecret = () =>
    page.evaluate(() => window.phone.calls.filter(({ method }) => method === "setSecure").at(-1)?.options.on);
  await setPin(page);
  await expect.poll(isSecret).toBe(true);
  await page.reload();
  await lockScreen(page).getByRole("button", { name: "نسيت الرمز؟ سجّل الخروج" }).click();
  await googleButton(page).waitFor();
  await expect.poll(isSecret).toBe(false);
});
