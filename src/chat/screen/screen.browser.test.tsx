/*
 * Draws the conversation screen in a browser and checks what surrounds the messages: the notice
 * for each relation, back, Escape and focus around the menu, the shorter menu of a group, and the
 * presence as a screen reader gets it. Conversation itself is replaced by a stub.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import type { AccountFeatures, AppUser, Relation } from "../../core/records";
import { Layer } from "../../ui/layers";
import { show } from "../../ui/testScreen";
import type { ConversationProps } from "../conversation/Conversation";
import { ConversationScreen } from "./ConversationScreen";

// Vitest moves this above the imports, so the screen already gets the stub. It returns whichever
// of the two texts applies, which is how the first test can read it.
vi.mock("../conversation/Conversation", () => ({
  Conversation: ({ closed, closedMessage, intro }: ConversationProps) => (closed ? closedMessage : intro),
}));

/**
 * One onBack mock serves all the tests, and its calls add up across them.
 */
const common = {
  profile: { id: "me", name: "me" } as AppUser,
  features: { audio: true, video: true } as AccountFeatures,
  onBack: vi.fn(),
};
const person = { id: "peer", name: "سارة" };

// The relation "added" stands here twice: closed, its text comes from closedMessage; open for
// writing, from the intro.
test.each<[Relation, canWrite: boolean, says: string]>([
  ["request", false, "أضافك. اقبل لتردّ عليه وتتصلا ببعض."],
  ["added", false, "تبدأ المراسلة عندما يقبل إضافتك."],
  ["added", true, "أضفته ولم يقبل بعد."],
  ["none", false, "هذا الشخص ليس في أصدقائك الآن."],
])("with the relation %s, and writing allowed: %s, the person learns why", async (relation, canWrite, says) => {
  show(<ConversationScreen {...common} kind="dm" person={person} relation={relation} canWrite={canWrite} />);
  await expect.element(page.getByText(says)).toBeVisible();
});

test("the menu closes before the chat does, and the focus stays inside", async () => {
  const { leave } = show(
    <Layer level="chat" scope="chat" modal onEscape={common.onBack}>
      <ConversationScreen {...common} kind="dm" person={person} />
    </Layer>,
  );
  const screen = document.querySelector(".v2-chat-screen") as HTMLElement;
  // The section has tabIndex -1, so it can take the focus from code though Tab skips it.
  expect(document.activeElement).toBe(screen);
  expect(document.documentElement.style.getPropertyValue("--chat-height")).toBe(`${innerHeight}px`);

  await page.getByRole("button", { name: "خيارات المحادثة" }).click();
  await expect.element(page.getByRole("menuitem", { name: "حظر" })).toBeVisible();
  // False: the open menu took the event for itself and closes. Once it is gone, the same event
  // gives true.
  expect(emit("back")).toBe(false);
  await expect.element(page.getByRole("menu")).not.toBeInTheDocument();
  expect(emit("back")).toBe(true);

  // Four buttons of the header are enabled here, as the name button is off without onInfo. Eight
  // presses go well past the last of them.
  for (let turn = 0; turn < 8; turn++) {
    await userEvent.tab();
    expect(screen.contains(document.activeElement)).toBe(true);
  }
  await userEvent.keyboard("{Escape}");
  // One call in total, over both back events and the Escape.
  expect(common.onBack).toHaveBeenCalledOnce();
  leave();
  expect(document.documentElement.style.getPropertyValue("--chat-height")).toBe("");
});

test("a group has no calls and nobody to block", async () => {
  show(<ConversationScreen {...common} kind="group" person={{ id: "g", name: "الحارة", memberCount: 3 }} />);
  expect(page.getByRole("button", { name: "اتصال صوتي" }).elements()).toHaveLength(0);
  await page.getByRole("button", { name: "خيارات المحادثة" }).click();
  // The whole list is compared, in order. Quick privacy is missing because no onQuickPrivacy was
  // passed.
  expect(
    page
      .getByRole("menuitem")
      .elements()
      .map((item) => item.textContent),
  ).toEqual(["معلومات المجموعة", "خلفية المحادثة", "مسح محتوى الدردشة"]);
});

test("whether the other one is there is heard, too", async () => {
  show(<ConversationScreen {...common} kind="dm" person={{ ...person, online: true }} onInfo={vi.fn()} />);
  const who = page.getByRole("button", { name: "معلومات سارة" });
  await expect.element(who).toHaveAccessibleDescription("متصل الآن");
});
