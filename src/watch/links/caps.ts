/** The controls that a medium's player has. */
type PlayerControl =
  "play" | "seek" | "volume" | "rate" | "quality" | "loop" | "fullscreen" | "pip" | "subtitles" | "gestures";

/**
 * Holds a boolean for each control, so a reader can test a control directly instead of treating an
 * absent key as "no".
 */
export type PlayerCaps = Readonly<Record<PlayerControl, boolean>>;

/**
 * Repeats the union above as values, since types don't exist at run time. The compiler refuses a
 * name outside the union but doesn't notice one left out: capsWith would then build an object
 * without that key, and its cast would hide the gap. A new control has to be added in both places.
 */
const CONTROLS: PlayerControl[] = [
  "play",
  "seek",
  "volume",
  "rate",
  "quality",
  "loop",
  "fullscreen",
  "pip",
  "subtitles",
  "gestures",
];

/**
 * Walks CONTROLS rather than the arguments, so the controls that aren't named are written as
 * false. capsWith("fullscreen") gives fullscreen true and the nine others false; argument order
 * and duplicates make no difference.
 */
export const capsWith = (...able: PlayerControl[]): PlayerCaps =>
  Object.fromEntries(CONTROLS.map((control) => [control, able.includes(control)])) as PlayerCaps;

/**
 * With no arguments every control is false. watchLinkResult falls back to this for a link that
 * can't play here and for a spec without caps.
 */
export const NO_CONTROL_CAPS = capsWith();
/**
 * Quality and subtitles stay false here.
 */
export const VIDEO_FILE_CAPS = capsWith("play", "seek", "volume", "rate", "loop", "fullscreen", "pip", "gestures");
/**
 * The same as a video file without what needs a picture: fullscreen, pip and gestures.
 */
export const AUDIO_FILE_CAPS = capsWith("play", "seek", "volume", "rate", "loop");
export const IMAGE_CAPS = capsWith("fullscreen");
export const YOUTUBE_CAPS = capsWith("play", "seek", "volume", "rate", "loop", "fullscreen");
/**
 * Narrower than YouTube's although both providers are "sync-embed": volume, rate and loop stay
 * false, so controls can't be derived from the mode.
 */
export const TIKTOK_CAPS = capsWith("play", "seek", "fullscreen");
export const EMBED_PAGE_CAPS = capsWith("fullscreen");

/**
 * "none" has no entry in playerEngines, so it must be ruled out before an engine is looked up
 * there.
 */
export type PlayerEngine = "html5" | "iframe" | "media3" | "none";

/** What can play here. The phone's own player is found out about once the watch tab opens. */
export const playerEngines = { html5: true, iframe: true, media3: false };

/**
 * Changes the object that the whole app shares. watchLinkResult reads it at each call, so a result
 * built earlier keeps its old mode and playable until the link is classified again.
 */
export function setPlayerEngine(engine: keyof typeof playerEngines, on: boolean): void {
  playerEngines[engine] = on;
}
