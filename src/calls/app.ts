import { api, device, whileSignedIn } from "../core/app";
import type { Undo } from "../core/events";
import { answerLatch, callBridge } from "../core/native/callBridge";
import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { holdPage } from "../core/restart";
import { watch } from "../core/store";
import { ensurePermission } from "../settings/permissions/permissions";
import { createAudioOutput } from "./call/audioOutput";
import { createCalls } from "./call/calls";
import { createCallEndingQueue } from "./call/endingQueue";
import { showCallToPhone } from "./call/nativeCall";
import { ring } from "./call/ring";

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

/** Only the phone's own side can choose it. */
export const audioOutput = isNativeShell() ? createAudioOutput(ZorvaRuntime) : undefined;

whileSignedIn(calls.start);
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
    if (isIdle) audioOutput?.reset();
  },
);
