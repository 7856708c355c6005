/*
 * Checks the text rules of this folder through their exported functions, mostly with tables of an
 * input and its expected result. Many cases come in pairs around a limit or a wording: one that
 * must be found and a near one that must not. The functions are called directly, with no set-up or
 * shared state, so the tests can run in any order.
 */
import { expect, test } from "vitest";
import { checkBusyWindow } from "./busy";
import { findFraudSignals } from "./fraud";
import { lookUpIdiom } from "./idioms";
import { splitMediationPoints, writeMediation } from "./mediation";
import { extractQuestions } from "./questions";
import { parseReadingView } from "./reading";
import { matchTechTerms } from "./terms";
import { findToneIssues } from "./tone";

// "خلصني بسرعه" is passed over because folding leaves a final "ه" apart from "ة". A quotation that
// runs over a line break is no quotation, so its phrase counts. The ninth "اسكت" falls to the
// limit of eight, and the last text has 2 605 characters, five more than are looked through.
test.each([
  ["شفت رسالتي؟ رُدّ فـوراً، لو سمحت", ["رُدّ فـوراً"]],
  ["تعال وإسكت", ["إسكت"]],
  ["اسكتي", []],
  ["ورد فوراء", []],
  ['قال «اسكت» و"اصمت" و“على راحتك”', []],
  ["قال «اسكت\nوراح»", ["اسكت"]],
  ["ما قلت: اسكت", []],
  ["مو قصدي قول اسكت. على راحتك", ["على راحتك"]],
  ["على راحتك، بس خلصني بسرعه او خلّصني بسرعة", ["على راحتك", "خلّصني بسرعة"]],
  ["اسكت ".repeat(9), Array(8).fill("اسكت")],
  [`${"س".repeat(2_600)} اسكت`, []],
])("%j may be understood wrong in %j", (text, phrases) => {
  expect(findToneIssues(text).map(({ phrase }) => phrase)).toEqual(phrases);
});

test("a gentler wording leaves the rest as it was written", () => {
  // The longer alias must win over "كالعادة ما رديت", or "علي" would be left behind after the new
  // wording.
  expect(findToneIssues("كالعادة ما رديت علي")[0]?.text).toBe("حبيت أتأكد إذا شفت رسالتي");
  // Emoji, vowel marks and the double space shift the places between the folded and the written
  // text; they must come through untouched, and the mark at the end of "حالاً" must go with its
  // phrase.
  const [hard, vague] = findToneIssues("👋🏽 يا رَجُل،  رد حالاً! ما بهمني.");
  expect(hard?.text).toBe("👋🏽 يا رَجُل،  إذا بتقدر، ردّ عليّ بأقرب وقت! ما بهمني.");
  expect(vague).toMatchObject({ phrase: "ما بهمني" });
  // The key has to be missing altogether, not just undefined.
  expect(vague).not.toHaveProperty("text");
});

// The expected codes are in order, with those of links first. In the case with nine links, the
// last would be cleartext if it were judged, and its "send-password" must not count as words.
test.each([
  ["حوّل المبلغ فوراً وإلا رح نسكّر حسابك: http://203.0.113.9/pay", ["address", "cleartext", "pressure"]],
  ["لازم حالاً تحوّل المبلغ فوراً", ["pressure"]],
  ["حوّلي المبلغ فوراً", ["pressure"]],
  ["حوّللي المصاري بسرعة", ["pressure"]],
  ["شوف (https://bank.example@evil.example/a)، وhttp://0x7f.1", ["authority", "address", "cleartext"]],
  ["https://bank.example/\u202egpj.exe", ["hidden"]],
  [`${"https://a.example ".repeat(8)}http://b.example/send-password`, []],
  ["ابعتلي رمز التحقق هلق", ["secret"]],
  ["لازم تشارك معنا كلمة السر", ["secret"]],
  [`ابعت ${"س".repeat(85)} رمز التحقق`, []],
  ["Reply with your OTP", ["secret"]],
  ["الرمز يلي وصلك ابعتلي ياه", ["secret"]],
  ["Please send me the code you received", ["secret"]],
  ["حوللي ٥٠ ألف فوراً", ["pressure"]],
  ["ابعتلي رمز التحقق بعد ما تدفع", ["secret"]],
  ["If you don’t pay right now, your account will be closed", ["pressure"]],
  ["حوّل المبلغ على حساب جديد", ["bankChange"]],
  ["ادفع ببطاقات هدايا! send gift cards", ["unusual"]],
  ["يرجى تزويدنا برمز التحقق", ["secret"]],
  ["عطيني كلمة السر", ["secret"]],
  ["أرسل لي الكود الذي وصلك", ["secret"]],
  ["أرسل رقم البطاقة والرقم السري", ["secret"]],
  ["I sent you a 6-digit code by mistake, can you forward it", ["secret"]],
  ["حوّل الفاتورة عالحساب الجديد", ["bankChange"]],
  ["We changed our bank details", ["bankChange"]],
])("%j is worth a second look", (text, codes) => {
  expect(findFraudSignals(text).map(({ code }) => code)).toEqual(codes);
});

// Near misses that share words with real signs: warnings, things already done, offers, "حول" as
// "about" or "around", and codes for doors or parcels. A looser pattern in the rules is likely to
// show up here first.
test.each([
  "ادفع فاتورة الإنترنت",
  "Don’t share your verification code",
  "We will never ask you to share your password",
  "ما تشارك رمز التحقق مع حدا",
  "ولا تشارك كلمة المرور",
  "أرسلنا لك رمز التحقق",
  "رح ابعتلك كلمة السر",
  "حول ٥٠ شخص ناطرين، تعالوا بسرعة",
  "حوّللي ٣ صور بسرعة",
  "ما تبعت الرمز يلي وصلك لحدا",
  "أدخلت كلمة المرور غلط",
  "مشاركة كلمة السر ممنوعة",
  "بادفع الآن",
  "يرجى عدم مشاركة رمز التحقق",
  "عطاني كلمة السر مبارح",
  "أرسل لي الكود الذي كتبته للصفحة",
  "أرسل رقم البطاقة الجامعية",
  "I sent you a 6-digit code, enter it in the app",
  "عندي سؤال حول الفاتورة على الحساب الجديد",
  "I changed my bank details in the app",
  "رح حوّل المصاري بسرعة",
  "ادخل والرقم السري للباب ٢٠٤٠",
  "البنك أرسل الرقم السري بظرف مختوم",
  "ادخلي الكود يلي وصلك بالتطبيق",
  "عطيني كلمة السر للواي فاي",
  "عطيني بطاقة هدايا اكتب عليها",
  "يرجى إرسال رابط تغيير كلمة المرور",
  "أخي حوّللي المصاري بسرعة",
  "حوّل الصور عالحساب الجديد",
  "Send me the code you got from the pizza place",
  "Forward it to dad, he forgot his password",
  "I'll transfer the money right now",
  "We changed our bank account, the new one has an app",
  " ",
])("%j is no fraud", (text) => expect(findFraudSignals(text)).toEqual([]));

test("the longest of the terms in a text comes first", () => {
  const terms = (text: string) => matchTechTerms(text).map(([term]) => term);
  // The answer uses the glossary's own names: the vowel marks and the leading "و" of the text are
  // gone.
  expect(terms("بدي التَّشفير والمصادقة الثنائية")).toEqual(["المصادقة الثنائية", "التشفير"]);
  expect(terms("المرفقات بالمجلدات، والصلاحيات")).toEqual(["صلاحيات", "المجلد", "المرفق"]);
  // Length decides and not place, as "حفظ محلي" comes second in the text.
  expect(terms("شو يعني تشفير؟ وحفظ محلي؟")).toEqual(["الحفظ المحلي", "التشفير"]);
  expect(terms("إجت الخادمة")).toEqual([]);
});

// Quotation marks, a vowel mark, an emoji and a final "ه" make no difference, but a missing space
// does. A lone question mark leaves nothing to look up.
test.each([
  ["«على راسي»!", "Of course, happy to."],
  [" “عَ راسي”؟ ", "Of course, happy to."],
  ["الله يعطيك العافيه 🌹", "Thanks for your hard work."],
  ["علىراسي", undefined],
  ["؟", undefined],
])("%j is said as %j", (text, english) => expect(lookUpIdiom(text)?.english).toBe(english));

test("a busy time is one of at most a week", () => {
  // `now` and `recipient` have defaults because most of the cases turn on the two times alone.
  const check = (start: string, end: string, now = 0, recipient = "سارة") =>
    checkBusyWindow(recipient, start, end, now);
  const [start, end] = ["2027-03-08T09:00", "2027-03-15T09:00"];
  // A date and time without an offset is read as local time.
  const [from, to] = [new Date(start).getTime(), new Date(end).getTime()];
  // The first moment belongs to the window; the last, checked next, no longer does.
  expect(check(start, end, from)).toMatchObject({ active: true, weekday: "الاثنين" });
  expect(check(start, end, to)?.active).toBe(false);
  expect(check(start, "2027-03-15T09:01")).toBeUndefined();
  expect(check(start, start)).toBeUndefined();
  // Rolled over, 30 February would be 2 March, a day before the end and so a fine window.
  // Undefined shows that such a date is refused, not moved.
  expect(check("2027-02-30T09:00", "2027-03-03T09:00")).toBeUndefined();
  expect(check(start, end, 0, "  ")).toBeUndefined();
});

// A full stop doesn't end a question's text, but "!" does. A question mark inside a link asks
// nothing, while one after it stays. "إي؟" is too short, with two characters before its mark.
test.each([
  ["وصلت. بتقدر تجي؟ لا! ليش؟\r\n- وين اللقاء?", ["وصلت. بتقدر تجي؟", "ليش؟", "وين اللقاء?"]],
  ["شوف https://a.example/page?id=4", []],
  ["شفت https://a.example/page؟", ["شفت ؟"]],
  ["إي؟ • كيفك؟\nكيفك؟", ["كيفك؟"]],
  [`${"س".repeat(250)}؟`, [`${"س".repeat(200)}؟`]],
  [Array.from({ length: 10 }, (_, at) => `سؤال ${at}؟`).join(" "), Array.from({ length: 8 }, (_, at) => `سؤال ${at}؟`)],
])("%j asks %j", (text, questions) => expect(extractQuestions(text)).toEqual(questions));

test("a long text is divided as its author did", () => {
  // The summary line is also kept in the introduction. Four "#" make no heading, and the label
  // keeps the space at its end.
  expect(parseReadingView("tl;dr： كل شي تمام\r\nأهلا\n## الخطة \n\n#### بند\n### بعدين")).toEqual({
    summary: "كل شي تمام",
    hasHeadings: true,
    blocks: [
      { label: "المقدمة", lines: ["tl;dr： كل شي تمام", "أهلا"] },
      { label: "الخطة ", lines: ["", "#### بند"] },
      { label: "بعدين", lines: [] },
    ],
  });
  // A text that begins with a heading gets no introduction block.
  expect(parseReadingView("# أول").blocks).toHaveLength(1);
  expect(parseReadingView(`الخلاصة: ${"س".repeat(240)}`).summary).toHaveLength(240);
  expect(parseReadingView(`الخلاصة: ${"س".repeat(241)}`).summary).toBe("");
  // Only the very first line can hold the summary, even if that line is blank.
  expect(parseReadingView("\nالخلاصة: متأخرة").summary).toBe("");
});

test("what both have said is told from what one has", () => {
  // The first side loses the repeated line and the one of 241 characters. Seven points are left,
  // and the limit of six drops "7".
  const points = splitMediationPoints(
    ` الأَجار عليّ \nالكهربا عليك\n\nالكهربا عليك\n${"س".repeat(241)}\n3\n4\n5\n6\n7`,
    "الاجار علي\nالمي بالنص",
  );
  // The shared point is in the first side's spelling, though the second wrote it without hamza and
  // marks.
  expect(points).toEqual({
    common: ["الأَجار عليّ"],
    left: ["الكهربا عليك", "3", "4", "5", "6"],
    right: ["المي بالنص"],
  });
  expect(writeMediation({ common: [], left: ["أ", "ب"], right: ["ج"] })).toBe(
    "نقاط مشتركة بالنص\nما في نقاط بهذا القسم\n\nنقاط الطرف الأول للنقاش\n- أ\n- ب\n\nنقاط الطرف الثاني للنقاش\n- ج",
  );
});
