/*
 * Runs layers in a real browser: which of them hears a step back or Escape, where the focus goes,
 * what is closed off, and what stays in sight over a full screen. The tests show a list of layers,
 * drive it with keys, clicks and `redraw`, and read the outcome from a log, the focus or the
 * document. Layers share one list of what is open, so the order in which they come and go matters.
 * The React keys keep a layer the same one from one redraw to the next.
 */
import { type ReactNode, useState } from "react";
import { flushSync } from "react-dom";
import { expect, it, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../core/events";
import { Dialog } from "./Dialog";
import { keepInSight } from "./inSight";
import { Layer, useStepBack } from "./layers";
import { show } from "./testScreen";

/**
 * Names what has the focus by its label, else by its text, so a test can compare it with a plain
 * string.
 */
const focused = () => document.activeElement?.getAttribute("aria-label") || document.activeElement?.textContent;
/**
 * `flushSync` draws what the step changed before it returns. Without it, a second step right after
 * could still find the layer that the first one closed.
 */
const step = () => flushSync(() => emit("back"));

/** Opens what its name says, and closes it by a step back. */
function Opened({ name, log, children }: { name: string; log: string[]; children?: ReactNode }) {
  const [isOpen, setOpen] = useState(true);
  if (!isOpen) return null;
  const close = () => {
    log.push(name);
    setOpen(false);
  };
  return (
    <Dialog title={name} onClose={close}>
      {children}
    </Dialog>
  );
}

/**
 * Takes one step back while it is open, without drawing a box.
 */
function Panel({ log }: { log: string[] }) {
  const [isOpen, setOpen] = useState(true);
  useStepBack(isOpen, () => {
    log.push("panel");
    setOpen(false);
  });
  return null;
}

it("gives each step back to the highest alone, also when all were opened in one go", async () => {
  const log: string[] = [];
  show([
    <Opened key="late" name="call's question" log={log} />,
    <Layer key="call" level="call" scope="call" onBack={() => log.push("call")}>
      <Opened name="outer" log={log}>
        <Opened name="inner" log={log} />
      </Opened>
    </Layer>,
    <Layer key="chat" level="chat" scope="chat" onEscape={() => log.push("chat")}>
      <Panel log={log} />
    </Layer>,
    <Dialog key="afar" fromAfar title="permission" onClose={() => log.push("permission")} />,
  ]);
  const heights = [...document.querySelectorAll<HTMLElement>(".zv-layer")].map((layer) => Number(layer.style.zIndex));
  // However the dialogs pile up on the call, none may reach the notices at 3000.
  expect(Math.max(...heights)).toBeLessThan(3000);
  // Both steps go to the dialogs inside the call. Each lies above the layer that it was called
  // from: inner above outer, and outer above the call at 1000.
  step();
  step();
  expect(log).toEqual(["inner", "outer"]);
  // The call names no handler for Escape, so its `onBack` takes the key. The dialogs outside the
  // call lie lower and hear nothing, though they are still open.
  await userEvent.keyboard("{Escape}");
  expect(log.at(-1)).toBe("call");
});

it("leaves a step that nobody wants to the page, and closes a chat by Escape only when nothing lies over it", async () => {
  const log: string[] = [];
  show(
    <Layer level="chat" scope="chat" modal onEscape={() => log.push("chat")}>
      <Panel log={log} />
    </Layer>,
  );
  // The panel has only a step back, which Escape uses as well. It lies over the chat, so the chat
  // isn't asked yet.
  await userEvent.keyboard("{Escape}");
  // The panel is closed, and the chat takes Escape but no step back. Nothing cancels the event, so
  // `emit` gives true and the chat stays open for the next key.
  expect(emit("back")).toBe(true);
  await userEvent.keyboard("{Escape}");
  expect(log).toEqual(["panel", "chat"]);
});

/**
 * Choosing the dialog removes the menu in the same draw, so the button that was pressed is gone by
 * the time the dialog closes.
 */
function MenuThenDialog() {
  const [open, setOpen] = useState<"menu" | "dialog">();
  return (
    <>
      <button type="button" onClick={() => setOpen("menu")}>
        more
      </button>
      {open === "menu" && (
        <Dialog title="menu" onClose={() => setOpen(undefined)}>
          <button type="button" onClick={() => setOpen("dialog")}>
            report
          </button>
        </Dialog>
      )}
      {open === "dialog" && <Dialog title="report" onClose={() => setOpen(undefined)} />}
    </>
  );
}

it("holds the focus, finds it again when it was lost, and gives it back through a menu that is gone", async () => {
  show(<MenuThenDialog />);
  await page.getByRole("button", { name: "more" }).click();
  await page.getByRole("button", { name: "report" }).click();
  // The dialog has no content, so its close button is the first thing in it that can take the
  // focus.
  expect(focused()).toBe("إغلاق النافذة");
  // Now no box holds the focus. Tab then goes to the first control of the lowest box in the round,
  // which here is the dialog's only one.
  (document.activeElement as HTMLElement).blur();
  await userEvent.keyboard("{Tab}");
  expect(focused()).toBe("إغلاق النافذة");
  (document.activeElement as HTMLElement).blur();
  await userEvent.keyboard("{Escape}");
  // The button "report" left with its menu, so the focus goes one opener further back, to what had
  // it before the menu opened.
  expect(focused()).toBe("more");
});

it("leads the keys from the highest sheet through all that floats above it, and tells what lies below of its cover", async () => {
  const covered = vi.fn();
  // `isOpen` changes only whether the call is modal. The link in the inert paragraph fits the
  // selector for what can be focused, but the round has to pass over it.
  const covering = (isOpen: boolean) => [
    <button key="page" type="button">
      page
    </button>,
    <Layer key="status" level="sheet" scope="status" modal onCovered={covered}>
      <button type="button">status</button>
      <p inert>
        <a href="#top">rests</a>
      </p>
    </Layer>,
    <Layer key="notice" level="notices" scope="notice">
      <button type="button">notice</button>
    </Layer>,
    <Layer key="pill" level="call" scope="call" modal={isOpen}>
      <button type="button">call</button>
      <button type="button">end</button>
    </Layer>,
  ];
  const { redraw, leave } = show(covering(false));
  /** what can neither be read nor pressed, in whatever way */
  const closed = () => [...document.querySelectorAll("[inert] button")].map(({ textContent }) => textContent).join(" ");
  expect(closed()).toBe("page");
  // Presses the key a number of times and notes where the focus is after each.
  const round = async (key: string, steps: number) => {
    const met: unknown[] = [];
    for (let step = 0; step < steps; step++) {
      await userEvent.keyboard(key);
      met.push(focused());
    }
    return met.join(" ");
  };
  // The round goes by height and not by place in the list: from the sheet at 80 to the call at
  // 1000, then the notice at 3000, and back to the sheet. The focus starts on "status".
  expect(await round("{Tab}", 4)).toBe("call end notice status");
  expect(await round("{Shift>}{Tab}{/Shift}", 3)).toBe("notice end call");
  expect(covered).not.toHaveBeenCalled();
  redraw(covering(true));
  // The call is the floor of the round now, so the sheet drops out of it. The focus was left on
  // "call" by the round before, which makes "end" the next stop.
  expect(await round("{Tab}", 3)).toBe("end notice call");
  expect(closed()).toBe("page status");
  redraw(covering(false));
  // It hears of changes alone: nothing at the start, once when the call covers the sheet, and once
  // when the sheet lies open again.
  expect(covered.mock.calls).toEqual([[true], [false]]);
  expect(closed()).toBe("page");
  leave();
  // With no modal layer left, nothing may stay closed off, or the page would be dead to touch.
  expect(document.querySelector("[inert]")).toBeNull();
});

/**
 * A function that only throws would be inferred to return nothing, which JSX doesn't accept as a
 * component; hence the declared type.
 */
function Broken(): ReactNode {
  throw new Error("broken on purpose");
}

it("lets touches through beside a layer that is not modal, and keeps a failure to itself", async () => {
  // React writes errors that were thrown while drawing to the console, even when a boundary
  // catches them.
  vi.spyOn(console, "error").mockImplementation(() => {});
  const pressed = vi.fn();
  show([
    <button key="page" type="button" style={{ position: "fixed", inset: 0 }} onClick={pressed}>
      page
    </button>,
    <Layer key="bar" level="call" scope="bar">
      <p style={{ position: "fixed", insetBlockStart: 0 }}>minimised</p>
    </Layer>,
    <Layer key="broken" level="assistance" scope="broken">
      <Broken />
    </Layer>,
  ]);
  // The page's button fills the window and is clicked at its middle, so a layer that took touches
  // beyond its own content would stop the click.
  await page.getByRole("button", { name: "page" }).click();
  expect(pressed).toHaveBeenCalledOnce();
  await expect.element(page.getByText("minimised")).toBeVisible();
  // The layer that failed shows no alert in its place, and the bar beside it still stands.
  expect(page.getByRole("alert").elements()).toEqual([]);
});

it("gives the focus to the sheet below when the button there that had it rests by now", async () => {
  const sheets = (isResting: boolean, hasCall = false) => [
    <Layer key="sheet" level="sheet" scope="sheet" modal>
      <button type="button" disabled={isResting}>
        send
      </button>
    </Layer>,
    hasCall && (
      <Layer key="call" level="call" scope="call" modal>
        <button type="button">end</button>
      </Layer>
    ),
  ];
  const { redraw } = show(sheets(false));
  await expect.poll(focused).toBe("send");
  redraw(sheets(false, true));
  await expect.poll(focused).toBe("end");
  // Two things happen in one redraw: the call leaves, and the button that should get the focus
  // back is disabled. A disabled button can't take it, so it goes to the sheet's own box, whose
  // class the next line looks for.
  redraw(sheets(true));
  await expect.poll(() => document.activeElement?.className).toBe("zv-layer");
});

/**
 * Keeps its count in its own state. If a move through the document mounted it afresh, the number
 * would fall back to 0.
 */
function Pill() {
  const [presses, press] = useState(0);
  return (
    <button type="button" onClick={() => press(presses + 1)}>
      {`seen ${presses}`}
    </button>
  );
}

it("what must stay in sight lies over a film that fills the screen, as it was, and a dialog ends that", async () => {
  const film = (
    <div key="film">
      <button type="button" onClick={({ currentTarget }) => currentTarget.parentElement?.requestFullscreen()}>
        full
      </button>
      <button type="button" onClick={() => document.querySelector("video")?.requestFullscreen()}>
        bare
      </button>
      <video muted />
    </div>
  );
  const seen = (
    <Layer key="seen" level="seen" scope="pill">
      <Pill />
    </Layer>
  );
  const { redraw } = show([film, seen]);
  keepInSight();
  const fill = async (name: string) => {
    (page.getByText(name).element() as HTMLElement).focus();
    // Browsers fill the screen only upon a user's own act, so this presses a real key.
    await userEvent.keyboard("{Enter}");
  };
  await page.getByText("seen 0").click();
  await fill("full");
  // The text of the filling element now ends with the pill, which was moved into it and still has
  // its count from before.
  await expect.poll(() => document.fullscreenElement?.textContent).toBe("fullbareseen 1");
  await page.getByText("seen 1").click();
  redraw([film, seen, <Dialog key="dialog" title="question" onClose={() => {}} />]);
  // The dialog is modal, so the film behind it is closed off, and its opening has also ended the
  // full screen.
  await expect.poll(() => document.querySelector("video")?.closest("[inert]")).toBeTruthy();
  expect(document.fullscreenElement).toBeNull();
  redraw([film, seen]);
  await page.getByText("seen 2").click();

  // A film's own element can hold nothing.
  await fill("bare");
  // The pill stays outside the video and is shown as a popover, which the browser draws above what
  // fills the screen.
  await expect.poll(() => document.querySelector(":popover-open")?.textContent).toBe("seen 3");
  await document.exitFullscreen();
  // Once nothing fills the screen the popover is undone, and the pill can be pressed again with
  // its count intact.
  await expect.poll(() => document.querySelector("[popover]")).toBeNull();
  await page.getByText("seen 3").click();
});

it("over a film that fills the screen out of a dialog, what comes later can be pressed, and what lies lower can't", async () => {
  keepInSight();
  const film = (
    <Dialog key="film" title="film" onClose={() => {}}>
      <div>
        <button type="button" onClick={({ currentTarget }) => currentTarget.parentElement?.requestFullscreen()}>
          full
        </button>
      </div>
    </Dialog>
  );
  const { redraw } = show([film]);
  (page.getByText("full").element() as HTMLElement).focus();
  await userEvent.keyboard("{Enter}");
  await expect.poll(() => document.fullscreenElement?.textContent).toBe("full");
  const seen = (
    <Layer key="seen" level="seen" scope="pill">
      <Pill />
    </Layer>
  );
  // The pill opens while a part of the dialog fills the screen. It has to come to lie inside that
  // part, or it could be neither seen nor pressed.
  redraw([film, seen]);
  await page.getByText("seen 0").click();
  await expect.element(page.getByText("seen 1")).toBeVisible();
  await document.exitFullscreen();

  const call = (
    <Layer key="call" level="call" scope="call" modal>
      call
    </Layer>
  );
  const invitation = (
    <Layer key="invitation" level="call" inSight scope="invitation">
      invitation
    </Layer>
  );
  redraw([film, seen, invitation]);
  // The call comes in a redraw of its own, so it opens after the invitation of the same level and
  // lies above it.
  redraw([film, seen, invitation, call]);
  const isReached = (text: string) => !page.getByText(text, { exact: true }).element().closest("[inert]");
  // Being kept in sight doesn't save the invitation: the modal call above closes it off. The pill
  // lies higher than both, at 2900, and stays in reach.
  expect(["seen 1", "call", "invitation"].map(isReached)).toEqual([true, true, false]);
});
