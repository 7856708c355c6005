import { searchText } from "../../core/searchText";
import type { VisibleMessage } from "../kit/contract";
import { fold } from "../kit/fold";

/** How messages and words are compared. */
export const normaliseChatText = (text: string): string => fold(text, { alef: "أإآٱ", spaces: "ends" });

const READ = 120;
const SEARCHED_LENGTH = 1_600;
const COMPARED_LENGTH = 400;
const SHORTEST_REPEAT = 12;
const MOST_WORDS = 8;
const MOST_FOUND = 8;

// not translated: words that mean alike
const SYNONYM_GROUPS = [
  ["موعد", "اجتماع", "لقاء", "تجمع"],
  ["صورة", "صور", "لقطة", "تصوير"],
  ["موقع", "عنوان", "مكان", "لوكيشن"],
  ["فلوس", "مصاري", "دفع", "تكلفة", "سعر"],
  ["تسليم", "ارسال", "توصيل"],
  ["سيارة", "عربية", "مركبة"],
  ["فيديو", "مقطع", "تصوير"],
  ["سفر", "رحلة", "تذكرة"],
  ["مشكلة", "عطل", "خطا"],
  ["دوام", "عمل", "شغل"],
].map((words) => words.map(searchText));

export function chatSearchTokens(text: string): Set<string> {
  const words = searchText(text).match(/[\p{L}\p{N}]{2,}/gu) ?? [];
  return new Set(words.map((word) => (word.length > 4 && word.startsWith("ال") ? word.slice(2) : word)));
}

const withSynonyms = (word: string) => [word, ...SYNONYM_GROUPS.filter((group) => group.includes(word)).flat()];

/** The messages that share most words with a query, or words that mean alike; of equal ones the later first. */
export function findSynonymMatches(query: string, rows: VisibleMessage[]): VisibleMessage[] {
  const wanted = [...chatSearchTokens(query)].slice(0, MOST_WORDS).map(withSynonyms);
  const score = (text: string) => {
    const words = chatSearchTokens(text);
    return wanted.filter((alike) => alike.some((word) => words.has(word))).length;
  };
  return rows
    .slice(-READ)
    .filter(({ id, text }) => id && text.length < SEARCHED_LENGTH)
    .map((row) => ({ row, score: score(row.text) }))
    .reverse()
    .filter(({ score }) => score > 0)
    .sort((one, other) => other.score - one.score)
    .slice(0, MOST_FOUND)
    .map(({ row }) => row);
}

/** Messages that say the same, but for spaces and signs. A greeting is too short to count. */
export function findDuplicateGroups(rows: VisibleMessage[]): VisibleMessage[][] {
  const groups = new Map<string, VisibleMessage[]>();
  for (const row of rows.slice(-READ)) {
    const key = normaliseChatText(row.text).replace(/\s+/g, " ");
    if (!row.id || row.text.length > COMPARED_LENGTH || key.length < SHORTEST_REPEAT) continue;
    const group = groups.get(key) ?? [];
    if (!group.some(({ id }) => id === row.id)) groups.set(key, [...group, row]);
  }
  return [...groups.values()].filter(({ length }) => length > 1).slice(0, MOST_FOUND);
}
