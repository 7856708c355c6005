import { clampNumber } from "../../core/clampNumber";

/** Which part of the picture is kept, and how it is turned. */
interface PhotoFrame {
  /** degrees clockwise */
  rot: 0 | 90 | 180 | 270;
  /** mirrored left to right, before it is turned */
  flip: boolean;
  aspect: CropAspect;
  /** 1 to 4 */
  zoom: number;
  /** -1 to 1, from one end of the picture to the other */
  panX: number;
  panY: number;
}

export interface PhotoEdit extends PhotoFrame {
  /** percent, like the next two */
  brightness: number;
  contrast: number;
  saturation: number;
  filter: PhotoFilter;
}

export interface Size {
  w: number;
  h: number;
}

export interface Rect extends Size {
  x: number;
  y: number;
}

/** width over height */
export const CROP_RATIOS = { free: 0, "1:1": 1, "4:5": 4 / 5, "16:9": 16 / 9, "9:16": 9 / 16 };
type CropAspect = keyof typeof CROP_RATIOS;

export const CROP_ASPECTS: readonly { id: CropAspect; label: string }[] = [
  { id: "free", label: "الأصل" },
  { id: "1:1", label: "1:1" },
  { id: "4:5", label: "4:5" },
  { id: "16:9", label: "16:9" },
  { id: "9:16", label: "9:16" },
];

/** as CSS filters, which the canvas takes too */
export const PHOTO_FILTER_EFFECTS = {
  none: "",
  mono: "grayscale(1)",
  sepia: "sepia(.75)",
  warm: "sepia(.25) saturate(1.25)",
  cool: "hue-rotate(-12deg) saturate(1.1) brightness(1.03)",
  vivid: "saturate(1.5) contrast(1.08)",
};
export type PhotoFilter = keyof typeof PHOTO_FILTER_EFFECTS;

export const PHOTO_FILTERS: readonly { id: PhotoFilter; label: string }[] = [
  { id: "none", label: "بلا فلتر" },
  { id: "mono", label: "أبيض وأسود" },
  { id: "sepia", label: "بنّي قديم" },
  { id: "warm", label: "دافئ" },
  { id: "cool", label: "بارد" },
  { id: "vivid", label: "زاهٍ" },
];

export const FRAME_DEFAULTS: PhotoFrame = { rot: 0, flip: false, aspect: "free", zoom: 1, panX: 0, panY: 0 };
export const PHOTO_EDIT_DEFAULTS: PhotoEdit = {
  ...FRAME_DEFAULTS,
  brightness: 100,
  contrast: 100,
  saturation: 100,
  filter: "none",
};

export const PREVIEW_EDGE = 1_400;
const EXPORT_EDGE = 4_096;

export function isSameFrame(one: PhotoFrame, other: PhotoFrame): boolean {
  return (Object.keys(FRAME_DEFAULTS) as (keyof PhotoFrame)[]).every((key) => one[key] === other[key]);
}

export function turnedSize(width: number, height: number, { rot }: Pick<PhotoFrame, "rot">): Size {
  return rot % 180 ? { w: height, h: width } : { w: width, h: height };
}

/** What is kept of the turned picture. */
export function cropRect(width: number, height: number, frame: PhotoFrame): Rect {
  const { w, h } = turnedSize(width, height, frame);
  const ratio = CROP_RATIOS[frame.aspect];
  const zoom = clampNumber(frame.zoom, 1, 4);
  const cropW = (ratio && w / h > ratio ? h * ratio : w) / zoom;
  const cropH = (ratio && w / h <= ratio ? w / ratio : h) / zoom;
  const kept = { w: Math.max(1, Math.round(cropW)), h: Math.max(1, Math.round(cropH)) };
  // Two lengths that are both rounded up would reach past the picture.
  const start = (spare: number, pan: number, last: number) =>
    Math.min(last, Math.round((spare / 2) * (1 + clampNumber(pan, -1, 1))));
  return { x: start(w - cropW, frame.panX, w - kept.w), y: start(h - cropH, frame.panY, h - kept.h), ...kept };
}

/** The edited picture is never larger than what was kept of it. */
export function editOutputSize(width: number, height: number, frame: PhotoFrame, longest = EXPORT_EDGE): Size {
  const { w, h } = cropRect(width, height, frame);
  const scale = Math.min(1, longest / Math.max(w, h));
  return { w: Math.max(1, Math.round(w * scale)), h: Math.max(1, Math.round(h * scale)) };
}

/** Empty when the colours stay. */
export function adjustmentFilter({ brightness, contrast, saturation, filter }: PhotoEdit): string {
  const effects = [
    brightness !== 100 && `brightness(${brightness}%)`,
    contrast !== 100 && `contrast(${contrast}%)`,
    saturation !== 100 && `saturate(${saturation}%)`,
    PHOTO_FILTER_EFFECTS[filter],
  ];
  return effects.filter(Boolean).join(" ");
}

/** The frame after a finger has moved by these shares of what it sees. */
export function draggedFrame<Frame extends PhotoFrame>(
  width: number,
  height: number,
  start: Frame,
  movedX: number,
  movedY: number,
): Frame {
  const whole = turnedSize(width, height, start);
  const crop = cropRect(width, height, start);
  const spare = Math.max(0.0001, start.zoom - 1 + (start.aspect === "free" ? 0 : 0.5));
  const pan = (from: number, moved: number) => clampNumber(from - (moved * 2) / spare, -1, 1);
  // Where nothing is cut off, a drag shows nothing now and must not show when one zooms in later.
  return {
    ...start,
    panX: crop.w < whole.w ? pan(start.panX, movedX) : start.panX,
    panY: crop.h < whole.h ? pan(start.panY, movedY) : start.panY,
  };
}

/** Mirrored as one sees it: a picture lying on its side is turned the other way for it. */
export function mirroredFrame<Frame extends PhotoFrame>(frame: Frame): Frame {
  return { ...frame, flip: !frame.flip, rot: ((360 - frame.rot) % 360) as PhotoFrame["rot"] };
}

export function turnedFrame<Frame extends PhotoFrame>(frame: Frame, degrees: 90 | 270): Frame {
  return { ...frame, rot: ((frame.rot + degrees) % 360) as PhotoFrame["rot"], panX: 0, panY: 0 };
}
