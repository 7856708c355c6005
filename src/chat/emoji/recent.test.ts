/*
 * Checks the order, limit and repair of the recent emoji against a test device's storage.
 */
import { expect, test } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { keepRecentEmoji, RECENT_EMOJI_KEY, readRecentEmoji } from "./recent";

test("the last 24 emoji are kept, each once, the newest first", () => {
  const { device, keep } = createTestDevice();
  const pick = (emoji: string) => keepRecentEmoji(emoji, device.storage);
  // One more than is kept, so the first, 😀, falls out.
  for (let code = 0; code < 25; code++) pick(String.fromCodePoint(0x1f600 + code));
  // U+1F602 is in the list already, so it moves to the front and the last of the loop comes
  // second.
  pick("😂");
  const recent = readRecentEmoji(device.storage);
  expect(recent).toHaveLength(24);
  expect(recent.slice(0, 2)).toEqual(["😂", "\u{1f618}"]);
  expect(recent.filter((emoji) => emoji === "😂")).toHaveLength(1);
  expect(recent).not.toContain("😀");

  // The first is no JSON; the others are, but no arrays.
  for (const damaged of ["{", '"😀"', "null"]) {
    keep.set(RECENT_EMOJI_KEY, damaged);
    expect(readRecentEmoji(device.storage)).toEqual([]);
  }
});
