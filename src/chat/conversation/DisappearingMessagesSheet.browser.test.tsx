/*
 * Takes the timer sheet through a refused change, an accepted one and one answered only after the
 * sheet has gone, against a mocked server. The steps share one sheet and its mocks, so their order
 * matters.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { listen } from "../../core/events";
import { show } from "../../ui/testScreen";
import { DisappearingMessagesSheet } from "./DisappearingMessagesSheet";

/**
 * Vitest moves vi.mock above the imports, so the mock it returns has to be hoisted as well.
 */
const server = vi.hoisted(() => ({ api: vi.fn<(path: string, body: object) => Promise<unknown>>() }));
vi.mock("../../core/app", () => server);

const choose = (name: string) => page.getByRole("radio", { name }).click();

test("a chat's new timer is told to all who show it, also when the sheet was closed before the answer", async () => {
  const [onChanged, onClose, told] = [vi.fn(), vi.fn(), vi.fn()];
  onTestFinished(listen("chat-action", told));
  const { leave } = show(
    <DisappearingMessagesSheet scope="group" scopeId="g1" value={0} onChanged={onChanged} onClose={onClose} />,
  );
  server.api.mockRejectedValueOnce(new Error(""));
  await choose("7 أيام");
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر تغيير المؤقت.");

  server.api.mockResolvedValueOnce({});
  await choose("24 ساعة");
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(server.api.mock.lastCall).toEqual([
    "/messages",
    { scope: "group", scopeId: "g1", action: "disappear", seconds: 86_400 },
  ]);
  // A single call shows that the refused choice reported nothing; 24 hours are 24 × 3,600 = 86,400
  // seconds.
  expect(onChanged.mock.calls).toEqual([[86_400]]);
  expect(told.mock.lastCall?.[0]).toEqual({ key: "group:g1", action: "disappear", seconds: 86_400 });

  // Keeps the promise's resolver, so the answer can be held back until the sheet has been left.
  let answer = (_: unknown) => {};
  server.api.mockReturnValueOnce(
    new Promise((done) => {
      answer = done;
    }),
  );
  await choose("متوقفة");
  await expect.element(page.getByRole("radio", { name: "90 يوماً" })).toBeDisabled();
  leave();
  answer({});
  await vi.waitFor(() => expect(told.mock.lastCall?.[0]).toMatchObject({ seconds: 0 }));
  // Still the one call from the 24 hours: the late answer reaches the listeners but not the
  // callback of the closed sheet.
  expect(onChanged).toHaveBeenCalledTimes(1);
});
