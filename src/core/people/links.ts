/*
 * Builds links that carry a username or an invite code, and reads such links and typed text back.
 * Whatever is read must fit its pattern, or the answer is null. Usernames come back in lower case
 * and invite codes in upper case, so callers can compare them as they are.
 */
import { site } from "../site";
import { parseUrl } from "../url";

export const PUBLIC_SITE_ORIGIN = site.publicOrigin;

export const USERNAME_PATTERN = /^[a-z0-9_]{3,20}$/;
export const ACCOUNT_ID_PATTERN = /^[A-Za-z0-9_-]{6,128}$/;

export interface FriendReference {
  by: "username" | "id";
  value: string;
}

const siteLink = (origin: string, field: string, value: string) =>
  `${origin.replace(/\/+$/, "")}/?${field}=${encodeURIComponent(value)}`;

export const friendLink = (origin: string, username: string): string => siteLink(origin, "friend", username);
export const inviteLink = (origin: string, code: string): string => siteLink(origin, "invite", code);

function byUsername(text: string): FriendReference | null {
  const value = text.toLowerCase();
  return USERNAME_PATTERN.test(value) ? { by: "username", value } : null;
}

function byId(value: string): FriendReference | null {
  return ACCOUNT_ID_PATTERN.test(value) ? { by: "id", value } : null;
}

/** Whom a typed, pasted or scanned text means. Links count on the allowed hosts only. */
export function parseFriendReference(text: string, allowedHosts: string[]): FriendReference | null {
  const trimmed = text.trim();
  if (/^https?:\/\//i.test(trimmed)) {
    const link = parseUrl(trimmed);
    if (!link || !allowedHosts.some((host) => host.toLowerCase() === link.host)) return null;
    // A missing or malformed `friend` falls through to `uid`.
    return byUsername(link.searchParams.get("friend") ?? "") ?? byId(link.searchParams.get("uid") ?? "");
  }
  if (trimmed.startsWith("@")) return byUsername(trimmed.slice(1).trim());
  if (/^id:/i.test(trimmed)) return byId(trimmed.slice(3).trim());
  // Text that fits both patterns is taken for a username: "Sara_01" gives "sara_01". With "id:" in
  // front it stays an id, letter case included.
  return byUsername(trimmed) ?? byId(trimmed);
}

/** Eight letters and digits, without those that are taken for one another. */
export const isInviteCode = (code: string): boolean => /^[A-HJ-NP-Z2-9]{8}$/.test(code);

export const normalizeInviteCode = (text: string): string => text.toUpperCase().replace(/[\s-]/g, "");

export function inviteCodeFromLink(text: string): string | null {
  const link = parseUrl(text);
  if (link?.protocol !== "https:" || link.username || link.password) return null;
  // A link that repeats `invite` names no single code and gives null.
  const [code = "", ...more] = link.searchParams.getAll("invite");
  // Tested before upper-casing, which can turn other characters into plain letters, as "ß" into
  // "SS". "abcd2345" passes and comes back as "ABCD2345".
  const isPlain = more.length === 0 && /^[a-z2-9]{8}$/i.test(code);
  return isPlain && isInviteCode(code.toUpperCase()) ? code.toUpperCase() : null;
}
