/*
 * Draws `OperationsRoom` and `StaffNotes` in a real browser with `api` replaced, so that each test
 * decides what the server answers, when, and whether it fails. Loading and posting go through the
 * same mock, so the order of the queued answers must follow the order of the calls.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { button, show } from "../../../ui/testScreen";
import { OperationsRoom, type OperationsSnapshot } from "./OperationsRoom";
import { type NotesAnswer, StaffNotes } from "./StaffNotes";

/**
 * `vi.mock` is lifted above the imports, so the mock it uses has to be made in `vi.hoisted`.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
const onOpenUser = vi.fn();
const snapshot = (part: Partial<OperationsSnapshot> = {}): OperationsSnapshot => ({
  emergency: { on: false },
  perMinute: Array.from({ length: 30 }, () => 0),
  watched: [],
  events: [],
  ...part,
});
const room = (manager: boolean) => show(<OperationsRoom manager={manager} notify={notify} onOpenUser={onOpenUser} />);
/**
 * Loading passes a path alone, posting a body too; calls without a body are left out.
 */
const posted = () => api.mock.calls.flatMap(([, body]) => (body ? [body] : []));

// Also drops answers that a test had set for good, which would otherwise reach the next one.
beforeEach(() => vi.resetAllMocks());

it("shows a quiet half hour, and opens only who has just joined", async () => {
  // Both events have a `ref`, so the single button shows that the type decides, too.
  const event = (type: string) => ({ type, title: type, at: 1, ref: "user-nour" });
  api.mockResolvedValue(snapshot({ events: [event("signup"), event("party")] }));
  const { host } = room(false);
  await expect.element(page.getByText("الأعلى 1 في الدقيقة")).toBeVisible();
  const heights = [...host.querySelectorAll<HTMLElement>(".zv-columns i")].map(({ style }) => style.height);
  expect(new Set(heights)).toEqual(new Set(["5%"]));
  await button("فتح").click();
  expect(onOpenUser).toHaveBeenCalledExactlyOnceWith("user-nour");
  expect(button("تفعيل وضع الطوارئ").query()).toBeNull();
});

it("asks before everybody is reached, and shows what was done although the room can't be loaded anew", async () => {
  api.mockResolvedValueOnce(snapshot());
  room(true);
  await button("تفعيل وضع الطوارئ").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("ويظهر تنبيه للجميع");
  await button("إلغاء").click();
  expect(posted()).toEqual([]);

  // The first answer is for the post; each call after it fails, the reload included. The alert can
  // thus come from the patched snapshot alone.
  api.mockResolvedValueOnce({}).mockRejectedValue(new Error("down"));
  await button("تفعيل وضع الطوارئ").click();
  await button("تفعيل الآن").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("وضع الطوارئ مفعّل");
  expect(posted()).toEqual([{ action: "emergency", on: true }]);
  // One message in all: the failed reload adds none.
  expect(notify.mock.calls.map(([text]) => text)).toEqual(["تم تفعيل وضع الطوارئ."]);
});

it("says that it couldn't be loaded, and tries again", async () => {
  api.mockRejectedValueOnce(new Error("down")).mockResolvedValue(snapshot());
  room(true);
  await button("إعادة المحاولة").click();
  await expect.element(page.getByText("لا أحداث بعد.")).toBeVisible();
});

it("keeps a note that wasn't saved, and never shows it under another account", async () => {
  const notes = (...texts: string[]): NotesAnswer => ({
    notes: texts.map((text) => ({ id: text, text, author_name: "نور", created_at: 1 })),
    watched: false,
  });
  // Keeps the resolver of each request by its path, so that the test can answer them in any order.
  const answers = new Map<string, (answer: NotesAnswer) => void>();
  api.mockImplementation((path: string) => new Promise((resolve) => answers.set(path, resolve)));
  const { redraw } = show(<StaffNotes userId="a" notify={notify} />);
  redraw(<StaffNotes userId="b" notify={notify} />);
  answers.get("/admin-ops?user=b")?.(notes("عن الثاني"));
  await expect.element(page.getByText("عن الثاني")).toBeVisible();
  // Account "a" is answered after "b" has taken its place; its note must not turn up.
  answers.get("/admin-ops?user=a")?.(notes("عن الأول"));

  const field = page.getByLabelText("ملاحظة خاصة بالفريق", { exact: true });
  await field.fill(" ن ");
  await expect.element(button("إضافة ملاحظة")).toBeDisabled();
  await field.fill("نبّهناه");
  // Takes precedence over the implementation above for one call, which is the post. The error's
  // own message is shown, not the general text for failures.
  api.mockRejectedValueOnce(new Error("لا يمكن."));
  await button("إضافة ملاحظة").click();
  await expect.poll(() => notify.mock.lastCall?.[0]).toBe("لا يمكن.");
  await expect.element(field).toHaveValue("نبّهناه");
  expect(page.getByText("عن الأول").query()).toBeNull();

  redraw(<StaffNotes userId="c" notify={notify} />);
  answers.get("/admin-ops?user=c")?.(notes());
  await expect.element(field).toHaveValue("");
  await field.fill("أخرى");
  // The empty object answers the post, the notes answer the reload.
  api.mockResolvedValueOnce({}).mockResolvedValue(notes("أخرى"));
  await button("إضافة ملاحظة").click();
  await expect.element(field).toHaveValue("");
});
