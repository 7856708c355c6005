/*
 * Checks the sticker codes, the packs built from ids, looks and palette, and the emoji table. The
 * exact counts are there to catch an entry lost or doubled by an edit; whoever adds one on purpose
 * changes them too.
 */
import { expect, test } from "vitest";
import { parseStickerCode, stickerCode } from "./stickerCode";
import { STICKER_PACKS, STICKER_PALETTE } from "./stickers";
import { EMOJI_CATEGORIES } from "./table";

test("a text is a sticker only when it is nothing but the code of one", () => {
  expect(parseStickerCode(` ${stickerCode("love")}\n`)).toEqual({ id: "love" });
  for (const text of [
    "[[sticker:LOVE]]",
    "[[sticker:nobody]]",
    "[[sticker:love]] !",
    "[[sticker:love]][[sticker:love]]",
  ])
    expect(parseStickerCode(text), text).toBeNull();
});

test("163 stickers with a code each; most take their colours from the palette, each pack from a place of its own", () => {
  const all = STICKER_PACKS.flatMap(({ items }) => items);
  // An id that the code's pattern or the list of ids refuses would come back as undefined, which
  // the last value below rules out.
  const codes = new Set(all.map(({ id }) => parseStickerCode(stickerCode(id))?.id));
  expect([STICKER_PACKS.length, all.length, codes.size, codes.has(undefined as never)]).toEqual([14, 163, 163, false]);
  const coloursOf = (pack: string, place: number) => {
    const { a = "", b = "" } = STICKER_PACKS.find(({ id }) => id === pack)?.items[place] ?? {};
    return [a, b];
  };
  expect(coloursOf("greet", 0)).toEqual(STICKER_PALETTE[0]);
  expect(coloursOf("funny", 2)).toEqual(STICKER_PALETTE[0]);
  expect(coloursOf("slang", 15)).toEqual(STICKER_PALETTE[6]);
  // Comes from the sticker's own colours, though the palette's first pair is the same.
  expect(coloursOf("feel", 0)).toEqual(["#ff5f8f", "#ff2e63"]);
});

test("the table of emoji holds all that is offered, with the flags in their order", () => {
  const counts = Object.values(EMOJI_CATEGORIES).map((list) => list.length);
  expect(counts).toEqual([123, 61, 57, 204, 211, 132, 114, 142, 284, 194, 265]);
  // The lists add up to 1,787, so ten entries are repeats.
  expect(new Set(Object.values(EMOJI_CATEGORIES).flat()).size).toBe(1_777);
  expect(EMOJI_CATEGORIES.أعلام.slice(6, 10)).toEqual(["🏴‍☠️", "🇸🇾", "🇸🇦", "🇦🇪"]);
  expect(EMOJI_CATEGORIES.أعلام.slice(28, 31)).toEqual(["🇰🇲", "🇹🇷", "🇦🇨"]);
});
