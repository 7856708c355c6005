import { assistSession } from "../assist/app";
import { api, device, whileSignedIn } from "../core/app";
import type { Undo } from "../core/events";
import { everyVisible } from "../core/everyVisible";
import { answerLatch, callBridge } from "../core/native/callBridge";
import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { holdPage } from "../core/restart";
import { watch } from "../core/store";
import { audioOutput } from "../media/app";
import { createLevelMeter, createSpeakingWatcher } from "../media/capture/speaking";
import { createCallEndingQueue, ENDING_KEY } from "../media/link/endingQueue";
import { ensurePermission } from "../settings/permissions/permissions";
import { createCalls } from "./call/calls";
import { showCallToPhone } from "./call/nativeCall";
import { ring } from "./call/ring";
import { createInvitation } from "./rooms/invitation";
import { createRoomSession } from "./rooms/session";

// The app's own set of everything that calls share, made once.

export const callEndingQueue = createCallEndingQueue(device, ENDING_KEY, (id) =>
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

export const roomSession = createRoomSession({
  device,
  api,
  allow: ensurePermission,
  playAloud: audioOutput?.playAloud,
  watchSpeaking: createSpeakingWatcher({ clock: device.clock, meter: createLevelMeter }),
});

export const groupCallInvitation = createInvitation({
  device,
  session: roomSession,
  buzz: () => void navigator.vibrate?.([300, 200, 300]),
});

whileSignedIn(calls.start);
whileSignedIn(roomSession.start);
whileSignedIn(groupCallInvitation.start);
showCallToPhone(calls, callBridge, device.clock);

if (isNativeShell())
  ZorvaRuntime.addListener("push", ({ type }) => {
    if (type?.startsWith("call")) calls.look();
  }).catch(() => {
    // The next look comes by itself.
  });

let stopRinging: Undo | undefined;
watch(
  calls,
  ({ state }) => (state.step === "ringing" ? state.call.peer.id : ""),
  (personId) => {
    stopRinging?.();
    stopRinging = personId ? ring(personId, device.clock, isNativeShell() ? ZorvaRuntime : undefined) : undefined;
  },
);

let letGo: Undo | undefined;
watch(
  calls,
  ({ state }) => state.step === "idle",
  (isIdle) => {
    letGo?.();
    // A new start of the page would cut the call off.
    letGo = isIdle ? undefined : holdPage();
    // A call that was only declined leaves the room as it is.
    if (isIdle && !roomSession.get().room) audioOutput?.reset();
  },
);

/** so often a phone in a call looks whether the other one has asked for help or offered it */
const LOOK_FOR_HELP_MS = 5_000;
let stopLooking: Undo | undefined;
watch(
  calls,
  ({ state }) => (state.step === "talking" ? state.call.peer : undefined),
  (peer) => {
    stopLooking?.();
    stopLooking = peer && everyVisible(device, () => void assistSession.discover(), LOOK_FOR_HELP_MS);
    assistSession.followCall(peer && (peer.username ?? ""));
  },
);

// One speaks in one place. Whoever takes a call is in no room any more; who places one says so to all.
watch(
  calls,
  ({ state }) => state.step === "answering",
  (isTaken) => isTaken && void roomSession.leave(),
);
watch(
  roomSession,
  ({ room }) => room !== null,
  (isInRoom) => isInRoom && !["idle", "ringing"].includes(calls.get().state.step) && calls.hangUp(),
);
