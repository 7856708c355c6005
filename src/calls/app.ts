/*
 * Builds the one set of calls, rooms and group invitations from the device, the API, the media
 * helpers and the assist session, then ties it to its surroundings. Changes of a call flow out to
 * the native bridge and the hidden-call flag, while pushes flow in and make the calls poll.
 */
import { assistSession } from "../assist/app";
import { api, device, whileSignedIn } from "../core/app";
import { answerLatch } from "../core/native/answerLatch";
import { callBridge } from "../core/native/callBridge";
import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { watch } from "../core/store";
import { audioOutput } from "../media/app";
import { createLevelMeter, createSpeakingWatcher } from "../media/capture/speaking";
import { hasHiddenCall } from "../settings/lock/hiddenCall";
import { ensurePermission } from "../settings/permissions/permissions";
import { showCallToPhone } from "./call/nativeCall";
import { ring } from "./call/ring";
import { createCallsAndRooms } from "./services";

// The app's own set of everything that calls share, made once.

const runtime = isNativeShell() ? ZorvaRuntime : undefined;

export const { calls, roomSession, groupCallInvitation } = createCallsAndRooms({
  device,
  api,
  whileSignedIn,
  latch: answerLatch,
  allow: ensurePermission,
  watchSpeaking: createSpeakingWatcher({ clock: device.clock, meter: createLevelMeter }),
  audioOutput,
  help: assistSession,
  ring: (personId) => ring(personId, device.clock, runtime),
  buzz: () => void navigator.vibrate?.([300, 200, 300]),
});

showCallToPhone(calls, callBridge, device.clock);
// Every step but idle counts, so a call that only rings or is being prepared sets the flag too.
watch(calls, ({ state }) => state.step !== "idle", hasHiddenCall.set);

// Outside the native shell runtime is undefined and the whole chain, the catch included, is
// skipped.
runtime
  ?.addListener("push", ({ type }) => {
    // Nothing in the push is taken over as state, it only prompts a poll; one without a type is
    // passed over.
    if (type?.startsWith("call")) calls.pollCall();
  })
  .catch(() => {
    // The next look comes by itself.
  });
