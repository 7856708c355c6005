import { beforeAll, beforeEach, expect, onTestFinished, test } from "vitest";
import { dropStrayTaps } from "./strayTaps";

let now = 0;
let host: HTMLElement;
let heard: string[];

/** A finger, so many ms after the one before. */
function tap(x: number, y: number, later = 300): void {
  now += later;
  const met = document.elementFromPoint(x, y);
  for (const type of ["pointerdown", "pointerup", "click"]) {
    const event = new PointerEvent(type, {
      bubbles: true,
      cancelable: true,
      pointerType: "touch",
      clientX: x,
      clientY: y,
    });
    Object.defineProperty(event, "timeStamp", { value: now });
    met?.dispatchEvent(event);
  }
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

beforeAll(dropStrayTaps);
beforeEach(() => {
  now += 10_000;
  heard = [];
  host = document.body.appendChild(document.createElement("div"));
  host.style.cssText = "position: fixed; inset: 0";
  onTestFinished(() => host.remove());
});

const swap = (button: HTMLElement) => button.replaceWith(put("microphone"));
const once = (button: HTMLElement) => {
  button.dataset.once = "";
};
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
    "not the answer to a question that was never read",
    () =>
      put("delete", (button) => {
        button.remove();
        put("delete", undefined, cover());
      }),
    [300],
    ["delete"],
  ],
  [
    "not the page under a dialog",
    () => [put("call"), put("busy", (button) => button.parentElement?.remove(), cover())],
    [200],
    ["busy"],
  ],
  [
    "nothing for as long as one goes on, after what mustn't be repeated",
    () => once(put("send", swap)),
    [600, 600, 600],
    ["send"],
  ],
  ["not a key that must not act twice", () => once(put("throw out")), [300, 750], ["throw out", "throw out"]],
])("a quick tap more meets %s", (_, draw, taps, names) => {
  draw();
  tap(50, 40);
  for (const later of taps) tap(50, 40, later);
  expect(heard).toEqual(names.flatMap((name) => [`${name} down`, name]));
});

test("whoever presses something else in between means what is there", () => {
  put("send", swap);
  put("other");
  tap(50, 40);
  tap(50, 90);
  tap(50, 40);
  expect(heard.filter((name) => !name.endsWith("down"))).toEqual(["send", "other", "microphone"]);
});
