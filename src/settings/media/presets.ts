/*
 * Turns the chosen photo and video qualities into concrete numbers. For a photo, imageSendPlan
 * decides whether to compress and to what size, and worthRecompressing judges a result by its
 * bytes. For video, the answers of the two device tests fit the device argument of
 * videoProfileFor, whose profile then selects a capture size or a screen preset. All of it is
 * plain calculation without shared state.
 */
import type { UploadQuality, VideoQuality } from "./choices";

/** How a photo is made smaller before it is sent. */
interface ImagePlan {
  /** longest edge in px */
  edge: number;
  quality: number;
  /** a photo of at most this size whose edges fit is sent as it is */
  enough: number;
}

export const IMAGE_SEND_PLANS: Record<Exclude<UploadQuality, "original">, ImagePlan> = {
  hd: { edge: 2560, quality: 0.9, enough: 1_500_000 },
  standard: { edge: 1920, quality: 0.82, enough: 400 * 1024 },
  saver: { edge: 1280, quality: 0.7, enough: 150 * 1024 },
};

/**
 * A JPEG of 4000 by 3000 px and 3 MB under "standard" gets the factor 1920 / 4000 = 0.48 and comes
 * out as 1920 by 1440 at quality 0.82.
 */
export function imageSendPlan(quality: UploadQuality, type: string, bytes: number, width: number, height: number) {
  const asItIs = { compress: false, width, height, quality: 1 };
  // The negated comparisons also catch NaN, which a test for width <= 0 would let through into the
  // factor.
  if (quality === "original" || type !== "image/jpeg" || !(width > 0) || !(height > 0)) return asItIs;
  const plan = IMAGE_SEND_PLANS[quality];
  const longest = Math.max(width, height);
  if (bytes <= plan.enough && longest <= plan.edge) return asItIs;
  // Capped at 1, so a photo that is heavy but small is compressed at its own size and never
  // enlarged.
  const factor = Math.min(1, plan.edge / longest);
  return {
    compress: true,
    width: Math.max(1, Math.round(width * factor)),
    height: Math.max(1, Math.round(height * factor)),
    quality: plan.quality,
  };
}

/**
 * A saving of 5 percent or less doesn't count: 1000 bytes must fall below 950. An empty result
 * never wins.
 */
export const worthRecompressing = (originalBytes: number, newBytes: number): boolean =>
  newBytes > 0 && newBytes < originalBytes * 0.95;

/** What a phone tells about itself. What it leaves out never counts against it. */
interface DeviceClues {
  deviceMemory?: number;
  hardwareConcurrency?: number;
}

/**
 * One low figure is enough here, while isStrongDevice needs both to be high. A device that reports
 * neither is therefore strong and not weak.
 */
export const isWeakDevice = ({ deviceMemory, hardwareConcurrency }: DeviceClues): boolean =>
  (deviceMemory ?? Number.POSITIVE_INFINITY) <= 3 || (hardwareConcurrency ?? Number.POSITIVE_INFINITY) <= 4;

export const isStrongDevice = ({ deviceMemory, hardwareConcurrency }: DeviceClues): boolean =>
  (deviceMemory ?? Number.POSITIVE_INFINITY) >= 6 && (hardwareConcurrency ?? Number.POSITIVE_INFINITY) >= 8;

export type VideoProfile = "saver" | "standard" | "hd" | "fullhd";

export function videoProfileFor(choice: VideoQuality, device: { weak: boolean; strong: boolean }): VideoProfile {
  if (choice === "saver" || choice === "low") return "saver";
  if (choice === "medium") return "standard";
  // A weak device caps even an explicit "fullhd" at "standard".
  if (device.weak) return choice === "auto" ? "saver" : "standard";
  if (choice === "auto") return device.strong ? "hd" : "standard";
  return choice === "fullhd" && device.strong ? "fullhd" : "hd";
}

export const CAPTURE_SIZES: Record<VideoProfile, { width: number; height: number; frameRate: number }> = {
  saver: { width: 480, height: 360, frameRate: 15 },
  standard: { width: 640, height: 480, frameRate: 24 },
  hd: { width: 1280, height: 720, frameRate: 30 },
  fullhd: { width: 1920, height: 1080, frameRate: 30 },
};

export const captureSize = (profile: VideoProfile) => ({ ...CAPTURE_SIZES[profile] });

/** For the phone's own screen capture, which delivers JPEG frames of `quality` percent. */
export function screenSharePreset(profile: VideoProfile): { maxEdge: number; fps: number; quality: number } {
  switch (profile) {
    case "saver":
      return { maxEdge: 960, fps: 8, quality: 60 };
    case "hd":
      return { maxEdge: 1280, fps: 15, quality: 76 };
    case "fullhd":
      return { maxEdge: 1920, fps: 15, quality: 80 };
    default:
      return { maxEdge: 1280, fps: 12, quality: 70 };
  }
}
