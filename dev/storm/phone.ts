import { createChats } from "../../src/chat/services";
import type { Thread } from "../../src/chat/thread/types";
import type { Device } from "../../src/core/device";
import type { ChatScope } from "../../src/core/records";
import { createServer } from "../../src/core/server/server";
import { createUploads } from "../../src/core/server/uploads";
import { createStorage } from "../../src/core/storage/storage";
import type { PhoneOptions } from "../sim/device";
import type { createSimulatedTown } from "../sim/town";
import { createLive } from "./session";

type Town = ReturnType<typeof createSimulatedTown>;

export type Person = ReturnType<typeof createPerson>;

/** Somebody with a phone on which the app's chats run, without its screens. */
export function createPerson(town: Town, name: string, options: PhoneOptions = {}) {
  const id = `user-${name}`;
  const phone = town.phone(name, options);
  let app = startApp(phone.device);
  let since = 0;
  let open: { thread: Thread; close(): void } | undefined;

  function openChat(scope: ChatScope, scopeId: string): Thread {
    open?.close();
    const thread = app.chats.openThread({ scope, scopeId, me: { id, name } });
    open = { thread, close: thread.open() };
    since = town.clock.now();
    return thread;
  }

  return {
    id,
    name,
    phone,
    /** as it runs since the last reload */
    get app() {
      return app;
    },
    openChat,
    closeChat(): void {
      open?.close();
      open = undefined;
    },
    /** what the phone still has to send in the open chat */
    unsent: () => (open ? app.chats.sendQueue.unsentIn(open.thread.chat) : []),
    /** when the open chat was opened */
    get since() {
      return since;
    },
    get thread() {
      return open?.thread;
    },
    /** The page dies in the middle of whatever it does. The chats are closed afterwards. */
    reload(): void {
      open = undefined;
      app = startApp(phone.reload());
    },
  };
}

function startApp(device: Device) {
  const storage = createStorage(device);
  storage.setSessionIdentity(device.identity.userId() ?? "");
  device.identity.onChange((id) => storage.setSessionIdentity(id ?? ""));
  const { origin } = device.page;
  const server = createServer(device, storage, { origin, publicOrigin: "" });
  server.noteServerFeatures({ resumableUpload: true, uploadDigest: true });
  const uploads = createUploads(device, server, storage);
  const live = createLive(device, server);
  const follow = (isVisible: boolean) => (isVisible ? live.start() : live.stop());
  follow(device.page.visible());
  device.page.onVisibility(follow);
  const chats = createChats({
    device,
    storage,
    server,
    uploads,
    live,
    translateText: async (text) => text,
    copyText: async () => {},
    feelHold: () => {},
  });
  return { chats, storage, api: server.api };
}
