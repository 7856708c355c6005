/*
 * Drives the form in a real browser page with a mocked request. The first test follows one save
 * from an unconfigured chat to the server's answer, watching when the save button opens and
 * closes; the second takes the network away and brings it back.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { Api } from "../../core/server/server";
import { show } from "../../ui/testScreen";
import { AutoApologyForm } from "./AutoApologyForm";

const save = page.getByRole("button", { name: "احفظ الإعدادات" });
const box = (name: string) => page.getByRole("checkbox", { name });
const [SEND, AGREE] = ["فعّل إرسالي لرد اعتذار تلقائي", "أوافق على الإرسال التلقائي بهالمحادثة ضمن الجدول"];

test("nothing is saved without consent to each choice; what the server says then stands", async () => {
  // A call with a body is the save, one without is the load. The answer changes the locale to
  // "en", so the last check proves that the server's settings replace those in the form.
  const request = vi.fn(async (_path: string, body?: { settings: object }) =>
    body ? { configured: true, settings: { ...body.settings, locale: "en" } } : { configured: false },
  );
  show(<AutoApologyForm scopeId="a~b" request={request as unknown as Api} />);
  await expect.element(save).toBeEnabled();
  expect(request.mock.calls[0]?.[0]).toBe("/auto-apology?scopeId=a~b");

  const tick = (name: string) => userEvent.click(box(name), { force: true });
  await tick(SEND);
  await tick("الاثنين");
  await expect.element(save).toBeDisabled();
  await tick(AGREE);
  await expect.element(save).toBeEnabled();
  // Off and on again is a new choice.
  await tick(SEND);
  // Sending is on as before, yet each turn of the switch dropped the consent, so the button closes
  // again.
  await tick(SEND);
  await expect.element(save).toBeDisabled();
  await tick(AGREE);
  // An emptied number field gives NaN, which keeps the save closed.
  await userEvent.fill(page.getByLabelText("فرق UTC بالدقائق"), "");
  await expect.element(save).toBeDisabled();
  await userEvent.fill(page.getByLabelText("فرق UTC بالدقائق"), "180");

  await userEvent.click(save);
  await expect.element(page.getByRole("status")).toHaveTextContent("انحفظت");
  // Start and end come from the defaults, since the test leaves them alone.
  expect(request.mock.lastCall?.[1]).toMatchObject({
    scopeId: "a~b",
    settings: { sends: true, days: [1], startMinute: 540, endMinute: 1020, offsetMinute: 180 },
    confirmSending: true,
    confirmReceiving: false,
  });
  await expect.element(page.getByRole("radio", { name: "English" })).toBeChecked();
});

test("a form that can't be had shows no fields until there is a network", async () => {
  const request = vi.fn().mockRejectedValue(new Error("offline"));
  const { host } = show(<AutoApologyForm scopeId="a~b" request={request} />);
  await expect.element(page.getByRole("alert")).toBeVisible();
  expect(host.querySelector("input, button")).toBeNull();

  request.mockResolvedValue({ configured: false });
  // The event starts a new load, which now succeeds.
  dispatchEvent(new Event("online"));
  await expect.element(save).toBeVisible();
});
