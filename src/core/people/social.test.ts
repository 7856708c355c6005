/*
 * Checks who counts as a friend, a request or an added person, and what that allows: writing,
 * calling, and being listed or found. One small graph serves the whole file, with people who stand
 * in two lists at once. A second graph without `added` shows the stricter rule, under which nobody
 * can be messaged before they accept.
 */
import { describe, expect, it } from "vitest";
import type { Person, SocialGraph } from "../records";
import { friendEntries } from "./entries";
import { canCall, canMessage, messageablePeople, relationOf } from "./social";

const person = (id: string, name = id, more: Partial<Person> = {}): Person => ({ id, name, ...more });

const social: SocialGraph = {
  friends: [
    person("yusuf", "يوسف", { username: "joe" }),
    person("ahmad", "أَحْمَد العلي", { username: "ahmad_90" }),
    person("badr", "بدر"),
  ],
  requests: [person("rana"), person("sami")],
  added: [person("sami"), person("badr", "بدر"), person("nour", "نـــور")],
  pending: ["late"],
};
/**
 * "late" is still "added" here through `pending`, yet cannot be messaged, since the list itself is
 * gone.
 */
const { added: _, ...strict } = social;

it.each([
  ["yusuf", "friend", true, true],
  ["rana", "request", false, false],
  ["sami", "request", false, false],
  ["nour", "added", true, false],
  ["late", "added", true, false],
  ["nobody", "none", false, false],
  ["", "none", false, false],
  [undefined, "none", false, false],
])("%s: %s", (id, relation, writes, writesWhenStrict) => {
  expect(relationOf(social, id)).toBe(relation);
  expect(canMessage(social, id)).toBe(writes);
  expect(canMessage(strict, id)).toBe(writesWhenStrict);
});

it.each([
  ["yusuf", undefined, true],
  ["yusuf", "nobody", false],
  ["nour", "friends", false],
  ["nour", "everyone", true],
] as const)("rings %s with the policy %s: %s", (id, callPolicy, rings) => {
  expect(canCall(social, { id, callPolicy })).toBe(rings);
});

describe("the friends list", () => {
  // Friends come by name, then added people. Each word of a search must fit the same person, in
  // name or username, so "احمد joe" finds nobody.
  it.each([
    ["", ["ahmad", "badr", "yusuf", "sami", "nour"]],
    ["احمد", ["ahmad"]],
    ["90 العلي", ["ahmad"]],
    ["@JOE", ["yusuf"]],
    ["نور", ["nour"]],
    ["احمد joe", []],
  ])("searched for '%s'", (query, found) => {
    expect(friendEntries(social, query).map((entry) => entry.person.id)).toEqual(found);
  });
});

it("opens chats with people who wrote first only where added people may be messaged", () => {
  // "sami" and "badr" stand in two lists each but appear once, at their first place.
  expect(messageablePeople(social).map(({ id }) => id)).toEqual(["yusuf", "ahmad", "badr", "sami", "nour", "rana"]);
  expect(messageablePeople(strict)).toEqual(social.friends);
});
