import { type ComponentProps, useState } from "react";
import { createRoot } from "react-dom/client";
import { expect, it, onTestFinished, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { CountryPicker } from "./CountryPicker";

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
  const heard = vi.fn();
  document.documentElement.lang = "en";
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  onTestFinished(() => root.unmount());
  root.render(
    // biome-ignore lint/a11y/noStaticElementInteractions: stands for a dialog
    <div onKeyDown={({ key }) => key === "Escape" && heard()}>
      <Form onSubmit={sent} />
    </div>,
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
  await expect.element(trigger).toHaveFocus();
  expect([sent, heard].map((call) => call.mock.calls.length)).toEqual([0, 0]);
});
