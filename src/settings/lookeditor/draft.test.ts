/*
 * Checks the plain functions behind the look editor: what a saved draft does to the record, what
 * editing starts from, which files are refused and which colour texts are understood.
 */
import { expect, test } from "vitest";
import { normalizeRecord } from "../chatlook/look";
import { readHex, readRgb } from "./colorText";
import { fileRefusal, PHOTO_WALL_MAX, storedLook, VIDEO_WALL_MAX, withDraft } from "./draft";

test("a look for all chats replaces theirs only where it says something", () => {
  const record = normalizeRecord({
    all: { font: 18, blur: 4 },
    chats: { "dm:a": { out: "#111111", shape: "soft" }, "dm:b": { out: "#222222" } },
  });
  // The draft replaces the common look whole, so `blur` goes. Both chats lose `out`, which the
  // draft sets; "dm:a" keeps its shape, and "dm:b" has nothing left and disappears.
  expect(withDraft(record, "all", "dm:a", { out: "#333333", font: 18 })).toEqual({
    all: { out: "#333333", font: 18 },
    chats: { "dm:a": { shape: "soft" } },
  });
});

test("a picture kept without settings counts as the chat's choice", () => {
  const record = normalizeRecord({ all: {}, chats: { "dm:a": { font: 18 } } });
  // The record holds only the font. The wall and the dim of 80 come from `lookOf`, because the
  // chat has a file.
  const kept = { font: 18, wall: { kind: "photo" }, dim: 80 };
  expect(storedLook(record, "chat", "dm:a", { video: false })).toEqual(kept);
  expect(storedLook(record, "chat", "dm:a", null)).toEqual({ font: 18 });
  // With a wallpaper for all chats, the kept file no longer counts as the chat's choice.
  const common = normalizeRecord({ ...record, all: { wall: { kind: "lib", id: "w31" } } });
  expect(storedLook(common, "chat", "dm:a", { video: false })).toEqual({ font: 18 });
});

// A file of exactly the largest size passes; one byte more is refused.
test.each([
  ["photo", "image/heic", PHOTO_WALL_MAX, undefined],
  ["photo", "image/png", PHOTO_WALL_MAX + 1, "الصورة أكبر من 12MB."],
  ["photo", "video/mp4", 1, "اختر صورة."],
  ["video", "video/webm", VIDEO_WALL_MAX, undefined],
  ["video", "video/mp4", VIDEO_WALL_MAX + 1, "المقطع أكبر من 25MB. اختر مقطعاً أقصر."],
  ["video", "", 1, "اختر مقطع فيديو."],
] as const)("a %s of the type %s with %i bytes: %s", (kind, type, size, refusal) => {
  expect(fileRefusal(kind, { type, size })).toBe(refusal);
});

// The last Arabic row mixes two sets of digits. "256" fails the range check, "1000" already fails
// the pattern.
test.each([
  [readHex, "#AbC", "#aabbcc"],
  [readHex, "12ef34", "#12ef34"],
  [readHex, "#1234", undefined],
  [readHex, "#ggg", undefined],
  [readRgb, "1, 2, 255", "#0102ff"],
  [readRgb, "1 2 3", "#010203"],
  [readRgb, "RGBA(10,20,30)", "#0a141e"],
  [readRgb, "١٠, ٢٠, ۳۰", "#0a141e"],
  [readRgb, "256, 0, 0", undefined],
  [readRgb, "1, 2, 3, 4", undefined],
  [readRgb, "1000, 2, 3", undefined],
])("%o reads %s as %s", (read, text, color) => {
  expect(read(text)).toBe(color);
});
