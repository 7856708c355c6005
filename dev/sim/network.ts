/*
 * Simulates requests, uploads and live sockets between a page and the server, with delays and
 * failures drawn from the weather. `fetch` and `post` both go through `exchange`, which draws the
 * luck of a request once; a socket draws its own while it opens. What travels to the server runs
 * on the world's clock and arrives even if the page is gone, while what comes back runs on the
 * page's clock. All draws share one random source, so their number and order decide what a seed
 * reproduces.
 */
import type { PostEvents, PostRequest, Socket } from "../../src/core/device";
import type { Answer } from "../server/call";
import type { AppServer, LiveConnection } from "../server/server";
import { between } from "./random";
import type { Place } from "./weather";

const BYTES_PER_MS = 200;

/**
 * The server acts on a request that is good, cut or silent, but never sees one that is lost or
 * refused.
 */
type Luck = "good" | "lost" | "cut" | "refused" | "silent";

const DOWN = { status: 503, headers: {}, body: '{"error":"الخدمة متوقفة مؤقتاً."}' };
/** what a hotel's network or a proxy answers in the server's place */
const FOREIGN = [403, 404, 407, 408].map((status) => ({ status, headers: {}, body: "<html>Sign in to go on.</html>" }));

/** A page's way to the server, over a network that may fail at every point. */
export function createNetwork(server: AppServer, { random, world, page, weather }: Place) {
  const delay = () => between(random, weather().delay);
  const refusal = (): Answer => (random() < 0.5 ? DOWN : (FOREIGN[Math.floor(random() * FOREIGN.length)] ?? DOWN));
  const sockets = new Set<Socket>();
  const waiting = { online: new Set<() => void>(), type: new Set<() => void>() };

  // One roll is compared with the shares laid end to end. In `storm`, 0.15 is cut (0.1 to 0.22),
  // 0.25 is refused (up to 0.3), 0.31 is silent (up to 0.32) and 0.5 is good.
  function luck(): Luck {
    const { online, lost, cut, refused, silent } = weather();
    const roll = random();
    if (!online || roll < lost) return "lost";
    if (roll < lost + cut) return "cut";
    if (roll < lost + cut + refused) return "refused";
    return roll < lost + cut + refused + silent ? "silent" : "good";
  }

  /** Takes a request to the server and its answer back to the page, or tells it that there is none. */
  function exchange(
    request: { method: string; url: string; headers: Record<string, string>; body?: Uint8Array | string },
    hear: { answer(answer: Answer, isCut: boolean): void; failed(): void },
  ): void {
    const { pathname, search } = new URL(request.url);
    const way = luck();
    if (way === "lost") return void page.after(delay(), hear.failed);
    world.after(delay(), () => {
      const answer = way === "refused" ? refusal() : server.handle({ ...request, url: pathname + search });
      // By now the server has done what was asked. Without a timeout or an abort of its own, the
      // caller waits for ever.
      if (way === "silent" || answer.fate === "never") return;
      const isCut = way === "cut" || answer.fate === "cut";
      const late = typeof answer.fate === "object" ? answer.fate.late : 0;
      // Half of the cut answers fail outright; the others arrive with `isCut` set, for the caller
      // to shorten.
      page.after(delay() + late, () => (isCut && random() < 0.5 ? hear.failed() : hear.answer(answer, isCut)));
    });
  }

  async function fetch(url: string, init: RequestInit = {}): Promise<Response> {
    const headers = Object.fromEntries(new Headers(init.headers));
    const isText = typeof init.body === "string" || !init.body;
    const body = isText
      ? (init.body as string | undefined)
      : new Uint8Array(await new Response(init.body).arrayBuffer());
    return new Promise((resolve, reject) => {
      const { signal } = init;
      const abort = () => reject(signal?.reason);
      // A request aborted beforehand isn't sent at all. Aborted later, only the promise is
      // rejected: the exchange goes on, and the server may still act on it.
      if (signal?.aborted) return abort();
      signal?.addEventListener("abort", abort);
      exchange(
        { method: init.method ?? "GET", url, headers, body },
        {
          failed: () => reject(new TypeError("Failed to fetch")),
          answer: (answer, isCut) => resolve(responseOf(answer, isCut, random)),
        },
      );
    });
  }

  function post({ url, headers, body }: PostRequest, hear: PostEvents): { abort(): void } {
    let isOver = false;
    const end = (run: () => void) => {
      if (!isOver) run();
      isOver = true;
    };
    const size = body instanceof Blob ? body.size : body.length;
    const lowered = Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]));
    void (async () => {
      const bytes = body instanceof Blob ? new Uint8Array(await body.arrayBuffer()) : body;
      page.after(size / BYTES_PER_MS / 2, () => !isOver && hear.sent(Math.floor(size / 2)));
      page.after(size / BYTES_PER_MS, () => {
        // An abort during the upload keeps the request from the server; one after it only keeps
        // the answer from the page.
        if (isOver) return;
        hear.uploaded();
        exchange(
          { method: "POST", url, headers: lowered, body: bytes },
          {
            failed: () => end(() => hear.failed("network")),
            answer: ({ status, body: text }, isCut) =>
              end(() => hear.done(status, isCut ? String(text).slice(0, String(text).length / 2) : String(text))),
          },
        );
      });
    })();
    return { abort: () => end(() => hear.failed("aborted")) };
  }

  function socket(_url: string, protocols: string[]): Socket {
    const token = protocols.find((one) => one.startsWith("auth."))?.slice("auth.".length) ?? "";
    let connection: LiveConnection | undefined;
    let arrivesAt = 0;
    /** Frames keep their order, however long each one takes. */
    const inOrder = (run: () => void) => {
      // No frame may arrive before the one sent ahead of it. If the first is due at 40 and the
      // second, sent at 10, takes 10 ms, the second waits until 40 too and runs after the first.
      arrivesAt = Math.max(arrivesAt, page.now() + delay());
      page.after(arrivesAt - page.now(), run);
    };
    const drop = () => {
      if (client.readyState === 3) return;
      // Marked as closed before the server is told, so that a server that closes in return finds
      // nothing left to do.
      Object.assign(client, { readyState: 3 });
      sockets.delete(client);
      connection?.closed();
      page.after(0, () => client.onclose?.());
    };
    const client: Socket = {
      readyState: 0,
      onopen: null,
      onmessage: null,
      onclose: null,
      onerror: null,
      send(text) {
        if (client.readyState === 1) world.after(delay(), () => connection?.hear(text));
      },
      close: drop,
    };
    sockets.add(client);
    page.after(delay(), () => {
      if (client.readyState === 3) return;
      const send = (data: string) => inOrder(() => client.readyState === 1 && client.onmessage?.({ data }));
      // Any luck but good ends in `onclose` without `onopen`, as does a server that gives no
      // connection. Frames sent while connecting are only queued, so `onopen` still comes before
      // them.
      connection = luck() === "good" ? server.connect(token, { send, close: drop }) : undefined;
      if (!connection) return drop();
      Object.assign(client, { readyState: 1 });
      client.onopen?.();
      const life = between(random, weather().socketLife);
      // In fair weather a socket's life is infinite, and no timer is set.
      if (Number.isFinite(life)) page.after(life, drop);
    });
    return client;
  }

  const on = (what: keyof typeof waiting) => (run: () => void) => {
    waiting[what].add(run);
    return () => void waiting[what].delete(run);
  };
  return {
    online: () => weather().online,
    onOnline: on("online"),
    type: () => weather().network,
    onType: on("type"),
    fetch,
    post,
    socket,
    /** The phone is online again, or in another network. */
    tell(what: keyof typeof waiting) {
      // Goes over a copy, so that a listener that adds or removes others doesn't change this
      // round.
      for (const run of [...waiting[what]]) run();
    },
    close() {
      for (const open of [...sockets]) open.close();
    },
  };
}

/** The answer as `fetch` gives it. A cut one either breaks off while it is read or just ends too early. */
function responseOf({ status, headers, body }: Answer, isCut: boolean, random: () => number): Response {
  // The constructor of `Response` throws when a 204 has a body, so an empty one becomes null.
  // There is nothing in it to cut either.
  const isEmpty = status === 204 || body.length === 0;
  if (!isCut || isEmpty) return new Response(isEmpty ? null : (body as BodyInit), { status, headers });
  const half = body.slice(0, body.length / 2) as BodyInit;
  if (random() < 0.5) return new Response(half, { status, headers });
  // Status and headers arrive as usual; the error shows only when the body is read.
  const broken = new ReadableStream({ start: (stream) => stream.error(new TypeError("network error")) });
  return new Response(broken, { status, headers });
}
