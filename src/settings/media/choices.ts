/** The values of the media preferences, in the order in which they are shown. */
export const UPLOAD_QUALITIES = ["original", "hd", "standard", "saver"] as const;
export type UploadQuality = (typeof UPLOAD_QUALITIES)[number];

export const VIDEO_QUALITY_IDS = ["auto", "saver", "low", "medium", "hd", "fullhd"] as const;
export type VideoQuality = (typeof VIDEO_QUALITY_IDS)[number];

export const NOISE_MODE_IDS = ["auto", "strong", "natural", "music", "echo", "clarity"] as const;
export type NoiseMode = (typeof NOISE_MODE_IDS)[number];
