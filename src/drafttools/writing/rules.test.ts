/*
 * Checks the text rules behind the writing tools without rendering anything: tidying and framing
 * messages, reading a style, parsing cards, choosing quiz answers and building a CV. Messages are
 * compared whole, so each line break and mark in an expected string counts.
 */
import { expect, test } from "vitest";
import { parseStudyCards, quizChoices } from "./cards";
import { composeMessage, type Tone, tidyText, type WritingLanguage } from "./compose";
import { buildCv, EMPTY_CV } from "./cv";
import { readStyle, styleReply } from "./style";

test("texts are tidied without losing their paragraphs", () => {
  // Blanks shrink to one and vanish before a closing mark, four line breaks become two, and a
  // paragraph break of two stays.
  expect(tidyText("  كيفك   ؟\t\tتمام .\n\n\n\nيلا  !\n\nباي ")).toBe("كيفك؟ تمام.\n\nيلا!\n\nباي");
});

// A row holds facts, tone, language, short and the expected message. Lines that end in
// punctuation, an emoji or a link gain no full stop, but the one ending in the digit 5 does. Blank
// details, or one letter more than `MAX_DETAILS`, give an empty message.
test.each<[string, Tone, WritingLanguage, boolean, string]>([
  ["وصلت الملفات\nبتقدر تشوفها؟", "friendly", "formal", true, "مرحباً،\nوصلت الملفات.\nبتقدر تشوفها؟"],
  ["يا سارة، \n\nالجدول:\nجاهز…", "neutral", "shami", false, "يا سارة،\nالجدول:\nجاهز…"],
  ["تأخرت", "apology", "shami", false, "مرحبا،\nبعتذر عن اللي صار.\nتأخرت.\nشكراً إنك سمعتني."],
  ["I’m late", "apology", "en", true, "Hello,\nI’m sorry about this.\nI’m late."],
  ["شكراً\nعنجد ❤️\nأهلا 👋🏽\nرقم 5", "neutral", "shami", true, "شكراً.\nعنجد ❤️\nأهلا 👋🏽\nرقم 5."],
  ["من 🇸🇾\nشوف https://a.example/b", "neutral", "shami", true, "من 🇸🇾\nشوف https://a.example/b"],
  ["Done (really)", "formal", "en", false, "Hello,\nDone (really)\nKind regards,"],
  [" \n ", "formal", "shami", false, ""],
  ["س".repeat(1_401), "neutral", "shami", true, ""],
])("%j, %s in %s", (facts, tone, language, short, message) => {
  expect(composeMessage(facts, tone, language, short)).toBe(message);
});

/**
 * 129 characters once trimmed: over the 110 that make an example long, and under the 400 allowed.
 */
const LONG = "تفاصيل كتيرة ".repeat(10);

// "Dearest" and "Hill" must not pass for "dear" and "hi". One formal and one friendly example tie
// and give neutral, and a closing with its comma is not the same as one without. The null rows are
// a double after trimming, a single example, one of 401 letters and a set of six.
test.each([
  [["Dear Sara, thanks", "dear all, see below"], { tone: "formal", closing: "", long: false }],
  [["Dearest", "Hill"], { tone: "neutral", closing: "", long: false }],
  [["السلام عليكم، وصل", "مرحبا، وصل"], { tone: "neutral", closing: "", long: false }],
  [["مرحبا، مع التحية،", "أهلاً، مع التحية،", "يلا"], { tone: "friendly", closing: "مع التحية،", long: false }],
  [["اهلا، وصل", "وصل، شكرا الك"], { tone: "friendly", closing: "", long: false }],
  [["وصل، مع التحية،", "تم، مع التحية"], { tone: "neutral", closing: "", long: false }],
  [[LONG, `${LONG}!`, "يلا"], { tone: "neutral", closing: "", long: true }],
  [["نفسه", " نفسه "], null],
  [["وحدة"], null],
  [["أ", "ب".repeat(401)], null],
  [["1", "2", "3", "4", "5", "6"], null],
])("examples %# have a style", (examples, style) => expect(readStyle(examples)).toEqual(style));

test("a reply closes as its writer does, in the reply's own script", () => {
  // The English reply drops the Arabic closing and gets no other in its place. Only an empty
  // closing, with `long` set, brings in the one that goes with the tone.
  const style = { tone: "friendly", closing: "يعطيك العافية", long: true } as const;
  expect(styleReply("وصلت", style, "shami")).toBe("مرحبا،\nوصلت.\nيعطيك العافية");
  expect(styleReply("I’m here", style, "en")).toBe("Hi,\nI’m here.");
  expect(styleReply("I’m here", { ...style, closing: "Thanks!" }, "en")).toBe("Hi,\nI’m here.\nThanks!");
  expect(styleReply("وصلت", { ...style, closing: "" }, "shami")).toBe("مرحبا،\nوصلت.\nشكراً إلك.");
  expect(styleReply("وصلت", { ...style, closing: "", long: false }, "shami")).toBe("مرحبا،\nوصلت.");
});

test("cards are read line by line, each question once", () => {
  // The bar wins over the colon in 9:30, and the second "نهر" is dropped as a double. Lines
  // without a question, an answer or a separator give no card, nor does the colon of a link.
  const notes = "الوقت 9:30 | صباحاً\n: بلا سؤال\nنهر: الفرات\nنهر: دجلة\nعاصمة |\nسطر\nhttps://a.example";
  expect(parseStudyCards(notes)).toEqual([
    { question: "الوقت 9:30", answer: "صباحاً" },
    { question: "نهر", answer: "الفرات" },
  ]);
  const many = Array.from({ length: 30 }, (_, index) => `${index}:${index}`).join("\n");
  expect(parseStudyCards(many)).toHaveLength(24);
  expect(parseStudyCards(`أ:ب\n${"ج".repeat(4_000)}`)).toEqual([]);
});

test("a quiz asks among the answers of other cards, the right one in no fixed place", () => {
  // For index 2 the own answer goes in at 2 % 4 = 2. For index 5 the four other answers are cut to
  // three, and 5 % 4 = 1 puts the own one second.
  const cards = parseStudyCards("1:أ\n2:ب\n3:ج\n4:د\n5:هـ\n6:أ");
  expect(quizChoices(cards.slice(0, 4), 2)).toEqual(["أ", "ب", "ج", "د"]);
  expect(quizChoices(cards, 5)).toEqual(["ب", "أ", "ج", "د"]);
  expect(quizChoices(parseStudyCards("1:أ\n2:أ"), 0)).toEqual([]);
});

test("a CV holds what was filled in, and says what is missing", () => {
  const named = { ...EMPTY_CV, name: " سارة  العلي ", role: "مصممة" };
  expect(buildCv(named)).toEqual({ text: "سارة العلي\n\nمصممة", missing: ["experience", "skills", "training"] });
  expect(buildCv({ ...named, summary: "نبذة", skills: "رسم" }).text).toBe(
    "سارة العلي\n\nمصممة\n\nنبذة\nنبذة\n\nالمهارات\nرسم",
  );
  expect(buildCv({ ...named, role: " " })).toMatchObject({
    text: "",
    missing: ["role", "experience", "skills", "training"],
  });
});
