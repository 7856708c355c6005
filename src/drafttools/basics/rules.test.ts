/*
 * Checks the rules behind the tools without rendering any of them. Most cases are tables or short
 * lists of inputs with the exact result, and many are near misses which a looser pattern would
 * take.
 */
import { expect, test } from "vitest";
import { diffLines, extractDocDetails } from "./document";
import { buildHandoffReport } from "./handoff";
import { findMeetingConflicts, parseMeetingLine } from "./meeting";
import { type PracticeTurn, practiceTurn, type ScenarioId } from "./practice";
import { meetingMissingDetails, vaguenessQuestions } from "./review";
import { splitAmount } from "./split";

/**
 * Repeats the questions word for word, so new wording in the rules has to be changed here too.
 */
const DAY = "أي يوم الموعد؟";
const HOUR = "الساعة كم؟";
const PLACE = "وين اللقاء، أو شو الرابط؟";
const WHEN = "شو الوقت اللي قصدك عليه بالتحديد؟";
const WISH = "عندك تفضيل معيّن، ولا القرار مفتوح؟";

// Several rows hold lookalikes: "المسافرين" starts like the evening, "الأحداث" like Sunday, and
// "sooner" like "soon".
test.each([
  ["موعد بكرا الساعة 5 بالمكتب", [PLACE]],
  ["نلتقي 2026-02-30 14:00", [DAY, PLACE]],
  ["نلتقي ٢٠٢٦-٠٢-٢٨ ١٤:٠٠، المكان: البيت", []],
  ["Meeting tomorrow at 9:30, link: zorva", []],
  ["موعد غدًا", [HOUR, PLACE]],
  ["اجتماعين بكرا", [HOUR, PLACE]],
  ["حسابي على التواصل الاجتماعي", []],
  ["موعد والأحد 25:00", [HOUR, PLACE]],
  ["موعدنا لبكرة الساعة السابعة", [PLACE]],
  ["منلتقي الليلة؟ موعدنا ٧ المسا", [PLACE]],
  ["موعد بكرا مع 5 المسافرين", [HOUR, PLACE]],
  ["نلتقي التلاتا، الساعة كم؟", [HOUR, PLACE]],
  ["let’s meet on Monday, 5pm", [PLACE]],
  ["اجتماع عن آخر الأحداث والغداء", [DAY, HOUR, PLACE]],
  ["بكلمك بعدين، على راحتك", [WHEN, WISH]],
  ["بوصل قريبًا", [WHEN]],
  ["خلصت تقريباً", []],
  ["see you sooner", []],
])("a review of %j asks %j", (draft, questions) => {
  // The expected lists rely on this order, with missing details before vague wording.
  expect([...meetingMissingDetails(draft), ...vaguenessQuestions(draft)]).toEqual(questions);
});

// Results are in cents, so "100" becomes 10000. Three digits after an Arabic comma are thousands,
// as in "٤٥،٠٠٠", while "12,5" is refused. One cent between two leaves a base of 0 and a remainder
// of 1.
test.each([
  ["100", "3", { count: 3, base: 3333, remainder: 1, total: 10_000 }],
  ["١٢٫٥", "٢", { count: 2, base: 625, remainder: 0, total: 1250 }],
  ["0.01", "2", { count: 2, base: 0, remainder: 1, total: 1 }],
  ["١٬٢٥٠٫٥", "2", { count: 2, base: 62_525, remainder: 0, total: 125_050 }],
  ["٤٥،٠٠٠", "2", { count: 2, base: 2_250_000, remainder: 0, total: 4_500_000 }],
  ["12,5", "2", undefined],
  ["0,500", "2", undefined],
  ["0", "2", undefined],
  ["5", "51", undefined],
])("%s among %s", (amount, people, split) => expect(splitAmount(amount, people)).toEqual(split));

test("a meeting's line needs a real date and a zone that there is", () => {
  const line = (end: string) => parseMeetingLine(`اجتماع التصميم: ${end}`);
  // 16:40 at +03:00 is 13:40 in UTC. Date.UTC counts months from 0, so 2 is March.
  expect(line("2027-03-08 16:40 +03:00")).toEqual({ key: "التصميم", at: Date.UTC(2027, 2, 8, 13, 40), zoned: true });
  expect(line("٢٠٢٧-٠٣-٠٨ ١٦:٤٠")?.zoned).toBe(false);
  expect(line("2027-03-08 16:40 +14:00")).toBeDefined();
  // 2027 is no leap year, the hours end at 23, the offsets at 14:00, and nothing may follow the
  // time.
  for (const wrong of ["2027-02-29 16:40", "2027-03-08 24:00", "2027-03-08 16:40 +14:30", "2027-03-08 16:40 بكرا"])
    expect(line(wrong), wrong).toBeUndefined();
});

test("only the newest word on the same meeting counts, and only from whoever names the zone as the draft does", () => {
  // Ids are places in the list, and a later text is a newer message. The draft's capitals and
  // double spaces must not keep it from matching.
  const find = (...texts: string[]) =>
    findMeetingConflicts(
      "Meeting  Team  A: 2027-03-08 16:40Z",
      texts.map((text, index) => ({ id: String(index), text })),
    ).map(({ id }) => id);
  // 19:40 at +03:00 is 16:40Z, the same moment as in the draft.
  const [other, same, unzoned] = ["17:00Z", "19:40 +03:00", "18:00"].map((end) => `meeting team a: 2027-03-08 ${end}`);
  // Going backwards, the greeting is no meeting and 18:00 names no zone, so both are passed over
  // before 17:00Z is found.
  expect(find(other ?? "", unzoned ?? "", "هلا")).toEqual(["0"]);
  // The newer message agrees with the draft and ends the search, so the older 17:00Z isn't
  // reported.
  expect(find(other ?? "", same ?? "")).toEqual([]);
});

// "للأسف" and "بستعملت" contain a listed word inside a longer one and must not count.
test.each<[ScenarioId, string, string]>([
  ["apology", "آسف، رح خبرك المرة الجاية", "كيف بتحب"],
  ["apology", "أنا متأسف", "سمعت اعتذارك"],
  ["apology", "للأسف ما قدرت", "بدي أفهم"],
  ["negotiation", "مرحبا، ما بناسبني", "شو بديل"],
  ["negotiation", "بقترح نص المبلغ", "ممكن نفكّر"],
  ["interview", "مثلاً صلّحت الموقع", "شو كانت النتيجة"],
  ["interview", "بستعملت كتير أدوات", "فيك تعطيني مثال"],
])("%s: %j gets an answer", (scenario, answer, reply) => {
  expect(practiceTurn(scenario, answer, [])?.reply).toContain(reply);
});

test("the fourth answer ends the practice", () => {
  const turns: PracticeTurn[] = [];
  // Each call sees the turns pushed so far; with four of them it returns undefined, which ends the
  // loop.
  for (let turn = practiceTurn("apology", "لا أبداً", turns); turn; turn = practiceTurn("apology", "لا أبداً", turns))
    turns.push(turn);
  expect(turns.map(({ reply }) => reply.includes("خلصت"))).toEqual([false, false, false, true]);
  expect(practiceTurn("apology", " لا ", [])).toBeUndefined();
});

test("a report holds what was included, and there is none while a part of it is empty", () => {
  const texts = { problem: " ما بيفتح ", steps: "" };
  // The empty steps do no harm here, because they aren't included.
  expect(buildHandoffReport(texts, [])).toBe("تقرير للمراجعة\nالمشكلة: ما بيفتح");
  expect(buildHandoffReport(texts, ["steps"])).toBeUndefined();
  // One character over the limit of 600.
  expect(buildHandoffReport({ problem: "س".repeat(601) }, [])).toBeUndefined();
});

// The same date twice counts as one, two different dates as none. "9:30" fails for want of a
// leading zero.
test.each([
  ["التاريخ: 2026-07-01\r\ndate：2026-07-01", "التاريخ: 2026-07-01", ["الوقت"]],
  ["التاريخ: 2026-07-01\ndate: 2026-07-02\nالوقت: ٠٩:٣٠", "الوقت: 09:30", ["التاريخ"]],
  ["موعد: 2026-02-30\nالوقت: 9:30", "", ["الوقت", "التاريخ"]],
])("of %j is told %j", (text, message, missing) => {
  // Time is asked for first, so it also comes first in `missing`.
  expect(extractDocDetails(text, ["time", "date"])).toEqual({ message, missing });
});

test("versions differ where a line was changed, added or taken out", () => {
  const kinds = (first: string, second: string) =>
    diffLines(first, second)?.map(({ kind, before, after }) => [
      kind,
      ...[before, after].map((lines) => lines.map(({ line, text }) => `${line}${text}`).join()),
    ]);
  expect(kinds("a\nb\nc", "a\r\nB\r\nc")).toEqual([["changed", "2b", "2B"]]);
  // A final line break makes an empty third line, which shows as "3".
  expect(kinds("a\nb", "a\nb\n")).toEqual([["added", "", "3"]]);
  // The unchanged "a" between them splits the removals into two hunks, numbered as in the first
  // version.
  expect(kinds("x\na\nb\nc", "a\nc")).toEqual([
    ["removed", "1x", ""],
    ["removed", "3b", ""],
  ]);
  expect(kinds("a", "a")).toEqual([]);
  // 350 line breaks make 351 lines, one more than is compared; a blank text isn't compared either.
  expect([kinds("a\n".repeat(350), "a"), kinds(" ", "a")]).toEqual([undefined, undefined]);
});
