/*
 * Judges a link by its text and its parsed form. Text that is too long, has foreign characters or
 * can't be parsed is invalid, and a protocol other than HTTP or HTTPS gets one fixed remark. For
 * the rest, each sign is tried in turn and the texts of those that apply are returned with the
 * host.
 */
import { parseUrl } from "../../core/url";

export const MAX_LINK = 2_048;
const MANY_LABELS = 5;

/** A character that is no part of an address: spaces, controls, and what turns the direction of writing. */
const FOREIGN = /[^\x21-\x7e\x80-\u{10ffff}]|[\u202a-\u202e\u2066-\u2069]/u;

/**
 * The typed text is needed besides the URL, because parsing a web address turns "\" into "/".
 */
type Sign = readonly [text: string, isShown: (url: URL, typed: string) => boolean];

/**
 * The filter drops the empty label after a closing dot: "b.c.d.e.example." has 5 labels, not 6,
 * and stays within MANY_LABELS.
 */
const labels = ({ hostname }: URL) => hostname.split(".").filter(Boolean);

/**
 * Results keep this order. An explicit default port, such as 443 with HTTPS, shows nothing, since
 * the URL's port is then empty.
 */
const SIGNS: readonly Sign[] = [
  ["الاتصال غير مشفّر (HTTP).", ({ protocol }) => protocol === "http:"],
  [
    "في معلومات مستخدم قبل اسم النطاق؛ افحص اسم النطاق الفعلي.",
    ({ username, password }) => username !== "" || password !== "",
  ],
  ["في اسم نطاق دولي. راجع الحروف قبل ما تثق فيه.", (url) => labels(url).some((label) => label.startsWith("xn--"))],
  ["الوجهة عنوان IP بدل اسم نطاق.", ({ hostname }) => /^(?:\d+(?:\.\d+){3}$|\[)/.test(hostname)],
  ["الرابط يستخدم منفذاً غير افتراضي.", ({ port }) => port !== ""],
  ["في محارف مسار غير معتادة.", (_, typed) => typed.includes("\\")],
  ["اسم النطاق الفرعي فيه مستويات كثيرة.", (url) => labels(url).length > MANY_LABELS],
];

export type LinkReviewResult = { status: "invalid" } | { status: "review"; hostname?: string; indicators: string[] };

/** What an address alone shows, before anybody opens it. */
export function reviewLinkShape(text: string): LinkReviewResult {
  const typed = text.trim();
  // FOREIGN must see the text before parsing, which would silently drop tabs and line breaks.
  const url = typed.length > MAX_LINK || FOREIGN.test(typed) ? undefined : parseUrl(typed);
  if (!url) return { status: "invalid" };
  if (url.protocol !== "http:" && url.protocol !== "https:")
    return { status: "review", indicators: ["الرابط لا يستخدم بروتوكول ويب معروف."] };
  const indicators = SIGNS.filter(([, isShown]) => isShown(url, typed)).map(([sign]) => sign);
  return { status: "review", hostname: url.hostname, indicators };
}
