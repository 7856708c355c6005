// nothing here is translated: a server for tests
import type { Message, MessagesAnswer } from "../../core/records";
import { createServer } from "../../core/server/server";
import { createStorage } from "../../core/storage/storage";
import { createTestDevice } from "../../core/testDevice";
import { createChats } from "../services";
import type { ThreadRights } from "./types";

/**
 * What was asked, as loose fields: the JSON of a body or the query of a read. A body without an
 * `action` is a message being sent, which is how `serve` tells it from a change.
 */
type Body = Record<string, unknown> & { action?: string };

/**
 * A phone with one private chat, "ali~me", and its server. `next` has answers that take the place of the server's, by
 * what is asked: "page", "older", "search", "send" or the action of a change.
 */
export function createWorld(count = 3, pageSize = 100) {
  const messages: Message[] = [];
  const requests: (Body & { kind: string; as?: string })[] = [];
  // Each planned answer serves once, in order; when the list for a kind is used up, the server
  // answers by itself again.
  const next = new Map<string, (Response | Promise<Response>)[]>();
  const watchers = new Set<(isVisible: boolean) => void>();
  let isVisible = true;
  let findNetwork = () => {};
  let ids = 0;

  function serve(url: string, { body }: RequestInit): Response | Promise<Response> {
    const { pathname, searchParams } = new URL(url);
    // Answered before anything is recorded, so this question doesn't show in `requests` or
    // `asked()`.
    if (pathname === "/api/social") return Response.json({ friends: [{ id: "ali" }], requests: [], pending: [] });
    const fields: Body = body ? JSON.parse(String(body)) : Object.fromEntries(searchParams);
    const read = searchParams.has("q") ? "search" : searchParams.has("before") ? "older" : "page";
    const kind = body ? (fields.action ?? "send") : read;
    requests.push({ ...fields, kind, as: test.phone.user });
    const planned = next.get(kind)?.shift();
    // A planned answer takes the place of the effect as well: a planned "send" writes no message,
    // so a test that wants it on the server calls `write` itself.
    if (planned) return planned;
    if (kind === "send") return Response.json({ id: write("me", String(fields.text)).id });
    // Other changes, such as "read" or "edit", land here too: they get the page and leave
    // `messages` as it is.
    return Response.json(page());
  }
  // The newest messages up to `pageSize`: with 4 messages and a size of 3, these are m1 to m3, and
  // `hasMore` is true.
  const page = (): MessagesAnswer => ({
    messages: messages.slice(-pageSize),
    hasMore: messages.length > pageSize,
    serverTime: test.device.clock.now(),
  });

  const test = createTestDevice(serve);
  test.phone.user = "me";
  const device = {
    ...test.device,
    uuid: () => `id-${++ids}`,
    network: {
      ...test.device.network,
      onOnline(run: () => void) {
        findNetwork = run;
        return () => {};
      },
    },
    page: {
      ...test.device.page,
      visible: () => isVisible,
      onVisibility(run: (isVisible: boolean) => void) {
        watchers.add(run);
        return () => void watchers.delete(run);
      },
    },
  };

  function write(sender: string, text: string): Message {
    // Times rise strictly though the clock may stand still: at 1,000, three writes get 1,000,
    // 1,001 and 1,002, so the order by time is certain.
    const created_at = Math.max(device.clock.now(), (messages.at(-1)?.created_at ?? 0) + 1);
    const message = { id: `m${messages.length}`, sender, name: sender, text, created_at };
    messages.push(message);
    return message;
  }
  for (let index = 0; index < count; index++) write("ali", `${index}`);

  /** A run of the app. */
  function start() {
    // New storage and new chats over the same device: what the phone keeps passes from one run to
    // the next, what was in memory doesn't.
    const storage = createStorage(device);
    const chats = createChats({
      device,
      storage,
      server: createServer(device, storage, { origin: "https://app.test", publicOrigin: "" }),
      uploads: { uploadLarge: async () => ({ id: "file" }), uploadResumes: () => false },
      live: { isConnected: () => true, typing: () => {} },
      translateText: async (text) => `(${text})`,
      copyText: async () => {},
      feelHold: () => {},
    });
    function open(rights: ThreadRights = {}, me = "me") {
      storage.setSessionIdentity(me);
      const thread = chats.openThread({ scope: "dm", scopeId: "ali~me", me: { id: me, name: me } });
      thread.setRights(rights);
      return {
        ...thread,
        close: thread.open(),
        texts: () => thread.get().rows.map(({ message }) => message.text),
        say(text: string) {
          thread.actions.type(text, text.length);
          thread.actions.sendFromComposer();
        },
      };
    }
    return { ...chats, storage, open };
  }

  return {
    ...test,
    device,
    messages,
    next,
    requests,
    page,
    write,
    start,
    /** what was asked since the last call */
    asked: () => requests.splice(0).map(({ kind }) => kind),
    push: () => device.events.emit("push"),
    show(now: boolean) {
      // Set before the watchers run, so one that asks `visible()` hears the new value.
      isVisible = now;
      for (const run of watchers) run(now);
    },
    findNetwork: () => findNetwork(),
  };
}

/** An answer that comes when the test says so. */
export function heldAnswer() {
  let give: (answer: Response) => void = () => {};
  const answer = new Promise<Response>((resolve) => {
    give = resolve;
  });
  return { answer, give: (body: unknown) => give(Response.json(body)) };
}

export const refusal = (status: number, error = "مرفوض") => Response.json({ error }, { status });
/**
 * Fails as `fetch` does without a network, by rejecting; `refusal` is an answer with a status,
 * which the thread shows differently.
 */
export const cutOff = () => Promise.reject<Response>(new TypeError("Failed to fetch"));
