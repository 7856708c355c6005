/*
 * Answers the app's requests and live sockets from one state in memory, without touching the
 * network itself. `handle` wraps `answer`, which runs work that has come due, applies a waiting
 * mishap and lets `perform` find the endpoint; a refusal thrown anywhere below becomes an error
 * answer. Endpoints get everything through the shared `desk`, while `control` changes its state,
 * clock and mishaps from outside. `admit` guards requests and sockets alike.
 */
import {
  type Answer,
  type AppRequest,
  Bytes,
  type Desk,
  type Endpoints,
  type OpenCall,
  type OpenEndpoints,
  Refusal,
  refuse,
} from "./call";
import { type Command, change, findOrFail, type Mishap, refuseUnknownWishes, takeMishap } from "./control";
import { accountBehind } from "./endpoints/admin/recovery";
import { families } from "./families";
import { hasBlocked } from "./people";
import { commonSentences } from "./sentences";
import type { Account, State } from "./state";
import { makeIdToken, readIdToken } from "./tokens";

const endpoints: Endpoints = Object.assign({}, ...families.map((family) => family.endpoints));
const openEndpoints: OpenEndpoints = Object.assign({}, ...families.map((family) => family.openEndpoints));

interface ServerOptions {
  now(): number;
  random(): number;
  /** Makes what the server knows at the start. */
  seed(now: number, newId: () => string): State;
}

/** The server's end of a live socket. */
export interface LiveSocket {
  send(text: string): void;
  close(code: number, reason: string): void;
}

export interface LiveConnection {
  hear(text: string): void;
  closed(): void;
}

export type AppServer = ReturnType<typeof createAppServer>;

const CORS_HEADERS =
  "Authorization, Content-Type, X-File-Name, X-File-SHA256, X-Chunk-SHA256, X-Zorva-Device, X-Zorva-Device-Name, X-Zorv-Version, X-Zorv-Package";

/** The whole app server as a function from request to answer, with its own clock and its own luck. */
export function createAppServer({ now: wallClock, random, seed }: ServerOptions) {
  let ahead = 0;
  // `ahead` moves everything that reads this clock. Tokens are checked against the wall clock
  // instead, so moving the server on doesn't age them.
  const now = () => wallClock() + ahead;
  const newId = () => {
    const hex = () =>
      Math.floor(random() * 0x10000)
        .toString(16)
        .padStart(4, "0");
    // Shaped like a version 4 UUID. If `random` gave 0.5 each time, the id would be
    // 80008000-8000-4000-a000-800080008000.
    return `${hex()}${hex()}-${hex()}-4${hex().slice(1)}-a${hex().slice(1)}-${hex()}${hex()}${hex()}`;
  };
  // One account may hold several sockets, one for each open phone or page.
  const sockets = new Map<string, Set<LiveSocket>>();
  const mishaps: Mishap[] = [];

  // There is one desk for the server's whole life. A reset swaps its `state`, so code must read
  // `desk.state` afresh and not hold on to an old one.
  const desk: Desk = {
    state: seed(now(), newId),
    now,
    newId,
    tell(accounts, frame) {
      const text = JSON.stringify(frame);
      // Goes through a copy, since a socket that closes while sending takes itself out of the set.
      // Accounts without a socket are passed over, and nothing is kept for them.
      for (const account of accounts) for (const socket of [...(sockets.get(account) ?? [])]) socket.send(text);
    },
    isConnected: (account) => (sockets.get(account)?.size ?? 0) > 0,
    forget(account) {
      for (const { forget } of families) forget?.(desk, account);
    },
    overview(me) {
      const parts = families.map(({ overview }) => overview?.({ desk, me }) ?? {});
      // Summaries are merged on their own, because a plain merge would keep just the last
      // family's. From {a: 1} and {b: 2} comes {a: 1, b: 2}.
      return Object.assign({}, ...parts, { summary: Object.assign({}, ...parts.map(({ summary }) => summary)) });
    },
    sentences: [...commonSentences, ...families.flatMap(({ sentences = [] }) => sentences)],
  };

  /** Who asks, if their token, their account and their device are all in order. */
  function admit(headers: Record<string, string>): Account {
    const signIn = readIdToken(headers.authorization?.replace(/^Bearer /, "") ?? "", wallClock());
    const signedIn = signIn && desk.state.accounts.get(signIn.account);
    if (!signedIn) return refuse(401, "سجّل الدخول أولاً.", "unauthorized");
    const account = accountBehind(desk.state, signedIn);
    if (!account) return refuse(401, "انتقل هذا الحساب إلى بريد آخر.", "session-revoked");
    // `refuse` throws, so nothing after it runs.
    if (account.banned) refuse(403, account.banned, "banned");

    const id = headers["x-zorva-device"];
    let device = account.devices.find((known) => known.id === id);
    if (id && !device) {
      const label = decodeURIComponent(headers["x-zorva-device-name"] ?? "") || "جهاز";
      // A new device starts unrevoked, so at its first request just the account's own mark can end
      // the session.
      device = { id, label, seenAt: now(), revokedAt: 0 };
      account.devices.push(device);
      account.securityLog.unshift({ kind: "new-device", at: now() });
    }
    // The later of the two marks counts. A sign-in from the same millisecond as the revocation is
    // refused too; it must be newer.
    if (Math.max(account.revokedAt, device?.revokedAt ?? 0) >= signIn.signedInAt)
      refuse(401, "أُنهيت هذه الجلسة. سجّل الدخول من جديد.", "session-revoked");
    if (device) Object.assign(device, { seenAt: now(), revokedAt: 0 });
    return account;
  }

  function perform(request: AppRequest, url: URL, path: string): unknown {
    const { headers } = request;
    const body = typeof request.body === "string" ? new TextEncoder().encode(request.body) : request.body;
    const isJson = headers["content-type"]?.startsWith("application/json");
    const fields: Record<string, unknown> = Object.fromEntries(url.searchParams);
    // Fields of a JSON body win over query parameters of the same name.
    if (isJson) Object.assign(fields, readJson(request.body ?? ""));
    // An action counts only in a JSON body. A post to `/messages` with the action "edit" looks for
    // "POST /messages edit".
    const action = isJson && fields.action ? ` ${fields.action}` : "";

    const { settings } = desk.state;
    // Stands before the open endpoints, so those are blocked as well; `/config` alone still
    // answers.
    if (settings.updateRequired && path !== "/config") refuse(426, "حدّث زورفا للمتابعة.", "update-required");

    const call: OpenCall = {
      desk,
      headers,
      body: body ?? new Uint8Array(),
      rest: decodeURIComponent(path.split("/").at(-1) ?? ""),
      // Missing or ill-typed input doesn't throw: `text` gives an empty string for anything but a
      // string, and `number` gives 0 for what isn't a number.
      field: (name) => fields[name],
      text: (name) => (typeof fields[name] === "string" ? fields[name] : ""),
      number: (name) => Number(fields[name]) || 0,
    };
    const names = [`${request.method} ${path}`, `${request.method} ${path.replace(/[^/]*$/, "*")}`];
    const open = names.map((name) => openEndpoints[name + action]).find(Boolean);
    if (open) return open(call);

    // A page that comes from the server asks at its start whether the web site knows its visitor.
    if (names[0] === "GET /profile" && !headers.authorization) return {};

    const me = admit(headers);
    const found = names.map((name) => endpoints[name + action]).find(Boolean);
    // Reached after `admit`, so an unknown path without a sign-in gives 401 and not 404.
    if (!found) return refuse(404, "هذه الخدمة غير موجودة.", "not-found");
    // A setting can name a whole path, whatever the action, or one action of it, as "/account
    // delete" does.
    const isSensitive = settings.stepUp.some((name) => name === path || name === path + action);
    if (isSensitive && me.verifiedUntil <= now()) refuse(401, "أكّد هويتك للمتابعة.", "step-up-required");
    return found({ ...call, me });
  }

  function answer(request: AppRequest): Answer {
    const url = new URL(request.url, "http://server");
    if (request.method === "OPTIONS") return json(204, undefined);
    if (url.pathname === "/health") return json(200, { ok: true });
    // What a browser opens itself has names of its own: the staff's site is no API.
    const path = url.pathname.startsWith("/api/") ? url.pathname.slice(4) : `/site${url.pathname}`;
    // Timed work is caught up before each request, so a jump of the clock shows its effects in the
    // very next answer.
    for (const { due } of families) due?.(desk);
    const mishap = takeMishap(mishaps, request.method, path);
    // A mishap with a status answers before the endpoint runs, so nothing changes. One with a fate
    // lets the work be done and spoils the delivery, as when an answer is lost.
    if (mishap?.status) return json(mishap.status, mishap.body ?? { error: "الخدمة متوقفة مؤقتاً.", code: "down" });
    try {
      const result = perform(request, url, path);
      const done =
        result instanceof Bytes
          ? { status: 200, headers: { ...result.headers, "content-type": result.mime }, body: result.bytes }
          : json(200, result ?? { ok: true });
      return { ...done, fate: mishap?.fate };
    } catch (error) {
      // Other errors are faults of the code and go on to the caller.
      if (!(error instanceof Refusal)) throw error;
      return { ...json(error.status, { error: error.message, code: error.code }), fate: mishap?.fate };
    }
  }

  function handle(request: AppRequest): Answer {
    const done = answer(request);
    // An endpoint's own `cache-control` replaces this default.
    const headers: Record<string, string> = { "cache-control": "no-store", ...done.headers };
    // The phone's shell serves the page from an origin of its own.
    if (request.headers.origin) {
      // Refusals pass through here too; without these headers a browser would hide the error from
      // the page.
      headers["access-control-allow-origin"] = request.headers.origin;
      headers["access-control-allow-headers"] = CORS_HEADERS;
      headers["access-control-allow-methods"] = "GET, POST";
      headers["access-control-max-age"] = "600";
    }
    return { ...done, headers };
  }

  /** Opens a live socket, or gives nothing when the token is refused. */
  function connect(token: string, socket: LiveSocket): LiveConnection | undefined {
    let me: Account;
    try {
      me = admit({ authorization: `Bearer ${token}` });
    } catch {
      return undefined;
    }
    const mine = sockets.get(me.id) ?? new Set();
    sockets.set(me.id, mine.add(socket));
    return {
      hear(text) {
        if (text === "ping") return;
        // Broken JSON reads as an empty object, so it has no `t` and is dropped below.
        const { t, scope, scopeId } = readJson(text);
        const members = desk.state.chats.get(`${scope}:${scopeId}`)?.members;
        if (t !== "typing" || scope === "channel" || !members?.has(me.id)) return;
        // The typist gets no echo of their own frame.
        const others = [...members.keys()].filter((id) => id !== me.id && !hasBlocked(desk.state, id, me.id));
        desk.tell(others, { t, scope, scopeId, from: me.id });
      },
      closed() {
        // The empty set stays in the map, which is why `isConnected` looks at its size.
        mine.delete(socket);
        me.seenAt = Math.max(me.seenAt, now());
      },
    };
  }

  function dropSockets(account?: string): void {
    for (const [owner, open] of sockets)
      if (!account || owner === account) for (const socket of [...open]) socket.close(1012, "restart");
  }

  // The order lets one command do several things: reset, move the clock, change the state, arm
  // mishaps, drop sockets, then make a call that meets all of it.
  function control(command: Command): unknown {
    refuseUnknownWishes(command);
    if (command.reset) {
      dropSockets();
      mishaps.length = 0;
      ahead = 0;
      desk.state = seed(now(), newId);
    }
    ahead += command.ahead ?? 0;
    change(desk.state, command, now());
    // Takes one mishap or a list of them.
    if (command.next) mishaps.push(...[command.next].flat());
    if (command.dropSockets === true) dropSockets();
    else if (command.dropSockets) dropSockets(findOrFail(desk.state, command.dropSockets).id);
    if (!command.call) return { ok: true };
    const { as, path, body } = command.call;
    // One millisecond ahead, so the sign-in is newer than a revocation made at this moment.
    const token = makeIdToken({ account: findOrFail(desk.state, as).id, signedInAt: now() + 1 }, wallClock());
    const result = handle({
      method: body ? "POST" : "GET",
      url: `/api${path}`,
      headers: { authorization: `Bearer ${token}`, "content-type": "application/json" },
      body: body && JSON.stringify(body),
    });
    // Bytes don't fit into a JSON answer, so their length stands for them.
    return typeof result.body === "string" ? readJson(result.body) : { bytes: result.body.length };
  }

  return {
    now,
    handle,
    connect,
    control,
    // A getter, because a plain property would still show the old state after a reset.
    get state() {
      return desk.state;
    },
  };
}

const json = (status: number, value: unknown): Answer => ({
  status,
  headers: { "content-type": "application/json; charset=utf-8" },
  body: value === undefined ? "" : JSON.stringify(value),
});

function readJson(text: string | Uint8Array): Record<string, unknown> {
  try {
    const value: unknown = JSON.parse(typeof text === "string" ? text : new TextDecoder().decode(text));
    // An array becomes an object keyed by index, and null, numbers and broken text become an empty
    // one, so callers can take fields without a check.
    return typeof value === "object" && value ? { ...value } : {};
  } catch {
    return {};
  }
}
