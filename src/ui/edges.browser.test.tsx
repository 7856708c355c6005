/*
 * Checks that tabbing along a sticky bar leaves the page where it is. The page is much taller than
 * the window, so an unwanted scroll would show.
 */
import { expect, test } from "vitest";
import { page, userEvent } from "vitest/browser";
import "./base.css";
import { keepsInSight } from "./edges";
import { button, show } from "./testScreen";

test("a key of the bar that stays in sight gets the focus without moving the page", async () => {
  await page.viewport(360, 400);
  show(
    <>
      <div style={{ height: 1200 }} />
      <div ref={keepsInSight} style={{ position: "sticky", bottom: 0, display: "flex", height: 60 }}>
        <button type="button">one</button>
        <button type="button">two</button>
      </div>
      <div style={{ height: 300 }}>
        <button type="button">three</button>
      </div>
    </>,
  );
  // The height comes from a `ResizeObserver`, which reports only after layout, so the test waits
  // for it before it moves the focus.
  await expect.poll(() => document.documentElement.style.getPropertyValue("--kept")).toBe("60px");
  scrollTo(0, 200);
  (button("one").element() as HTMLElement).focus({ preventScroll: true });
  await userEvent.tab();
  await expect.element(button("two")).toHaveFocus();
  expect(scrollY).toBe(200);
});
