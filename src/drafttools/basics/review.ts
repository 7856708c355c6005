import { toAsciiDigits } from "../composer/digits";
import { isCalendarDate } from "../kit/dates";
import { fold } from "../kit/fold";
import { wordPattern } from "../kit/words";

const plain = (text: string) => fold(text, { alef: "أإآ" });

const MEETING = /اجتماع|موعد|نلتقي|نتلاقى/;
const MEET = wordPattern("meet", "meeting");
const DATE = /(?<!\d)\d{4}-\d{2}-\d{2}(?!\d)/g;
const DAY = wordPattern(
  ...["اليوم", "بكرا", "غدا", "today", "tomorrow"],
  ...["الاحد", "الاثنين", "الثلاثاء", "الاربعاء", "الخميس", "الجمعة", "السبت"],
);
const TIME = /(?<![\d:])(?:1?\d|2[0-3]|0\d):[0-5]\d(?![\d:])|الساع[ةه]\s+\d{1,2}(?![\d:])/;
const PLACE = /(?:المكان|الرابط|location|link) *[:：] *\S|https:\/\/\S/i;

/** What a draft about a meeting leaves open, as questions. */
export function meetingMissingDetails(draft: string): string[] {
  const text = toAsciiDigits(draft).trim();
  if (!MEETING.test(text) && !MEET.test(text)) return [];
  const hasDay = DAY.test(plain(text)) || (text.match(DATE) ?? []).some(isCalendarDate);
  return [
    ...(hasDay ? [] : ["أي يوم الموعد؟"]),
    ...(TIME.test(text) ? [] : ["الساعة كم؟"]),
    ...(PLACE.test(text) ? [] : ["وين اللقاء، أو شو الرابط؟"]),
  ];
}

const SOMETIME = wordPattern("بعدين", "بعد شوي", "قريبا", "soon", "later");
const ANYTHING = wordPattern("متل ما بدك", "مثل ما بدك", "اذا بتحب", "على راحتك", "whatever you prefer");

/** What else may be understood in more than one way. */
export const vaguenessQuestions = (draft: string): string[] => [
  ...(SOMETIME.test(plain(draft)) ? ["شو الوقت اللي قصدك عليه بالتحديد؟"] : []),
  ...(ANYTHING.test(plain(draft)) ? ["عندك تفضيل معيّن، ولا القرار مفتوح؟"] : []),
];
