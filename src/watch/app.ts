import { nativePlugin } from "../core/native/shell";
import { createNativePlayer, type ZorvaPlayerPlugin } from "./stage/nativePlayer";

/** Looked for when the screen is made: nothing before needs to know. */
export const nativePlayerAdapter = createNativePlayer({ plugin: nativePlugin<ZorvaPlayerPlugin>("ZorvaPlayer") });
