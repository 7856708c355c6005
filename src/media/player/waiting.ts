import { device } from "../../core/app";
import { untilAborted, withinTime } from "../../core/device";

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

export const hasData = (medium: HTMLMediaElement, unwanted: AbortSignal): Promise<void> =>
  waitForMediaEvent(medium, "loadeddata", unwanted, () => medium.readyState >= medium.HAVE_CURRENT_DATA);

/** Ends when the picture of that second is there. */
export async function seek(film: HTMLVideoElement, at: number, unwanted: AbortSignal): Promise<void> {
  if (!film.seeking && Math.abs(film.currentTime - at) <= 0.005) return;
  film.currentTime = at;
  await waitForMediaEvent(film, "seeked", unwanted, () => !film.seeking);
}
