/*
 * Runs the upload functions against a fake server, on a clock that the tests move by hand. `app`
 * builds a signed-in device, storage and server around one upload session. A test plans answers in
 * `next`, starts an upload, lets time run with `pass` or `outcome`, and then compares `calls` with
 * the steps it expects. The later cases cover files in one piece, stalled transfers, app packages
 * and the percentage shown.
 */
import { describe, expect, it } from "vitest";
import { createStorage } from "../storage/storage";
import { createTestDevice } from "../testDevice";
import { createServer } from "./server";
import { uploadProgressPercent, xhrTransfer } from "./transfer";
import { createUploads } from "./uploads";

/**
 * The 1,000 KiB file makes three chunks of this size: 400, 400 and 200 KiB. Hence `total: 3` in
 * the server's answers, and chunks 0 to 2 in the tests.
 */
const CHUNK = 400 * 1024;
const SIZE = 1_000 * 1024;
/**
 * A header can't carry this name as it is, so an upload in one piece gets through only when the
 * name is encoded.
 */
const file = new File([new Uint8Array(SIZE)], "صورة.jpg", { type: "image/jpeg; q=1" });
const json = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });
/**
 * As a planned answer it throws after `carryOut` has run: the server has the chunk, but the sender
 * sees a failed connection.
 */
const cutOff = (): never => {
  throw new TypeError("Failed to fetch");
};

/**
 * May be a promise, so that a test can leave a request without an answer for good.
 */
type Answer = () => Response | Promise<Response>;

/** A server with one upload session. `next` replaces its answers one by one; a lost one is carried out all the same. */
function app({ resumable = true } = {}) {
  // Stays filled for the life of the `app`: a session started again already lists the chunks of
  // the one before.
  const received = new Set<number>();
  const calls: string[] = [];
  // One queue for each step, used from the front. An `undefined` in it lets that call have its
  // usual answer: `[undefined, cutOff]` under "chunk" answers the first chunk and loses the answer
  // to the second.
  const next = new Map<string, (Answer | undefined)[]>();
  // Every distinct authorization that went out, to show in whose name requests were sent.
  const tokens = new Set<string | null>();

  function carryOut(step: string, url: URL): Response {
    if (step === "chunk") received.add(Number(url.searchParams.get("idx")));
    if (step === "chunk") return json({ received: [...received] });
    if (step === "complete" || step === "upload") return json({ id: "file-1" });
    return json({ uploadId: "up-1", chunkSize: CHUNK, total: 3, received: [...received] });
  }

  const test = createTestDevice((address, init) => {
    const url = new URL(address);
    const action = typeof init.body === "string" ? JSON.parse(init.body).action : undefined;
    // A JSON body names its step itself. Otherwise a GET asks for the status, and the address
    // tells a chunk from a whole file; a release package counts as "upload" too.
    const step = action ?? { GET: "status" }[init.method ?? ""] ?? (/chunk/.test(address) ? "chunk" : "upload");
    calls.push(step + (url.searchParams.get("idx") ?? ""));
    tokens.add(new Headers(init.headers).get("Authorization"));
    const planned = next.get(step)?.shift();
    // `refused` is recognised by identity, and is the one answer that leaves the server's state as
    // it was. Another function returning 503 would still have its chunk counted as received.
    const answer = planned !== refused && carryOut(step, url);
    return planned ? planned() : (answer as Response);
  });
  const storage = createStorage(test.device);
  // Both name the same account, because a session counts as overtaken once the identity service
  // reports somebody else.
  storage.setSessionIdentity("sara");
  test.phone.user = "sara";
  const server = createServer(test.device, storage, { origin: "https://app.test", publicOrigin: "" });
  server.noteServerFeatures({ resumableUpload: resumable });
  const uploads = createUploads(test.device, server, storage);
  const send = () => uploads.uploadLarge("dm", "chat", file, "abc");
  return { ...test, storage, server, uploads, send, calls, next, tokens };
}

const refused: Answer = () => json({}, 503);

/** Waits for the outcome while the phone's time runs. */
async function outcome<Result>(pass: (ms: number) => Promise<void>, task: Promise<Result>) {
  // Both handlers are attached before the clock moves. A failure during `pass` would otherwise be
  // a rejection that nobody handles yet.
  const settled = task.then(
    (value) => ({ value, error: undefined }),
    (error) => ({ value: undefined, error }),
  );
  await pass(10_000);
  return settled;
}

describe("a large file", () => {
  it("goes chunk by chunk, and its progress only grows", async () => {
    const { uploads, calls, pass, keep } = app();
    const progress: number[] = [];
    const sending = uploads.uploadLarge("dm", "chat", file, "abc", (sent) => progress.push(sent));
    expect((await outcome(pass, sending)).value).toEqual({ id: "file-1" });
    expect(calls).toEqual(["start", "chunk0", "chunk1", "chunk2", "complete"]);
    // Comparing with a sorted copy allows equal neighbours, but no step back.
    expect(progress).toEqual([...progress].sort((one, other) => one - other));
    expect(progress.at(-1)).toBe(SIZE);
    // The remembered upload id must go once the file is stored.
    expect([...keep.keys()].filter((key) => key.startsWith("zorva.upl."))).toEqual([]);
  });

  it("sends no chunk again whose answer alone was lost", async () => {
    const { send, calls, next, pass } = app();
    // Chunk 1 arrives and its answer is lost. The status then lists 0 and 1, so chunk 2 comes
    // next.
    next.set("chunk", [undefined, cutOff]);
    expect((await outcome(pass, send())).value).toEqual({ id: "file-1" });
    expect(calls).toEqual(["start", "chunk0", "chunk1", "status", "chunk2", "complete"]);
  });

  it("goes on where an earlier try gave up", async () => {
    const { send, calls, next, pass } = app();
    // Chunk 0 passes; chunk 1 fails on its first try and on three repeats, which ends the upload
    // with the last 503.
    next.set("chunk", [undefined, refused, refused, refused, refused]);
    expect((await outcome(pass, send())).error).toMatchObject({ status: 503 });
    expect(calls.filter((call) => call === "chunk1")).toHaveLength(4);
    // Emptied in place, as the fake server goes on writing to this same array.
    calls.length = 0;
    expect((await outcome(pass, send())).value).toEqual({ id: "file-1" });
    // No "start": the session's id outlived the failure, and the status names chunk 0 as received.
    expect(calls).toEqual(["status", "chunk1", "chunk2", "complete"]);
  });

  it("starts anew when the server has forgotten the session", async () => {
    const { send, calls, next, pass, keep } = app();
    // The key joins account, scope, conversation, digest and size, so another account or a changed
    // file doesn't find this session.
    keep.set(`zorva.upl.sara.dm.chat.abc.${SIZE}`, "old");
    next.set("status", [() => json({}, 404)]);
    expect((await outcome(pass, send())).value).toEqual({ id: "file-1" });
    expect(calls.slice(0, 2)).toEqual(["status", "start"]);
  });

  it("begins again when the session is gone at the end: only the last answer may have been lost", async () => {
    const { send, calls, next, pass } = app();
    const gone = () => json({}, 404);
    next.set("complete", [gone]);
    expect((await outcome(pass, send())).value).toEqual({ id: "file-1" });
    // The second "start" shows that one 404 at the end leads to a new session, not to an error.
    expect(calls.filter((step) => step === "start")).toHaveLength(2);
    next.set("complete", [gone, gone, gone]);
    // without a status: it may pass, and nobody gives the file up for it
    expect((await outcome(pass, send())).error).toMatchObject({ reason: "network" });
  });

  it("sends what the server misses at the end, three times at most", async () => {
    const missing = () => json({}, 409);
    const { send, calls, next, pass } = app();
    next.set("complete", [missing]);
    next.set("status", [() => json({ chunkSize: CHUNK, total: 3, received: [0, 2] })]);
    expect((await outcome(pass, send())).value).toEqual({ id: "file-1" });
    // The first four calls are the start and three chunks. The status then lacks only chunk 1, so
    // that one alone goes out again.
    expect(calls.slice(4)).toEqual(["complete", "status", "chunk1", "complete"]);
    next.set("complete", [missing, missing, missing]);
    expect((await outcome(pass, send())).error).toMatchObject({ status: 409 });
  });

  it.each<[string, object]>([
    ["too few chunks", { total: 2 }],
    ["a chunk twice", { received: [1, 1] }],
    ["an unknown chunk", { received: [3] }],
    ["chunks without a size", { chunkSize: 0 }],
    ["no name", { uploadId: "" }],
  ])("trusts no session with %s", async (_, fault) => {
    const { send, next, pass } = app();
    // Each fault overwrites one field of an otherwise valid answer. The server says 200 here, so
    // the 422 comes from the client's own check. With three chunks, valid numbers are 0 to 2.
    next.set("start", [() => json({ uploadId: "up-1", chunkSize: CHUNK, total: 3, received: [], ...fault })]);
    expect((await outcome(pass, send())).error).toMatchObject({ status: 422 });
  });

  it("goes in one piece where the server takes no chunks", async () => {
    const { send, calls, next, pass, uploads } = app();
    next.set("start", [() => json({}, 404)]);
    expect((await outcome(pass, send())).value).toEqual({ id: "file-1" });
    expect(calls).toEqual(["start", "upload"]);
    // The limit itself counts as large enough: 786,431 bytes go without chunks, 786,432 with them.
    expect([768 * 1024 - 1, 768 * 1024].map(uploads.uploadResumes)).toEqual([false, true]);
    expect(app({ resumable: false }).uploads.uploadResumes(SIZE)).toBe(false);
  });

  it("stops at the sign-out: the next account sends nothing of it", async () => {
    const { send, calls, next, pass, storage, phone, tokens } = app();
    // Chunk 1 never gets an answer, so the upload is still under way when the account leaves.
    next.set("chunk", [undefined, () => new Promise(() => {})]);
    // Caught at once, since the upload fails while the test is waiting for something else.
    const sending = send().catch((error) => error);
    await pass(0);
    await storage.wipeLocalSession();
    storage.setSessionIdentity("omar");
    phone.user = "omar";
    // A minute is left for any late repeat to show itself in `calls` or `tokens`.
    await pass(60_000);
    expect(await sending).toMatchObject({ reason: "aborted", message: "أُلغي الرفع." });
    expect(calls).toEqual(["start", "chunk0", "chunk1"]);
    expect([...tokens]).toEqual(["Bearer token-of-sara"]);
  });
});

describe("a file in one piece", () => {
  it("is sent without its digest once a server turned out not to take one", async () => {
    // Fails each request that carries the digest, as a browser does when a server doesn't allow
    // the header.
    const test = createTestDevice((_, init) =>
      new Headers(init.headers).has("X-File-SHA256") ? cutOff() : json({ id: "file-1" }),
    );
    const storage = createStorage(test.device);
    const server = createServer(test.device, storage, { origin: "https://app.test", publicOrigin: "" });
    const { upload } = createUploads(test.device, server, storage);
    expect(await upload("dm", "chat", file, "abc")).toEqual({ id: "file-1" });
    expect(server.acceptsDigest()).toBe(false);
    // Once the server has said that it takes digests, the same failure is a real one: it reaches
    // the caller without a second try.
    server.noteServerFeatures({ uploadDigest: true });
    await expect(upload("dm", "chat", file, "abc")).rejects.toMatchObject({ reason: "network" });
  });

  it.each(["<html>", ""])("fails when the answer '%s' doesn't name the stored file", async (answer) => {
    const { uploads, next } = app();
    next.set("upload", [() => new Response(answer)]);
    await expect(uploads.upload("dm", "chat", file)).rejects.toMatchObject({ status: undefined });
  });

  it.each([
    ["nothing of it moves", false, 31],
    ["the answer stays away", true, 47],
  ])("gives up when %s", async (_, uploaded, seconds) => {
    const { device, pass } = createTestDevice();
    let aborted = 0;
    device.network.post = (_request, hear) => {
      // Some bytes move at first and then nothing more is heard, so the wait is measured from the
      // last sign of life.
      hear.sent(500);
      if (uploaded) hear.uploaded();
      return { abort: () => aborted++ };
    };
    const body = new Uint8Array(1024 * 1024);
    const sending = xhrTransfer({ url: "", headers: {}, body }, device).catch((error) => error);
    await pass((seconds - 1) * 1_000);
    // One second before the limit the transfer must still be running.
    expect(aborted).toBe(0);
    await pass(1_000);
    // After `uploaded` the whole body counts as sent, 1,048,576 bytes, though only 500 were
    // reported.
    expect(await sending).toMatchObject({ reason: "stalled", sent: uploaded ? body.length : 500 });
    expect(aborted).toBe(1);
  });
});

// Each row spoils one value and keeps the others valid; 1,023 bytes is one below the minimum.
it.each<[string, number, string, number]>([
  ["zorva.zip", 2_000, "1.2.3", 5],
  ["zorva.apk", 1_023, "1.2.3", 5],
  ["zorva.apk", 2_000, "1.2", 5],
  ["zorva.apk", 2_000, "1.2.3", 0],
])("refuses the package %s of %i bytes, version %s (%i)", async (name, size, version, versionCode) => {
  const { uploads, calls } = app();
  const draft = new File([new Uint8Array(size)], name);
  await expect(uploads.uploadReleaseDraft(draft, { version, versionCode, notes: "" })).rejects.toThrow(/صالح/);
  // The refusal comes before any request.
  expect(calls).toEqual([]);
});

it("sends a package once more after the second step", async () => {
  const { uploads, next, calls, device } = app();
  next.set("upload", [() => json({ code: "step-up-required" }, 403)]);
  // Stands for a person who passes the second step at once.
  device.events.listen("step-up", ({ resolve }) => resolve());
  // Capitals in the ending, spaces around the version and a suffix such as "-Beta.1" are all
  // accepted.
  const draft = new File([new Uint8Array(2_000)], "Zorva.APK");
  await uploads.uploadReleaseDraft(draft, { version: " 1.2.3-Beta.1 ", versionCode: 5, notes: "" });
  expect(calls).toEqual(["upload", "upload"]);
});

// All bytes sent is still 99 until the server has answered, and a total of 0 gives 0 instead of a
// division by zero.
it.each([
  [50, 100, false, 50],
  [100, 100, false, 99],
  [100, 100, true, 100],
  [0, 100, false, 0],
  [5, 0, false, 0],
])("shows %i of %i bytes (done: %s) as %i percent", (sent, total, done, percent) => {
  expect(uploadProgressPercent(sent, total, done)).toBe(percent);
});
