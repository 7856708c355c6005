/*
 * Tests the drawer of draft tools in a real browser, with the composer and the dialogs drawn
 * around a test chat. `openDrawer` brings each test to the same start, the drawer open on the
 * review tool. From there the tests check what a key press draws anew, what outlasts closing, and
 * what an edit does to the drawer.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import type { AppUser } from "../../core/records";
import { DraftReviewTool } from "../../drafttools/basics/DraftReviewTool";
import { SplitExpenseTool } from "../../drafttools/basics/SplitExpenseTool";
import { SectionBar, ToolBoard } from "../../drafttools/panel/Finder";
import { button, show } from "../../ui/testScreen";
import { Composer } from "./Composer";
import { ThreadDialogs } from "./ThreadDialogs";
import { createTestChat } from "./testChat";
import "../../ui/base.css";

// These spies leave the components working and just record their calls, so that a test can count
// renders.
vi.mock("../../drafttools/panel/Finder", { spy: true });
vi.mock("../../drafttools/basics/DraftReviewTool", { spy: true });
vi.mock("../../drafttools/basics/SplitExpenseTool", { spy: true });

const profile = { id: "me", name: "me" } as AppUser;

async function openDrawer() {
  const { thread, pass } = createTestChat(1);
  onTestFinished(thread.open());
  await pass(0);
  const { host } = show(
    <section className="v2-conversation" tabIndex={-1}>
      <Composer thread={thread} profile={profile} peerName="سعاد" />
      <ThreadDialogs thread={thread} profile={profile} />
    </section>,
  );
  const toggle = async () => {
    await button("أدوات الكتابة").click();
    await button("أدوات المسودة").click();
  };
  // It takes two presses to get there: the writing tools first, then the draft tools among them.
  await toggle();
  await expect.element(button("راجع النص الحالي")).toBeVisible();
  return { thread, toggle, box: page.getByLabelText("رسالتك"), drawer: () => host.querySelector(".dt") };
}

test("a letter in the composer draws the open tool anew, and only if it reads the draft", async () => {
  const { box } = await openDrawer();
  // The closing of the tools menu must be over before anything is counted, or its renders could
  // get into the first count.
  await vi.waitFor(() => expect(document.querySelector(".is-tools-open")).toBeNull());
  const drawn = () => {
    const counts = [DraftReviewTool, SplitExpenseTool, SectionBar, ToolBoard].map(
      (part) => vi.mocked(part).mock.calls.length,
    );
    // Clearing at every reading makes a count cover just the time since the reading before it.
    vi.clearAllMocks();
    return counts;
  };
  drawn();
  await userEvent.type(box, "هلا");
  // Three letters give three renders of the review tool, which reads the draft, and none of the
  // parts around it.
  expect(drawn()).toEqual([3, 0, 0, 0]);
  await button("تقسيم مصروف").click();
  await expect.element(page.getByLabelText("المبلغ")).toBeVisible();
  drawn();
  await userEvent.type(box, "هلا");
  expect(drawn()).toEqual([0, 0, 0, 0]);
});

test("a step back closes the drawer, which keeps its tool but nothing of what was typed there", async () => {
  const { toggle, drawer } = await openDrawer();
  await button("تقسيم مصروف").click();
  await page.getByLabelText("المبلغ").fill("100");
  expect(emit("back")).toBe(false);
  await vi.waitFor(() => expect(drawer()).toBeNull());
  await toggle();
  // The field is there without the tool being picked again, so the tool was kept, while the 100 is
  // gone.
  await expect.element(page.getByLabelText("المبلغ")).toHaveValue("");
  // Closing with this button forgets the chosen tool as well: the next opening starts at the
  // review tool.
  await button("إغلاق ومسح المعاينات").click();
  await toggle();
  await expect.element(button("راجع النص الحالي")).toBeVisible();
});

test("an edit ends the drawer", async () => {
  const { thread, drawer } = await openDrawer();
  thread.actions.startEdit({ id: "m00000", created_at: 1, text: "قديم" });
  await vi.waitFor(() => expect(drawer()).toBeNull());
  thread.actions.cancelEdit();
  // Waiting for this button first makes sure that the composer is back; the drawer must not have
  // come back with it.
  await expect.element(button("أدوات الكتابة")).toBeVisible();
  expect(drawer()).toBeNull();
});
