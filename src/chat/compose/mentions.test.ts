/*
 * Checks the steps of mentioning a member: finding the unfinished handle before the caret,
 * offering members for it, putting the chosen one into the text, and splitting a text into
 * mentions and the rest.
 */
import { expect, test } from "vitest";
import { activeMentionQuery, insertMention, mentionSuggestions } from "./mentions";
import { splitMentions } from "./splitMentions";

// start is the position of the @, and the query is lowercased and ends at the caret. A caret past
// the end counts as the end, a negative one finds nothing. Twenty letters are still a handle, 21
// are not.
test.each<[string, number, { start: number; query: string } | undefined]>([
  ["@", 1, { start: 0, query: "" }],
  ["بيمر عليك @Al", 99, { start: 10, query: "al" }],
  ["قول@ali", 7, { start: 3, query: "ali" }],
  ["@ali وبعدين", 2, { start: 0, query: "a" }],
  ["@ali وبعدين", 6, undefined],
  ["قول @أح", 7, { start: 4, query: "أح" }],
  ["me@home", 7, undefined],
  ["@@ali", 5, undefined],
  [`@${"a".repeat(20)}`, 21, { start: 0, query: "a".repeat(20) }],
  [`@${"a".repeat(21)}`, 22, undefined],
  ["@ali", -3, undefined],
])("%j with the caret at %i", (text, caret, mention) => expect(activeMentionQuery(text, caret)).toEqual(mention));

test("members are offered by the start of the handle or any part of the name, oneself never", () => {
  const member = (username: string, name = "") => ({ id: username, name, username });
  const members = [member("me"), member("Ali_k", "عليا"), member("omar", "Khalid"), member("sara"), member("")];
  const offered = (query: string, limit?: number) =>
    mentionSuggestions(members, query, "me", limit).map(({ username }) => username);
  // "al" fits the start of Ali_k whatever the case, and the middle of the name Khalid.
  expect(offered("al")).toEqual(["Ali_k", "omar"]);
  // An empty query offers everybody except oneself and the member without a handle.
  expect(offered("")).toEqual(["Ali_k", "omar", "sara"]);
  expect(offered("", 1)).toEqual(["Ali_k"]);
  expect(offered("x")).toEqual([]);
  expect(offered("عليه")).toEqual([]);
  expect(offered("علي")).toEqual(["Ali_k"]);
});

test("the chosen name takes the place of what was typed before the caret, and of nothing else", () => {
  // The @ stands at 7; six characters of mention and one space put the caret at 14.
  expect(insertMention("قول لـ @al، بعدين", 10, "ali_k")).toEqual({ text: "قول لـ @ali_k ، بعدين", caret: 14 });
  // Without an @ before the caret, text and caret stay as they were.
  expect(insertMention("بلا", 2, "ali")).toEqual({ text: "بلا", caret: 2 });
});

test("a text falls into its mentions and what stands between them", () => {
  const marked = (text: string) =>
    splitMentions(text)
      .map((part) => (part.mention ? `[${part.text}]` : part.text))
      .join("|");
  expect(marked("@Sara و@ali، مع me@home.com")).toBe("[@Sara]| و|[@ali]|، مع me@home.com");
  // Two letters are too few and 21 too many, and a doubled @ starts no mention. Such pieces stay
  // within the plain text around them.
  expect(marked(`@ab @abc @${"a".repeat(21)} @@abc`)).toBe(`@ab |[@abc]| @${"a".repeat(21)} @@abc`);
  expect(splitMentions("")).toEqual([]);
});
