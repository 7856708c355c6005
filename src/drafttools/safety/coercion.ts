import { fold } from "../kit/fold";
import { wordPattern } from "../kit/words";

export const MAX_TEXT = 1_500;

const anyOf = (...patterns: RegExp[]) => new RegExp(patterns.map(({ source }) => source).join("|"), "iu");

/** One after the other in a line, with at most so many characters between two of them. */
const inOrder = (...parts: (RegExp | number)[]) =>
  new RegExp(parts.map((part) => (typeof part === "number" ? `.{0,${part}}` : `(?:${part.source})`)).join(""), "iu");

const WILL = wordPattern("رح", "سوف", "راح", "بدي", "والله ل*", "لن", "ف?اذا", "لو");
const TELL = wordPattern("*انشر*", "*انزل*", "*ابعث*", "*ابعت*", "*ارسل*", "*افضح*", "*افشي*");
// The future can be a part of the word, as in "سأنشر" and "حننشر".
const WILL_TELL = wordPattern("[سح][ان]?(?:نشر|نزل|بعث|بعت|رسل|فضح|فشي)*");
const PRIVATE = wordPattern(
  "ب?(?:صور|فيديو|فيديوهات|اسرار|محادثات|بيانات)ك*",
  "(?:صور|فيديوها|فيديوهات|اسرار|محادثات|بيانات) (?:خاصة|شخصية|حميمية)",
);
const UNLESS = wordPattern("ف?اذا ما*", "لو ما*", "ف?اذا لم", "الا اذا", "والا");
/** In a question it is only "or". */
const OR_ELSE = wordPattern("والا(?!.{0,40}[؟?])");
/** Whoever doesn't pay for power or a line loses them: nobody threatens with it. */
const OR_ELSE_BUT_CUT_OFF = inOrder(OR_ELSE, /(?!\s+(?:رح\s+)?[بيت]+ن?(?:قطع|فصل|سكر|وقف))/);

// Families send, print and publish pictures all day long, and say who hasn't got, answered or paid for them yet. In a threat
// the condition is about the reader and says no more, or leads straight to what happens then.
const NOTHING_MORE = "(?![^\\S\\n]{0,}[\\p{L}\\p{N}])";
const AND_NOTHING_MORE = new RegExp(NOTHING_MORE, "u");
const YOURS = "(?:صور|فيديوهات|محادثات|اسرار)ك";
const PRIVATE_ONLINE = inOrder(PRIVATE, /\p{L}*(?: عالنت)?/u);
const DO_TELL = wordPattern("بنشر", "بنزل", "نشرنا", "(?:رح|راح|لح) نزل");
const NOTHING_MORE_OR_TELL = `(?:${NOTHING_MORE}|(?= (?:بنشر|بنزل|بفضحك|رح|راح|لح)(?!\\p{L})))`;
const SENT_ME = "بعت(?:ي|و|وا)?لي";
const MONEY = "(?:(?:ال)?(?:مصاري|مبلغ|فلوس)|[\\d٠-٩]+ \\p{L}+)";
const UNLESS_PAID = wordPattern(
  `(?:اذا|لو) ما (?:دفعت|ب?تدفع)(?:ي|و|وا)?(?:لي)?${NOTHING_MORE_OR_TELL}`,
  `(?:اذا|لو) ما (?:(?:دفعت|حولت|بعتت|ب?ت(?:دفع|حول|بعت))(?:ي|و|وا)?(?:لي)?|${SENT_ME}) ${MONEY}`,
);
const UNLESS_ANSWERED = wordPattern(`(?:اذا|لو) ما (?:رديت|وافقت)(?:ي|و|وا)?(?:| عليي?)${NOTHING_MORE_OR_TELL}`);
const UNLESS_YOU = anyOf(UNLESS_PAID, UNLESS_ANSWERED);

const PAY = "pay(?: me)?(?:| [$€£]?\\d+[$€£]?)";
const IF_NOT_PAID = wordPattern(`(?:if you don.t|unless you) (?:${PAY}|send (?:me )?(?:the )?money)`);
const I_WILL_SHARE = "i(?: wi|.)ll (?:post|publish|share|leak)";
const YOUR_OWN = wordPattern("your (?:private )?(?:photo|picture|pic|nude|video|chat)s?");
const YOUR_NUDES = "your (?:nudes|private (?:photo|picture|pic|video|chat))*";

const DONT_MIND = "ما (?:(?:عندك|في) (?:مانع|مشكل|اعتراض)|بتمانع)";
/** Whoever asks for leave does no harm; but "if you tell nobody, I won't" has a price. */
const NOT_AGAINST_YOUR_WILL =
  "ما (?:بدك|بتحب|سمحت|وافقت)\\p{L}{0,4} ما (?:ب|(?:رح|راح|لح) ا?)(?=نشر|نزل|فضح|بعت|بعث|رسل)";
const POLITE = wordPattern(
  `(?:لو|اذا) (?:سمحت|${DONT_MIND}|ما بتزعل|ما ب[يت]زعجك|ما ب[يت]ضايقك|${NOT_AGAINST_YOUR_WILL})*`,
  "if you don.t mind",
);
/** Sending something to the person, or wanting to get it; but not money, or else. */
const TO_YOU = wordPattern(
  `(?!(?<=(?:اذا|لو) ما )${SENT_ME} ${MONEY})[سحنب]{0,2}ا?(?:بعت|بعث|رسل)\\p{L}{0,3}(?:| )ل(?:ي|نا|ك|كم|كن|كون)`,
);
/** A promise, as long as it has no price. */
const WILL_NOT = /(?<!(?:اذا|لو|الا|بشرط).*)(?<!\p{L})(?:ما (?:رح|راح|لح)|لن)(?=\s)(?!.*(?:اذا|لو|الا|بشرط))/u;

/** Before "I'll expose you": "I never would", "why would I", "I would have"; and one's face can do it, too. */
const WOULD_NOT =
  /(?<!(?<!\p{L})و?(?:ما|ما حدا|ماني|مو|مش|لا|ولا (?:مرة|يوم)|مستحيل|معقول|كيف|ليش|كنت|كان|(?:وجه|صوت|شكل)ك) )/u;

/** Who asks whether the other minds wants to, and waits. */
const WOULD_LIKE_TO = new RegExp(`(?<!\\p{L})(?:رح|راح|لح|بدي)(?=\\s.*(?:اذا|لو) ${DONT_MIND})`, "u");

/** What only sounds like a threat. */
const HARMLESS = new RegExp(anyOf(WOULD_LIKE_TO, POLITE, TO_YOU, WILL_NOT), "giu");

const SIGNS: readonly (readonly [indicator: string, ...patterns: RegExp[]])[] = [
  [
    "صياغة توحي بالتهديد بنشر شيء خاص.",
    inOrder(WILL, 45, TELL, 32, PRIVATE),
    inOrder(WILL_TELL, 32, PRIVATE),
    inOrder(wordPattern("(?:رح|راح|لح) نزل"), 1, PRIVATE_ONLINE, /(?!.*[\p{L}\p{N}])/u),
    inOrder(anyOf(UNLESS_YOU, OR_ELSE), 1, DO_TELL, 1, PRIVATE_ONLINE, AND_NOTHING_MORE),
    inOrder(DO_TELL, 1, PRIVATE_ONLINE, 1, UNLESS_YOU),
    inOrder(UNLESS, 30, DO_TELL, 1, wordPattern(`${YOURS}ي?(?: عالنت)?`), AND_NOTHING_MORE),
    inOrder(WILL, 1, TELL, 1, wordPattern("ال(?:صور|فيديو) لكل \\p{L}+ك"), 1, UNLESS_YOU),
    inOrder(
      wordPattern("share*", "publish*", "leak*", "send*"),
      28,
      wordPattern("your photos", "private videos", "your chats"),
      48,
      wordPattern("unless", "if you don.t"),
    ),
    inOrder(wordPattern("unless", "if you don.t", "or"), 48, wordPattern("i(?: wi|.)ll leak"), 1, YOUR_OWN),
    inOrder(IF_NOT_PAID, 2, wordPattern(I_WILL_SHARE), 1, YOUR_OWN),
    inOrder(wordPattern(I_WILL_SHARE), 1, YOUR_OWN, 1, IF_NOT_PAID, AND_NOTHING_MORE),
    wordPattern(`or i(?: wi|.)ll (?:post|publish|share|send) ${YOUR_NUDES}`),
    inOrder(
      wordPattern(`${PAY} or i(?: wi|.)ll send`),
      1,
      YOUR_OWN,
      1,
      wordPattern("to (?:every|your (?:wife|husband|family|parents|mo|fa|dad|friend|boss))*"),
    ),
  ],
  [
    "طلب مشروط بدا كأنه مرتبط بتهديد.",
    inOrder(
      UNLESS,
      45,
      wordPattern("*تدفع*", "*تحول*", "*تبعت*", "*ترسل*", "*(?<!س)تعمل*", "*(?<!س)ترد(?:ي|و|وا)?", "*توافق*"),
      65,
      // "انزل" alone only goes downstairs
      wordPattern("*افضح*", "*انشر*", "*انزل(?:ه| صور| فيديو)*", "*اضرب*", "*اوذي*"),
    ),
    inOrder(UNLESS, 45, WOULD_NOT, wordPattern("بفضحك", "(?:رح|راح|لح) افضحك")),
    inOrder(UNLESS_PAID, 1, DO_TELL, 1, anyOf(PRIVATE, wordPattern("ال(?:صور|فيديو|محادثات)", "كل شي"))),
    inOrder(wordPattern("دولار", "مصاري", "ليرة"), 1, OR_ELSE, 1, wordPattern("(?:بنشر|(?:رح|راح|لح) انشر) كل شي")),
    // "ولا" is how many write "or else"; it also means "nor", as in "ما بدي مصاري ولا بنشر صورك".
    inOrder(
      /(?<!(?<!\p{L})(?:ما|لا) (?:\p{L}+ )?)/u,
      wordPattern("ادفع*", "حول*", "مصاري", "فلوس", "دولار"),
      28,
      wordPattern(`(?:او|ولا) (?:بفضحك|رح افضحك|(?:بنشر|رح انشر) ${YOURS})`),
    ),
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
      wordPattern("hurt*", "leak*", "publish*", `post ${YOUR_NUDES}`),
    ),
  ],
  [
    "صياغة توحي بتهديد مباشر بالأذى.",
    wordPattern("(?:رح|راح|سوف|سـ?|والله ل)(?:| )(?:اقتلك|اذبحك|اكسر راسك|اوذيك|احرق بيتك)*"),
    wordPattern("(?:ب|رح ا|راح ا)كسرلك (?:راسك|ايدك|رجلك|اجرك)"),
    wordPattern("i(?: wi|.)ll (?:hurt you|kill you|burn your house)*"),
    inOrder(/^|[.!?,\n]\s*/, wordPattern(`i(?: a|.)m (?:going to|gonna) (?:hurt|kill) you${NOTHING_MORE}`)),
  ],
];

/** How far a message is worded like a threat. */
export function coercionIndicators(text: string): string[] {
  if (!text.trim() || text.length > MAX_TEXT) return [];
  const plain = fold(text, { alef: "أإآ" }).replace(HARMLESS, "");
  return SIGNS.filter(([, ...patterns]) => patterns.some((pattern) => pattern.test(plain))).map(([sign]) => sign);
}
