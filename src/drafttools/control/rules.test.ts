/*
 * Checks the rules behind the drafting tools as plain functions, with no page drawn: time windows,
 * notes with answers, stored preferences, public links and masked secrets. Most cases are pairs
 * that lie just on either side of a limit, so that moving a limit by one step makes a test fail.
 * Storage is replaced by a small object with getItem, and the shared links go through the same
 * list of allowed ones that a tab would build.
 */
import { expect, test } from "vitest";
import { allowedLinks, checkPublicLink, readSharedLink } from "./link";
import { assistantPrefsKey, DEFAULT_PREFS, readAssistantPrefs } from "./prefs";
import { type RedactionCategory, redactDraft } from "./redact";
import { findReferenceAnswer } from "./reference";
import { firstCommonSlot, parseLocalWindow } from "./windows";

test("a window lasts up to a week and begins and ends at times that there are", () => {
  const from = "2027-03-01T10:00";
  expect(parseLocalWindow(from, "2027-03-08T10:00")).not.toBeNull();
  // One minute over seven days, no length at all, an end before the start, a date without a time,
  // and nothing typed.
  const wrong = ["2027-03-08T10:01", from, "2027-02-28T10:00", "2027-03-06", ""];
  for (const end of wrong) expect(parseLocalWindow(from, end), end).toBeNull();
  expect(parseLocalWindow("2027-02-30T10:00", "2027-03-03T10:00")).toBeNull();
});

test("a common time begins with the later window and ends with the earlier", () => {
  const minutes = (from: number, to: number) => ({ from: from * 60_000, to: to * 60_000 });
  // They share minutes 30 to 59, so 29 minutes just fit and 30 don't. 4 and 5.5 would fit as well;
  // only the rule on meeting lengths turns them down.
  const [one, other] = [minutes(0, 59), minutes(30, 90)];
  expect(firstCommonSlot(one, other, 29)).toEqual(minutes(30, 59));
  for (const length of [30, 4, 5.5, 241, Number.NaN]) expect(firstCommonSlot(one, other, length)).toBeNull();
});

/**
 * Holds both kinds of line end, an answer with an arrow in it, one question with two different
 * answers, one with the same answer twice, and a line without a question.
 */
const NOTES =
  "وين المكتب؟ => الطابق ٣\r\nمتى تفتحوا => ٩ => ١٠\nالسعر => 5\nالسعر؟ => 6\nCode => A\ncode? => A\n=> لا شي";

test.each([
  ["وين المكتب", "الطابق ٣"],
  ["متى تفتحوا ؟", "٩ => ١٠"],
  ["السعر", undefined],
  ["CODE", "A"],
  ["؟", undefined],
])("notes answer %j with %j", (question, answer) => expect(findReferenceAnswer(question, NOTES)).toBe(answer));

// The last row is sound JSON that would switch the assistant on; its length alone, over the limit,
// brings back the defaults.
test.each([
  [null, DEFAULT_PREFS],
  ["null", DEFAULT_PREFS],
  ['{"enabled":true,"density":"compact","tone":"formal"}', { enabled: true, density: "compact", tone: "formal" }],
  ['{"enabled":1,"density":"tiny","tone":"loud"}', DEFAULT_PREFS],
  [`{"enabled":true}${" ".repeat(250)}`, DEFAULT_PREFS],
])("%j are preferences", (stored, prefs) => {
  // Answers only under this account's key, so a read under another key would get null and the row
  // with three changed settings would fail.
  const getItem = (key: string) => (key === assistantPrefsKey("a/b") ? stored : null);
  expect(readAssistantPrefs("a/b", { getItem })).toEqual(prefs);
});

test("only a link that anybody may see is passed on, and only to whoever allows it", () => {
  expect(checkPublicLink("https://News.Example.org/a-b")).toBe("https://news.example.org/a-b");
  const wrong = [
    ...["http://a.com/", "https://a.com/?q=1", "https://a.com/#x", "https://a.com:8443/", "https://me@a.com/"],
    ...["https://192.168.1.4/", "https://home/", "https://a.onion/", "https://xn--mgbh0fb.com/", "https://مثال.com/"],
    ...[
      "https://a.com/Login",
      "https://a.com/x/token/y",
      "https://a.com/صفحة",
      "https://a.com/@me",
      "https://a.com/ b",
    ],
  ];
  for (const link of wrong) expect(checkPublicLink(link), link).toBe("");
  // The private words count as whole parts of a path: "/Login" is turned down, "/logins" isn't.
  expect(checkPublicLink("https://a.com/logins")).not.toBe("");

  const allowed = allowedLinks("https://a.com \nhttp://b.com\nhttps://c.com/d");
  expect(allowed).toEqual(["https://a.com/", "https://c.com/d"]);
  const received = (url: unknown, kind = "review-link") => readSharedLink({ kind, url }, allowed);
  expect(received("https://a.com")).toBe("https://a.com/");
  const others = [
    received("https://c.com/"),
    received(7),
    received("https://a.com", "x"),
    readSharedLink(null, allowed),
  ];
  expect(others).toEqual(["", "", "", ""]);
});

const ALL: RedactionCategory[] = ["email", "digits", "labeled"];
const M = "［محجوب］";

// A run needs seven digits: "1234567" goes, "123456" stays. Behind a label six are enough, as the
// rest of the line is masked whatever it is. Line breaks end a run, so the nine digits under
// "otp:" stay.
test.each([
  ["+963 11 234 5678 أو me.x+1@mail.example.org.", `${M} أو ${M}.`, 2],
  ["رقمها ٠٩٣٣\u00a0٥٥٥\u00a0٠١٤، +963\u00a0(11)\u00a0234-567", `رقمها ${M}، ${M}`, 2],
  ["1234567 و123456", `${M} و123456`, 1],
  ["كلمة السر: قمر 123\nالرمز 482913", `كلمة السر: ${M}\nالرمز 482913`, 1],
  ["MyPassword =x\nرمز التحقق:\u00a0482913", `MyPassword =${M}\nرمز التحقق:\u00a0${M}`, 2],
  ["الباسورد: قمر\nكلمه السر: 5", `الباسورد: ${M}\nكلمه السر: ${M}`, 2],
  ["otp:  \n100\n200\n300", "otp:  \n100\n200\n300", 0],
  ["a1234567 1234567b", "a1234567 1234567b", 0],
])("%j is shown as %j", (text, value, count) => expect(redactDraft(text, ALL)).toEqual({ value, count }));

// With "labeled" chosen too, all behind "otp:" would go as one piece, the address included.
test("only what one has chosen is masked", () => {
  expect(redactDraft("otp: 1 me@a.com", ["email"])).toEqual({ value: `otp: 1 ${M}`, count: 1 });
});
