import { toAsciiDigits } from "../../core/digits";
import { cut } from "../kit/cut";
import { isCalendarDate } from "../kit/dates";
import { wordPattern } from "../kit/words";

export interface Meeting {
  kind: "meeting";
  title: string;
  /** as in "2027-03-08", or empty */
  date: string;
  /** as in "9:30", or empty */
  time: string;
}

interface ItemList {
  kind: "list";
  /** one item a line */
  list: string;
}

export type Extraction = Meeting | ItemList;

export const MAX_TEXT = 2_000;
export const MAX_TITLE = 100;
const MAX_ITEMS = 12;

const DATE = /(?<![\d-])20\d{2}-(?:0\d|1[0-2])-(?:[0-2]\d|3[01])(?![\d-])/;
const TIME = /(?<![\d:])(?:[01]?\d|2[0-3]):[0-5]\d(?![\d:])/;

/** 9:00 in the evening is 21:00. After midnight it is still night. */
const EVENING =
  /^(?:(?:0?[1-9]|1[01]):\d\d\s*(?:(?:ال)?(?:مساء?|عصر|مغرب)ا?|بعد ال[ظض]هر|pm)|(?:0?[6-9]|1[01]):\d\d\s*(?:ب?ال)?ليلا?)(?!\p{L})/iu;

function timeIn(text: string): string {
  const found = TIME.exec(text);
  if (!found) return "";
  const [hour, minutes] = found[0].split(":");
  return EVENING.test(text.slice(found.index)) ? `${Number(hour) + 12}:${minutes}` : found[0];
}

// "لقاء" also stands inside other words, as in "إلقاء".
const MEETING = wordPattern("*موعد*", "*اجتماع*", "لقاء*", "اللقاء*", "meeting");
const HOUR = "(?:(?:(?:ال)?ساع[ةه]|at)\\s+)?";
const WHEN = `${HOUR}(?:20\\d{2}-\\d{2}-\\d{2}|\\d{1,2}:\\d{2})`;
const WHEN_FIRST = new RegExp(`^(?:${WHEN}[\\s،,]+)+`, "iu");
const WHEN_LATER = new RegExp(`\\s${HOUR}(?:20\\d{2}-|\\d{1,2}:\\d{2}).*`, "iu");
const KEYWORD = new RegExp(`^(?:${wordPattern("موعد", "اجتماع", "لقاء", "meeting").source})\\s*`, "iu");

/** Finds a meeting or a list in a text. */
export function extractMeetingOrList(text: string): Extraction | undefined {
  if (text.length > MAX_TEXT) return undefined;
  const plain = toAsciiDigits(text).trim();
  // A list may begin with a meeting.
  return (ITEM.test(plain.split("\n", 1)[0] ?? "") ? undefined : findMeeting(plain)) ?? findList(plain);
}

function findMeeting(text: string): Meeting | undefined {
  const [day = ""] = DATE.exec(text) ?? [];
  const date = isCalendarDate(day) ? day : "";
  const time = timeIn(text);
  if (!MEETING.test(text) || !(date || time)) return undefined;
  const [first = ""] = text.split("\n", 1);
  const title = first
    .replace(WHEN_FIRST, "")
    .replace(KEYWORD, "")
    .replace(/^[:：]\s*/, "")
    .replace(WHEN_LATER, "");
  return { kind: "meeting", title: cut(title.trim(), MAX_TITLE), date, time };
}

// "1.5 لتر" counts no item.
const ITEM = /^\s*(?:[-–—*•☐]|\d{1,2}[.)](?!\d))\s*(\S.{0,148}\S)\s*$/;

function findList(text: string): ItemList | undefined {
  const items = text.split("\n").flatMap((line) => ITEM.exec(line)?.[1] ?? []);
  return items.length > 0 ? { kind: "list", list: items.slice(0, MAX_ITEMS).join("\n") } : undefined;
}

/** What the draft would get; nothing when all was taken out of it. */
export function writeExtraction(found: Extraction): { text: string; isEmpty: boolean } {
  if (found.kind === "list") {
    const items = found.list.split("\n").flatMap((line) => (line.trim() ? [`☐ ${line.trim()}`] : []));
    return { text: ["قائمة مقترحة", ...items].join("\n"), isEmpty: items.length === 0 };
  }
  const [title, date, time] = [found.title.trim(), found.date, found.time];
  const facts = [title && `العنوان: ${title}`, date && `التاريخ: ${date}`, time && `الوقت: ${time}`].filter(Boolean);
  return { text: ["مسودة موعد", ...facts].join("\n"), isEmpty: facts.length === 0 };
}
