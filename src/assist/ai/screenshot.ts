import type { Clock, Device } from "../../core/device";
import { undoAll } from "../../core/events";
import { stopTracks } from "../../core/media";
import type { ScreenPlugin } from "../../core/native/screen";
import { undoListener } from "../../core/native/undoListener";
import { pause } from "../../core/pause";
import { shrinkImageToJpeg } from "../../media/files/prepare/image";

const CAPTURE = { maxEdge: 1_280, fps: 1, quality: 75 };
/** The first picture of a shared screen may still be black. */
const FIRST_PICTURE_MS = 300;

export interface BackgroundCapture {
  /** the latest picture of another app, a JPEG in base64 */
  picture(): string;
  stop(): void;
}

/** Keeps the latest picture of the phone's screen while the person is in another app. `onStopped`: the system ended it. */
export async function startBackgroundScreenCapture(
  plugin: ScreenPlugin,
  page: Pick<Device["page"], "visible">,
  onStopped: () => void,
): Promise<BackgroundCapture> {
  let latest = "";
  const listeners = [
    plugin.addListener("frame", ({ data, hidden }) => {
      if (data && !hidden && !page.visible()) latest = data;
    }),
    plugin.addListener("stopped", onStopped),
  ];
  let isOver = false;
  const forget = undoAll(listeners.map(undoListener));
  try {
    await plugin.start(CAPTURE);
  } catch (error) {
    // Whoever shares the screen already goes on.
    forget();
    throw error;
  }
  return {
    picture: () => latest,
    stop() {
      if (isOver) return;
      isOver = true;
      forget();
      plugin.stop().catch(ignore);
    },
  };
}

/** One picture of what the person shares in a browser. */
export async function grabDisplayFrame({ clock, media }: { clock: Clock; media: Device["media"] }): Promise<Blob> {
  const stream = await media.screen({});
  const video = Object.assign(document.createElement("video"), { srcObject: stream, muted: true });
  const end = undoAll([() => stopTracks(stream), () => Object.assign(video, { srcObject: null })]);
  try {
    await video.play();
    await pause(clock, FIRST_PICTURE_MS);
    return await shrinkImageToJpeg(video);
  } finally {
    end();
  }
}

/** What is over can't end twice. */
function ignore() {}
