/*
 * Checks what is handed to the phone and what is taken from it, with the native modules mocked so
 * that a plain browser passes for the app. The page's side is real: styles and attributes on the
 * root element go in, `emit` tells of changes, and the lists of calls are compared whole, so one
 * call too many fails as well. The last test sends copy events through the page itself.
 */
import { beforeEach, expect, it, vi } from "vitest";
import { emit } from "../../core/events";
import { blockCopyOutsideFields } from "./copy";
import { applyNativeInsets, syncNativeRefreshRate, syncNativeTextZoom, syncSystemBarsWithTheme } from "./phone";

/**
 * `vi.mock` is moved above the imports, so what its factories use has to be hoisted with it.
 */
const phone = vi.hoisted(() => ({
  insets: vi.fn(),
  setSystemBars: vi.fn(async () => {}),
  setTextZoom: vi.fn(async () => {}),
  setRefreshRate: vi.fn(async () => {}),
}));
vi.mock("../../core/native/shell", () => ({ isNativeShell: () => true, nativePlugin: () => undefined }));
vi.mock("../../core/native/runtime", () => ({ ZorvaRuntime: phone }));
vi.mock("@capacitor/status-bar", () => ({ StatusBar: { setStyle: async () => {} }, Style: {} }));

const root = document.documentElement;
beforeEach(() => {
  vi.clearAllMocks();
  root.removeAttribute("style");
});

// An empty string means that the property was never set. Each side is judged alone: 130 at the top
// is refused while the 24 below it is taken.
it.each([
  [{ top: 0, bottom: 119.5 }, "0px", "119.5px"],
  [{ top: 130, bottom: 24 }, "", "24px"],
  [{ top: -1 }, "", ""],
  [{ top: "24", bottom: Number.NaN }, "", ""],
])("takes of the insets %j what can be true", async (insets, top, bottom) => {
  phone.insets.mockResolvedValue(insets);
  await applyNativeInsets();
  expect([root.style.getPropertyValue("--sat-native"), root.style.getPropertyValue("--sab-native")]).toEqual([
    top,
    bottom,
  ]);
});

it("hands the page's colours to the phone's bars, once for each look, and again after a failure", async () => {
  const show = (background: string, mode?: string) => {
    root.style.setProperty("--bg", background);
    if (mode) root.dataset.mode = mode;
    else root.removeAttribute("data-mode");
    emit("look");
  };
  root.style.setProperty("--bg", "#ABC");
  syncSystemBarsWithTheme();
  // The same colour as #ABC, only written out, so no second call is expected.
  show("#aabbcc");
  show("#0A0B0C", "light");
  phone.setSystemBars.mockRejectedValueOnce(new Error("busy"));
  show("rgb(0, 0, 0)");
  // Lets the rejection be dealt with before the same look is shown again.
  await Promise.resolve();
  await Promise.resolve();
  show("rgb(0, 0, 0)");
  expect(phone.setSystemBars.mock.calls).toEqual([
    [{ dark: true, color: "#aabbcc" }],
    [{ dark: false, color: "#0a0b0c" }],
    [{ dark: true }],
    [{ dark: true }],
  ]);
});

it("hands the text size and the frame rate over", () => {
  root.style.setProperty("--text-scale", "1.15");
  syncNativeTextZoom();
  // The event's 0 gives 100 percent, though `--text-scale` still says 1.15.
  emit("text-size", 0);
  expect(phone.setTextZoom.mock.calls).toEqual([[{ percent: 115 }], [{ percent: 100 }]]);

  syncNativeRefreshRate();
  emit("refresh", 90);
  emit("refresh", 60);
  expect(phone.setRefreshRate.mock.calls).toEqual([
    [{ cap: 0, max: true }],
    [{ cap: 90, max: true }],
    [{ cap: 60, max: false }],
  ]);
});

it("lets texts be copied in fields and where they are marked as free, nowhere else", () => {
  blockCopyOutsideFields();
  document.body.innerHTML = `<p>ours</p><input><div class="selectable"><b>theirs</b></div>
    <div contenteditable="true"><i>typed</i></div>`;
  // `dispatchEvent` returns false when a listener has prevented the default, so true means that
  // the copy goes through.
  const isFree = (target: Node) => target.dispatchEvent(new Event("copy", { bubbles: true, cancelable: true }));
  const targets = ["p", "input", "b", "i"].map((name) => document.querySelector(name) as Element);
  expect(targets.map(isFree)).toEqual([false, true, true, true]);
  // A copy may also start from a text node. The input has none, which leaves three answers for
  // four targets.
  expect(targets.flatMap(({ firstChild }) => firstChild ?? []).map(isFree)).toEqual([false, true, true]);
});
