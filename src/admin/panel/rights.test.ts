/*
 * Checks how a role and the capabilities sent along combine into panel rights. The table compares
 * the names of the flags that are exactly true, so one row shows both what is held and what is
 * not. The two tests after it cover what the table can't see: the list of queues and the answers
 * of canGrant.
 */
import { expect, it } from "vitest";
import type { AccountRole } from "../../core/records";
import type { AdminCapabilities } from "../../state/fresh/overview";
import { panelRights } from "./rights";

/**
 * The explicit false matters: panelRights takes a missing legacy as true, which would add legacy,
 * operationsRead and ticketsRead to the rows that use this.
 */
const none = { access: { legacy: false } };

it.each<[says: string, role: AccountRole | undefined, capabilities: AdminCapabilities | undefined, holds: string]>([
  ["before rights were given one by one", "support", undefined, "legacy operationsRead ticketsRead"],
  ["nothing but the home tab", "support", none, ""],
  ["tickets alone", "support", { access: { legacy: false, tickets: { read: true } } }, "ticketsRead"],
  ["a manager without any right of their own", "admin", none, "manager accountsRead operationsRead operationsManage"],
  ["the owner", "owner", none, "manager owner accountsRead canRename operationsRead operationsManage"],
  [
    "a member with staff roles",
    "member",
    { recovery: true, access: { legacy: false, accounts: { read: true }, operations: { read: true, manage: true } } },
    "accountsRead operationsRead operationsManage recovery",
  ],
  ["an unknown role", "guard" as AccountRole, none, ""],
])("%s", (_, role, capabilities, holds) => {
  const rights = panelRights(role, capabilities);
  // Arrays and functions among the rights are not true and drop out. Sorting both sides makes the
  // order of the fields irrelevant, and filter(Boolean) turns the [""] from splitting an empty
  // text into [].
  const held = Object.entries(rights).flatMap(([name, value]) => (value === true ? name : []));
  expect(held.sort()).toEqual(holds.split(" ").filter(Boolean).sort());
});

it("offers only queues that are texts", () => {
  expect(panelRights("member", { safetyQueues: [1, "security"] }).safetyQueues).toEqual(["security"]);
  expect(panelRights("member", { safetyQueues: "security" }).safetyQueues).toEqual([]);
});

it("changes the roles that one may give, and members where one may restrict accounts", () => {
  // Nobody is granted a role here, so "member" comes from the restrict right alone.
  const restrict = panelRights("admin", { access: { accounts: { restrict: true } } });
  expect(["member", "support", undefined].map((role) => restrict.canGrant(role as AccountRole))).toEqual([
    true,
    false,
    false,
  ]);
  const grant = panelRights("admin", { grantRoles: ["support"] });
  expect(["member", "support"].map((role) => grant.canGrant(role as AccountRole))).toEqual([false, true]);
});
