/*
 * Drives the lab page in a real browser, with the app's `api` replaced by one mock that answers
 * both the reading and the saving of sections and features. `answer` builds what the server would
 * send and `lab` draws the page. `posted` then shows what was sent, so the tests can check that a
 * save starts from the server's state at that moment and not from the screen's.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { listen } from "../../core/events";
import type { AccountFeatures } from "../../core/records";
import { fresh } from "../../state/app";
import { button, show } from "../../ui/testScreen";
import { AdminLab } from "./AdminLab";
import type { AdminSections } from "./sections";

/**
 * `vi.mock` is lifted above the imports, so the mock that its factory uses has to be made in
 * `vi.hoisted`, or it wouldn't exist yet. Everything else in core/app stays real.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../../core/app", async (original) => ({ ...(await original<object>()), api }));

const onRefresh = vi.fn(async () => {});
const features: AccountFeatures = {
  audio: true,
  video: false,
  adminLab: true,
  rollout: { audio: "all", video: "off" },
};
const answer = (part: Partial<AdminSections> = {}): AdminSections => ({
  sections: { rooms: "الغرف الصوتية", ai: "ذكاء زورفا" },
  modes: { ai: "off" },
  canChange: true,
  groups: { staff: "الفريق" },
  testerGroups: [],
  testers: ["a1"],
  ...part,
});
const lab = (friends = [{ id: "sara", name: "سارة" }]) => (
  <AdminLab features={features} friends={friends} onRefresh={onRefresh} />
);
/**
 * Reads go out without a body, so keeping just the calls that have one leaves the saves, in order.
 */
const posted = () => api.mock.calls.flatMap(([, body]) => (body ? [body] : []));

beforeEach(() => {
  vi.clearAllMocks();
  // The reset also drops one-off answers that an earlier test queued but didn't use up; clearing
  // alone would keep them.
  api.mockReset().mockResolvedValue(answer());
});

it("keeps the other kind of calls as a colleague has just set it, and says where it happened that it wasn't saved", async () => {
  show(lab());
  // The refresh before the save plays the colleague: audio goes from "all" to "admins" in the
  // store while the page still holds the old prop. The next call, which is the save itself, is
  // then refused.
  onRefresh.mockImplementationOnce(async () => {
    api.mockResolvedValueOnce({ rollout: { audio: "admins", video: "off" } });
    await fresh.loadFeatures();
    api.mockRejectedValueOnce(new Error("لا يمكن."));
  });
  // Waits for the sections, so that their own request is over before one-off answers are queued.
  await expect.element(page.getByLabelText("حالة ذكاء زورفا")).toHaveValue("off");
  const video = page.getByLabelText("إتاحة مكالمات الفيديو");
  await video.selectOptions("admins");
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا يمكن.");
  expect(posted()).toEqual([{ action: "rollout", features: { audio: "admins", video: "admins" } }]);
  await expect.element(video).toHaveValue("off");
});

it("saves a section at once, and leaves the testers that aren't saved in their field", async () => {
  show(lab());
  const testers = page.getByLabelText("معرّفات المختبرين");
  await testers.fill("a1, b2\nc3 ");
  await page.getByLabelText("حالة الغرف الصوتية").selectOptions("testers");
  await expect.element(page.getByRole("status")).toHaveTextContent("حُفظ. يصل التغيير");
  await expect.element(testers).toHaveValue("a1, b2\nc3 ");
  await page.getByRole("switch").click();
  await expect.poll(() => onRefresh.mock.calls.length).toBe(2);

  // Somebody else has taken one out and let another one in.
  api.mockResolvedValue(answer({ testers: ["d4"] }));
  // The draft was made from a1 and the server now has d4 alone. Of a1, b2 and c3 only b2 and c3
  // are new against the draft's start, so a1, which somebody else took out, doesn't come back.
  await button("حفظ المختبرين").click();
  await expect
    .poll(posted)
    .toEqual([{ modes: { rooms: "testers" } }, { testerGroups: ["staff"] }, { testers: ["d4", "b2", "c3"] }]);
});

it("shows who may not change the sections how they are", async () => {
  api.mockResolvedValue(answer({ canChange: false }));
  show(lab());
  await expect.element(page.getByText("تغيير المفاتيح للمالك، أو لنائب المالك بإذن منه.")).toBeVisible();
  for (const control of [page.getByLabelText("حالة ذكاء زورفا"), page.getByRole("switch"), page.getByRole("textbox")])
    await expect.element(control).toBeDisabled();
  expect(button("حفظ المختبرين").query()).toBeNull();
});

it("calls a friend in the ways that are open", async () => {
  const { redraw } = show(lab());
  const called = vi.fn();
  const undo = listen("voice-call", (call) => called(call));
  await button("صوت").click();
  undo();
  expect(called).toHaveBeenCalledExactlyOnceWith({ id: "sara", name: "سارة", mode: "audio" });
  // `features.video` is false, so the friend's row has a single button.
  expect(button("فيديو").query()).toBeNull();
  redraw(lab([]));
  await expect.element(page.getByText("أضف حساب التجربة الآخر")).toBeVisible();
});
