/*
 * Reads a draft and returns questions about what it leaves open, or an empty list. Missing details
 * are only asked for when the draft speaks of a meeting, vague wording in any draft.
 */
import { toAsciiDigits } from "../../core/digits";
import { isCalendarDate } from "../kit/dates";
import { fold } from "../kit/fold";
import { wordPattern } from "../kit/words";

/**
 * Makes spellings of alef alike for the Arabic word patterns.
 */
const plain = (text: string) => fold(text, { alef: "أإآ" });

// "الاجتماعي" is social.
const MEETING = /اجتماع(?!ي(?!ن))|موعد|نلتقي|نتلاقى/;
const MEET = wordPattern("meet", "meeting");
/**
 * Global, so that `match` returns every date and one real one is enough. "2026-02-30" has the
 * right form but is no day, so the question remains.
 */
const DATE = /(?<!\d)\d{4}-\d{2}-\d{2}(?!\d)/g;
// As people write them, too.
const DAY = wordPattern(
  ...["[هلب]?اليوم", "ه?الليل[ةه]", "[لب]?بكر[اةه]", "غدا", "today", "tonight", "tomorrow"],
  ...["الاحد", "الا(?:ث|ت)?نين", "ال[ثت]لا[ثت]ا*", "الاربعا*", "الخميس", "الجمع[ةه]", "السبت"],
  "(?:mon|tues|wednes|thurs|fri|satur|sun)day",
);
/**
 * One match is enough. "9:30" and "5pm" count as a time, "25:00" doesn't.
 */
const TIMES = [
  /(?<![\d:])(?:1?\d|2[0-3]|0\d):[0-5]\d(?![\d:])/,
  /(?<!\d)\d{1,2}\s?[ap]m(?!\w)/i,
  /الساع[ةه]\s+\d{1,2}(?![\d:])/,
  /(?<![\d:])\d{1,2}\s+(?:الصبح|ال[ظض]هر|العصر|المساء?|بالليل)(?!\p{L})/u,
  // "الساعة السابعة", "الساعة خمسة"
  /الساع[ةه]\s+\p{L}{2,}[ةه](?!\p{L})/u,
];
const PLACE = /(?:المكان|الرابط|location|link) *[:：] *\S|https:\/\/\S/i;

/** What a draft about a meeting leaves open, as questions. */
export function meetingMissingDetails(draft: string): string[] {
  // `\d` matches ASCII digits only, so "١٤:٠٠" has to become "14:00" first.
  const text = toAsciiDigits(draft).trim();
  if (!MEETING.test(plain(text)) && !MEET.test(text)) return [];
  const hasDay = DAY.test(plain(text)) || (text.match(DATE) ?? []).some(isCalendarDate);
  return [
    ...(hasDay ? [] : ["أي يوم الموعد؟"]),
    ...(TIMES.some((time) => time.test(text)) ? [] : ["الساعة كم؟"]),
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
