import type { Thread } from "../../src/chat/thread/types";
import type { Device } from "../../src/core/device";
import { everyVisible } from "../../src/core/everyVisible";
import type { ChatScope } from "../../src/core/records";
import { startApp } from "../sim/app";
import type { PhoneOptions } from "../sim/device";
import { signOut } from "../sim/session";
import type { createSimulatedTown } from "../sim/town";

const ASK_MS = 6_000;

type Town = ReturnType<typeof createSimulatedTown>;

export type Person = ReturnType<typeof createPerson>;

/** The app as it runs: whatever page it shows, it asks the server for something every few seconds. */
function start(device: Device) {
  const app = startApp(device);
  everyVisible(device, () => void app.api("/chats").catch(() => {}), ASK_MS);
  return app;
}

/** Somebody with a phone on which the app runs, without its screens. */
export function createPerson(town: Town, name: string, options: PhoneOptions = {}) {
  const id = `user-${name}`;
  const phone = town.phone(name, options);
  let app = start(phone.device);
  let since = 0;
  let open: { thread: Thread; close(): void } | undefined;

  function openChat(scope: ChatScope, scopeId: string): Thread {
    open?.close();
    const thread = app.chats.openThread({ scope, scopeId, me: { id, name } });
    open = { thread, close: thread.open() };
    since = town.clock.now();
    return thread;
  }

  const closeChat = () => {
    open?.close();
    open = undefined;
  };

  return {
    id,
    name,
    phone,
    /** as it runs since the last reload */
    get app() {
      return app;
    },
    openChat,
    closeChat,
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
      app = start(phone.reload());
    },
    signOut(): Promise<void> {
      closeChat();
      return signOut(phone, () => app.storage);
    },
  };
}
