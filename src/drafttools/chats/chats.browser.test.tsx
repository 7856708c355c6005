/*
 * Runs chat tools in a real browser page through their shared entry component, picking each by its
 * feature number. One test redraws with fewer messages to see that stale results vanish, and the
 * other moves a fake clock through a whole reminder.
 */
import { act } from "react";
import { expect, onTestFinished, test, vi } from "vitest";
import { page } from "vitest/browser";
import { device } from "../../core/app";
import { button, show } from "../../ui/testScreen";
import type { VisibleMessage } from "../kit/contract";
import { Batch46Chat } from "./Batch46Chat";

const chatHost = { accountId: "me", scopeKey: "dm:1", draft: "", onAdd: () => {} };

/**
 * Messages count as current by object identity, so a redraw has to pass the same objects and not
 * equal copies.
 */
const chat = (...messages: VisibleMessage[]) => ({
  readVisible: () => messages,
  isCurrent: (one: VisibleMessage) => messages.includes(one),
  jump: () => {},
});

test("messages that a tool has found leave it when they leave the chat", async () => {
  // Both texts are the same, and at 18 characters they exceed the 12 that a repeat needs to count.
  const [first, second] = ["1", "2"].map((id) => ({ id, text: "وصلت الصور الجديدة" })) as [
    VisibleMessage,
    VisibleMessage,
  ];
  const repeats = (...messages: VisibleMessage[]) => <Batch46Chat feature={29} {...chatHost} {...chat(...messages)} />;
  const { redraw } = show(repeats(first, second));
  await button("راجع التكرار الظاهر").click();
  await button("صنّف كتكرار 1.1").click();
  await expect.element(page.getByText("عدد التصنيفات المؤقتة: 1")).toBeVisible();
  redraw(repeats(second));
  await expect.element(page.getByText("ما في تكرار واضح.")).toBeVisible();
  await expect.element(page.getByText("عدد التصنيفات المؤقتة")).not.toBeInTheDocument();

  const search = (...messages: VisibleMessage[]) => <Batch46Chat feature={17} {...chatHost} {...chat(...messages)} />;
  redraw(search(first, second));
  // This word isn't in the messages. They match because their second word, without its article, is
  // in the same synonym group.
  await page.getByLabelText("عن شو عم تدوّر؟").fill("لقطة");
  await button("ابحث بالمرادفات").click();
  await expect.element(button("افتح نتيجة 2")).toBeVisible();
  // No new search is made here, so only the filtering on render can drop the first message. The
  // one that stays moves up to number 1.
  redraw(search(second));
  await expect.element(button("افتح نتيجة 2")).not.toBeInTheDocument();
  await expect.element(button("افتح نتيجة 1")).toBeVisible();
});

test("a reminder counts down and says when it is time", async () => {
  const { host, leave } = show(<Batch46Chat feature={32} {...chatHost} />);
  const start = button("اضبط تذكير الرد");
  const minutes = page.getByLabelText("التذكير بعد كم دقيقة؟");
  // Just below and just above the range, then a fraction and an empty field.
  for (const wrong of ["0", "121", "1.5", ""]) {
    await minutes.fill(wrong);
    await expect.element(start).toBeDisabled();
    await expect.element(page.getByText("من 1 لـ 120")).toBeVisible();
  }
  // An Arabic-Indic digit has to count as 1 minute.
  await minutes.fill("١");

  vi.useFakeTimers();
  // Fake timers replace Date as well, so reading it here moves the device clock and the ticks
  // together.
  vi.spyOn(device.clock, "now").mockImplementation(() => Date.now());
  onTestFinished(() => void vi.useRealTimers());
  vi.stubGlobal("IS_REACT_ACT_ENVIRONMENT", true);
  // The click runs inside act so that the state and the effect that starts the ticking are settled
  // before the text is read.
  act(() => (start.element() as HTMLButtonElement).click());
  expect(host.textContent).toContain("باقي 60 ثانية.");
  act(() => void vi.advanceTimersByTime(59_000));
  expect(host.textContent).toContain("باقي 1 ثانية.");
  act(() => void vi.advanceTimersByTime(1_000));
  expect(host.textContent).toContain("حان وقت تراجع الرد، ما انبعت شي.");
  // Reaching zero has to stop the ticking, not just change the message.
  expect(vi.getTimerCount()).toBe(0);
  act(leave);
});
