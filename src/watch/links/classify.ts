/*
 * Turns pasted text into either a description of how the link is watched here or a rejection with
 * a code and a sentence. The text is checked first as a string, then parsed and checked again as
 * an address, and only a link that passes both reaches readLink, which yields a spec.
 * watchLinkResult merges that spec with the provider's defaults and with the engines switched on
 * at that moment. Failures come back as values told apart by ok, so callers must test ok before
 * reading anything else. The one shared state is playerEngines: the same link can give another
 * result after setPlayerEngine.
 */
import { parseUrl } from "../../core/url";
import { NO_CONTROL_CAPS, type PlayerCaps, type PlayerEngine, playerEngines } from "./caps";
import { hostOf, segmentsOf } from "./hosts";
import { type MediaKind, WATCH_PROVIDERS, type WatchMode, type WatchProvider, type WatchSync } from "./providers";
import { type LinkSpec, readLink } from "./rules";
import { watchStatusText } from "./status";

/**
 * The fields depend on each other. Where playable is false, mode is "preview", sync is "none",
 * caps has every control off and embedUrl is undefined; only engine may still name what the link
 * would need.
 */
export interface WatchLinkResult {
  ok: true;
  url: string;
  /** the provider's own address of the medium */
  canonicalUrl: string;
  provider: WatchProvider;
  kind: MediaKind;
  mode: WatchMode;
  sync: WatchSync;
  /**
   * The engine that the link calls for, even if it is switched off. A .m3u8 link says "media3"
   * while playable is false, which lets the status explain which kind of player is lacking.
   */
  engine: PlayerEngine;
  caps: PlayerCaps;
  /** what its player loads */
  embedUrl?: string | undefined;
  mediaId?: string | undefined;
  mime?: string | undefined;
  /**
   * True only if the engine isn't "none" and is switched on in playerEngines.
   */
  playable: boolean;
  /** what a person reads about it */
  status: string;
}

/**
 * The code is for programs and stays the same across wordings; several messages share one code,
 * such as the two for "scheme". The message is Arabic and has to match its row in the dictionary
 * exactly to be translated.
 */
export interface WatchLinkRejection {
  ok: false;
  code: "empty" | "invalid" | "scheme" | "unsupported-port" | "private";
  message: string;
}

/**
 * Fixes ok to false with its literal type, which is what lets callers narrow the union by testing
 * ok.
 */
export const linkRejection = (code: WatchLinkRejection["code"], message: string): WatchLinkRejection => ({
  ok: false,
  code,
  message,
});

export const LONGEST_LINK = 2_048;
// biome-ignore lint/suspicious/noControlCharactersInRegex: they are what it looks for
const BROKEN = /[\u0000-\u001f\u007f\s]/;
/**
 * Anchored at the start and blind to case, so "JavaScript:" is caught too, while the same word
 * later in a path is not. It runs on trimmed text; a leading space would otherwise slip past the
 * anchor. Schemes missing from this list are still refused after parsing.
 */
const DANGEROUS_SCHEME = /^(javascript|data|file|intent|content|blob|vbscript|about|chrome|market):/i;
const SCHEME = /^[a-z][a-z\d+.-]*:/i;

/** The text as an address, with its scheme added, or why it can be none. */
export function precheckWatchLink(text: string | null | undefined): string | WatchLinkRejection {
  // Null and undefined become empty text and get the same answer as a blank field. Trimming comes
  // first, so that only whitespace inside the link counts as broken.
  const link = (text ?? "").trim();
  if (!link) return linkRejection("empty", "الصق رابطاً أولاً.");
  // The length is tested first, so the pattern never runs over a huge text.
  if (link.length > LONGEST_LINK || BROKEN.test(link)) return linkRejection("invalid", "الرابط غير صالح.");
  // Comes before the address is parsed, so these links get the message about safety rather than
  // the one about HTTPS.
  if (DANGEROUS_SCHEME.test(link)) return linkRejection("scheme", "هذا النوع من الروابط غير مسموح لأمانك.");
  // Plain http gets its own hint, since changing one letter may be enough. Without this line it
  // would still be refused after parsing, but with the shorter message.
  if (/^http:\/\//i.test(link))
    return linkRejection("scheme", "نقبل روابط HTTPS فقط. جرّب الرابط نفسه بعد تغيير http إلى https.");
  return SCHEME.test(link) ? link : `https://${link}`;
}

/**
 * Looks at the end of the name only: "nas.local" matches, "local.example" doesn't. It expects
 * lower case and no final dot, which isPrivateHost sees to.
 */
const PRIVATE_NAME = /^localhost$|\.(localhost|local|internal|lan|home|corp)$/;
const IPV4 = /^(\d+|0x[\da-f]*)(\.(\d+|0x[\da-f]*)){0,3}$/;

/** This phone, its network, or an address without a name. */
export function isPrivateHost(host: string): boolean {
  // Brings the host into the one form that the tests below expect: "[::1]" becomes "::1" and
  // "nas.local." becomes "nas.local". With its final dot, the latter would get past PRIVATE_NAME.
  const name = host
    .toLowerCase()
    .replace(/^\[|\]$/g, "")
    .replace(/\.$/, "");
  return !name.includes(".") || name.includes(":") || PRIVATE_NAME.test(name) || IPV4.test(name);
}

/** What a link leads to and how it can be watched here. Never throws, and asks nobody. */
export function classifyWatchLink(text: string | null | undefined): WatchLinkResult | WatchLinkRejection {
  // A string means that the text passed; an object is the rejection, handed on unchanged.
  const link = precheckWatchLink(text);
  if (typeof link !== "string") return link;
  const url = parseUrl(link);
  if (!url) return linkRejection("invalid", "تعذر قراءة الرابط. تحقق منه ثم أعد المحاولة.");
  // Covers what the text checks let through, such as ftp: or the "films.example:" that comes from
  // a host with a port but no scheme.
  if (url.protocol !== "https:") return linkRejection("scheme", "نقبل روابط HTTPS فقط.");
  if (url.username || url.password)
    return linkRejection("invalid", "الروابط التي تحتوي على اسم مستخدم وكلمة مرور غير مقبولة.");
  if (url.port) return linkRejection("unsupported-port", "نقبل المنفذ الافتراضي فقط.");
  // Lower-cased and without its final dot, so that both the private check and the provider rules
  // compare one spelling.
  const host = hostOf(url);
  if (isPrivateHost(host))
    return linkRejection("private", "هذا الرابط يشير إلى شبكة داخلية أو إلى جهازك، ولا يمكن فتحه.");
  // Must stay below the checks above: the provider rules get only an HTTPS address with a
  // public-looking name, no login and no port.
  const spec = readLink({ url, host, segments: segmentsOf(url) });
  // Where the rules name no address of the provider's own, the link stands for itself.
  return watchLinkResult(url.href, spec.canonicalUrl ?? url.href, spec);
}

/**
 * Checks nothing about the addresses it is given; that is up to the caller. The spec's values win
 * over the provider's defaults, and what can't play here is then reduced to a preview.
 */
export function watchLinkResult(url: string, canonicalUrl: string, spec: LinkSpec): WatchLinkResult {
  const provider = WATCH_PROVIDERS[spec.provider];
  // What the link would like to be, before it is known whether it can play. A spec can lower its
  // provider's default: an Instagram profile becomes "preview" although Instagram is "embed".
  const wanted = spec.mode ?? provider.mode;
  // Unless the spec names one, the engine follows from the mode: "native" gives "html5", "preview"
  // gives "none", and both kinds of embed give "iframe". Streams need the spec's own value, since
  // "native" alone would send them to "html5".
  const engine: PlayerEngine =
    spec.engine ?? (wanted === "native" ? "html5" : wanted === "preview" ? "none" : "iframe");
  // "none" is tested first because playerEngines has no such key.
  const playable = engine !== "none" && playerEngines[engine];
  // A stream with media3 off wanted "native" and becomes "preview" here; with media3 on, it stays
  // "native".
  const mode = playable ? wanted : "preview";
  return {
    ok: true,
    url,
    canonicalUrl,
    provider,
    kind: spec.kind,
    mode,
    sync: playable ? (spec.sync ?? provider.sync) : "none",
    engine,
    caps: (playable && spec.caps) || NO_CONTROL_CAPS,
    embedUrl: playable ? spec.embedUrl : undefined,
    mediaId: spec.mediaId,
    mime: spec.mime,
    playable,
    status: watchStatusText(provider, mode, engine, playable, spec.extra ?? ""),
  };
}
