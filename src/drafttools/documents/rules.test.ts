/*
 * Checks the plain functions behind the document tools, without a screen: forms, topics, contract
 * terms and lesson steps. Many cases sit right at a limit or on a spelling that must fold to
 * another.
 */
import { expect, test } from "vitest";
import { matchContractTerms } from "./contracts";
import { matchFormFields, writeForm } from "./forms";
import { parseLessonSteps, writeMinutes } from "./lessons";
import { topicIndex, topicKeywords } from "./topics";

const fieldsOf = (...labels: string[]) => labels.map((label, at) => ({ id: at + 1, label, value: "" }));

test("a form takes what a document says once", () => {
  const text = [
    "  الإسم : سارة ",
    "المدينة：دمشق",
    "المدينة: دمشق",
    "الرقم: 1",
    "الرقم: 2",
    `السيرة: ${"س".repeat(201)}`,
    "ملاحظة: الساعة 5:30",
  ].join("\r\n");
  // The first name differs only in its alef, and the second uses a wide colon and says the same
  // value twice, which counts as one. In the last line only the first colon divides.
  const match = matchFormFields(text, fieldsOf("الاسم", "المدينة", " الرقم ", "السيرة", "ملاحظة"));
  expect([...(match?.hits ?? [])]).toEqual([
    [1, "سارة"],
    [2, "دمشق"],
    [5, "الساعة 5:30"],
  ]);
  // One has two different values, the other a value of 201 characters, one more than a line may
  // hold.
  expect(match?.review).toEqual(["الرقم", "السيرة"]);
});

test.each([
  [["أحمد", "احمد"]],
  [["رقم-الهاتف"]],
  [["a/b"]],
  [["ـَ", "َ"]],
  [["س".repeat(66)]],
  [[]],
  [Array.from({ length: 9 }, (_, at) => `حقل ${at}`)],
])("fields named %j can't be told apart", (labels) => {
  // The text itself is fit to be read, so undefined can only come from the names: equal after
  // folding, with signs in them, 66 characters long, none at all or nine.
  expect(matchFormFields("أحمد: 1", fieldsOf(...labels))).toBeUndefined();
});

test("a form leaves out what is empty", () => {
  const fields = [
    { id: 1, label: " الاسم ", value: " سارة " },
    { id: 2, label: "المدينة", value: " " },
    { id: 3, label: "", value: "5" },
    { id: 4, label: "العمر", value: "31" },
  ];
  expect(writeForm(fields)).toBe("الاسم: سارة\nالعمر: 31");
});

test("a message's keywords are its words, but for those in every talk", () => {
  // The article is taken off only at the start of a word, so "بالشعار" stays a word of its own.
  expect(topicKeywords("لأنّ الشعار أيضًا بالشِّعار، والله the شعار! ٢٠٢٧ من هههههه https://news.example")).toEqual([
    "شعار",
    "بالشعار",
  ]);
});

test("topics are what several messages talk about", () => {
  const say = (...texts: string[]) => texts.map((text, at) => ({ id: String(at), text }));
  // "جديد" is in six messages and keeps the latest five. The last three entries are skipped, for a
  // repeated id, an empty id and a text over 1,500 characters; "وحيد" occurs twice, but in one
  // message.
  const found = topicIndex([
    ...say("الشعار جديد", "شعار جديد لون", "لون جديد", "جديد الشعار", "جديد", "جديد", "وحيد الوحيد"),
    { id: "6", text: "جديد" },
    { id: "", text: "جديد" },
    { id: "long", text: `جديد ${"س".repeat(1_500)}` },
  ]);
  expect(found).toEqual([
    { keyword: "جديد", ids: ["1", "2", "3", "4", "5"] },
    { keyword: "شعار", ids: ["0", "1", "3"] },
    { keyword: "لون", ids: ["1", "2"] },
  ]);
  // Both words come from the same two messages, so only the first in the alphabet is left.
  expect(topicIndex(say("باب اخضر", "اخضر باب"))).toEqual([{ keyword: "اخضر", ids: ["0", "1"] }]);
  // These are 101 messages. The latest 100 leave out the first, and one message alone makes no
  // topic.
  expect(topicIndex(say("قديم", "قديم", ...Array(99).fill("")))).toEqual([]);
});

test.each([
  ["In case of FORCE\nMAJEURE, notice period applies", ["القوة القاهرة", "الإشعار المسبق"]],
  ["terminations and jurisdictions", []],
  ["مدّة العقد والتجديد التلقائي", ["مدة العقد", "التجديد التلقائي"]],
  ["«فسخ العقد»", ["الفسخ"]],
  ["بإشعار مسبق، وللاختصاص القضائي", ["الإشعار المسبق", "الاختصاص القضائي"]],
])("%j speaks of %j", (text, titles) => {
  // Titles come in the order of the table, whatever the order in the text.
  expect(matchContractTerms(text).map(({ title }) => title)).toEqual(titles);
});

test.each([
  ["[٠١:٠٥] — حرّك", 66, [65]],
  ["01:05-  حرّك", 65, []],
  ["75:00 انتظر", 4_501, [4_500]],
  ["1:75:00 انتظر", 99_999, []],
  ["1:02:03 انتظر", 99_999, [3_723]],
  ["00:60 انتظر", 99_999, []],
  ["00:15", 99, []],
  ["00:15اخلط", 99, []],
  ["00:15 اخلط", Number.POSITIVE_INFINITY, []],
])("%j in a video of %d s", (text, duration, times) => {
  // A step must start before the end: 65 fits into 66 seconds but not into 65. Minutes may pass 59
  // only without hours, so 75:00 is 4,500 while 1:75:00 is refused.
  expect(parseLessonSteps(text, duration).steps.map(({ time }) => time)).toEqual(times);
});

test("steps stand in the order of their times", () => {
  const text = `00:09 ج\r\n\nبلا وقت\n00:02 أ\n00:02 ب\n${"\n".repeat(25)}00:01 بعيد`;
  expect(parseLessonSteps(text, 10)).toEqual({
    steps: [
      { time: 2, instruction: "أ" },
      { time: 2, instruction: "ب" },
      { time: 9, instruction: "ج" },
    ],
    invalid: [3],
  });
  expect(writeMinutes(3_723)).toBe("62:03");
});
