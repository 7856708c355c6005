import { createCalls } from "../../src/calls/call/calls";
import { createCallEndingQueue } from "../../src/calls/call/endingQueue";
import type { Device } from "../../src/core/device";
import type { Undo } from "../../src/core/events";
import { createAnswerLatch } from "../../src/core/native/callBridge";
import { createLiveEvents } from "../../src/core/server/liveEvents";
import { createLiveSocket, openLiveConnection } from "../../src/core/server/liveSocket";
import { createServer } from "../../src/core/server/server";
import { createStorage } from "../../src/core/storage/storage";
import type { PhoneOptions } from "../sim/device";
import type { createSimulatedTown } from "../sim/town";

export type Caller = ReturnType<typeof createCaller>;

/** Somebody with a phone on which the app's calls run, without its screens. */
export function createCaller(town: ReturnType<typeof createSimulatedTown>, name: string, options: PhoneOptions = {}) {
  const phone = town.phone(name, options);
  let app = startApp(phone.device);
  return {
    id: `user-${name}`,
    name,
    phone,
    get calls() {
      return app.calls;
    },
    get state() {
      return app.calls.get().state;
    },
    call: (id: string, mode: "audio" | "video" = "audio") =>
      phone.device.events.emit("voice-call", { id, name: id.replace("user-", ""), mode }),
    /** "answer" was tapped in the notification of whatever rings for this person. */
    answerNotification(id: string): void {
      if (app.latch.request(id)) phone.device.events.emit("call-answer");
    },
    /** Something else takes the whole screen for a moment, like an update that can't wait. */
    reopenScreen: () => app.reopenScreen(),
    /** The page dies in the middle of whatever it does. */
    reload(): void {
      app = startApp(phone.reload());
    },
    /** Signs out as a person does, and leaves nothing behind. */
    async signOut(): Promise<void> {
      await Promise.race([
        app.storage.endSession(),
        new Promise<void>((go) => void phone.device.clock.after(5_000, go)),
      ]);
      phone.signIn(undefined);
      app.storage.setSessionIdentity("");
      await app.storage.wipeLocalSession();
    },
  };
}

function startApp(device: Device) {
  const storage = createStorage(device);
  const { origin } = device.page;
  const server = createServer(device, storage, { origin, publicOrigin: "" });
  const live = createLiveSocket({
    open: () => openLiveConnection(device, server),
    onEvent: createLiveEvents(device).route,
    onState: () => {},
    clock: device.clock,
    random: device.random,
  });
  const endings = createCallEndingQueue(device, (id) =>
    server.api("/calls", { action: "end", id }, { keepalive: true }),
  );
  const latch = createAnswerLatch(device.clock.now);
  const calls = createCalls({ device, api: server.api, endings, latch, allow: async () => {} });
  let leaveScreen: Undo = () => {};
  const openScreen = () => {
    leaveScreen = calls.attend();
  };
  storage.whileSignedIn(() => {
    const leave = calls.start();
    openScreen();
    return leave;
  });
  const follow = () => {
    live.stop();
    if (device.page.visible() && device.identity.userId()) live.start();
  };
  device.page.onVisibility(follow);
  device.identity.onChange((id) => {
    storage.setSessionIdentity(id ?? "");
    follow();
  });
  return {
    calls,
    latch,
    storage,
    reopenScreen() {
      leaveScreen();
      openScreen();
    },
  };
}
