/*
 * Checks against the seeded town what the staff panel answers to whom, and when a release may be
 * withdrawn in favour of an older one. Every case opens a server of its own, so no change carries
 * over. What a person holds is read from the capabilities and the filled lists of the `/admin`
 * answer, not from the rights behind them.
 */
import { expect, it } from "vitest";
import type { AdminOverview } from "../../src/state/fresh/overview";
import { openServer } from "./testServer";

const LISTS = ["users", "settings", "adminEmails", "audit", "releases"] as const;

it.each([
  ["zaid", "accounts operations tickets recovery names devAgent safety", "settings adminEmails users"],
  ["mazen", "accounts operations tickets", "settings adminEmails users"],
  ["ayoubi", "accounts operations tickets", "settings adminEmails users"],
  ["layan", "accounts operations tickets", "settings adminEmails users"],
  ["shihabi", "operations tickets", ""],
  ["dana", "tickets", ""],
  ["rami", "tickets", ""],
  ["heba", "tickets safety", ""],
])("%s sees of the panel only what their rights open: %s", (who, holds, lists) => {
  const { value } = openServer().ask<AdminOverview>(who, "/admin");
  const { access, ...more } = value.capabilities ?? {};
  const seen = {
    accounts: access?.accounts?.read,
    operations: access?.operations?.read,
    tickets: access?.tickets?.read,
    names: access?.names?.edit,
    recovery: more.recovery,
    devAgent: more.devAgent,
    safety: (more.safetyQueues as string[]).length > 0,
  };
  const held = Object.entries(seen).flatMap(([name, isHeld]) => (isHeld ? name : []));
  expect(held.sort()).toEqual(holds.split(" ").sort());
  // A list that is missing counts the same as an empty one. `releases` is left out, so no row says
  // anything about it.
  const full = LISTS.filter((name) => name !== "releases" && (value[name]?.length ?? 0) > 0);
  // `"".split(" ")` gives `[""]`, so without the filter shihabi's row would expect one list with
  // an empty name.
  expect(full.sort()).toEqual(lists.split(" ").filter(Boolean).sort());
});

it("shows nothing to who is no staff", () => {
  const { ask } = openServer();
  type Answer = { profile: { adminPanel: boolean } };
  // The `{}` matters: `ask` sends a POST only when there is a body.
  for (const path of ["/admin", "/admin-session"])
    expect(ask("sara", path, path === "/admin" ? undefined : {}).status).toBe(403);
  expect(ask<Answer>("heba", "/profile").value.profile.adminPanel).toBe(true);
  expect(ask<Answer>("sara", "/profile").value.profile.adminPanel).toBe(false);
});

it("goes back only to a release whose package it has checked", () => {
  const { ask } = openServer();
  const goBack = (rollbackTo: string) =>
    ask("zaid", "/admin", { action: "unpublish", id: "release-7", reason: "", rollbackTo }).status;
  expect([goBack("release-5"), goBack("release-gone")]).toEqual([409, 404]);
  // Neither refusal may have changed which release is active.
  expect(ask<AdminOverview>("zaid", "/admin").value.releases?.find(({ active }) => active)?.id).toBe("release-7");
  expect(goBack("release-6")).toBe(200);
});
