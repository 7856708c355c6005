/*
 * Renders the tone picker and the busy toggle in a browser page and clicks through them as a
 * person would. The native shell, the runtime, the server call and the visible-page timer are
 * replaced by mocks, which the tests use both to script answers and to check what was sent. Both
 * tests share one React root, which is emptied after each.
 */
import { flushSync } from "react-dom";
import { createRoot } from "react-dom/client";
import { afterEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { button } from "../../ui/testScreen";
import { BusyToggle } from "./BusyToggle";
import { TonePicker } from "./TonePicker";
import { DEFAULT_TONES } from "./tones";

/**
 * Hoisted because the vi.mock factories run before the module body, when a plain const would not
 * be set yet.
 */
const phone = vi.hoisted(() => ({
  previewTone: vi.fn(async (_: { spec: string; call: boolean }) => {}),
  stopPreview: vi.fn(async () => {}),
  pickDeviceTone: vi.fn(async () => ({ status: "cancelled", uri: "content://7", title: "نسيم" })),
}));
const { api, everyVisible } = vi.hoisted(() => ({ api: vi.fn(), everyVisible: vi.fn() }));

vi.mock("../../core/native/shell", () => ({ isNativeShell: () => true, nativePlugin: () => undefined }));
vi.mock("../../core/native/runtime", () => ({ ZorvaRuntime: phone }));
vi.mock("../../core/everyVisible", () => ({ everyVisible }));
// The browser's real clock stays, since useTonePreview asks it to clear the playing mark.
vi.mock("../../core/app", async () => ({
  api,
  device: { clock: (await import("../../core/device/browser")).browserClock },
}));

const root = createRoot(document.body.appendChild(document.createElement("div")));
afterEach(() => flushSync(() => root.render(null)));

it("plays one tone at a time, and is silent once a tone is chosen", async () => {
  const onPick = vi.fn();
  const props = { title: "نغمة الرسائل", resetLabel: "افتراضي الجهاز", onClose() {}, onPick };
  root.render(<TonePicker kind="message" value="default" prefs={DEFAULT_TONES} {...props} />);
  await button("تشغيل قطرة").click();
  await button("تشغيل جرس").click();
  await expect.element(button("تشغيل قطرة")).toBeVisible();
  expect(phone.previewTone).toHaveBeenLastCalledWith({ spec: "bell_short", call: false });
  // Going from one tone to another sends no stop: toggle stops only when the playing tone is
  // pressed again.
  expect(phone.stopPreview).not.toHaveBeenCalled();

  phone.previewTone.mockRejectedValueOnce(new Error());
  await button("تشغيل نقرة").click();
  await expect.element(page.getByText("تعذر تشغيل النغمة.")).toBeVisible();
  await expect.element(button("تشغيل نقرة")).toBeVisible();

  const fromPhone = button("اختيار من نغمات الجهاز");
  await fromPhone.click();
  // The cancelled answer carries an address and a title too, so the status must decide.
  expect(onPick).not.toHaveBeenCalled();
  phone.pickDeviceTone.mockResolvedValueOnce({ status: "selected", uri: "content://7", title: "نسيم" });
  await fromPhone.click();
  expect(onPick).toHaveBeenCalledWith("device:content://7", "نسيم");
  expect(phone.stopPreview).toHaveBeenCalled();
});

it("is busy only when the server has taken it", async () => {
  api.mockResolvedValueOnce({ profile: { busy: true } });
  // The first answer turns the switch on; this one fails the request of the click below.
  api.mockRejectedValueOnce(new Error("الخدمة متوقفة مؤقتاً."));
  root.render(<BusyToggle />);
  const busy = page.getByRole("switch", { name: "مشغول" });
  await expect.element(busy).toBeChecked();
  await busy.click();
  await expect.element(page.getByText("الخدمة متوقفة مؤقتاً.")).toBeVisible();
  await expect.element(busy).toBeChecked();
  expect(api).toHaveBeenLastCalledWith("/calls", { action: "availability", busy: false, minutes: 120 });

  // The two hours are over.
  api.mockResolvedValueOnce({ profile: { busy: false } });
  // The mocked everyVisible never runs its callback, so the test takes it from the second argument
  // and runs it.
  everyVisible.mock.lastCall?.[1]();
  await expect.element(busy).not.toBeChecked();
});
