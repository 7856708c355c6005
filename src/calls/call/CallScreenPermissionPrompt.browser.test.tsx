/*
 * Runs the prompt in a browser against a pretend phone. The mocked shell and runtime answer from
 * the shared object `phone`, which a test changes midway, while the time of the last closing stays
 * in the browser's own localStorage. After changing either one, a test sends a visibilitychange so
 * that the prompt looks again.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { asksResidence } from "../../people/profile/residence";
import { show } from "../../ui/testScreen";
import { CallScreenPermissionPrompt } from "./CallScreenPermissionPrompt";

/**
 * Hoisted because vi.mock factories run before the module's ordinary constants exist.
 */
const phone = vi.hoisted(() => ({ fullScreen: false, isShell: true, opened: 0 }));
vi.mock("../../core/native/shell", async (load) => ({
  ...(await load<object>()),
  isNativeShell: () => phone.isShell,
}));
vi.mock("../../core/native/runtime", () => ({
  ZorvaRuntime: {
    callScreenStatus: async () => ({ fullScreen: phone.fullScreen }),
    openCallScreenSettings: async () => phone.opened++,
  },
}));
vi.mock("../app", async () => {
  const { createStore } = await import("../../core/store");
  return { calls: createStore({ state: { step: "idle" } }) };
});

const ASKED = "zorva2.callscreen.asked";
const DAY = 86_400_000;
const dialog = page.getByRole("dialog", { name: "ظهور المكالمة على الشاشة" });
const comeBack = () => document.dispatchEvent(new Event("visibilitychange"));

beforeEach(() => {
  Object.assign(phone, { fullScreen: false, isShell: true, opened: 0 });
  localStorage.removeItem(ASKED);
});

test("it opens the phone's page, rests for three days, and goes by itself when the setting is on", async () => {
  show(<CallScreenPermissionPrompt />);
  await page.getByRole("button", { name: "السماح الآن" }).click();
  expect(phone.opened).toBe(1);
  expect(Date.now() - Number(localStorage.getItem(ASKED))).toBeLessThan(DAY);
  await expect.element(dialog).not.toBeInTheDocument();

  // One millisecond past the rest: 259,200,001 is more than 259,200,000, while exactly three days
  // would still count as resting.
  localStorage.setItem(ASKED, String(Date.now() - 3 * DAY - 1));
  comeBack();
  await expect.element(dialog).toBeVisible();
  phone.fullScreen = true;
  comeBack();
  await expect.element(dialog).not.toBeInTheDocument();
});

test("it never covers the question where one lives, whichever of the two comes first", async () => {
  asksResidence.set(true);
  show(<CallScreenPermissionPrompt />);
  comeBack();
  // The prompt asks the phone asynchronously, so a look right after rendering would find no dialog
  // in any case. The wait gives a wrong one time to appear.
  await new Promise((done) => setTimeout(done, 100));
  expect(dialog.elements()).toHaveLength(0);
  asksResidence.set(false);
  await expect.element(dialog).toBeVisible();
  asksResidence.set(true);
  await expect.element(dialog).not.toBeInTheDocument();
  asksResidence.set(false);
  await expect.element(dialog).toBeVisible();
});
