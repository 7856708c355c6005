/*
 * Starts a screen share and returns its stream with the means to end it. With the phone's plug-in,
 * pictures arrive as events and are turned into a track; otherwise the browser's own capture is
 * used. Either way `onEnded` only reports an end from outside, and the caller must still call
 * `stop`.
 */
import type { Clock, Device } from "../../core/device";
import { stopTracks } from "../../core/media";
import { type ScreenPlugin, screenPlugin } from "../../core/native/screen";
import { isNativeShell } from "../../core/native/shell";
import { undoListener } from "../../core/native/undoListener";
import { screenSharePreset } from "../../settings/media/presets";
import { screenVideoProfile } from "./constraints";
import { createCanvasPictures, createGeneratorPictures, hasVideoGenerator, type ScreenCaptureStats } from "./pictures";

export interface ScreenCapture {
  /** one video track */
  stream: MediaStream;
  pipeline: "browser" | "generator" | "canvas";
  /** live; only in the Android app */
  stats?: ScreenCaptureStats;
  stop(): void;
}

type Phone = Pick<Device, "clock" | "media">;

/**
 * In the app the plug-in alone decides; what the web view itself offers doesn't count.
 */
export const canShareScreen = ({ media }: Phone): boolean =>
  isNativeShell() ? screenPlugin() !== undefined : media.offers("screen");

/** `onEnded`: the person has stopped it in the system. The capture still has to be stopped. */
export function startScreenCapture(
  { clock, media }: Phone,
  onEnded: () => void,
  { pipeline }: { pipeline?: "generator" | "canvas" } = {},
): Promise<ScreenCapture> {
  const preset = screenSharePreset(screenVideoProfile());
  const plugin = screenPlugin();
  if (plugin) return captureByPlugin(clock, plugin, preset, onEnded, pipeline);
  return captureByBrowser(media, preset, onEnded);
}

type Preset = ReturnType<typeof screenSharePreset>;

async function captureByBrowser(
  media: Device["media"],
  { maxEdge, fps }: Preset,
  onEnded: () => void,
): Promise<ScreenCapture> {
  // Both edges get the same limit, so it holds for upright and wide screens alike.
  const stream = await media.screen({
    frameRate: { ideal: fps, max: 30 },
    width: { max: maxEdge },
    height: { max: maxEdge },
  });
  // A track that is stopped by script fires no "ended", so the capture's own `stop` doesn't call
  // `onEnded`.
  stream.getVideoTracks()[0]?.addEventListener("ended", onEnded);
  return { stream, pipeline: "browser", stop: () => stopTracks(stream) };
}

async function captureByPlugin(
  clock: Clock,
  plugin: ScreenPlugin,
  preset: Preset,
  onEnded: () => void,
  wished?: "generator" | "canvas",
): Promise<ScreenCapture> {
  // One object, shared: received pictures are counted here, written ones by `pictures`, and the
  // caller reads the same numbers live.
  const stats = { received: 0, written: 0, repeats: 0, hiddenFrames: 0, lastReceived: 0, lastWritten: 0 };
  const pipeline = wished ?? (hasVideoGenerator() ? "generator" : "canvas");
  const create = pipeline === "generator" ? createGeneratorPictures : createCanvasPictures;
  const pictures = create(clock, stats);
  // Listening begins before `start`, so that the first picture isn't missed.
  const listeners = [
    plugin.addListener("frame", (frame) => {
      stats.received++;
      stats.lastReceived = clock.now();
      if (frame.hidden) stats.hiddenFrames++;
      pictures.show(frame);
    }),
    plugin.addListener("stopped", onEnded),
  ];
  const release = () => {
    for (const listener of listeners) undoListener(listener)();
    pictures.close();
    stopTracks(pictures.stream);
  };
  try {
    await plugin.start(preset);
  } catch (error) {
    // Nobody gets a capture to stop after a failure, so listeners, the repeating timer and the
    // track have to go here.
    release();
    throw error;
  }
  return {
    stream: pictures.stream,
    pipeline,
    stats,
    stop() {
      release();
      plugin.stop().catch(ignore);
    },
  };
}

/** Keeps the microphone in use while the person is in another app, or gives it back. */
export async function keepScreenMicrophone(on: boolean): Promise<boolean> {
  if (!isNativeShell()) return true;
  try {
    // A missing plug-in gives `undefined`, which counts as no, like a refusal or an error.
    return (await screenPlugin()?.microphone({ on }))?.done === true;
  } catch {
    return false;
  }
}

/** What is over can't end twice. */
function ignore() {}
