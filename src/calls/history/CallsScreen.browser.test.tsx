/*
 * Runs the whole calls page in a browser with only the server's `api` replaced. The first test
 * goes through calling back, choosing, stepping back and removing; the second through a failed
 * load, an empty history and a call that comes in while the page is open.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emit, listen } from "../../core/events";
import { button, show } from "../../ui/testScreen";
import { CallsScreen } from "./CallsScreen";
import type { CallHistoryRow } from "./rules";

/**
 * `vi.mock` is lifted above the imports, so what its factory uses has to be hoisted too.
 */
const server = vi.hoisted(() => ({ api: vi.fn() }));
// Everything else in the module stays real, the device and its events included.
vi.mock("../../core/app", async (load) => ({ ...(await load<object>()), api: server.api }));

const callOf = (name: string, part: Partial<CallHistoryRow> = {}): CallHistoryRow => ({
  ...{ id: name, peer: { id: `user-${name}`, name }, at: Date.now(), mode: "audio", direction: "in" },
  outcome: "missed",
  ...part,
});

test("calls are called back, chosen and removed; a step back first ends the choice", async () => {
  const calls = [
    callOf("سارة", { mode: "video" }),
    callOf("أحمد"),
    callOf("ليلى", { outcome: "completed", duration: 3725 }),
  ];
  server.api.mockResolvedValue({ calls });
  const notify = vi.fn();
  show(<CallsScreen accountId="user-me" onBack={vi.fn()} notify={notify} />);
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds. Waiting for this text also makes sure that
  // the rows are there before the first press.
  await expect.element(page.getByText("1:02:05")).toBeVisible();

  const called = vi.fn();
  const stop = listen("voice-call", called);
  await button("اتصال بـ سارة").click();
  stop();
  expect(called.mock.lastCall?.[0]).toEqual({ id: "user-سارة", name: "سارة", mode: "video" });

  await button("تحديد").first().click();
  await page.getByRole("checkbox", { name: "أحمد" }).click();
  await expect.element(page.getByText("تم تحديد 2")).toBeVisible();
  // Two calls are chosen here, so the step back empties the choice. The clear button is drawn only
  // outside a choice, and its return proves that.
  expect(emit("back")).toBe(false);
  await expect.element(button("مسح السجل")).toBeVisible();

  // The second row is أحمد, the only id that may reach the server below: the earlier picks are
  // gone.
  await button("تحديد").nth(1).click();
  await button("حذف").click();
  await expect.poll(() => notify.mock.calls).toEqual([["حُذفت المكالمات المحددة من سجلك"]]);
  expect(server.api).toHaveBeenCalledWith("/calls", { action: "hide-calls", ids: ["أحمد"] });
});

test("a history that doesn't load says so, and one without calls tells how to begin", async () => {
  // The first question fails and the next ones answer with no calls, so the retry button leads to
  // the empty page.
  server.api.mockRejectedValueOnce(new Error("lost")).mockResolvedValue({ calls: [] });
  show(<CallsScreen accountId="user-me" onBack={vi.fn()} notify={vi.fn()} />);
  await button("إعادة المحاولة").click();
  await expect.element(page.getByText(/^لا توجد مكالمات بعد/)).toBeVisible();

  // Somebody calls, and gives up.
  server.api.mockResolvedValue({ calls: [callOf("عمر")] });
  emit("live", { t: "call" });
  await expect.element(button("اتصال بـ عمر")).toBeVisible();
});
