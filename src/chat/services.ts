import { splitChatRef } from "../core/chatRef";
import type { Device } from "../core/device";
import type { LiveSocket } from "../core/server/liveSocket";
import type { Server } from "../core/server/server";
import type { createUploads } from "../core/server/uploads";
import type { Storage } from "../core/storage/storage";
import { sendQueueOptions } from "./send/appQueue";
import { createOutbox } from "./send/outbox";
import { createSendQueue } from "./send/queue";
import { createWaiting } from "./send/waiting";
import { forgetUnkept, hasDrafts } from "./thread/drafts";
import { dropExpired } from "./thread/expired";
import { createChatStore } from "./thread/messageSync";
import type { ThreadDeps } from "./thread/state";
import { createThread } from "./thread/thread";
import type { Thread, ThreadChat } from "./thread/types";

interface ChatServices {
  device: Device;
  storage: Pick<
    Storage,
    | "deviceOwner"
    | "generation"
    | "localKeys"
    | "localRead"
    | "localRemove"
    | "localWrite"
    | "whileSignedIn"
    | "rowSealing"
    | "secureStoreUsable"
    | "snapshotKey"
  >;
  server: Pick<Server, "api" | "cached">;
  uploads: Pick<ReturnType<typeof createUploads>, "uploadLarge" | "uploadResumes">;
  live: Pick<LiveSocket, "isConnected" | "typing">;
  /** keeps an uploaded file at hand for showing it */
  rememberFile?(fileId: string, file: File): void;
  translateText: ThreadDeps["translateText"];
  copyText: ThreadDeps["copyText"];
  feelHold: ThreadDeps["feelHold"];
}

/** What all chats of one phone share: their messages, the way out, and what waits to go. */
export function createChats(services: ChatServices) {
  const { device, storage, server, uploads, live } = services;
  const getChatStore = createChatStore(device, storage, server);
  const outbox = createOutbox(device.storage, storage, device.uuid());
  const sendQueue = createSendQueue(
    sendQueueOptions({ device, api: server.api, ...uploads, remember: services.rememberFile }),
    outbox,
  );
  // A message still on its way would go out in the name of who signs in next.
  storage.whileSignedIn(() => sendQueue.endSession);
  storage.whileSignedIn(() => () => forgetUnkept(device.storage));
  storage.whileSignedIn(createWaiting({ device, outbox, queue: sendQueue }));

  const { translateText, copyText, feelHold } = services;
  const deps: ThreadDeps = {
    device,
    api: server.api,
    storage,
    store: getChatStore,
    queue: sendQueue,
    live,
    translateText,
    copyText,
    feelHold,
  };
  return {
    /** What the phone holds of a chat's messages goes, whether the chat is open or not. */
    async forgetChat(key: string): Promise<void> {
      const [scope, id] = splitChatRef(key) ?? [];
      if (!scope || !id) return;
      await storage.localWrite(storage.snapshotKey(scope, id), null);
      await (await getChatStore()).forget(scope, id);
    },
    /** Whether a sign-out would take something with it that nobody has sent. */
    hasUnsent: async (): Promise<boolean> =>
      hasDrafts(device.storage) || (await outbox.hasFiles(storage.deviceOwner())),
    /** Once after the start, for the chats that the person has. */
    dropExpired: async (chats: string[], now: number) =>
      dropExpired(storage, await getChatStore(), device.cache, chats, now),
    getChatStore,
    sendQueue,
    openThread: (chat: ThreadChat): Thread => createThread(deps, chat),
  };
}
