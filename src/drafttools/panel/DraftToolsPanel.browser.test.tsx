/*
 * Drives the drawer in a browser through the visible names of its buttons and fields, and checks
 * what is then on screen, in focus or in localStorage. open() draws it for one account and hands
 * back change(), which redraws the same drawer with other props, so the chosen tool stays open
 * while the draft or the messages change under it. Redrawing, scrolling and file reading finish at
 * their own time, so most checks wait for the state they expect. The tests about height set the
 * viewport themselves, a low one in place of a phone whose keyboard is up.
 */
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { button, show } from "../../ui/testScreen";
import type { VisibleMessage } from "../kit/contract";
import { draftPrivacyKey } from "../registry/privacy";
import { DraftToolsPanel, type DraftToolsPanelProps } from "./DraftToolsPanel";
import "../../ui/base.css";

/**
 * Has to be for the same account that open() passes, or the tests would look at an entry the
 * drawer doesn't use.
 */
const KEY = draftPrivacyKey("me");
const privacy = button("خصوصية الأدوات");
/**
 * A locator is looked up anew at each use, so it can be made here, before there is a drawer.
 */
const master = page.getByRole("checkbox", { name: "تفعيل أدوات المسودة" });

// A stored choice outlives the test that made it. Without this, a tool switched off in one test
// could be missing where a later test opens it.
beforeEach(() => localStorage.clear());

/**
 * Props given to change() lie over those given to open(), and don't add up: each call starts again
 * from what open() got. After change({ scheduleReview }) a change({ draft }) brings the first
 * scheduleReview back.
 */
function open(props: Partial<DraftToolsPanelProps> = {}) {
  const panel = (more: Partial<DraftToolsPanelProps> = {}) => (
    <DraftToolsPanel accountId="me" isOpen draft="" onClose={noop} onAdd={noop} onReplace={noop} {...props} {...more} />
  );
  const { host, redraw } = show(panel());
  return { host, change: (more: Partial<DraftToolsPanelProps>) => redraw(panel(more)) };
}
/**
 * Stands below open() without harm, since open() runs only inside the tests, when this line has
 * long been reached.
 */
const noop = () => {};

/**
 * A message is current only while both its id and its text are in the list, so an edited message
 * counts as gone just like a deleted one. With no arguments it is a chat with nothing to read.
 */
const review = (...messages: VisibleMessage[]) => ({
  readVisible: () => messages,
  isCurrent: ({ id, text }: VisibleMessage) => messages.some((one) => one.id === id && one.text === text),
  jump: noop,
});

test("tools that one switches off are gone, here and in other tabs, until they are wanted again", async () => {
  open();
  await privacy.click();
  await page.getByRole("searchbox").fill("تقسيم");
  await page.getByRole("checkbox", { name: "تفعيل تقسيم مصروف" }).click();
  // Compared as text, so the order of the two keys counts too. The list names the tools that are
  // off, not those that are on.
  expect(localStorage.getItem(KEY)).toBe('{"enabled":true,"disabled":["split"]}');
  await expect.element(button("تقسيم مصروف")).not.toBeInTheDocument();
  await button("مراجعة المسودة").click();
  await expect.element(button("راجع النص الحالي")).toBeVisible();

  // A browser sends "storage" only to the other tabs, so the test sends it by hand. localStorage
  // itself keeps the earlier choice, which shows that the drawer goes by the event's newValue.
  const elsewhere = (newValue: string | null) => dispatchEvent(new StorageEvent("storage", { key: KEY, newValue }));
  elsewhere('{"enabled":false,"disabled":[]}');
  await expect.element(page.getByText("الأدوات متوقفة")).toBeVisible();
  await expect.element(button("مراجعة المسودة")).not.toBeInTheDocument();
  // null is what other tabs get when the entry was removed. No choice means that the tools are on,
  // so the one switched off before is back.
  elsewhere(null);
  await expect.element(button("تقسيم مصروف")).toBeVisible();
});

test("a choice that can't be read keeps the tools off; one that can't be kept holds until the chat closes", async () => {
  // Half a JSON object: there is an entry but it can't be parsed. Unlike a missing entry, this
  // must leave the tools off.
  localStorage.setItem(KEY, "{");
  // localStorage inherits setItem, so it has to be replaced on the prototype. Reading still works;
  // only writing fails.
  const full = vi.spyOn(Storage.prototype, "setItem").mockImplementation(() => {
    throw new DOMException("full", "QuotaExceededError");
  });
  open();
  await expect.element(master).not.toBeChecked();
  await master.click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("التغيير لهالجلسة بس");
  await expect.element(button("مراجعة المسودة")).toBeVisible();
  // Writing works again from here, so the next switch is kept and the alert has to go.
  full.mockRestore();
  await page.getByRole("checkbox", { name: "تفعيل تدريب محادثة" }).click();
  await expect.element(page.getByRole("alert")).not.toBeInTheDocument();
});

test("what a chat doesn't have, no tool offers", async () => {
  const { host, change } = open();
  const titles = () => [...host.querySelectorAll(".dt-tools button")].map(({ textContent }) => textContent);
  // Waits for the first drawing. Read from an empty page, titles() would be an empty list and the
  // two checks for absence would pass without meaning.
  await expect.element(button("مراجعة المسودة")).toBeVisible();
  expect(titles()).not.toContain("تعارض المواعيد");
  expect(titles()).not.toContain("تقرير للمختص");
  change({ scheduleReview: review(), handoffRecipient: "سعاد" });
  expect(titles()).toEqual(expect.arrayContaining(["تعارض المواعيد", "تقرير للمختص"]));
});

test("a quoted message goes from the tool with the message, and an edit takes the result away", async () => {
  const message = { id: "1", text: "اجتماع التصميم: 2027-03-08 17:30" };
  // 50 minutes before the time in the message, and the tool is expected to report that. As the two
  // texts differ, finding message.text on screen can't be the draft.
  const draft = "اجتماع التصميم: 2027-03-08 16:40";
  const { change } = open({ draft, scheduleReview: review(message) });
  await button("تعارض المواعيد").click();
  await button("راجع تعارض الموعد").click();
  await expect.element(page.getByText(message.text)).toBeVisible();
  // The message is no longer current, so its quote goes at once, without a second press of the
  // button.
  change({ scheduleReview: review() });
  await expect.element(page.getByText(message.text)).not.toBeInTheDocument();
  await expect.element(page.getByText(/^ما في تعارض ظاهر/)).toBeVisible();
  // One space at the end is already another draft, and the result belonged to the old one.
  change({ draft: `${draft} ` });
  await expect.element(page.getByText(/^ما في تعارض ظاهر/)).not.toBeInTheDocument();

  change({ draft: "اجتماع التصميم بكرا المسا" });
  await button("راجع تعارض الموعد").click();
  await expect.element(page.getByText(/^ما قدرت أقرا الموعد/)).toBeVisible();
});

test("a full draft says why nothing goes into it", async () => {
  // 11 + 3,985 = 3,996 characters, which leaves too little room for the question that the button
  // would add.
  open({ draft: `نلتقي بكرا ${"س".repeat(3_985)}` });
  await button("راجع النص الحالي").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("حد الرسالة");
  await expect.element(page.getByRole("button", { name: "الساعة كم؟" })).toBeDisabled();
});

test("a button that rests because of the draft says so", async () => {
  const { change } = open();
  await expect.element(page.getByText(/^المسودة فاضية/)).toBeVisible();
  change({ draft: "س".repeat(1_401) });
  await button("كتابة ودراسة").click();
  await expect.element(page.getByText(/^المسودة أطول من هالحقل/)).toBeVisible();
  await expect.element(button("استخدم نص المسودة الحالية")).toBeDisabled();
});

test("a wrong file leaves the text that was pasted; of two files the later one counts", async () => {
  open();
  await button("تفاصيل مستند").click();
  const text = page.getByRole("textbox", { name: "نص المستند" });
  await text.fill("ملصوق");
  const pick = (...files: File[]) => userEvent.upload(page.getByLabelText("ملف نصي"), files);
  // A single byte with the right name and type, so it is the content that is refused and not the
  // size, though the alert speaks of kilobytes.
  await pick(new File(["\f"], "a.txt", { type: "text/plain" }));
  await expect.element(page.getByRole("alert")).toHaveTextContent("١٦ كيلوبايت");
  await expect.element(text).toHaveValue("ملصوق");

  const slow = new File(["بطيء"], "slow.txt", { type: "text/plain" });
  let finish = noop;
  // Reading this file stays open until finish() is called, so the second file can be picked and
  // read in between.
  slow.arrayBuffer = () => new Promise((resume) => (finish = () => resume(new ArrayBuffer(1))));
  const picker = page.getByLabelText("ملف نصي").element() as HTMLInputElement;
  // Puts this very File object, with its replaced arrayBuffer, into the input. The own property
  // hides the browser's files only until it is deleted again.
  Object.defineProperty(picker, "files", { value: [slow], configurable: true });
  // It has to bubble, because React listens at the root and not on the input.
  picker.dispatchEvent(new Event("change", { bubbles: true }));
  Reflect.deleteProperty(picker, "files");
  // One file for three rules: the byte order mark goes, \r\n becomes \n and the tab stays. The
  // ending in capitals is accepted as well.
  await pick(new File(["\ufeffسطر\r\n\tآخر"], "b.TXT", { type: "text/plain" }));
  await expect.element(text).toHaveValue("سطر\n\tآخر");
  finish();
  await expect.element(text).toHaveValue("سطر\n\tآخر");
});

test("above the keyboard the drawer begins at its sections, or at the field one types in", async () => {
  const { host } = open();
  await expect.element(button("مراجعة المسودة")).toBeVisible();
  const drawer = host.querySelector(".dt") as HTMLElement;
  // Distance from the drawer's upper edge to that of the part; negative once the part is scrolled
  // out above.
  const below = (part: string) =>
    (drawer.querySelector(part)?.getBoundingClientRect().top ?? 0) - drawer.getBoundingClientRect().top;
  // Registered before the first resize, so the tall size comes back even when a check fails
  // halfway.
  onTestFinished(() => page.viewport(360, 740));
  expect(below(".dt-vow")).toBeLessThan(2);
  await page.viewport(360, 420);
  await vi.waitFor(() => expect(Math.abs(below(".dt-sections"))).toBeLessThan(2));
  expect(drawer.offsetHeight).toBeLessThan(145);

  await page.viewport(360, 740);
  await button("تقسيم مصروف").click();
  // Puts the focus into the field first: now the row with the field has to come to the top, not
  // the sections.
  await page.getByLabelText("المبلغ").click();
  await page.viewport(360, 420);
  await vi.waitFor(() => expect(Math.abs(below(".dt-pair"))).toBeLessThan(2));

  await page.viewport(360, 740);
  await page.getByLabelText("المبلغ").fill("100");
  await page.getByLabelText("عدد الأشخاص").fill("3");
  await button("احسب الحصص").click();
  const isInSight = () => below(".dt-read") >= 0 && below(".dt-read") < drawer.clientHeight - 20;
  await vi.waitFor(() => expect(isInSight()).toBe(true));
  drawer.scrollTop = drawer.scrollHeight;
  await page.viewport(360, 420);
  // Waits until the drawer is low. Checked earlier, the result could still be in sight in the tall
  // one.
  await vi.waitFor(() => expect(drawer.offsetHeight).toBeLessThan(145));
  expect(isInSight()).toBe(true);
});

test("who opens the drawer by a key goes on in it, and then in the text beside it", async () => {
  const drawer = (isOpen: boolean) => (
    <div>
      <DraftToolsPanel accountId="me" isOpen={isOpen} byKey draft="" onClose={noop} onAdd={noop} onReplace={noop} />
      <textarea aria-label="رسالتك" />
    </div>
  );
  const { redraw } = show(drawer(true));
  await userEvent.keyboard("{Tab}");
  await expect.element(privacy).toHaveFocus();
  // Closing removes the focused button from the page. The focus has to land in the text field
  // beside the drawer without another key.
  redraw(drawer(false));
  await expect.element(page.getByLabelText("رسالتك")).toHaveFocus();
});
