/*
 * Builds a real thread on a test device whose network is a small message server in memory. The
 * request handler and `write` share one array, so a message that a test writes is found by the
 * thread's next request.
 */
import type { ChatScope, Message } from "../../core/records";
import { createServer } from "../../core/server/server";
import { createStorage } from "../../core/storage/storage";
import { createTestDevice } from "../../core/testDevice";
import { createChats } from "../services";

const PAGE = 100;
const APART = 20 * 60_000;

/** A chat of so many messages, and the server that has them. `posted`: all that was told to it. */
export function createTestChat(count: number, scope: ChatScope = "dm", scopeId = "me~peer") {
  const messages: Message[] = [];
  const posted: string[] = [];
  // A POST without an `action` adds a message from "me"; one with an `action` is only recorded in
  // `posted`. Either way the answer carries the id of the newest message.
  const { device, pass } = createTestDevice((url, { method, body }) => {
    const { searchParams } = new URL(url);
    if (method === "POST") {
      posted.push(String(body));
      const { text, action } = JSON.parse(String(body));
      if (!action) write("me", text);
      return Response.json({ id: messages.at(-1)?.id });
    }
    const before = searchParams.get("beforeId");
    // The message named by `beforeId` is itself left out. With 250 messages the first page is 150
    // to 249 and has more; asking before `m00150` gives 50 to 149, and the next page, 0 to 49, is
    // the last.
    const end = before ? messages.findIndex(({ id }) => id === before) : messages.length;
    const start = Math.max(0, end - PAGE);
    const page = { messages: messages.slice(start, end), hasMore: start > 0 };
    return Response.json({ ...page, serverTime: device.clock.now() });
  });
  // Both id and time come from the length before the push. With a count of 3 the messages are 60,
  // 40 and 20 minutes old, and the first one written afterwards is dated now.
  const write = (sender: string, text: string) =>
    messages.push({
      id: `m${String(messages.length).padStart(5, "0")}`,
      sender,
      name: sender,
      text,
      created_at: device.clock.now() + (messages.length - count) * APART,
    });
  // Every third message is from "me", and the varying number of words gives texts of different
  // lengths.
  for (let index = 0; index < count; index++)
    write(index % 3 ? "peer" : "me", `${index} ${"hello ".repeat((index * 7) % 40)}`);

  const storage = createStorage(device);
  const { openThread } = createChats({
    device,
    storage,
    server: createServer(device, storage, { origin: device.page.origin, publicOrigin: "" }),
    uploads: { uploadLarge: async () => ({ id: "" }), uploadResumes: () => false },
    live: { isConnected: () => false, typing: () => {} },
    translateText: async (text) => text,
    copyText: async () => {},
    feelHold: () => {},
  });
  const thread = openThread({ scope, scopeId, me: { id: "me", name: "me" } });
  return { thread, pass, write, posted };
}
