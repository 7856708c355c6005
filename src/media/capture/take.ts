import type { Device } from "../../core/device";
import type { Media, Recorder } from "../../core/device/media";
import { undoAll } from "../../core/events";
import { stopTracks } from "../../core/media";
import type { LevelMeter } from "./speaking";

export const RECORDER_FORMATS = [
  "audio/webm;codecs=opus",
  "audio/webm",
  "audio/mp4",
  "audio/ogg;codecs=opus",
  "audio/ogg",
];
/** What the speech engine's checks let through. */
export const DICTATION_FORMATS = ["audio/webm;codecs=opus", "audio/ogg;codecs=opus"];

const PIECE_MS = 250;
const CLOCK_MS = 250;

interface TakeManner {
  /** how its files' names begin */
  name: string;
  bitRate: number;
  levelEvery: number;
  /** Speech fills a tenth of the scale; what shows it wants the whole. */
  levelGain: number;
  /** A smaller file holds no sound that anybody could hear. */
  leastBytes: number;
}

const VOICE_MESSAGE: TakeManner = {
  name: "voice",
  bitRate: 64_000,
  levelEvery: 70,
  levelGain: 3.2,
  leastBytes: 600,
};

export interface TakePhone extends Pick<Device, "clock" | "media"> {
  /** gives nothing where the phone can't measure */
  meter(stream: MediaStream): LevelMeter | undefined;
}

interface TakeEvents {
  /** so long it is now, without its pauses */
  lasts(seconds: number): void;
  /** from 0 to 1 */
  level(level: number): void;
  /** With nothing when there is nothing to hear. It also comes when the phone has taken the microphone away. */
  ended(file: File | undefined): void;
  failed(): void;
}

export type Take = ReturnType<typeof startTake>;

/** Records what one open microphone hears, and closes it at the end, whoever ends it. */
export function startTake(
  { clock, media, meter }: TakePhone,
  stream: MediaStream,
  formats: string[],
  on: TakeEvents,
  { name, bitRate, levelEvery, levelGain, leastBytes } = VOICE_MESSAGE,
) {
  const mimeType = formats.find((type) => media.records(type));
  const recorder = startRecorder(media, stream, { ...(mimeType && { mimeType }), audioBitsPerSecond: bitRate });
  const pieces: Blob[] = [];
  /** ms, up to the last pause */
  let before = 0;
  let since = clock.now();
  const elapsed = () => before + (recorder.state === "recording" ? clock.now() - since : 0);

  const levels = meter(stream);
  const close = undoAll([
    () => stopTracks(stream),
    clock.every(CLOCK_MS, () => on.lasts(elapsed() / 1000)),
    levels && clock.every(levelEvery, () => on.level(Math.min(1, levels.read() * levelGain))),
    levels?.close,
  ]);

  recorder.ondataavailable = ({ data }) => {
    if (data.size > 0) pieces.push(data);
  };
  recorder.onstop = () => {
    close();
    const file = toFile(pieces, recorder.mimeType || mimeType, `${name}-${clock.now()}`);
    on.ended(file.size < leastBytes ? undefined : file);
  };
  recorder.onerror = () => {
    drop();
    on.failed();
  };

  function stop(): void {
    if (recorder.state !== "inactive") recorder.stop();
    close();
  }
  /** Nothing more is heard of it. */
  function drop(): void {
    recorder.ondataavailable = recorder.onstop = recorder.onerror = null;
    stop();
  }

  return {
    stop,
    drop,
    /** Gives whether it is paused now. */
    togglePause(): boolean {
      if (recorder.state === "recording") {
        before = elapsed();
        recorder.pause();
      } else if (recorder.state === "paused") {
        since = clock.now();
        recorder.resume();
      }
      return recorder.state === "paused";
    },
  };
}

function startRecorder(media: Media, stream: MediaStream, options: Parameters<Media["recorder"]>[1]): Recorder {
  try {
    const recorder = media.recorder(stream, options);
    recorder.start(PIECE_MS);
    return recorder;
  } catch (error) {
    stopTracks(stream);
    throw error;
  }
}

/** The type's parameters would keep other phones from knowing it. */
function toFile(pieces: Blob[], mimeType = "audio/webm", name: string): File {
  const [type = ""] = mimeType.split(";");
  const ending = type.includes("mp4") ? "m4a" : type.includes("ogg") ? "ogg" : "webm";
  return new File(pieces, `${name}.${ending}`, { type });
}
