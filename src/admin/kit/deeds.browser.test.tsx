/*
 * Checks in a browser how `useDeeds` guards a deed, reports it and reloads after it. `open` resets
 * the shared mocks and mounts a desk with two pills; a test then presses them and reads what was
 * told. A test sets its own mock answers after `open`, which would otherwise overwrite them with
 * its defaults.
 */
import { expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { ApiError, ConnectionError } from "../../core/server/answer";
import { Pill } from "../../ui/buttons";
import { show } from "../../ui/testScreen";
import { type Deed, useDeeds } from "./deeds";

const notify = vi.fn();
const onChanged = vi.fn();
const run = vi.fn();
const done = vi.fn();
const told = () => notify.mock.calls.map(([text]) => text);

function Desk({ apart, ...deed }: Partial<Deed<unknown>> & { apart?: boolean }) {
  const { perform, isBusy, dialog } = useDeeds({ notify, onChanged, ...(apart && { apart }) });
  const press = (mark: string) => () =>
    void perform({ mark, run, done, success: "تم الحظر.", failure: "تعذر الحظر.", ...deed });
  return (
    <>
      {dialog}
      {["one", "two"].map((mark) => (
        <Pill key={mark} onClick={press(mark)} aria-busy={isBusy(mark)}>
          {mark}
        </Pill>
      ))}
    </>
  );
}

const open = (deed: Parameters<typeof Desk>[0] = {}) => {
  // Clearing forgets the calls but not the implementations, so the next two lines replace what an
  // earlier test had set.
  vi.clearAllMocks();
  onChanged.mockResolvedValue(undefined);
  run.mockResolvedValue({});
  return show(<Desk {...deed} />);
};
const press = (name: string) => (page.getByRole("button", { name }).element() as HTMLElement).click();

it("goes out once, however often one presses; others run beside it only where they are apart", async () => {
  let finish = () => {};
  const slow = () => new Promise((resolve) => (finish = () => resolve({})));
  const { leave } = open();
  run.mockImplementation(slow);
  // No wait lies between the presses, so all three land while the first deed is still running.
  for (const name of ["one", "one", "two"]) press(name);
  expect(run).toHaveBeenCalledOnce();
  finish();
  await expect.poll(told).toEqual(["تم الحظر."]);
  leave();

  open({ apart: true });
  run.mockImplementation(slow);
  for (const name of ["one", "one", "two"]) press(name);
  // One run for each mark: the second press on "one" is dropped, while "two" goes out.
  expect(run).toHaveBeenCalledTimes(2);
});

it("stands when only the page can't be loaded anew", async () => {
  open();
  onChanged.mockRejectedValue(new Error("down"));
  press("one");
  await expect.poll(told).toEqual(["تم الحظر.", "تم الحظر. تعذر تحديث الصفحة."]);
  expect(done).toHaveBeenCalledOnce();
});

it.each([
  ["was half done", { inSteps: true }, new Error("لا يمكن.")],
  ["may have been done, as its answer was lost", {}, new ConnectionError("لا يمكن.")],
  ["somebody else has done before", {}, new ApiError("لا يمكن.", 409)],
])("shows what is true after a deed that %s", async (_, deed, reason) => {
  open(deed);
  run.mockRejectedValue(reason);
  press("one");
  // The reload comes after the message, so once it is counted the failure has already been told.
  await expect.poll(() => onChanged.mock.calls.length).toBe(1);
  expect(told()).toEqual(["لا يمكن."]);
  expect(done).not.toHaveBeenCalled();
});

it("does nothing when its question is refused", async () => {
  open({ question: { title: "حظر؟", ok: "نعم", forAll: true } });
  press("one");
  await page.getByRole("button", { name: "إلغاء", exact: true }).click();
  press("one");
  await page.getByRole("button", { name: "نعم" }).click();
  await expect.poll(told).toEqual(["تم الحظر."]);
  // Two presses, one run: the first ended at the refusal, before its mark was set, so it doesn't
  // block the second.
  expect(run).toHaveBeenCalledOnce();
});
