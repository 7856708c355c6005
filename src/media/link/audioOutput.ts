import type { Undo } from "../../core/events";
import type { AudioRouteId, AudioRoutes, RuntimePlugin } from "../../core/native/runtime";
import { createStore } from "../../core/store";

interface AudioOutputView {
  routes: AudioRoutes["routes"];
  active: AudioRouteId;
}

type Runtime = Pick<RuntimePlugin, "audioRoutes" | "requestBluetooth" | "setAudioRoute" | "resetAudio" | "setSpeaker">;

/** Where people are heard: at the ear, aloud, or in what the person wears. A phone that refuses keeps what it had. */
export function createAudioOutput(runtime: Runtime) {
  const view = createStore<AudioOutputView>({ routes: [], active: "earpiece" });
  /** how many things play aloud */
  let aloud = 0;
  const enter = (part: Partial<AudioOutputView>) => view.set((now) => ({ ...now, ...part }));

  /** The phone may have to ask whether the app may use Bluetooth. */
  async function loadAudioRoutes(mayAsk = true): Promise<void> {
    try {
      let found = await runtime.audioRoutes();
      if (found.needsBluetooth && mayAsk) {
        await runtime.requestBluetooth().catch(ignore);
        found = await runtime.audioRoutes();
      }
      enter({ routes: found.routes, active: found.active ?? view.get().active });
    } catch {
      // The menu stays as it was.
    }
  }

  async function chooseAudioRoute(id: AudioRouteId): Promise<void> {
    try {
      await runtime.setAudioRoute({ id });
      enter({ active: id });
    } catch {
      await loadAudioRoutes();
    }
  }

  /** Nobody is to be heard any more. */
  function reset(): void {
    enter({ active: "earpiece" });
    runtime.resetAudio().catch(() => runtime.setSpeaker({ on: false }).catch(ignore));
  }

  return {
    ...view,
    loadAudioRoutes,
    chooseAudioRoute,
    reset,
    /** For talk during which nobody holds the phone to the ear. Gives the way back. */
    playAloud(): Undo {
      let isOver = false;
      aloud++;
      void loadAudioRoutes(false).then(() => {
        const { active } = view.get();
        if (!isOver) void chooseAudioRoute(active === "earpiece" ? "speaker" : active);
      });
      return () => {
        if (isOver) return;
        isOver = true;
        if (--aloud === 0) reset();
      };
    },
  };
}

/** The sound stays where it is. */
function ignore() {}
