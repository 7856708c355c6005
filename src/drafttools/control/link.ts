import { parseUrl } from "../../core/url";

export const MAX_LINK = 350;
const MOST_LINKS = 12;

const BLANK = /[\0- \x7f]/;
const PUBLIC_HOST = /^(?:[a-z\d-]+\.)+[a-z]{2,}$/;
const PRIVATE_HOST = /\.(?:local|internal|localhost|test|invalid|lan|onion)$/;
const DISGUISED = /(?:^|\.)xn--/;
const PRIVATE_PLACE = /\/(?:private|login|account|token|auth|admin)(?:\/|$)/i;

/** A link that anybody may see, in its one form; empty for any other. Phones type a space behind it. */
export function checkPublicLink(typed: string): string {
  const text = typed.trim();
  if (text.length > MAX_LINK || BLANK.test(text) || !text.startsWith("https://")) return "";
  const url = parseUrl(text);
  if (!url || url.username || url.password || url.port || url.search || url.hash) return "";
  const { hostname, pathname, href } = url;
  if (!PUBLIC_HOST.test(hostname) || PRIVATE_HOST.test(hostname) || DISGUISED.test(hostname)) return "";
  return /[%@\\]/.test(pathname) || PRIVATE_PLACE.test(pathname) ? "" : href;
}

/** Those of a list with one link a line that anybody may see. */
export const allowedLinks = (text: string): string[] =>
  text.split("\n").slice(0, MOST_LINKS).map(checkPublicLink).filter(Boolean);

export const isSessionCode = (code: string): boolean => /^[\w-]{8,36}$/.test(code);

export const linkChannelName = (accountId: string, scopeKey: string, code: string): string =>
  `zorva:public-link-review:v1:${JSON.stringify([accountId, scopeKey, code])}`;

/** The link that another tab has shared; empty for whatever else came, and for what this tab hasn't allowed. */
export function readSharedLink(message: unknown, allowed: string[]): string {
  if (typeof message !== "object" || message === null) return "";
  const { kind, url } = message as Record<string, unknown>;
  const link = kind === "review-link" && typeof url === "string" ? checkPublicLink(url) : "";
  return allowed.includes(link) ? link : "";
}
