/*
 * Runs the permission queue against the real PermissionPrompt in a browser, with the native shell
 * and its runtime replaced by a fake phone. Each test starts requests through ensurePermission,
 * presses the dialog's buttons and checks how the promises end. The fake's states and the prompt
 * are renewed before each test, while the request queue lives in its module and carries on from
 * one test to the next.
 */
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { button } from "../../ui/testScreen";
import { PermissionPrompt } from "./PermissionPrompt";
import { ensurePermission } from "./permissions";

/**
 * Vitest lifts the vi.mock calls above the imports, so the state their factories use has to be
 * lifted as well.
 */
const phone = vi.hoisted(() => ({
  states: { microphone: "prompt", camera: "prompt" },
  agrees: true,
  openedSettings: 0,
}));

vi.mock("../../core/native/shell", () => ({ isNativeShell: () => true, nativePlugin: () => undefined }));
vi.mock("../../core/native/runtime", () => {
  const request = (kind: "microphone" | "camera") => async () => {
    if (phone.agrees) phone.states[kind] = "granted";
    return { granted: phone.agrees };
  };
  return {
    ZorvaRuntime: {
      permissionStatus: async () => phone.states,
      requestMicrophone: request("microphone"),
      requestCamera: request("camera"),
      openSettings: async () => {
        phone.openedSettings += 1;
      },
    },
  };
});

let root: Root;
beforeEach(() => {
  Object.assign(phone, { states: { microphone: "prompt", camera: "prompt" }, agrees: true, openedSettings: 0 });
  // The prompt has to be in place before the first request: with nobody to show a question,
  // askPermissionDialog answers yes at once and no dialog would open.
  root = createRoot(document.body.appendChild(document.createElement("div")));
  flushSync(() => root.render(<PermissionPrompt />));
});
afterEach(() => root.unmount());

const dialogTitled = (name: string) => expect.element(page.getByRole("dialog", { name })).toBeVisible();
const openDialogs = () => page.getByRole("dialog").elements().length;
/**
 * Both endings become a string, so a refusal can be compared later without being an unhandled
 * rejection meanwhile.
 */
const outcome = (request: Promise<void>) =>
  request.then(
    () => "granted",
    (error: Error) => error.message,
  );

it("asks one thing at a time and nothing twice", async () => {
  const call = outcome(ensurePermission("microphone", "call"));
  // This request waits for the first one and then finds the microphone granted, so it opens no
  // dialog of its own.
  const message = outcome(ensurePermission("microphone", "voice"));
  const photo = outcome(ensurePermission("camera", "call"));
  await dialogTitled("الميكروفون للمكالمة");
  expect(openDialogs()).toBe(1);
  await button("حسناً").click();
  expect(await Promise.all([call, message])).toEqual(["granted", "granted"]);

  // The camera has no texts for "call", so the default title appears.
  await dialogTitled("نحتاج الكاميرا");
  await button("ليس الآن").click();
  expect(await photo).toBe("إذن الكاميرا مطلوب. فعّله من إعدادات التطبيق ثم أعد المحاولة.");
  expect(openDialogs()).toBe(0);
});

it("points to the settings when the phone refuses, and goes on with the next request", async () => {
  phone.agrees = false;
  // A camera already denied skips the explaining dialog and goes straight to the one about
  // settings, whereas the microphone gets there only after the phone refuses.
  phone.states.camera = "denied";
  const message = outcome(ensurePermission("microphone", "voice"));
  const photo = outcome(ensurePermission("camera", "photo"));
  await button("حسناً").click();
  await dialogTitled("الإذن غير مفعّل");
  await button("فتح الإعدادات").click();
  expect(await message).toContain("لا يمكن تسجيل الصوت");
  expect(phone.openedSettings).toBe(1);

  await expect.element(page.getByText("بدون هذا الإذن يمكنك دائماً اختيار صورة جاهزة")).toBeVisible();
  await button("إغلاق").click();
  expect(await photo).toContain("لا يمكن التقاط صورة");
});

it("answers no for a dialog that goes away", async () => {
  const call = outcome(ensurePermission("microphone", "call"));
  await dialogTitled("الميكروفون للمكالمة");
  // Unmounting must answer the open question with no. Left unanswered, it would hold up every
  // later request, such as the camera one below.
  root.unmount();
  expect(await call).toContain("لا يمكن بدء المكالمة");
  phone.states.camera = "granted";
  expect(await outcome(ensurePermission("camera"))).toBe("granted");
});

it("takes a question away that nobody waits for any more, and asks the next one", async () => {
  const call = new AbortController();
  const answered = outcome(ensurePermission("microphone", "call", call.signal));
  const photo = outcome(ensurePermission("camera", "call"));
  await dialogTitled("الميكروفون للمكالمة");
  // The abort settles the first request as refused, which lets the queue reach the camera.
  call.abort();
  expect(await answered).not.toBe("granted");
  await dialogTitled("نحتاج الكاميرا");
  await button("حسناً").click();
  expect(await photo).toBe("granted");
});
