/*
 * Checks the plain rules about a group: what a user may do, on whom they may act, how members are
 * searched and how counts are worded. The cases share three members and two states of one group,
 * before and after its details have come.
 */
import { expect, test } from "vitest";
import type { GroupMember, GroupRole } from "../../../core/records";
import { type GroupRecord, mayActOn, memberCountText, membersAddedText, rightsOf, searchMembers } from "./rules";

/**
 * Has no owner and no permissions, so ownership can be judged by the listed role alone.
 */
const listed: GroupRecord = { id: "g", name: "الحارة", memberCount: 3 };
const known: GroupRecord = { ...listed, owner: "sara" };
/**
 * "zain" is missing on purpose for the cases below: a user who isn't among the loaded members
 * falls back on the listed role.
 */
const members: GroupMember[] = [
  { id: "sara", name: "سارة", username: "sara_ali", groupRole: "owner" },
  { id: "omar", name: "عمر", username: "omar", groupRole: "admin" },
  { id: "ali", name: "Ali", username: "ali", groupRole: "member" },
];

// `role` is what the chat list says and may be out of date. Omar is listed as owner, but the group
// names sara and his own entry says admin, so he keeps an admin's rights.
test.each<[case_: string, user: string, group: GroupRecord, role: GroupRole | undefined, may: string]>([
  ["the owner", "sara", known, "owner", "isOwner isAdmin mayEdit mayAdd"],
  ["an admin", "omar", known, "admin", "isAdmin mayEdit mayAdd"],
  ["a member", "ali", known, "member", ""],
  ["a member where all may edit", "ali", { ...known, perm_edit: "all" }, "member", "mayEdit"],
  ["a member where all may add", "ali", { ...known, perm_add: "all" }, "member", "mayAdd"],
  ["who is listed as the owner, before the details", "zain", listed, "owner", "isOwner isAdmin mayEdit mayAdd"],
  ["who was the owner until now", "omar", known, "owner", "isAdmin mayEdit mayAdd"],
  ["who was an admin until now", "ali", known, "admin", ""],
  ["an admin of a later page", "zain", known, "admin", "isAdmin mayEdit mayAdd"],
])("the rights of %s", (_, user, group, role, may) => {
  const rights = rightsOf({ group, members }, user, role);
  // The names come in the order in which `rightsOf` builds its object, so the expected strings
  // must follow it.
  const held = Object.entries(rights).flatMap(([name, isHeld]) => (isHeld ? [name] : []));
  expect(held.join(" ")).toBe(may);
});

// Nobody acts on themselves or on the owner, and an admin doesn't act on another admin.
test.each([
  ["sara", ["omar", "ali"]],
  ["omar", ["ali"]],
  ["ali", []],
])("%s may act on %o", (user, others) => {
  const rights = rightsOf({ group: known, members }, user, undefined);
  expect(members.filter((member) => mayActOn(rights, user, member)).map(({ id }) => id)).toEqual(others);
});

test("members are found by name and by handle, in any case", () => {
  const found = (text: string) => searchMembers(members, text).map(({ id }) => id);
  // Spaces around the text and its case don't count. Sara is found through her handle, sara_ali.
  expect(found(" ALI ")).toEqual(["sara", "ali"]);
  expect(found("عمر")).toEqual(["omar"]);
  expect(found("")).toHaveLength(3);
});

// Arabic has words of its own for 1 and 2, one plural from 3 to 10, and another form from 11 on,
// which 0 takes too. Hence the counts on both sides of 10.
test.each([
  [0, "0 عضواً", "0 members", "0 üye"],
  [1, "عضو واحد", "1 member", "1 üye"],
  [2, "عضوان", "2 members", "2 üye"],
  [10, "10 أعضاء", "10 members", "10 üye"],
  [11, "11 عضواً", "11 members", "11 üye"],
])("%i members are counted as one says it", (count, arabic, english, turkish) => {
  expect(["ar", "en", "tr"].map((language) => memberCountText(count, language))).toEqual([arabic, english, turkish]);
  expect(membersAddedText(count, "ar")).toBe(`تمت إضافة ${arabic} إلى المجموعة.`);
  expect(membersAddedText(count, "en")).toBe(`${english} added to the group.`);
});
