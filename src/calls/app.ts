import { assistSession } from "../assist/app";
import { api, device, whileSignedIn } from "../core/app";
import type { Undo } from "../core/events";
import { everyVisible } from "../core/everyVisible";
import { answerLatch, callBridge } from "../core/native/callBridge";
import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { watch } from "../core/store";
import { audioOutput } from "../media/app";
import { createLevelMeter, createSpeakingWatcher } from "../media/capture/speaking";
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
  ring: (personId) => ring(personId, device.clock, runtime),
  buzz: () => void navigator.vibrate?.([300, 200, 300]),
});

showCallToPhone(calls, callBridge, device.clock);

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

runtime
  ?.addListener("push", ({ type }) => {
    if (type?.startsWith("call")) calls.pollCall();
  })
  .catch(() => {
    // The next look comes by itself.
  });
