import { device } from "../../core/app";
import { untilAborted, withinTime } from "../../core/device";
import { fitRect } from "./look";
import { limit, MAX_STUDIO_SECONDS, MIN_CLIP_SECONDS } from "./project";

const PATIENCE_MS = 9_000;

/** Waits for the event, unless the element is ready already. Fails when it can't be played, or nobody waits any more. */
export function waitForMediaEvent(
  media: HTMLMediaElement,
  event: string,
  unwanted: AbortSignal,
  isReady: () => boolean,
): Promise<void> {
  return withinTime(device.clock, PATIENCE_MS, (signal) => hear(media, event, signal, isReady), unwanted);
}

async function hear(media: HTMLMediaElement, event: string, signal: AbortSignal, isReady: () => boolean) {
  signal.throwIfAborted();
  if (isReady()) return;
  const heard = new AbortController();
  const events = new Promise<void>((resolve, reject) => {
    media.addEventListener(event, () => resolve(), heard);
    media.addEventListener("error", () => reject(new Error("This file can't be decoded.")), heard);
  });
  await untilAborted(events, signal).finally(() => heard.abort());
}

/** A phone may leave a start of playback without an answer. */
export const withPlaybackTimeout = <Result>(task: Promise<Result>, unwanted: AbortSignal): Promise<Result> =>
  withinTime(device.clock, PATIENCE_MS, (signal) => untilAborted(task, signal), unwanted);

export function createMedium<Kind extends "audio" | "video">(kind: Kind): HTMLElementTagNameMap[Kind] {
  const medium = document.createElement(kind);
  medium.preload = "auto";
  if (medium instanceof HTMLVideoElement) medium.playsInline = true;
  return medium;
}

/** Else the platform keeps what it has loaded. */
export function releaseMedium(medium: HTMLMediaElement): void {
  medium.pause();
  medium.removeAttribute("src");
  medium.load();
}

/** In seconds. Fails for what is no film, is too short or is too long. */
export async function probeVideoDuration(url: string, unwanted: AbortSignal): Promise<number> {
  const film = createMedium("video");
  film.preload = "metadata";
  try {
    film.src = url;
    await waitForMediaEvent(film, "loadedmetadata", unwanted, () => film.readyState >= film.HAVE_METADATA);
    const { duration, videoWidth } = film;
    if (duration >= MIN_CLIP_SECONDS && duration <= MAX_STUDIO_SECONDS && videoWidth > 0) return duration;
    throw new Error("This film doesn't fit into the studio.");
  } finally {
    releaseMedium(film);
  }
}

export const hasData = (medium: HTMLMediaElement, unwanted: AbortSignal): Promise<void> =>
  waitForMediaEvent(medium, "loadeddata", unwanted, () => medium.readyState >= medium.HAVE_CURRENT_DATA);

const THUMB_WIDTH = 110;

/** A small picture of that second of a film, in an address of its own. */
export async function drawThumb(url: string, at: number, unwanted: AbortSignal): Promise<string> {
  const film = createMedium("video");
  try {
    film.src = url;
    await hasData(film, unwanted);
    await seek(film, at, unwanted);
    const { videoWidth, videoHeight } = film;
    const canvas = document.createElement("canvas");
    canvas.width = THUMB_WIDTH;
    canvas.height = limit(Math.round((THUMB_WIDTH * videoHeight) / videoWidth), 32, 165);
    const place = fitRect(videoWidth, videoHeight, canvas.width, canvas.height, "cover");
    canvas.getContext("2d")?.drawImage(film, place.x, place.y, place.width, place.height);
    return canvas.toDataURL("image/jpeg", 0.7);
  } finally {
    releaseMedium(film);
  }
}

/** Ends when the picture of that second is there. */
export async function seek(film: HTMLVideoElement, at: number, unwanted: AbortSignal): Promise<void> {
  if (Math.abs(film.currentTime - at) <= 0.005) return;
  film.currentTime = at;
  await waitForMediaEvent(film, "seeked", unwanted, () => !film.seeking);
}
