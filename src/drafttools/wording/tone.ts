/*
 * Finds phrases that may sound harsh or vague, and offers a question and often a gentler text for
 * each. The text is folded with a map back to its written form: phrases are searched in the folded
 * text, while results, quotations and replacements use places in the written one. Quoted phrases
 * and ones that are merely told of are left out. Matches must not overlap, so the order of the
 * aliases decides which one wins.
 */
import { foldText, MAX_TEXT, mapFoldedText } from "./folded";

interface ToneRule {
  aliases: string[];
  /** how the phrase may be understood */
  why: string;
  /** what may stand in its place */
  replacement?: string;
  question: string;
}

/**
 * An alias that contains another must stand before it, as "أنت ما بتفهم علي" does before "أنت ما
 * بتفهم"; the first match takes the place.
 */
const TONE_RULES: ToneRule[] = [
  {
    aliases: ["رد فورا", "رد حالا", "رد علي هلق", "رد علي هلأ"],
    why: "الطلب ممكن ينفهم كأمر مستعجل.",
    replacement: "إذا بتقدر، ردّ عليّ بأقرب وقت",
    question: "فيك تقلّي إمتى بتقدر ترد؟",
  },
  {
    aliases: ["أنت لا تفهم", "أنت ما بتفهم علي", "أنت ما بتفهم", "إنت ما عم تفهم علي", "إنت ما عم تفهم"],
    why: "العبارة ممكن تنفهم كتجريح بدل اختلاف بالفهم.",
    replacement: "خلّيني وضّح قصدي بطريقة تانية",
    question: "شو اللي فهمته من كلامي؟ خلّينا نتأكد إننا عم نحكي عن نفس الشي.",
  },
  {
    aliases: ["كالعادة ما رديت علي", "كالعادة ما رديت", "أنت ما بترد أبدا"],
    why: "التعميم ممكن ينفهم كلوم، حتى لو قصدك تسأل عن رسالة معيّنة.",
    replacement: "حبيت أتأكد إذا شفت رسالتي",
    question: "وصلتك رسالتي الأخيرة؟",
  },
  {
    aliases: ["خلّصني بسرعة"],
    why: "العبارة ممكن تضيف ضغط من دون ما توضّح المطلوب.",
    replacement: "فينا نخلّص هالموضوع قريب",
    question: "أي خطوة لازم نخلّص أول شي؟",
  },
  {
    aliases: ["ما بهمّني"],
    why: "ممكن ما يكون واضح شو تحديداً مو مهم بالنسبة إلك.",
    question: "خلّيني أوضّح: عن أي نقطة عم نحكي تحديداً؟",
  },
  {
    aliases: ["اصمت", "اسكت"],
    why: "الطلب مباشر وممكن ينفهم كإسكات للطرف الثاني.",
    replacement: "ممكن تعطيني مجال كمّل فكرتي",
    question: "فينا نعطي كل واحد وقت يكمل فكرته؟",
  },
  {
    aliases: ["على راحتك", "متل ما بدك", "اللي بدك ياه"],
    why: "العبارة ممكن تنفهم كموافقة أو إنهاء للنقاش، بحسب السياق.",
    question: "تقصد إنك موافق، ولا بدك نرجع نحكي بالموضوع؟",
  },
];

/**
 * One entry per alias, folded once on loading and in the order of the rules.
 */
const PHRASES = TONE_RULES.flatMap((rule) => rule.aliases.map((alias) => ({ ...rule, folded: foldText(alias) })));

export interface ToneIssue extends Pick<ToneRule, "why" | "question"> {
  /** as it was written */
  phrase: string;
  /**
   * Both count UTF-16 units in the text as written, and `end` is exclusive.
   */
  start: number;
  end: number;
  /** the whole text with a gentler wording, where there is one */
  text?: string;
}

const MOST_ISSUES = 8;
const QUOTED = /«[^»\r\n]*»|“[^”\r\n]*”|"[^"\r\n]*"/g;
/** Who says this before a phrase tells of it. */
const TOLD = /(?:ما قلت|لا تقل|لا تقول|مو قصدي قول|ما قصدي قول)\s*[:-]?\s*$/;
/**
 * How many folded characters before a phrase are searched for such words.
 */
const LONGEST_TOLD = 34;

/** Phrases that may be understood in another way than they were meant. */
export function findToneIssues(text: string): ToneIssue[] {
  if (!text.trim() || text.length > MAX_TEXT) return [];
  const { folded, places } = mapFoldedText(text);
  // Quotations count as taken from the start, so the overlap check below also skips phrases in
  // them.
  const taken = [...text.matchAll(QUOTED)].map(({ 0: quote, index }) => ({ start: index, end: index + quote.length }));
  const issues: ToneIssue[] = [];
  for (const { folded: phrase, replacement, why, question } of PHRASES) {
    for (const at of placesOf(phrase, folded)) {
      const start = places[at]?.start ?? 0;
      // The last letter's range includes its marks. In "شفت رسالتي؟ رُدّ فـوراً" the folded phrase
      // fills places 12 to 18, and the written one runs from 12 to 23.
      const end = places[at + phrase.length - 1]?.end ?? 0;
      if (taken.some((range) => range.start < end && start < range.end)) continue;
      if (TOLD.test(folded.slice(Math.max(0, at - LONGEST_TOLD), at))) continue;
      taken.push({ start, end });
      // Each `text` replaces this one phrase only; other findings stay in it as they were.
      issues.push({
        ...{ phrase: text.slice(start, end), why, question, start, end },
        ...(replacement && { text: text.slice(0, start) + replacement + text.slice(end) }),
      });
    }
  }
  // Matches were collected by rule, so they are sorted before the cut to keep the first eight in
  // the text.
  return issues.sort((one, other) => one.start - other.start).slice(0, MOST_ISSUES);
}

const ENDS_IN_WORD = /[\p{L}\p{N}_]$/u;
const STARTS_IN_WORD = /^[\p{L}\p{N}_]/u;

/** Where a phrase stands as whole words, also after "و". */
function placesOf(phrase: string, text: string): number[] {
  const found: number[] = [];
  for (let at = text.indexOf(phrase); at >= 0; at = text.indexOf(phrase, at + phrase.length)) {
    // A "و" is taken off only where it begins a word: "وإسكت" counts as "إسكت", but a "و" inside a
    // longer word stays and rules the match out.
    const before = text.slice(0, at).replace(/(?<![\p{L}\p{N}_])و$/u, "");
    if (!ENDS_IN_WORD.test(before) && !STARTS_IN_WORD.test(text.slice(at + phrase.length))) found.push(at);
  }
  return found;
}
