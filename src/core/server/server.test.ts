/*
 * Runs the real `createServer` and `createStorage` on a simulated device whose network is a
 * `serve` function and whose time is moved by `pass`. `app` builds a new set for every call, so no
 * test inherits a session, cache or chosen origin from another. Requests land in `sent` in the
 * order they leave, and the names of awaited events in `heard`; most checks compare these two with
 * what the caller got. Changing the session identity in the middle of a request is how the tests
 * play a change of account.
 */
import { describe, expect, it } from "vitest";
import type { AppEvents, EventName } from "../events";
import { createStorage } from "../storage/storage";
import { createTestDevice, type Serve } from "../testDevice";
import { deviceName } from "./installation";
import { createServer } from "./server";

const HOME = "https://zorva.test";
const FALLBACK = "https://spare.test";
const UNAVAILABLE = "الخدمة غير متاحة حالياً. أعد المحاولة بعد قليل.";
/**
 * `serverFetch` takes a TypeError on a signal that isn't aborted for a request nobody answered, so
 * this error is what sets off the fallback and the ConnectionError.
 */
const cutOff = (): never => {
  throw new TypeError("Failed to fetch");
};
/**
 * Settles by no means of its own: only a time limit or an abort can end a request that gets this.
 */
const never = () => new Promise<Response>(() => {});
const json = (body: unknown, status = 200) => new Response(JSON.stringify(body), { status });

/**
 * With `shell` the device reports app info and the server asks `/health` before the first request,
 * so `sent[0]` is that question. Without it there is neither, and `sent[0]` is the request itself.
 */
function app(serve: Serve, shell = false) {
  const sent: { url: string; headers: Headers; init: RequestInit }[] = [];
  const test = createTestDevice(
    (url, init) => {
      // Noted before `serve` runs, so that requests which fail or never get an answer are counted
      // too.
      sent.push({ url, headers: new Headers(init.headers), init });
      return serve(url, init);
    },
    { shell, appInfo: async () => (shell ? { id: "com.zorva.app", build: "42", version: "1.0" } : undefined) },
  );
  const storage = createStorage(test.device);
  const settings = { origin: HOME, publicOrigin: HOME, fallbackOrigin: FALLBACK };
  const server = createServer(test.device, storage, settings);
  const heard: string[] = [];
  // Notes the event before `run` handles it, and hands back what `listen` returns, which a test
  // can call to stop listening.
  const hear = <Name extends EventName>(name: Name, run?: (detail: AppEvents[Name]) => void) =>
    test.device.events.listen(name, (detail) => {
      heard.push(name);
      run?.(detail);
    });
  return { ...test, sent, storage, server, heard, hear };
}

describe("a request", () => {
  it("says who sends it, whatever the caller claims", async () => {
    const { server, phone, sent } = app(() => json({ ok: true }), true);
    phone.user = "sara";
    // The identity headers are set after the caller's, and `Headers.set` ignores case, so the
    // lowercase `authorization` is replaced while `X-More` stays.
    await server.api("/config", undefined, { headers: { authorization: "forged", "X-More": "1" } });
    await server.api("/chats", { a: 1 });
    const [health, config, chats] = sent;
    expect(health?.url).toBe(`${HOME}/health`);
    // The package is added to the address only for `/config`, and only where app info exists.
    expect(config?.url).toBe(`${HOME}/api/config?package=com.zorva.app`);
    expect(Object.fromEntries(config?.headers ?? [])).toEqual({
      authorization: "Bearer token-of-sara",
      "x-more": "1",
      "x-zorva-device": "11111111-1111-4111-8111-111111111111",
      "x-zorva-device-name": "Browser",
      "x-zorv-version": "42",
      "x-zorv-package": "com.zorva.app",
    });
    expect(chats?.init).toMatchObject({ method: "POST", body: '{"a":1}', credentials: "omit" });
  });

  // The status decides what a page without JSON means. The 502 keeps its status, while the 403
  // with HTML loses it and counts as a connection problem, since it may come from a network in
  // between and not from the server.
  it.each([
    ["an empty answer resolves", () => new Response(null, { status: 204 }), { error: UNAVAILABLE }],
    ["a foreign page fails", () => new Response("<html>"), { message: UNAVAILABLE, status: undefined }],
    ["a cut answer fails", () => new Response('{"profile":{"na'), { message: UNAVAILABLE, status: undefined }],
    [
      "the page of a hotel's network refuses nothing",
      () => new Response("<html>", { status: 403 }),
      { message: UNAVAILABLE, status: undefined },
    ],
    ["nor does a proxy without a word", () => new Response("", { status: 407 }), { status: undefined }],
    ["a broken server fails", () => new Response("<html>", { status: 502 }), { message: UNAVAILABLE, status: 502 }],
    [
      "a refusal fails with its own words",
      () => json({ error: "لا", code: "no" }, 403),
      { message: "لا", status: 403, code: "no" },
    ],
    ["a refusal without words fails", () => json({}, 400), { message: "تعذر تنفيذ العملية.", status: 400 }],
  ])("%s", async (_, serve, expected) => {
    // The `catch` turns a rejection into a value, so one matcher serves both the row that resolves
    // and those that fail.
    expect(
      await app(serve)
        .server.api("/x")
        .catch((error) => error),
    ).toMatchObject(expected);
  });

  it("waits no longer for the identity service than for the server", async () => {
    const { server, device, pass } = app(() => json({}));
    // The token never comes, so nothing is ever sent. The 30 seconds of `apiFetch` must cover this
    // wait as well, which works because `identified` puts `untilAborted` around it.
    device.identity.token = () => new Promise(() => {});
    // The `catch` is attached before time moves; otherwise the rejection would happen during
    // `pass` with nobody handling it.
    const answer = server.api("/x").catch((error) => error);
    await pass(30_000);
    expect(await answer).toMatchObject({ name: "TimeoutError" });
  });

  // Both ways go through `identified`, which holds the retry, so the same steps must hold for JSON
  // and for files.
  it.each([
    ["a request", (server) => server.api("/x")],
    ["a download", async (server) => JSON.parse(await (await server.privateFile("/x")).text())],
  ] as [string, (server: ReturnType<typeof app>["server"]) => Promise<unknown>][])(
    "gives %s one more try with a new token when the phone's clock has kept an old one",
    async (_, ask) => {
      const { server, device, sent } = app((_, { headers }) =>
        new Headers(headers).get("authorization") === "Bearer new"
          ? json({ done: 1 })
          : json({ error: "من أنت؟" }, 401),
      );
      let token = "old";
      // `isRefused` is set only when `identified` asks again after a 401. The first round
      // therefore sends "old", is refused, gets "new" and succeeds: two requests.
      device.identity.token = async (isRefused) => {
        if (isRefused) token = "new";
        return token;
      };
      expect(await ask(server)).toEqual({ done: 1 });
      expect(sent).toHaveLength(2);
      // Now the new token is refused as well. The second 401 goes to the caller instead of
      // starting a third try, which brings the count from two to four.
      device.identity.token = async () => "unknown";
      await expect(ask(server)).rejects.toMatchObject({ status: 401 });
      expect(sent).toHaveLength(4);
    },
  );

  it("fails when the connection breaks in the middle of a good answer", async () => {
    // The status is already 200 when the body breaks. `arrayBuffer` rejects, the signal isn't
    // aborted, and `readAnswer` gets no text at all, which must not pass for an empty success.
    const body = new ReadableStream({ start: (stream) => stream.error(new TypeError("network error")) });
    const { server } = app(() => new Response(body));
    await expect(server.api("/x")).rejects.toThrow(UNAVAILABLE);
  });

  it("gets no second try in the name of whoever has signed in meanwhile", async () => {
    const { server, storage, device, sent } = app(() => json({ error: "من أنت؟" }, 401));
    storage.setSessionIdentity("sara");
    device.identity.token = async (isRefused) => {
      // The account changes while the second token is being fetched. `stay` compares generations
      // before the second send, so sara's message never leaves with omar's token.
      if (isRefused) storage.setSessionIdentity("omar");
      return "token";
    };
    await expect(server.api("/messages", { text: "سر" })).rejects.toMatchObject({ name: "AbortError" });
    expect(sent).toHaveLength(1);
  });

  // Code and status count together: "banned" means a ban with 403 but nothing with 401. For 426
  // the status is enough, as `JSON.stringify` drops the undefined code and the body is `{}`.
  it.each<[number, string | undefined, string[]]>([
    [426, undefined, ["update-required"]],
    [403, "banned", ["banned"]],
    [403, "other", []],
    [401, "session-revoked", ["session-revoked"]],
    [401, "banned", []],
  ])("tells the whole app what %s %s means", async (status, code, events) => {
    const { server, hear, heard } = app(() => json({ code }, status));
    hear("update-required");
    hear("banned");
    hear("session-revoked");
    await expect(server.api("/x")).rejects.toMatchObject({ status });
    expect(heard).toEqual(events);
  });

  it("never ends or bans the account that came after the one it was sent for", async () => {
    const { server, storage, hear, heard } = app(() => {
      // The switch happens while the request is under way, so `readAnswer` is told that the
      // generation is no longer the one it began with. The caller still gets its 401; only the
      // event for the whole app is held back.
      storage.setSessionIdentity("omar");
      return json({ code: "session-revoked" }, 401);
    });
    hear("session-revoked");
    await expect(server.api("/x")).rejects.toMatchObject({ status: 401 });
    expect(heard).toEqual([]);
  });
});

describe("a second step", () => {
  const asked = () => json({ code: "step-up-required" }, 403);

  it("repeats the request once, and only after it was passed", async () => {
    // The first call uses two entries: asked, confirmed, repeated, done. The second uses the other
    // two and fails, because the repeat goes through `apiFetch`, which doesn't ask for
    // confirmation again.
    let answers = [asked, () => json({ done: 1 }), asked, asked];
    const { server, hear, heard } = app(() => answers.shift()?.() ?? json({}));
    hear("step-up", ({ resolve }) => resolve());
    expect(await server.api("/x", {})).toEqual({ done: 1 });
    await expect(server.api("/x", {})).rejects.toMatchObject({ code: "step-up-required" });
    // One entry for each of the next two calls. `/account-security` and a Blob body are excluded
    // from confirming, so neither emits an event and `heard` stays at two.
    answers = [asked, asked];
    await expect(server.api("/account-security", {})).rejects.toMatchObject({ status: 403 });
    const body = new Blob(["file"]);
    await expect(server.api("/x", undefined, { method: "POST", body })).rejects.toMatchObject({ status: 403 });
    expect(heard).toHaveLength(2);
  });

  it("repeats nothing when it was refused, or when another account is there by then", async () => {
    const { server, hear, sent, storage } = app(asked);
    const stop = hear("step-up", ({ reject }) => reject(new Error("أُلغي التحقق.")));
    await expect(server.api("/x", {})).rejects.toThrow("أُلغي التحقق.");
    // Without this the first listener would also answer the next event, and its rejection would
    // compete with the second listener.
    stop();
    hear("step-up", ({ resolve }) => {
      // Changed before `resolve`, so the second `stay` in `stepUp` sees a new generation and the
      // request isn't repeated. Each of the two calls has sent just one request.
      storage.setSessionIdentity("omar");
      resolve();
    });
    await expect(server.api("/x", {})).rejects.toMatchObject({ name: "AbortError" });
    expect(sent).toHaveLength(2);
  });
});

it("asks for a file anew for each account, as the browser keeps it by its address", async () => {
  const { server, sent, phone, storage } = app(() => new Response("photo"));
  for (const who of ["sara", "omar"]) {
    // The token follows `phone.user`, the address follows the storage's owner, so both are changed
    // together.
    phone.user = who;
    storage.setSessionIdentity(who);
    await server.privateFile("/api/file/photo");
  }
  const addresses = sent.map(({ url }) => url).filter((url) => url.includes("/api/file/photo"));
  expect(new Set(addresses).size).toBe(2);
});

it("ends the download of what isn't wanted any more", async () => {
  const { server, sent } = app(never);
  const left = new AbortController();
  const file = server.privateFile("/api/file/film", left.signal);
  // The headers are awaited before anything is sent. Aborting earlier would end that wait and
  // leave no request whose signal could be checked.
  await expect.poll(() => sent.length).toBe(1);
  left.abort();
  await expect(file).rejects.toMatchObject({ name: "AbortError" });
  // Rejecting the promise isn't enough: the abort must also reach the signal given to the network,
  // or the film would go on loading unseen.
  expect(sent[0]?.init.signal?.aborted).toBe(true);
});

it("goes on with a download for as long as anything moves, and says how far it has come", async () => {
  // Replaced as soon as the stream is constructed, since `start` runs at once. Called with text it
  // delivers a piece, without text it closes the stream.
  let piece = (_?: string) => {};
  const film = new ReadableStream({
    start(stream) {
      piece = (text) => (text ? stream.enqueue(new TextEncoder().encode(text)) : stream.close());
    },
  });
  const { server, pass } = app(() => new Response(film, { headers: { "Content-Length": "20" } }));
  const progress: number[][] = [];
  const download = () => server.privateFile("/api/file/film", undefined, (...bytes) => progress.push(bytes));
  const file = download();
  for (let pieces = 0; pieces < 10; pieces++) {
    // Ten waits of 29 seconds make 290 in all, far beyond the limit of 30. The download survives
    // because each piece calls `goOn`, which starts the quiet time anew.
    await pass(29_000);
    piece("ab");
  }
  await pass(0);
  piece();
  expect(await (await file).text()).toBe("ab".repeat(10));
  expect([progress[0], progress.at(-1)]).toEqual([
    [2, 20],
    [20, 20],
  ]);
});

it("ends a download that stands still", async () => {
  // A stream without a source neither delivers nor closes, so the headers arrive but the body
  // never does.
  const { server, pass } = app(() => new Response(new ReadableStream()));
  const file = server.privateFile("/api/file/film").catch((error) => error);
  await pass(30_000);
  expect(await file).toMatchObject({ name: "TimeoutError" });
});

describe("the server's origin", () => {
  // An answer from `/health` isn't enough: `ok: false` leads to the fallback just like silence
  // does.
  it.each<[string, () => Response | Promise<Response>, string]>([
    ["answers", () => json({ ok: true }), HOME],
    ["isn't ours", () => json({ ok: false }), FALLBACK],
    ["is away", cutOff, FALLBACK],
    ["is too slow", never, FALLBACK],
  ])("is chosen at the start: the public site %s", async (_, health, origin) => {
    const { server, sent, pass } = app((url) => (url.endsWith("/health") ? health() : json({})), true);
    const answer = server.api("/x");
    // Long enough for the health check to give up on a silent site; the request itself waits for
    // that choice before it is sent.
    await pass(4_000);
    await answer;
    expect(sent.at(-1)?.url).toBe(`${origin}/api/x`);
  });

  it("changes when the site goes away later, for every request that it left unanswered", async () => {
    let away = false;
    const { server, sent } = app((url) => (away && url.startsWith(HOME) ? cutOff() : json({ ok: true })), true);
    await server.api("/x");
    away = true;
    await Promise.all([server.api("/a"), server.api("/b")]);
    // The first two entries are the health check and `/x`. Both later requests fail at the old
    // origin, and the second must be sent again even though the first has already switched.
    expect(sent.slice(2).map(({ url }) => url)).toEqual([
      `${HOME}/api/a`,
      `${HOME}/api/b`,
      `${FALLBACK}/api/a`,
      `${FALLBACK}/api/b`,
    ]);
    expect(server.origin()).toBe(FALLBACK);
  });

  it("stays when a request only ran out of time, which is not sent again", async () => {
    const { server, sent, pass } = app((url) => (url.endsWith("/health") ? json({ ok: true }) : never()), true);
    const answer = server.api("/x").catch((error) => error);
    await pass(30_000);
    expect(await answer).toMatchObject({ name: "TimeoutError" });
    // The health check and one request. Running out of time gives a TimeoutError, not a TypeError,
    // so `serverFetch` never calls `fallBack`.
    expect(sent).toHaveLength(2);
    expect(server.origin()).toBe(HOME);
  });

  it("has no fallback on the web", async () => {
    const { server, sent } = app(cutOff);
    // `readable` wraps the failure in a ConnectionError, which must still count as a TypeError for
    // callers that check for one.
    await expect(server.api("/x")).rejects.toBeInstanceOf(TypeError);
    expect(sent).toHaveLength(1);
  });
});

describe("a cached read", () => {
  // The two rows with status 500 differ only in `online`: offline, any failure brings the kept
  // answer; online, a real refusal is passed on.
  it.each<[string, Serve, boolean, unknown]>([
    ["the connection failed", cutOff, true, { list: [1], offline: true }],
    ["the answer was cut", () => new Response('{"li'), true, { list: [1], offline: true }],
    ["the phone is offline", () => json({}, 500), false, { list: [1], offline: true }],
    ["the server refused", () => json({}, 500), true, { status: 500 }],
  ])("gives the last answer when %s, and keeps it", async (_, serve, online, expected) => {
    const { server, phone, cache } = app(() => json({ list: [1] }));
    await server.cached("/x");
    Object.assign(phone, { serve, online });
    expect(await server.cached("/x").catch((error) => error)).toMatchObject(expected as object);
    // Nobody is signed in, so the place begins with "guest". The `offline` flag is set on a copy
    // and must not get into what is kept.
    expect(cache.get("guest:/x")).toEqual({ list: [1] });
  });

  it("is neither read nor kept again while its text stays the same", async () => {
    const { server, storage, phone, cache } = app(() => json({ list: [1] }));
    const first = await server.cached("/x");
    // Emptied behind the server's back, so that a write would show. The same bytes give back the
    // very same object, and `cached` writes only when the object differs from the one it knew.
    cache.clear();
    expect(await server.cached("/x")).toBe(first);
    expect(cache.size).toBe(0);
    phone.serve = () => json({ list: [2] });
    expect(await server.cached("/x")).toEqual({ list: [2] });
    expect(cache.get("guest:/x")).toEqual({ list: [2] });
    // A wipe must also clear the remembered answers. Otherwise the unchanged `[2]` would be taken
    // for already kept, and the cache would stay empty.
    await storage.wipeLocalSession();
    await server.cached("/x");
    expect(cache.size).toBe(1);
  });

  it("fails without a kept answer", async () => {
    await expect(app(cutOff).server.cached("/x")).rejects.toBeInstanceOf(TypeError);
  });

  it.each<[string, Serve]>([
    ["arrives", () => json({ secret: 1 })],
    ["fails", cutOff],
  ])("that %s after the sign-out reaches neither the cache nor the next account", async (_, late) => {
    const { server, storage, phone, cache } = app(() => json({ secret: 0 }));
    storage.setSessionIdentity("sara");
    await server.cached("/x");
    let answer = () => {};
    phone.serve = (url, init) => new Promise<void>((resolve) => (answer = resolve)).then(() => late(url, init));
    const reading = server.cached("/x").catch((error) => error);
    // Lets the request get as far as `serve`, which puts the real resolver into `answer`. Before
    // that `answer` does nothing, and `reading` would never end.
    await new Promise((resume) => setTimeout(resume));
    await storage.wipeLocalSession();
    storage.setSessionIdentity("omar");
    answer();
    // An answer that arrives fails at `stay`; a failure finds nothing kept after the wipe and
    // comes out as itself.
    expect(await reading).toBeInstanceOf(Error);
    expect(cache.size).toBe(0);
  });
});

it("believes only flags that are exactly true", () => {
  const { server } = app(() => json({}));
  // Undefined means the server hasn't said yet. After `noteServerFeatures` without `uploadDigest`
  // it becomes a definite false.
  expect(server.acceptsDigest()).toBeUndefined();
  server.noteServerFeatures({ a: true, b: "true", c: 1 });
  expect(["a", "b", "c", "d"].map(server.serverHas)).toEqual([true, false, false, false]);
  expect(server.acceptsDigest()).toBe(false);
});

// Android gives the model, without what follows `Build/`, and a bare "K" is kept as it is. An iPad
// goes by "iPhone", and desktop Linux ends at the general "Browser".
it.each([
  ["Mozilla/5.0 (Linux; Android 13; SM-A536B Build/TP1A) AppleWebKit/537.36 Mobile", "SM-A536B"],
  ["Mozilla/5.0 (Linux; Android 10; K) AppleWebKit/537.36", "K"],
  ["Mozilla/5.0 (iPad; CPU OS 16_0 like Mac OS X)", "iPhone"],
  ["Mozilla/5.0 (Windows NT 10.0; Win64; x64)", "Windows"],
  ["Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)", "Mac"],
  ["Mozilla/5.0 (X11; Linux x86_64)", "Browser"],
])("names the device: %s", (userAgent, name) => {
  expect(deviceName(userAgent)).toBe(name);
});
