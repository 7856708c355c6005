/*
 * Works out from a link's address what it leads to: the provider, the kind of medium and the
 * address that a frame or player can load. readLink takes the first entry of RULES whose host test
 * passes and hands the link to that entry's reader. Readers that look for an id check it against a
 * pattern before it goes into an address, and fall back to page() when it doesn't fit, so an odd
 * link becomes a preview and not an error. All of it is synchronous, and fields left out of the
 * result are for the provider's own settings to fill.
 */
import {
  AUDIO_FILE_CAPS,
  EMBED_PAGE_CAPS,
  IMAGE_CAPS,
  type PlayerCaps,
  TIKTOK_CAPS,
  VIDEO_FILE_CAPS,
  YOUTUBE_CAPS,
} from "./caps";
import {
  AUDIO_FILE_PATTERN,
  GIF_FILE_PATTERN,
  IMAGE_FILE_PATTERN,
  MIME_BY_EXTENSION,
  STREAM_FILE_PATTERN,
  VIDEO_FILE_PATTERN,
} from "./files";
import { isUnder, segmentAt, TWITCH_CLIP_PATTERN } from "./hosts";
import type { MediaKind, ProviderId, WatchMode, WatchSync } from "./providers";
import { hasMediaId, parseSocialVideoLink } from "./social";
import { SHORT_LINK_SUFFIX } from "./status";

/**
 * The three fields describe the same link and have to agree: the host picks the reader, which then
 * trusts url and segments. Hosts are compared letter for letter in places, so host has to arrive
 * in lower case.
 */
interface ReadLink {
  url: URL;
  host: string;
  /** the parts of its path */
  segments: string[];
}

/** What a rule finds out about a link. What it doesn't say comes from its provider. */
export interface LinkSpec {
  provider: ProviderId;
  kind: MediaKind;
  mode?: WatchMode;
  sync?: WatchSync;
  engine?: "media3";
  caps?: PlayerCaps;
  canonicalUrl?: string;
  /**
   * What gets loaded, which for a direct file or stream is the address of the file itself and not
   * of a page around it.
   */
  embedUrl?: string;
  mediaId?: string;
  /**
   * The explicit undefined lets a failed lookup in MIME_BY_EXTENSION be passed on as it is.
   */
  mime?: string | undefined;
  /** text added to the status */
  extra?: string;
}

interface Rule {
  is(host: string): boolean;
  read(link: ReadLink): LinkSpec;
}

const under =
  (...domains: string[]) =>
  (host: string) =>
    isUnder(host, ...domains);
/**
 * Matches the whole host and no subdomain of it. With "drive.google.com" listed this way,
 * docs.google.com goes on to the last rule.
 */
const exactly =
  (...hosts: string[]) =>
  (host: string) =>
    hosts.includes(host);

/** A page of a provider that holds nothing to play. */
const page = (provider: ProviderId, kind: MediaKind = "page"): LinkSpec => ({
  provider,
  kind,
  mode: "preview",
  sync: "none",
});
/**
 * "/a/Clip.MP4" gives "mp4". Without a dot lastIndexOf returns -1, so the whole path comes back in
 * lower case.
 */
const extensionOf = (path: string) => path.slice(path.lastIndexOf(".") + 1).toLowerCase();
const encode = encodeURIComponent;

const isYouTube = under("youtube.com", "youtu.be");
const isTikTok = under("tiktok.com");
/**
 * Carries this short name so that the readers can write it as a shorthand property in their
 * results.
 */
const caps = EMBED_PAGE_CAPS;

/**
 * Leaves the parsing to parseSocialVideoLink and translates its answer into this module's kinds.
 * That function throws where there is no medium, and here the throw means a plain page.
 */
function readSocial({ url, host }: ReadLink): LinkSpec {
  try {
    const link = parseSocialVideoLink(url.href);
    // A short TikTok link has no id yet, so the result has no mediaId, just the short address and
    // a note for the status. This check also narrows the type for the lines below.
    if (!hasMediaId(link))
      return {
        provider: "tiktok",
        kind: "short",
        canonicalUrl: link.shortUrl,
        caps: TIKTOK_CAPS,
        extra: SHORT_LINK_SUFFIX,
      };
    const { platform, mediaId, canonicalUrl, kind } = link;
    const found = { provider: platform, mediaId, canonicalUrl };
    if (platform === "youtube") return { ...found, kind: kind === "short" ? "short" : "video", caps: YOUTUBE_CAPS };
    if (platform === "tiktok") return { ...found, kind: "short", caps: TIKTOK_CAPS };
    return { ...found, kind: kind === "reel" ? "short" : "post", embedUrl: `${canonicalUrl}embed/`, caps };
  } catch {
    // One of their pages without a video.
    return page(isYouTube(host) ? "youtube" : isTikTok(host) ? "tiktok" : "instagram");
  }
}

function readFacebook({ url, host }: ReadLink): LinkSpec {
  const path = url.pathname;
  // fb.watch links are accepted whatever their path, while on the other hosts the path has to name
  // a video, a reel or the watch page.
  if (host !== "fb.watch" && !/\/(videos?|reel|watch)\b/.test(path)) return page("facebook", "post");
  // The query is kept because a link like /watch/?v=123 has its id there. Encoding the whole
  // address keeps its own ? and & inside the href parameter.
  const embedUrl = `https://www.facebook.com/plugins/video.php?href=${encode(url.origin + path + url.search)}&show_text=false`;
  return { provider: "facebook", kind: path.includes("/reel") ? "short" : "video", embedUrl, caps };
}

/**
 * In /name/status/12345 the parts are name, status and 12345, hence index 2. The name is dropped,
 * since the /i/status/ form needs the id alone.
 */
function readX({ segments }: ReadLink): LinkSpec {
  const mediaId = segmentAt(segments, 2);
  if (segments[1] !== "status" || !/^\d{5,25}$/.test(mediaId)) return page("x");
  const canonicalUrl = `https://x.com/i/status/${mediaId}`;
  const embedUrl = `https://platform.twitter.com/embed/Tweet.html?id=${mediaId}`;
  return { provider: "x", kind: "post", mediaId, canonicalUrl, embedUrl, caps };
}

function readTelegram({ segments: [channel = "", post = ""] }: ReadLink): LinkSpec {
  // The lower limit of four also turns away paths whose first part is a marker: in /s/news/42 the
  // channel would read "s", and the link becomes a preview. /news/42 passes and gives the id
  // "news/42".
  if (!/^\w{4,32}$/.test(channel) || !/^\d{1,12}$/.test(post)) return page("telegram");
  const mediaId = `${channel}/${post}`;
  const canonicalUrl = `https://t.me/${mediaId}`;
  const embedUrl = `${canonicalUrl}?embed=1&mode=tme`;
  return { provider: "telegram", kind: "post", mediaId, canonicalUrl, embedUrl, caps };
}

const CLIPS_HOST = "clips.twitch.tv";

function readTwitch({ host, segments }: ReadLink): LinkSpec {
  // Its players want to know whose page they stand in.
  const parent = globalThis.location?.hostname || "localhost";
  const options = `parent=${parent}&autoplay=false`;
  const [first = "", second = ""] = segments;
  const found = { provider: "twitch", caps } as const;
  // A clip's id is the first part on the clips host and the third in /channel/clip/id. An id that
  // fails the pattern isn't returned here, and the checks below go on with the link.
  if (host === CLIPS_HOST || second === "clip") {
    const mediaId = segmentAt(segments, host === CLIPS_HOST ? 0 : 2);
    const embedUrl = `https://${CLIPS_HOST}/embed?clip=${mediaId}&${options}`;
    if (TWITCH_CLIP_PATTERN.test(mediaId))
      return { ...found, kind: "short", mediaId, canonicalUrl: `https://${CLIPS_HOST}/${mediaId}`, embedUrl };
  }
  // Has to come before the channel check, which takes any single word as a channel.
  if (first === "videos" && /^\d{4,14}$/.test(second)) {
    const embedUrl = `https://player.twitch.tv/?video=${second}&${options}`;
    return {
      ...found,
      kind: "video",
      mediaId: second,
      canonicalUrl: `https://www.twitch.tv/videos/${second}`,
      embedUrl,
    };
  }
  // One lone word of 3 to 25 characters is read as a channel and counts as live. Longer paths,
  // such as /name/about, become a preview.
  if (segments.length !== 1 || !/^\w{3,25}$/.test(first)) return page("twitch");
  const embedUrl = `https://player.twitch.tv/?channel=${first}&${options}`;
  return { ...found, kind: "live", mediaId: first, canonicalUrl: `https://www.twitch.tv/${first}`, embedUrl };
}

function readVimeo({ segments }: ReadLink): LinkSpec {
  // The first part made of 5 to 12 digits is taken as the id, wherever it stands: /123456789 gives
  // place 0 and /channels/staff/123456789 gives place 2.
  const place = segments.findIndex((segment) => /^\d{5,12}$/.test(segment));
  if (place < 0) return page("vimeo");
  const mediaId = segmentAt(segments, place);
  const key = segmentAt(segments, place + 1);
  // An unlisted video has a hexadecimal key right after its id, and the player needs it as h. For
  // /123456789/ab12cd34ef the embed address ends in "123456789?h=ab12cd34ef".
  const secret = /^[\da-f]{6,20}$/i.test(key) ? `?h=${key}` : "";
  const embedUrl = `https://player.vimeo.com/video/${mediaId}${secret}`;
  return { provider: "vimeo", kind: "video", mediaId, canonicalUrl: `https://vimeo.com/${mediaId}`, embedUrl, caps };
}

function readDailymotion({ host, segments: [first = "", second = ""] }: ReadLink): LinkSpec {
  // The short host has the id first, the full one has it after "video". Other paths give an empty
  // id, which fails the pattern below.
  const mediaId = host === "dai.ly" ? first : first === "video" ? second : "";
  if (!/^[a-z\d]{5,12}$/i.test(mediaId)) return page("dailymotion");
  const canonicalUrl = `https://www.dailymotion.com/video/${mediaId}`;
  const embedUrl = `https://www.dailymotion.com/embed/video/${mediaId}`;
  return { provider: "dailymotion", kind: "video", mediaId, canonicalUrl, embedUrl, caps };
}

function readSoundCloud({ url, host, segments }: ReadLink): LinkSpec {
  // Links on the on. host hold a share code and not the path of a track, so no canonical address
  // can be built from their pathname.
  if (segments.length === 0 || host === "on.soundcloud.com") return page("soundcloud", "audio");
  const canonicalUrl = `https://soundcloud.com${url.pathname}`;
  const embedUrl = `https://w.soundcloud.com/player/?url=${encode(canonicalUrl)}&auto_play=false&visual=false`;
  const kind = segments.includes("sets") ? "playlist" : "audio";
  return { provider: "soundcloud", kind, canonicalUrl, embedUrl, caps };
}

/**
 * Doubles as the list of accepted path words: a type that isn't a key here makes the link a
 * preview.
 */
const SPOTIFY_KINDS = new Map<string, MediaKind>([
  ["track", "audio"],
  ["artist", "audio"],
  ["album", "playlist"],
  ["playlist", "playlist"],
  ["episode", "podcast"],
  ["show", "podcast"],
]);

function readSpotify({ segments }: ReadLink): LinkSpec {
  const hasLocale = /^intl-[a-z]{2}(-[a-z]+)?$/i.test(segmentAt(segments));
  // Skips a language part when there is one, so /intl-ar/track/ID and /track/ID both give "track"
  // and the ID.
  const [type = "", mediaId = ""] = segments.slice(hasLocale ? 1 : 0);
  const kind = SPOTIFY_KINDS.get(type);
  if (!kind || !/^[a-z\d]{10,30}$/i.test(mediaId)) return page("spotify");
  const canonicalUrl = `https://open.spotify.com/${type}/${mediaId}`;
  const embedUrl = `https://open.spotify.com/embed/${type}/${mediaId}`;
  return { provider: "spotify", kind, mediaId, canonicalUrl, embedUrl, caps };
}

function readDrive({ url, segments }: ReadLink): LinkSpec {
  const isFile = url.pathname.startsWith("/file/d/");
  // Reads both forms, /file/d/ID/view and an id in the query. A missing parameter gives null,
  // which turns into an empty string and fails the length check.
  const mediaId = isFile ? segmentAt(segments, 2) : (url.searchParams.get("id") ?? "");
  if (!/^[\w-]{10,80}$/.test(mediaId)) return page("gdrive");
  const file = `https://drive.google.com/file/d/${mediaId}`;
  return {
    provider: "gdrive",
    kind: "video",
    mediaId,
    canonicalUrl: `${file}/view`,
    embedUrl: `${file}/preview`,
    caps,
  };
}

/**
 * Tested on the path alone, so a query after the name doesn't matter. It has to pass before fileAt
 * is asked, because fileAt calls whatever it doesn't know a video.
 */
const SHARED_FILE = /\.(mp4|m4v|webm|mov|mp3|m4a|wav|ogg|opus|jpe?g|png|webp|gif)$/i;

function readDropbox({ url }: ReadLink): LinkSpec {
  if (!SHARED_FILE.test(url.pathname)) return page("dropbox");
  // Works on a copy, as changing link.url would change the caller's object too. Other query
  // parameters stay in place; dl gives way to raw=1, which asks for the file's content and not its
  // page.
  const file = new URL(url);
  file.host = "dl.dropboxusercontent.com";
  file.searchParams.delete("dl");
  file.searchParams.set("raw", "1");
  return { ...fileAt(url.pathname), provider: "dropbox", embedUrl: file.href };
}

/**
 * Expects a path already known to be a media file, since video is the answer when no earlier
 * pattern fits. GIF is tested before the other images so that it keeps its own kind even if both
 * patterns accept it.
 */
function fileAt(path: string): Pick<LinkSpec, "kind" | "caps" | "mime"> {
  const mime = MIME_BY_EXTENSION[extensionOf(path)];
  if (GIF_FILE_PATTERN.test(path)) return { kind: "gif", caps: IMAGE_CAPS, mime };
  if (IMAGE_FILE_PATTERN.test(path)) return { kind: "image", caps: IMAGE_CAPS, mime };
  if (AUDIO_FILE_PATTERN.test(path)) return { kind: "audio", caps: AUDIO_FILE_CAPS, mime };
  return { kind: "video", caps: VIDEO_FILE_CAPS, mime };
}

const FILE_PATTERNS = [GIF_FILE_PATTERN, IMAGE_FILE_PATTERN, AUDIO_FILE_PATTERN, VIDEO_FILE_PATTERN];

/**
 * Takes the hosts that no other rule knows and goes by the file name: media files first, then
 * streams, then an ordinary web page.
 */
function readElsewhere({ url }: ReadLink): LinkSpec {
  const path = url.pathname;
  const embedUrl = url.href;
  if (FILE_PATTERNS.some((pattern) => pattern.test(path))) return { ...fileAt(path), provider: "direct", embedUrl };
  if (!STREAM_FILE_PATTERN.test(path)) return { provider: "web", kind: "page" };
  // Playlists and manifests count as live, so /tv/index.m3u8 is "live", while other stream files
  // count as video. Both ask for the media3 engine and play on each device by itself.
  const kind = /\.(m3u8|mpd)$/i.test(path) ? "live" : "video";
  const mime = MIME_BY_EXTENSION[extensionOf(path)];
  return { provider: "direct", kind, embedUrl, mime, engine: "media3", sync: "independent" };
}

/** The first that knows the host reads the link. */
const RULES: Rule[] = [
  { is: under("youtube.com", "youtu.be", "tiktok.com", "instagram.com"), read: readSocial },
  { is: under("facebook.com", "fb.watch", "fb.com"), read: readFacebook },
  { is: under("x.com", "twitter.com"), read: readX },
  {
    is: under("snapchat.com", "snap.com"),
    read: ({ url }) => ({ provider: "snapchat", kind: /spotlight|story/.test(url.pathname) ? "short" : "page" }),
  },
  { is: exactly("t.me", "telegram.me", "telegram.org"), read: readTelegram },
  { is: under("twitch.tv"), read: readTwitch },
  {
    is: under("kick.com"),
    read: ({ segments }) => ({ provider: "kick", kind: segments.length === 1 ? "live" : "page" }),
  },
  { is: under("vimeo.com"), read: readVimeo },
  { is: under("dailymotion.com", "dai.ly"), read: readDailymotion },
  { is: under("reddit.com", "redd.it"), read: () => ({ provider: "reddit", kind: "post" }) },
  { is: under("pinterest.com", "pin.it"), read: () => ({ provider: "pinterest", kind: "image" }) },
  { is: under("soundcloud.com"), read: readSoundCloud },
  { is: (host) => isUnder(host, "spotify.com") || host === "spotify.link", read: readSpotify },
  { is: exactly("drive.google.com"), read: readDrive },
  { is: under("dropbox.com"), read: readDropbox },
  {
    is: under("onedrive.live.com", "1drv.ms", "sharepoint.com"),
    read: () => ({ provider: "onedrive", kind: "page" }),
  },
  { is: () => true, read: readElsewhere },
];

/**
 * The last rule accepts every host, so find always has a result and the cast holds. That rule must
 * stay at the end, or the ones after it would never be reached.
 */
export const readLink = (link: ReadLink): LinkSpec => (RULES.find(({ is }) => is(link.host)) as Rule).read(link);
