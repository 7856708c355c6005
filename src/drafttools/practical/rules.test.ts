/*
 * Pins down what the practical tools accept, refuse and return: fields, facts, excerpts, claims,
 * labels, offers, polls and shared skills. Many cases are tables of typed input beside the
 * expected result, with Arabic digits, spelling variants and lines that have to be skipped. The
 * small helpers build one input line or shorten one reading, so that a case shows little more than
 * what sets it apart.
 */
import { expect, test } from "vitest";
import { compareClaim, excerptMentions } from "./claim";
import { explainPortLabel, phoneSteps } from "./devices";
import { answerFromFacts, parseFacts } from "./facts";
import { cleanField, validDate, validHttpsSource } from "./fields";
import { rankOffers } from "./offers";
import { readPoll, summarisePoll } from "./poll";
import { searchSharedSkills } from "./skills";

test("a field, a date and a source are what they should be, or nothing", () => {
  // U+200F is an unseen format character, so the whole field is refused, not cleaned of it.
  expect([cleanField(" أ "), cleanField("أ\u200fب"), cleanField("ab", 1)]).toEqual(["أ", undefined, undefined]);
  // The zero-width joiner is a format character too, but has to pass between two pictographs, even
  // after a skin tone as in the third emoji.
  for (const emoji of ["🤷‍♀️", "👨‍👩‍👧", "🧑🏽‍💻"]) expect(cleanField(emoji)).toBe(emoji);
  // 2028 is a leap year and 2027 isn't, so 29 February holds only in the first.
  expect(["٢٠٢٨-٠٢-٢٩", "2027-02-29", "2027-02", "2027-02-01T"].map(validDate)).toEqual(["2028-02-29", "", "", ""]);
  expect(validHttpsSource("https://a.example/b?c=1#d", true)).toBe("https://a.example/b");
  for (const wrong of ["http://a.example", "https://me@a.example", "https://localhost/a", "a.example"])
    expect(validHttpsSource(wrong), wrong).toBe("");
});

test("facts are questions with one answer, each asked once", () => {
  const { out, errors } = parseFacts(
    "وين المكان؟ | بالمكتب\r\nالسعر | ١٠ | ليرة\nوين المكان | بالبيت\nالموعد\nإيمتى؟| بكرا",
  );
  // The three errors are the line with a third field, the question asked a second time and the
  // line without an answer.
  expect(errors).toBe(3);
  expect(answerFromFacts("وين  المكان!", out)).toBe("بالمكتب");
  expect(answerFromFacts("ايمتى", out)).toBe("بكرا");
  expect([answerFromFacts("السعر", out), answerFromFacts("؟", out)]).toEqual([undefined, undefined]);
  const lines = Array.from({ length: 16 }, (_, index) => `س${index} | ج`).join("\n");
  // The empty first line uses up one of the 16 lines before it is dropped, so the last fact is cut
  // off and 15 remain.
  expect(parseFacts(`\n${lines}`).out).toHaveLength(15);
});

// A number has to be found whole: 150 isn't in 1500, nor 500 in 2,500,000. Digits, grouping and
// closing zeros may be written differently, so ١٥٬٠٠٠ is 15000 and ١٢٫٥ is 12.50.
test.each([
  ["بلغ العدد 1500.", "150", false],
  ["بلغ العدد ١٥٠٠، حسب التقرير", "1500", true],
  ["بلغ 2,500,000", "2,500", false],
  ["بلغ 2,500,000", "500", false],
  ["بلغ ٢٬٥٠٠٬٠٠٠", "٢٬٥٠٠", false],
  ["وصل 1150 شخص", "150 شخص", false],
  ["وصل 150شخص", "شخص", true],
  ["إصدار 3.5 (a+b)", "(A+B)", true],
  ["بلغ ١٥٬٠٠٠ ليرة", "15000 ليرة", true],
  ["بلغ 15.000,50", "١٥٠٠٠٫٥", true],
  ["زاد ١٢٫٥٪", "12.50", true],
  ["زاد 12.5", "125", false],
])("%j mentions %s: %s", (excerpt, value, mentions) => expect(excerptMentions(excerpt, value)).toBe(mentions));

const DAY = "2027-03-08";
/**
 * The value stands in its own field and again in the excerpt, so a line agrees with itself until a
 * case alters one of the two.
 */
const quoted = (value: string, kind = "", source = "https://news.example/a?b") =>
  `${source} | ${DAY} | الحضور | ${value} | حضر ${value} شخص${kind && ` | ${kind}`}`;

// Columns are the lines, the overall status, the relation of each excerpt that is kept, and the
// count of skipped lines. One source that says the same twice gives one relation. In the last row
// one line has another day, and the other claims 15 while its excerpt says 150.
test.each([
  [[quoted("150")], "match", ["match"], 0],
  [[quoted("150", "تقرير"), quoted("١٥٠")], "match", ["match"], 0],
  [[quoted("150"), quoted("200")], "disagree", ["match", "conflict"], 0],
  [[quoted("200"), quoted("150", "خطة")], "differs", ["conflict", "context"], 0],
  [[quoted("150", "خطة")], "insufficient", ["context"], 0],
  [
    [quoted("150", "", "http://news.example"), quoted("150", "رأي"), `${quoted("150", "خطة")} | س`],
    "insufficient",
    [],
    3,
  ],
  [[quoted("150").replace(DAY, "2027-03-09"), quoted("150").replace("| 150", "| 15")], "insufficient", [], 2],
])("excerpts %# decide", (lines, status, relations, skipped) => {
  const result = compareClaim("الحضور", "150", "٢٠٢٧-٠٣-٠٨", lines.join("\n"));
  expect(result).toMatchObject({ status, skipped });
  expect(result.evidence.map(({ relation }) => relation)).toEqual(relations);
});

// Separators are weighed by their place: "2,500,000" equals "2.500.000", but "1.5" isn't 1500. The
// unit belongs to the value.
test.each([
  ["15000", "15,000", "match"],
  ["١٢٫٥", "12.5", "match"],
  ["2,500,000", "2.500.000", "match"],
  ["1500", "1.5", "differs"],
  ["150 ليرة", "150 دولار", "differs"],
])("a claim of %s beside %s: %s", (claimed, value, status) => {
  expect(compareClaim("الحضور", claimed, DAY, quoted(value)).status).toBe(status);
});

test("a claim needs a subject, a value and a real day", () => {
  for (const [topic, value, date] of [
    ["", "1", DAY],
    ["أ", " ", DAY],
    ["أ", "1", "2027-02-30"],
  ] as const)
    expect(compareClaim(topic, value, date, quoted("1")).status).toBe("invalid");
});

test("labels and messages are known as people type them", () => {
  expect(["ethernet ", "ＨＤＭＩ"].map(explainPortLabel)).not.toContain(undefined);
  // "USB-C" isn't shortened to "USB", and a name that plain objects inherit is no label.
  expect(["USB-C", "toString", ""].map(explainPortLabel)).toEqual([undefined, undefined, undefined]);
  expect(phoneSteps(undefined, "No internet!")?.[0]).toContain("وضع الطيران");
  // The same array comes back both times, and the second call shows that the kind outranks a
  // message about something else.
  expect(phoneSteps(undefined, "التطبيق لا يستجيب.")).toBe(phoneSteps("frozen", "no internet"));
  expect([phoneSteps(undefined, "no internet?"), phoneSteps(undefined, "")]).toEqual([undefined, undefined]);
});

test("the cheapest offer stands first, of two that cost the same the newer one", () => {
  const offer = (price: string, date = DAY, currency = "USD", model = "موديل أ") =>
    `https://shop.example/?id=1 | ${model} | ${currency} | ${price} | ${date}`;
  const { valid, skipped } = rankOffers(
    "موديل  ا",
    "USD",
    [
      offer("100"),
      offer("٩٩٫٩"),
      offer("100.00", "2027-04-01"),
      offer("1", DAY, "usd"),
      offer("1,5"),
      offer("1.234"),
    ].join("\n"),
  );
  // Equal prices are ordered by date, newest first, and the price keeps its typed form beside the
  // hundredths: "٩٩٫٩" gives 9990.
  expect(valid.map(({ price, date, minor }) => [price, date, minor])).toEqual([
    ["٩٩٫٩", DAY, 9_990],
    ["100.00", "2027-04-01", 10_000],
    ["100", DAY, 10_000],
  ]);
  // Currency codes are compared exactly, which skips "usd"; "1,5" and "1.234" don't count as
  // prices.
  expect(skipped).toBe(3);
  expect(rankOffers(" ", "USD", offer("1"))).toEqual({ valid: [], skipped: 0 });
});

// Withheld are a lone vote for one option (4 and 1), votes that all went one way (5 and 0), and
// fewer than five in total (2 and 2).
test.each([
  [[3, 2], "summary", ["شاي"]],
  [[3, 3], "summary", ["شاي", "قهوة"]],
  [[4, 1], "suppressed", []],
  [[5, 0], "suppressed", []],
  [[2, 2], "suppressed", []],
  [[3, 101], "invalid", []],
  [[3], "invalid", []],
])("votes of %j", (counts, status, winners) => {
  expect(summarisePoll(["شاي", "قهوة"], counts)).toEqual({ status, winners });
});

test("options that only differ in how they are written are one", () => {
  expect(summarisePoll(["أحمد", "احمد"], [3, 2]).status).toBe("invalid");
});

test("a vote that comes right after a withheld result doesn't give itself away", () => {
  const options = ["شاي", "قهوة"];
  const at = (counts: number[], withheldAt?: number) => {
    const reading = readPoll(options, counts, withheldAt);
    return [reading.summary.status, reading.withheldAt];
  };
  expect(at([4, 1])).toEqual(["suppressed", 5]);
  // Six votes are fewer than 5 + 2, so the reading stays withheld and the mark stays at 5,
  // although 4 and 2 alone could be told.
  expect(at([4, 2], 5)).toEqual(["suppressed", 5]);
  expect(at([5, 2], 5)).toEqual(["summary", undefined]);
  // Seven votes are enough to look again, but one option has a single vote, so the mark moves up
  // to 7.
  expect(at([6, 1], 5)).toEqual(["suppressed", 7]);
  // Too few have voted: that shows nothing of any vote.
  expect(at([2, 2])).toEqual(["suppressed", undefined]);
});

test("friends are found by every word of a skill, if they agreed to it", () => {
  const list = [
    "سارة | تصميم وبرمجة مواقع، تصميم، طبخ | شارك ",
    "نادر | برمجة مواقع وتصميم",
    "ليلى | تصميم مواقع | شارك | س",
    "عمر | تَصْميم , برمجة | شارك",
  ].join("\n");
  // The second line lacks the agreement, the third has a field too many, and the fourth has no
  // skill that holds both words.
  expect(searchSharedSkills("تصميم مواقع", list)).toEqual([{ display: "سارة", matched: ["تصميم وبرمجة مواقع"] }]);
  expect(searchSharedSkills("تصميم", list).map(({ display }) => display)).toEqual(["سارة", "عمر"]);
  expect(searchSharedSkills("م", list)).toEqual([]);
});
