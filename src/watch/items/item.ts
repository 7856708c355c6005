import { device } from "../../core/app";
import type { SharedContent } from "../../core/records";
import { fileExtension } from "../../media/files/kinds";
import { AUDIO_FILE_CAPS, IMAGE_CAPS, type PlayerCaps, type PlayerEngine, VIDEO_FILE_CAPS } from "../links/caps";
import { classifyWatchLink, type WatchLinkResult } from "../links/classify";
import { LOCAL_MIME_BY_EXTENSION } from "../links/files";
import {
  givenTitle,
  listWatchProviders,
  type MediaKind,
  WATCH_PROVIDERS,
  type WatchMode,
  type WatchSync,
} from "../links/providers";

/** What is being watched, wherever it comes from. */
export interface WatchMediaItem {
  /** new for every opening */
  id: string;
  /** empty for a file on the phone */
  url: string;
  /** the provider's own address of the medium; empty for a file on the phone */
  canonicalUrl: string;
  /** of `WATCH_PROVIDERS`, or "device" */
  providerId: string;
  providerName: string;
  kind: MediaKind;
  mode: WatchMode;
  sync: WatchSync;
  caps: PlayerCaps;
  engine: PlayerEngine;
  playable: boolean;
  embedUrl?: string | undefined;
  mediaId?: string | undefined;
  mime?: string | undefined;
  /** this and the next three are empty, or 0, until they are looked up */
  title: string;
  thumb: string;
  author: string;
  /** seconds */
  duration: number;
  /** what a person reads about it */
  status: string;
  /** only for a medium on the phone */
  local?: LocalMedium;
}

export interface LocalMedium {
  name: string;
  /** bytes */
  size: number;
  objectUrl: string;
}

/** What the server finds out about a link. */
export interface WatchLinkMeta {
  title?: string;
  thumbnail?: string;
  author?: string;
  /** seconds */
  duration?: number;
  kind?: string;
  contentType?: string;
}

export const newItemId = (): string => device.uuid();

const UNKNOWN = { title: "", thumb: "", author: "", duration: 0 };

/** Nothing when the link is refused. */
export function itemFromLink(text: string): WatchMediaItem | null {
  const result = classifyWatchLink(text);
  return result.ok ? itemFromLinkResult(result) : null;
}

export function itemFromLinkResult({ ok, provider, ...found }: WatchLinkResult): WatchMediaItem {
  return { ...UNKNOWN, ...found, id: newItemId(), providerId: provider.id, providerName: provider.name };
}

export const LOCAL_FILE_CAPS = { video: VIDEO_FILE_CAPS, audio: AUDIO_FILE_CAPS, image: IMAGE_CAPS };
type FileGroup = keyof typeof LOCAL_FILE_CAPS;

const FILE_KINDS: readonly string[] = ["image", "gif", "video", "audio"];
const groupOf = (kind: string) => (kind === "gif" ? "image" : kind) as FileGroup;

/** Adds what was found out. A page that turns out to be a file plays as one. */
export function enrichWatchItem(item: WatchMediaItem, meta: WatchLinkMeta): WatchMediaItem {
  const known = {
    ...item,
    title: givenTitle(meta.title) || item.title,
    thumb: meta.thumbnail || item.thumb,
    author: meta.author || item.author,
    duration: meta.duration || item.duration,
  };
  const { kind = "" } = meta;
  if (item.providerId !== "web" || !FILE_KINDS.includes(kind)) return known;
  const { direct } = WATCH_PROVIDERS;
  return {
    ...known,
    providerId: direct.id,
    providerName: direct.name,
    kind: kind as MediaKind,
    mode: "native",
    sync: "full",
    caps: LOCAL_FILE_CAPS[groupOf(kind)],
    engine: "html5",
    playable: true,
    embedUrl: item.url,
    mime: meta.contentType || item.mime,
    status: direct.support,
  };
}

const LOCAL_MIMES: Record<FileGroup, RegExp> = {
  image: /^image\/(jpeg|png|webp|avif|heic|heif|bmp|gif)$/,
  video: /^video\/(mp4|webm|quicktime|x-matroska|ogg|3gpp|x-m4v)$/,
  audio: /^audio\/(mpeg|mp3|aac|mp4|x-m4a|x?-?wav|x?-?flac|ogg|opus|webm)$/,
};
const groupOfMime = (mime: string) =>
  (Object.keys(LOCAL_MIMES) as FileGroup[]).find((group) => LOCAL_MIMES[group].test(mime));

/** Empty when it is nothing that plays here. */
export function localFileMime(name: string, type: string | undefined): string {
  const given = (type ?? "").toLowerCase();
  return groupOfMime(given) ? given : (LOCAL_MIME_BY_EXTENSION[fileExtension(name)] ?? "");
}

interface LocalFile {
  name: string;
  type: string;
  size: number;
}

function localItem(
  { name, type, size }: LocalFile,
  objectUrl: () => string,
  about: Pick<WatchMediaItem, "providerName" | "status">,
): WatchMediaItem | null {
  const mime = localFileMime(name, type);
  const group = groupOfMime(mime);
  if (!group) return null;
  return {
    ...UNKNOWN,
    ...about,
    id: newItemId(),
    url: "",
    canonicalUrl: "",
    providerId: "device",
    kind: mime === "image/gif" ? "gif" : group,
    mode: "native",
    sync: "none",
    caps: LOCAL_FILE_CAPS[group],
    engine: "html5",
    playable: true,
    mime,
    title: name,
    local: { name, size, objectUrl: objectUrl() },
  };
}

/** A file that was picked. It stays on the phone. */
export const deviceFileItem = (file: File): WatchMediaItem | null =>
  localItem(file, () => URL.createObjectURL(file), {
    providerName: "من جهازك",
    status: "يُشغَّل من هاتفك مباشرة ولا يُرفع إلى الخادم.",
  });

/** The last one is the phone shell's own way to its files. */
const LOADABLE = /^(https?:|file:|\/|capacitor:)/i;

/** A file that another app has shared. */
export function sharedFileItem({ name, mime, size, src }: SharedContent["files"][number]): WatchMediaItem | null {
  if (!LOADABLE.test(src)) return null;
  return localItem({ name, type: mime, size }, () => src, {
    providerName: "مُشارَك إلى زورفا",
    status: "وصل من تطبيق آخر ويُشغَّل من هاتفك مباشرة ولا يُرفع إلى الخادم.",
  });
}

/** What its player loads. */
export const itemSource = ({ local, embedUrl, url }: WatchMediaItem): string => local?.objectUrl || embedUrl || url;

/** What a person calls it. */
export const itemTitle = ({ title, local, providerName }: WatchMediaItem): string =>
  title || local?.name || providerName;

/** Lets go of a file that the page holds for it. */
export function releaseItem({ local }: WatchMediaItem): void {
  if (local?.objectUrl.startsWith("blob:")) URL.revokeObjectURL(local.objectUrl);
}

const OTHER_LABELS: Partial<Record<string, string>> = { device: "من جهازك", direct: "رابط مباشر", web: "موقع" };

export const providerLabel = (providerId: string): string =>
  listWatchProviders().find(({ id }) => id === providerId)?.name ?? OTHER_LABELS[providerId] ?? providerId;
