/*
 * Drives the whole assistant screen in a browser to check the order in which steps back close
 * things, and where the focus and the announcements go. Both tests use the one imported assistant,
 * not a fresh one each.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { emit } from "../../core/events";
import { button, show } from "../../ui/testScreen";
import { Assistant } from "./Assistant";
import { assistant } from "./app";

const box = page.getByRole("textbox", { name: "سؤالك" });

test("a step back closes what was opened last, and the assistant only behind all of it", async () => {
  const onBack = vi.fn();
  show(<Assistant onBack={onBack} />);
  const [memory, draw] = [button(/^ذاكرة المساعد/), button("رسم صورة بالذكاء الاصطناعي")];
  await memory.click();
  await button("مهامي").click();
  await draw.click();
  // Reads aria-pressed anew on each poll, in the order in which the three were opened.
  const isOpen = () => [memory, button("مهامي"), draw].map((tool) => tool.element().ariaPressed === "true");
  await expect.poll(isOpen).toEqual([true, true, true]);
  emit("back");
  await expect.poll(isOpen).toEqual([true, true, false]);
  emit("back");
  await expect.poll(isOpen).toEqual([true, false, false]);
  emit("back");
  await expect.poll(isOpen).toEqual([false, false, false]);
  // Two panels and the drawing choices have taken the three steps so far; the fourth reaches the
  // screen.
  expect(onBack).not.toHaveBeenCalled();
  emit("back");
  expect(onBack).toHaveBeenCalledOnce();
});

test("who asks by key goes on writing, and is told what comes in unless the app reads it aloud", async () => {
  const { host } = show(<Assistant onBack={() => {}} />);
  const talk = () => host.ownerDocument.querySelector(".ai-thread")?.ariaLive;
  expect(talk()).toBe("off");
  await expect.poll(talk).toBe("polite");
  await box.fill("كيف الحال؟");
  // With the focus on the button, Enter submits through it and not through the text box's key
  // handler.
  button("إرسال").element().focus();
  await userEvent.keyboard("{Enter}");
  await expect.element(page.getByText("كيف الحال؟")).toBeVisible();
  await expect.element(box).toHaveFocus();
  assistant.setAloud(true);
  await expect.poll(talk).toBe("off");
});
