/*
 * Checks how drafts become payloads, or the sentence that tells the person what is wrong. Each
 * case starts from EMPTY_DRAFT and fills in only what it needs, and the time is passed in, so live
 * sharing ends at an exact moment.
 */
import { expect, test } from "vitest";
import {
  type AttachDraft,
  cleanPhone,
  EMPTY_DRAFT,
  readContact,
  readEvent,
  readLocation,
  readPoll,
  spotAt,
} from "./draft";

const NOW = 1_750_000_000_000;
const draft = (filled: Partial<AttachDraft>): AttachDraft => ({ ...EMPTY_DRAFT, ...filled });

/**
 * Coordinates are expected at six decimals, so 35.51961234 becomes 35.519612. The accuracy of 12.6
 * appears as 13, and only in a live location.
 */
const here = spotAt(35.51961234, 35.7787, 12.6);
const where = { type: "location", latitude: 35.519612, longitude: 35.7787 };

// An hour adds 60 × 60,000 = 3,600,000 ms to NOW. In the overlong name the leading space has to go
// before the cut at 120, or one letter fewer would remain.
test.each<[string, Partial<AttachDraft>, unknown]>([
  ["nowhere", { place: "البيت" }, "حدد موقعاً صحيحاً أولاً."],
  ["as it is now", { spot: here }, { ...where, label: "موقعي الحالي" }],
  [
    "with a name that is too long for it",
    { spot: here, place: ` ${"ب".repeat(150)}` },
    { ...where, label: "ب".repeat(120) },
  ],
  [
    "live for an hour",
    { spot: here, minutes: 60 },
    { ...where, label: "موقعي المباشر", live: true, until: NOW + 3_600_000, accuracy: 13 },
  ],
  [
    "live from a place on the map",
    { spot: spotAt(35.51961234, 35.7787), minutes: 15, place: " البيت " },
    { ...where, label: "البيت", live: true, until: NOW + 900_000 },
  ],
])("a place: %s", (_, filled, read) => expect(readLocation(draft(filled), NOW)).toEqual(read));

// Arabic and Persian digits become Latin ones, and the invisible direction marks disappear.
// Refused are too few digits, none at all, a slash, and 41 characters.
test.each([
  ["٠٩٤٤ ۱۲۳ 456", "0944 123 456"],
  ["\u2066+963 (11) 22-33\u2069", "+963 (11) 22-33"],
  ["12", undefined],
  ["+(-) -", undefined],
  ["0944/123", undefined],
  ["1".repeat(41), undefined],
])("the phone %s", (written, phone) => {
  const read = readContact(draft({ name: " سعاد ", phone: cleanPhone(written) }));
  expect(read).toEqual(phone ? { type: "contact", name: "سعاد", phone } : "اكتب اسم جهة الاتصال ورقم هاتف صحيحاً.");
});

// Lengths and duplicates are judged after trimming: " هو " has only two letters left, and " البحر
// " equals the option before it. A blank option fails the whole poll instead of being dropped.
test.each<[question: string, options: string[], isFine: boolean]>([
  [" وين؟ ", ["البحر", " الجبل "], true],
  [" هو ", ["البحر", "الجبل"], false],
  ["وين؟", ["البحر", " البحر "], false],
  ["وين؟", ["البحر", "الجبل", "  "], false],
])("the poll %s %j", (question, texts, isFine) => {
  const options = texts.map((text, key) => ({ key, text }));
  const poll = { type: "poll", question: "وين؟", options: ["البحر", "الجبل"] };
  expect(readPoll(draft({ question, options }))).toEqual(isFine ? poll : "اكتب سؤالاً وخيارات مختلفة وغير فارغة.");
});

test("an event has a title, and a time that exists", () => {
  const dinner = draft({ title: " عشا ", startsAt: "2026-02-28T20:30", place: " البيت ", details: " " });
  // Months count from 0 here, so 1 is February. The parts are read as local time, so the test
  // holds in whichever zone it runs.
  const startsAt = new Date(2026, 1, 28, 20, 30).getTime();
  expect(readEvent(dinner)).toEqual({ type: "event", title: "عشا", startsAt, place: "البيت", description: "" });
  // 30 February is in the list because Date arithmetic would roll it over into March; the draft
  // has to be refused, not moved to another day.
  for (const wrong of [{ title: " " }, { startsAt: "" }, { startsAt: "2026-02-30T20:30" }])
    expect(readEvent({ ...dinner, ...wrong })).toBe("حدد عنوان المناسبة وتاريخها.");
});
