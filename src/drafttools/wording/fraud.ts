import { parseUrl } from "../../core/url";
import { linksOf, withoutLinks } from "../kit/links";
import { wordPattern } from "../kit/words";
import { foldText, MAX_TEXT } from "./folded";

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

const MOST_LINKS = 8;

/** Signs that a message wants to cheat its reader. */
export function findFraudSignals(text: string): FraudSignal[] {
  if (!text.trim() || text.length > MAX_TEXT) return [];
  const codes = [
    ...linksOf(text).slice(0, MOST_LINKS).flatMap(signsOfLink),
    ...sentencesOf(text).flatMap(signsOfSentence),
  ];
  return [...new Set(codes)].map((code) => ({ code, ...FRAUD_SIGNALS[code] }));
}

const TURNS_DIRECTION = /[\u202a-\u202e\u2066-\u2069]/;

function signsOfLink(link: string): FraudCode[] {
  const hidden: FraudCode[] = TURNS_DIRECTION.test(link) ? ["hidden"] : [];
  const url = parseUrl(link);
  if (!url) return hidden;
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
    ...["ا?عطي?ني*", "اعطنا*", "زودنا(?!ك)*", "زودني*", "send", "share", "reply with", "provide", "enter"],
    ...["(?:يرجى|نرجو|الرجاء|رجاء) (?:تزويد(?:نا|ي)|ارسال|مشاركة)", "forward (?:it|me|the code)"],
  ),
  /(?<!م)شارك(?!ت)/,
);
const SECRET = anyOf(
  /رمز\s*(?:التحقق|التاكيد|الدخول)|كود\s*(?:التحقق|التاكيد)|كلمة\s*(?:المرور|السر)|الرقم\s*السري|verification code|password/,
  // Whoever takes over an account asks for "the code that reached you".
  wordPattern("ال(?:رمز|كود) (?:ي|ال?)?لي (?:وصل|اجا|بيوصل|رح يوصل)*", "ال(?:رمز|كود) الذي وصل*"),
  wordPattern("code (?:that )?(?:you|we|i) (?:just )?(?:get|got|received|sent)", "digit code by mistake", "otp"),
);
const PAYMENT = anyOf(
  wordPattern("ف?ادفع*", "pay", "transfer (?:the )?(?:money|funds)"),
  // "رح حول المصاري" is an offer.
  /(?<!ب|(?:رح|راح|بدي|عم)\s+)حول(?:ي|وا)?\s*(?:لي|لنا)?\s*(?:المبلغ|المال|(?:ال)?مصاري)|اداء\s*الدفع|تحويل\s*المبلغ/,
  // Without "لي" it can be "around 50".
  /(?<!ب|(?:رح|راح|بدي|عم)\s+)حول(?:ي|وا)?\s*(?:لي|لنا)\s*[\d٠-٩.,٬]+\s*(?:الف|مليون|ليرة|دولار|يورو|[$€])/,
);
const URGENCY = anyOf(
  wordPattern("فورا", "الان", "رح\\s{0,}نسكر*"),
  /بسرعة|خلال\s*دقائق|اغلاق\s*حسابك|immediately|right now|urgently|your account will be closed/,
);
const NEW_ACCOUNT =
  /حساب\s*(?:جديد|بديل)|ايبان\s*(?:جديد|مختلف)|بيانات الدفع الجديدة|new bank account|changed bank details/;
/** "حول" is also "about": it asks for money where a sentence begins with it, or where somebody asks for something. */
const TO_NEW_ACCOUNT = anyOf(
  /(?<=^\s*و?|(?:لازم|رجاء|فضلك|سمحت)\s+)(?:حول|ادفع)(?:ي|وا)?\s+(?:\p{L}+\s+){0,3}(?:ع|على\s+|ل|الى\s+)(?:ا?ل)?حساب\p{L}*\s+(?:ال)?(?:جديد|بديل)/u,
  wordPattern("we(?:.ve| have)? (?:just )?changed our bank (?:details|account)"),
);
const GIFT_CARD = /بطاق(?:ة|ات)\s*هدايا|قسيم(?:ة|ات)\s*(?:شراء|هدايا)|gift cards?/;

const FARTHEST = 85;

function signsOfSentence(sentence: string): FraudCode[] {
  if (REFUSAL.test(sentence)) return [];
  const [ask, secret] = [sentence.search(ASK), sentence.search(SECRET)];
  const asks = ask >= 0;
  const asksToPay = PAYMENT.test(sentence);
  return [
    ...(asks && secret >= 0 && Math.abs(ask - secret) <= FARTHEST ? (["secret"] as const) : []),
    ...(asksToPay && URGENCY.test(sentence) ? (["pressure"] as const) : []),
    ...((asksToPay && NEW_ACCOUNT.test(sentence)) || TO_NEW_ACCOUNT.test(sentence) ? (["bankChange"] as const) : []),
    ...((asksToPay || asks) && GIFT_CARD.test(sentence) ? (["unusual"] as const) : []),
  ];
}
