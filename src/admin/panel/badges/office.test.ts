/*
 * Checks the pure functions behind the badge office: reading the answer, building request bodies,
 * searching accounts, reordering and the words for a term. No screen or server is involved, and
 * the time is passed in as a number, so expiry dates come out exact. The types used throughout
 * come from readOffice, as they do in the panel.
 */
import { describe, expect, it } from "vitest";
import { parseBadgeType } from "../../../people/badges/badgeTypes";
import type { AdminUserRow } from "../../../state/fresh/overview";
import {
  findHolders,
  grantBody,
  isGrantable,
  movedIds,
  NO_GRANT,
  newTypeForm,
  readOffice,
  typeBody,
  typeFormOf,
  withKind,
} from "./office";
import { badgeTermText } from "./tables";

const seal = { id: "seal", kind: "verification", icon: "seal", color: "blue", name: { ar: "موثّق" } };
/**
 * The second one pairs verification with a star and is dropped in parsing; the other two keep the
 * seal.
 */
const types = readOffice({ types: [seal, { ...seal, id: "x", icon: "star" }, { ...seal, id: "b" }] }).types;
const [first] = types;
// Narrows first for TypeScript, and stops the file early if the seal no longer parses.
if (!first) throw new Error("The seal is a badge.");

it("offers no type that can't be drawn", () => {
  expect(types.map(({ id }) => id)).toEqual(["seal", "b"]);
});

// With now at 1,000, 7 days end at 604,801,000; 0 days leave expiresAt out.
it.each([
  ["0", {}],
  ["7", { expiresAt: 1_000 + 7 * 86_400_000 }],
  ["365", { expiresAt: 1_000 + 365 * 86_400_000 }],
] as const)("gives a badge for the term %s with %j", (term, end) => {
  const form = { badge: "seal", term, reason: "لقاء" };
  expect(grantBody(form, "u1", 1_000)).toEqual({
    action: "grant",
    userId: "u1",
    badge: "seal",
    reason: "لقاء",
    ...end,
  });
});

it("verifies nobody without a word on how", () => {
  const star = { ...first, kind: "rank" } as const;
  // The first word has 2 letters once trimmed, one short of what a verification needs; a rank
  // passes with either.
  const isFine = (reason: string) => [first, star].map((type) => isGrantable({ ...NO_GRANT, reason }, type));
  expect([isFine(" لا "), isFine("لقاء")]).toEqual([
    [false, true],
    [true, true],
  ]);
});

it.each([
  ["سا", ["u1", "u2"]],
  [" SARA ", ["u1"]],
  ["u2", ["u2"]],
  ["س", []],
])("finds by %j the accounts %j", (search, ids) => {
  // The second account has no username, so the search must do without one.
  const users = [
    { id: "u1", name: "سارة", username: "sara" },
    { id: "u2", name: "سامر" },
  ] as AdminUserRow[];
  expect(findHolders(users, search).map(({ id }) => id)).toEqual(ids);
});

it("finds no more than eight", () => {
  // All 5,000 match by id, so the first 8 in their given order are expected.
  const users = Array.from({ length: 5_000 }, (_, index) => ({ id: `user-${index}`, name: "" })) as AdminUserRow[];
  expect(findHolders(users, "user")).toEqual(users.slice(0, 8));
});

// The last two would step off the list, to index -1 and index 3, where there is no neighbour to
// swap with.
it.each([
  ["a", 1, "bac"],
  ["c", -1, "acb"],
  ["a", -1, undefined],
  ["c", 1, undefined],
] as const)("moves %s by %i to %s", (id, step, order) => {
  const ids = movedIds([{ id: "a" }, { id: "b" }, { id: "c" }], id, step);
  expect(ids?.join("")).toBe(order);
});

describe("the form of a type", () => {
  it("has the seal for verification alone", () => {
    const verification = withKind(newTypeForm(), "verification");
    expect(verification.icon).toBe("seal");
    expect(withKind(verification, "rank").icon).toBe("star");
    expect(withKind({ ...newTypeForm(), icon: "gem" }, "rank").icon).toBe("gem");
  });

  it("sends back the type that it was made of", () => {
    const body = typeBody(typeFormOf(first));
    // canGrant isn't part of the form or the body, so it is added by hand before parsing.
    expect(parseBadgeType({ ...body, canGrant: false })).toEqual({ ...first, minRole: "admin" });
    expect(typeBody(newTypeForm())).not.toHaveProperty("id");
  });
});

// Months count from 0, so 8 is September; noon keeps the date the same in time zones less than 12
// hours from UTC.
it.each([
  ["permanent", "دائمة"],
  [`until:${Date.UTC(2027, 8, 1, 12)}`, "حتى 1 سبتمبر 2027"],
  ["unknown", "unknown"],
  ["", "—"],
])("calls the term %s %s", (term, text) => {
  expect(badgeTermText(term)).toBe(text);
});
