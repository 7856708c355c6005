import type { Undo } from "../../core/events";
import { type AudioRouteId, type AudioRoutes, ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";

/** Nothing in a browser, or when the phone doesn't tell. */
export const readAudioRoutes = async (): Promise<AudioRoutes | undefined> =>
  isNativeShell() ? ZorvaRuntime.audioRoutes().catch(() => undefined) : undefined;

export const chooseAudioRoute = (id: AudioRouteId): Promise<unknown> => ZorvaRuntime.setAudioRoute({ id });

/** The phone does one after the other, so that a room that was left doesn't silence the next. */
let last: Promise<unknown> = Promise.resolve();
const next = (step: () => Promise<unknown>) => {
  last = last.then(step).catch(() => {
    // It is heard as it was before.
  });
};

/** In a room one holds the phone in the hand, unless the sound goes to a headset. Gives the way back. */
export function playAloud(): Undo {
  if (!isNativeShell()) return () => {};
  next(async () => {
    const { active } = await ZorvaRuntime.audioRoutes();
    await chooseAudioRoute(active === "bluetooth" || active === "wired" ? active : "speaker");
  });
  return () => next(() => ZorvaRuntime.resetAudio().catch(() => ZorvaRuntime.setSpeaker({ on: false })));
}
