/*
 * Holds the bitrate, frame rate and downscaling that a call may use, looked up by network level
 * and then by video profile. senderLimits picks the camera or the screen table and adds the audio
 * bitrate, which depends on the level alone. dataSaverLimits takes such a result and tightens it,
 * so it comes after the lookup.
 */
import type { NetworkLevel } from "./network";
import type { VideoProfile } from "./presets";

interface VideoLimits {
  /** bits a second */
  maxBitrate: number;
  maxFramerate: number;
  /** by how much the picture is scaled down */
  scale: number;
}

/**
 * senderLimits copies the table row into this, so changing a result doesn't alter the table.
 */
export interface SenderLimits {
  video: VideoLimits;
  audio: { maxBitrate: number };
}

type LimitTable = Record<NetworkLevel, Record<VideoProfile, VideoLimits>>;

/**
 * Scale 1 keeps the full picture size; every row of the screen table relies on this default.
 */
const limits = (maxBitrate: number, maxFramerate: number, scale = 1): VideoLimits => ({
  maxBitrate,
  maxFramerate,
  scale,
});

export const CAMERA_SENDER_LIMITS: LimitTable = {
  good: {
    saver: limits(350_000, 15),
    standard: limits(900_000, 24),
    hd: limits(1_800_000, 30),
    fullhd: limits(3_500_000, 30),
  },
  fair: {
    saver: limits(220_000, 12, 1.25),
    standard: limits(450_000, 15, 1.5),
    hd: limits(900_000, 20, 1.5),
    fullhd: limits(1_500_000, 24, 2),
  },
  poor: {
    saver: limits(150_000, 10, 2),
    standard: limits(150_000, 10, 2),
    hd: limits(200_000, 10, 3),
    fullhd: limits(250_000, 10, 4),
  },
};

/** A shared screen keeps its size, so that its text stays readable, and gives up frames instead. */
export const SCREEN_SENDER_LIMITS: LimitTable = {
  good: {
    saver: limits(600_000, 8),
    standard: limits(1_800_000, 15),
    hd: limits(2_200_000, 15),
    fullhd: limits(3_500_000, 15),
  },
  fair: {
    saver: limits(400_000, 5),
    standard: limits(900_000, 8),
    hd: limits(1_100_000, 8),
    fullhd: limits(1_600_000, 8),
  },
  poor: {
    saver: limits(250_000, 4),
    standard: limits(400_000, 5),
    hd: limits(450_000, 5),
    fullhd: limits(600_000, 5),
  },
};

const audioBitrates: Record<NetworkLevel, number> = { good: 48_000, fair: 32_000, poor: 20_000 };

/** What a call may send on a network of this level. */
export const senderLimits = (level: NetworkLevel, profile: VideoProfile, screen = false): SenderLimits => ({
  video: { ...(screen ? SCREEN_SENDER_LIMITS : CAMERA_SENDER_LIMITS)[level][profile] },
  audio: { maxBitrate: audioBitrates[level] },
});

/**
 * Camera, "good" and "hd" go from 1,800,000 to 990,000 bits, from 30 to 12 frames and from 48,000
 * to 24,000 audio bits. Values already under the caps stay, such as the 10 frames and 20,000 audio
 * bits of a poor network.
 */
export const dataSaverLimits = ({ video, audio }: SenderLimits): SenderLimits => ({
  video: {
    maxBitrate: Math.round(video.maxBitrate * 0.55),
    maxFramerate: Math.min(12, video.maxFramerate),
    scale: video.scale,
  },
  audio: { maxBitrate: Math.min(24_000, audio.maxBitrate) },
});
