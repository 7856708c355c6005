/*
 * Checks in a real browser that a button tapped while a field has the focus still gets its click,
 * although the bar above it returns once the focus is lost.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { watchKeyboard } from "./keyboard";
import "../frame/frame.css";

test("what is tapped while one types is met, though the page's bars come back then", async () => {
  // A height of 420 is below the 560 under which typing counts as keyboard up.
  await page.viewport(360, 420);
  watchKeyboard();
  const host = document.body.appendChild(document.createElement("div"));
  onTestFinished(() => host.remove());
  host.innerHTML = `<header class="v2-topbar" style="height: 120px"></header><input><button type="button">سعاد</button>`;
  const [bar, field, found] = host.children as unknown as [HTMLElement, HTMLInputElement, HTMLButtonElement];
  const onFound = vi.fn();
  found.onclick = onFound;

  field.focus();
  expect(bar.offsetHeight).toBe(0);
  await page.getByRole("button").click();
  expect(onFound).toHaveBeenCalledTimes(1);
  await vi.waitFor(() => expect(bar.offsetHeight).toBe(120));
});
