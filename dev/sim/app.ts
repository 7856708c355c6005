import { createCallsAndRooms } from "../../src/calls/services";
import { createChats } from "../../src/chat/services";
import type { Device } from "../../src/core/device";
import type { Undo } from "../../src/core/events";
import { createAnswerLatch } from "../../src/core/native/callBridge";
import { createUploads } from "../../src/core/server/uploads";
import { createSpeakingWatcher } from "../../src/media/capture/speaking";
import { startSession } from "./session";

export type App = ReturnType<typeof startApp>;

/** The app's families on one phone, as they meet there, without their screens. */
export function startApp(device: Device) {
  const { storage, server, live } = startSession(device);
  server.noteServerFeatures({ resumableUpload: true, uploadDigest: true });
  const chats = createChats({
    device,
    storage,
    server,
    uploads: createUploads(device, server, storage),
    live,
    translateText: async (text) => text,
    copyText: async () => {},
    feelHold: () => {},
  });

  const latch = createAnswerLatch(device.clock.now);
  /** what measures loudness and was not closed */
  const meters = new Set<object>();
  const meter = () => {
    const own = { read: () => 0, close: () => void meters.delete(own) };
    meters.add(own);
    return own;
  };
  const { calls, roomSession } = createCallsAndRooms({
    device,
    api: server.api,
    whileSignedIn: storage.whileSignedIn,
    latch,
    allow: async () => {},
    watchSpeaking: createSpeakingWatcher({ clock: device.clock, meter, every: 10_000 }),
    ring: () => () => {},
    buzz: () => {},
  });

  let leaveScreen: Undo = () => {};
  const openScreen = () => {
    leaveScreen = calls.attend();
  };
  let isSignedIn = false;
  storage.whileSignedIn(() => {
    isSignedIn = true;
    openScreen();
    return () => {
      isSignedIn = false;
    };
  });

  return {
    storage,
    api: server.api,
    chats,
    calls,
    rooms: roomSession,
    latch,
    meters,
    /** the app knows who uses it */
    isSignedIn: () => isSignedIn,
    /** Something else takes the whole screen for a moment, like an update that can't wait. */
    reopenScreen() {
      leaveScreen();
      openScreen();
    },
  };
}
