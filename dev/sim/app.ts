/*
 * Wires chats, calls, rooms and remote help together on a given device, over one signed-in
 * session. What would need a real phone, such as ringing, loudness or permission questions, is
 * replaced by stubs that answer at once. Help is built before calls and rooms, because they take
 * it in. The attending of calls and help starts with a sign-in, and a caller can end and restart
 * it through the returned object.
 */
import { openHelperLink } from "../../src/assist/session/helperLink";
import { openOwnerLink } from "../../src/assist/session/ownerLink";
import type { AssistPlugin } from "../../src/assist/session/plugin";
import { createAssistSession } from "../../src/assist/session/session";
import { createCallsAndRooms } from "../../src/calls/services";
import { createChats } from "../../src/chat/services";
import type { Device } from "../../src/core/device";
import { type Undo, undoAll } from "../../src/core/events";
import { createAnswerLatch } from "../../src/core/native/answerLatch";
import { createUploads } from "../../src/core/server/uploads";
import { startScreenCapture } from "../../src/media/capture/screen";
import { createSpeakingWatcher } from "../../src/media/capture/speaking";
import { newTrack } from "./media/tracks";
import { startSession } from "./session";

export type App = ReturnType<typeof startApp>;

/** The app's families on one phone, as they meet there, without their screens. */
export function startApp(device: Device, { assist }: { assist?: AssistPlugin | undefined } = {}) {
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
    // Reads as silence. Closing takes it out of the set, so whatever remains there was left open.
    const own = { read: () => 0, close: () => void meters.delete(own) };
    meters.add(own);
    return own;
  };
  const help = createAssistSession({
    device,
    api: server.api,
    allow: async () => {},
    plugin: assist,
    startCapture: (onEnded) => startScreenCapture(device, onEnded),
    async startDeviceSound() {
      // The id comes from the device's own uuid, so a seeded run gets the same one again.
      const track = newTrack("audio", device.uuid());
      return { track, stop: () => track.stop() };
    },
    keepMicrophone: async () => true,
    playAloud: undefined,
    openOwnerLink,
    openHelperLink,
  });
  storage.whileSignedIn(help.start);
  const { calls, roomSession } = createCallsAndRooms({
    device,
    api: server.api,
    whileSignedIn: storage.whileSignedIn,
    latch,
    allow: async () => {},
    help,
    watchSpeaking: createSpeakingWatcher({ clock: device.clock, meter, every: 10_000 }),
    ring: () => () => {},
    buzz: () => {},
  });

  // Does nothing until the first sign-in has opened a screen.
  let leaveScreen: Undo = () => {};
  // Overwrites the earlier undo, so whoever opens again must call leaveScreen first, or the old
  // attendance could no longer be ended.
  const openScreen = () => {
    leaveScreen = undoAll([calls.attend(), help.attend()]);
  };
  let isSignedIn = false;
  storage.whileSignedIn(() => {
    isSignedIn = true;
    openScreen();
    // The returned function is the undo for signing out, and it puts the flag back.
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
    help,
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
