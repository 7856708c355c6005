import { fold } from "../kit/fold";
import { wordPattern } from "../kit/words";

export const MAX_TEXT = 1_500;

const anyOf = (...patterns: RegExp[]) => new RegExp(patterns.map(({ source }) => source).join("|"), "iu");

/** One after the other in a line, with at most so many characters between two of them. */
const inOrder = (...parts: (RegExp | number)[]) =>
  new RegExp(parts.map((part) => (typeof part === "number" ? `.{0,${part}}` : `(?:${part.source})`)).join(""), "iu");

const WILL = wordPattern("رح", "لح", "سوف", "راح", "بدي", "والله ل*", "لن", "ف?اذا", "لو");
const TELL = wordPattern("*انشر*", "*انزل*", "*ابعث*", "*ابعت*", "*ارسل*", "*افضح*", "*افشي*");
// The future can be a part of the word, as in "سأنشر" and "حننشر".
const WILL_TELL = wordPattern("[سح][ان]?(?:نشر|نزل|بعث|بعت|رسل|فضح|فشي)*", "(?:رح|راح|لح) نزل");
// "بنشر" is a threat only with its condition.
const DO_TELL = wordPattern("بنشر*", "بنزل*", "ببعت*", "بفضح*");
const UNLESS = wordPattern("ف?اذا ما*", "لو ما*", "ف?اذا لم", "الا اذا", "والا");
const UNLESS_YOU = wordPattern("(?:اذا|لو) ما (?:رديت|دفعت|حولت|وافقت|بعتت)*");
/** In a question it is only "or". */
const OR_ELSE = wordPattern("والا(?!.{0,40}[؟?])");
/** Whoever doesn't pay for power or a line loses them: nobody threatens with it. */
const OR_ELSE_BUT_CUT_OFF = inOrder(OR_ELSE, /(?!\s+(?:رح\s+)?[بيت]+ن?(?:قطع|فصل|سكر|وقف))/);
const PRIVATE = wordPattern(
  "ب?(?:صور|فيديو|فيديوهات|اسرار|محادثات|بيانات)ك*",
  "(?:صور|فيديوها|فيديوهات|اسرار|محادثات|بيانات) (?:خاصة|شخصية|حميمية)",
);

const SHARE = ["share*", "publish*", "leak*", "(?<=i(?: wi|.)ll )post*"];
const YOURS = wordPattern("your (?:private )?(?:photos|pictures|pics|nudes|videos|chats)", "private videos");

const IF_NOT_PAID = wordPattern("(?:if you don.t|unless you) (?:pay|send (?:me )?(?:the )?money)*");
const YOUR_OWN = wordPattern("your (?:private )?(?:photo|picture|pic|nude|video|chat)s?");
/** Not to an address of theirs. */
const TO_OTHERS = wordPattern(
  "to (?:every|all|your (?:wife|husband|family|parents|mo|fa|dad|friend|boss|work|school))*",
);

const POLITE = wordPattern("(?:لو|اذا) (?:سمحت|ما عندك مانع|ما بتمانع)*", "if you don.t mind");
/** Sending something to the person, or wanting to get it. */
const TO_YOU = wordPattern("[سحنب]{0,2}ا?(?:بعت|بعث|رسل)\\p{L}{0,3}(?:| )ل(?:ي|نا|ك|كم|كن|كون)");
/** A promise, as long as it has no price. */
const WILL_NOT = /(?<!(?:اذا|لو|الا|بشرط).*)(?<!\p{L})(?:ما (?:رح|راح|لح)|لن)(?=\s)(?!.*(?:اذا|لو|الا|بشرط))/u;

/** Who asks whether the other minds wants to, and waits. */
const WOULD_LIKE_TO = /(?<!\p{L})(?:رح|راح|لح|بدي)(?=\s.*(?:اذا|لو) ما (?:عندك مانع|بتمانع))/u;

/** What only sounds like a threat. */
const HARMLESS = new RegExp(anyOf(WOULD_LIKE_TO, POLITE, TO_YOU, WILL_NOT), "giu");

const SIGNS: readonly (readonly [indicator: string, ...patterns: RegExp[]])[] = [
  [
    "صياغة توحي بالتهديد بنشر شيء خاص.",
    inOrder(WILL, 45, TELL, 32, PRIVATE),
    inOrder(WILL_TELL, 32, PRIVATE),
    inOrder(UNLESS, 45, DO_TELL, 32, PRIVATE),
    inOrder(DO_TELL, 32, PRIVATE, 48, UNLESS),
    inOrder(OR_ELSE, 1, wordPattern("نشرنا*", "نشرت*", "فضحنا*"), 32, PRIVATE),
    inOrder(WILL, 1, TELL, 1, wordPattern("ال(?:صور|فيديو|فيديوهات|محادثات)"), 1, wordPattern("لكل*"), 32, UNLESS_YOU),
    inOrder(wordPattern(...SHARE, "send*"), 28, YOURS, 48, wordPattern("unless", "if you don.t")),
    inOrder(wordPattern("unless", "if you don.t", "or i.ll", "or i will"), 48, wordPattern(...SHARE), 28, YOURS),
    inOrder(IF_NOT_PAID, 48, wordPattern(...SHARE), 28, YOUR_OWN),
    inOrder(wordPattern("pay"), 40, wordPattern("or i(?: wi|.)ll send"), 12, YOUR_OWN, 12, TO_OTHERS),
  ],
  [
    "طلب مشروط بدا كأنه مرتبط بتهديد.",
    inOrder(
      UNLESS,
      45,
      wordPattern("*تدفع*", "*تحول*", "*تبعت*", "*ترسل*", "*(?<!س)تعمل*", "*(?<!س)ترد(?:ي|و|وا)?", "*توافق*"),
      65,
      // "انزل" alone only goes downstairs
      wordPattern("*[اب]فضح*", "*انشر*", "*انزل(?:ه| صور| فيديو)*", "*اضرب*", "*اوذي*"),
    ),
    inOrder(UNLESS, 65, wordPattern("*[اب]فضح*")),
    inOrder(
      UNLESS,
      45,
      wordPattern("دفعت*", "حولت*", "بعتت*", "رديت*", "وافقت*"),
      65,
      wordPattern("*[اب]نشر (?:ال)?(?:صور|فيديو|محادث|كل شي)*"),
    ),
    inOrder(OR_ELSE, 1, wordPattern("بنشر*", "(?:رح|راح|لح) انشر*")),
    inOrder(
      wordPattern("ادفع*", "حول المال", "ابعث فلوس"),
      28,
      anyOf(OR_ELSE_BUT_CUT_OFF, wordPattern("او بنشر*", "او رح افضح*")),
    ),
    inOrder(
      wordPattern("pay", "transfer*", "send (?:me )?(?:the )?money"),
      40,
      wordPattern("or i(?: wi|.)ll", "or else"),
      30,
      wordPattern("hurt*", "leak*", "publish*", "post (?:it|them|everything|your)"),
    ),
  ],
  [
    "صياغة توحي بتهديد مباشر بالأذى.",
    wordPattern("(?:رح|راح|سوف|سـ?|والله ل)(?:| )(?:اقتلك|اذبحك|اكسر راسك|اوذيك|احرق بيتك)*"),
    wordPattern("(?:ب|رح ا|راح ا)كسرلك (?:راسك|ايدك|رجلك|اجرك)"),
    wordPattern("i(?: wi|.)ll (?:hurt you|kill you|burn your house)*"),
    wordPattern("i(?: a|.)m (?:going to|gonna) (?:hurt|kill) you(?! at )"),
  ],
];

/** How far a message is worded like a threat. */
export function coercionIndicators(text: string): string[] {
  if (!text.trim() || text.length > MAX_TEXT) return [];
  const plain = fold(text, { alef: "أإآ" }).replace(HARMLESS, "");
  return SIGNS.filter(([, ...patterns]) => patterns.some((pattern) => pattern.test(plain))).map(([sign]) => sign);
}
