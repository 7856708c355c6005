import { readPrefs } from "../../settings/prefs/prefs";
import { effectsLite } from "../../settings/prefs/rules";

interface EffectsMode {
  /** as a scene, or only as a card that says what happened */
  mode: "card" | "3d";
  lite: boolean;
}

/** How the person and the phone want gifts and entrances to be shown now. */
export function effectsMode(): EffectsMode {
  const prefs = readPrefs();
  const reduced = matchMedia("(prefers-reduced-motion: reduce)").matches;
  if (prefs.motion === "off" || (prefs.motion === "auto" && reduced)) return { mode: "card", lite: true };
  return { mode: "3d", lite: prefs.perf === "saver" || effectsLite(prefs, reduced, navigator) };
}
