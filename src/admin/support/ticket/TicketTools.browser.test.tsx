/*
 * Renders TicketTools in a browser to check what becomes of a half-written reason when another
 * deed goes through.
 */
import { expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { button, show } from "../../../ui/testScreen";
import type { Deed } from "../../kit/deeds";
import { TicketTools } from "./TicketTools";

it("keeps the reason that is being written when the ticket is taken, and none that was sent", async () => {
  // Calls done at once and never run, so no request goes out and each deed counts as done.
  const perform = vi.fn(async ({ done }: Deed<unknown>) => {
    done?.({});
    return true;
  });
  show(<TicketTools id="1" tools={["claim", "escalate"]} busy={false} perform={perform} />);
  await button("تصعيد للإدارة").click();
  const reason = page.getByLabelText("السبب");
  await reason.fill("عند أكثر من شخص.");
  await button("استلام التذكرة").click();
  expect(perform).toHaveBeenCalledOnce();
  await expect.element(reason).toHaveValue("عند أكثر من شخص.");

  // Submitting also closes the form, so the tool is opened again to read the field.
  await button("تنفيذ").click();
  await button("تصعيد للإدارة").click();
  await expect.element(reason).toHaveValue("");
});
