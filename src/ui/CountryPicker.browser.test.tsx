/*
 * Picks a country with the keyboard while the picker sits in a form inside a dialog. Enter and
 * Escape must stay the picker's own affair: at the end neither the form's submit nor the dialog's
 * close has been called.
 */
import { type ComponentProps, useState } from "react";
import { expect, it, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { CountryPicker } from "./CountryPicker";
import { Dialog } from "./Dialog";
import { show } from "./testScreen";

function Form({ onSubmit }: { onSubmit: ComponentProps<"form">["onSubmit"] }) {
  const [code, setCode] = useState("");
  return (
    <form onSubmit={onSubmit}>
      <CountryPicker value={code} onChange={setCode} required />
    </form>
  );
}

it("finds a country by typing, inside a form and a dialog that hear nothing of it", async () => {
  const sent = vi.fn((event: { preventDefault(): void }) => event.preventDefault());
  const onClose = vi.fn();
  // The picker names countries in the page's language and falls back to Arabic, so "Germany" can
  // only be expected with this set before the first draw.
  document.documentElement.lang = "en";
  show(
    <Dialog title="residence" onClose={onClose}>
      <Form onSubmit={sent} />
    </Dialog>,
  );

  const trigger = page.getByRole("button", { name: "الدولة والعلم" });
  await trigger.click();
  await userEvent.keyboard("german{Enter}");
  await expect.element(trigger).toHaveTextContent("GermanyDE");
  expect(page.getByRole("listbox").elements()).toHaveLength(0);

  await trigger.click();
  await expect.element(page.getByRole("option", { name: "Germany" })).toHaveAttribute("aria-selected", "true");
  await userEvent.keyboard("{Escape}");
  expect(page.getByRole("listbox").elements()).toHaveLength(0);
  // Escape closes the list alone and gives the focus back to the button.
  await expect.element(trigger).toHaveFocus();
  expect([sent, onClose].map((call) => call.mock.calls.length)).toEqual([0, 0]);
});
