/*
 * Looks for signs of a scam in a message and gives each kind at most once, with a title and
 * advice. Links and words are judged apart: `signsOfLink` gets the links as they were written,
 * `signsOfSentence` gets folded sentences with the links taken out. The word patterns are
 * therefore written in folded form, with plain alef, small letters and no vowel marks. Sentences
 * also end at Arabic commas and semicolons, and two patterns that must occur together have to be
 * in the same one.
 */
import { parseUrl } from "../../core/url";
import { linksOf, withoutLinks } from "../kit/links";
import { wordPattern } from "../kit/words";
import { foldText, MAX_TEXT } from "./folded";

/**
 * `FraudCode` is taken from these keys, so a new sign starts with an entry here, and a code
 * without title and advice doesn't compile.
 */
const FRAUD_SIGNALS = {
  secret: {
    title: "طلب رمز تحقق أو كلمة مرور.",
    next: "لا تعطي الرمز لحدا. افتح التطبيق الرسمي بنفسك إذا لازم تتحقق.",
  },
  pressure: {
    title: "طلب دفع مع ضغط للاستعجال.",
    next: "وقّف الدفع وتحقّق من صاحب الطلب بقناة تانية معروفة.",
  },
  bankChange: {
    title: "طلب تحويل لحساب جديد أو تغيير بيانات الدفع.",
    next: "طابق بيانات الدفع مع الجهة بطريقة اتصال موثوقة عندك من قبل.",
  },
  unusual: {
    title: "طلب دفع بطريقة غير معتادة، مثل قسيمة هدية.",
    next: "لا تشتري قسائم أو تبعت أرقامها قبل تحقق مستقل.",
  },
  authority: {
    title: "الرابط فيه جزء قبل المضيف ممكن يضلّل عن الوجهة.",
    next: "لا تفتح الرابط من الرسالة. اكتب عنوان الموقع اللي بتعرفه بنفسك.",
  },
  address: {
    title: "الرابط فيه عنوان رقمي بدل اسم موقع.",
    next: "عنوان رقمي ما بيعني احتيال لحاله. تأكّد من الوجهة بقناة مستقلة.",
  },
  cleartext: {
    title: "الرابط يستخدم HTTP بدون تشفير HTTPS.",
    next: "لا تدخل كلمة مرور أو بيانات دفع على هالرابط.",
  },
  hidden: {
    title: "في محارف اتجاه مخفية ممكن تغيّر طريقة ظهور الرابط.",
    next: "لا تعتمد على شكل الرابط الظاهر وحده.",
  },
} as const;

type FraudCode = keyof typeof FRAUD_SIGNALS;

export interface FraudSignal {
  code: FraudCode;
  title: string;
  next: string;
}

/**
 * Links after the eighth are not judged, and their words don't count either, as `withoutLinks`
 * takes them out of the sentences.
 */
const MOST_LINKS = 8;

/** Signs that a message wants to cheat its reader. */
export function findFraudSignals(text: string): FraudSignal[] {
  // A text that is too long is not cut but left unjudged, so an empty result doesn't tell "no
  // signs" from "not looked at".
  if (!text.trim() || text.length > MAX_TEXT) return [];
  const codes = [
    ...linksOf(text).slice(0, MOST_LINKS).flatMap(signsOfLink),
    ...sentencesOf(text).flatMap(signsOfSentence),
  ];
  // A Set keeps the order of first insertion, so signs of links stand before those of sentences. A
  // hurried demand to pay, followed by an HTTP link to a numeric host, gives address, cleartext,
  // pressure.
  return [...new Set(codes)].map((code) => ({ code, ...FRAUD_SIGNALS[code] }));
}

const TURNS_DIRECTION = /[\u202a-\u202e\u2066-\u2069]/;

function signsOfLink(link: string): FraudCode[] {
  // Tested on the raw link before parsing, so the sign is also given for a link that can't be
  // parsed.
  const hidden: FraudCode[] = TURNS_DIRECTION.test(link) ? ["hidden"] : [];
  const url = parseUrl(link);
  if (!url) return hidden;
  // The pattern on the raw link also catches an empty part before "@", for which the parsed user
  // name and password are both empty.
  const hasUser = url.username !== "" || url.password !== "" || /^https?:\/\/[^/?#]*@/i.test(link);
  return [
    ...hidden,
    ...(hasUser ? (["authority"] as const) : []),
    ...(/^\d+(?:\.\d+){3}$|^\[/.test(url.hostname) ? (["address"] as const) : []),
    ...(url.protocol === "http:" ? (["cleartext"] as const) : []),
  ];
}

// Phones type the apostrophe as a quotation mark.
const sentencesOf = (text: string): string[] =>
  foldText(withoutLinks(text))
    .replace(/\p{Cf}/gu, "")
    .replaceAll("’", "'")
    .split(/[.!?؟،؛\r\n]+/);

/**
 * Joins only the sources. Flags of the single patterns are lost and "u" holds for the whole, so a
 * pattern that needs "i" can't go in here.
 */
const anyOf = (...patterns: RegExp[]) => new RegExp(patterns.map(({ source }) => source).join("|"), "u");

/** Somebody warns. "After you pay" and "if you don't pay" are no warnings. */
const REFUSAL = anyOf(
  /(?<!if\s+(?:you\s+)?)(?:never|do not|don't)\s+(?:ask you to\s+)?(?:send|share|provide|enter|pay|transfer)(?!\p{L})/u,
  /(?<!\p{L}|(?:اذا|لو|بعد|قبل|وقت|لحد|اول|كل|متل|مثل|قد|بدل|حسب)\s+)و?(?:لا|ما)\s+(?:تشارك|ترسل|تعطي|تدفع|تحول)/u,
);

// What somebody has done or will do for the reader, as in "ارسلت" and "ابعتلك", is no request.
const ASK = anyOf(
  wordPattern(
    ...["ف?(?:ارسل|ابعت|ابعث)(?!ت|(?:نا)?\\s?(?:ل|الي)ك(?:م|ن|ون)?(?!\\p{L}))*", "ف?ادخل(?!ت)*"],
    ...["اعطيني*", "اعطنا*", "زودنا(?!ك)*", "زودني*", "send", "share", "reply with", "provide", "enter"],
  ),
  /(?<!م)شارك(?!ت)/,
);
const SECRET = anyOf(
  /رمز\s*(?:التحقق|التاكيد|الدخول)|كود\s*(?:التحقق|التاكيد)|كلمة\s*(?:المرور|السر)|verification code|password/,
  wordPattern("otp"),
);

const GIVE_ME = "(?:(?:ابعت|ابعث|ارسل)(?:ي|و|وا)?(?:| )(?:لي|لنا)|ا?عطي?ني)";
/**
 * The lookahead at the end lets a code pass that came "from" or "with" something, which is
 * everyday talk.
 */
const CODE_YOU_GOT = "ال(?:رمز|كود) (?:(?:ي|ال?)?لي|الذي) (?:وصلك|اجاك|بيوصلك|رح يوصلك)(?!\\s+(?:من|مع)\\s)";
/**
 * Word for word what somebody says who takes over an account. Apart, the same words are everyday ones: doors and parcels have
 * codes, the bank sends a PIN, and guests ask for the password of the Wi-Fi.
 */
const ASKS_FOR_SECRET = anyOf(
  wordPattern("ا?عطي?ني (?:(?:رمز|كود) (?:التحقق|التاكيد)|كلمة (?:السر|المرور)(?!\\s+\\p{L}))"),
  wordPattern("(?:يرجى|نرجو|الرجاء|رجاء) (?:تزويدنا ب|مشاركة )(?:رمز|كود) (?:التحقق|التاكيد)"),
  /^\s*(?:ارسل|ابعت|ابعث)\p{L}*\s+رقم\s+(?:ال)?بطاق\p{L}+\s+والرقم\s+السري/u,
  wordPattern(`${GIVE_ME} ${CODE_YOU_GOT}`, `${CODE_YOU_GOT} ${GIVE_ME}*`),
  wordPattern(
    "(?:(?:send|give|forward) me|reply with) the (?:\\d.digit )?code (?:that )?you (?:just )?(?:got|received)(?!\\s+\\p{L})",
    "sent you a \\d.digit code by mistake.+(?:send|forward) (?:it|me|the code)",
  ),
);

/** "حول" is also "about", and "he has transferred": it asks for money where somebody begins with it, or says "please". */
const ASKED = "(?<=^\\s*و?|(?:لازم|رجاء|فضلك|سمحت)\\s+)";
const PAYMENT = anyOf(
  wordPattern("ف?ادفع*", "pay", "transfer (?:money|funds)"),
  /^\s*(?:please )?transfer the (?:money|funds)/,
  // "رح حول المصاري" is an offer.
  /(?<!ب|(?:رح|راح|بدي|عم)\s+)حول\s*(?:المبلغ|المال|مصاري)|اداء\s*الدفع|تحويل\s*المبلغ/,
  new RegExp(`${ASKED}حولي?\\s*(?:لي|لنا)?\\s*(?:المبلغ|المال|(?:ال)?مصاري)`),
  // Without "لي" it can be "around 50".
  new RegExp(`${ASKED}حولي?\\s*(?:لي|لنا)\\s*[\\d٠-٩.,٬]+\\s*(?:الف|مليون|ليرة|دولار|يورو|[$€])`),
);
/**
 * Hurry is no sign by itself; it counts only beside `PAYMENT`.
 */
const URGENCY = anyOf(
  wordPattern("فورا", "الان", "رح\\s{0,}نسكر*"),
  /بسرعة|خلال\s*دقائق|اغلاق\s*حسابك|immediately|right now|urgently|your account will be closed/,
);
const NEW_ACCOUNT =
  /حساب\s*(?:جديد|بديل)|ايبان\s*(?:جديد|مختلف)|بيانات الدفع الجديدة|new bank account|changed bank details/;
/**
 * Enough without `PAYMENT`, unlike `NEW_ACCOUNT`. The English wording must not go on with another
 * word, as in "our bank details in the app".
 */
const TO_NEW_ACCOUNT = anyOf(
  new RegExp(`${ASKED}حولي?\\s+ال(?:فاتورة|دفعة|مبلغ)\\s+عالحساب\\s+الجديد`),
  /^\s*we(?:'ve| have)? (?:just )?changed our bank details(?!\s*\p{L})/u,
);
const GIFT_CARD = /بطاق(?:ة|ات)\s*هدايا|قسيم(?:ة|ات)\s*(?:شراء|هدايا)|gift cards?/;

/**
 * Counted in characters between the beginnings of the two first matches, whichever comes first.
 * "ابعت", 85 letters and then "رمز التحقق" put them at 0 and 91, which is too far.
 */
const FARTHEST = 85;

function signsOfSentence(sentence: string): FraudCode[] {
  // A warning silences its whole sentence, whatever else is in it, but not the sentences around
  // it.
  if (REFUSAL.test(sentence)) return [];
  const [ask, secret] = [sentence.search(ASK), sentence.search(SECRET)];
  const asks = ask >= 0;
  const asksToPay = PAYMENT.test(sentence);
  return [
    ...((asks && secret >= 0 && Math.abs(ask - secret) <= FARTHEST) || ASKS_FOR_SECRET.test(sentence)
      ? (["secret"] as const)
      : []),
    ...(asksToPay && URGENCY.test(sentence) ? (["pressure"] as const) : []),
    ...((asksToPay && NEW_ACCOUNT.test(sentence)) || TO_NEW_ACCOUNT.test(sentence) ? (["bankChange"] as const) : []),
    ...((asksToPay || asks) && GIFT_CARD.test(sentence) ? (["unusual"] as const) : []),
  ];
}
