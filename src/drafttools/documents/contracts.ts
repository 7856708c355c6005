/*
 * Finds which known contract terms a text mentions, and returns their explanations. The phrases of
 * a term are folded once, at load, into one pattern; a text is folded the same way at each call
 * and cut into words between spaces, so both sides meet in the same spelling. A new term needs no
 * more than an entry in the table.
 */
import { DOC_TEXT_LIMIT } from "../kit/textFile";
import { foldDocText } from "./folded";

export interface ContractTerm {
  title: string;
  definition: string;
}

/**
 * The order here is the order of the results. Phrases go into a pattern unescaped and meet a text
 * of letters, digits and spaces alone, so a phrase with a hyphen or a bracket wouldn't work.
 */
const CONTRACT_TERMS: readonly (ContractTerm & { phrases: string[] })[] = [
  {
    title: "مدة العقد",
    phrases: ["مدة العقد", "contract term"],
    definition: "الفترة اللي اتفق عليها الأطراف لسريان العقد. راجع تاريخ البداية والنهاية وهل في تجديد.",
  },
  {
    title: "الفسخ",
    phrases: ["الفسخ", "فسخ العقد", "termination"],
    definition:
      "إنهاء العقد قبل وقته، متل لما طرف ما يلتزم بواجباته. راجع مين بيحقله ينهيه وبأي شروط، وشو بيصير بالمبالغ المدفوعة.",
  },
  {
    title: "التجديد التلقائي",
    phrases: ["التجديد التلقائي", "auto renewal", "automatic renewal"],
    definition:
      "العقد بيتمدّد لحاله لفترة جديدة إذا ما حدا طلب إنهاءه بالوقت المحدد. راجع آخر موعد للطلب، وهل بيتغيّر السعر.",
  },
  {
    title: "القوة القاهرة",
    phrases: ["القوة القاهرة", "قوة قاهرة", "force majeure"],
    definition:
      "حدث برّا سيطرة الأطراف، ما كان فيهم يتوقعوه أو يتجنّبوه، وبيمنع تنفيذ العقد، متل زلزال. راجع شو الأحداث اللي بيشملها البند وشو بيصير بالالتزامات وقتها.",
  },
  {
    title: "الشرط الجزائي",
    phrases: ["الشرط الجزائي", "شرط جزائي", "liquidated damages"],
    definition:
      "تعويض متفق عليه من قبل إذا طرف خالف التزامه أو تأخّر فيه. راجع المبلغ ومتى بينطبق؛ ببعض البلدان المحكمة فيها تخفّضه أو ما تاخد فيه.",
  },
  {
    title: "الإشعار المسبق",
    phrases: ["الإشعار المسبق", "إشعار مسبق", "notice period"],
    definition:
      "إنك تبلّغ الطرف التاني قبل خطوة متل إنهاء العقد، بمدة محددة. راجع طول المدة، ومن إمتى بتنحسب، وكيف لازم يكون التبليغ.",
  },
  {
    title: "الاختصاص القضائي",
    phrases: ["الاختصاص القضائي", "jurisdiction"],
    definition: "يتعلق بالمحكمة أو الجهة المخوّلة بالنظر في النزاع. مو نفسه دائماً مثل القانون الواجب التطبيق.",
  },
  {
    title: "القانون الواجب التطبيق",
    phrases: ["القانون الواجب التطبيق", "governing law"],
    definition:
      "قانون البلد اللي بينفهم العقد على أساسه وبتنحل الخلافات عليه. ممكن يكون غير قانون بلدك، وهالشي ممكن يغيّر حقوقك.",
  },
  {
    title: "السرية",
    phrases: ["السرية", "اتفاق سرية", "confidentiality"],
    definition:
      "التزام بعدم كشف معلومات معيّنة لغير المسموح لهم. راجع شو المعلومات المشمولة والاستثناءات، وهل بيضل الالتزام بعد نهاية العقد.",
  },
  {
    title: "المسؤولية",
    phrases: ["حدود المسؤولية", "تحديد المسؤولية", "limitation of liability"],
    definition:
      "بند بيحدد أي أضرار بيعوّض عنها الطرف ولأي مبلغ. راجع السقف والاستثناءات؛ بكتير بلدان في أضرار ما بيصير العقد يعفي منها.",
  },
];

// Whole words, also with what Arabic writes before them, as in "بالشرط الجزائي" and "للاختصاص القضائي".
const PATTERNS = CONTRACT_TERMS.map(({ phrases, ...term }) => {
  // Lets the article at the start be written out or merged with a ل before it. In "للاختصاص
  // القضائي" the prefix takes the first ل and this part the second, which the lookbehind allows
  // only right after another ل.
  const words = phrases.map((phrase) => foldDocText(phrase).replace(/^ال/, "(?:ال|(?<=ل)ل)"));
  // The spaces stand for the borders of words, as \b knows only ASCII letters; "jurisdictions"
  // therefore doesn't match. There is no g flag, so test keeps no position from one call to the
  // next.
  return { term, pattern: new RegExp(` [وف]?[بكل]?(?:${words.join("|")}) `) };
});

/** What a clause speaks of, in plain words. */
export function matchContractTerms(text: string): ContractTerm[] {
  // A blank or overlong text gives an empty list, just as one without a known term does.
  if (!text.trim() || text.length > DOC_TEXT_LIMIT) return [];
  // Turns punctuation and line breaks into spaces and adds one at each end, so that a phrase at
  // the very start or end of the text also has a space on both sides.
  const words = ` ${foldDocText(text).replace(/[^\p{L}\p{N}]+/gu, " ")} `;
  return PATTERNS.filter(({ pattern }) => pattern.test(words)).map(({ term }) => term);
}
