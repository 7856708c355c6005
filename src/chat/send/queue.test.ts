import { expect, test, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import type { ChatKey, PendingMessage } from "./pending";
import { createSendQueue, type PostBody, type SendQueueOptions } from "./queue";

const sara: ChatKey = { scope: "dm", scopeId: "me~sara" };
const group: ChatKey = { scope: "group", scopeId: "all" };

const refused = (status: number) => Object.assign(new Error(`refused with ${status}`), { status });
const cutOff = () => new TypeError("no network");
const aborted = () => Object.assign(new Error("aborted"), { reason: "aborted" });

let count = 0;
function message(text: string, more: Partial<PendingMessage> = {}): PendingMessage {
  const clientId = text;
  const who = { sender: "me", name: "Me", created_at: ++count };
  return { id: `pending-${clientId}`, clientId, text, phase: "sending", ...who, ...more };
}
const photo = (name: string) => message(name, { file: new File(["1234567890"], `${name}.jpg`) });

interface Upload {
  name: string;
  progress(sent: number, total: number): void;
  done(): void;
  fail(error: unknown): void;
}

/** A queue whose uploads wait for the test, and whose posts succeed except for the failures laid out for them. */
function start(options: Partial<SendQueueOptions> = {}) {
  const { device, pass } = createTestDevice();
  const uploads: Upload[] = [];
  const posts: PostBody[] = [];
  const failures = new Map<string, unknown[]>();
  const news: string[] = [];
  const forgotten: string[] = [];
  const reports: string[] = [];

  const queue = createSendQueue({
    wait: (ms) => new Promise<void>((resume) => device.clock.after(ms, resume)),
    prepare: async (file) => new File(["12345678"], `small-${file.name}`),
    hash: async () => "digest",
    upload: (_chat, file, _hash, progress, signal) =>
      new Promise((resolve, reject) => {
        signal.addEventListener("abort", () => reject(aborted()));
        uploads.push({ name: file.name, progress, done: () => resolve({ id: `file-${file.name}` }), fail: reject });
      }),
    async post(body) {
      const failure = failures.get(body.text)?.shift();
      if (failure) throw failure;
      posts.push(body);
      return { id: `id-${body.text}` };
    },
    report: ({ text }, _error, tries) => void reports.push(`${text} after ${tries}`),
    ...options,
  });
  const watcher = {
    changed: ({ text, phase, stage, progress }: PendingMessage) =>
      void news.push(`${text}: ${phase === "sending" ? `${stage} ${Math.round((progress ?? 0) * 100)}%` : phase}`),
    sent: ({ id }: PendingMessage) => void news.push(`sent ${id}`),
    dropped: (clientId: string) => void news.push(`dropped ${clientId}`),
  };
  const outbox = { forget: (clientId: string) => void forgotten.push(clientId) };
  const send = (operation: PendingMessage, chat = sara) => queue.send(chat, operation, watcher, outbox);
  const posted = () => posts.map(({ text }) => text);
  return { queue, send, pass, uploads, posts, posted, failures, news, forgotten, reports, watcher, outbox };
}

test("a photo is prepared, uploaded and posted, and each step is told", async () => {
  const { send, pass, uploads, posts, news, forgotten } = start({ resumable: () => true });
  const operation = photo("beach");
  const done = send(operation);
  await pass(0);
  for (const sent of [1, 1.01, 4, 8]) uploads[0]?.progress(sent, 8);
  uploads[0]?.done();
  await done;

  expect(news).toEqual([
    "beach: waiting 0%",
    "beach: preparing 0%",
    "beach: uploading 0%",
    ...["beach: uploading 13%", "beach: uploading 50%", "beach: uploading 100%"],
    "beach: posting 100%",
    "beach: sent",
    "sent id-beach",
  ]);
  expect(uploads.map(({ name }) => name)).toEqual(["small-beach.jpg"]);
  expect(posts).toEqual([{ ...sara, text: "beach", fileId: "file-small-beach.jpg", clientId: "beach" }]);
  expect(operation).toMatchObject({ id: "id-beach", totalBytes: 8, resumes: true });
  expect(forgotten).toEqual(["beach"]);
});

test.each<[string, unknown[], wait: number, end: Partial<PendingMessage>, kept: boolean, report: string[]]>([
  ["passes at last", Array.from({ length: 4 }, () => refused(500)), 15_000, { phase: "sent" }, false, []],
  ["stays away", Array.from({ length: 5 }, cutOff), 15_000, { phase: "failed", final: false }, true, ["hi after 5"]],
  ["asks for patience", [refused(429)], 1_000, { phase: "sent" }, false, []],
  ["aborts by itself", [aborted()], 1_000, { phase: "sent" }, false, []],
  ["refuses", [refused(413)], 0, { phase: "failed", final: true, error: "refused with 413" }, false, ["hi after 1"]],
])("a server that %s", async (_, errors, wait, end, isKept, report) => {
  const { send, pass, failures, forgotten, reports } = start();
  failures.set("hi", errors);
  const operation = message("hi");
  send(operation);
  await pass(Math.max(0, wait - 1));
  if (wait) expect(operation.phase).toBe("sending");
  await pass(1);
  expect(operation).toMatchObject(end);
  expect(forgotten).toEqual(isKept ? [] : ["hi"]);
  expect(reports).toEqual(report);
});

test("two files upload at a time, the others wait for their turn", async () => {
  const { send, pass, uploads, news } = start();
  for (const name of ["one", "two", "three"]) send(photo(name));
  await pass(0);
  expect(uploads).toHaveLength(2);
  expect(news.at(-1)).not.toContain("three");
  uploads[1]?.fail(refused(403));
  await pass(0);
  expect(uploads.map(({ name }) => name)).toEqual(["small-one.jpg", "small-two.jpg", "small-three.jpg"]);
});

test("the posts of a chat keep their order, whatever becomes of the first, and hold up no other chat", async () => {
  const { send, pass, uploads, posted, failures } = start();
  failures.set("first", [cutOff(), cutOff()]);
  failures.set("second", [refused(400)]);
  send(photo("photo"));
  for (const text of ["first", "second", "third"]) send(message(text));
  send(message("elsewhere"), group);
  await pass(0);
  uploads[0]?.done();
  await pass(2_999);
  expect(posted()).toEqual(["elsewhere"]);
  await pass(1);
  expect(posted()).toEqual(["elsewhere", "first", "third", "photo"]);
});

test("an upload pauses and resumes with the file that was prepared", async () => {
  const prepare = vi.fn(async (file: File) => file);
  const { queue, send, pass, uploads, news, posted, forgotten } = start({ prepare });
  const operation = photo("slow");
  send(operation);
  expect(queue.pause("slow")).toBe(false);
  await pass(0);
  uploads[0]?.progress(5, 10);
  expect(queue.pause("slow")).toBe(true);
  await pass(0);
  expect(operation).toMatchObject({ phase: "paused", sentBytes: 5 });
  expect([queue.isLive("slow"), queue.pausedFor(sara), queue.pausedFor(group)]).toEqual([false, [operation], []]);

  send(operation);
  expect(operation).toMatchObject({ phase: "sending", sentBytes: 0 });
  expect(queue.pausedFor(sara)).toEqual([]);
  await pass(0);
  uploads[1]?.done();
  await pass(0);
  expect(prepare).toHaveBeenCalledTimes(1);
  expect(posted()).toEqual(["slow"]);
  expect(news.at(-1)).toBe("sent id-slow");
  expect(forgotten).toEqual(["slow"]);
});

test("a cancelled file is never posted and gives its place to the next", async () => {
  const { queue, send, pass, uploads, posted, news, forgotten, failures } = start({ slots: 1 });
  failures.set("text", [cutOff()]);
  send(photo("unwanted"));
  send(photo("ready"));
  send(message("text"));
  await pass(0);
  expect(queue.cancel("unwanted")).toBe(true);
  await pass(0);
  expect(news.at(-1)).toBe("ready: uploading 0%");
  expect(news).toContain("dropped unwanted");

  // Uploaded, but the text before it is still being tried.
  uploads[1]?.done();
  await pass(0);
  expect(queue.pause("ready")).toBe(false);
  expect(queue.cancel("ready")).toBe(true);
  expect(queue.cancel("text")).toBe(false);
  await pass(1_000);
  expect(posted()).toEqual(["text"]);
  expect(forgotten.sort()).toEqual(["ready", "text", "unwanted"]);
});

test("signing out ends what is on its way, unposted, and leaves it to its writer's outbox", async () => {
  const { queue, send, pass, uploads, posted, failures, news, forgotten } = start();
  failures.set("retried", [cutOff()]);
  const paused = photo("paused");
  send(paused);
  await pass(0);
  queue.pause("paused");
  for (const operation of [photo("uploading"), message("retried"), message("next")]) send(operation);
  await pass(0);
  expect(queue.liveFor(sara)).toHaveLength(3);

  const before = news.length;
  queue.endSession();
  uploads[1]?.done();
  // The writer is back before the old tries have run out.
  const again = message("retried");
  const done = send(again);
  await pass(0);
  expect(again.phase).toBe("sent");
  await done;
  await pass(20_000);
  expect(posted()).toEqual(["retried"]);
  expect(forgotten).toEqual(["retried"]);
  expect(queue.pausedFor(sara)).toEqual([]);
  expect(news.slice(before)).toEqual([
    "retried: posting 0%",
    "retried: posting 0%",
    "retried: sent",
    "sent id-retried",
  ]);
});

test("whoever sends a message again only joins its watchers, and a broken watcher harms nobody", async () => {
  const { queue, send, pass, uploads, news, posted, watcher, outbox } = start();
  const broken = () => {
    throw new Error("closed chat");
  };
  queue.send(sara, photo("shared"), { changed: broken, sent: broken, dropped: broken }, outbox);
  await pass(0);
  send(photo("shared"));
  expect(news).toEqual(["shared: uploading 0%"]);
  queue.unwatch(watcher);
  uploads[0]?.done();
  await pass(0);
  expect(posted()).toEqual(["shared"]);
  expect(news).toHaveLength(1);
});
