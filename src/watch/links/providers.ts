export type MediaKind =
  "video" | "short" | "live" | "audio" | "podcast" | "image" | "album" | "gif" | "playlist" | "post" | "page";

/** The app's own player; an official one that a room can drive; one that plays by itself; only a card of the link. */
export type WatchMode = "native" | "sync-embed" | "embed" | "preview";

/** Everybody sees the same moment; each phone plays on its own; it plays elsewhere. */
export type WatchSync = "full" | "independent" | "none";

interface ProviderRow {
  name: string;
  mode: WatchMode;
  sync: WatchSync;
  /** its embedding was tried on a real phone */
  verified: boolean;
  support: string;
}

const together = { mode: "sync-embed", sync: "full", verified: true } as const;
const embedded = { mode: "embed", sync: "independent", verified: false } as const;
const elsewhere = { mode: "preview", sync: "none", verified: true } as const;
const own = { mode: "native", sync: "full", verified: true } as const;

/** Every source of media, in the order in which people are told of them. */
const rows = {
  youtube: { ...together, name: "YouTube", support: "مشغل YouTube الرسمي، والمزامنة في الغرف كاملة." },
  tiktok: { ...together, name: "TikTok", support: "مشغل TikTok الرسمي. بعض المقاطع يمنع التضمين فنفتحها في TikTok." },
  instagram: {
    ...embedded,
    verified: true,
    name: "Instagram",
    support: "تضمين رسمي للمنشورات وReels العامة؛ التشغيل مستقل على كل هاتف.",
  },
  facebook: {
    ...embedded,
    name: "Facebook",
    support: "تضمين Facebook الرسمي للفيديوهات العامة فقط؛ التشغيل مستقل على كل هاتف.",
  },
  x: { ...embedded, name: "X", support: "تضمين رسمي للمنشورات العامة؛ التشغيل مستقل على كل هاتف." },
  snapchat: {
    ...elsewhere,
    name: "Snapchat",
    support: "لا يسمح Snapchat بتشغيل المحتوى خارج تطبيقه: نعرض بطاقة الرابط ونفتحه في Snapchat.",
  },
  telegram: {
    ...embedded,
    name: "Telegram",
    support: "تضمين Telegram الرسمي للمنشورات في القنوات العامة؛ التشغيل مستقل على كل هاتف.",
  },
  twitch: { ...embedded, name: "Twitch", support: "مشغل Twitch الرسمي؛ التشغيل مستقل على كل هاتف." },
  kick: {
    ...elsewhere,
    name: "Kick",
    support: "لا توجد واجهة تضمين موثقة من Kick: نعرض بطاقة الرابط ونفتحه في Kick.",
  },
  vimeo: { ...embedded, name: "Vimeo", support: "مشغل Vimeo الرسمي؛ التشغيل مستقل على كل هاتف." },
  dailymotion: { ...embedded, name: "Dailymotion", support: "مشغل Dailymotion الرسمي؛ التشغيل مستقل على كل هاتف." },
  reddit: { ...elsewhere, name: "Reddit", support: "نعرض بطاقة المنشور ونفتحه في Reddit." },
  pinterest: { ...elsewhere, name: "Pinterest", support: "نعرض بطاقة الرابط ونفتحه في Pinterest." },
  soundcloud: { ...embedded, name: "SoundCloud", support: "مشغل SoundCloud الرسمي؛ التشغيل مستقل على كل هاتف." },
  spotify: {
    ...embedded,
    name: "Spotify",
    support: "مشغل Spotify الرسمي (معاينة 30 ثانية بلا تسجيل دخول)؛ التشغيل مستقل على كل هاتف.",
  },
  gdrive: {
    ...embedded,
    name: "Google Drive",
    support: "عرض الملفات العامة عبر معاينة Google الرسمية؛ التشغيل مستقل على كل هاتف.",
  },
  dropbox: {
    ...own,
    verified: false,
    name: "Dropbox",
    support: "الملفات العامة المشتركة تُشغَّل مباشرة في مشغل زورفا.",
  },
  onedrive: { ...elsewhere, name: "OneDrive", support: "نعرض بطاقة الرابط ونفتحه في OneDrive." },
  direct: { ...own, name: "رابط مباشر", support: "يعمل في مشغل زورفا مباشرة وبكامل أدوات التحكم." },
  web: {
    ...elsewhere,
    name: "موقع إلكتروني",
    support: "لا يمكن تشغيل صفحات المواقع داخل زورفا: نعرض بطاقة الصفحة ونفتحها في المتصفح.",
  },
} satisfies Record<string, ProviderRow>;

export type ProviderId = keyof typeof rows;

export interface WatchProvider extends ProviderRow {
  id: ProviderId;
}

export const WATCH_PROVIDERS = Object.fromEntries(
  Object.entries(rows).map(([id, row]) => [id, { id, ...row }]),
) as Record<ProviderId, WatchProvider>;

const PROVIDER_NAMES = Object.values(rows).map(({ name }): string => name);

/** The title that somebody gave; empty where a provider's name stands for one. */
export const givenTitle = (title = ""): string => (PROVIDER_NAMES.includes(title) ? "" : title);

interface ListedProvider extends WatchProvider {
  playable: boolean;
}

export const listWatchProviders = (): ListedProvider[] =>
  Object.values(WATCH_PROVIDERS)
    .filter(({ id }) => id !== "web")
    .map((provider) => ({ ...provider, playable: provider.mode !== "preview" }));

export const WATCH_KIND_NAMES: Record<MediaKind, string> = {
  video: "فيديو",
  short: "فيديو قصير",
  live: "بث مباشر",
  audio: "ملف صوتي",
  podcast: "بودكاست",
  image: "صورة",
  album: "ألبوم صور",
  gif: "صورة متحركة",
  playlist: "قائمة تشغيل",
  // the mark \u200f, which nobody sees, tells a post from what is published: other languages have two words
  post: "منشور\u200f",
  page: "صفحة إلكترونية",
};
