/*
 * Draws single chat rows in a real browser and checks what a person reads, what can be pressed and
 * what stands where. draw builds a message from defaults, an incoming one from omar in a private
 * chat, and renders it with mocked actions; said turns the result into a list of texts and icon
 * names to compare. Text direction, focus and hit areas depend on real layout and input, so these
 * checks can't do without a browser.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import "../../ui/base.css";
import { listen } from "../../core/events";
import type { Message, MessagePayload } from "../../core/records";
import { isTranslationExcluded, TRANSLATION_SKIP_SELECTOR } from "../../ui/noI18n";
import { show } from "../../ui/testScreen";
import type { PendingMessage } from "../send/pending";
import { MessageBubble } from "./MessageBubble";
import type { MessageBubbleProps } from "./props";

// The rest of the module stays real; only these two are replaced, so that neither reaches a
// server. api answers every call with an empty object.
vi.mock("../../core/app", async (original) => ({
  ...(await original<object>()),
  api: async () => ({}),
  privateFile: vi.fn(),
}));

const actions = {
  tap: vi.fn(),
  hold: vi.fn(),
  cancelHold: vi.fn(),
  move: vi.fn(),
  pick: vi.fn(),
  react: vi.fn(),
  retry: vi.fn(),
  pause: vi.fn(),
  resume: vi.fn(),
  cancel: vi.fn(),
};

// The actions are shared by all tests here. Without this, toHaveBeenCalledOnce would also count
// the presses of earlier ones.
beforeEach(() => void vi.clearAllMocks());

/**
 * row and props are spread last and so win over the defaults. The message handed back is the very
 * object that was drawn: tests compare the actions' arguments with it, and can draw a changed copy
 * through bubble and redraw.
 */
function draw(row: Partial<Message & PendingMessage>, props: Partial<MessageBubbleProps> = {}) {
  const message = { id: "1", sender: "omar", name: "عمر", created_at: 1, ...row };
  const same = { scope: "dm" as const, scopeId: "me~omar", meId: "me", meName: "سارة", mePhoto: "", peerName: "عمر" };
  const marks = {
    zone: 0,
    showDay: false,
    endsRun: true,
    isTurn: false,
    picked: false,
    selecting: false,
    starred: false,
    read: false,
    delivered: false,
  };
  const view = { ...same, ...marks, translation: undefined, busy: false, actions, ...props };
  const bubble = (shown: Message) => <MessageBubble {...view} message={shown} />;
  return { message, bubble, ...show(bubble(message)) };
}

/** What a person reads from top to bottom, but for the time; marks by their names. */
function said(host: HTMLElement): string[] {
  const parts: string[] = [];
  // Visits texts and elements in document order, so the list follows the markup and not where
  // things stand on the screen.
  const walker = document.createTreeWalker(host, NodeFilter.SHOW_TEXT | NodeFilter.SHOW_ELEMENT);
  while (walker.nextNode()) {
    const node = walker.currentNode;
    if (node instanceof Text && !node.parentElement?.closest("time")) parts.push(node.data);
    // An icon is told by its label; the angle brackets keep it apart from written words.
    if (node instanceof Element && node.matches("footer [role=img]")) parts.push(`<${node.ariaLabel}>`);
  }
  return parts;
}

/**
 * The two 👍 have another emoji between them, so a row shows grouping as well as order: 👍 with 2,
 * then ❤️.
 */
const reactions = [
  { e: "👍", u: "a" },
  { e: "❤️", u: "me" },
  { e: "👍", u: "c" },
];
const answer = { reply_to: "0", reply_name: "سعاد", reply_text: "وين؟" };
const contact: MessagePayload = { type: "contact", name: "سعاد", phone: "123" };
const CONTACT_ACTS = ["اتصال بالهاتف", "حفظ جهة الاتصال"];
const staffIdentity = { displayName: "عمر", staffCode: "SA-2041", roles: [{ id: "support" }], verified: true };
const call: MessagePayload = { type: "call", mode: "audio", outcome: "missed" };
const SENT = "<أُرسلت إلى الخادم>";

// Each row holds what is claimed, the message's fields, the view's props, and all that is then
// read. The list has to match in full, so it also proves what is left out, such as the quote,
// translation and reactions of a deleted message.
test.each<[string, Partial<Message & PendingMessage>, Partial<MessageBubbleProps>, string[]]>([
  [
    "a deleted message keeps where it came from and how far it got",
    { sender: "me", text: "سر", deleted_at: 2, edited_at: 2, forwarded: 1, reactions, ...answer },
    { read: true, starred: true, translation: "secret" },
    ["أنت", "معاد توجيهها", "حُذفت هذه الرسالة", "<مميّزة بنجمة>", "<تمت القراءة>"],
  ],
  ["a deleted call is a deleted message", { payload: call, deleted_at: 2 }, {}, ["عمر", "حُذفت هذه الرسالة"]],
  [
    "a card stands without the text",
    { payload: contact, text: "رقم سعاد" },
    {},
    ["عمر", "سعاد", "123", ...CONTACT_ACTS],
  ],
  ["a sticker's code is never read", { text: " [[sticker:love]] " }, {}, ["عمر"]],
  ["other codes are", { text: "[[sticker:LOVE]]" }, {}, ["عمر", "[[sticker:LOVE]]"]],
  ["in a group, mentions stand apart", { text: "هلا @sara!" }, { scope: "group" }, ["عمر", "هلا ", "@sara", "!"]],
  [
    "reactions are counted by emoji, the first one first",
    { text: "هلا", reactions },
    {},
    ["عمر", "هلا", "👍", "2", "❤️"],
  ],
  ["an answer quotes", { text: "هون", ...answer }, {}, ["عمر", "سعاد", "وين؟", "هون"]],
  [
    "a sticker is quoted in a word",
    { text: "هون", ...answer, reply_text: "[[sticker:love]]" },
    {},
    ["عمر", "سعاد", "ملصق", "هون"],
  ],
  [
    "an answer to what is gone says so",
    { text: "هون", reply_to: "0", reply_text: "وين؟", reply_deleted: 1 },
    {},
    ["عمر", "رسالة", "حُذفت الرسالة الأصلية", "هون"],
  ],
  [
    "an edited text is marked and translated",
    { text: "hi", edited_at: 2 },
    { translation: "هلا" },
    ["عمر", "hi", "هلا", "تم التعديل"],
  ],
  ["staff show what they are", { text: "هلا", sender_role: "support" }, {}, ["عمر", "دعم فني", "هلا"]],
  [
    "a staff identity says it better",
    { text: "هلا", sender_role: "support", staffIdentity },
    {},
    ["عمر", "SA-2041", "هلا"],
  ],
  [
    "and is no button while messages are being selected",
    { text: "هلا", sender_role: "support", staffIdentity },
    { selecting: true },
    ["عمر", "هلا"],
  ],
  ["members don't", { text: "هلا", sender_role: "member" }, {}, ["عمر", "هلا"]],
  ["an own message is sent", { sender: "me", text: "هلا" }, {}, ["أنت", "هلا", SENT]],
  ["then delivered", { sender: "me", text: "هلا" }, { delivered: true }, ["أنت", "هلا", "<وصلت للطرف الآخر>"]],
  [
    "before that it is on its way",
    { sender: "me", text: "هلا", phase: "sending" },
    {},
    ["أنت", "هلا", "<جارٍ الإرسال>"],
  ],
  [
    "or stuck",
    { sender: "me", text: "هلا", phase: "failed", error: "لا شبكة" },
    {},
    ["أنت", "هلا", "<تعذر تأكيد الإرسال>", "لا شبكة", "إعادة المحاولة", "إلغاء الإرسال"],
  ],
])("%s", (_, row, props, texts) => {
  expect(said(draw(row, props).host)).toEqual(texts);
});

// In a right-to-left line, groups of digits with spaces between them would be set from right to
// left, too. A phone number has to keep its order, "+963" left of "456", while a time or an amount
// beside it must stay out of it: in "الساعة 5 0944 123 456" the number stands left of the 5. The
// last row begins with a link and still has to run from right to left.
test.each([
  ["dm", "هلا @omar كيفك", "@", "omar"],
  ["group", "هلا @omar كيفك", "@", "omar"],
  ["dm", "رقمي +963 944 123 456 (بيت)", "+963", "456"],
  ["dm", "رقمي ٠٩٤٤ ١٢٣ ٤٥٦", "٠٩٤٤", "٤٥٦"],
  ["dm", "بيتي (011) 222 3333 ومكتبي", "(011", "3333"],
  ["dm", "اتصل ع0944 123 456", "0944", "456"],
  ["dm", "بيتي 963 11 222 3333", "963", "3333"],
  ["dm", "رقمي 70-123456", "70", "456"],
  ["dm", "حسابي SY12 3456 7890 1234", "SY12", "1234"],
  ["dm", "السعر 25 000 ليرة", "25", "000"],
  ["dm", "اطلب *100# هلق", "*", "#"],
  ["dm", "الساعة 5 0944 123 456", "0944", "5 "],
  ["dm", "بكرا 10:00 0944 123 456", "0944", "10:00"],
  ["dm", "حوّل ع 0944123456 25,000 ليرة", "25", "000"],
  ["dm", "حوّل ع 0944123456 75000 ليرة", "75000", "0944"],
  ["dm", "حوّل ع 0944 123 456 (1250.75 دولار)", "1250", "75"],
  ["dm", "اتصل 0944 123 456 10:30", "0944", "456"],
  ["dm", "سارة 0944 123 456 17/8", "17", "8"],
  ["dm", "مكتبي 0212 123 45 67/68", "67", "68"],
  ["dm", "رقمي 00963944 123 456", "00963", "456"],
  ["dm", "رقمي +963944123 456", "+963", "456"],
  ["dm", "رقمي ٠٠٩٦٣٩٤٤١٢٣ ٤٥٦", "٠٠٩٦٣", "٤٥٦"],
  ["dm", "https://souk.example/1 شوف هذا.", "شوف", "https"],
] as const)("in a %s, '%s' shows %s to the left of %s", (scope, text, first, last) => {
  const { host } = draw({ text }, { scope });
  // Gives the left edge of the part's first character. The part has to lie within one text node:
  // where none has it, start is -1 and setStart throws.
  const leftOf = (part: string) => {
    const walker = document.createTreeWalker(host, NodeFilter.SHOW_TEXT);
    // After the break, currentNode stays at the first text that has the part.
    while (walker.nextNode()) if (walker.currentNode.textContent?.includes(part)) break;
    const start = walker.currentNode.textContent?.indexOf(part) ?? 0;
    const range = new Range();
    range.setStart(walker.currentNode, start);
    range.setEnd(walker.currentNode, start + 1);
    return range.getBoundingClientRect().left;
  };
  expect(leftOf(first)).toBeLessThan(leftOf(last));
});

test("a message that can't be drawn says so in its own row, can be chosen, and goes when it is deleted", async () => {
  // The error is provoked, so its report would only fill the log.
  vi.spyOn(console, "error").mockImplementation(() => {});
  // An object where Quote expects a string makes the drawing throw.
  const noText = { a: 1 } as unknown as string;
  const { host, message, redraw, bubble } = draw({ text: "هلا", reply_to: "0", reply_text: noText });
  // Neither name nor footer is left: the replacement takes the place of all that the frame would
  // hold.
  expect(said(host)).toEqual(["لا تعرض نسختك هذا النوع من الرسائل. حدّث التطبيق لتراه."]);
  await userEvent.click(host.querySelector("article") as HTMLElement, { button: "right" });
  expect(actions.pick).toHaveBeenLastCalledWith(message, false);
  // A deleted message draws no quote, so the bad value no longer gets in the way.
  redraw(bubble({ ...message, deleted_at: 2 }));
  await expect.element(page.getByText("حُذفت هذه الرسالة")).toBeVisible();
});

// The first two are the app's own phrases and may be translated. The third only begins like one;
// it is somebody's own words and has to be kept out of translation.
test.each([
  ["رسالة صوتية", false],
  ["مكالمة فائتة صوتية", false],
  ["صورة سعاد", true],
])("an answer to «%s» quotes it as it was written: %s", (reply_text, isKept) => {
  draw({ text: "هون", ...answer, reply_text });
  const words = page.getByText(reply_text, { exact: true }).element();
  expect(isTranslationExcluded(words, TRANSLATION_SKIP_SELECTOR)).toBe(isKept);
});

test("a call rings back the other person of the chat, whoever rang first", async () => {
  const rung = vi.fn();
  // listen gives back the function that ends the listening; it runs when the test is over.
  onTestFinished(listen("voice-call", rung));
  // The row's sender is oneself, so whom to ring has to come from the chat, "me~omar".
  draw({ sender: "me", payload: call });
  await page.getByRole("button", { name: "إعادة الاتصال عمر" }).click();
  expect(rung.mock.lastCall?.[0]).toMatchObject({ id: "omar", name: "عمر" });
});

test("Tab stops once at a message, where the context-menu key chooses it", async () => {
  const { message } = draw({ text: "هلا" });
  await userEvent.tab();
  const options = page.getByRole("button", { name: "خيارات الرسالة" }).element();
  expect(document.activeElement).toBe(options);
  // The event is sent to the button, and the article hears it only because it bubbles.
  options.dispatchEvent(new MouseEvent("contextmenu", { bubbles: true }));
  expect(actions.pick).toHaveBeenLastCalledWith(message, false);
  await userEvent.tab();
  // One more Tab has to leave the message: the article has tabIndex -1 and is no stop itself.
  expect(document.activeElement?.closest("article")).toBeNull();
});

// Checks the area that takes a press, not the drawn one: points 21 pixels from the middle on all
// four sides have to hit the button, so it reaches at least 42 pixels across.
test("a reaction is as wide and high to a finger as all else", () => {
  draw({ text: "هلا بالحبايب كلهم", reactions: reactions.slice(0, 1) });
  const button = document.querySelector(".v2-reacts button") as HTMLElement;
  const { left, top, width, height } = button.getBoundingClientRect();
  // Asks what lies on top at that point, so a neighbour that covers the button would fail the
  // test, too.
  const isHit = (x: number, y: number) =>
    button.contains(document.elementFromPoint(left + width / 2 + x, top + height / 2 + y));
  expect([isHit(-21, 0), isHit(21, 0), isHit(0, -21), isHit(0, 21)]).toEqual([true, true, true, true]);
});

test("while messages are being selected, a press on a button in one means the message", async () => {
  const { message } = draw({ text: "هلا", reactions }, { selecting: true });
  // With force, the click doesn't wait for the button to be what receives the press, which here it
  // must not be.
  await page.getByRole("button", { name: "❤️" }).click({ force: true });
  expect(actions.react).not.toHaveBeenCalled();
  expect(actions.tap).toHaveBeenCalledExactlyOnceWith(expect.anything(), message, true);

  // Heard as a tap, too, this one would take the message out of the selection again.
  await page.getByRole("button", { name: "خيارات الرسالة" }).click();
  expect(actions.pick).toHaveBeenCalledExactlyOnceWith(message, true);
  // Still the one call from the press on the reaction above.
  expect(actions.tap).toHaveBeenCalledOnce();
});

const [CANCEL, RETRY] = ["إلغاء الإرسال", "إعادة المحاولة"];

// The buttons are listed in the order in which they stand. A failed file has two for trying again:
// its own, followed by its cancel button, and the one in the error line below, which adds no
// second cancel where there is a file.
test.each<[string, Partial<PendingMessage>, buttons: string[], busy?: boolean]>([
  ["waiting", { phase: "sending", stage: "waiting" }, [CANCEL]],
  ["uploading", { phase: "sending", stage: "uploading" }, ["إيقاف الرفع مؤقتاً", CANCEL]],
  ["paused", { phase: "paused", stage: "uploading", resumes: true }, ["متابعة الرفع", CANCEL]],
  ["failed", { phase: "failed" }, [RETRY, CANCEL, RETRY]],
  ["failed while an edit is being saved", { phase: "failed" }, [], true],
  ["posted", { phase: "sent" }, []],
])("what can be done about a file that is %s", (_, row, buttons, busy = false) => {
  const { host } = draw({ sender: "me", file: new File(["1"], "plan.pdf"), ...row }, { busy });
  // Disabled buttons don't count as offered. The options button is missing from the lists because
  // each of these rows has a phase.
  const offered = [...host.querySelectorAll("button:enabled")].map((button) => button.ariaLabel ?? button.textContent);
  expect(offered).toEqual(buttons);
});
