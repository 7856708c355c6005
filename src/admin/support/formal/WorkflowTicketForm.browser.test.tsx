/*
 * Checks that a cancel finishing after the form has been left doesn't call onCancel.
 */
import { expect, it, vi } from "vitest";
import { button, show } from "../../../ui/testScreen";
import { ticketDraft } from "../app";
import { WorkflowTicketForm } from "./WorkflowTicketForm";

const { api } = vi.hoisted(() => ({ api: vi.fn() }));
vi.mock("../../../core/app", async (original) => ({ ...(await original<object>()), api }));

it("leads nobody away who looks at something else by the time a draft is cancelled", async () => {
  api.mockResolvedValue({ id: "1", number: "ZV-1" });
  const onCancel = vi.fn();
  const { leave } = show(<WorkflowTicketForm onCreated={() => {}} onCancel={onCancel} />);
  // Gives the shared draft something to cancel before the button is pressed.
  await ticketDraft.send();
  let cancelled = (_: object) => {};
  // Holds the cancel request open, so that the form can be left before cancelled settles it.
  api.mockReturnValueOnce(new Promise((resolve) => (cancelled = resolve)));
  await button("إلغاء المسودة").click();
  leave();
  cancelled({});
  // Waits until the cancel has taken effect, else the last check could pass too early.
  await expect.poll(() => ticketDraft.get().draft).toBeUndefined();
  expect(onCancel).not.toHaveBeenCalled();
});
