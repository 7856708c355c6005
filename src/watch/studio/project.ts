import { clampNumber } from "../../core/clampNumber";

export const MAX_STUDIO_CLIPS = 6;
export const MAX_CLIP_BYTES = 250 * 1024 * 1024;
/** A file counts once, however many clips were split from it. */
export const MAX_SOURCE_BYTES = 400 * 1024 * 1024;
export const MAX_STUDIO_SECONDS = 180;
export const MAX_SOUNDTRACK_BYTES = 25 * 1024 * 1024;
export const MIN_CLIP_SECONDS = 0.25;
/** what adding up many parts may be off by */
const ROUNDING = 0.01;

export type StudioRatio = "9:16" | "16:9" | "1:1";
type CaptionPosition = "top" | "center" | "bottom";

/** What was done to one clip. It never changes, it is replaced. */
export interface StudioEdit {
  filter: string;
  /** how much of the filter applies, in percent */
  strength: number;
  brightness: number;
  fit: "contain" | "cover";
  caption: string;
  position: CaptionPosition;
  opacity: number;
  /** in percent of the frame's shorter side */
  fontSize: number;
  color: string;
  speed: number;
  volume: number;
  /** seconds in which the clip's own sound comes and goes */
  fade: number;
  /** seconds in which the picture comes out of black and goes back */
  videoFade: number;
}

export const DEFAULT_STUDIO_EDIT: StudioEdit = {
  filter: "clean",
  strength: 65,
  brightness: 100,
  fit: "cover",
  caption: "",
  position: "bottom",
  opacity: 85,
  fontSize: 6,
  color: "#ffffff",
  speed: 1,
  volume: 100,
  fade: 0,
  videoFade: 0,
};

export interface StudioClip {
  id: number;
  /** the address of the file; clips that were split from one share it */
  source: string;
  file: File;
  /** of the whole file, in seconds */
  duration: number;
  /** what is kept of it */
  start: number;
  end: number;
  /** a small picture; empty until there is one */
  thumb: string;
  edit: StudioEdit;
}

/** As `clampNumber`, with the least for what is no number. */
export const limit = (value: number, min: number, max: number): number =>
  clampNumber(Number.isFinite(value) ? value : min, min, max);

export const speedOf = ({ speed }: Pick<StudioEdit, "speed">): number => limit(speed, 0.5, 2);

/** The seconds that a clip takes in the film. */
export const clipLength = ({ start, end, edit }: Pick<StudioClip, "start" | "end" | "edit">): number =>
  Math.max(0, end - start) / speedOf(edit);

export const projectLength = (clips: readonly StudioClip[]): number =>
  clips.reduce((sum, clip) => sum + clipLength(clip), 0);

export const isTooLong = (clips: readonly StudioClip[]): boolean =>
  projectLength(clips) > MAX_STUDIO_SECONDS + ROUNDING;

/** What can be made into a film at all. */
export function isValidProject(clips: readonly StudioClip[]): boolean {
  const isSound = ({ start, end }: StudioClip) =>
    start >= 0 && end <= MAX_STUDIO_SECONDS + ROUNDING && end - start >= MIN_CLIP_SECONDS - 0.001;
  return clips.length > 0 && clips.length <= MAX_STUDIO_CLIPS && clips.every(isSound) && !isTooLong(clips);
}

/** Why these files can't join the project. */
export function pickRefusal(clips: readonly StudioClip[], picked: readonly File[]): "limit" | "bad" | undefined {
  const sources = new Map(clips.map(({ source, file }) => [source, file]));
  const bytes = [...sources.values(), ...picked].reduce((sum, { size }) => sum + size, 0);
  if (clips.length + picked.length > MAX_STUDIO_CLIPS || bytes > MAX_SOURCE_BYTES) return "limit";
  const isFilm = ({ size, type }: File) => size <= MAX_CLIP_BYTES && /^(video\/|$)/.test(type);
  return picked.every(isFilm) ? undefined : "bad";
}

export const isSoundtrack = ({ size, type }: File): boolean =>
  size <= MAX_SOUNDTRACK_BYTES && /^(audio\/|video\/|$)/.test(type);

/** Changes places with the neighbour before (-1) or after (1). */
export function moveClip(clips: readonly StudioClip[], index: number, step: -1 | 1): readonly StudioClip[] {
  const [clip, neighbour] = [clips[index], clips[index + step]];
  if (!clip || !neighbour) return clips;
  return clips.map((one) => (one === clip ? neighbour : one === neighbour ? clip : one));
}

export const canSplit = (clips: readonly StudioClip[], { start, end }: StudioClip, at: number): boolean =>
  clips.length < MAX_STUDIO_CLIPS && at - start >= MIN_CLIP_SECONDS && end - at >= MIN_CLIP_SECONDS;

/** The clip ends at that second of its file, and a second one goes on from there. */
export const splitClip = (clips: readonly StudioClip[], clip: StudioClip, at: number, id: number): StudioClip[] =>
  clips.flatMap((one) =>
    one === clip
      ? [
          { ...clip, end: at },
          { ...clip, id, start: at },
        ]
      : one,
  );

export const trimStart = ({ end }: StudioClip, at: number): Partial<StudioClip> => ({
  start: limit(at, 0, Math.max(0, end - MIN_CLIP_SECONDS)),
});

export const trimEnd = ({ start, duration }: StudioClip, at: number): Partial<StudioClip> => ({
  end: limit(at, start + MIN_CLIP_SECONDS, duration),
});

export const resetClip = ({ duration }: StudioClip): Partial<StudioClip> => ({
  edit: DEFAULT_STUDIO_EDIT,
  start: 0,
  end: duration,
});

/** Minutes and seconds with two digits each, however many minutes there are. */
export function formatClipTime(seconds: number): string {
  const whole = Math.floor(limit(seconds, 0, Number.MAX_SAFE_INTEGER));
  const two = (value: number) => String(value).padStart(2, "0");
  return `${two(Math.floor(whole / 60))}:${two(whole % 60)}`;
}
