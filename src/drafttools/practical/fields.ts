import { toAsciiDigits } from "../../core/digits";
import { parseUrl } from "../../core/url";
import { isCalendarDate } from "../kit/dates";
import { fold } from "../kit/fold";

// What people type into the practical tools: short fields, and lines whose fields stand between "|".

/** but for what joins two emoji to one */
const INVISIBLE =
  /(?!(?<=[\p{Extended_Pictographic}\p{Emoji_Modifier}]\ufe0f?)\u200d\p{Extended_Pictographic})[\p{Cc}\p{Cf}]/u;

/** Nothing for what is empty, too long, or holds signs that nobody sees. */
export function cleanField(text: string, limit = 240): string | undefined {
  const clean = text.trim();
  return clean && clean.length <= limit && !INVISIBLE.test(clean) ? clean : undefined;
}

/** A text as it is compared with others. */
export const matchKey = (text: string): string => fold(text, { alef: "أإآٱ", digits: true, spaces: "single" });

/** The fields of the first lines; empty lines count, but give nothing. */
export const readRecords = (text: string, lines: number): string[][] =>
  text
    .split(/\r?\n/)
    .slice(0, lines)
    .filter((line) => line.trim())
    .map((line) => line.split("|").map((field) => field.trim()));

/** The date as in 2027-03-08, or an empty text. */
export function validDate(text: string): string {
  const date = toAsciiDigits(text);
  return /^\d{4}-\d{2}-\d{2}$/.test(date) && isCalendarDate(date) ? date : "";
}

/** A public address that names nobody, or an empty text. */
export function validHttpsSource(text: string, originAndPathOnly = false): string {
  const source = cleanField(text, 500);
  const url = parseUrl(source ?? "");
  if (!source || url?.protocol !== "https:" || url.username || url.password || !url.hostname.includes(".")) return "";
  return originAndPathOnly ? url.origin + url.pathname : source;
}
