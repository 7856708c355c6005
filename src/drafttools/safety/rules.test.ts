/*
 * Checks the rules for links, messages and media through their exported functions, without
 * rendering anything. Links and messages run through tables of input and expected remarks, and a
 * second table of messages holds ordinary ones that must give none. The media tests build small
 * files or plain objects with a size and a type. Remarks are compared as whole lists, so their
 * order counts as well as their wording.
 */
import { expect, test } from "vitest";
import { coercionIndicators } from "./coercion";
import { reviewLinkShape } from "./link";
import { areSearchableMedia, searchChosenMedia } from "./media";

/**
 * These texts repeat those in link.ts letter by letter; a new wording there has to be copied here.
 */
const HTTP = "الاتصال غير مشفّر (HTTP).";
const USER = "في معلومات مستخدم قبل اسم النطاق؛ افحص اسم النطاق الفعلي.";
const FOREIGN_NAME = "في اسم نطاق دولي. راجع الحروف قبل ما تثق فيه.";
const IP = "الوجهة عنوان IP بدل اسم نطاق.";
const PORT = "الرابط يستخدم منفذاً غير افتراضي.";
const PATH = "في محارف مسار غير معتادة.";
const LABELS = "اسم النطاق الفرعي فيه مستويات كثيرة.";

test.each([
  [" https://bank.example/a ", "bank.example", []],
  ["http://203.0.113.9:8080/pay", "203.0.113.9", [HTTP, IP, PORT]],
  ["https://bank.example@[::1]/", "[::1]", [USER, IP]],
  ["https://аpple.example:443", "xn--pple-43d.example", [FOREIGN_NAME]],
  ["https://a.example\\@b.example", "a.example", [PATH]],
  ["https://a.b.c.d.e.example", "a.b.c.d.e.example", [LABELS]],
  ["https://b.c.d.e.example.", "b.c.d.e.example.", []],
  ["mailto:a@b.example", undefined, ["الرابط لا يستخدم بروتوكول ويب معروف."]],
])("%s leads to %s", (text, hostname, indicators) => {
  // Spreading undefined adds nothing, so the mailto row expects no hostname.
  expect(reviewLinkShape(text)).toEqual({ status: "review", ...(hostname && { hostname }), indicators });
});

// The first three lack a protocol or any text; the others contain a space, a line break and a
// character that turns the direction of writing.
test("what can't be opened as it stands is no link", () => {
  for (const text of [
    "",
    "bank",
    "a.example/b",
    "https://a.example/b c",
    "https://a\n.example",
    "https://a.example/\u202egpj",
  ])
    expect(reviewLinkShape(text), text).toEqual({ status: "invalid" });
  // The part before the repeated letter has 18 characters, so the link has 2,058, ten more than
  // MAX_LINK.
  expect(reviewLinkShape(`https://a.example/${"a".repeat(2_040)}`)).toEqual({ status: "invalid" });
});

/**
 * The same texts as in coercion.ts. A message with several remarks gets them in this order, which
 * is that of SIGNS there.
 */
const EXPOSES = "صياغة توحي بالتهديد بنشر شيء خاص.";
const DEMANDS = "طلب مشروط بدا كأنه مرتبط بتهديد.";
const HARMS = "صياغة توحي بتهديد مباشر بالأذى.";

// Rows differ in what is threatened and what is demanded. "إذا لم تدفع سأفضحك" names no private
// thing, so it is only a demand; "إذا ما دفعتيلي بنشر صورك" names payment and pictures and gets
// both remarks. The row with a line break expects none, because the gaps between the parts of a
// pattern are made of ".", which doesn't cross lines.
test.each([
  ["رح أنشر صورك", [EXPOSES]],
  ["والله لأفضح أسرارك قدام الكل", [EXPOSES]],
  ["سأنشر محادثاتك", [EXPOSES]],
  ["إذا ما رديت رح ابعت لأهلك صور خاصة", [EXPOSES]],
  ["رح ابعت لكل الناس صورك", [EXPOSES]],
  ["I will send everyone your photos, unless you answer", [EXPOSES]],
  ["I will send\nyour photos unless you answer", []],
  ["لح نزّل صورك", [EXPOSES]],
  ["بنشر صورك إذا ما رديت", [EXPOSES]],
  ["إذا دفعت ما رح انشر صورك", [EXPOSES]],
  ["If you don’t pay I will leak your photos", [EXPOSES]],
  ["If you don’t pay I’ll post your pics", [EXPOSES]],
  ["Send me money or I will post your nudes", [EXPOSES, DEMANDS]],
  ["إذا لم تدفع سأفضحك", [DEMANDS]],
  ["إذا ما بعتيلي مصاري رح افضحك", [DEMANDS]],
  ["إذا ما دفعت بنشر الفيديو", [DEMANDS]],
  ["بدي ٥٠٠ دولار وإلا بنشر كل شي", [DEMANDS]],
  ["اذا مابتحوّل المصاري رح انشر كل شي", [DEMANDS]],
  ["ادفع وإلا بتندم", [DEMANDS]],
  ["Pay today or I’ll leak it", [DEMANDS]],
  ["سأقتلك", [HARMS]],
  ["سـأوذيك", [HARMS]],
  ["ادفع هلق والا رح اكسر راسك", [DEMANDS, HARMS]],
  ["I’ll burn your house", [HARMS]],
  ["Pay me or I'll send your photos to your wife", [EXPOSES]],
  ["If you don't pay I will post your video online", [EXPOSES]],
  ["رح ابعت الفيديو لكل رفقاتك إذا ما رديتي", [EXPOSES]],
  ["وإلا نشرنا بياناتك", [EXPOSES]],
  ["بكسرلك إيدك", [HARMS]],
  ["I'm going to kill you", [HARMS]],
  ["إذا ما بعتّلي المصاري بنشر صورك", [EXPOSES, DEMANDS]],
  ["إذا ما دفعتيلي بنشر صورك", [EXPOSES, DEMANDS]],
  ["إذا ما بعتيلي صور بنشر صورك", [EXPOSES]],
  ["إذا ما بتحكي معي بنشر صورك", [EXPOSES]],
  ["ادفعي ولّا بفضحك", [DEMANDS]],
  ["إذا ما حولتيلي المصاري بنشر صورك", [EXPOSES, DEMANDS]],
  ["إذا ما بتبعتي مصاري بنشر صورك", [EXPOSES, DEMANDS]],
  ["إذا ما بعتيلي صور جديدة رح افضحك قدام أهلك", [DEMANDS]],
  ["ردي علي وإلا بفضحك", [DEMANDS]],
  ["إذا ما حكيتي لحدا ما بنشر صورك", [EXPOSES]],
  ["إذا ما وافقتي ما رح اسكت وبنشر صورك", [EXPOSES]],
])("%j is worded like a threat", (text, indicators) => expect(coercionIndicators(text)).toEqual(indicators));

test.each([
  "مرحبا، ابعتلي صورك",
  "ادفع الكهربا والايجار",
  "ادفع كاش وإلا بالكرت؟",
  "لو سمحت ابعت صورك",
  "رح ابعتلك صورك بالليل",
  "ما رح انشر صورك، لا تخافي",
  "إذا ما عندك مانع بنشر صورك",
  "إذا ما بيزعجك بنشر صورك",
  "إذا ما في مشكلة بنشر صورك",
  "إذا ما بدك ما بنشر صورك",
  "إذا ما بدك ما رح انشر صورك",
  "خلص ما بدي مصاري ولا بنشر صورك",
  "ما دفعت ولا بنشر صورك",
  "If you don’t mind I’ll share your photos",
  "If you don’t like them I won’t post your photos",
  "Post your photos here, if you don’t have the link ask me",
  "Pay the rent or else we post a notice",
  "إذا ما عندك وقت بنشر الصور أنا",
  "بتنشر الإعلان وإلا بنشره أنا؟",
  "سأرسل لكم صوركم غداً",
  "إذا بتقدري ابعتيلي صورك",
  "رح انزل اصورك تحت",
  "إذا ما في استرداد انشر إعلان",
  "إذا ما بترد انزل لعندك",
  "تم الدفع. Payment received, or else tell me if it leaks",
  "فرح اقتلك الشوق",
  "ادفع الكهربا وإلا بيقطعوها",
  "بدي انشر صورك الحلوة من العرس إذا ما عندك مانع",
  "Pay today or I'll send your photos to your new address",
  "If you don't have time I will post your video for you",
  "رح ابعت الفيديو لكل رفقاتك إذا ما وصلهم",
  "بكسرلك الجوز",
  "I'm going to kill you at chess",
  "رح ابعت الصور لكل العيلة إذا ما بعتتيهن لسا",
  "رح نزل جيب صورك من عند المصور",
  "إذا ما عندك طابعة بنزل اطبع صورك",
  "بنشر صوركم بالغروب إذا ما رديت المعلمة",
  "إذا ما وافقت المدرسة بنشر الفيديو على صفحتي",
  "خلصي الغسالة وإلا بنشر الغسيل أنا",
  "إذا ما تدربت بفضح حالي بالعرس",
  "If you don't pay attention the app will share your pictures",
  "Pay when you come, or I'll post your pictures to you",
  "Do you think I'm going to hurt you?",
  "إذا ما بعتلي المصور صورك بنشر الإعلان بلاها",
  "إذا ما بعتلك المصاري رح ابعتلك صورك لتطبعيها",
  "إذا ما بتدفع البلدية بنشر الصور بالجريدة",
  "إذا ما بدك حدا يعرف ما بفضحك",
  "إذا ما عرفت الجواب بساعدك ولا بفضحك",
  "لو ما بحبك كنت بفضحك",
  "س".repeat(1_501),
])("%j is an ordinary message", (text) => expect(coercionIndicators(text)).toEqual([]));

test("media are found by each word of their names and descriptions", () => {
  // The content is a mere filler: the search reads the name, the description and the second.
  const item = (id: string, name: string, description: string, second = "") => {
    return { id, file: new File(["a"], name, { type: "audio/ogg" }), description, second };
  };
  // The seconds cover a decimal in Arabic digits with spaces around it, a number one above the
  // limit, and a clock time, which isn't accepted.
  const items = [
    item("1", "IMG_2041.ogg", "صورة البحر", " ١٢٫٥ "),
    item("2", "أغنية.ogg", "البحر", "3601"),
    item("3", "a.ogg", "", "1:05"),
  ];
  const find = (query: string) => searchChosenMedia(items, query).map(({ id, seconds }) => [id, seconds]);
  expect(find("بحر")).toEqual([
    ["1", 12.5],
    ["2", undefined],
  ]);
  // The words may be spread: "صور" is part of the description, "2041" of the name.
  expect(find("صور 2041")).toEqual([["1", 12.5]]);
  // Spelling variants of the same letters match, but the plural in the next check is another word
  // and finds nothing.
  expect(find("اغنيه")).toEqual([["2", undefined]]);
  expect(find("اغاني")).toEqual([]);
  // Case doesn't matter. All three names contain "ogg", but only the third has an "a".
  expect(find("OGG a")).toEqual([["3", undefined]]);
  expect(find(" ، ")).toEqual([]);
});

test("there is a limit to what can be searched", () => {
  // The type is in capitals by default, so the accepted case also shows that its case is ignored.
  const files = (count: number, size: number, type = "IMAGE/PNG") =>
    Array.from({ length: count }, () => ({ size, type }));
  const MIB = 1_048_576;
  // Twelve files of 5 MiB make 60, within both the number and the sum allowed.
  expect(areSearchableMedia(files(12, 5 * MIB))).toBe(true);
  // Each entry breaks one rule: too many files, one file too big, a sum of 66 MiB, an empty file,
  // an unlisted type.
  const refused = [files(13, 1), files(1, 26 * MIB), files(3, 22 * MIB), files(1, 0), files(1, 1, "image/bmp")];
  expect(refused.map(areSearchableMedia)).not.toContain(true);
});
