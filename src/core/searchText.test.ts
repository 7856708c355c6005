import { expect, it } from "vitest";
import { searchText } from "./searchText";

it.each([
  ["أحمد الآغا", "احمد الاغا"],
  ["مؤمن رائد", "مومن رايد"],
  ["ليلى", "ليلي"],
  ["هبة", "هبه"],
  ["محمّدٌ", "محمد"],
  ["ســارة", "سارة"],
  ["کریم علی‌پور", "كريم عليپور"],
  ["فوج ١٢", "فوج ۱۲"],
  ["فوج ١٢", "فوج 12"],
  [" عبد  الله ", "عبد الله"],
  ["@Sara", "sara"],
  ["José Müller", "jose muller"],
  ["Işıl İpek", "isil ipek"],
  ["Weiß", "weiss"],
  ["\u200fنور\u200e", "نور"],
])("%j is found by %j", (written, typed) => {
  expect(searchText(written)).toBe(searchText(typed));
});

it.each([
  ["سمر", "ثمر"],
  ["حسن", "حسين"],
  ["1", "2"],
])("%j isn't found by %j", (written, typed) => {
  expect(searchText(written)).not.toContain(searchText(typed));
});
