import { createCalls } from "../../src/calls/call/calls";
import type { Device } from "../../src/core/device";
import type { Undo } from "../../src/core/events";
import { createAnswerLatch } from "../../src/core/native/callBridge";
import { createCallEndingQueue, ENDING_KEY } from "../../src/media/link/endingQueue";
import type { PhoneOptions } from "../sim/device";
import type { createSimulatedTown } from "../sim/town";
import { signOut, startSession } from "./session";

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
    signOut: () => signOut(phone, () => app.storage),
  };
}

function startApp(device: Device) {
  const { storage, api } = startSession(device);
  const endings = createCallEndingQueue(device, ENDING_KEY, (id) =>
    api("/calls", { action: "end", id }, { keepalive: true }),
  );
  const latch = createAnswerLatch(device.clock.now);
  const calls = createCalls({ device, api, endings, latch, allow: async () => {} });
  let leaveScreen: Undo = () => {};
  const openScreen = () => {
    leaveScreen = calls.attend();
  };
  storage.whileSignedIn(() => {
    const leave = calls.start();
    openScreen();
    return leave;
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
