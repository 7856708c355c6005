/*
 * Tests a whole conversation screen in a real browser, where layout, scrolling and focus are real.
 * `openChat` draws a chat of a given length in a box 600 pixels high and hands back helpers for
 * measuring. The tests then change something, be it a new message, the height of the box or a
 * picture that grows, let the layout settle, and compare positions from before and after. Most
 * allow a difference of less than a pixel, since browsers place things at fractions of one.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { AppUser } from "../../core/records";
import { show } from "../../ui/testScreen";
import { MessageText } from "../bubble/MessageText";
import type { Thread } from "../thread/types";
import { ThreadScreen } from "./Conversation";
import { createTestChat } from "./testChat";
import "../../ui/base.css";

// Every drawing of a bubble draws its text once.
vi.mock("../bubble/MessageText", { spy: true });

const profile = { id: "me", name: "me" } as AppUser;

async function openChat(count: number, prepare?: (thread: Thread) => Promise<void>) {
  const chat = createTestChat(count);
  // `open` starts the chat and returns what ends it, so the end of the test closes it even after a
  // failure.
  onTestFinished(chat.thread.open());
  await prepare?.(chat.thread);
  const { host } = show(
    <div style={{ display: "grid", height: 600 }}>
      <ThreadScreen thread={chat.thread} profile={profile} fullscreen />
    </div>,
  );
  await vi.waitFor(() => expect(host.querySelector(".v2-bubble")).not.toBeNull(), 10_000);
  const list = host.querySelector(".v2-messages") as HTMLElement;
  // How far the end of the list is below the visible part; about 0 when one is at the end.
  const below = () => list.scrollHeight - list.clientHeight - list.scrollTop;
  // Two frames and then a task: what observers and scroll handlers change in the first frame has
  // been laid out by the second.
  const settle = () =>
    new Promise((resume) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resume))));
  await settle();
  return { ...chat, host, list, below, settle };
}

const drawn = () => vi.mocked(MessageText).mock.calls.map(([{ text }]) => text);

test("only what changes is drawn: nothing for a key press or a poll, one bubble for a message", async () => {
  const { pass, write, below } = await openChat(60);
  // Forgets the drawings of the opening, so that only what follows is counted.
  vi.mocked(MessageText).mockClear();
  await userEvent.type(page.getByLabelText("رسالتك"), "اكتب");
  await pass(20_000);
  expect(drawn()).toEqual([]);

  write("peer", "جديدة");
  await pass(20_000);
  // One text although there are 61 messages by now: the others weren't drawn again.
  expect(drawn()).toEqual(["جديدة"]);
  expect(below()).toBeLessThan(1);
});

test("what is read stays in its place on the way up through 1,000 messages, of which few are ever drawn", async () => {
  const { list, settle } = await openChat(1_100);
  const bubbles = () => [...list.querySelectorAll<HTMLElement>(".v2-bubble")];
  const topOf = (bubble?: HTMLElement) => bubble?.getBoundingClientRect().top ?? 0;
  const seen = new Set<string>();
  // The limit on turns makes a list that is stuck fail at the last expectation instead of running
  // forever.
  for (let turn = 0; turn < 400 && seen.size < 1_000; turn++) {
    // The topmost bubble that begins inside the list stands for what the person is reading.
    const read = bubbles().find((bubble) => topOf(bubble) >= topOf(list));
    list.scrollTop -= 900;
    // Measured after the scroll but before anything has settled, so what is compared is the shift
    // that later drawing causes, not the 900 pixels scrolled on purpose.
    const place = topOf(read);
    await settle();
    expect(Math.abs(topOf(read) - place)).toBeLessThan(1);
    for (const { textContent } of bubbles()) seen.add(textContent ?? "");
    // Far fewer than the messages loaded by the end: rows out of sight must leave the page again.
    expect(bubbles().length).toBeLessThan(250);
    // At the very top the next page has to be asked for, or the way up would end here.
    if (list.scrollTop === 0) await userEvent.click(page.getByRole("button", { name: "رسائل أقدم" }));
  }
  expect(seen.size).toBeGreaterThanOrEqual(1_000);
});

test("a keyboard takes from the top of the list: what was read last stays in view", async () => {
  const { host, list, below, settle } = await openChat(60);
  const box = host.firstElementChild as HTMLElement;
  // Halves the height of the box, as an on-screen keyboard would.
  box.style.height = "300px";
  await settle();
  expect(below()).toBeLessThan(1);

  // So does the small film, which stands below the newest message.
  const { style } = document.documentElement;
  // The property sits on the root element, which outlasts this test, so it has to be taken off
  // again.
  onTestFinished(() => void style.removeProperty("--film"));
  style.setProperty("--film", "150px");
  await settle();
  const newest = [...list.querySelectorAll(".v2-bubble")].at(-1) as Element;
  const freed = list.getBoundingClientRect().bottom - newest.getBoundingClientRect().bottom;
  // Being at the end isn't enough here: the newest bubble must also end at least 150 pixels above
  // the edge of the list, clear of the film.
  expect([below() < 1, freed >= 150]).toEqual([true, true]);

  list.scrollTop -= 900;
  await settle();
  // Further up, the distance from the end is what must hold when the box grows back to 600 pixels.
  const before = below();
  box.style.height = "600px";
  await settle();
  expect(Math.abs(below() - before)).toBeLessThan(1);
});

test("a picture that grows under a reader at the end doesn't leave them behind", async () => {
  const { list, below, settle, thread } = await openChat(60);
  list.scrollTop -= 40;
  await settle();
  // The browser tells of the way down only after the picture has grown.
  list.scrollTop += 40;
  // This runs in the same task as the scroll above, so the bubble is taller before any scroll
  // event arrives.
  const last = [...list.querySelectorAll<HTMLElement>(".v2-bubble")].at(-1);
  last?.style.setProperty("min-height", "300px");
  await settle();
  expect(below()).toBeLessThan(1);
  // The store must agree with the screen, as other parts go by its `atBottom`.
  expect(thread.get().atBottom).toBe(true);
});

test("who reads further up is told of news, and finds the newest message with one press", async () => {
  const { list, below, settle, pass, write } = await openChat(60);
  list.scrollTop -= 900;
  await settle();
  const place = list.scrollTop;
  write("peer", "خبر");
  await pass(20_000);
  // The new message is added below, so an unchanged `scrollTop` means that the reader sees the
  // same lines as before.
  expect(list.scrollTop).toBe(place);
  await page.getByRole("button", { name: "رسائل جديدة" }).click();
  await vi.waitFor(() => expect(below()).toBeLessThan(1), 10_000);
  await expect.element(page.getByRole("button", { name: "رسائل جديدة" })).not.toBeInTheDocument();
});

test("a message found far up comes to the middle, though rows come in above and the search goes", async () => {
  const { host, list, thread } = await openChat(300);
  thread.actions.openSearch();
  await expect.element(page.getByPlaceholder("ابحث في هذه المحادثة")).toBeVisible();
  thread.actions.pickResult("m00205");
  // An element that isn't there yet gives 0, so the wait below goes on until the flashing message
  // exists and has come to the middle.
  const middle = (element?: Element | null) => {
    const { top = 0, height = 0 } = element?.getBoundingClientRect() ?? {};
    return top + height / 2;
  };
  await vi.waitFor(
    () => expect(Math.abs(middle(host.querySelector(".wa-flash")) - middle(list))).toBeLessThan(2),
    10_000,
  );
});

test("a message that one has jumped to before is found again", async () => {
  const { list, below, settle, thread } = await openChat(60);
  // The twelfth message from the end, far enough up for the end of the list to have to be left.
  const row = thread.get().rows.at(-12)?.message.id ?? "";
  const found = () => document.getElementById(`message-${row}`)?.getBoundingClientRect();
  // The second turn is the point: the same id is asked for again, after the person has gone back
  // to the end.
  for (let turn = 0; turn < 2; turn++) {
    thread.actions.jumpToMessage(row);
    await vi.waitFor(() => expect(found()?.top).toBeGreaterThan(list.getBoundingClientRect().top));
    // A press comes before the scroll, as it does when a person takes over the list by hand.
    list.dispatchEvent(new Event("pointerdown"));
    list.scrollTop = list.scrollHeight;
    await settle();
    expect(below()).toBeLessThan(1);
  }
});

test("no reaction lies over another where the phone's letters are twice as large", async () => {
  const { host, thread } = await openChat(3);
  // A narrow screen, where the row of reactions has the least room.
  host.style.width = "320px";
  const [row] = thread.get().rows;
  if (row) thread.bubble.pick(row.message, true);
  const bar = page.getByRole("group", { name: "تفاعل مع الرسالة" });
  await bar.getByRole("button", { name: "المزيد من التفاعلات" }).click();
  const buttons = [...bar.element().querySelectorAll("button")];
  // Index 6 is the plus button after the six quick reactions; the same offset as the first means
  // that they share one line.
  expect(buttons[6]?.offsetTop).toBe(buttons[0]?.offsetTop);
  for (const button of buttons) button.style.fontSize = "50px";
  // A sign wider than its button would reach into the next one, which shows as a `scrollWidth`
  // beyond the `clientWidth`.
  expect(buttons.filter(({ scrollWidth, clientWidth }) => scrollWidth > clientWidth)).toEqual([]);
});

// Both lengths matter: 60 messages overflow the list and scroll, while 3 leave room, so that new
// rows make the content grow instead.
test.each([60, 3])("the reactions stay beside their message in a chat of %i, whatever comes in", async (count) => {
  const { host, thread, pass, write, settle } = await openChat(count);
  const last = thread.get().rows.at(-1)?.message;
  if (last) thread.bubble.pick(last, true);
  await settle();
  const bar = page.getByRole("group", { name: "تفاعل مع الرسالة" }).element();
  // An animation that is still running could shift the measured box, so all of them must have
  // finished before the first measurement.
  await Promise.all(bar.getAnimations().map(({ finished }) => finished));
  // The distance between the message and the bar, not a place on the screen, because the list may
  // scroll and carry both along.
  const place = () =>
    (document.getElementById(`message-${last?.id}`)?.getBoundingClientRect().top ?? 0) -
    bar.getBoundingClientRect().top;
  const before = place();
  write("peer", "خبر");
  write("peer", "وخبر");
  await pass(20_000);
  await settle();
  expect(Math.abs(place() - before)).toBeLessThan(1);

  // A picture has loaded.
  [...host.querySelectorAll<HTMLElement>(".v2-bubble")].at(-1)?.style.setProperty("min-height", "100px");
  await settle();
  expect(Math.abs(place() - before)).toBeLessThan(1);
});

test("the reactions don't go under the small film", async () => {
  const { style } = document.documentElement;
  onTestFinished(() => void style.removeProperty("--film"));
  style.setProperty("--film", "218px");
  const { thread, list, settle } = await openChat(3);
  const last = thread.get().rows.at(-1)?.message;
  if (last) thread.bubble.pick(last, true);
  await settle();
  const bar = page.getByRole("group", { name: "تفاعل مع الرسالة" }).element();
  // The film takes 218 pixels from the bottom of the list, and the bar has to end above that line.
  expect(bar.getBoundingClientRect().bottom).toBeLessThan(list.getBoundingClientRect().bottom - 218);
});

test("a screen reader is told what comes in, not the chat that opens nor what one goes back to", async () => {
  // Not done with `openChat`, since that returns after the first bubbles are drawn, and here the
  // list has to be watched before the chat opens.
  const { thread, pass } = createTestChat(60);
  const { host } = show(
    <div style={{ display: "grid", height: 600 }}>
      <ThreadScreen thread={thread} profile={profile} fullscreen />
    </div>,
  );
  const list = host.querySelector(".v2-messages") as HTMLElement;
  // Resolves with the value of `ariaLive` at the moment when the first bubble appears. Later
  // changes call `resolve` again, which has no effect on a settled promise.
  const opened = new Promise((resolve) =>
    new MutationObserver(() => list.querySelector(".v2-bubble") && resolve(list.ariaLive)).observe(list, {
      childList: true,
      subtree: true,
    }),
  );
  onTestFinished(thread.open());
  await pass(0);
  expect(await opened).toBe("off");
  // Once the opened chat stands and one is at its end, news is to be told.
  await expect.poll(() => list.ariaLive).toBe("polite");
  list.scrollTop -= 900;
  // Away from the end it is off again, so that older rows drawn on the way up aren't read out.
  await expect.poll(() => list.ariaLive).toBe("off");
});

test("a notice is seen for its four seconds, also on a phone where nothing moves", async () => {
  // Set before the chat is drawn, so that the notice appears without motion from the start.
  document.documentElement.dataset.motion = "off";
  onTestFinished(() => void delete document.documentElement.dataset.motion);
  const { thread, pass } = await openChat(1);
  thread.actions.messageScheduled();
  const notice = page.getByText("ستُرسل الرسالة في الوقت الذي اخترته.");
  await expect.element(notice).toBeVisible();
  // Checked apart from visibility, because an element with an opacity of 0 still counts as visible
  // there.
  expect(getComputedStyle(notice.element()).opacity).toBe("1");
  await pass(4_000);
  // After four seconds it must still be there, and one second later it must be gone, so the end
  // lies between the two.
  await expect.element(notice).toBeVisible();
  await pass(1_000);
  await expect.element(notice).not.toBeInTheDocument();
});

test("the text box grows up to its limit, and shrinks back to one line", async () => {
  const { host } = await openChat(1);
  const box = host.querySelector("textarea") as HTMLTextAreaElement;
  const heights: number[] = [];
  // Goes up past the limit and down again. From seven lines to two the text gets shorter, so
  // `autosizeComposer` has to set the height to auto before measuring; otherwise the box would
  // report its old height.
  for (const text of ["سطر", "1\n2\n3", "1\n2\n3\n4\n5\n6\n7", "1\n2", "سطر"]) {
    await userEvent.fill(box, text);
    heights.push(box.offsetHeight);
  }
  // The defaults of 0 make the last comparison fail if a height were missing.
  const [one, three = 0, most, two = 0, last] = heights;
  // One line keeps the minimum of 46 pixels, seven lines stop at the maximum of 120, and the last
  // text brings back the 46.
  expect([one, most, last]).toEqual([46, 120, 46]);
  expect(46 < two && two < three && three < 120).toBe(true);
});
