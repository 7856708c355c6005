/*
 * Opens a film's address in a temporary video element, either to measure its length or to draw one
 * of its frames as a JPEG data URL. Both jobs wait under the caller's abort signal and release the
 * element in `finally`, whether they succeed, fail or are cancelled.
 */
import { createMedium, hasData, releaseMedium, seek, waitForMediaEvent } from "../../media/player/waiting";
import { fitRect } from "./look";
import { limit, MAX_STUDIO_SECONDS, MIN_CLIP_SECONDS } from "./project";

/** In seconds. Fails for what is no film, is too short or is too long. */
export async function probeVideoDuration(url: string, unwanted: AbortSignal): Promise<number> {
  const film = createMedium("video");
  film.preload = "metadata";
  try {
    film.src = url;
    await waitForMediaEvent(film, "loadedmetadata", unwanted, () => film.readyState >= film.HAVE_METADATA);
    const { duration, videoWidth } = film;
    // `NaN` and `Infinity` fail these comparisons too, and a width of 0 means that there is no
    // picture.
    if (duration >= MIN_CLIP_SECONDS && duration <= MAX_STUDIO_SECONDS && videoWidth > 0) return duration;
    throw new Error("This film doesn't fit into the studio.");
  } finally {
    releaseMedium(film);
  }
}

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
    // A 1920 by 1080 film gets 62 rows; a 1080 by 1920 one would get 196 and is held at 165.
    canvas.height = limit(Math.round((THUMB_WIDTH * videoHeight) / videoWidth), 32, 165);
    const place = fitRect(videoWidth, videoHeight, canvas.width, canvas.height, "cover");
    canvas.getContext("2d")?.drawImage(film, place.x, place.y, place.width, place.height);
    return canvas.toDataURL("image/jpeg", 0.7);
  } finally {
    releaseMedium(film);
  }
}
