/*
 * Checks the pure rules for what the server sends: which badges and staff identities are accepted,
 * how their fields are cleaned, and which badges are picked for showing. Each table changes a
 * valid sample in one or a few fields, so a failing row points at the rule it breaks.
 */
import { describe, expect, it } from "vitest";
import { parseBadgeType, pickBadges } from "./badgeTypes";
import { OWNER_STAFF_CODE, parseStaffIdentity } from "./staff";

/**
 * The smallest badge that parses: it has no style, meaning or position, so the first row below
 * sees the defaults.
 */
const seal = { id: "seal", kind: "verification", icon: "seal", color: "blue", name: { ar: "موثّق" } };
const star = { ...seal, id: "star", kind: "rank", icon: "star" };

describe("a badge", () => {
  it.each<[object, object]>([
    [{}, { style: "flat", position: 0, active: true, canGrant: false, meaning: { ar: "", en: "", tr: "" } }],
    [{ name: { ar: "أ", en: "B" } }, { name: { ar: "أ", en: "B", tr: "B" } }],
    [{ meaning: { ar: "م".repeat(300), tr: "C" } }, { meaning: { ar: "م".repeat(200), en: "م".repeat(200), tr: "C" } }],
    [
      { style: "premium", position: "3", canGrant: 1, active: 0 },
      { style: "premium", canGrant: false, active: true },
    ],
  ])("with %o reads %o", (given, read) => {
    // Flags are compared strictly: `canGrant: 1` isn't `true` and gives false, while `active: 0`
    // isn't `false` and leaves the badge active. Texts are cut before they stand in for others, so
    // a missing English meaning gets the 200 letters left of the Arabic 300.
    expect(parseBadgeType({ ...seal, ...given })).toMatchObject(read);
  });

  // The seal belongs to verification and to nothing else, so changing just the kind or just the
  // icon is refused. "toString" would pass if colours were looked up as object keys instead of in
  // the list of ids.
  it.each([
    { id: "a b" },
    { id: "a".repeat(41) },
    { kind: "rank" },
    { icon: "star" },
    { color: "Blue" },
    { color: "toString" },
    { name: { en: "Verified" } },
    { name: "Verified" },
  ])("with %o is none", (given) => {
    expect(parseBadgeType({ ...seal, ...given })).toBeUndefined();
  });

  it("is shown after those of verification, and not at all when it is switched off", () => {
    const given = [star, { ...star, id: "off", active: false }, { ...star, id: "gem" }, seal];
    const types = new Map(given.flatMap((one) => parseBadgeType(one) ?? []).map((type) => [type.id, type]));
    // Spreading `limit` lets a call without one fall back to the default of 2.
    const shown = (...limit: number[]) =>
      pickBadges(["gone", "star", "off", "gem", "seal"], types, ...limit).map(({ id }) => id);
    expect([shown(), shown(6)]).toEqual([
      ["seal", "star"],
      ["seal", "star", "gem"],
    ]);
  });
});

describe("a staff identity", () => {
  const owner = [{ id: "owner" }];
  const support = [{ id: "support" }];
  // The owner's code and the owner role must come together. Another role is refused even with a
  // longer code that merely begins like the owner's. Roles that can't be read are dropped, and an
  // identity left with none doesn't count.
  it.each([
    [OWNER_STAFF_CODE, owner, true],
    ["SA-2041", owner, false],
    ["SA-2041", support, true],
    [OWNER_STAFF_CODE, support, false],
    [`${OWNER_STAFF_CODE}1`, support, false],
    ["SA-20", support, false],
    ["sa-2041", support, false],
    [`SA-${"1".repeat(13)}`, support, false],
    [undefined, support, false],
    ["SA-2041", [], false],
    ["SA-2041", [{ id: "x".repeat(41) }, {}, null], false],
    ["SA-2041", "support", false],
  ])("with the code %s and the roles %j counts: %s", (staffCode, roles, counts) => {
    expect(parseStaffIdentity({ staffCode, roles }) !== undefined).toBe(counts);
  });

  it("keeps only what may be drawn", () => {
    const roles = [
      { id: "support", icon: "star", color: "#12aBff", label: "ل".repeat(50) },
      { id: "guide", icon: "deputy", color: "red" },
      { id: "guest", icon: "x", color: "#123" },
    ];
    const identity = { displayName: "ن".repeat(90), staffCode: "SA-2041", roles, verified: "yes" };
    // An unknown icon gives way to the role's id if that is a staff role: "star" becomes
    // "support", while for "guest" nothing remains. `toEqual` passes over undefined fields, so the
    // dropped ones needn't be listed.
    expect(parseStaffIdentity(identity)).toEqual({
      displayName: "ن".repeat(80),
      staffCode: "SA-2041",
      roles: [
        { id: "support", icon: "support", color: "#12aBff", label: "ل".repeat(40) },
        { id: "guide", icon: "deputy" },
        { id: "guest" },
      ],
      verified: false,
    });
  });
});
