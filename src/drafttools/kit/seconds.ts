import { toAsciiDigits } from "../../core/digits";

/** A typed time of up to 99.999 seconds, in whole milliseconds; else not a number. */
export function parseSecondsToMs(text: string): number {
  const [, whole, part = ""] = /^(\d{1,2})(?:\.(\d{1,3}))?$/.exec(toAsciiDigits(text.trim()).replace("٫", ".")) ?? [];
  return Number(whole) * 1000 + Number(part.padEnd(3, "0"));
}

export const parseSecondsText = (text: string): number => parseSecondsToMs(text) / 1000;
