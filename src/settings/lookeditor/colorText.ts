/*
 * Turns typed colour text into "#rrggbb" and such a colour back into channel numbers. Digits are
 * made ASCII before the patterns see them.
 */
import { toAsciiDigits } from "../../core/digits";

const HEX = /^#?([0-9a-f]{3}|[0-9a-f]{6})$/i;
/**
 * Three digits let 256 through, which `readRgb` then refuses. A fourth channel doesn't match.
 */
const RGB = /^(?:rgba?\()?\s*(\d{1,3})[\s,]+(\d{1,3})[\s,]+(\d{1,3})\s*\)?$/i;

/** The colour "#rrggbb" that a typed text means, if it means one. */
export function readHex(text: string): string | undefined {
  const digits = HEX.exec(toAsciiDigits(text).trim())?.[1]?.toLowerCase();
  if (!digits) return undefined;
  return `#${digits.length === 3 ? [...digits].map((digit) => digit + digit).join("") : digits}`;
}

export function readRgb(text: string): string | undefined {
  const channels = RGB.exec(toAsciiDigits(text).trim())?.slice(1).map(Number);
  if (!channels || channels.some((channel) => channel > 255)) return undefined;
  return `#${channels.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
}

/**
 * Needs all six digits: "#0a141e" gives "10, 20, 30".
 */
export const writeRgb = (color: string): string =>
  [1, 3, 5].map((at) => Number.parseInt(color.slice(at, at + 2), 16)).join(", ");
