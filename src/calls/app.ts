import { api, device, whileSignedIn } from "../core/app";
import { answerLatch, callBridge } from "../core/native/callBridge";
import { ZorvaRuntime } from "../core/native/runtime";
import { isNativeShell } from "../core/native/shell";
import { createLevelMeter, createSpeakingWatcher } from "../media/capture/speaking";
import { createAudioOutput } from "../media/link/audioOutput";
import { ensurePermission } from "../settings/permissions/permissions";
import { showCallToPhone } from "./call/nativeCall";
import { ring } from "./call/ring";
import { createCallsAndRooms } from "./services";

// The app's own set of everything that calls share, made once.

const runtime = isNativeShell() ? ZorvaRuntime : undefined;

/** Only the phone's own side can choose it. */
export const audioOutput = runtime && createAudioOutput(runtime);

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

runtime
  ?.addListener("push", ({ type }) => {
    if (type?.startsWith("call")) calls.look();
  })
  .catch(() => {
    // The next look comes by itself.
  });
