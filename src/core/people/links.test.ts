/*
 * Fixes which typed texts and links are read as a friend or an invitation, and which give null.
 */
import { expect, it } from "vitest";
import {
  friendLink,
  inviteCodeFromLink,
  inviteLink,
  isInviteCode,
  normalizeInviteCode,
  parseFriendReference,
} from "./links";

/**
 * The username is expected in lower case, while the id keeps its capitals.
 */
const ali = { by: "username", value: "ali_90" };
const id = { by: "id", value: "Ab-123456" };

it.each([
  ["Ali_90", ali],
  ["  @ Ali_90 ", ali],
  ["ID: Ab-123456", id],
  ["Ab-123456", id],
  ["ab", null],
  ["@Ab-123456", null],
  ["id:short", null],
  ["", null],
  ["https://Zorva.example/?friend=Ali_90", ali],
  ["https://zorva.example/?friend=a&uid=Ab-123456", id],
  ["https://elsewhere.app/?friend=Ali_90", null],
  ["https://zorva.example@elsewhere.app/?friend=Ali_90", null],
  ["https://", null],
  [friendLink("https://zorva.example/", "ali_90"), ali],
])("reads %s", (text, reference) => {
  // The host is given in other capitals than in the links, so the accepted rows also prove that
  // its case doesn't matter.
  expect(parseFriendReference(text, ["ZORVA.example"])).toEqual(reference);
});

// The code ending in `%C3%9F` holds "ß", which JavaScript upper-cases to "SS"; it must not pass as
// a code.
it.each([
  [inviteLink("https://zorva.example//", "ABCD2345"), "ABCD2345"],
  ["https://zorva.example/?invite=abcd2345&x=1", "ABCD2345"],
  ["http://zorva.example/?invite=ABCD2345", null],
  ["https://me@zorva.example/?invite=ABCD2345", null],
  ["https://zorva.example/?invite=ABCD2345&invite=ABCD2345", null],
  ["https://zorva.example/?invite=ABCD2340", null],
  ["https://zorva.example/?invite=ABCD234%C3%9F", null],
  ["not a link", null],
])("takes the invitation of %s", (link, code) => {
  expect(inviteCodeFromLink(link)).toBe(code);
});

it("accepts an invite code as people type it", () => {
  expect(isInviteCode(normalizeInviteCode(" abcd - 2345 "))).toBe(true);
  // Without the hyphen only seven characters remain, one fewer than in the accepted code.
  expect(isInviteCode(normalizeInviteCode("abcd-234"))).toBe(false);
});
