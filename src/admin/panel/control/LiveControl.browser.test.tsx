/*
 * Drives LiveControl in a real browser page, with api replaced by a mock. The tests follow a draft
 * through saving, refusal, a lost connection and a change of tab, and check the body of the last
 * request. Settings reach the screen only by show or redraw, so a save alone doesn't alter what
 * was drawn from the server. Between tests the mocks start anew, but the shared fresh state has to
 * be put back by the test that fills it.
 */
import { beforeEach, expect, it, onTestFinished, vi } from "vitest";
import { page } from "vitest/browser";
import { ConnectionError } from "../../../core/server/answer";
import { fresh } from "../../../state/app";
import type { AdminSetting } from "../../../state/fresh/overview";
import { button, show } from "../../../ui/testScreen";
import { LiveControl } from "./LiveControl";

/**
 * Vitest moves vi.mock above the imports, so the mock it uses must be hoisted with it.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
const onChanged = vi.fn(async () => {});
/**
 * Each value is stored as JSON text, the shape in which the settings arrive.
 */
const settingsOf = (values: Record<string, unknown>) =>
  Object.entries(values).map(([key, value]) => ({ key, value: JSON.stringify(value) }));
const control = (values: Record<string, unknown> = {}) => draw(settingsOf(values));
const draw = (settings: readonly AdminSetting[] = []) => (
  <LiveControl settings={settings} notify={notify} onChanged={onChanged} />
);
/**
 * Looks inside the dialog only, because the page can have a button with the same words.
 */
const inDialog = (name: string) => page.getByRole("dialog").getByRole("button", { name, exact: true });
const toggle = (name: RegExp) => page.getByRole("switch", { name });
const sent = () => api.mock.lastCall?.[1];

beforeEach(() => {
  // This clears the recorded calls; the reset of api below also drops one-time answers left in the
  // queue, which would otherwise be given to the next test.
  vi.clearAllMocks();
  api.mockReset().mockResolvedValue({});
});

it("keeps what isn't saved when the settings change, and saves it over them", async () => {
  // Runs even when the test fails, so the admin data loaded below doesn't stay in the shared
  // state.
  onTestFinished(() => fresh.switchAccount());
  const before = control({ appconfig: { disabledGames: ["chess"], badgesShown: 3 } });
  const first = show(before);
  await expect.element(button("لا تغييرات")).toBeDisabled();
  await expect.element(page.getByLabelText("أقصى عدد شارات يظهر بجانب اسم الشخص")).toHaveValue("3");
  await page.getByLabelText("نص الإعلان").fill("أهلاً");
  await toggle(/سجل المكالمات/).click();
  await button("ذهبي").click();
  // What is set back by hand is no change.
  const watching = toggle(/غرف المشاهدة/).first();
  await watching.click();
  await watching.click();
  // One looks at another tab.
  first.leave();
  // Mounted anew with the old settings: the draft has to outlive the component for the rest to
  // pass.
  const { redraw } = show(before);

  // Somebody else was faster.
  const theirs = { appconfig: { disabledGames: ["chess"], badgesShown: 1, hiddenSections: ["watch"] } };
  // Plays a refresh that brings another admin's settings. The answer is queued right before
  // loadAdmin, which uses it up, so the save gets the default one.
  onChanged.mockImplementationOnce(async () => {
    api.mockResolvedValueOnce({ settings: settingsOf(theirs) });
    await fresh.loadAdmin();
    redraw(draw(fresh.get().admin?.settings));
  });
  await button("حفظ التغييرات").click();
  await expect.element(button("لا تغييرات")).toBeDisabled();
  // As sent reads the last call, the save must follow the refresh. badgesShown was never touched
  // here, so their 1 replaces the 3, while "calls" is added to their "watch" and the text and
  // accent are kept.
  expect(sent()).toMatchObject({
    action: "appconfig",
    config: {
      disabledGames: ["chess"],
      badgesShown: 1,
      hiddenSections: ["watch", "calls"],
      announcement: { text: "أهلاً", enabled: false },
      theme: { enabled: false, accent: "#d9a520" },
    },
  });
  // The page couldn't be loaded anew: what was saved shows all the same.
  await expect.element(page.getByLabelText("نص الإعلان")).toHaveValue("أهلاً");
});

it.each([
  "نرد خلال ساعة",
  // as the server still has it
  "",
])("still has to save «%s», typed while the rest was on its way, or was refused", async (text) => {
  const first = show(control());
  const note = page.getByLabelText("ملاحظة تظهر في صفحة الدعم (اختياري)");
  await note.fill("نرد");
  // A refused save must leave the note unsaved, or the second press would have nothing to send.
  api.mockRejectedValueOnce(new Error("لا يمكن."));
  await button("حفظ التغييرات").click();
  await expect.poll(() => notify.mock.lastCall).toEqual(["لا يمكن.", "bad"]);

  let answer = (_: object) => {};
  // Holds the answer back until answer is called, so the typing below falls between request and
  // reply.
  api.mockReturnValueOnce(new Promise((resolve) => (answer = resolve)));
  await button("حفظ التغييرات").click();
  // One looks at another tab.
  first.leave();
  show(control());
  await note.fill(text);
  answer({});
  // The server now has the first note. Even the empty text, equal to the settings drawn here,
  // differs from that and still has to be saved.
  await expect.element(button("حفظ التغييرات")).toBeEnabled();
  await expect.element(note).toHaveValue(text);
});

it("lets go of what somebody has changed by mistake, before another look brings it to everybody", async () => {
  const first = show(control());
  await toggle(/الغرف الصوتية/).click();
  first.leave();
  show(control());
  await expect.element(toggle(/الغرف الصوتية/)).not.toBeChecked();
  await button("إلغاء").click();
  // Dropping the draft takes a second press, in the dialog.
  await inDialog("تجاهل التغييرات").click();
  await expect.element(toggle(/الغرف الصوتية/)).toBeChecked();
  await expect.element(button("لا تغييرات")).toBeDisabled();

  // The first round makes a change and the second takes it back, so the button goes from one name
  // to the other.
  for (const name of ["حفظ التغييرات", "لا تغييرات"]) {
    await toggle(/الغرف الصوتية/).click();
    await expect.element(button(name)).toBeVisible();
  }
});

it("sets back at the server, too, what may have come there without an answer", async () => {
  show(control());
  const rooms = toggle(/الغرف الصوتية/);
  await rooms.click();
  // A lost connection leaves open whether the save arrived, unlike a refusal.
  api.mockRejectedValueOnce(new ConnectionError("لا شبكة."));
  await button("حفظ التغييرات").click();
  await expect.poll(() => notify.mock.lastCall).toEqual(["لا شبكة.", "bad"]);
  await rooms.click();
  await button("حفظ التغييرات").click();
  await expect.element(button("لا تغييرات")).toBeDisabled();
  // The toggle is back where it began, yet the empty list must be sent, since the server may
  // already hide the rooms.
  expect(sent()).toMatchObject({ config: { hiddenSections: [] } });
});

it("asks before it stops the app for everybody, not before it lets them in again", async () => {
  const { redraw } = show(control({ maintenance: { enabled: false } }));
  await page.getByLabelText("الرسالة التي تظهر للمستخدمين (اختياري)").fill(" نرجع قريباً ");
  await button("إيقاف مؤقت").click();
  // The first press only opens the question; the request waits for the button in the dialog.
  expect(api).not.toHaveBeenCalled();
  await inDialog("إيقاف مؤقت").click();
  const maintenance = { action: "maintenance", kind: "pause", message: "نرجع قريباً" };
  await expect.poll(sent).toEqual({ ...maintenance, enabled: true });

  // The mock changes nothing on the server, so the paused state is drawn by hand.
  redraw(control({ maintenance: { enabled: true, kind: "pause", message: "نرجع قريباً" } }));
  await expect.element(page.getByText("التطبيق متوقف مؤقتاً")).toBeVisible();
  await button("إعادة التشغيل الآن").click();
  // Reached without a dialog; the poll waits until the last call is the one with enabled false.
  await expect.poll(sent).toEqual({ ...maintenance, enabled: false });
  expect(notify.mock.lastCall).toEqual(["عاد التطبيق للعمل.", "good"]);
});
