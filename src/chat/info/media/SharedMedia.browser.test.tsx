/*
 * Runs the shared media screen in a real browser against a fake server that hands out messages by
 * the page and one blob for every file. `server` counts the pages and collects the paths of the
 * files asked for, which shows how much the screen loads by itself. Each test sets its own
 * messages before it opens the screen; the counters and the blob are reset in between.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import { emit } from "../../../core/events";
import type { Message } from "../../../core/records";
import { show } from "../../../ui/testScreen";
import { SharedMedia } from "./SharedMedia";

const PAGE = 100;
/**
 * `vi.mock` is moved above the other code of the module, so what its factory uses has to be
 * hoisted too. `file` may be a promise, which lets a test hold a download back.
 */
const server = vi.hoisted(() => ({
  messages: [] as Message[],
  pages: 0,
  files: new Set<string>(),
  file: new Blob() as Blob | Promise<Blob>,
}));
// Replaces these two functions and keeps whatever else the module exports.
vi.mock("../../../core/app", async (original) => ({
  ...(await original<object>()),
  async api(path: string) {
    const before = new URL(path, "http://app.test").searchParams.get("beforeId");
    // Pages run backwards from the newest. Of 10,000 messages the first page is 9,900 to 9,999;
    // asking before m9900 gives the hundred ahead of it. At `end` 100 the slice starts at 0 and
    // `hasMore` is false.
    const end = before ? server.messages.findIndex(({ id }) => id === before) : server.messages.length;
    server.pages++;
    return { messages: server.messages.slice(Math.max(0, end - PAGE), end), hasMore: end > PAGE };
  },
  async privateFile(path: string) {
    server.files.add(path);
    return server.file;
  },
}));

const onClose = vi.fn();
const openBrowser = () =>
  show(<SharedMedia scope="dm" scopeId="a~b" person={{ id: "b", name: "سارة" }} currentUserId="a" onClose={onClose} />);
/** `count` messages, a day apart, each with a file of this name. */
const chatOf = (count: number, file_name: string, file_mime = "") =>
  Array.from({ length: count }, (_, index): Message => {
    // The message and its file share an id that differs for each message, so `server.files` can
    // count different files.
    const id = `m${index}`;
    return { id, created_at: index * 86_400_000, file_id: id, file_name, file_mime, file_size: 1_000 };
  });
/**
 * A locator searches when it is used, so it can be made before anything is on the screen.
 */
const older = page.getByRole("button", { name: "تحميل الأقدم" });

beforeEach(async () => {
  Object.assign(server, { pages: 0, files: new Set() });
  onClose.mockClear();
  const canvas = new OffscreenCanvas(400, 300);
  // Some browsers refuse to turn a canvas into a blob while it has no context, so one is asked for
  // although nothing is drawn.
  canvas.getContext("2d");
  server.file = await canvas.convertToBlob({ type: "image/jpeg" });
});

test("of ten thousand photos it loads one page, and the pictures near the screen", async () => {
  server.messages = chatOf(10_000, "photo.jpg");
  openBrowser();
  await expect.poll(() => document.querySelectorAll(".zv-tile img").length).toBeGreaterThan(5);
  // Waits until no tile is loading any more; counting the files earlier could miss requests.
  await expect.poll(() => document.querySelector(".zv-tile .id-loader")).toBeNull();
  expect(server.pages).toBe(1);
  expect(server.files.size).toBeLessThan(40);
  await older.click();
  await expect.poll(() => server.pages).toBe(2);
});

test("it looks for pictures behind many voices by itself, but not for ever", async () => {
  server.messages = chatOf(1_000, "voice-1.ogg");
  openBrowser();
  // Eight pages are 800 of the 1,000 voices. As older ones remain, the screen must offer the
  // button and not claim that there is nothing.
  await expect.poll(() => server.pages).toBe(8);
  await expect.element(older).toBeVisible();
  expect(page.getByText("لا يوجد شيء هنا بعد.").elements()).toEqual([]);
  // The event names the chat by scope and id, matching the two props given in `openBrowser`.
  emit("chat-cleared", "dm:a~b");
  await expect.element(page.getByText("لا يوجد شيء هنا بعد.")).toBeVisible();
});

test("files pressed one after the other are all saved, and each once", async () => {
  // The second message is taken from a chat of two so that its id is m1; a lone one would be m0,
  // like the first.
  server.messages = [...chatOf(1, "a.zip"), { ...chatOf(2, "b.zip")[1] }] as Message[];
  let arrive = (_: Blob) => {};
  // No file arrives until all three presses are made, so the second press on a.zip falls into the
  // running download.
  server.file = new Promise((resolve) => (arrive = resolve));
  const saved: string[] = [];
  // Notes the name under which a file would be saved and keeps the browser from downloading it.
  vi.spyOn(HTMLAnchorElement.prototype, "click").mockImplementation(function (this: HTMLAnchorElement) {
    saved.push(this.download);
  });
  openBrowser();
  for (const name of ["a.zip", "a.zip", "b.zip"]) await page.getByRole("button", { name: `فتح ${name}` }).click();
  arrive(new Blob(["zip"]));
  await expect.poll(() => saved).toEqual(["a.zip", "b.zip"]);
});

test("a PDF opens as one, whatever its sender says that it is; the step back closes a file's menu first", async () => {
  server.messages = chatOf(1, "page.pdf");
  // The stored type contradicts the name: the blob that is opened must be typed as a PDF all the
  // same.
  server.file = new Blob(["<script>"], { type: "text/plain" });
  const made = vi.spyOn(URL, "createObjectURL");
  // Keeps a tab from really opening during the test.
  const opened = vi.spyOn(window, "open").mockReturnValue(null);
  openBrowser();
  await page.getByRole("tab", { name: "ملفات" }).click();
  await page.getByText("page.pdf").click();
  await expect.poll(() => opened.mock.calls.length).toBe(1);
  expect(made.mock.lastCall?.[0]).toHaveProperty("type", "application/pdf");

  await page.getByRole("button", { name: "خيارات الملف" }).click();
  await expect.element(page.getByRole("button", { name: "مشاركة" })).toBeVisible();
  // The first step back is used up by the open menu, and the second one closes the screen.
  emit("back");
  await expect.element(page.getByRole("button", { name: "مشاركة" })).not.toBeInTheDocument();
  expect(onClose).not.toHaveBeenCalled();
  emit("back");
  expect(onClose).toHaveBeenCalledOnce();
});
