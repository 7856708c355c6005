import { untilAborted } from "../../core/device";
import { type Undo, undoAll } from "../../core/events";
import { stopTracks } from "../../core/media";
import { createRecording, type Recording } from "../../media/capture/recording";
import { createMedium, hasData, releaseMedium, seek, withPlaybackTimeout } from "../../media/player/waiting";
import { drawStudioFrame, fadeLevel, shadeAt, studioCanvasSize } from "./look";
import { probeVideoDuration } from "./probe";
import { isValidProject, limit, MIN_CLIP_SECONDS, type StudioClip, type StudioRatio, speedOf } from "./project";
import { chooseStudioFormat, type StudioFormat } from "./recording";

export interface StudioRenderRequest {
  clips: readonly StudioClip[];
  /** the address of a sound that plays under the whole film */
  soundtrack?: string | undefined;
  /** its level, in percent */
  mix: number;
  ratio: StudioRatio;
  /** a smaller picture and file */
  small: boolean;
  signal: AbortSignal;
  /** hears whole percents */
  progress(percent: number): void;
  /** is given what the film is drawn on, as soon as there is something to see */
  show?(screen: HTMLCanvasElement): void;
}

interface StudioFilm {
  file: Blob;
  extension: StudioFormat["extension"];
}

const FRAMES_PER_SECOND = 30;
const STALLED_MS = 8_000;
const TRIAL_MS = 600;

/** What the recorder of this phone writes is found out once. */
let mp4KeepsLength: boolean | undefined;

/** A clip that stands at its first frame, ready to play. */
interface Reel {
  clip: StudioClip;
  video: HTMLVideoElement;
  sound: GainNode;
  from: number;
  to: number;
  /** seconds in the film */
  length: number;
}

/**
 * Plays the clips one after the other, as long as the film lasts, and records what they show and sound like. Whatever
 * comes of it, nothing of it goes on afterwards.
 */
export async function renderStudioProject(request: StudioRenderRequest): Promise<StudioFilm> {
  if (!isValidProject(request.clips)) throw new Error("This project can't become a film.");
  request.signal.throwIfAborted();
  const ends: Undo[] = [];
  try {
    return await render(request, ends);
  } finally {
    undoAll(ends.reverse())();
  }
}

async function render(request: StudioRenderRequest, ends: Undo[]): Promise<StudioFilm> {
  const { clips, soundtrack, mix, ratio, small, signal, progress } = request;
  const context = createFrame(ratio, small);
  const sound = createSound(ends);
  await withPlaybackTimeout(sound.graph.resume(), signal);
  const music = soundtrack ? sound.open("audio", soundtrack, limit(mix, 0, 100) / 100) : undefined;
  if (music) music.medium.loop = true;
  const reels = await Promise.all(clips.map((clip) => prepareReel(clip, sound.open("video", clip.source, 0), signal)));
  if (music) await hasData(music.medium, signal);

  const picture = context.canvas.captureStream(FRAMES_PER_SECOND);
  ends.push(() => stopTracks(picture));
  const stream = new MediaStream([...picture.getTracks(), ...sound.output.getTracks()]);
  const record = (format: StudioFormat) => {
    const recording = createRecording(stream, format.type, small ? 1_800_000 : 4_000_000);
    ends.push(recording.stop);
    return recording;
  };
  const format = await chooseStudioFormat(async (tried) => {
    mp4KeepsLength ??= await tryOut(
      () => record(tried),
      () => reels[0] && drawReel(context, reels[0], 0),
      signal,
    );
    return mp4KeepsLength;
  });
  if (!format) throw new Error("This phone records no film.");

  const recording = record(format);
  const total = reels.reduce((sum, { length }) => sum + length, 0);
  let before = 0;
  const report = (at: number) => progress(Math.min(100, Math.floor(((before + at) / total) * 100)));
  for (const reel of reels) {
    const isFirst = reel === reels[0];
    drawReel(context, reel, 0);
    if (isFirst) request.show?.(context.canvas);
    await withPlaybackTimeout(Promise.all([reel.video.play(), isFirst && music?.medium.play()]), signal);
    if (isFirst) recording.start();
    await playReel(reel, signal, (at) => {
      recording.check();
      report(at);
      drawReel(context, reel, at);
    });
    before += reel.length;
    report(0);
  }
  music?.medium.pause();
  const file = await recording.finish(signal);
  signal.throwIfAborted();
  return { file, extension: format.extension };
}

function createFrame(ratio: StudioRatio, small: boolean): CanvasRenderingContext2D {
  const canvas = Object.assign(document.createElement("canvas"), studioCanvasSize(ratio, small));
  const context = canvas.getContext("2d", { alpha: false });
  if (!context || !("filter" in context)) throw new Error("This phone can't draw filters.");
  return context;
}

/** Whatever is opened is heard in the recording alone. */
function createSound(ends: Undo[]) {
  const graph = new AudioContext();
  ends.push(() => {
    graph.close().catch(() => {
      // It plays nothing either way.
    });
  });
  const output = graph.createMediaStreamDestination();
  ends.push(() => stopTracks(output.stream));
  return {
    graph,
    output: output.stream,
    open<Kind extends "audio" | "video">(kind: Kind, source: string, level: number) {
      const medium = createMedium(kind);
      ends.push(() => releaseMedium(medium));
      const gain = new GainNode(graph, { gain: level });
      graph.createMediaElementSource(medium).connect(gain).connect(output);
      medium.src = source;
      return { medium, gain };
    },
  };
}

interface OpenFilm {
  medium: HTMLVideoElement;
  gain: GainNode;
}

async function prepareReel(clip: StudioClip, { medium, gain }: OpenFilm, signal: AbortSignal): Promise<Reel> {
  await hasData(medium, signal);
  const from = limit(clip.start, 0, medium.duration);
  const to = limit(clip.end, 0, medium.duration);
  if (to - from < MIN_CLIP_SECONDS - 0.001) throw new Error("There is nothing left of a clip.");
  await seek(medium, from, signal);
  medium.playbackRate = speedOf(clip.edit);
  return { clip, video: medium, sound: gain, from, to, length: (to - from) / medium.playbackRate };
}

/** As the clip is at that second of it. */
function drawReel(context: CanvasRenderingContext2D, { clip, video, sound, length }: Reel, at: number): void {
  const { edit } = clip;
  sound.gain.value = fadeLevel(at, length, edit.volume, edit.fade);
  drawStudioFrame(context, video, edit, shadeAt(at, length, edit));
}

async function playReel({ video, sound, from, to, length }: Reel, signal: AbortSignal, show: (at: number) => void) {
  let last = video.currentTime;
  let movedAt = performance.now();
  await everyFrame(signal, () => {
    const now = video.currentTime;
    // What lies behind the cut is not drawn any more.
    if (now >= to || video.ended) return true;
    if (now - last > 0.001) {
      last = now;
      movedAt = performance.now();
    } else if (performance.now() - movedAt > STALLED_MS) throw new Error("The film stands still.");
    show(limit((now - from) / video.playbackRate, 0, length));
    return false;
  });
  video.pause();
  sound.gain.value = 0;
}

/** Runs until it says that it is done. A cancelled export ends it at once. */
async function everyFrame(signal: AbortSignal, run: () => boolean): Promise<void> {
  do await nextFrame(signal);
  while (!run());
}

function nextFrame(signal: AbortSignal): Promise<number> {
  let frame = 0;
  const drawn = new Promise<number>((resolve) => {
    frame = requestAnimationFrame(resolve);
  });
  return untilAborted(drawn, signal).finally(() => cancelAnimationFrame(frame));
}

/** Records a moment of what is drawn, and looks whether the file tells its length. */
async function tryOut(record: () => Recording, draw: () => unknown, signal: AbortSignal): Promise<boolean> {
  let url = "";
  try {
    const recording = record();
    recording.start();
    const until = performance.now() + TRIAL_MS;
    await everyFrame(signal, () => {
      draw();
      return performance.now() >= until;
    });
    url = URL.createObjectURL(await recording.finish(signal));
    const seconds = await probeVideoDuration(url, signal);
    return Math.abs(seconds - TRIAL_MS / 1000) < 0.3;
  } catch {
    signal.throwIfAborted();
    return false;
  } finally {
    URL.revokeObjectURL(url);
  }
}
