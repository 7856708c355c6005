/*
 * Holds the script of the rehearsal and picks the persona's replies by looking for certain words
 * in an answer. `practiceTurn` checks the answer, folds it for comparison and hands it to the
 * function of the scenario, which returns a reply and a tip. It keeps no state: the number of
 * turns passed in tells how far the practice has come.
 */
import { fold } from "../kit/fold";
import { wordPattern } from "../kit/words";

export type ScenarioId = "apology" | "negotiation" | "interview";

export const PRACTICE_SCENARIOS: readonly { id: ScenarioId; title: string; opening: string }[] = [
  { id: "apology", title: "اعتذار", opening: "زعلت لما تأخرت وما خبرتني. شو صار؟" },
  { id: "negotiation", title: "تفاوض", opening: "الاقتراح الحالي ما بناسبني. شو الأهم بالنسبة إلك؟" },
  { id: "interview", title: "مقابلة عمل", opening: "خبرني عن مهمة صعبة تعاملت معها. شو كان دورك؟" },
];

export interface PracticeTurn {
  answer: string;
  reply: string;
  /** what would make the answer better */
  tip: string;
}

/**
 * Three answers get a reply from their scenario, the fourth gets LAST.
 */
export const MAX_TURNS = 4;
export const SHORTEST_ANSWER = 3;
export const LONGEST_ANSWER = 500;

/**
 * These words are compared with folded text, so they are written with a bare alef: "اسف" finds
 * "آسف".
 */
const EXAMPLE = wordPattern(...["مثال", "كمثال", "مثلا", "مرة", "*موقف*", "اشتغلت*", "عملت*", "نجح*", "كان دوري"]);
const PROPOSAL = wordPattern("رح", "حاولت", "*قترح*", "ممكن ن*", "مستعد*", "ساعمل", "ساحاول");
const APOLOGY = wordPattern("اسف", "اسفة", "اسفين", "متاسف*", "*بعتذر*", "*اعتذر*", "سامحني", "سامحيني");

type Answer = Omit<PracticeTurn, "answer">;

const LAST: Answer = {
  reply: "شكراً، هيك خلصت جولة التدريب.",
  tip: "قبل المحادثة الحقيقية، جرّب تلخّص فكرتك بجملة واضحة وتترك مجال للطرف التاني يردّ.",
};

const STEP = "خلّي الاعتذار واضح، وحدّد خطوة ممكن تنفّذها.";

const ANSWERS: Record<ScenarioId, (text: string) => Answer> = {
  // An apology is looked for first, so a proposal alone still gets the first reply. "آسف، رح خبرك"
  // holds both and is asked about the agreement.
  apology(text) {
    if (!APOLOGY.test(text))
      return {
        reply: "بدي أفهم إذا شايف إن اللي صار ضايقني. شو بتحب تقول بهالنقطة؟",
        tip: "جرّب تبدأ باعتذار واضح من دون ما تبرر كل شي.",
      };
    if (PROPOSAL.test(text)) return { reply: "كيف بتحب نتأكد من هالاتفاق بالمرة الجاية؟", tip: STEP };
    return { reply: "سمعت اعتذارك. شو فينا نعمل حتى ما يتكرر؟", tip: STEP };
  },
  negotiation: (text) =>
    PROPOSAL.test(text)
      ? {
          reply: "ممكن نفكّر بهالبديل. بأي نقطة في مجال نلاقي حل وسط؟",
          tip: "وضّح شو ممكن تتنازل عنه وشو لازم يبقى.",
        }
      : {
          reply: "شو بديل ممكن يناسبنا نحنا التنين؟",
          tip: "جرّب تعرض بديل عملي بدل ما تكتفي بالرفض.",
        },
  interview: (text) =>
    EXAMPLE.test(text)
      ? {
          reply: "شو كانت النتيجة؟ وفينا نفهم كيف عرفتها؟",
          tip: "اذكر النتيجة اللي بتعرفها من دون مبالغة.",
        }
      : {
          reply: "فيك تعطيني مثال محدد عن شو أنت عملت بهالمهمة؟",
          tip: "اختَر موقف حقيقي ووضّح دورك فيه.",
        },
};

/** What the persona says to an answer; nothing when it is too short or too long, or the practice is over. */
export function practiceTurn(scenario: ScenarioId, text: string, turns: PracticeTurn[]): PracticeTurn | undefined {
  // Trimmed before it is measured, so " لا " counts as two characters and is refused.
  const answer = text.trim();
  if (answer.length < SHORTEST_ANSWER || answer.length > LONGEST_ANSWER || turns.length >= MAX_TURNS) return undefined;
  // Only the comparison sees the folded text; the turn keeps the answer as it was written.
  const said = turns.length === MAX_TURNS - 1 ? LAST : ANSWERS[scenario](fold(answer, { alef: "أإآ" }));
  return { answer, ...said };
}
