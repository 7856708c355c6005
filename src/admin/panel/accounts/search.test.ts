/*
 * Checks `findAccounts` with a table of text, filter and the ids expected, in the order of the
 * list. Time is a fixed `NOW`, so the results don't depend on the clock.
 */
import { expect, it } from "vitest";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { type AccountFilter, findAccounts } from "./search";

const MINUTE_MS = 60_000;
const NOW = 100 * MINUTE_MS;

const person = (id: string, part: Partial<AdminUserRow>): AdminUserRow => ({
  id,
  name: "",
  active: true,
  role: "member",
  seen_at: 0,
  ...part,
});
/**
 * The first two stand on either side of the five-minute limit: four minutes ago is online, exactly
 * five is not. The third has no role, username or email, as a row may lack them.
 */
const people = [
  person("u1", { name: "سارة العلي", username: "sara", email: "sara@gmail.com", seen_at: NOW - 4 * MINUTE_MS }),
  person("u2", { name: "Omar", username: "omar_h", role: "support", seen_at: NOW - 5 * MINUTE_MS }),
  { id: "u3", name: "Nour", active: false, seen_at: NOW },
];

it.each<[string, AccountFilter, string]>([
  ["", "all", "u1 u2 u3"],
  ["", "online", "u1 u3"],
  ["", "staff", "u2"],
  ["", "banned", "u3"],
  [" OMAR ", "all", "u2"],
  ["Gmail", "all", "u1"],
  ["u3", "all", "u3"],
  ["سارة", "staff", ""],
])("finds for %j among %s: %s", (text, filter, found) => {
  const ids = findAccounts(people, { text, filter, now: NOW }).map(({ id }) => id);
  expect(ids.join(" ")).toBe(found);
});
