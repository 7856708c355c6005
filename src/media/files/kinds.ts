export const ATTACHMENT_SIZE_LIMIT = 50 * 1024 * 1024;

interface FileKindLook {
  label: string;
  /** the accent wherever such a file is shown */
  color: string;
}

export const FILE_KIND_LOOKS = {
  image: { label: "صورة", color: "#8b5cf6" },
  video: { label: "فيديو", color: "#ec4899" },
  audio: { label: "ملف صوتي", color: "#f59e0b" },
  pdf: { label: "PDF", color: "#ef4444" },
  doc: { label: "مستند", color: "#3b82f6" },
  sheet: { label: "جدول", color: "#22c55e" },
  slides: { label: "عرض تقديمي", color: "#f97316" },
  archive: { label: "ملف مضغوط", color: "#a16207" },
  code: { label: "ملف برمجي", color: "#0ea5e9" },
  text: { label: "نص", color: "#64748b" },
  apk: { label: "تطبيق", color: "#16a34a" },
  design: { label: "تصميم", color: "#d946ef" },
  font: { label: "خط", color: "#6366f1" },
  other: { label: "ملف", color: "#64748b" },
} satisfies Record<string, FileKindLook>;

export type FileKind = keyof typeof FILE_KIND_LOOKS;

const EXTENSIONS: Record<Exclude<FileKind, "other">, string> = {
  image: "jpg jpeg png webp gif bmp heic heif avif svg",
  video: "mp4 mov webm mkv avi m4v 3gp",
  audio: "mp3 m4a wav ogg oga opus aac flac amr weba",
  pdf: "pdf",
  doc: "doc docx odt rtf pages",
  sheet: "xls xlsx csv ods numbers",
  slides: "ppt pptx odp key",
  archive: "zip rar 7z tar gz tgz bz2",
  code: "js ts tsx jsx json html css py java kt c cpp h cs go rs php sql sh xml yml yaml lua mjs",
  text: "txt md log ini cfg",
  apk: "apk aab xapk",
  design: "psd ai fig sketch xd dwg",
  font: "ttf otf woff woff2",
};

const FILE_KIND_BY_EXTENSION = new Map(
  Object.entries(EXTENSIONS).flatMap(([kind, list]) => list.split(" ").map((end) => [end, kind as FileKind])),
);

const MIME_BY_EXTENSION = new Map(
  Object.entries({
    m4a: "audio/mp4",
    mp3: "audio/mpeg",
    wav: "audio/wav",
    ogg: "audio/ogg",
    opus: "audio/ogg",
    aac: "audio/aac",
    flac: "audio/flac",
    amr: "audio/amr",
    mp4: "video/mp4",
    mov: "video/quicktime",
    webm: "video/webm",
    mkv: "video/x-matroska",
    "3gp": "video/3gpp",
    pdf: "application/pdf",
    zip: "application/zip",
    apk: "application/vnd.android.package-archive",
    txt: "text/plain",
    csv: "text/csv",
    json: "application/json",
    md: "text/markdown",
    jpg: "image/jpeg",
    jpeg: "image/jpeg",
    png: "image/png",
    webp: "image/webp",
    gif: "image/gif",
    heic: "image/heic",
  }),
);

const DIRECTION_MARKS = /[\u202a-\u202e\u2066-\u2069]/g;

/** As it is shown and exported: marks of direction could turn it round, so that an app reads like a photo. */
export const plainFileName = (name: string | null | undefined): string => name?.replace(DIRECTION_MARKS, "") ?? "";

/** In lower case; empty when the name has none. */
export const fileExtension = (name: string): string => /\.([a-z\d]{1,8})$/i.exec(name)?.[1]?.toLowerCase() ?? "";

/** Pictures that browsers often can't draw: only their name makes them one. */
const RARE_PICTURE = /heic|heif|svg/;

const KIND_BY_TYPE_WORD: [word: RegExp, kind: FileKind][] = [
  [/word/, "doc"],
  [/sheet|excel/, "sheet"],
  [/presentation|powerpoint/, "slides"],
  [/zip|compressed|tar/, "archive"],
  [/^text\//, "text"],
];

export function fileKindOf(name: string, mime = ""): FileKind {
  const type = mime.toLowerCase();
  if (type.startsWith("image/") && !RARE_PICTURE.test(type)) return "image";
  if (type.startsWith("video/")) return "video";
  if (type.startsWith("audio/")) return "audio";
  if (type === "application/pdf") return "pdf";
  const named = FILE_KIND_BY_EXTENSION.get(fileExtension(name));
  return named ?? KIND_BY_TYPE_WORD.find(([word]) => word.test(type))?.[1] ?? "other";
}

const UNKNOWN_TYPE = "application/octet-stream";

/** The type to send a file with: phones often give none, or a useless one. */
export function normalizeFileType({ name, type }: Pick<File, "name" | "type">): string {
  const isKnown = type !== "" && type !== UNKNOWN_TYPE;
  const best = isKnown ? type : (MIME_BY_EXTENSION.get(fileExtension(name)) ?? UNKNOWN_TYPE);
  return baseType(best);
}

/** Without parameters such as the codecs. */
export const baseType = (mime: string): string => mime.split(";")[0] ?? "";

const PREVIEWABLE_IMAGE_TYPES = new Set([
  "image/jpeg",
  "image/png",
  "image/webp",
  "image/gif",
  "image/avif",
  "image/bmp",
]);

/** Whether the picture itself can be shown in place of its name. */
export const isPreviewableImage = (name: string, mime: string): boolean =>
  fileKindOf(name, mime) === "image" && PREVIEWABLE_IMAGE_TYPES.has(mime);

/** A photo or a video, which fills its bubble. */
export const showsPicture = (name: string, mime: string): boolean =>
  isPreviewableImage(name, mime) || fileKindOf(name, mime) === "video";

/** Names that recorders give their files. */
export const isVoiceFileName = (name: string): boolean => /^(voice|ptt|audio|record|رسالة)[-_ ]/i.test(name);
