/*
 * Checks how badges, staff addresses and additional staff roles are given, limited and taken back.
 * Each group has a small opener that starts a fresh server and wraps its endpoint, mostly down to
 * the status code. A change is made in one person's name and then looked at through another
 * request, often as the person concerned, so the tests show that it takes effect on the very next
 * call. Endings are tested by moving the server's clock.
 */
import { describe, expect, it } from "vitest";
import type { OfficeAnswer } from "../../src/admin/panel/badges/office";
import type { RolesOverview, TeamMember } from "../../src/admin/panel/team/roles";
import type { AdminOverview } from "../../src/state/fresh/overview";
import { DAY_MS } from "./spans";
import { openServer } from "./testServer";

describe("badges", () => {
  function openOffice() {
    const { ask, pass } = openServer();
    const office = (who = "zaid") => ask<OfficeAnswer>(who, "/badges/admin?user=user-layla").value;
    const act = (who: string, body: object) => ask(who, "/badges/admin", { ...body }).status;
    const grant = (who: string, badge: string, more = {}) =>
      act(who, { action: "grant", userId: "user-layla", badge, reason: "لقاء", ...more });
    // Asked as sara, who is no staff, so this is what ordinary people see beside layla's name.
    const shown = () =>
      ask<{ holders: Record<string, string[]> }>("sara", "/badges?users=user-layla").value.holders["user-layla"];
    return { ask, pass, office, act, grant, shown };
  }

  it("are given by those whom their type names, and end in time", () => {
    const { pass, office, grant, shown } = openOffice();
    // Two are refused for who asks; zaid's `helper` gets 409 instead, a conflict rather than a
    // lack of rights.
    expect([grant("ayoubi", "founder"), grant("sara", "star"), grant("zaid", "helper")]).toEqual([403, 403, 409]);
    // The reason is checked too: this one of two letters is too short, while the default one
    // passes below.
    expect(grant("ayoubi", "verified", { reason: "لا" })).toBe(400);
    // The date is the moment at which `openServer` starts its clock, so the badge ends exactly one
    // `DAY_MS` later. If that start changes, this has to change with it.
    expect(grant("ayoubi", "star", { expiresAt: Date.UTC(2027, 0, 4, 9) + DAY_MS })).toBe(200);
    expect(grant("ayoubi", "verified")).toBe(200);
    expect(shown()).toEqual(["verified", "star"]);
    pass(DAY_MS);
    expect(shown()).toEqual(["verified"]);
    // The office still lists a badge that has ended, marked as expired, while `shown` drops it.
    expect(office().held?.map(({ badge, expired }) => [badge, expired])).toEqual([
      ["star", true],
      ["verified", false],
    ]);
  });

  it("change beside every name with their type", () => {
    const { office, act, grant, shown } = openOffice();
    grant("zaid", "star");
    grant("zaid", "gem");
    const order = ["gem", "star", "verified", "founder", "helper"];
    expect(act("ayoubi", { action: "type-order", ids: order })).toBe(403);
    act("mazen", { action: "type-order", ids: order });
    expect(shown()).toEqual(["gem", "star"]);
    act("mazen", { action: "type-remove", id: "gem" });
    expect(shown()).toEqual(["star"]);
    // The log has the latest first, so the removal stands before the reordering. A removal is
    // logged as `type-off`, and a reordering under the first id of the new order, here `gem`.
    expect(office().log?.slice(0, 2)).toMatchObject([
      { action: "type-off", badge: "gem" },
      { action: "type-order", badge: "gem" },
    ]);
  });
});

describe("addresses", () => {
  const openTeam = () => {
    const { ask } = openServer();
    const act = (who: string, action: string, email: string, more = {}) =>
      ask(who, "/admin", { action, email, ...more }).status;
    return { ask, act };
  };

  it("bring their role at once, and take all of it along", () => {
    const { ask, act } = openTeam();
    const opens = (who: string) => ask<AdminOverview>(who, "/admin").status === 200;
    expect(opens("omar")).toBe(false);
    // Spaces and capitals must not matter: omar's account has to match this entry, and the plain
    // spelling below has to remove it.
    act("ayoubi", "allow-email", " OMAR@gmail.com ", { role: "support" });
    expect(opens("omar")).toBe(true);
    act("ayoubi", "remove-email", "omar@gmail.com");
    expect(opens("omar")).toBe(false);
    act("zaid", "remove-email", "rami@gmail.com");
    expect(opens("rami")).toBe(false);
  });

  // Each row fails for its own reason. Ayoubi can give omar `support` in the test above, so the
  // first row turns on the role `admin` and the second on whose address it is. Others touch their
  // own address or that of somebody who stands higher, or hand out a permission that isn't theirs
  // to give.
  it.each([
    ["ayoubi", "allow-email", "omar@gmail.com", { role: "admin" }],
    ["ayoubi", "allow-email", "mazen@gmail.com", { role: "support" }],
    ["layan", "allow-email", "omar@gmail.com", { role: "support" }],
    ["ayoubi", "remove-email", "ayoubi@gmail.com", {}],
    ["mazen", "remove-email", "zaid@gmail.com", {}],
    ["mazen", "recovery-perms", "rami@gmail.com", { recovery: true }],
    ["zaid", "ticket-perms", "mazen@gmail.com", { bannedTickets: true }],
    ["rami", "allow-email", "omar@gmail.com", { role: "support" }],
  ])("stay when %s asks for %s of %s with %j", (who, action, email, more) => {
    expect(openTeam().act(who, action, email, more)).toBe(403);
  });

  it("open the queues of reports and appeals to whom the owner gives them", () => {
    const { ask, act } = openTeam();
    act("zaid", "store-perms", "rami@gmail.com", { perm: "reports", on: true });
    // One permission opens two queues, because `BY_PERMISSION` turns `reports` into both
    // `safety.reports` and `safety.appeals`.
    expect(ask<AdminOverview>("rami", "/admin").value.capabilities?.safetyQueues).toEqual(["reports", "appeals"]);
  });

  it("let a deputy give roles once the owner permits it", () => {
    const { act } = openTeam();
    act("zaid", "store-perms", "layan@gmail.com", { perm: "deputy_roles", on: true });
    // `deputy_roles` brings the right `roles`, with which `grantableRoles` gives a deputy the
    // ranks from `moderator` down. So `support` passes, and `admin`, one place above, doesn't.
    expect(act("layan", "allow-email", "omar@gmail.com", { role: "support" })).toBe(200);
    expect(act("layan", "allow-email", "maher@gmail.com", { role: "admin" })).toBe(403);
  });
});

it("leaves who is given a lower rank nothing of the former one", () => {
  const { ask } = openServer();
  expect(ask("zaid", "/admin", { action: "role", id: "user-ayoubi", role: "support" }).status).toBe(200);
  const { users, capabilities } = ask<AdminOverview>("ayoubi", "/admin").value;
  expect(users).toEqual([]);
  expect(capabilities?.access).toMatchObject({ accounts: { read: false }, tickets: { read: true } });

  const email = "layan@gmail.com";
  ask("zaid", "/admin", { action: "store-perms", email, perm: "deputy_sections", on: true });
  // Has to succeed first; otherwise the 403 below would not show that the new rank took the
  // permission away. `setEntryRole` drops names that begin with `deputy_` for any role but
  // `deputy`.
  expect(ask("layan", "/admin-sections", { modes: { ai: "off" } }).status).toBe(200);
  ask("zaid", "/admin", { action: "role", id: "user-layan", role: "support" });
  expect(ask("layan", "/admin-sections", { modes: { ai: "on" } }).status).toBe(403);
});

describe("several roles", () => {
  function openTeam() {
    const { ask, pass } = openServer();
    const find = (who: string, name: string) =>
      ask<{ member: TeamMember }>(who, `/admin-roles?find=${name}`).value.member;
    // Looks the member up first, because the change must carry the revision it builds on. `more`
    // is spread last, so a test can replace any field, such as the revision. The lookup runs in
    // the giver's name too: somebody who may not look members up would make this throw instead of
    // returning a status.
    const give = (who: string, name: string, roles: string[], more = {}) => {
      const { id: userId, revision } = find(who, name);
      const wish = { action: "set-roles", userId, roles, roleExpiries: {}, revision, standalone: true };
      return ask(who, "/admin-roles", { ...wish, ...more }).status;
    };
    // Has three outcomes: true, false when the panel opens without tickets, and undefined when the
    // panel itself is refused and the answer has no capabilities.
    const tickets = (who: string) => ask<AdminOverview>(who, "/admin").value.capabilities?.access?.tickets?.read;
    return { ask, pass, find, give, tickets };
  }

  it("open the panel to who has no rank, until they end", () => {
    const { pass, find, give, tickets } = openTeam();
    const roleExpiries = { support: Date.UTC(2027, 0, 4, 9) + DAY_MS };
    expect(give("zaid", "omar", ["support"], { roleExpiries })).toBe(200);
    expect(tickets("omar")).toBe(true);
    // The clock now equals the end of the role, and `rightsOf` keeps a role only while its end is
    // later than now.
    pass(DAY_MS);
    expect(tickets("omar")).toBeUndefined();
    expect(find("zaid", "omar").staffIdentity).toBeUndefined();
  });

  it("are given by nobody who hasn't their rights, nor over another's change", () => {
    const { give } = openTeam();
    for (const role of ["safety_supervisor", "admin"]) expect(give("ayoubi", "omar", [role])).toBe(403);
    expect(give("layan", "omar", ["support"])).toBe(403);
    // Not even zaid can give `owner`; `rightsOf` skips that role as well.
    expect(give("zaid", "omar", ["owner"])).toBe(403);
    expect(give("ayoubi", "mazen", [])).toBe(403);
    // A revision that isn't the member's current one is a conflict, so a change made meanwhile
    // isn't overwritten.
    expect(give("zaid", "omar", ["support"], { revision: 9 })).toBe(409);
  });

  it("change for everybody who has them", () => {
    const { ask, tickets } = openTeam();
    const support = ask<RolesOverview>("zaid", "/admin-roles").value.roles.find(({ id }) => id === "support");
    // The spread carries the id and revision of the existing role; what follows it replaces the
    // label and the rights.
    ask("zaid", "/admin-roles", { ...support, action: "save-role", label: "المساندة", permissions: ["accounts"] });
    // False, not undefined: heba still gets into the panel, but her tickets came from this role
    // alone.
    expect(tickets("heba")).toBe(false);
    const profile = ask<{ profile: TeamMember }>("heba", "/profile").value.profile;
    expect(profile.staffIdentity?.roles.map(({ label }) => label)).toContain("المساندة");
    const wish = { action: "save-role", label: "كل شيء", permissions: ["recovery"] };
    // Without an id this asks for a new role, with a right that ayoubi lacks. The status isn't
    // looked at; zaid's list shows that nothing was made.
    ask("ayoubi", "/admin-roles", wish);
    const made = ask<RolesOverview>("zaid", "/admin-roles").value.roles.find(({ label }) => label === "كل شيء");
    expect(made).toBeUndefined();
  });
});
