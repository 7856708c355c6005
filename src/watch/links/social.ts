/*
 * Recognises public YouTube, TikTok and Instagram links and rebuilds them in one canonical form.
 * parseSocialVideoLink first lets checkSocialVideoUrl refuse malformed or non-HTTPS text, then
 * picks a reader by exact host. A reader returns a medium with its id or, for TikTok's short
 * links, just the address to follow, so callers have to ask hasMediaId before they use an id.
 * Everything else ends in an Error whose message is a sentence in Arabic.
 */
import { parseUrl } from "../../core/url";
import {
  hostOf,
  INSTAGRAM_CODE_PATTERN,
  INSTAGRAM_HOSTS,
  segmentAt,
  segmentsOf,
  TIKTOK_HOSTS,
  TIKTOK_ID_PATTERN,
  YOUTUBE_HOSTS,
  YOUTUBE_ID_PATTERN,
} from "./hosts";

// nothing here is translated: whoever asks makes a card of a link that has no media

interface SocialMedia {
  platform: "youtube" | "tiktok" | "instagram";
  mediaId: string;
  canonicalUrl: string;
  /**
   * "short" comes from YouTube alone and "reel" from Instagram; a TikTok film is a "video" here.
   */
  kind: "video" | "short" | "post" | "reel";
}

/** Only the server can tell which media it leads to. */
interface ShortSocialLink {
  platform: "tiktok";
  shortUrl: string;
}

export type SocialVideoLink = SocialMedia | ShortSocialLink;

/**
 * Goes by the field and not by platform, because "tiktok" occurs in both types.
 */
export const hasMediaId = (link: SocialVideoLink): link is SocialMedia => "mediaId" in link;

const SHORT_CODE = /^[\w-]{4,40}$/;
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it looks for
const UNSAFE = /[\u0000-\u001f\u007f]|^(javascript|data|file|intent):/i;

/**
 * Returns the parsed address or throws. It doesn't look at the host, which is the next step of
 * parseSocialVideoLink.
 */
export function checkSocialVideoUrl(text: string): URL {
  const link = text.trim();
  if (!link || link.length > 2048 || UNSAFE.test(link))
    throw new Error("الرابط غير صالح. أدخل رابطًا عامًا من YouTube أو TikTok أو Instagram.");
  // Text without a scheme gets https, so "youtu.be/ID" can be pasted as it is. A written "http:"
  // is kept and refused below.
  const url = parseUrl(/^[a-z][a-z\d+.-]*:/i.test(link) ? link : `https://${link}`);
  if (!url) throw new Error("تعذر قراءة الرابط. تحقق منه ثم أعد المحاولة.");
  // URL leaves port empty for 443 on https, so only a differing port is refused.
  if (url.protocol !== "https:" || url.username || url.password || url.port)
    throw new Error("لأمان الغرفة، نقبل روابط HTTPS الرسمية فقط.");
  return url;
}

/** Which media a public link of one of the three leads to. Throws where it leads to none. */
export function parseSocialVideoLink(text: string): SocialVideoLink {
  const url = checkSocialVideoUrl(text);
  const host = hostOf(url);
  if (YOUTUBE_HOSTS.includes(host)) return readYouTube(url, host);
  if (TIKTOK_HOSTS.includes(host)) return readTikTok(url, host);
  if (INSTAGRAM_HOSTS.includes(host)) return readInstagram(url);
  throw new Error("النطاق غير مدعوم. الصق رابطًا رسميًا من YouTube أو TikTok أو Instagram.");
}

function readYouTube(url: URL, host: string): SocialMedia {
  const [first = "", second = ""] = segmentsOf(url);
  const named = ["shorts", "embed", "live", "v"].includes(first) ? second : "";
  const watched = url.pathname === "/watch" ? url.searchParams.get("v") : named;
  // On youtu.be the id is the first part of the path; elsewhere it is v on /watch, or the part
  // after shorts, embed, live or v. /shorts/ID keeps its shorts address, while /embed/ID becomes
  // watch?v=ID.
  const mediaId = (host.endsWith("youtu.be") ? first : watched) ?? "";
  if (!YOUTUBE_ID_PATTERN.test(mediaId)) throw new Error("لم نعثر على معرّف فيديو YouTube صحيح في الرابط.");
  const isShort = first === "shorts" && !host.endsWith("youtu.be");
  const canonicalUrl = `https://www.youtube.com/${isShort ? "shorts/" : "watch?v="}${mediaId}`;
  return { platform: "youtube", mediaId, canonicalUrl, kind: isShort ? "short" : "video" };
}

function readTikTok(url: URL, host: string): SocialVideoLink {
  const segments = segmentsOf(url);
  const [first = "", second = ""] = segments;
  if (segments.length === 2 && first === "t" && SHORT_CODE.test(second))
    return { platform: "tiktok", shortUrl: `https://${host}/t/${second}/` };
  // On the vm. and vt. hosts the whole path is one code. They must be handled before the id is
  // looked for, as such a code says nothing about the film's id.
  if (/^v[mt]\./.test(host)) {
    if (segments.length !== 1 || !SHORT_CODE.test(first)) throw new Error("رابط TikTok المختصر غير صالح.");
    return { platform: "tiktok", shortUrl: `https://${host}/${first}` };
  }
  const mediaId = tiktokId(segments);
  if (!TIKTOK_ID_PATTERN.test(mediaId)) throw new Error("استخدم رابط مقطع TikTok عام يحتوي على معرف فيديو صالح.");
  // The "_" stands where the author's name would be, so links to one film under different names
  // get the same address.
  return { platform: "tiktok", mediaId, canonicalUrl: `https://www.tiktok.com/@_/video/${mediaId}`, kind: "video" };
}

function tiktokId(segments: string[]): string {
  const [player, video] = [segments.indexOf("player"), segments.indexOf("video")];
  if (player >= 0 && segments[player + 1] === "v1") return segmentAt(segments, player + 2);
  if (video >= 0) return segmentAt(segments, video + 1);
  if (segments[0] === "embed") return segmentAt(segments, segments[1] === "v2" ? 2 : 1);
  const isOld = segments.length === 2 && segments[0] === "v";
  return isOld ? segmentAt(segments, 1).replace(/\.html$/i, "") : "";
}

function readInstagram(url: URL): SocialMedia {
  // The type has to be the first part of the path. Both "reel" and "reels" end up under /reel/, so
  // the two spellings give one address.
  const [type = "", mediaId = ""] = segmentsOf(url);
  if (!["p", "reel", "reels"].includes(type) || !INSTAGRAM_CODE_PATTERN.test(mediaId))
    throw new Error("Instagram يدعم هنا روابط المنشورات وReels العامة فقط؛ لا ندعم الملفات الشخصية أو Stories.");
  const isPost = type === "p";
  const canonicalUrl = `https://www.instagram.com/${isPost ? "p" : "reel"}/${mediaId}/`;
  return { platform: "instagram", mediaId, canonicalUrl, kind: isPost ? "post" : "reel" };
}
