import { api, device, whileSignedIn } from "../core/app";
import type { Undo } from "../core/events";
import { answerLatch, callBridge } from "../core/native/callBridge";
import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { holdPage } from "../core/restart";
import { watch } from "../core/store";
import { createLevelMeter, createSpeakingWatcher } from "../media/capture/speaking";
import { ensurePermission } from "../settings/permissions/permissions";
import { createCalls } from "./call/calls";
import { createCallEndingQueue } from "./call/endingQueue";
import { showCallToPhone } from "./call/nativeCall";
import { createInvitation } from "./rooms/invitation";
import { createRoomSession } from "./rooms/session";
import { playAloud } from "./rooms/speaker";

// The app's own set of everything that calls share, made once.

export const callEndingQueue = createCallEndingQueue(device, (id) =>
  // It is carried out even while the page goes away.
  api("/calls", { action: "end", id }, { keepalive: true }),
);

export const calls = createCalls({
  device,
  api,
  endings: callEndingQueue,
  latch: answerLatch,
  allow: ensurePermission,
});

whileSignedIn(calls.start);
showCallToPhone(calls, callBridge, device.clock);

if (isNativeShell())
  ZorvaRuntime.addListener("push", ({ type }) => {
    if (type?.startsWith("call")) calls.look();
  }).catch(() => {
    // The next look comes by itself.
  });

// A new start of the page would cut the call off.
let letGo: Undo | undefined;
watch(
  calls,
  ({ state }) => state.step !== "idle",
  (isBusy) => {
    letGo?.();
    letGo = isBusy ? holdPage() : undefined;
  },
);

export const roomSession = createRoomSession({
  device,
  api,
  allow: ensurePermission,
  playAloud,
  watchSpeaking: createSpeakingWatcher({ clock: device.clock, meter: createLevelMeter }),
});

whileSignedIn(roomSession.start);

export const groupCallInvitation = createInvitation({
  device,
  session: roomSession,
  buzz: () => void navigator.vibrate?.([300, 200, 300]),
});

whileSignedIn(groupCallInvitation.start);

// Whoever takes a call is in no room any more. Who places one says so to all.
watch(
  calls,
  ({ state }) => state.step === "answering",
  (isTaken) => isTaken && void roomSession.leave(),
);
