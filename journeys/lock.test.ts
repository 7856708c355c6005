/*
 * Three journeys check the PIN lock: over a reload and across tabs, when the PIN is forgotten, and
 * while a call comes in. Each starts with setPin, which leaves the app open, so a reload has to
 * follow before the lock shows. The PIN is then typed on the keyboard without choosing a field
 * first.
 */
import type { Page } from "playwright";
import { expect, test } from "vitest";
import { hears, linked } from "./links";
import { button, createWorld, googleButton } from "./world";

const lockScreen = (page: Page) => page.getByRole("dialog", { name: "قفل زورفا" });
const atHome = (page: Page) => page.getByText("أهلاً بعودتك");

async function setPin(page: Page): Promise<void> {
  await page.getByRole("button", { name: "الإعدادات" }).click();
  await page.getByRole("button", { name: "قفل التطبيق وحماية حسابك وأجهزتك" }).click();
  await page.getByRole("switch", { name: "رمز القفل" }).click();
  // The tests type these same digits to open the lock, so a change here needs one there too.
  await page.getByLabel("الرمز الجديد").fill("2580");
  await page.getByLabel("تأكيد الرمز").fill("2580");
  await page.getByRole("button", { name: "حفظ الرمز" }).click();
}

test("a PIN set in the settings keeps the app closed over a reload and in a second tab", async () => {
  const { open } = await createWorld();
  const page = await open("sara");
  await setPin(page);
  // This choice shows that the lock is set up before the page reloads.
  await page.getByRole("radio", { name: "بعد دقيقة", checked: true }).waitFor();

  await page.reload();
  await lockScreen(page).waitFor();
  expect(await atHome(page).isVisible()).toBe(false);
  // One digit is wrong. The right PIN typed next only works if these four digits have been
  // cleared.
  await page.keyboard.type("2581");
  await lockScreen(page).getByText("الرمز غير صحيح").waitFor();
  await page.keyboard.type("2580");
  await atHome(page).waitFor();

  // Tabs of one context share storage, so the PIN set in the first holds here too, though the
  // first tab is unlocked at this moment.
  const second = await page.context().newPage();
  await second.goto(page.url());
  await lockScreen(second).waitFor();
  await page.bringToFront();
  await page.getByRole("button", { name: "قفل خصوصية سريع" }).click();
  await lockScreen(page).waitFor();
  await page.keyboard.type("2580");
  await atHome(page).waitFor();
  // Unlocking one tab must not unlock the other.
  await lockScreen(second).waitFor();
});

test("on the phone, who has forgotten the PIN signs out, and the window is no secret any more", async () => {
  const { open } = await createWorld();
  const page = await open("sara", { phone: true });
  // The newest recorded call counts; without any, this is undefined and neither poll is satisfied.
  const isSecret = () =>
    page.evaluate(() => window.phone.calls.filter(({ method }) => method === "setSecure").at(-1)?.options.on);
  await setPin(page);
  await expect.poll(isSecret).toBe(true);
  await page.reload();
  await lockScreen(page).getByRole("button", { name: "نسيت الرمز؟ سجّل الخروج" }).click();
  await googleButton(page).waitFor();
  await expect.poll(isSecret).toBe(false);
});

test("a call that was answered in its notification waits behind the lock, which says so", async () => {
  const world = await createWorld();
  const [sara, ahmad] = await Promise.all([
    world.open("sara", linked),
    world.open("ahmad", { ...linked, phone: true }),
  ]);
  await setPin(ahmad);
  await ahmad.getByRole("radio", { name: "بعد دقيقة", checked: true }).waitFor();
  await ahmad.reload();
  await lockScreen(ahmad).getByText("أدخل رمز القفل").waitFor();
  await button(sara, "المحادثات").click();
  await sara.locator(".zv-chat", { hasText: "أحمد" }).click();
  await button(sara, "اتصال صوتي").click();
  await lockScreen(ahmad).getByText("لديك مكالمة.").waitFor();
  const { call } = await world.control<{ call: { id: string } }>({ call: { as: "ahmad", path: "/calls" } });
  await ahmad.evaluate((id) => {
    // The answer has to be in place before the event makes the app look for it, and it must name
    // the call that is ringing now.
    window.phone.answer("ZorvaRuntime", "takeLaunchTarget", { call: id, answer: true }, 1);
    document.dispatchEvent(new Event("visibilitychange"));
  }, call.id);
  // Sound flows both ways while the lock is still up, as the next step checks; Ahmad ends the call
  // only after typing the PIN.
  await Promise.all([hears(sara), hears(ahmad)]);
  await lockScreen(ahmad).getByText("لديك مكالمة.").waitFor();
  await ahmad.keyboard.type("2580");
  await button(ahmad, "إنهاء المكالمة").click();
  await sara.locator(".cl2").waitFor({ state: "detached" });
});
