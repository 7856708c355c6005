import { device } from "../../core/app";
import { untilAborted, withinTime } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { stopTracks } from "../../core/media";
import { createRecording, type Recording } from "../../media/capture/recording";
import { seek } from "../../media/player/waiting";
import type { TrimSegment } from "./trim";

const SEEK_MS = 4_500;
const SPARE_MS = 8_000;
/** half a picture, so that none is shown that lies behind the end */
const EARLY_SECONDS = 0.014;
const TYPES = ["video/webm;codecs=vp8,opus", "video/webm;codecs=vp9,opus", "video/webm"];
const BITS_PER_SECOND = 2_000_000;

type Captured = HTMLVideoElement & { captureStream(): MediaStream };

const canCapture = (film: HTMLVideoElement): film is Captured => "captureStream" in film;

export const canRecordFilms = (): boolean => canCapture(document.createElement("video")) && device.media.records();

/** Ends when the film shows that second. */
export const seekVideo = (film: HTMLVideoElement, second: number, unwanted: AbortSignal): Promise<void> =>
  withinTime(device.clock, SEEK_MS, (signal) => seek(film, second, signal), unwanted).catch(() => {
    throw new Error("seek failed");
  });

/**
 * Plays a part of a film, and makes a file of it when it is to be recorded. Fails with "hidden" when the page was left,
 * with "late" when the film stands still, with "recorder" when the phone gave up recording.
 */
export async function playSegment(
  film: HTMLVideoElement,
  { start, end }: TrimSegment,
  isRecorded: boolean,
  unwanted: AbortSignal,
): Promise<File | undefined> {
  const run = new AbortController();
  const { signal } = run;
  const stop = (code: string) => run.abort(new Error(code));
  unwanted.addEventListener("abort", () => stop("unwanted"), { signal });
  const ends = [
    device.clock.after((end - start) * 1_000 + SPARE_MS, () => stop("late")),
    device.page.onVisibility((isVisible) => isVisible || stop("hidden")),
    () => film.pause(),
  ];
  try {
    film.pause();
    await seekVideo(film, start, signal);
    const recording = isRecorded ? recordFilm(film, ends) : undefined;
    recording?.start();
    await untilAborted(film.play(), signal);
    while (!film.ended && film.currentTime < end - EARLY_SECONDS) {
      await untilAborted(new Promise(requestAnimationFrame), signal);
      recording?.check();
      // A call, or another player.
      if (film.paused && !film.ended) stop("late");
    }
    film.pause();
    const recorded = await recording?.finish(signal);
    return recorded && new File([recorded], "zorva-cut.webm", { type: "video/webm" });
  } catch (error) {
    // What ended the run counts, not what failed because of it.
    signal.throwIfAborted();
    throw error;
  } finally {
    undoAll(ends)();
    run.abort();
  }
}

function recordFilm(film: HTMLVideoElement, ends: Undo[]): Recording {
  const type = TYPES.find(device.media.records);
  if (!type || !canCapture(film)) throw new Error("unsupported");
  const stream = film.captureStream();
  ends.push(() => stopTracks(stream));
  if (stream.getVideoTracks().length === 0) throw new Error("unsupported");
  const recording = createRecording(stream, type, BITS_PER_SECOND);
  ends.push(recording.stop);
  return recording;
}
