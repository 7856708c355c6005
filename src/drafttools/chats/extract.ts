import { toAsciiDigits } from "../../core/digits";
import { cut } from "../kit/cut";
import { isCalendarDate } from "../kit/dates";
import { fold } from "../kit/fold";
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
/** What people say beside an hour, and which hour of the day it then is. "م" and "ص" stand behind minutes alone. */
const DAYTIMES: readonly (readonly [words: string, hourOf: (hour: number) => number])[] = [
  ["(?:ال)?[ظض]هرا?", (hour) => (hour < 5 ? hour + 12 : hour)],
  ["(?:ال)?(?:مساء?|عصر|مغرب)ا?|بعد ال[ظض]هر|pm|p\\.m|(?<=:\\d\\d\\s*)م", (hour) => (hour < 12 ? hour + 12 : hour)],
  // After midnight it is still night.
  ["(?:ب?ال)?ليلا?|ه?الليل[ةه]", (hour) => (hour === 12 ? 0 : hour > 5 && hour < 12 ? hour + 12 : hour)],
  ["(?:ال)?(?:صبح|صباح|فجر)ا?|am|a\\.m|(?<=:\\d\\d\\s*)ص", (hour) => (hour === 12 ? 0 : hour)],
];
const ANY_DAYTIME = `(?:${DAYTIMES.map(([words]) => words).join("|")})(?!\\p{L})`;
const BEHIND = DAYTIMES.map(([words]) => new RegExp(`\\s*(?:${words})(?!\\p{L})`, "uy"));
const BEFORE = DAYTIMES.map(([words]) => new RegExp(`(?<!\\p{L})(?:${words})\\s+(?:(?:ال)?ساع[ةه]\\s+)?$`, "u"));

const TIME = /(?<![\d:])(?:([01]?\d|2[0-3]):([0-5]\d)|(?<![./-])(0?[1-9]|1[0-2]))(?![\d:])/g;

/** The first time of day in a text. An hour without minutes is one beside such words alone, as in "9 المسا". */
function timeIn(text: string): string {
  const plain = fold(text);
  for (const { 0: whole, 1: hour, 2: minutes = "00", 3: bare, index } of plain.matchAll(TIME)) {
    const isBehind = (words: RegExp) => {
      words.lastIndex = index + whole.length;
      return words.test(plain);
    };
    const before = plain.slice(0, index);
    let said = BEHIND.findIndex(isBehind);
    if (said < 0 && (hour || /ساع[ةه]\s+$/.test(before))) said = BEFORE.findIndex((words) => words.test(before));
    const [, hourOf] = DAYTIMES[said] ?? [];
    if (hourOf) return `${hourOf(Number(hour ?? bare))}:${minutes}`;
    if (hour) return whole;
  }
  return "";
}

// "لقاء" also stands inside other words, as in "إلقاء".
const MEETING = wordPattern("*موعد*", "*اجتماع*", "لقاء*", "اللقاء*", "meeting");
const HOUR = "(?:(?:(?:ال)?ساع[ةه]|at)\\s+)?";
const WHEN = `${HOUR}(?:20\\d{2}-\\d{2}-\\d{2}|\\d{1,2}:\\d{2}(?:\\s*${ANY_DAYTIME})?|\\d{1,2}\\s*${ANY_DAYTIME})`;
const WHEN_FIRST = new RegExp(`^(?:${WHEN}[\\s،,]+)+`, "iu");
const WHEN_LATER = new RegExp(`\\s${HOUR}(?:20\\d{2}-|\\d{1,2}:\\d{2}|\\d{1,2}\\s*${ANY_DAYTIME}).*`, "iu");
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
