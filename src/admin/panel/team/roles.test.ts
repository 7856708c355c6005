/*
 * Checks the pure functions behind the role forms and the address permissions, without drawing or
 * sending anything. The cases go the way the panel goes: a member becomes a form, the form is
 * changed, and the body made from it is compared. The present time is passed in, so no result
 * depends on the clock.
 */
import { describe, expect, it } from "vitest";
import { toLocalDateTime } from "../../kit/texts";
import { holdsPermission, isAddress } from "./access";
import {
  findMembers,
  newRoleDraft,
  roleBody,
  roleEndsOf,
  rolesBody,
  rolesFormOf,
  type StaffRoleDef,
  savedDraft,
  type TeamMember,
  withRole,
} from "./roles";

/**
 * On a whole minute, so that a time written to the minute reads back as the same millisecond.
 */
const NOW = Date.UTC(2027, 0, 4, 9);
const MINUTE_MS = 60_000;

/**
 * The roles are taken from the keys of `roleExpiries`, so the two agree unless `part`, which is
 * spread last, says otherwise.
 */
const member = (roleExpiries: TeamMember["roleExpiries"], part: Partial<TeamMember> = {}): TeamMember => ({
  id: "u1",
  name: "هبة",
  username: "heba",
  roles: Object.keys(roleExpiries),
  roleExpiries,
  revision: 3,
  protected: false,
  teamRank: true,
  ...part,
});

describe("the end of a role", () => {
  // Written in local time and read back in local time, so the zone of the machine cancels out.
  const text = (ms: number) => toLocalDateTime(NOW + ms);
  it.each([
    ["in an hour", text(60 * MINUTE_MS), NOW + 60 * MINUTE_MS],
    ["never", "", null],
    ["now", text(0), undefined],
    ["a minute ago", text(-MINUTE_MS), undefined],
    ["at no time", "2027-13-99T00:00", undefined],
  ])("may be set to %s", (_, end, expected) => {
    // The role had no end before, so each date counts as newly set and must lie after NOW. NOW
    // itself is refused, and the impossible date becomes NaN, which isn't greater than anything.
    const form = { ...rolesFormOf(member({ support: null })), ends: { support: end } };
    const ends = roleEndsOf(form, NOW);
    expect(ends).toEqual(expected === undefined ? undefined : { support: expected });
  });

  it("goes back as it came when nobody touched it, also when it has just passed", () => {
    // The odd milliseconds would be lost if the field's text were read back, and `admin` has
    // already ended, which a new time may not.
    const untouched = { admin: NOW - 1_234, support: NOW + 5_678, tester: null };
    expect(roleEndsOf(rolesFormOf(member(untouched)), NOW)).toEqual(untouched);
  });
});

it("sends what is ticked in the order in which it was, and all of nothing", () => {
  const form = rolesFormOf(member({ support: null, admin: NOW }, { teamRank: false }));
  const body = (next: typeof form) => rolesBody(next, roleEndsOf(next, NOW - 1) ?? {});
  // Unticking and ticking again moves `support` behind `admin`, and its end is still there because
  // `withRole` leaves `ends` alone.
  expect(body(withRole(withRole(form, "support", false), "support", true))).toEqual({
    action: "set-roles",
    userId: "u1",
    roles: ["admin", "support"],
    roleExpiries: { admin: NOW, support: null },
    revision: 3,
    standalone: true,
  });
  const none = withRole(withRole(form, "support", false), "admin", false);
  expect(body(none)).toMatchObject({ roles: [], roleExpiries: {} });
  // This member has a rank, so the key must be missing altogether, not merely false.
  expect(rolesBody(rolesFormOf(member({})), {})).not.toHaveProperty("standalone");
});

it("changes a new role once it is saved, and makes no second one", () => {
  // Has the same label as the draft, so the label alone would find the wrong role; it is passed
  // over because its id was known before the save.
  const known = { id: "a", label: "دعم المساء", permissions: [], revision: 1 } as unknown as StaffRoleDef;
  const draft = { ...newRoleDraft(), label: " دعم المساء " };
  expect(roleBody(draft)).not.toHaveProperty("id");
  const saved = savedDraft(draft, [known], [known, { ...known, id: "b", revision: 7 }]);
  expect(saved && roleBody(saved)).toMatchObject({ id: "b", revision: 7, label: "دعم المساء" });
});

it("finds members by name, user name and staff number", () => {
  const heba = member({}, { staffIdentity: { staffCode: "SA-2041", roles: [] } });
  const found = (search: string) => findMembers([heba], search).length;
  // An empty search finds everybody; case and outer spaces don't matter, and part of a name or
  // staff number is enough.
  expect(["هب", "HEBA", " sa-20 ", "", "rami"].map(found)).toEqual([1, 1, 1, 1, 0]);
});

it("knows what an address may do, in whatever case it is written", () => {
  const perms = [{ email: "Rami@Gmail.com", perms: "store_apps,finance" }];
  const holds = (permission: string) =>
    holdsPermission(perms, { email: "rami@gmail.com", role: "support" }, permission);
  // Whole ids are compared after the split, so `store` isn't found inside `store_apps`.
  expect(["finance", "store_apps", "store", ""].map(holds)).toEqual([true, true, false, false]);
  expect(["a@b.c", "a@b", "a b@c.d", "@b.c", "a@b@c.d"].filter(isAddress)).toEqual(["a@b.c"]);
});
