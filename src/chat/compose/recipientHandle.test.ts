/*
 * Two tables pair a text or a file with the handle it addresses, or with undefined where it
 * addresses nobody. The first gives strings to the matcher itself; the second wraps its parts in a
 * File and goes through the reader, whose answer has the "@" in front.
 */
import { expect, test } from "vitest";
import { leadingRecipientHandle, readFileRecipientHandle } from "./recipientHandle";

// Some rows sit on either side of a limit: 32 letters or leading blanks pass, 33 give nothing. A
// greeting needs a blank or a tab before the "@", so a line break there is no match.
test.each([
  ["@Sara_1 hi", "sara_1"],
  ["  \n@ali", "ali"],
  ["To: @ali", "ali"],
  ["TO \t：  @ali،", "ali"],
  ["إلى:@ali!", "ali"],
  ["الى: @ali", "ali"],
  ["لِ: @ali؟", "ali"],
  ["مرحبا @ali", "ali"],
  ["مرحباً @ali\nكيفك", "ali"],
  ["يا @ali:", "ali"],
  ["Hello  @ALI", "ali"],
  ["hello@ali", undefined],
  ["hello\n@ali", undefined],
  ["to @ali", undefined],
  ["@ali.", undefined],
  ["@علي", undefined],
  ["قال @ali", undefined],
  [`@${"a".repeat(32)}`, "a".repeat(32)],
  [`@${"a".repeat(33)}`, undefined],
  [`${" ".repeat(32)}@ali`, "ali"],
  [`${" ".repeat(33)}@ali`, undefined],
  [42, undefined],
])("%j addresses %s", (text, handle) => expect(leadingRecipientHandle(text)).toBe(handle));

// The type has to be "text/plain" to the letter, so a charset behind it is enough for undefined. A
// NUL or bytes that are no UTF-8 spoil the whole file, even behind a good handle.
test.each<[string, BlobPart[], string, string | undefined]>([
  ["a text file", ["@Team, hello"], "text/plain", "@team"],
  ["a long one, cut inside a letter", ["@team, x", "ش".repeat(400)], "text/plain", "@team"],
  ["a file with a NUL byte", ["@team, \0"], "text/plain", undefined],
  ["a file that is no UTF-8", ["@team, ", new Uint8Array([0xff, 0xfe])], "text/plain", undefined],
  ["a file of another type", ["@team, hello"], "text/plain;charset=utf-8", undefined],
  ["an empty file", [], "text/plain", undefined],
])("%s", async (_, parts, type, handle) => {
  expect(await readFileRecipientHandle(new File(parts, "a.txt", { type }))).toBe(handle);
});
