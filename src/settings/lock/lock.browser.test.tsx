/*
 * Drives the lock screen in a real browser, from setting a PIN to every way out that the gate
 * offers: the PIN, the phone's prompt and leaving the account. The app's clock and the page's
 * visibility are replaced, so a minute in the background or a blocked pad passes without waiting.
 * State lives in the browser's storage and in module variables of the lock code, both of which
 * outlast one drawing of the app. That is why a test can end the app and open it again to play a
 * restart, and why the lock is cleared after each test.
 */
import { afterEach, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { device } from "../../core/app";
import { emit } from "../../core/events";
import { yieldToOthers } from "../../core/media";
import { Layer } from "../../ui/layers";
import { show } from "../../ui/testScreen";
import { AppLockGate } from "./AppLockGate";
import { enableBiometricUnlock } from "./biometrics";
import { clearAppLock, lockNow, lockWaitSeconds, setAppLockPin, verifyLockPin } from "./lock";

/**
 * The mock factory below is hoisted above the imports, so what it refers to must be hoisted as
 * well.
 */
const phone = vi.hoisted(() => ({ authenticate: vi.fn() }));
// The shell reports itself absent, yet the one plugin is served by name; asking for another gives
// undefined.
vi.mock("../../core/native/shell", () => ({
  isNativeShell: () => false,
  isNativePlatform: () => false,
  nativePlugin: (name: string) => (name === "ZorvaAppLock" ? phone : undefined),
}));

/**
 * Leaving succeeds by removing the PIN, and with no PIN left the gate has nothing to guard. A test
 * that wants a failure overrides a single call.
 */
const leave = vi.fn(async () => clearAppLock());
const hasUnsent = vi.fn(async () => false);
const lockScreen = page.getByRole("dialog", { name: "قفل زورفا" });
const secret = page.getByText("secret");

const openApp = () =>
  show(
    <>
      <button type="button">secret</button>
      <AppLockGate onForgot={leave} hasUnsent={hasUnsent} />
    </>,
  );

/**
 * The clock's mock reads this variable at each call, so adding milliseconds to it moves the lock's
 * time at once.
 */
let now = 0;
let visibility: DocumentVisibilityState = "visible";
/**
 * The new state is stored before the event goes out, because listeners read it while they handle
 * the event.
 */
function move(to: DocumentVisibilityState): void {
  visibility = to;
  document.dispatchEvent(new Event("visibilitychange"));
}
/** Another tab has written; the browser tells this one. */
function writeElsewhere(key: string, value: string): void {
  localStorage.setItem(key, value);
  // Browsers send this event to other documents of the origin, not to the one that wrote. Without
  // sending it by hand, this page would not hear of the write.
  dispatchEvent(new StorageEvent("storage", { key }));
}

beforeEach(() => {
  now = Date.now();
  vi.spyOn(device.clock, "now").mockImplementation(() => now);
  vi.spyOn(document, "visibilityState", "get").mockImplementation(() => visibility);
  // Resetting also drops one-time answers that an earlier test left unused; after that the prompt
  // succeeds by default.
  phone.authenticate.mockReset().mockResolvedValue({ ok: true });
});
afterEach(() => {
  // This also forgets the failures held in memory and the shared marker. The marker this tab has
  // opened lies in the session storage and is cleared separately.
  clearAppLock();
  sessionStorage.clear();
});

test("covers the app in its first drawing and opens for the right PIN only", async () => {
  await setAppLockPin("1234", 60);
  openApp();
  // Read once and without retrying: a poll would also pass if the secret had been visible for a
  // moment first.
  expect(getComputedStyle(secret.element()).visibility).toBe("hidden");
  await lockScreen.getByRole("button", { name: "1" }).click();
  // Together with the click this makes 1235. The fourth digit starts the check by itself, as the
  // stored length is 4.
  await userEvent.keyboard("235");
  await expect.element(lockScreen).toHaveTextContent("الرمز غير صحيح");
  // The backspace takes away the 9, so 12 becomes 1234.
  await userEvent.keyboard("129{Backspace}34");
  await expect.element(lockScreen).not.toBeInTheDocument();
  await expect.element(secret).toBeVisible();
});

test("the fifth wrong PIN closes the pad, also for who starts the app anew", async () => {
  await setAppLockPin("1234", 60);
  const { leave: endApp } = openApp();
  await expect.element(lockScreen).toBeVisible();
  // Four wrong PINs go past the pad straight to the check, which shares its count with the pad.
  // The fifth, typed one then starts the 30 seconds.
  for (let count = 1; count <= 4; count++) expect(await verifyLockPin("0000")).toEqual({ ok: false, wait: 0 });
  await userEvent.keyboard("0000");
  await expect.element(lockScreen).toHaveTextContent("حاول بعد 30 ثانية.");
  endApp();
  // Of the 30 seconds 10 have passed, so the reopened app must read the stored end time and show
  // 20.
  now += 10_000;
  openApp();
  await expect.element(lockScreen).toHaveTextContent("حاول بعد 20 ثانية.");
  await userEvent.keyboard("1234");
  // Even the right PIN is refused during the wait: the check returns before it hashes anything.
  expect(await verifyLockPin("1234")).toEqual({ ok: false, wait: 20 });

  now += 20_000;
  await expect.element(lockScreen).toHaveTextContent("أدخل رمز القفل");
  await userEvent.keyboard("1234");
  await expect.element(secret).toBeVisible();
  for (let count = 1; count <= 4; count++) await verifyLockPin("0000");
  expect(lockWaitSeconds()).toBe(0);
});

test("wrong PINs count on a phone that keeps nothing more, until another PIN is set", async () => {
  await setAppLockPin("1234", 60);
  // The PIN has to be stored before this, since setting it writes to the same storage. From here
  // on the failures can be counted in memory alone.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new Error("full");
  });
  for (let count = 1; count <= 5; count++) await verifyLockPin("0000");
  // Writing must work again before the next PIN is set. The wait is still 30, because the failures
  // in memory come before the stored ones.
  full.mockRestore();
  expect(lockWaitSeconds()).toBe(30);
  clearAppLock();
  await setAppLockPin("5678", 60);
  expect(lockWaitSeconds()).toBe(0);
});

// Each row holds the delay in seconds, the time away by the app's clock, the time away by the
// page's clock, both in milliseconds, and whether it locks. One millisecond under 60 seconds stays
// open. In the last row the app's clock shows 10 seconds, but the page's clock shows 60, and that
// is enough to lock.
test.each([
  [60, 59_999, 0, false],
  [60, 60_000, 0, true],
  [0, 0, 0, true],
  // the phone's clock was put back
  [60, -1, 0, true],
  [60, 10_000, 60_000, true],
])(
  "with a delay of %i s, %i ms in the background, or %i by the page's clock, lock it: %s",
  async (after, away, page, locks) => {
    const began = performance.now();
    // The page's clock stands still, so that the real duration of the test cannot add to the time
    // away.
    const pageClock = vi.spyOn(performance, "now").mockReturnValue(began);
    onTestFinished(() => pageClock.mockRestore());
    openApp();
    await setAppLockPin("1234", after);
    // The app was opened before there was a PIN, so it starts unlocked and what follows tests the
    // background time alone.
    expect(lockScreen.query()).toBeNull();
    move("hidden");
    now += away;
    pageClock.mockReturnValue(began + page);
    move("visible");
    await expect.poll(() => document.body.matches(".zorva-manual-privacy")).toBe(locks);
  },
);

test("what plays falls silent behind the lock", async () => {
  await setAppLockPin("1234", 0);
  openApp();
  await userEvent.keyboard("1234");
  await expect.element(secret).toBeVisible();
  const voice = new Audio();
  const pause = vi.spyOn(voice, "pause");
  // Registering the audio returns the function that undoes it, which runs when the test ends.
  onTestFinished(yieldToOthers(voice));
  lockNow();
  await vi.waitFor(() => expect(pause).toHaveBeenCalled());
});

test("the phone's prompt opens nothing when it is cancelled, and a lock without delay for good, though it covers the app", async () => {
  await setAppLockPin("1234", 0);
  await enableBiometricUnlock();
  // Set after enabling, so that the refusal meets the gate's own question. The two calls expected
  // below include the one made while enabling.
  phone.authenticate.mockRejectedValueOnce({ code: "cancelled" });
  openApp();
  await expect.poll(() => phone.authenticate.mock.calls.length).toBe(2);
  await expect.element(lockScreen).toBeVisible();

  // The prompt covers the app, so the page turns hidden before the answer arrives.
  phone.authenticate.mockImplementation(async () => {
    move("hidden");
    return { ok: true };
  });
  await lockScreen.getByRole("button", { name: "فتح بالبصمة أو قفل الهاتف" }).click();
  await expect.element(secret).toBeVisible();
  // With a delay of 0, coming back would normally lock. A return from the prompt that has just
  // opened the lock must not.
  move("visible");
  await expect.element(secret).toBeVisible();
});

test("hiding the screen locks every tab, each until it gets the PIN itself", async () => {
  openApp();
  expect(lockNow()).toBe(false);
  await setAppLockPin("1234", 60);
  await enableBiometricUnlock();
  // Enabling has used the prompt too; its calls must not count in the check below.
  phone.authenticate.mockClear();
  // The value needs 36 hex digits or dashes, otherwise it is read as no marker at all.
  writeElsewhere("zorva:quick-privacy-marker:v1", "11111111-1111-4111-8111-111111111111");
  await expect.element(lockScreen).toBeVisible();
  expect(phone.authenticate).not.toHaveBeenCalled();
  await userEvent.keyboard("1234");
  await expect.element(secret).toBeVisible();

  expect(lockNow()).toBe(true);
  await expect.element(lockScreen).toBeVisible();
  // The other tab has forgotten the PIN and left: nothing could open this one any more.
  localStorage.removeItem("zorva:quick-privacy-marker:v1");
  // The keys are removed directly, because clearing the lock through its own function would also
  // wipe this tab's memory. Its marker is still pending there, so the missing PIN is what has to
  // open the screen.
  localStorage.removeItem("zorva.lock.v1");
  dispatchEvent(new StorageEvent("storage", { key: "zorva.lock.v1" }));
  await expect.element(secret).toBeVisible();
});

test("nothing that was open lies over the lock or takes its presses and back steps", async () => {
  await setAppLockPin("1234", 60);
  openApp();
  await userEvent.keyboard("1234");
  await expect.element(secret).toBeVisible();
  const onBack = vi.fn();
  // A modal dialog lies in the browser's top layer, which no z-index reaches; the lock has to
  // close it.
  const photo = document.body.appendChild(document.createElement("dialog"));
  show(
    <Layer level="dialog" scope="dialog" onBack={onBack}>
      text
    </Layer>,
  );
  onTestFinished(() => photo.remove());
  photo.showModal();
  lockNow();
  await lockScreen.getByRole("button", { name: "1" }).click();
  expect(photo.open).toBe(false);
  expect(emit("back")).toBe(false);
  expect(onBack).not.toHaveBeenCalled();
});

test("who has forgotten the PIN gets out by leaving the account, if that works", async () => {
  await setAppLockPin("1234", 60);
  openApp();
  // The first attempt fails, and the lock must stay with its message.
  leave.mockRejectedValueOnce(new Error("offline"));
  const wayOut = lockScreen.getByRole("button", { name: "نسيت الرمز؟ سجّل الخروج" });
  await wayOut.click();
  await expect.element(lockScreen).toHaveTextContent("تعذر تسجيل الخروج. الشاشة ما زالت محمية.");
  hasUnsent.mockResolvedValueOnce(true);
  await wayOut.click();
  await expect.element(lockScreen).toHaveTextContent("اضغط مرة أخرى لتسجيل الخروج وحذفه.");
  // The one call is the failed attempt; the warning about unsent content came before a second one.
  expect(leave).toHaveBeenCalledOnce();
  // With the warning showing, this press skips the question about unsent content and leaves.
  await wayOut.click();
  await expect.element(secret).toBeVisible();
});
