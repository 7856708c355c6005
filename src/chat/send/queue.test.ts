import { expect, test, vi } from "vitest";
import { pause } from "../../core/pause";
import { createStorage } from "../../core/storage/storage";
import { createTestDevice } from "../../core/testDevice";
import { createOutbox } from "./outbox";
import type { ChatKey, PendingMessage } from "./pending";
import { createSendQueue, type PostBody, type SendQueueOptions } from "./queue";

const sara: ChatKey = { scope: "dm", scopeId: "me~sara" };
const group: ChatKey = { scope: "group", scopeId: "all" };

/**
 * The queue sorts failures by their fields: `status` decides between busy and refused, and an
 * error with neither status nor reason counts as one that may pass.
 */
const refused = (status: number) => Object.assign(new Error(`refused with ${status}`), { status });
const cutOff = () => new TypeError("no network");
const aborted = () => Object.assign(new Error("aborted"), { reason: "aborted" });

/**
 * Grows across all tests, so no two messages share a `created_at` and sorting by age never meets a
 * tie.
 */
let count = 0;
function message(text: string, more: Partial<PendingMessage> = {}): PendingMessage {
  // The text doubles as client id, and `failures`, `shown` and `posted` go by it: within one test
  // each text must be unique.
  const clientId = text;
  const who = { sender: "me", name: "Me", created_at: ++count };
  return { id: `pending-${clientId}`, clientId, text, phase: "sending", ...who, ...more };
}
/**
 * Ten bytes here against eight from `prepare`, so a total of 8 proves that the prepared file was
 * uploaded.
 */
const photo = (name: string) => message(name, { file: new File(["1234567890"], `${name}.jpg`) });

interface Upload {
  name: string;
  progress(sent: number, total: number): void;
  done(): void;
  fail(error: unknown): void;
}

/** A queue whose uploads wait for the test, and whose posts succeed except for the failures laid out for them. */
function start(more: Partial<SendQueueOptions> = {}) {
  const { device, pass } = createTestDevice();
  const uploads: Upload[] = [];
  const posts: PostBody[] = [];
  // By text, one entry per try: each post shifts the first one off, and once the list is empty the
  // post succeeds.
  const failures = new Map<string, unknown[]>();
  const news: string[] = [];
  const last = new Map<string, string>();
  const reports: string[] = [];

  const storage = createStorage(device);
  const outbox = createOutbox(device.storage, storage);
  const options: SendQueueOptions = {
    wait: (ms) => pause(device.clock, ms),
    prepare: async (file) => new File(["12345678"], `small-${file.name}`),
    hash: async () => "digest",
    upload: (_chat, file, _hash, progress, signal) =>
      new Promise((resolve, reject) => {
        // Once `done` or `fail` has settled the promise, a later abort changes nothing, and the
        // other way round.
        signal.addEventListener("abort", () => reject(aborted()));
        uploads.push({ name: file.name, progress, done: () => resolve({ id: `file-${file.name}` }), fail: reject });
      }),
    async post(body) {
      const failure = failures.get(body.text)?.shift();
      // An error is thrown before the body is recorded, so `posts` holds no failed try of this
      // kind. Anything else laid out, such as `{}`, is recorded and handed back as the answer.
      if (failure instanceof Error) throw failure;
      posts.push(body);
      return (failure as never) ?? { id: `id-${body.text}` };
    },
    report: ({ text }, _error, tries) => void reports.push(`${text} after ${tries}`),
    ...more,
  };
  const queue = createSendQueue(options, outbox);
  // A second queue with an outbox of its own over the same storage; its uploads and posts land in
  // the same lists as those of the first.
  const openTab = () => createSendQueue(options, createOutbox(device.storage, storage));
  queue.watch(sara, () => {
    for (const { text, phase, stage, progress } of queue.unsentIn(sara)) {
      const line = `${text}: ${phase === "sending" ? `${stage} ${Math.round((progress ?? 0) * 100)}%` : phase}`;
      // The queue also tells of changes that this line doesn't show, such as a new file id;
      // repeats are left out of `news`.
      if (last.get(text) !== line) news.push(line);
      last.set(text, line);
    }
  });
  const send = (message: PendingMessage, chat = sara) => queue.send(chat, message);
  const posted = () => posts.map(({ text }) => text);
  /** the message as the list of the chat has it */
  const shown = (text: string, chat = sara) => queue.unsentIn(chat).find((message) => message.text === text);
  // Texts can be read at once and files need a promise. Sorting makes the result independent of
  // which of the two a message is.
  const kept = async (chat = sara) => {
    const files = await outbox.filesOf(chat, "me");
    return [...outbox.textsOf(chat, "me"), ...files].map(({ text }) => text).sort();
  };
  return { queue, openTab, send, pass, uploads, posts, posted, failures, news, reports, shown, kept };
}

test("a photo is prepared, uploaded and posted, and each step is told", async () => {
  const { send, pass, uploads, posts, news, kept, shown, queue } = start({ resumable: () => true });
  const done = send(photo("beach"));
  await pass(0);
  expect(await kept()).toEqual(["beach"]);
  // 1 of 8 is 12.5% and 1.01 of 8 is 12.625%: both floor to 12, so the second is written into the
  // message without telling the watchers. `news` rounds, hence 13%.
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
  ]);
  expect(uploads.map(({ name }) => name)).toEqual(["small-beach.jpg"]);
  expect(posts).toEqual([{ ...sara, text: "beach", fileId: "file-small-beach.jpg", clientId: "beach" }]);
  // A sent message stays in the list under its new id until `arrived` names that id; the outbox
  // has let go of it already.
  expect(shown("beach")).toMatchObject({ id: "id-beach", totalBytes: 8, resumes: true });
  expect(await kept()).toEqual([]);
  queue.arrived(sara, new Set(["id-beach"]));
  expect(queue.unsentIn(sara)).toEqual([]);
  expect(queue.confirmed().get("id-beach")).toBe("beach");
});

test.each<[string, unknown[], wait: number, end: Partial<PendingMessage>, kept: boolean, report: string[]]>([
  ["passes at last", Array.from({ length: 4 }, () => refused(500)), 15_000, { phase: "sent" }, false, []],
  ["stays away", Array.from({ length: 5 }, cutOff), 15_000, { phase: "failed", final: false }, true, ["hi after 5"]],
  ["is busy", [refused(408), refused(429)], 3_000, { phase: "sent" }, false, []],
  ["aborts by itself", [aborted()], 1_000, { phase: "sent" }, false, []],
  ["answers without an id", [{}], 1_000, { phase: "sent" }, false, []],
  ["refuses", [refused(413)], 0, { phase: "failed", final: true, error: "refused with 413" }, true, ["hi after 1"]],
  ["knows no sign-in", [refused(401)], 0, { phase: "failed", final: false }, true, ["hi after 1"]],
  ["wants a newer app", [refused(426)], 0, { phase: "failed", final: false }, true, ["hi after 1"]],
])("a server that %s", async (_, errors, wait, end, isKept, report) => {
  const { send, pass, failures, kept, reports, shown } = start();
  failures.set("hi", errors);
  send(message("hi"));
  // The delays double from one second: 1 + 2 + 4 + 8 makes 15 seconds for four retries, 1 + 2
  // makes 3 for two. One millisecond earlier the last try must still be outstanding.
  await pass(Math.max(0, wait - 1));
  if (wait) expect(shown("hi")?.phase).toBe("sending");
  await pass(1);
  expect(shown("hi")).toMatchObject(end);
  expect(await kept()).toEqual(isKept ? ["hi"] : []);
  expect(reports).toEqual(report);
});

test("a film whose network is gone waits, and goes on once something moves again", async () => {
  const { send, pass, uploads, shown } = start();
  send(photo("film"));
  await pass(0);
  uploads[0]?.progress(1, 8);
  expect(shown("film")?.stage).toBe("uploading");
  uploads[0]?.fail(cutOff());
  await pass(1_000);
  // The file is already prepared, so the second try leaves the stage at "waiting" until its first
  // progress arrives.
  expect([uploads.length, shown("film")?.stage]).toEqual([2, "waiting"]);
  uploads[1]?.progress(2, 8);
  expect(shown("film")).toMatchObject({ stage: "uploading", sentBytes: 2 });
});

test("two files upload at a time, the others wait for their turn", async () => {
  const { send, pass, uploads, news } = start();
  for (const name of ["one", "two", "three"]) send(photo(name));
  await pass(0);
  expect(uploads).toHaveLength(2);
  expect(news.at(-1)).not.toContain("three");
  // A slot is held for one try, so a failure frees it whatever becomes of the message itself.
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
  // "first" gets through after 1 + 2 seconds and "second" is refused for good. The photo, though
  // written first, comes last: a file joins the line once it is uploaded, without its time of
  // writing.
  expect(posted()).toEqual(["elsewhere", "first", "third", "photo"]);
});

test("what waits behind a text whose writer has to sign in anew doesn't overtake it", async () => {
  const { queue, send, pass, posted, failures } = start();
  failures.set("first", [refused(401)]);
  for (const text of ["first", "second"]) send(message(text));
  await pass(0);
  expect(posted()).toEqual([]);
  // A 401 leaves the text failed but not final, so restoring begins it again, in the order of
  // writing. The laid-out refusal is used up by then.
  void queue.restoreOutbox(sara, "me");
  await pass(0);
  expect(posted()).toEqual(["first", "second"]);
});

test("a text that the server always has trouble with doesn't hold up the others for ever", async () => {
  const { queue, send, pass, posted, failures, shown } = start();
  failures.set(
    "odd",
    Array.from({ length: 99 }, () => refused(500)),
  );
  for (const text of ["odd", "second"]) send(message(text));
  await pass(15_000);
  // Five tries make five troubles, and a message is doubtful from ten on, so "second" can't pass
  // yet and fails along with "odd".
  expect([posted(), shown("second")?.phase]).toEqual([[], "failed"]);
  for (let chance = 0; chance < 3; chance++) {
    void queue.restoreOutbox(sara, "me");
    await pass(15_000);
  }
  expect(posted()).toEqual(["second"]);
  await pass(60_000);
  // After several failed rounds the rest has grown from 30 seconds towards its limit of two
  // minutes. "odd" is therefore still resting a minute later, and `stuck` leaves it out.
  expect([shown("odd")?.phase, queue.stuck()]).toEqual(["failed", []]);
  // Sending a text also begins the failed ones before it, so "odd" is tried again here, yet
  // "third" doesn't wait for it.
  send(message("third"));
  await pass(0);
  expect(posted()).toEqual(["second", "third"]);
});

test("a film that rests between its tries gets them all again when its writer presses", async () => {
  const { queue, send, pass, uploads, shown } = start();
  send(photo("film"));
  for (let tries = 0; tries < 5; tries++) {
    // Eight seconds cover the longest delay between tries, so each round finds its next upload
    // open.
    await pass(8_000);
    uploads[tries]?.fail(refused(500));
  }
  await pass(0);
  expect([shown("film")?.phase, queue.stuck()]).toEqual(["failed", []]);
  queue.retry("film");
  await pass(0);
  uploads[5]?.fail(cutOff());
  await pass(1_000);
  // `retry` wakes the patience. Otherwise the film would count as rested, and the single failure
  // of the sixth upload would end it without a seventh.
  expect([uploads.length, shown("film")?.phase]).toEqual([7, "sending"]);
});

test("an upload pauses and resumes with the file that was prepared", async () => {
  const prepare = vi.fn(async (file: File) => file);
  const { queue, send, pass, uploads, posted, shown, kept } = start({ prepare });
  send(photo("slow"));
  expect(queue.pause("slow")).toBe(false);
  await pass(0);
  uploads[0]?.progress(5, 10);
  expect(queue.pause("slow")).toBe(true);
  // The abort rejects the upload, and the phase turns to "paused" once the run has wound up.
  await pass(0);
  expect(shown("slow")).toMatchObject({ phase: "paused", sentBytes: 5 });
  // It waits for its writer, also when the chat is opened again.
  await queue.restoreOutbox(sara, "me");
  expect(shown("slow")?.phase).toBe("paused");

  queue.retry("slow");
  // Starting again sets the count to 0, as no file id is there yet; the next progress tells how
  // far the upload really is.
  expect(shown("slow")).toMatchObject({ phase: "sending", sentBytes: 0 });
  await pass(0);
  uploads[1]?.done();
  await pass(0);
  expect(prepare).toHaveBeenCalledTimes(1);
  expect(posted()).toEqual(["slow"]);
  expect(await kept()).toEqual([]);
});

test("what is cancelled is gone at once, also while it waits for its turn, and is never posted", async () => {
  const { queue, send, pass, uploads, posted, failures, kept, shown } = start({ slots: 1 });
  failures.set("text", [cutOff()]);
  for (const operation of [photo("ready"), photo("waiting"), message("text")]) send(operation);
  await pass(0);
  expect(queue.cancel("waiting")).toBe(true);
  expect(shown("waiting")).toBeUndefined();
  expect(await kept()).toEqual(["ready", "text"]);

  // Uploaded, but the text before it is still being tried.
  uploads[0]?.done();
  await pass(0);
  // With its file id the photo has nothing left to pause, but its stage isn't "posting" yet, so it
  // can still be cancelled. The text is at "posting" even between its tries.
  expect(queue.pause("ready")).toBe(false);
  expect(queue.cancel("ready")).toBe(true);
  expect(queue.cancel("text")).toBe(false);
  await pass(1_000);
  expect(posted()).toEqual(["text"]);
  expect(uploads).toHaveLength(1);
  expect(await kept()).toEqual([]);
});

test("what is taken back in one tab isn't sent by another that has the same chat open", async () => {
  const { openTab, queue, send, pass, posted, failures } = start();
  failures.set("no", Array.from({ length: 5 }, cutOff));
  send(message("no"));
  const other = openTab();
  await pass(15_000);
  // Lets the other tab fail once, so that the cancelling falls into its one-second delay; its next
  // try finds the message taken back and drops it.
  failures.set("no", [cutOff()]);
  void other.restoreOutbox(sara, "me");
  await pass(0);
  expect(queue.cancel("no")).toBe(true);
  await pass(1_000);
  expect([posted(), other.unsentIn(sara)]).toEqual([[], []]);
});

test("signing out ends what is on its way, unposted, and leaves it to its writer's outbox", async () => {
  const { queue, send, pass, uploads, posted, failures, shown } = start();
  failures.set("retried", [cutOff()]);
  for (const operation of [photo("uploading"), message("retried"), message("next")]) send(operation);
  await pass(0);
  expect(queue.unsentIn(sara)).toHaveLength(3);

  queue.endSession();
  // Comes too late: ending the session has already aborted this upload, so the file goes up anew
  // after the restore.
  uploads[0]?.done();
  expect(queue.unsentIn(sara)).toEqual([]);
  await pass(20_000);
  expect(posted()).toEqual([]);
  await queue.restoreOutbox(sara, "me");
  await pass(0);
  uploads[1]?.done();
  await pass(0);
  // Both texts leave at once on restoring, while the file has to wait for its second upload.
  expect(posted()).toEqual(["retried", "next", "uploading"]);
  expect(shown("next")?.phase).toBe("sent");
});
