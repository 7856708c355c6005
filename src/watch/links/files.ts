/**
 * Sorts files by their extension and gives the MIME type for it. The patterns ignore case and are
 * anchored at the end, so they need a bare path or file name: "film.MP4" matches, "film.mp4?x=1"
 * doesn't. The two tables have lower-case keys without a dot, and an extension they don't know
 * gives undefined. The table for links is the one for phone files plus m3u8, mpd and ts. Matroska
 * is in both tables, although its pattern is the one for streams.
 */
export const VIDEO_FILE_PATTERN = /\.(mp4|m4v|webm|mov|ogv|3gp)$/i;
/** only the phone's own player knows them */
export const STREAM_FILE_PATTERN = /\.(mkv|m3u8|mpd|ts)$/i;
/**
 * Containers that come in two kinds are told apart by extension alone: .m4a and .ogg count as
 * audio, .mp4 and .ogv as video.
 */
export const AUDIO_FILE_PATTERN = /\.(mp3|aac|m4a|wav|flac|ogg|oga|opus)$/i;
/**
 * Leaves out .gif, which has its own pattern because it is a media kind of its own, "gif" rather
 * than "image".
 */
export const IMAGE_FILE_PATTERN = /\.(jpe?g|png|webp|avif|bmp|heic|heif)$/i;
/**
 * Kept apart from the still images, so a file matches one of the two patterns but not both.
 */
export const GIF_FILE_PATTERN = /\.gif$/i;

/** What a file on the phone can be. */
export const LOCAL_MIME_BY_EXTENSION: Readonly<Partial<Record<string, string>>> = {
  mp4: "video/mp4",
  m4v: "video/mp4",
  webm: "video/webm",
  mov: "video/quicktime",
  mkv: "video/x-matroska",
  ogv: "video/ogg",
  "3gp": "video/3gpp",
  mp3: "audio/mpeg",
  aac: "audio/aac",
  m4a: "audio/mp4",
  wav: "audio/wav",
  flac: "audio/flac",
  ogg: "audio/ogg",
  oga: "audio/ogg",
  opus: "audio/opus",
  jpg: "image/jpeg",
  jpeg: "image/jpeg",
  png: "image/png",
  webp: "image/webp",
  avif: "image/avif",
  heic: "image/heic",
  heif: "image/heif",
  gif: "image/gif",
  bmp: "image/bmp",
};

/** What a link can lead to. */
export const MIME_BY_EXTENSION: typeof LOCAL_MIME_BY_EXTENSION = {
  ...LOCAL_MIME_BY_EXTENSION,
  m3u8: "application/vnd.apple.mpegurl",
  mpd: "application/dash+xml",
  ts: "video/mp2t",
};
