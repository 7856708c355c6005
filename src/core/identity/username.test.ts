/*
 * Checks how a user name is cleaned, filled up, shortened and numbered.
 */
import { expect, it } from "vitest";
import { suggestUsername } from "./username";

it.each([
  ["Ali.Hassan@mail.com", 0, "ali_hassan"],
  ["a@mail.com", 0, "azorva"],
  ["علي حسن", 0, "zorva"],
  ["", 0, "zorva"],
  ["", 1, "zorva999"],
  ["a.very.long.name.indeed@mail.com", 0, "a_very_long_name_ind"],
  ["a.very.long.name.indeed@mail.com", 2, "a_very_long_name_999"],
])("proposes for '%s', attempt %s: %s", (text, attempt, username) => {
  // 0.9999 gives 10 + floor(989.901) = 999, which leaves 17 of the 20 characters for the name.
  expect(suggestUsername(text, attempt, () => 0.9999)).toBe(username);
});
