/*
 * Checks two text functions without a page: the shaping of digits and the filling of templates.
 * The template cases share one compiled set of rules and a lookup that knows two words, so what
 * comes back as `undefined` has neither a usable rule nor a known part.
 */
import { describe, expect, it } from "vitest";
import { shapeDigits } from "./digits";
import { applyTemplates, compileTemplates, withTemplates } from "./templates";

it.each([
  ["@sami7 أرسل 3 صور", false, "@sami7 أرسل ٣ صور"],
  ["@sami٧ أرسل 3", false, "@sami7 أرسل ٣"],
  ["اكتب إلى a.b1@mail2.co قبل 5", false, "اكتب إلى a.b1@mail2.co قبل ٥"],
  ["12 https://zorva.example/?id=34 56", false, "١٢ https://zorva.example/?id=34 ٥٦"],
  ["sami7 منذ 2 د", true, "sami7 منذ ٢ د"],
  ["١٢ من 34", false, "١٢ من ٣٤"],
  ["صيغة MP4 في Media٣، 2 منها", false, "صيغة MP4 في Media3، ٢ منها"],
  ["نص UTF-8 وبصمة SHA-٢٥٦ و5 تسجيلات (PCM 16-bit)", false, "نص UTF-8 وبصمة SHA-256 و٥ تسجيلات (PCM 16-bit)"],
  ["الإصدار 2.0.0 بدقة 720p في 3 أيام", false, "الإصدار 2.0.0 بدقة 720p في ٣ أيام"],
])("shapes the digits of %j for Arabic", (text, afterAt, shaped) => {
  expect(shapeDigits(text, true, afterAt)).toBe(shaped);
  // A second pass over the result must change nothing.
  expect(shapeDigits(shaped, true, afterAt)).toBe(shaped);
});

it("writes every digit Western when asked to", () => {
  expect(shapeDigits("١٢ من 34 @a٥", false)).toBe("12 من 34 @a5");
});

describe("templates", () => {
  const words = new Map([
    ["سامي", "Sami"],
    ["صورة", "Photo"],
  ]);
  const lookup = (text: string) => words.get(text);
  // Three of these compile to no rule: four values are over the limit of three, `one` has lost its
  // value, and `{} و` has a single letter of its own.
  const rules = compileTemplates([
    ["{} رسائل", "{} messages"],
    ["{} رسائل جديدة", "{} new messages"],
    ["من {} إلى {}", "from {} to {}"],
    ["{}{}{}{} كثير", "{}{}{}{} many"],
    ["{} واحد", "one"],
    ["{} و", "{} &"],
    ["السعر (+{})?", "Price (+{})?"],
  ]);

  // `$&` has to come through literally, which a plain replacement string would not allow. `الآن.`
  // ends as a sentence, so the open rule passes it over.
  it.each([
    ["3 رسائل", "3 messages"],
    ["3 رسائل جديدة", "3 new messages"],
    ["من سامي إلى بيت\nآخر", "from Sami to بيت\nآخر"],
    ["من سامي، صورة إلى بيت", "from Sami, Photo to بيت"],
    ["السعر (+$&)?", "Price (+$&)?"],
    ["صورة · 3 م.ب", "Photo · 3 م.ب"],
    ["1234 كثير", undefined],
    ["من سامي إلى الآن.", undefined],
    ["3 واحد", undefined],
    ["3 و", undefined],
    ["رسائل", undefined],
    ["a · b", undefined],
  ])("%j reads %j", (text, translation) => {
    expect(applyTemplates(rules, text, lookup)).toBe(translation);
  });

  it("translates a value that is itself a template", () => {
    // The lookup given here knows templates itself, so the value `3 رسائل` becomes `3 messages`
    // before it is put in.
    const text = "من 3 رسائل إلى سامي";
    expect(applyTemplates(rules, text, withTemplates(rules, lookup))).toBe("from 3 messages to Sami");
  });
});
