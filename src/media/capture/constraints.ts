/*
 * Turns the stored preferences into what is asked of microphone, camera and screen. They are read
 * at each call, so a change counts from the next request on.
 */
import { micConstraints } from "../../settings/media/audio";
import type { VideoQuality } from "../../settings/media/choices";
import {
  captureSize,
  isStrongDevice,
  isWeakDevice,
  type VideoProfile,
  videoProfileFor,
} from "../../settings/media/presets";
import { readPrefs } from "../../settings/prefs/prefs";

function profileOf(quality: VideoQuality): VideoProfile {
  const clues = typeof navigator === "undefined" ? {} : navigator;
  return videoProfileFor(quality, { weak: isWeakDevice(clues), strong: isStrongDevice(clues) });
}

export function callVideoProfile(): VideoProfile {
  // Data saving wins over the chosen quality, here and for the shared screen.
  const { dataSaverCalls, callQuality } = readPrefs();
  return profileOf(dataSaverCalls ? "saver" : callQuality);
}

export function screenVideoProfile(): VideoProfile {
  const { dataSaverCalls, screenQuality } = readPrefs();
  return profileOf(dataSaverCalls ? "saver" : screenQuality);
}

export const callMicConstraints = (): MediaTrackConstraints => micConstraints(readPrefs().noise);

export type CameraFacing = "user" | "environment";

export function cameraConstraints(facing: CameraFacing): MediaTrackConstraints {
  // Sizes are only ideals, so a camera without them still opens. The rate's upper limit is never
  // below 24: a profile of 15 allows 24, one of 30 allows 30.
  const { width, height, frameRate } = captureSize(callVideoProfile());
  return {
    facingMode: { ideal: facing },
    width: { ideal: width },
    height: { ideal: height },
    frameRate: { ideal: frameRate, max: Math.max(frameRate, 24) },
  };
}
