/*
 * Runs the release desk in a browser with the server calls and the upload replaced. The cases
 * press the real buttons, answer the question that comes up, and compare the requests in the order
 * they were sent. They cover what a question must warn of, and what is kept when a step after a
 * success fails.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import type { AdminRelease } from "../../../state/fresh/overview";
import { show } from "../../../ui/testScreen";
import { ReleaseDesk } from "./ReleaseDesk";

const server = vi.hoisted(() => ({ api: vi.fn(), upload: vi.fn() }));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api: server.api }));
// Replaces the whole module, unlike the one above, which keeps the other exports.
vi.mock("../../../core/uploads", () => ({ uploadReleaseDraft: server.upload }));

const DAY_MS = 86_400_000;
const notify = vi.fn();
const onChanged = vi.fn(async () => {});
const release = (part: Partial<AdminRelease>): AdminRelease => ({
  id: "r7",
  version: "1.0.0",
  version_code: 7,
  state: "draft",
  verified: 1,
  notes: "جديد",
  ...part,
});
/**
 * Published a day, or 1440 minutes, ago, so a grace of 120 minutes is over the moment it is set.
 */
const published = release({ state: "published", active: true, grace_minutes: -1, published_at: Date.now() - DAY_MS });
const desk = (...releases: AdminRelease[]) =>
  show(
    <ReleaseDesk
      releases={releases}
      notices={[]}
      maintenance={null}
      userRole="owner"
      notify={notify}
      onChanged={onChanged}
    />,
  );

const posted = () => server.api.mock.calls.map(([, body]) => body);
const question = () => page.getByRole("dialog");
/**
 * Looks inside the dialog, because the page can have a button of the same name, as with stopping a
 * release.
 */
const answer = (name: string) => question().getByRole("button", { name, exact: true }).click();

beforeEach(() => {
  // Forgets the calls but keeps the implementations, so onChanged still returns a promise.
  vi.clearAllMocks();
  server.api.mockResolvedValue({});
});

it("asks before a grace that is already over shuts everybody out", async () => {
  desk(published);
  const grace = page.getByRole("radio", { name: /إجباري بعد مهلة/ });
  await grace.click();
  await expect.element(question()).toHaveTextContent("سيُغلق التطبيق على شاشة التحديث عند كل من لم يحدّث بعد.");
  // Cancelling must leave the server untouched, so the choice is made once more below.
  await answer("إلغاء");
  expect(posted()).toEqual([]);
  await grace.click();
  await answer("إجباري");
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("حُفظت مهلة التحديث.");
  // The order matters here: the requirement is taken back first, then the grace is set.
  expect(posted()).toEqual([
    { action: "release-required", id: "r7", required: false },
    { action: "release-grace", id: "r7", minutes: 120 },
  ]);
});

it("says of a required draft whom its publishing shuts out, and saves its text first", async () => {
  desk(release({ required: true }));
  await page.getByRole("button", { name: "اعتماد ونشر" }).click();
  await expect.element(question()).toHaveTextContent("سيصل لكل المستخدمين الآن.");
  await expect.element(question()).toHaveTextContent("سيُغلق التطبيق على شاشة التحديث");
  await answer("نشر");
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("نُشر الإصدار.");
  // The text has to be saved before the release goes out, or people would get it with the old one.
  expect(posted().map(({ action }) => action)).toEqual(["release-notes", "publish"]);
});

it("names the build that reads why a release was stopped", async () => {
  desk(published);
  await page.getByLabelText("سبب الإيقاف (اختياري)").fill(" شاشة سوداء ");
  await page.getByRole("button", { name: "إيقاف النشر" }).click();
  await expect.element(question()).toHaveTextContent("سيرى من على البناء 7 فقط هذا السبب.");
  await answer("إيقاف النشر");
  // The spaces typed around the reason are gone in the request.
  await expect.poll(posted).toEqual([{ action: "unpublish", id: "r7", reason: "شاشة سوداء" }]);
  // Emptied after the success, so the reason can't slip into the next stop.
  await expect.element(page.getByLabelText("سبب الإيقاف (اختياري)")).toHaveValue("");
});

it("keeps a draft that was uploaded, even when the list can't be had, and ends an upload with its page", async () => {
  const { leave } = desk();
  const send = async () => {
    const picker = page.getByLabelText("ملف Android (.apk)", { exact: true }).last();
    await picker.upload(new File(["PK"], "zorva.apk"));
    await page.getByLabelText("رقم الإصدار").fill("1.2.0");
    await page.getByLabelText("رقم البناء (versionCode)").fill("9");
    await page.getByRole("button", { name: "رفع كمسودة" }).click();
  };
  server.upload.mockResolvedValueOnce({ id: "r9", verified: true, package: "com.zorva.app" });
  // The upload succeeds and only the reading of the list fails, so the message must still say that
  // the draft was saved.
  onChanged.mockRejectedValueOnce(new Error("down"));
  await send();
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("حُفظت المسودة، تعذر تحديث القائمة.");
  await expect.element(page.getByText("موثّق من الخادم")).toBeVisible();

  // Never settles, which keeps the upload under way until the page is left.
  server.upload.mockReturnValueOnce(new Promise(() => {}));
  await send();
  await expect.element(page.getByText("جارٍ الرفع: 0%")).toBeVisible();
  // The signal is the fourth argument of the upload.
  const signal = server.upload.mock.lastCall?.[3] as AbortSignal;
  leave();
  expect(signal.aborted).toBe(true);
});
