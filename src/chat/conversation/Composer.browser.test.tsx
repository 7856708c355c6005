/*
 * Drives the composer in a real browser with clicks and keys, and checks what is on the screen
 * against what has been posted. `write` sets up a test chat, shows the composer beside the
 * thread's dialogs, and returns `sent`, which reads the texts out of the posted bodies. Calling it
 * again after `leave` plays the opening of another chat or of the same one, which shows what
 * outlives the screen. Buttons are found by their Arabic labels, so a changed label breaks the
 * tests that press it.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { setSessionIdentity } from "../../core/app";
import { emit } from "../../core/events";
import type { AppUser, ChatScope } from "../../core/records";
import { pageHold } from "../../core/restart";
import { show } from "../../ui/testScreen";
import { mentionMemberCache } from "../compose/MentionPicker";
import { Composer } from "./Composer";
import { ThreadDialogs } from "./ThreadDialogs";
import { createTestChat } from "./testChat";
import "../../ui/base.css";

const profile = { id: "me", name: "me" } as AppUser;
const peer = { id: "peer", name: "سعاد", username: "peer1" };
const contacts = [peer, { id: "f1", name: "عمر", username: "friend1" }];

async function write(scope: ChatScope = "dm", scopeId?: string) {
  const { thread, posted, pass } = createTestChat(1, scope, scopeId);
  // `open` returns its undo, which runs at the end of the test even when the test fails.
  onTestFinished(thread.open());
  await pass(0);
  // A group has no single person to compare a handle with.
  const recipient = scope === "dm" ? peer : undefined;
  const { host, leave } = show(
    <section className="v2-conversation" tabIndex={-1}>
      <Composer thread={thread} profile={profile} peerName="" reviewRecipient={recipient} reviewContacts={contacts} />
      <ThreadDialogs thread={thread} profile={profile} />
    </section>,
  );
  const box = host.querySelector("textarea") as HTMLTextAreaElement;
  /** the texts that have left the phone */
  const sent = async () => {
    // Lets waiting work go on first; otherwise an empty list could just mean that it was read too
    // early.
    await pass(0);
    // A body without a text gives an empty array, which `flatMap` leaves out.
    return posted.flatMap((body) => JSON.parse(body).text ?? []);
  };
  return { thread, host, leave, box, posted, sent };
}

const button = (name: string) => page.getByRole("button", { name });
/**
 * Names match in part by default, and the button that sends an attachment begins with the same
 * word.
 */
const send = () => page.getByRole("button", { name: "إرسال", exact: true }).click();

async function turnOn(...names: string[]) {
  for (const name of names) {
    await button("أدوات الكتابة").click();
    await button(name).click();
  }
}

test("what a switched-on look finds doesn't leave the phone before its person says so, twice if need be", async () => {
  const { box, posted, sent } = await write();
  // Gives both switches something to find: a code behind its label, and a contact's handle that
  // isn't the peer's.
  const secret = "@friend1 رمز التحقق: 482913";
  await turnOn("تنبيه المستلم الخطأ", "تنبيه المعلومات الحساسة");
  await userEvent.fill(box, secret);
  await send();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("رمز تحقق محتمل");
  await button("ارجع وعدّل الرسالة").click();
  expect(box.value).toBe(secret);

  // The keyboard's way to send is looked at like the button.
  await userEvent.type(box, "{Control>}{Enter}{/Control}");
  // Going on past the first finding doesn't answer for the second, which gets a dialog of its own.
  await button("تابع بالنص الأصلي").click();
  await expect.element(page.getByRole("dialog")).toHaveTextContent("باسم حساب غير صاحب هالمحادثة");
  expect(await sent()).toEqual([]);
  // Searches the bodies whole, as `sent` sees nothing but their `text` field.
  expect(posted.join()).not.toContain("482913");

  await button("إرسال رغم التنبيه").click();
  expect(await sent()).toEqual([secret]);
});

test.each([
  ["password: sunshine", "كلمة مرور محتملة"],
  ["4539 1488 0343 6467", "رقم بطاقة محتمل"],
])("%s is held, also in an edit", async (text, label) => {
  const { thread, box, sent } = await write();
  await turnOn("تنبيه المعلومات الحساسة");
  thread.actions.startEdit({ id: "m00000", created_at: 1, text: "قديم" });
  await userEvent.fill(box, text);
  await send();
  await expect.element(page.getByRole("dialog")).toHaveTextContent(label);
  expect(await sent()).toEqual([]);
});

test("a changed draft is looked at anew, and without the switches nothing is held", async () => {
  const { thread, box, sent } = await write();
  await userEvent.fill(box, "otp: 4829");
  // No switch is on yet, so the same kind of text that is held elsewhere goes out at once.
  await send();
  expect(await sent()).toEqual(["otp: 4829"]);

  await turnOn("تنبيه المستلم الخطأ");
  await userEvent.fill(box, "@friend1 هلا");
  await send();
  await expect.element(page.getByRole("dialog")).toBeVisible();
  // Changes the draft through the thread, because the dialog is in front of the box. The finding
  // was about the old text, so the dialog goes.
  thread.actions.type("@peer1 هلا", 0);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  // The text that was held is back, but the dialog isn't: a draft is looked at when it's sent, not
  // while it changes.
  thread.actions.type("@friend1 هلا", 0);
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  await userEvent.fill(box, "@peer1 هلا");
  await send();
  expect(await sent()).toEqual(["otp: 4829", "@peer1 هلا"]);
});

test("emoji go where the caret was, and the panel stays until one steps back; a sticker leaves the draft", async () => {
  const { host, box, sent } = await write();
  const panel = () => host.querySelector(".zv-emoji");
  await userEvent.fill(box, "كيفك اليوم");
  // Selects the blank between the two words. The first emoji takes its place, and the second goes
  // behind the first, so the caret must have moved along.
  box.setSelectionRange(4, 5);
  await button("إيموجي").click();
  await button("إضافة 😃").click();
  await button("إضافة 😀").click();
  expect(box.value).toBe("كيفك😃😀اليوم");
  expect(emit("back")).toBe(false);
  await vi.waitFor(() => expect(panel()).toBeNull());

  await button("إيموجي").click();
  await page.getByRole("tab", { name: "ملصقات" }).click();
  await button("أحبك").click();
  // A sticker goes out at once as a text of its own, with the draft left in the box.
  expect(await sent()).toEqual(["[[sticker:love]]"]);
  expect([box.value, panel()]).toEqual(["كيفك😃😀اليوم", null]);
});

test("the first emoji leaves all others where they are", async () => {
  const { host, box } = await write();
  // Fixed to the bottom, the composer grows upwards, so any change in its height would move the
  // emoji.
  host.style.cssText = "position: fixed; inset: auto 0 0";
  await button("إيموجي").click();
  const emoji = button("إضافة 😃");
  const top = () => emoji.element().getBoundingClientRect().top;
  await expect.element(emoji).toBeVisible();
  // The panel may still be moving as it opens. Measured before the end of that, the emoji would
  // seem to jump by itself.
  await Promise.all(document.getAnimations().map(({ finished }) => finished));
  const before = top();
  await emoji.click();
  await expect.poll(() => box.value).toBe("😃");
  expect(top()).toBe(before);
});

test("what is pressed beside the text box stays under the finger, though the box gets smaller without the focus", async () => {
  const { host, box } = await write();
  host.style.cssText = "position: fixed; inset: auto 0 0";
  await button("أدوات الكتابة").click();
  await expect.element(button("ردود سريعة")).toBeVisible();
  const tall = host.offsetHeight;
  box.focus();
  // Makes sure that the focus does change the height here; without that, the press below would
  // prove nothing.
  expect(host.offsetHeight).toBeGreaterThan(tall);
  // The press takes the focus from the box, which shrinks while the button is held. A click needs
  // press and release on the same element, so the button mustn't move away in between.
  await button("ردود سريعة").click();
  await expect.element(page.getByRole("dialog")).toBeVisible();
});

test("who sends by key goes on writing; the next key never means what had the focus before", async () => {
  // A button outside the composer, which has the focus before a file is chosen and could wrongly
  // get it back.
  const call = document.body.appendChild(document.createElement("button"));
  onTestFinished(() => call.remove());
  const { box, sent } = await write();
  await userEvent.fill(box, "هلا");
  const submit = page.getByRole("button", { name: "إرسال", exact: true });
  (submit.element() as HTMLElement).focus();
  // Enter presses the focused send button. The letters after it reach the box only if sending has
  // moved the focus there.
  await userEvent.keyboard("{Enter}كيفك");
  expect([box.value, await sent()]).toEqual(["كيفك", ["هلا"]]);

  await userEvent.fill(box, "");
  const sendPhoto = async (caption: string, press: () => Promise<void>) => {
    call.focus();
    await userEvent.upload(page.getByLabelText("التقاط صورة بالكاميرا"), new File(["1"], "plan.txt"));
    await page.getByPlaceholder("تعليق · اختياري").fill(caption);
    await press();
    await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  };
  await sendPhoto("الخطة", () => userEvent.keyboard("{Enter}"));
  expect(document.activeElement).toBe(box);
  await sendPhoto("", () => button("إرسال المرفق").click());
  // After a click neither gets the focus: on a phone, the box would bring up the keyboard, and the
  // button outside would react to the next key.
  expect([call, box]).not.toContain(document.activeElement);
});

test("a file under review waits with its caption while another chat is open, and is gone once it was put away", async () => {
  setSessionIdentity("me");
  const { leave } = await write();
  const choose = () => userEvent.upload(page.getByLabelText("التقاط صورة بالكاميرا"), new File(["1"], "plan.txt"));
  await choose();
  const caption = page.getByPlaceholder("تعليق · اختياري");
  await caption.fill("الخطة");
  leave();
  const other = await write("dm", "me~omar");
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  other.leave();
  // Both screens are gone, so it's the waiting file that still holds the page. Once the file is
  // put away, the same value is false.
  expect(pageHold.get()).toBe(true);

  const again = await write();
  await expect.element(caption).toHaveValue("الخطة");
  // Closing the dialog gives the file up, unlike leaving the chat with the dialog open.
  await button("إغلاق النافذة").click();
  again.leave();
  const last = await write();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
  expect(pageHold.get()).toBe(false);

  await choose();
  await expect.element(caption).toBeVisible();
  last.leave();
  // The file is still waiting when the identity changes, and whoever comes next mustn't get to see
  // it.
  setSessionIdentity("other");
  await write();
  await expect.element(page.getByRole("dialog")).not.toBeInTheDocument();
});

test("a step back closes the writing tools, not the chat", async () => {
  const { host } = await write();
  await button("أدوات الكتابة").click();
  // False tells that the step back was used here, so it isn't to close anything else.
  expect(emit("back")).toBe(false);
  await vi.waitFor(() => expect(host.querySelector(".is-tools-open")).toBeNull());
});

test("in a group, the chosen member takes the place of what was typed of the name", async () => {
  mentionMemberCache.set("me~peer", [{ id: "f1", name: "عمر", username: "omar_h" }]);
  const { box } = await write("group");
  await userEvent.fill(box, "بيمر عليك ، أكيد");
  // The caret stands behind the second blank, right before the comma, so text follows the mention
  // that is typed.
  box.setSelectionRange(10, 10);
  // Capitals find "omar_h" because the query is put in lower case before it's compared.
  await userEvent.keyboard("@OM");
  await page.getByRole("option").click();
  expect(box.value).toBe("بيمر عليك @omar_h ، أكيد");
  expect([document.activeElement, box.selectionStart]).toEqual([box, 18]);
  await expect.element(page.getByRole("listbox")).not.toBeInTheDocument();
});

test("a quick reply goes behind the draft; nothing is sent", async () => {
  // Stored before the composer is shown, under a key that ends in the id of `profile`.
  localStorage.setItem("zorva.quickReplies.me", JSON.stringify(["بحكيك بعد ساعة"]));
  const { box, sent } = await write();
  await userEvent.fill(box, "هلا  ");
  await turnOn("ردود سريعة");
  await button("بحكيك بعد ساعة").click();
  // The two blanks at the end of the draft have become one between draft and reply.
  await vi.waitFor(() => expect(box.value).toBe("هلا بحكيك بعد ساعة"));
  expect(await sent()).toEqual([]);
});
