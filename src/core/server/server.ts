import { type Device, untilAborted, withinTime } from "../device";
import type { ServerFeatures } from "../records";
import type { Storage } from "../storage/storage";
import { ApiError, ConnectionError, createAnswers, isNetworkFailure, noAnswer } from "./answer";
import { deviceName, installationId } from "./installation";
import { createOrigin, type OriginSettings } from "./origin";
import type { ReportBytes } from "./transfer";

const REQUEST_MS = 30_000;
/** So long a download may stand still. */
const FILE_QUIET_MS = 30_000;

/** What a repeated question was answered last: the same text is neither read nor kept again. */
interface LastAnswer {
  bytes?: ArrayBuffer;
  body?: unknown;
}

type Options = RequestInit & { last?: LastAnswer };

export type Server = ReturnType<typeof createServer>;
export type Api = Server["api"];

/** The one road between the app and its server. */
export function createServer(device: Device, storage: Storage, settings: OriginSettings) {
  const { events, identity, network, page } = device;
  const { checkApiResponse, readAnswer } = createAnswers(events);
  const { origin, ensureServerOrigin, fallBack } = createOrigin(device, settings);
  const appInfo = device.native.appInfo().catch(() => undefined);
  const id = installationId(device);
  const name = deviceName(page.userAgent);
  let features: ServerFeatures = {};
  let acceptsDigest: boolean | undefined;
  /** by where `cached` keeps it; a place that has a key of its own may be emptied by others */
  const lastAnswers = new Map<string, LastAnswer>();
  storage.onSessionWipe(() => lastAnswers.clear());

  async function identityHeaders(isRefused?: boolean) {
    const [token, info] = await Promise.all([identity.token(isRefused), appInfo]);
    const headers: Record<string, string> = {};
    if (token) headers.Authorization = `Bearer ${token}`;
    if (id) headers["X-Zorva-Device"] = id;
    if (id && name) headers["X-Zorva-Device-Name"] = name;
    if (info) {
      headers["X-Zorv-Version"] = info.build;
      headers["X-Zorv-Package"] = info.id;
    }
    return { headers, info };
  }

  function send(to: string, path: string, init: RequestInit): Promise<Response> {
    return network.fetch(to + path, { ...init, credentials: page.origin === to ? "include" : "omit" });
  }

  async function serverFetch(path: string, init: RequestInit = {}): Promise<Response> {
    await ensureServerOrigin();
    const first = origin();
    try {
      return await send(first, path, init).catch((error) => {
        const unanswered = error instanceof TypeError && !init.signal?.aborted;
        if (unanswered && fallBack(first)) return send(origin(), path, init);
        throw error;
      });
    } catch (error) {
      throw readable(error);
    }
  }

  async function apiFetch<Answer>(path: string, body?: unknown, options: Options = {}): Promise<Answer> {
    const run = (signal: AbortSignal) => request<Answer>(path, body, options, signal);
    const answer = await (options.signal ? run(options.signal) : withinTime(device.clock, REQUEST_MS, run));
    events.emit("server-answered");
    return answer;
  }

  /**
   * Sends something in the name of whoever is signed in, and of nobody who comes after. The identity service judges its
   * tokens by the phone's clock, which may be wrong: where the server doesn't take one, a new one gets a second try.
   */
  async function identified<Answer>(
    send: (headers: Record<string, string>, began: number, info: Awaited<typeof appInfo>) => Promise<Answer>,
    signal?: AbortSignal,
  ): Promise<Answer> {
    let began = storage.generation();
    const isSomebodys = storage.hasAccount();
    // The identity service may be slower than the server.
    const first = await untilAborted(identityHeaders(), signal);
    // What nobody asked for belongs to whoever turns out to be signed in.
    if (isSomebodys) stay(began);
    else began = storage.generation();
    try {
      return await send(first.headers, began, first.info);
    } catch (error) {
      if (!first.headers.Authorization || !isTokenRefused(error)) throw error;
      const second = await untilAborted(identityHeaders(true), signal);
      if (!second.headers.Authorization) throw error;
      stay(began);
      return send(second.headers, began, second.info);
    }
  }

  const request = <Answer>(path: string, body: unknown, { last, ...options }: Options, signal: AbortSignal) =>
    identified(async (identity, began, info) => {
      const headers = new Headers(options.headers);
      for (const [header, value] of Object.entries(identity)) headers.set(header, value);
      if (body !== undefined) headers.set("Content-Type", "application/json");
      const about = path === "/config" && info ? `?package=${encodeURIComponent(info.id)}` : "";
      const answer = await serverFetch(`/api${path}${about}`, {
        ...options,
        headers,
        signal,
        method: body === undefined ? (options.method ?? "GET") : "POST",
        body: body === undefined ? options.body : JSON.stringify(body),
      });
      const bytes = await answer.arrayBuffer().catch(() => {
        signal.throwIfAborted();
        return undefined;
      });
      if (last?.bytes && bytes && answer.ok && isEqual(last.bytes, bytes)) return last.body as Answer;
      const text = bytes && new TextDecoder().decode(bytes);
      const read = readAnswer<Answer>(answer.status, text, began === storage.generation());
      if (last) Object.assign(last, { bytes, body: read });
      return read;
    }, signal);

  /** Asks the person to confirm who they are; fails when they don't, or when somebody else is there meanwhile. */
  async function stepUp(began: number): Promise<void> {
    stay(began);
    await new Promise<void>((resolve, reject) => events.emit("step-up", { resolve, reject }));
    stay(began);
  }

  /** Fails when the account that a request began for has left. */
  function stay(began: number): void {
    if (began !== storage.generation()) throw new DOMException("انتهت الجلسة قبل وصول الرد.", "AbortError");
  }

  async function api<Answer>(path: string, body?: unknown, options?: Options): Promise<Answer> {
    const began = storage.generation();
    try {
      return await apiFetch<Answer>(path, body, options);
    } catch (error) {
      const mayConfirm = path !== "/account-security" && !(options?.body instanceof Blob);
      if (!(error instanceof ApiError && error.code === "step-up-required" && mayConfirm)) throw error;
    }
    await stepUp(began);
    return apiFetch<Answer>(path, body, options);
  }

  /** A read that survives being offline: the last answer is kept and comes back with `offline` set. */
  async function cached<Answer extends object>(path: string, key = path): Promise<Answer & { offline?: boolean }> {
    const began = storage.generation();
    const place = `${storage.deviceOwner()}:${key}`;
    const last = lastAnswers.get(place) ?? {};
    const known = last.body;
    if (key === path) lastAnswers.set(place, last);
    const answer = await api<Answer>(path, undefined, { last }).then(
      async (fresh) => {
        if (fresh !== noAnswer && fresh !== known) await storage.localWrite(place, fresh, began);
        return fresh;
      },
      async (error) => {
        const kept = await storage.localRead<Answer>(place);
        if (kept && (!network.online() || isNetworkFailure(error))) return { ...kept, offline: true };
        throw error;
      },
    );
    stay(began);
    return answer;
  }

  /** `unwanted` ends the download of what isn't looked at any more. By itself it ends only when nothing moves. */
  const privateFile = (path: string, unwanted?: AbortSignal, onProgress?: ReportBytes): Promise<Blob> =>
    withinTime(
      device.clock,
      FILE_QUIET_MS,
      (signal, goOn) =>
        download(path, signal, (got, total) => {
          goOn();
          onProgress?.(got, total);
        }),
      unwanted,
    );

  const download = (path: string, signal: AbortSignal, hear: ReportBytes) =>
    identified(async ({ Authorization }, began) => {
      // The browser keeps files by their address: whoever signs in next would get them unasked.
      const own = `${path}?account=${encodeURIComponent(storage.deviceOwner())}`;
      const answer = await serverFetch(own, { headers: Authorization ? { Authorization } : {}, signal });
      if (!answer.ok) throw new ApiError("تعذر تحميل الملف أو لم تعد تملك صلاحية الوصول.", answer.status);
      const file = await untilAborted(readFile(answer, hear), signal).catch((error) => {
        throw readable(error);
      });
      stay(began);
      return file;
    }, signal);

  return {
    api,
    apiFetch,
    cached,
    checkApiResponse,
    readAnswer,
    ensureServerOrigin,
    fallBack,
    identified,
    identityHeaders,
    origin,
    privateFile,
    serverFetch,
    stay,
    stepUp,
    async gameResourceAccess() {
      await ensureServerOrigin();
      return { origin: origin(), headers: (await identityHeaders()).headers };
    },
    noteServerFeatures(next: ServerFeatures | undefined): void {
      features = { ...next };
      acceptsDigest = features.uploadDigest === true;
    },
    serverHas: (feature: string) => features[feature] === true,
    /** Whether uploads may carry a digest; nothing until the server has said. */
    acceptsDigest: () => acceptsDigest,
    refuseDigest(): void {
      acceptsDigest = false;
    },
  };
}

const isTokenRefused = (error: unknown) =>
  error instanceof ApiError &&
  error.status === 401 &&
  error.code !== "session-revoked" &&
  error.code !== "step-up-required";

/** The answer's file, with word of each piece; the total is 0 where the server doesn't tell it. */
function readFile({ body, headers }: Response, hear: ReportBytes): Promise<Blob> {
  const total = Number(headers.get("content-length"));
  let got = 0;
  const counter = new TransformStream<Uint8Array<ArrayBuffer>, Uint8Array<ArrayBuffer>>({
    transform(piece, next) {
      got += piece.length;
      hear(got, total);
      next.enqueue(piece);
    },
  });
  return new Response(body?.pipeThrough(counter), { headers }).blob();
}

/** Four bytes at a time, in a plain loop: an answer may be megabytes, and a phone has a frame to lose. */
function isEqual(one: ArrayBuffer, other: ArrayBuffer): boolean {
  const size = one.byteLength;
  if (size !== other.byteLength) return false;
  const ones = new Uint32Array(one, 0, size >> 2);
  const others = new Uint32Array(other, 0, size >> 2);
  for (let at = 0; at < ones.length; at++) if (ones[at] !== others[at]) return false;
  const otherEnd = new Uint8Array(other, size & ~3);
  return new Uint8Array(one, size & ~3).every((byte, at) => byte === otherEnd[at]);
}

/** The browser's failure in the person's language. */
function readable(error: unknown): unknown {
  if (!(error instanceof TypeError)) return error;
  return new ConnectionError("تعذر الاتصال بالخادم. تحقق من الشبكة وأعد المحاولة.", { cause: error });
}
