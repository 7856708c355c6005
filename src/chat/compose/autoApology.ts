/** What one person wants of automatic replies in one private chat; the field names are the server's. */
export interface AutoApologySettings {
  /** I send them */
  sends: boolean;
  /** I accept those of the other */
  accepts: boolean;
  /** on which the busy period starts; 0 is Sunday */
  days: number[];
  /** minutes after midnight; an end before the start is on the next day */
  startMinute: number;
  endMinute: number;
  /** minutes east of UTC in which both are meant, whatever the phone's zone is later */
  offsetMinute: number;
  style: "brief" | "warm" | "formal";
  locale: "ar" | "en";
}

export const AUTO_APOLOGY_DAYS = ["الأحد", "الاثنين", "الثلاثاء", "الأربعاء", "الخميس", "الجمعة", "السبت"];

export const defaultAutoApologySettings = (): AutoApologySettings => ({
  sends: false,
  accepts: false,
  days: [],
  startMinute: 540,
  endMinute: 1_020,
  offsetMinute: -new Date().getTimezoneOffset(),
  style: "brief",
  locale: "ar",
});

export interface Consent {
  sending: boolean;
  receiving: boolean;
}

/** Nothing goes out by itself that its person hasn't agreed to, and no schedule without a time. */
export function canSaveAutoApology(settings: AutoApologySettings, consent: Consent): boolean {
  const { sends, accepts, days, startMinute, endMinute, offsetMinute } = settings;
  const hasTimes = [startMinute, endMinute, offsetMinute].every(Number.isInteger);
  const maySend = !sends || (consent.sending && days.length > 0 && startMinute !== endMinute);
  return hasTimes && maySend && (!accepts || consent.receiving);
}

const two = (value: number) => String(value).padStart(2, "0");

/** What a field for a time of day holds; empty without a time. */
export const minutesToClock = (minutes: number): string =>
  Number.isFinite(minutes) ? `${two(Math.floor(minutes / 60))}:${two(minutes % 60)}` : "";

export function clockToMinutes(clock: string): number {
  const [hours, minutes] = clock.split(":");
  return minutes === undefined ? Number.NaN : Number(hours) * 60 + Number(minutes);
}
