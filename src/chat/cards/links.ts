import { type Clock, withinTime } from "../../core/device";
import type { Api } from "../../core/server/server";
import { createSlots } from "../../core/slots";
import { parseUrl } from "../../core/url";

const LINK = /https:\/\/[^\s<>"'\u200e\u200f]+/i;
/** what closes a sentence or a bracket around the link */
const AFTER_LINK = /[.,;:!?،؛)\]}»]+$/;
const LONGEST = 2_048;

/** The first link of a text, if it can be opened without a second thought. */
export function extractLink(text: string): string | null {
  const found = LINK.exec(text)?.[0].replace(AFTER_LINK, "") ?? "";
  const link = parseUrl(found);
  if (found.length > LONGEST || !link?.hostname.includes(".")) return null;
  // With a name in front, an address can pretend to lead elsewhere.
  return link.username || link.password ? null : link.href;
}

/** What the server found out about a link. */
interface LinkMeta {
  title?: unknown;
  thumbnail?: unknown;
  site?: unknown;
}

export interface LinkContent {
  title: string;
  /** empty: none */
  image: string;
  site: string;
}

const textOf = (value: unknown, longest: number) => (typeof value === "string" ? value.trim().slice(0, longest) : "");

export function linkPreviewFrom(link: string, meta: LinkMeta | null): LinkContent | null {
  const title = textOf(meta?.title, 160);
  const image = typeof meta?.thumbnail === "string" && /^https:\/\//i.test(meta.thumbnail) ? meta.thumbnail : "";
  if (!title && !image) return null;
  return { title, image, site: textOf(meta?.site, 60) || new URL(link).hostname.replace(/^www\./, "") };
}

const LOOKUP_MS = 9_000;
const SLOTS = 2;

/** Asks about each link once, failures included, and about two at a time. */
export function createLinkLookups({ clock, api }: { clock: Clock; api: Api }) {
  const asked = new Map<string, Promise<LinkMeta | null>>();
  const takeSlot = createSlots(SLOTS);

  function lookUp(link: string): Promise<LinkMeta | null> {
    const ask = async (signal: AbortSignal) =>
      api<LinkMeta>(`/watch-resolve?url=${encodeURIComponent(link)}`, undefined, { signal });
    return takeSlot(() => withinTime(clock, LOOKUP_MS, ask)).catch(() => null);
  }

  return {
    fetchLinkMeta(link: string): Promise<LinkMeta | null> {
      const known = asked.get(link) ?? lookUp(link);
      asked.set(link, known);
      return known;
    },
    /** The next account's chats begin anew. */
    forget: () => asked.clear(),
  };
}
