import { site } from "../../core/site";

// What a provider's links look like.

export const YOUTUBE_HOSTS = ["youtube.com", "www.youtube.com", "m.youtube.com", "youtu.be", "www.youtu.be"];
export const TIKTOK_HOSTS = ["tiktok.com", "www.tiktok.com", "m.tiktok.com", "vm.tiktok.com", "vt.tiktok.com"];
export const INSTAGRAM_HOSTS = ["instagram.com", "www.instagram.com"];

export const YOUTUBE_ID_PATTERN = /^[\w-]{11}$/;
export const TIKTOK_ID_PATTERN = /^\d{15,22}$/;
export const INSTAGRAM_CODE_PATTERN = /^[\w-]{5,20}$/;
export const TWITCH_CLIP_PATTERN = /^[\w.-]{1,128}$/;

export const hostOf = ({ hostname }: URL): string => hostname.toLowerCase().replace(/\.$/, "");

/** The host is one of these domains or lies below one. */
export const isUnder = (host: string, ...domains: string[]): boolean =>
  domains.some((domain) => host === domain || host.endsWith(`.${domain}`));

export const segmentsOf = ({ pathname }: URL): string[] => pathname.split("/").filter(Boolean);
export const segmentAt = (segments: readonly string[], index = 0): string => segments[index] ?? "";

/** Where a provider's player is loaded from: its public address, unless this deployment has one of its own. */
export const playerAddress = (address: string): string =>
  site.playerOrigin ? address.replace("https://", `${site.playerOrigin}/`) : address;
