/*
 * Draws `AppPulse` and `ClientErrorList` in a browser with `api` replaced. The tests hold on to
 * the edges: zeros and missing figures, a failed load against an empty list, and what staff may do
 * with and without `canClear`.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { show } from "../../../ui/testScreen";
import { AppPulse } from "./AppPulse";
import { type ClientError, ClientErrorList } from "./ClientErrorList";

/**
 * Made in `vi.hoisted` because the factory of `vi.mock` runs before the imports are ready.
 */
const { api } = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

const notify = vi.fn();
const button = (name: string | RegExp) => page.getByRole("button", { name });
const fault = (code: string, more: Partial<ClientError> = {}): ClientError => ({
  code,
  scope: "chat",
  message: "x is undefined",
  count: 2,
  first_at: 1,
  last_at: 2,
  ...more,
});

beforeEach(() => vi.resetAllMocks());

it("shows a quiet fortnight, and 0 for what the server doesn't count", async () => {
  const users = Array.from({ length: 14 }, (_, day) => ({ day: `day ${day}`, n: 0 }));
  // Answers by path, not by turn, since `AppPulse` sends its two requests together.
  api.mockImplementation(async (path: string) =>
    path === "/admin-stats" ? { series: { users } } : { pulse: { online: 7 }, top: [] },
  );
  const { host } = show(<AppPulse />);
  await expect.element(page.getByText("تسجيلات جديدة آخر 14 يوماً (المجموع 0)")).toBeVisible();
  // Eleven figures in all: the one that was sent, and ten that fall back to 0.
  expect([...host.querySelectorAll(".zv-stat b")].map(({ textContent }) => textContent)).toEqual([
    "7",
    ...Array.from({ length: 10 }, () => "0"),
  ]);
  const columns = [...host.querySelectorAll<HTMLElement>(".zv-columns i")];
  expect(new Set(columns.map(({ style }) => style.height))).toEqual(new Set(["6%"]));
  expect(columns[3]?.title).toBe("day 3: 0");
});

it("doesn't call it faultless when the faults can't be had", async () => {
  api.mockRejectedValueOnce(new Error("الخادم متوقف.")).mockResolvedValue({ errors: [] });
  show(<ClientErrorList canClear notify={notify} />);
  await expect.element(page.getByRole("alert")).toHaveTextContent("الخادم متوقف.");
  // An empty list and a failed load must not look alike.
  expect(page.getByText("لا أعطال مسجّلة. ممتاز.").query()).toBeNull();
  await button("إعادة المحاولة").click();
  await expect.element(page.getByText("لا أعطال مسجّلة. ممتاز.")).toBeVisible();
});

it("unfolds one fault at a time, and only managers drop them", async () => {
  api.mockResolvedValue({
    errors: [fault("AAAA", { version: "8", stack: "at one" }), fault("BBBB", { stack: "at two" })],
  });
  const { redraw } = show(<ClientErrorList canClear={false} notify={notify} />);
  await button(/AAAA/).click();
  await expect.element(page.getByText("بناء 8")).toBeVisible();
  // Unfolding the second fault has to fold the first, whose stack is then gone.
  await button(/BBBB/).click();
  await expect.element(page.getByText("at two")).toBeVisible();
  expect(page.getByText("at one").query()).toBeNull();
  // This fault has no `version`, so its first time isn't shown either.
  expect(page.getByText(/أول ظهور/).query()).toBeNull();
  expect(button(/احذفه|مسح الكل/).query()).toBeNull();

  // Redrawing keeps the state, so "BBBB" is still unfolded and the one button to resolve belongs
  // to it.
  redraw(<ClientErrorList canClear notify={notify} />);
  // First the answer to the post, then the list for the reload.
  api.mockResolvedValueOnce({}).mockResolvedValue({ errors: [fault("AAAA")] });
  await button("تم الإصلاح، احذفه").click();
  await expect.poll(() => button(/BBBB/).query()).toBeNull();
  expect(api).toHaveBeenCalledWith("/client-errors", { action: "resolve", code: "BBBB" });
  expect(notify.mock.calls).toEqual([["حُذف هذا العطل من القائمة.", "good"]]);
});
