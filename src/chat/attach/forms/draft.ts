import { toAsciiDigits } from "../../../core/digits";
import type { ContactPayload, EventPayload, LocationPayload, PollPayload } from "../../../core/records";
import { parseLocalInputValue } from "../../../drafttools/composer/times";

/** What has been entered since the sheet opened. It stays while one looks at another form. */
export interface AttachDraft {
  spot?: Spot;
  /** how long the place is shared; 0: as it is now */
  minutes: number;
  /** what the place is called, also that of an event */
  place: string;
  name: string;
  phone: string;
  question: string;
  options: PollOption[];
  title: string;
  /** as its field holds it */
  startsAt: string;
  details: string;
}

export interface Spot {
  latitude: number;
  longitude: number;
  /** in metres; 0 where it was picked on the map */
  accuracy: number;
}

interface PollOption {
  key: number;
  text: string;
}

export const LABEL_MAX = 120;
export const NAME_MAX = 80;
export const OPTIONS_MIN = 2;
export const OPTIONS_MAX = 10;

export const EMPTY_DRAFT: AttachDraft = {
  minutes: 0,
  place: "",
  name: "",
  phone: "",
  question: "",
  options: [
    { key: 0, text: "" },
    { key: 1, text: "" },
  ],
  title: "",
  startsAt: "",
  details: "",
};

/** As exact as it is sent: to a hand's breadth. */
const rounded = (degrees: number) => Number(degrees.toFixed(6));

export const spotAt = (latitude: number, longitude: number, accuracy = 0): Spot => ({
  latitude: rounded(latitude),
  longitude: rounded(longitude),
  accuracy: Math.round(accuracy),
});

const DIRECTION_MARKS = /[\u200e\u200f\u2066-\u2069]/g;

/** Address books add marks to a number that nobody sees, and keyboards have digits of their own. */
export const cleanPhone = (text: string): string => toAsciiDigits(text.replace(DIRECTION_MARKS, ""));

// not translated: it is sent, and others read it
const NAMELESS = { fixed: "موقعي الحالي", live: "موقعي المباشر" };

const PHONE = /^\+?[\d ()-]{3,40}$/;
const isPhone = (text: string) => PHONE.test(text) && text.replace(/\D/g, "").length >= 3;

// What each form sends, or why it can't. Lengths and ranges are the fields' own.

export function readLocation({ spot, minutes, place }: AttachDraft, now: number): LocationPayload | string {
  if (!spot) return "حدد موقعاً صحيحاً أولاً.";
  const { accuracy, ...where } = spot;
  // The name may have been written in the event's longer field.
  const label = place.trim().slice(0, LABEL_MAX);
  if (minutes === 0) return { type: "location", ...where, label: label || NAMELESS.fixed };
  const live = { live: true, until: now + minutes * 60_000, ...(accuracy > 0 && { accuracy }) };
  return { type: "location", ...where, label: label || NAMELESS.live, ...live };
}

export function readContact(draft: AttachDraft): ContactPayload | string {
  const [name, phone] = [draft.name.trim(), draft.phone.trim()];
  if (!name || !isPhone(phone)) return "اكتب اسم جهة الاتصال ورقم هاتف صحيحاً.";
  return { type: "contact", name, phone };
}

export function readPoll(draft: AttachDraft): PollPayload | string {
  const question = draft.question.trim();
  const options = draft.options.map(({ text }) => text.trim());
  if (question.length < 3 || options.includes("") || new Set(options).size < options.length)
    return "اكتب سؤالاً وخيارات مختلفة وغير فارغة.";
  return { type: "poll", question, options };
}

export function readEvent(draft: AttachDraft): EventPayload | string {
  const title = draft.title.trim();
  const startsAt = parseLocalInputValue(draft.startsAt);
  if (!title || startsAt === undefined) return "حدد عنوان المناسبة وتاريخها.";
  return { type: "event", title, startsAt, place: draft.place.trim(), description: draft.details.trim() };
}
