/*
 * Runs the dialogs in a real browser against a replaced `api`, so that everything from the click
 * to the request body is the app's own code. Each test sets `server.answer` to decide what the
 * server says or throws, then checks `server.posts` and the shared mocks in `ends`. Several tests
 * change the answer halfway, to follow a failure with a second try in the same open dialog.
 */
import type { ReactNode } from "react";
import { flushSync } from "react-dom";
import { createRoot, type Root } from "react-dom/client";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { page } from "vitest/browser";
import { listen } from "../../core/events";
import type { Message } from "../../core/records";
import { button } from "../../ui/testScreen";
import { BlockPersonDialog, BlockSenderDialog } from "./BlockDialogs";
import { ClearChatDialog } from "./ClearChatDialog";
import { ReportPersonFlow } from "./ReportPersonFlow";

/**
 * vi.mock is moved above the imports, so its factory can use only what vi.hoisted has made ready
 * by then.
 */
const server = vi.hoisted(() => ({
  answer: (_path: string, _body?: unknown): unknown => undefined,
  posts: [] as unknown[],
}));
vi.mock("../../core/app", () => ({
  async api(path: string, body?: unknown) {
    // Only calls with a body are recorded, so loading messages leaves no trace in `posts`. The
    // entry is made before the answer, hence failed requests are listed too.
    if (body) server.posts.push({ path, ...body });
    return server.answer(path, body);
  },
}));

let root: Root;
/**
 * flushSync puts the dialog on the page before the next line runs.
 */
const show = (dialog: ReactNode) => flushSync(() => root.render(dialog));
const ends = { onClose: vi.fn(), onBlocked: vi.fn() };

beforeEach(() => {
  server.posts = [];
  for (const end of Object.values(ends)) end.mockReset();
  root = createRoot(document.body.appendChild(document.createElement("div")));
});
afterEach(() => root.unmount());

const said = (id: string, part: Partial<Message> = {}): Message => ({
  id,
  sender: "omar",
  created_at: 1,
  text: id,
  ...part,
});

// In the first case three entries follow "new" and must all be passed over: a deleted one, a call
// and one by somebody else. They share one `created_at`, so only their place in the list sets them
// apart.
it.each<[string, Message[] | Error, object]>([
  [
    "the newest message that can be judged",
    [
      said("old"),
      said("new"),
      said("gone", { deleted_at: 5 }),
      said("call", { payload: { type: "call" } as never }),
      said("own", { sender: "me" }),
    ],
    { messageId: "new" },
  ],
  ["the person, when there is none", [said("own", { sender: "me" })], { targetUser: "omar" }],
  ["the person, when the chat can't be read", new Error("لا شبكة"), { targetUser: "omar" }],
])("reports %s", async (_, messages, about) => {
  server.answer = (path) => {
    // Other requests, such as the report itself, succeed with an empty answer.
    if (path !== "/messages?scope=dm&id=me~omar") return {};
    if (messages instanceof Error) throw messages;
    return { messages };
  };
  show(<ReportPersonFlow scopeId="me~omar" person={{ id: "omar", name: "عمر" }} {...ends} />);
  await button("إرسال البلاغ").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("اختر سبب البلاغ.");
  await page.getByRole("radio", { name: "احتيال" }).click();
  await page.getByPlaceholder("تفاصيل إضافية (اختياري)").fill(" طلب مالاً ");
  await button("إرسال البلاغ").click();
  await expect.element(page.getByRole("heading", { name: "تم إرسال البلاغ" })).toBeVisible();
  // The whole list is compared: exactly one post proves that the first click, without a reason,
  // sent nothing. The spaces around the note are gone.
  expect(server.posts).toEqual([{ path: "/reports", action: "create", ...about, reason: "scam", note: "طلب مالاً" }]);
});

it("says so when the report went out but the block did not", async () => {
  server.answer = (path) => {
    // Only the block fails; the report before it gets an ordinary answer.
    if (path === "/social") throw new Error("تعذر الحظر الآن.");
    return { messages: [] };
  };
  show(<ReportPersonFlow scopeId="me~omar" person={{ id: "omar", name: "عمر" }} {...ends} />);
  await page.getByRole("radio", { name: "احتيال" }).click();
  await page.getByRole("checkbox", { name: "حظر عمر أيضاً" }).click();
  await button("إبلاغ وحظر").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("تعذر الحظر الآن.");
  expect(ends.onBlocked).not.toHaveBeenCalled();

  server.answer = () => ({});
  await button("إبلاغ وحظر").click();
  await expect.poll(() => ends.onClose.mock.calls.length).toBe(1);
  // One call in all, with the name shown: the failed try added none.
  expect(ends.onBlocked.mock.calls).toEqual([["عمر"]]);
});

// `onDone` is given the `onBlocked` mock, so one set of checks serves both dialogs. It gets no
// name from the second, which is why only calls are counted.
it.each([
  ["a message", <BlockSenderDialog key="" message={said("rude")} {...ends} />],
  ["a chat", <BlockPersonDialog key="" person={{ id: "omar", name: "عمر" }} {...ends} onDone={ends.onBlocked} />],
])("tells a block from %s as done once it is", async (_, dialog) => {
  server.answer = () => {
    throw new Error("لا شبكة.");
  };
  show(dialog);
  await expect.element(page.getByText("الحظر ينهي الصداقة")).toBeVisible();
  await button("حظر").click();
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا شبكة.");
  expect([ends.onBlocked.mock.calls.length, ends.onClose.mock.calls.length]).toEqual([0, 0]);

  server.answer = () => ({});
  await button("حظر").click();
  await expect.poll(() => ends.onBlocked.mock.calls.length).toBe(1);
  // The last entry is taken because the failed first try was recorded as well.
  expect(server.posts.at(-1)).toEqual({ path: "/social", action: "block", target: "omar" });
});

it("tells the app of a cleared chat even when the dialog was closed meanwhile", async () => {
  const cleared: string[] = [];
  const stop = listen("chat-cleared", (key) => cleared.push(key));
  let answer = () => {};
  // Keeps the request open and hands its resolve to the test, which so decides when the server
  // answers.
  server.answer = () => new Promise<void>((resolve) => (answer = resolve));
  const onDone = vi.fn();
  show(<ClearChatDialog scope="group" scopeId="g1" name="الحارة" onClose={ends.onClose} onDone={onDone} />);
  await expect.element(page.getByRole("heading", { name: "الحارة" })).toBeVisible();
  await button("مسح المحتوى").click();
  // Unmounts the dialog while its request is still under way; the answer comes only after that.
  show(null);
  answer();
  await expect.poll(() => cleared).toEqual(["group:g1"]);
  // By now the event has arrived, yet the caller of the closed dialog must hear nothing.
  expect(onDone).not.toHaveBeenCalled();
  stop();
});
