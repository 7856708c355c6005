/*
 * Holds the chat drafting helpers to exact results: building a plan, sealing and opening a copy,
 * contact hours, searching notes and messages, finding repeats, and reading a meeting or list out
 * of a text. Each helper is called directly with literal input, with no component or page around
 * it. Small builders turn bare texts into rows with predictable ids, so an expected list of ids
 * states both what is found and in which order.
 */
import { expect, test } from "vitest";
import { extractMeetingOrList, writeExtraction } from "./extract";
import { type ContactHoursPlan, parseContactHours, withDay } from "./hours";
import { findDuplicateGroups, findSynonymMatches } from "./messages";
import { findNotes } from "./notes";
import { buildSharedPlan } from "./plan";
import { openRecoveryCopy, recoveryContext, sealRecoveryCopy } from "./recovery";

test("a plan holds what was proposed, and each step once", () => {
  const one = { proposal: " نطلع بكير ", step: "نحجز" };
  // A blank proposal drops out together with its step, so "ننسى" must not appear in the plan.
  const silent = { proposal: " ", step: "ننسى" };
  // The title, proposals and steps are trimmed before use. That makes " نحجز " the same step as
  // "نحجز", and one bullet stands for both.
  expect(buildSharedPlan(" رحلة ", [one, silent, { proposal: "بالقطار", step: " نحجز " }])).toBe(
    "خطة مشتركة للمراجعة: رحلة\nاقتراح 1: نطلع بكير\nاقتراح 2: بالقطار\nخطوات مقترحة (غير مؤكدة):\n• نحجز",
  );
  // With no steps the heading for them goes too. Equal proposals are not merged: the same one
  // given twice still makes a plan.
  const stepless = { proposal: "بالقطار", step: "" };
  expect(buildSharedPlan("رحلة", [stepless, stepless])).not.toContain("خطوات");
  // A plan needs two proposals with text in them and a title that isn't blank. Here one proposal
  // is silent, then the title is a space.
  expect([buildSharedPlan("رحلة", [one, silent]), buildSharedPlan(" ", [one, one])]).toEqual([undefined, undefined]);
});

const PASSPHRASE = "عبارة طويلة كفاية";
const HERE = recoveryContext("sara", "dm:1");
const randomBytes = (length: number) => crypto.getRandomValues(new Uint8Array(length));

test("a sealed copy opens with its passphrase, in its own chat alone", async () => {
  const text = "موعدنا\nالساعة ٥ 🙂";
  const copy = await sealRecoveryCopy(text, PASSPHRASE, HERE, randomBytes);
  // Base64 of 16 bytes is 22 characters and "==", which fixes the length of the salt. The iv's 16
  // characters have room for 12 bytes.
  expect(JSON.parse(copy)).toEqual({
    v: 1,
    salt: expect.stringMatching(/^.{22}==$/),
    iv: expect.stringMatching(/^.{16}$/),
    cipher: expect.any(String),
  });
  expect(await openRecoveryCopy(copy, PASSPHRASE, HERE)).toBe(text);

  const changed = (changes: object) => JSON.stringify({ ...JSON.parse(copy), ...changes });
  // Each attempt spoils one thing: the chat, the passphrase, the salt's length, the version, the
  // size, then a short passphrase and a blank text when sealing. JSON allows spaces at the end, so
  // the padded copy still parses and has to be refused for its length.
  const attempts = [
    openRecoveryCopy(copy, PASSPHRASE, recoveryContext("sara", "dm:2")),
    openRecoveryCopy(copy, `${PASSPHRASE}!`, HERE),
    openRecoveryCopy(changed({ salt: JSON.parse(copy).salt.slice(1) }), PASSPHRASE, HERE),
    openRecoveryCopy(changed({ v: 2 }), PASSPHRASE, HERE),
    openRecoveryCopy(copy + " ".repeat(40_000), PASSPHRASE, HERE),
    sealRecoveryCopy(text, "قصيرة", HERE, randomBytes),
    sealRecoveryCopy(" ", PASSPHRASE, HERE, randomBytes),
  ];
  // Waiting for all of them to settle lets every attempt be checked, where Promise.all would stop
  // at the first rejection.
  for (const { status } of await Promise.allSettled(attempts)) expect(status).toBe("rejected");
});

test("hours need a day of the week, and begin before they end", () => {
  // Day 2 is added before day 0, yet the list comes out in rising order.
  const plan: ContactHoursPlan = { days: withDay(withDay([], 2, true), 0, true), start: "09:00", end: "18:00" };
  expect(plan.days).toEqual([0, 2]);
  expect(withDay(plan.days, 0, false)).toEqual([2]);
  // Keys that the plan doesn't know are dropped, not refused.
  expect(parseContactHours({ ...plan, other: 1 })).toEqual(plan);
  // In order: a start equal to the end, an hour past 23:59, no day, a day beyond 0 to 6, a day
  // given twice, and days out of order.
  const wrong = [{ start: "18:00" }, { end: "24:00" }, { days: [] }, { days: [7] }, { days: [2, 2] }, { days: [2, 0] }];
  for (const changes of wrong) expect(parseContactHours({ ...plan, ...changes }), JSON.stringify(changes)).toBeNull();
  expect([parseContactHours(null), parseContactHours("x")]).toEqual([null, null]);
});

test("notes are found by title and text, in either order", () => {
  const notes = ["Damascus", "حلب", "damascus 2"].map((name, id) => ({ id, name, note: "رحلة أحمد" }));
  const find = (query: string, isNewestFirst = false) => findNotes(notes, query, isNewestFirst).map(({ id }) => id);
  // Case and outer spaces don't count. The words of a query may be split between name and note,
  // and "احمد" finds "أحمد" without its hamza. A blank query keeps all the notes, here reversed.
  expect([find(" DAMASCUS "), find("حلب رحلة احمد"), find(" ", true)]).toEqual([[0, 2], [1], [2, 1, 0]]);
});

const rowsOf = (...texts: string[]) => texts.map((text, index) => ({ id: `m${index}`, text }));

// Later rows come first among equal matches, but in the second case m1 leads because it answers
// both words, with "السفر" standing for "الرحلة". Vowel signs and hamza forms don't matter, a
// single letter finds nothing, and ten matches are cut to eight, m9 down to m2.
test.each([
  ["الصور", ["شفت لَقطة حلوة", "هلا", "التصوير بكرا"], ["m2", "m0"]],
  ["صور الرحلة", ["صورة", "صورة من السفر", "صور"], ["m1", "m2", "m0"]],
  ["أجتماع", ["إجتماع مهم"], ["m0"]],
  ["ص", ["ص"], []],
  ["موعد", Array(10).fill("لقاء"), ["m9", "m8", "m7", "m6", "m5", "m4", "m3", "m2"]],
])("a search for %j in %j finds %j", (query, texts, ids) => {
  expect(findSynonymMatches(query, rowsOf(...texts)).map(({ id }) => id)).toEqual(ids);
});

test("what was said twice is found in spite of spaces and signs, but no short greeting", () => {
  // m1 and m3 differ by a double space, a hamza and a vowel sign, and still form one group.
  // "مرحبا" comes twice but is too short to count, and sharing a first word is not enough for m4.
  const rows = rowsOf("مرحبا", "وصلت  إلى البيت؟", "مرحبا", "وصلتُ الى البيت؟", "وصلت متأخر اليوم");
  expect(findDuplicateGroups(rows).map((group) => group.map(({ id }) => id))).toEqual([["m1", "m3"]]);
});

const meeting = (title: string, date: string, time: string) => ({ kind: "meeting", title, date, time });

// An impossible date such as 30 February is left empty while the time is kept. Evening words add
// twelve hours to 9 but leave 21:00 alone; at night 11:45 becomes 23:45, 12:30 becomes 0:30 and
// 1:15 stays. Words that merely begin alike, "ليلى" and "المسافرين", change nothing, and the 08
// that ends a date is no hour. List lines win over a meeting in the same text, a one-letter item
// is dropped, and "1.5" starts no list.
test.each([
  ["اجتماع: سلمى ٢٠٢٥-٠٢-٣٠ ١٠:٣٠", meeting("سلمى", "", "10:30")],
  ["موعد سلمى: 2025-02-28", meeting("سلمى:", "2025-02-28", "")],
  ["موعدنا بكرا 9:30 عند المدخل", meeting("موعدنا بكرا", "", "9:30")],
  ["Meeting with Sam 10:00\nroom 4", meeting("with Sam", "", "10:00")],
  ["الساعة 10:30 اجتماع المدير", meeting("المدير", "", "10:30")],
  ["اجتماع الفريق بكرا الساعة 10:30", meeting("الفريق بكرا", "", "10:30")],
  ["موعد العشا ٩:٠٠ المسا", meeting("العشا", "", "21:00")],
  ["موعد الباص 11:45 بالليل", meeting("الباص", "", "23:45")],
  ["موعد السينما 8:30 ليلى وأنا", meeting("السينما", "", "8:30")],
  ["موعد الباص 1:15 بالليل", meeting("الباص", "", "1:15")],
  ["Meeting with Sam 5:30 pm", meeting("with Sam", "", "17:30")],
  ["موعد العشا ٩ المسا", meeting("العشا", "", "21:00")],
  ["موعد العشا 9 مساءً عند سلمى", meeting("العشا", "", "21:00")],
  ["موعد العشا الساعة 9 بالليل", meeting("العشا", "", "21:00")],
  ["موعد العشا بكرا المسا الساعة 9:30", meeting("العشا بكرا المسا", "", "21:30")],
  ["موعد القطار 12:30 بالليل", meeting("القطار", "", "0:30")],
  ["موعد الغدا 12:15 ظهراً", meeting("الغدا", "", "12:15")],
  ["موعد الغدا 2 الظهر", meeting("الغدا", "", "14:00")],
  ["موعد العشا 9:00 م.", meeting("العشا", "", "21:00")],
  ["Meeting with Sam 9 PM", meeting("with Sam", "", "21:00")],
  ["موعد العشا 21:00 المسا", meeting("العشا", "", "21:00")],
  ["9:30 المسا موعد العشا", meeting("العشا", "", "21:30")],
  ["موعد العشا 2027-03-08 المسا", meeting("العشا", "2027-03-08", "")],
  ["موعد العشا مع 5 المسافرين", undefined],
  ["- خبز\n• جبنة \n3) م", { kind: "list", list: "خبز\nجبنة" }],
  ["- موعد الطبيب 10:30\n☐ دوا", { kind: "list", list: "موعد الطبيب 10:30\nدوا" }],
  ["موعد قريب\n1. ورق", { kind: "list", list: "ورق" }],
  ["1.5 لتر حليب", undefined],
  ["موعد قريب", undefined],
  ["إلقاء القصيدة 10:00", undefined],
])("%j holds %j", (text, found) => expect(extractMeetingOrList(text)).toEqual(found));

test("a preview says only what is left of it", () => {
  // The title is trimmed, and the empty date gets no line of its own.
  expect(writeExtraction({ kind: "meeting", title: " سلمى ", date: "", time: "10:30" })).toEqual({
    text: "مسودة موعد\nالعنوان: سلمى\nالوقت: 10:30",
    isEmpty: false,
  });
  // A blank line between items makes no empty tick box, and a list of nothing but blank lines
  // counts as empty.
  expect(writeExtraction({ kind: "list", list: "خبز\n \nجبنة" }).text).toBe("قائمة مقترحة\n☐ خبز\n☐ جبنة");
  expect(writeExtraction({ kind: "list", list: " \n" }).isEmpty).toBe(true);
});
