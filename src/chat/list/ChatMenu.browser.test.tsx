/*
 * Drives ChatMenu in a browser page with mocked callbacks and a fixed clock, checking which patch
 * each choice saves and when the menu closes. The tests render through `open`, click buttons by
 * their visible label and then read the shared `calls` mocks. Those mocks and the root are set up
 * anew before each test, so neither calls nor a rejected save carry over.
 */
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { device } from "../../core/app";
import { MUTE_FOREVER } from "../../core/muted";
import type { ChatPrefsPatch, ChatSummary } from "../../core/records";
import { button } from "../../ui/testScreen";
import { ChatMenu } from "./ChatMenu";

/**
 * Fixed so that a mute deadline can be compared exactly: eight hours must come out as NOW +
 * 28,800,000.
 */
const NOW = 1_800_000_000_000;
const folders = [
  { id: "work", name: "العمل" },
  { id: "home", name: "البيت" },
];
const calls = { onClose: vi.fn(), onSave: vi.fn(), onCatchUp: vi.fn(), onDelete: vi.fn() };

let root: Root;
/**
 * Renders synchronously, so the buttons exist when it returns. A second call within a test updates
 * the mounted menu through the same root and doesn't mount a new one.
 */
const open = (part: Partial<ChatSummary> = {}) => {
  const chat: ChatSummary = { scope: "dm", id: "a~b", at: 1, text: "", unread: 0, folderId: "work", ...part };
  flushSync(() => root.render(<ChatMenu title="سارة" chat={chat} folders={folders} {...calls} />));
};

beforeEach(() => {
  vi.spyOn(device.clock, "now").mockReturnValue(NOW);
  for (const call of Object.values(calls)) call.mockReset().mockResolvedValue(undefined);
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
afterEach(() => root.unmount());

// Each case holds the labels to click in order, the one patch expected and what differs in the
// chat. With `at` 1, `archivedAt: 1` counts as archived; with `at: 2` a later message has brought
// the chat back, so archiving is offered again.
it.each<[string[], ChatPrefsPatch, Partial<ChatSummary>?]>([
  [["تثبيت في الأعلى"], { pinned: true }],
  [["إلغاء التثبيت"], { pinned: false }, { pinnedAt: 5 }],
  [["إلغاء الأرشفة"], { archived: false }, { archivedAt: 1 }],
  [["أرشفة"], { archived: true }, { archivedAt: 1, at: 2 }],
  [["كتم الإشعارات", "8 ساعات"], { mutedUntil: NOW + 8 * 3_600_000 }],
  [["كتم الإشعارات", "دائماً"], { mutedUntil: MUTE_FOREVER }],
  [["تشغيل الإشعارات"], { mutedUntil: 0 }, { mutedUntil: MUTE_FOREVER }],
  [["نقل إلى مجلد", "البيت"], { folderId: "home" }],
  [["نقل إلى مجلد", "العمل ✓"], { folderId: "" }],
])("%j saves %j", async (path, patch, chat) => {
  open(chat);
  for (const name of path) await button(name).click();
  expect(calls.onSave.mock.calls).toEqual([[patch]]);
  // Polled, because the menu closes only after the promise of the save has settled.
  await expect.poll(() => calls.onClose.mock.calls.length).toBe(1);
});

it("stays open and says why when the change was not saved", async () => {
  calls.onSave.mockRejectedValue(new Error("لا صلاحية."));
  open();
  await button("أرشفة").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا صلاحية.");
  await expect.element(button("أرشفة")).toBeEnabled();
  expect(calls.onClose).not.toHaveBeenCalled();
});

it("does not close the menu that was opened after it", async () => {
  let saved = () => {};
  // Keeps the save pending until `saved()` is called, so the menu can be taken away in between.
  calls.onSave.mockReturnValue(new Promise<void>((resolve) => (saved = resolve)));
  open();
  await button("أرشفة").click();
  flushSync(() => root.render(null));
  saved();
  // One timer turn lets the waiting promise callbacks run first; without it the check below would
  // pass before a late close could happen.
  await new Promise((settled) => setTimeout(settled));
  expect(calls.onClose).not.toHaveBeenCalled();
});

it("offers to sum up from three unread messages on", async () => {
  open({ unread: 2 });
  expect(button(/لخّص/).elements()).toEqual([]);
  open({ unread: 3 });
  await button("لخّص ما فاتني (3)").click();
  expect(calls.onCatchUp).toHaveBeenCalledOnce();
  expect(calls.onClose).toHaveBeenCalledOnce();
});
