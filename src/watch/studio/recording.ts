import { device } from "../../core/app";
import { withLength } from "../../media/sound/withLength";
import { withPlaybackTimeout } from "./waiting";

export interface StudioFormat {
  type: string;
  extension: "mp4" | "webm";
}

/** The likeliest to play elsewhere first. */
export const STUDIO_FORMATS: readonly StudioFormat[] = [
  { type: "video/mp4;codecs=avc1.42001f,mp4a.40.2", extension: "mp4" },
  { type: "video/webm;codecs=vp9,opus", extension: "webm" },
  { type: "video/webm;codecs=vp8,opus", extension: "webm" },
  { type: "video/webm", extension: "webm" },
];

/** Nothing where the phone can't record at all. */
export const pickStudioFormat = (records = device.media.records, formats = STUDIO_FORMATS): StudioFormat | undefined =>
  formats.find(({ type }) => records(type));

/**
 * The same, but some phones write MP4 files that don't tell how long they are: nobody could seek in such a film.
 * `keepsLength` records a moment and looks.
 */
export async function chooseStudioFormat(
  keepsLength: (format: StudioFormat) => Promise<boolean>,
  records = device.media.records,
): Promise<StudioFormat | undefined> {
  const first = pickStudioFormat(records);
  if (first?.extension !== "mp4" || (await keepsLength(first))) return first;
  const others = STUDIO_FORMATS.filter(({ extension }) => extension !== "mp4");
  return pickStudioFormat(records, others) ?? first;
}

const SLICE_MS = 200;

export type Recording = ReturnType<typeof createRecording>;

export function createRecording(stream: MediaStream, { type }: StudioFormat, videoBitsPerSecond: number) {
  const recorder = device.media.recorder(stream, { mimeType: type, videoBitsPerSecond });
  const pieces: Blob[] = [];
  let startedAt = 0;
  let isBroken = false;
  recorder.ondataavailable = ({ data }) => {
    if (data.size > 0) pieces.push(data);
  };
  const ended = new Promise<void>((resolve) => {
    recorder.onstop = resolve;
    recorder.onerror = () => {
      isBroken = true;
      resolve();
    };
  });
  const stop = () => {
    if (recorder.state !== "inactive") recorder.stop();
  };
  return {
    start() {
      recorder.start(SLICE_MS);
      startedAt = performance.now();
    },
    /** Fails as soon as the phone has given up recording, which it may do without an error. */
    check() {
      if (isBroken || recorder.state !== "recording") throw new Error("The encoder stopped.");
    },
    stop,
    async finish(unwanted: AbortSignal): Promise<Blob> {
      this.check();
      const seconds = (performance.now() - startedAt) / 1000;
      stop();
      await withPlaybackTimeout(ended, unwanted);
      if (isBroken || pieces.length === 0) throw new Error("Nothing was recorded.");
      const [kind] = (recorder.mimeType || type).split(";");
      return withLength(new Blob(pieces, { type: kind }), seconds);
    },
  };
}
