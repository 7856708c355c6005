import { countryByCode, countryDisplayName } from "../../core/countries";
import { errorText } from "../../core/errors/text";
import { languageBase } from "../../settings/language/language";
import { timeAgo } from "../../settings/language/timeAgo";
import type { Notify } from "../../state/actions";
import type { AdminSetting } from "../../state/fresh/overview";

/** What a missing value shows. */
export const NOTHING = "—";

export const notifyFailure = (notify: Notify, error: unknown, fallback: string): void =>
  notify(errorText(error, fallback), "bad");

export const timeOrDash = (time: number | null | undefined): string => (time ? timeAgo(time) : NOTHING);

/** The value of one setting; nothing when it is missing or no JSON. */
export function settingValue<Value>(settings: readonly AdminSetting[], key: string): Value | null {
  try {
    return JSON.parse(settings.find((setting) => setting.key === key)?.value ?? "null") as Value | null;
  } catch {
    return null;
  }
}

/** In the interface's language. */
export function countryName(code: string | undefined): string {
  const country = countryByCode(code);
  return country ? countryDisplayName(languageBase(), country.code, country.name) : code || NOTHING;
}

/** A time as the browser's field for date and time takes it. */
export function toLocalDateTime(time: number | null | undefined): string {
  const date = new Date(time || Number.NaN);
  if (Number.isNaN(date.getTime())) return "";
  return new Date(date.getTime() - date.getTimezoneOffset() * 60_000).toISOString().slice(0, 16);
}

/** A name or an address that keeps its own direction inside a sentence. */
export const isolate = (text: string): string => `\u2068${text}\u2069`;

/** The paragraphs of a question; what doesn't apply is left out. */
export const paragraphs = (...lines: (string | false | undefined)[]): string => lines.filter(Boolean).join("\n");

/** As in "سارة العلي (@sara)". */
export const nameAndHandle = ({ name, username }: { name: string; username?: string | undefined }): string =>
  username ? `${isolate(name)} (${isolate(`@${username}`)})` : isolate(name);
