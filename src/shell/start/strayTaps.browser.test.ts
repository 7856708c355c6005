/*
 * Plays quick taps in a browser and checks which of them get past the listeners that
 * `dropStrayTaps` puts on the window. The keys made by `put` write into `heard` when a finger goes
 * down and when a click comes, so a tap that was held back leaves nothing there. Time is the
 * variable `now`, which the helpers move on and which both the events and `performance.now`
 * report, while frames come from the browser itself. Each test gets a new `host`, but the press
 * remembered last lives on from one test to the next.
 */
import { beforeAll, beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { dropStrayTaps } from "./strayTaps";

let now = 0;
let host: HTMLElement;
let heard: string[];

/** A finger, so many ms after the one before. */
async function tap(x: number, y: number, later = 300): Promise<void> {
  press(x, y, later);
  // The frame that `follow` asked for during the click comes before this one, so after the wait
  // the press has its limit of `now` plus 700 ms.
  await new Promise(requestAnimationFrame);
}

/** The same, while nothing is drawn. The browser takes a finger that is a little beside a key for one on it. */
function press(x: number, y: number, later: number, fingerY = y): void {
  now += later;
  // Looked up once for down and up: a touch stays with the element it went down on, whatever has
  // come there since.
  const met = document.elementFromPoint(x, y);
  for (const type of ["pointerdown", "pointerup", "click"]) {
    const event = new PointerEvent(type, {
      bubbles: true,
      cancelable: true,
      pointerType: "touch",
      clientX: x,
      clientY: type === "click" ? y : fingerY,
    });
    // The browser would stamp the event by its real clock, which has nothing to do with `now`.
    Object.defineProperty(event, "timeStamp", { value: now });
    // A click looks anew for what lies there.
    (type === "click" ? document.elementFromPoint(x, y) : met)?.dispatchEvent(event);
  }
}

/** One thing that it does. */
function finger(type: string, later: number, x = 50): void {
  now += later;
  const event = new PointerEvent(type, { bubbles: true, pointerType: "touch", clientX: x, clientY: 40 });
  Object.defineProperty(event, "timeStamp", { value: now });
  document.elementFromPoint(x, 40)?.dispatchEvent(event);
}

function put(name: string, run: (button: HTMLElement) => void = () => {}, into: Element = host): HTMLElement {
  const button = into.appendChild(document.createElement("button"));
  button.textContent = name;
  button.style.cssText = "display: block; width: 100px; height: 50px";
  button.addEventListener("pointerdown", () => heard.push(`${name} down`));
  button.onclick = () => {
    heard.push(name);
    run(button);
  };
  return button;
}

function cover(): HTMLElement {
  const layer = host.appendChild(document.createElement("div"));
  layer.className = "zv-layer";
  layer.style.cssText = "position: fixed; inset: 0";
  return layer;
}

// Once for all tests, as nothing takes the window's listeners off again.
beforeAll(dropStrayTaps);
beforeEach(() => {
  // Far beyond the 700 ms for which the last press of the test before may still count.
  now += 10_000;
  vi.spyOn(performance, "now").mockImplementation(() => now);
  heard = [];
  host = document.body.appendChild(document.createElement("div"));
  host.style.cssText = "position: fixed; inset: 0";
  onTestFinished(() => host.remove());
});

/** Covers all, with a key in the same place that takes it away again. */
function openSheet(): void {
  // Key and sheet leave together. The key can still find its layer by `closest` once both are
  // detached, and that tells a way back from a row that went alone.
  const sheet = cover();
  put("back", () => sheet.remove(), sheet);
}

/**
 * `put` appends the new key to the host, and `replaceWith` then moves it to the exact place of the
 * old one.
 */
const swap = (button: HTMLElement) => button.replaceWith(put("microphone"));
const once = (button: HTMLElement) => {
  button.dataset.once = "";
};
// The numbers are the pauses in ms before each further tap at the same spot. With 400 and 400, the
// second tap is dropped and counts as a new look at the key; the third, at 800, is past both 700
// and 400 + 250, so the microphone hears it. With pauses of 200, each dropped tap moves that
// second limit on, so even the one at 1000 is held back.
test.each<[what: string, draw: () => unknown, taps: number[], heard: string[]]>([
  ["not what has come in the place of a key", () => put("send", swap), [650], ["send"]],
  ["also while one goes on and on", () => put("send", swap), [200, 200, 200, 200, 200], ["send"]],
  ["but soon, also for whoever presses again", () => put("send", swap), [400, 400], ["send", "microphone"]],
  ["the key that is still there", () => put("+"), [100, 100], ["+", "+", "+"]],
  [
    "the key that has moved a little",
    () => put("+", (button) => (button.style.marginTop = "30px")),
    [200, 200],
    ["+", "+", "+"],
  ],
  [
    "the next row's key, which has moved up",
    () => ["delete", "delete"].map((name) => put(name, (button) => button.remove())),
    [300],
    ["delete", "delete"],
  ],
  [
    "but not before one can have read whom it is about",
    () => ["accept", "accept"].map((name) => put(name, (button) => button.remove())),
    [150],
    ["accept"],
  ],
  [
    "the key for the next picture, which comes with it",
    () => put("next", (button) => button.replaceWith(put("next"))),
    [150],
    ["next", "next"],
  ],
  [
    "the next row as a whole, which differs in what people wrote",
    () =>
      ["Sara", "Omar"].map((name) => {
        // The name is part of the button's text, but `data-no-i18n` takes it out of the
        // comparison, so both rows look like "add".
        const own = put("add", (button) => button.remove()).appendChild(document.createElement("b"));
        return Object.assign(own, { textContent: name }).setAttribute("data-no-i18n", "");
      }),
    [300],
    ["add", "add"],
  ],
  [
    "the way back from page after page",
    () => [openSheet(), openSheet(), openSheet()],
    [150, 400],
    ["back", "back", "back"],
  ],
  [
    "not the answer to a question that was never read",
    () =>
      put("delete", (button) => {
        // The new key looks the same and 300 ms would do for a row, but its layer wasn't there at
        // the first press.
        button.remove();
        put("delete", undefined, cover());
      }),
    [300],
    ["delete"],
  ],
  [
    "not what has come in the place of a key that acts as the finger leaves it",
    () => {
      // By the time of the click, "mute" lies under the finger, so already the first tap's click
      // must be held back as well as the tap after it.
      const call = cover();
      const answer = put("answer", undefined, call);
      answer.onpointerup = () => {
        heard.push("answer");
        answer.replaceWith(put("mute", undefined, call));
      };
    },
    [200],
    ["answer"],
  ],
  [
    "not what the key itself has opened under the finger that still lies on it",
    () => {
      put("microphone").onpointerup = () => {
        heard.push("microphone");
        put("send", undefined, cover());
      };
    },
    [],
    ["microphone"],
  ],
  [
    "not what came while the finger was down on nothing, as when a call has just uncovered the page",
    () => {
      // The finger goes down on the page behind the host, which counts as beside all keys. The
      // host takes touches again at pointerup, so the click lands on "call" and must be dropped.
      put("call");
      host.style.pointerEvents = "none";
      addEventListener("pointerup", () => host.style.removeProperty("pointer-events"), { once: true });
    },
    [],
    [],
  ],
  [
    "not the page under a dialog",
    () => [put("call"), put("busy", (button) => button.parentElement?.remove(), cover())],
    [200],
    ["busy"],
  ],
  [
    "not the page under a dialog that one closes by pressing beside it",
    () => {
      // A layer made by `cover` doesn't write down the finger itself, so its click handler adds
      // both entries that the comparison expects.
      put("call");
      const layer = cover();
      layer.onclick = () => {
        heard.push("beside down", "beside");
        layer.remove();
      };
    },
    [200],
    ["beside"],
  ],
  [
    "nothing for as long as one goes on, after what mustn't be repeated",
    () => once(put("send", swap)),
    [600, 600, 600],
    ["send"],
  ],
  ["not a key that must not act twice", () => once(put("throw out")), [300, 750], ["throw out", "throw out"]],
])("a quick tap more meets %s", async (_, draw, taps, names) => {
  draw();
  await tap(50, 40);
  for (const later of taps) await tap(50, 40, later);
  // Both entries or neither: a dropped tap must not even reach the key with its pointerdown.
  expect(heard).toEqual(names.flatMap((name) => [`${name} down`, name]));
});

test("what was pressed while a slow phone drew nothing new was meant for the old", async () => {
  put("send", swap);
  press(50, 40, 0);
  // No frame has come since the first press, so that one has no limit yet and even 1500 ms later
  // counts as again. The frame after the third press, at 1600, sets the limit to 2300, and the
  // last tap at 2400 gets through.
  press(50, 40, 1_500);
  await tap(50, 40, 100);
  await tap(50, 40, 800);
  expect(heard.filter((name) => !name.endsWith("down"))).toEqual(["send", "microphone"]);
});

test("a finger that stays down holds what has come under it, and presses nothing; a slow tap doesn't even hold", async () => {
  // Only the timers are faked. `tap` needs real frames.
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  onTestFinished(() => void vi.useRealTimers());
  put("send", swap);
  await tap(50, 40);
  // Dropped at first, with a timer of 450 ms: 350 isn't enough, 350 + 150 is. The key then hears
  // the finger go down, but the click is still held back.
  finger("pointerdown", 400);
  vi.advanceTimersByTime(350);
  expect(heard).toEqual(["send down", "send"]);
  vi.advanceTimersByTime(150);
  expect(heard).toEqual(["send down", "send", "microphone down"]);
  finger("pointerup", 400);
  finger("click", 0);
  expect(heard).toEqual(["send down", "send", "microphone down"]);
});

test.each([
  ["draws on the board that has come under it", "div", ["start down", "start", "board down"]],
  ["presses no key", "button", ["start down", "start"]],
])("a finger that moves right after a tap %s", async (_, tag, names) => {
  const board = document.createElement(tag);
  board.style.cssText = "display: block; width: 100px; height: 50px";
  board.onpointerdown = () => heard.push("board down");
  put("start", (button) => button.replaceWith(board));
  await tap(50, 40);
  finger("pointerdown", 300);
  // 5 px are a tremble. The move to 70 makes it 20, over the limit of 10, and hands the finger on;
  // the one to 90 must not do so again.
  finger("pointermove", 20, 55);
  expect(heard).toEqual(["start down", "start"]);
  finger("pointermove", 20, 70);
  finger("pointermove", 20, 90);
  expect(heard).toEqual(names);
});

test("a finger that meets a key from a little beside it leaves the next key free", async () => {
  const [one] = ["1", "2"].map((name) => put(name));
  if (one) one.style.marginBottom = "10px";
  // The finger lies at 54, in the gap between the keys, and the click at 46, on "1". The place of
  // the click is remembered, where "1" still lies, so the tap on "2" 18 px away is meant as it is.
  press(50, 46, 300, 54);
  await tap(50, 64, 150);
  expect(heard).toEqual(["1 down", "1", "2 down", "2"]);
});

test("a list that is sorted anew under the finger opens nobody else", async () => {
  const [row, next] = ["open", "open"].map((name) => put(name));
  // Both rows look alike and both were there before, so the click, which comes with no time to
  // look, must not open the other one.
  if (row && next) row.onpointerup = () => row.before(next);
  await tap(50, 40);
  expect(heard).toEqual(["open down"]);
});

test("what leaves late, on a weak line, still leaves time to read whom the next key is about", async () => {
  const [row] = ["accept", "accept"].map((name) => put(name));
  await tap(50, 40);
  // The key goes 2000 ms after its tap, long past the 700, and the time to read starts only then.
  // The tap after 100 ms is dropped and starts it anew; the next, 300 ms on, is over the 250
  // needed.
  now += 2_000;
  row?.remove();
  await new Promise(requestAnimationFrame);
  await tap(50, 40, 100);
  await tap(50, 40, 300);
  expect(heard.filter((name) => !name.endsWith("down"))).toEqual(["accept", "accept"]);
});

test("whoever presses something else in between means what is there", async () => {
  put("send", swap);
  put("other");
  await tap(50, 40);
  // 50 px from the first tap, more than the 40 that count as the same place. This press is now the
  // remembered one, and the way back is as far.
  await tap(50, 90);
  await tap(50, 40);
  expect(heard.filter((name) => !name.endsWith("down"))).toEqual(["send", "other", "microphone"]);
});
