import { readPrefs } from "../../settings/prefs/prefs";

interface EffectsMode {
  /** as a scene, or only as a card that says what happened */
  mode: "card" | "3d";
  lite: boolean;
}

/** How the person and the phone want gifts and entrances to be shown now. A phone that was found too slow moves nothing. */
export function effectsMode(): EffectsMode {
  const { motion, fx } = document.documentElement.dataset;
  if (motion === "off") return { mode: "card", lite: true };
  return { mode: "3d", lite: fx === "lite" || readPrefs().perf === "saver" };
}
