/*
 * Tests the step-up dialog together with the real api function against a faked server. Requests
 * are refused with "step-up-required", which opens the dialog; a right code has them sent again,
 * and cancelling makes them fail.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { api } from "../../core/app";
import { show } from "../../ui/testScreen";
import { StepUpDialog } from "./StepUpDialog";

const dialog = page.getByRole("dialog", { name: "تأكيد عملية حساسة" });

/** A server on which everything but the verification itself wants a second step first. */
function startServer() {
  const codes: string[] = [];
  let isVerified = false;
  // Lets a test act in the middle of a check, while isVerified is still false.
  let whileVerifying = () => {};
  vi.spyOn(window, "fetch").mockImplementation(async (address, init) => {
    if (!String(address).endsWith("/account-security"))
      return isVerified ? Response.json({ done: true }) : Response.json({ code: "step-up-required" }, { status: 403 });
    const { code } = JSON.parse(String(init?.body));
    codes.push(code);
    whileVerifying();
    // Keeps the check open long enough for a request started by whileVerifying to be refused and
    // join those waiting.
    await new Promise((resume) => setTimeout(resume, 20));
    isVerified = code === "123456";
    return isVerified ? Response.json({}) : Response.json({ error: "رمز غير صحيح" }, { status: 403 });
  });
  return { codes, meanwhile: (run: () => void) => (whileVerifying = run) };
}

test("one code lets every waiting request go on, also one that comes while it is checked", async () => {
  const { codes, meanwhile } = startServer();
  show(<StepUpDialog />);
  // Neither is awaited, as both stay open until the dialog is answered.
  const requests = [api("/a", {}), api("/b", {})];
  await expect.element(dialog).toBeVisible();
  const field = dialog.getByRole("textbox");
  // The space is dropped and the Persian 3 and Arabic 5 become plain digits. That leaves 12345,
  // one short of the six that the button needs.
  await userEvent.fill(field, "12 ۳4٥");
  await expect.element(field).toHaveValue("12345");
  await expect.element(dialog.getByRole("button", { name: "تأكيد" })).toBeDisabled();
  await userEvent.fill(field, "000000");
  await userEvent.keyboard("{Enter}");
  await expect.element(dialog).toHaveTextContent("رمز غير صحيح");

  // Adds to the same array, so the third request is among those awaited below.
  meanwhile(() => requests.push(api("/c", {})));
  await userEvent.fill(field, "123456");
  await userEvent.keyboard("{Enter}");
  await expect.element(dialog).not.toBeInTheDocument();
  expect(await Promise.all(requests)).toEqual([{ done: true }, { done: true }, { done: true }]);
  // Three requests, but only two codes sent, the wrong one and the right one.
  expect(codes).toEqual(["000000", "123456"]);
});

test.each(["cancelled", "gone with its page"])("a dialog that is %s fails what waits for it", async (how) => {
  startServer();
  const { leave } = show(<StepUpDialog />);
  // Called before the dialog is answered, so the rejections are handled from the start.
  const outcomes = Promise.allSettled([api("/a", {}), api("/b", {})]);
  await expect.element(dialog).toBeVisible();
  // Escape goes through the dialog's onClose; leaving unmounts it, and the undo of start refuses
  // what still waits.
  if (how === "cancelled") await userEvent.keyboard("{Escape}");
  else leave();
  // Both ways end in the error that cancel makes, not in the server's own refusal.
  const cancelled = { status: "rejected", reason: expect.objectContaining({ message: "أُلغي التحقق.", status: 403 }) };
  expect(await outcomes).toEqual([cancelled, cancelled]);
});
