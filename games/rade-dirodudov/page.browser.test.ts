/*
 * Opens the offline page in a frame and checks that the board fits on phone screens and that undo
 * follows what has been drawn. Local storage is cleared before each test and the pages are closed
 * after it, so nothing carries over to the next.
 */
import { afterEach, beforeEach, expect, test } from "vitest";
import { closePages, openPage } from "../testPage";
import html from "./offline/index.html?raw";

beforeEach(() => localStorage.clear());
afterEach(closePages);

/** The page with the first player's pen in hand. */
async function startDrawing() {
  const page = await openPage({ html, address: "/games/rade-dirodudov/offline/", gameId: "rade-dirodudov" });
  page.find("#reveal").click();
  return page;
}

test("the board and all its tools fit on a phone, upright and on its side", async () => {
  const page = await startDrawing();
  const { documentElement: root, defaultView } = page.find("body").ownerDocument;
  const frame = defaultView?.frameElement as HTMLElement;
  for (const [width, height] of [
    [360, 740],
    [320, 640],
    [740, 360],
    [640, 340],
  ] as const) {
    frame.style.cssText = `position: fixed; border: 0; width: ${width}px; height: ${height}px`;
    // The frame takes its new width with a delay at times, so the test waits for it before
    // measuring.
    await expect.poll(() => root.clientWidth).toBe(width);
    expect(page.find("#play").getBoundingClientRect().height, `${width} x ${height}`).toBeLessThan(height);
    // An element that sticks out sideways would make the scroll width larger than the frame.
    expect(root.scrollWidth).toBe(width);
  }
});

test("there is nothing to take back on an empty board", async () => {
  const page = await startDrawing();
  const canUndo = () => page.find("#undo").matches(":enabled");
  expect(canUndo()).toBe(false);
  // A press released without any movement must already count as a stroke.
  await page.press("#board");
  await page.release("#board");
  await expect.poll(canUndo).toBe(true);
  page.find("#undo").click();
  expect([canUndo(), page.text("#message")]).toEqual([false, ""]);
});
