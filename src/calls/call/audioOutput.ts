import type { AudioRouteId, AudioRoutes, RuntimePlugin } from "../../core/native/runtime";
import { createStore } from "../../core/store";

export interface AudioOutputView {
  routes: AudioRoutes["routes"];
  active: AudioRouteId;
}

type Runtime = Pick<RuntimePlugin, "audioRoutes" | "requestBluetooth" | "setAudioRoute" | "resetAudio" | "setSpeaker">;

/** Where a call is heard: at the ear, aloud, or in what the person wears. A phone that refuses keeps what it had. */
export function createAudioOutput(runtime: Runtime) {
  const view = createStore<AudioOutputView>({ routes: [], active: "earpiece" });
  const enter = (part: Partial<AudioOutputView>) => view.set((now) => ({ ...now, ...part }));

  async function load(): Promise<void> {
    try {
      let found = await runtime.audioRoutes();
      if (found.needsBluetooth) {
        await runtime.requestBluetooth().catch(ignore);
        found = await runtime.audioRoutes();
      }
      enter({ routes: found.routes, active: found.active ?? view.get().active });
    } catch {
      // The menu stays as it was.
    }
  }

  return {
    ...view,
    load,
    async choose(id: AudioRouteId): Promise<void> {
      try {
        await runtime.setAudioRoute({ id });
        enter({ active: id });
      } catch {
        await load();
      }
    },
    /** No call is there any more. */
    reset(): void {
      enter({ active: "earpiece" });
      runtime.resetAudio().catch(() => runtime.setSpeaker({ on: false }).catch(ignore));
    },
  };
}

/** The sound stays where it is. */
function ignore() {}
