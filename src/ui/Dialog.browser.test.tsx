/*
 * Checks in a real browser where a dialog puts the focus, which ways of closing it are heard, and
 * that each question put through `useConfirm` is settled. The dialogs are drawn with `show` and
 * driven by keys, clicks and events, as a person would do it.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../core/events";
import { Dialog, useConfirm } from "./Dialog";
import { button, show } from "./testScreen";

/**
 * The close button has only an icon and thus no text, so its `aria-label` stands in for it.
 */
const focused = () => document.activeElement?.textContent || document.activeElement?.getAttribute("aria-label");

test("keeps the focus inside while open and gives it back", async () => {
  const opener = (
    <button key="opener" type="button">
      open
    </button>
  );
  const screen = show(opener);
  button("open").element().focus();
  // The opener has the same key in both draws, which lets React keep its element. The focus can
  // only return to an element that is still there.
  screen.redraw([
    opener,
    <Dialog key="dialog" title="Menu" onClose={() => {}}>
      <button type="button">first</button>
      <button type="button">last</button>
      <button type="button" disabled>
        disabled
      </button>
      <button type="button" style={{ visibility: "hidden" }}>
        hidden
      </button>
    </Dialog>,
  ]);
  const walk = [focused()];
  // The focus begins on the close button. Shift+Tab wraps round to "last", passing over the
  // disabled and the hidden button, one Tab wraps forward again, and the next reaches "first".
  for (const key of ["{Shift>}{Tab}{/Shift}", "{Tab}", "{Tab}"]) {
    await userEvent.keyboard(key);
    walk.push(focused());
  }
  expect(walk).toEqual(["إغلاق النافذة", "last", "إغلاق النافذة", "first"]);
  screen.redraw(opener);
  expect(focused()).toBe("open");
});

test("leaves the focus to the field that asked for it", () => {
  show(
    <Dialog title="Search" onClose={() => {}}>
      <input aria-label="name" autoFocus />
    </Dialog>,
  );
  expect(focused()).toBe("name");
});

test("closes on Escape, on the back event and on a press beside it, and lets none of them through", async () => {
  const close = vi.fn();
  const outerKey = vi.fn();
  // Stands for whatever listens outside the dialog: the Escape that closes it must not arrive
  // here.
  window.addEventListener("keydown", outerKey);
  show(
    <Dialog title="Menu" onClose={close}>
      text
    </Dialog>,
  );
  await userEvent.keyboard("{Escape}");
  expect(close).toHaveBeenCalledTimes(1);
  expect(outerKey).not.toHaveBeenCalled();
  window.removeEventListener("keydown", outerKey);

  expect(emit("back")).toBe(false);
  expect(close).toHaveBeenCalledTimes(2);

  const panel = page.getByRole("dialog").element();
  const backdrop = panel.parentElement as HTMLElement;
  // The point near the corner lies beside the panel, so the press and the click both have the
  // backdrop itself as their target.
  await page.elementLocator(backdrop).click({ position: { x: 5, y: 5 } });
  expect(close).toHaveBeenCalledTimes(3);

  // A press that began inside, a text being selected say, may end outside: the click is then the backdrop's.
  panel.dispatchEvent(new PointerEvent("pointerdown", { bubbles: true }));
  // `click()` sends no pointerdown of its own, so the last press the dialog knows of is the one
  // inside the panel, and the count stays at three.
  backdrop.click();
  expect(close).toHaveBeenCalledTimes(3);
});

/**
 * Taken out of the component at each draw, so that a test can ask from outside it.
 */
let ask: ReturnType<typeof useConfirm>["ask"];
function Owner() {
  const confirm = useConfirm();
  ask = confirm.ask;
  return confirm.dialog;
}

test("every question gets one answer", async () => {
  const screen = show(<Owner />);
  const replaced = ask({ title: "One", ok: "Yes" });
  // Asking again before "One" is answered settles it with false; only "Two" is then on the screen.
  const accepted = ask({ title: "Two", ok: "Yes" });
  expect(await replaced).toBe(false);
  await expect.element(page.getByRole("dialog", { name: "Two" })).toBeVisible();
  await button("Yes").click();
  expect(await accepted).toBe(true);
  expect(page.getByRole("dialog").elements()).toEqual([]);

  const refused = ask({ title: "Three", ok: "Yes" });
  await button("إلغاء").click();
  expect(await refused).toBe(false);

  const dismissed = ask({ title: "Four", ok: "Yes" });
  await userEvent.keyboard("{Escape}");
  expect(await dismissed).toBe(false);

  const abandoned = ask({ title: "Five", ok: "Yes" });
  // Unmounting the owner must settle the open question, or whoever awaits it would wait forever.
  screen.leave();
  expect(await abandoned).toBe(false);
});
