/*
 * Turns an address into the one thing in the app that it names, or null. The host is checked
 * first, then the kind, then the form of the value.
 */
import { serverOrigin } from "../../core/app";
import { inviteCodeFromLink } from "../../core/people/links";
import { site } from "../../core/site";

export interface AppLink {
  kind: "group" | "watch" | "friend" | "channel" | "game" | "invite";
  value: string;
}

const KINDS = ["group", "watch", "friend", "channel", "game", "invite"] as const;

/** The hosts whose addresses lead into the app. */
export function appHosts(): string[] {
  const publicHost = new URL(site.publicOrigin).host;
  return [new URL(serverOrigin).host, publicHost, `www.${publicHost}`, location.host];
}

/** Reads an address that leads into the app; `hosts` are the app's own. */
export function parseAppLink(text: string, hosts: readonly string[]): AppLink | null {
  let url: URL;
  try {
    url = new URL(text);
  } catch {
    return null;
  }
  // The whole host must match, port included: `zorva.test.other.test` fails although it begins
  // like an own host.
  if (!hosts.includes(url.host)) return null;
  // An address that names two kinds is ambiguous and gives null. `has` counts a parameter without
  // a value too, which then fails the form.
  const [kind, ...others] = KINDS.filter((name) => url.searchParams.has(name));
  if (!kind || others.length > 0) return null;
  const value = url.searchParams.get(kind) ?? "";
  if (kind === "invite") {
    const code = inviteCodeFromLink(text);
    return code ? { kind, value: code } : null;
  }
  const form = kind === "friend" ? /^[a-z0-9_]{3,20}$/ : /^[0-9a-f]{48}$/;
  return form.test(value) ? { kind, value } : null;
}
