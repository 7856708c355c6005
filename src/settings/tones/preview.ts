/*
 * Passes tone previews and the phone's sound picker to the native runtime; outside the native
 * shell the preview calls do nothing, while choosing a device tone throws.
 */
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";

export async function playTonePreview(spec: string, call: boolean): Promise<void> {
  if (isNativeShell()) await ZorvaRuntime.previewTone({ spec, call });
}

/**
 * Swallows failures, so callers may drop the promise with void; playTonePreview lets them through.
 */
export async function stopTonePreview(): Promise<void> {
  if (!isNativeShell()) return;
  await ZorvaRuntime.stopPreview().catch(() => {
    // It ends by itself.
  });
}

/** Opens the phone's own list of sounds. */
export async function chooseDeviceTone(call: boolean, current: string) {
  if (!isNativeShell()) throw new Error("نغمات الجهاز متاحة في تطبيق أندرويد.");
  return ZorvaRuntime.pickDeviceTone({ call, current });
}
