/*
 * Holds `searchText` to one promise: what somebody wrote and what another person types for it
 * become the same text. Further cases check half-typed queries, names that must stay apart, and
 * that `searchOf` reads each thing only when it must.
 */
import { expect, it, vi } from "vitest";
import { searchOf, searchText } from "./searchText";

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
  ["علاء الدين", "علا الدين"],
  ["عبدالرحمن سالم", "عبد الرحمن سالم"],
  ["ڕێبوار گۆران", "ريبوار كوران"],
  ["\ufee3\ufea4\ufee4\ufeaa", "محمد"],
  ["لَا رَيْبَ ۛ فِيهِ", "لا ريب فيه"],
])("%j is found by %j", (written, typed) => {
  expect(searchText(written)).toBe(searchText(typed));
});

it.each(["أنا وعبد الله", "«عبد الله»", "عبدالله"])("%j is found while 'عبد الله' is being typed", (text) => {
  // "عبد " loses its space to the trim and "عبد ا" becomes "عبدا", so no step of typing drops the
  // name.
  const isFound = (typed: string) => searchText(text).includes(searchText(typed));
  expect(["عبد", "عبد ", "عبد ا", "عبد الله"].map(isFound)).not.toContain(false);
});

it.each([
  ["سمر", "ثمر"],
  ["حسن", "حسين"],
  ["1", "2"],
])("%j isn't found by %j", (written, typed) => {
  expect(searchText(written)).not.toContain(searchText(typed));
});

it("reads each thing of a list once, and none while nothing is sought", () => {
  const read = vi.fn(({ name }: { name: string }) => name);
  const people = [{ name: "أحمد" }, { name: "سارة" }];
  const found = (query: string) => people.filter(search(query)).map(({ name }) => name);
  // `found` names `search` before this line, which works because it is first called below.
  const search = searchOf(read);
  expect(found(" \u064b ")).toEqual(["أحمد", "سارة"]);
  expect(read).not.toHaveBeenCalled();
  expect([found("ا"), found("اح"), found("ساره")]).toEqual([["أحمد", "سارة"], ["أحمد"], ["سارة"]]);
  // Three real queries over two people make two reads, as all queries of one `searchOf` share its
  // texts.
  expect(read).toHaveBeenCalledTimes(2);
});
