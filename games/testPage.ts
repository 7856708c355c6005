/*
 * Opens a game page in a frame and lets a test play its host. The page gets a clock that moves
 * only when the test calls `pass`, its messages are gathered in `posted`, and taps are sent
 * through the browser's own protocol. `openPage` resolves once the page reports that it is ready,
 * and `closePages` undoes all that was opened.
 */
import type {} from "@vitest/browser-playwright";
import { cdp } from "vitest/browser";

type Message = { type: string; [field: string]: unknown };

type Options = {
  /** The text of the page's `index.html`, and where it is served. */
  html: string;
  /**
   * Becomes the base address, since a page given as `srcdoc` has to resolve its relative paths
   * against something.
   */
  address: string;
  gameId: string;
  /** Runs in the page before anything else. */
  before?: string;
};

/** The page's clock stands still until the test lets time pass. */
const STILL_CLOCK = `
  let now = 0;
  const loops = [];
  const timeouts = new Map();
  performance.now = () => now;
  Date.now = () => 1700000000000 + now;
  window.setInterval = (loop) => loops.push(loop);
  window.setTimeout = (run, wait = 0) => {
    const id = timeouts.size + 1;
    timeouts.set(id, { run, at: now + wait });
    return id;
  };
  window.clearTimeout = (id) => timeouts.has(id) && timeouts.set(id, { at: Infinity });
  window.pass = (milliseconds) => {
    now += milliseconds;
    for (const [id, { run, at }] of timeouts) {
      if (at > now) continue;
      timeouts.set(id, { at: Infinity });
      run();
    }
    for (const loop of loops) loop();
  };
`;

const closing: (() => void)[] = [];

export function closePages(): void {
  // `splice` empties the list as it hands it over, so a second call does nothing.
  for (const undo of closing.splice(0)) undo();
}

/** A game page in a frame, with the test as its host. */
export async function openPage({ html, address, gameId, before = "" }: Options) {
  const posted: Message[] = [];
  const frame = document.createElement("iframe");
  frame.style.cssText = "position: fixed; inset: 0; width: 100%; height: 100%; border: 0";
  // Listening starts before the frame is added, so the "ready" message can't be missed.
  const ready = new Promise<void>((done) => {
    const listen = ({ source, data }: MessageEvent) => {
      if (source !== frame.contentWindow || data?.channel !== "zorva-game-sdk") return;
      posted.push(data);
      if (data.type === "ready") done();
    };
    window.addEventListener("message", listen);
    closing.push(() => window.removeEventListener("message", listen));
  });
  // The clock goes in first, as a classic script that runs before the page's own. Only tags with a
  // space after "script" become modules, so the inserted one isn't touched.
  frame.srcdoc = html
    .replace("<head>", `<head><base href="${address}" /><script>${STILL_CLOCK}${before}</script>`)
    .replaceAll("<script ", '<script type="module" ');
  document.body.append(frame);
  closing.push(() => frame.remove());
  await ready;

  const inner = () => frame.contentWindow as Window & { pass(milliseconds: number): void };
  const find = (selector: string) => inner().document.querySelector<HTMLElement>(selector) as HTMLElement;

  /** One half of a real tap, wherever the page has scrolled to. */
  async function touch(selector: string, type: "mousePressed" | "mouseReleased"): Promise<void> {
    const target = find(selector);
    // Scrolls for the press only; the release must not move the page between the two halves of a
    // tap.
    if (type === "mousePressed") target.scrollIntoView({ block: "center", behavior: "instant" });
    let { left: x, top: y, width, height } = target.getBoundingClientRect();
    // The rectangle is relative to its own frame, so the offset of each frame around it is added.
    // An element at 20, 40 wide, in a frame at 100 is tapped at 20 + 100 + 20 = 140.
    for (let inside: Window | null = frame.contentWindow; inside?.frameElement; inside = inside.parent) {
      const box = inside.frameElement.getBoundingClientRect();
      x += box.left;
      y += box.top;
    }
    x += width / 2;
    y += height / 2;
    await cdp().send("Input.dispatchMouseEvent", { type, x, y, button: "left", clickCount: 1 });
  }

  return {
    posted,
    find,
    text: (selector: string) => find(selector).textContent,
    // Each interval runs once per call, however long the time: `pass(1000)` runs a 250 ms loop
    // once, not four times.
    pass: (milliseconds: number) => inner().pass(milliseconds),
    post: (type: string, fields: object) =>
      inner().postMessage({ channel: "zorva-game-sdk", gameId, type, ...fields }, "*"),
    press: (selector: string) => touch(selector, "mousePressed"),
    release: (selector: string) => touch(selector, "mouseReleased"),
  };
}
