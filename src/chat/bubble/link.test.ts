/*
 * Holds firstLink to its limits: signs that close a sentence are cut off, an address with a name
 * in front is passed over for the next one, and other schemes, hosts without a dot and overlong
 * addresses give undefined.
 */
import { expect, test } from "vitest";
import { firstLink } from "./link";

test.each<[string, string | undefined]>([
  ["شوف https://maps.example.com/corniche، حلو", "https://maps.example.com/corniche"],
  ["(http://example.com/a?b=c#d).", "http://example.com/a?b=c#d"],
  ["https://bank.example@evil.example https://ok.example/", "https://ok.example/"],
  ["javascript:alert(1) example.com ftp://example.com https://localhost/", undefined],
  [`https://example.com/${"a".repeat(2_048)}`, undefined],
])("%s leads to %s", (text, address) => {
  expect(firstLink(text)?.href).toBe(address);
});
