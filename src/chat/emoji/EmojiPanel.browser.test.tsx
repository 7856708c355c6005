/*
 * Opens the emoji panel and a message's sticker in a real browser, since what is checked depends
 * on its fonts, layout and scrolling. openPanel renders a fresh panel with listeners that record
 * their calls, and the tests then press, type and scroll as a person would. What was picked
 * outlives a panel within a test, which is how a second panel can show the recent ones.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { ChatSticker } from "./ChatSticker";
import { EmojiPanel } from "./EmojiPanel";
import { isEmojiSupported } from "./support";
import "../../ui/base.css";
import "../bubble/MessageBubble.css";

// A recent emoji left by another test would make the panel open on the recent ones instead of the
// faces.
beforeEach(() => localStorage.clear());

function openPanel() {
  const heard = { onPick: vi.fn(), onSticker: vi.fn(), onClose: vi.fn() };
  const { host } = show(<EmojiPanel {...heard} />);
  // Reads the page anew at each call, so it can be asked again after scrolling or searching.
  const shown = () => [...host.querySelectorAll<HTMLButtonElement>(".zv-emoji-grid button")].map(({ value }) => value);
  return { ...heard, host, shown };
}

test("an emoji that the phone draws in pieces, or not at all, is not supported", () => {
  // The family and the pirate flag are joined sequences with a picture of their own. Man and teddy
  // bear are joined too, but no such emoji exists, so two pictures appear. The last two are a
  // private-use character and a space without width.
  const shown = ["😀", "👨‍👩‍👧", "🏴‍☠️", "👨‍🧸", "\u{10fffd}", "\u200b"].filter(isEmojiSupported);
  expect(shown).toEqual(["😀", "👨‍👩‍👧", "🏴‍☠️"]);
});

test("the first rows stand at once, the others come as one scrolls", async () => {
  const { host, shown } = openPanel();
  // Read without waiting: the first block must be there with the first render.
  const first = shown();
  expect(first.slice(0, 3)).toEqual(["😀", "😃", "😄"]);
  expect(first.length).toBeLessThan(100);
  await vi.waitFor(() => {
    // Scrolls again at each try, because every block that comes in moves the end further down.
    host.querySelector(".zv-emoji-grid")?.scrollTo(0, 9_999);
    // Two blocks make at most 96, so more than 110 proves that a third has come.
    expect(shown().length).toBeGreaterThan(110);
  }, 10_000);
  expect(shown().slice(0, first.length)).toEqual(first);
});

test.each([320, 360])(
  "eight emoji stand in a row, and fewer where the letters are twice as large: on %d px",
  (width) => {
    const { host } = openPanel();
    host.style.width = `${width}px`;
    const buttons = [...host.querySelectorAll<HTMLElement>(".zv-emoji-grid button")];
    const [first, eighth] = [buttons[0], buttons[7]];
    // The same top edge means the same row.
    expect(eighth?.offsetTop).toBe(first?.offsetTop);
    for (const button of buttons) button.style.fontSize = "54px";
    const grid = host.querySelector(".zv-emoji-grid");
    // Nothing sticks out sideways, so the large buttons have wrapped onto more rows.
    expect(grid?.scrollWidth).toBe(grid?.clientWidth);
  },
);

test("what is picked stands among the recent ones next time, and doesn't move while one presses it", async () => {
  const { onPick } = openPanel();
  await page.getByRole("button", { name: "طعام" }).click();
  // The second press lands on the same emoji only if the first has moved nothing.
  await userEvent.dblClick(page.getByRole("button", { name: "إضافة 🍉" }));
  await page.getByRole("button", { name: "إضافة 🍇" }).click();
  expect(onPick.mock.calls.flat()).toEqual(["🍉", "🍉", "🍇"]);

  await page.getByRole("button", { name: "الأخيرة" }).click();
  await page.getByRole("button", { name: "إضافة 🍉" }).click();
  // The picks before had left 🍇 in front; the press on 🍉 among the recent ones turns that round,
  // which the next panel shows.
  expect(openPanel().shown()).toEqual(["🍉", "🍇"]);
});

test("an emoji finds its like; the Syrian flag is drawn", async () => {
  const { host, shown } = openPanel();
  await userEvent.fill(page.getByPlaceholder("ابحث بإيموجي…"), " 🔥 ");
  // The burning heart is a heart joined with 🔥, so it contains what was looked for; the spaces
  // around the input are dropped.
  expect(shown()).toEqual(["❤️‍🔥", "🔥"]);
  await userEvent.fill(page.getByPlaceholder("ابحث بإيموجي…"), "🇸🇾");
  await expect.element(page.getByRole("img", { name: "علم سوريا" })).toBeVisible();
  // The search compares characters of the emoji themselves, so a word finds nothing.
  await userEvent.fill(page.getByPlaceholder("ابحث بإيموجي…"), "fire");
  expect(host.textContent).toContain("لا توجد نتائج.");
});

test("a sticker in a message has its place before it is drawn", async () => {
  const { host } = show(<ChatSticker id="love" size={132} />);
  expect(host.firstElementChild).toMatchObject({ offsetHeight: 132 });
  await expect.element(page.getByRole("img", { name: "أحبك" })).toBeVisible();
  expect(host.firstElementChild).toMatchObject({ offsetHeight: 132 });
});

test("a sticker gives its code", async () => {
  const { host, onSticker } = openPanel();
  await page.getByRole("tab", { name: "ملصقات" }).click();
  await page.getByRole("button", { name: "احتفال" }).click();
  // This text has 14 characters, one more than is left at its natural width, so it is fitted to
  // 84.
  expect(host.querySelector('[aria-label="عيد ميلاد سعيد"] .zv-sticker-text')).toMatchObject({
    textLength: { baseVal: { value: 84 } },
  });
  await page.getByRole("button", { name: "سوريا", exact: true }).click();
  expect(onSticker).toHaveBeenCalledWith("[[sticker:flag]]");
});
