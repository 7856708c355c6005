/*
 * Checks that missing settings leave the tools on, that unreadable ones switch them off, and that
 * ids are tidied.
 */
import { expect, test } from "vitest";
import { draftPrivacyKey, parseDraftPrivacy } from "./privacy";
import { ALL_TOOLS } from "./tools";

const OFF = { enabled: false, disabled: [] };

test.each([
  [null, { enabled: true, disabled: [] }],
  ['{"enabled":true,"disabled":["f38","f38","nope",7]}', { enabled: true, disabled: ["f38"] }],
  ['{"enabled":"yes","disabled":[]}', OFF],
  ['{"enabled":true}', OFF],
  ["{", OFF],
  [`{"enabled":true,"disabled":[]}${" ".repeat(2_000)}`, OFF],
])("%j switches tools", (stored, privacy) => expect(parseDraftPrivacy(stored)).toEqual(privacy));

test("who switches every single tool off finds it so the next time", () => {
  // With every id listed, the text still has to fit the length limit in parseDraftPrivacy;
  // otherwise it would come back as switched off with an empty list.
  const all = { enabled: true, disabled: ALL_TOOLS.map(({ id }) => id) };
  expect(parseDraftPrivacy(JSON.stringify(all))).toEqual(all);
  expect(draftPrivacyKey("a b/1")).toBe("zorva:draft-privacy:v1:a%20b%2F1");
});
