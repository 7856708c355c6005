/*
 * Checks the rules that place the small player, with plain numbers for window, bars and fields, so
 * that no page has to be laid out. The rooms build on one another: each spreads an earlier one and
 * changes only what its case is about. Results are mostly matched in part, so a field that a row
 * leaves out is not checked there.
 */
import { expect, test } from "vitest";
import { composerOffset, type DockSpot, keptFree, nearestCorner, readDockPlace, usedSpot } from "./corners";

// Corner and size are mended apart from each other, and null reads as an object without either.
test("a damaged place is the usual one", () => {
  expect(readDockPlace({ corner: "xx", size: "m" })).toEqual({ corner: "bs", size: "s" });
  expect(readDockPlace(null)).toEqual({ corner: "bs", size: "s" });
  expect(readDockPlace({ corner: "te", size: "l" })).toEqual({ corner: "te", size: "l" });
});

/**
 * With nobody writing, the low corner leaves 740 - 92 - 130 = 518 px above the film, far more than
 * the 84 it needs.
 */
const room = { windowHeight: 740, dockHeight: 130, top: 84, foot: 92, footBelow: 92, read: 0, writing: undefined };
const chat = { ...room, read: 96, writing: { top: 670, height: 60 } };
/** its text box stands in the middle of the page */
const ticket = { ...room, windowHeight: 420, writing: { top: 190, height: 62 } };
/**
 * The offset is 260 - 154 + 10 = 116, which leaves 260 - 116 - 60 = 84 px above the field: hence
 * the scale of 84 / 130.
 */
const turned = { ...chat, windowHeight: 260, writing: { top: 154, height: 106 } };

// Each row holds a name, the chosen corner and size, the room, and what the spot must contain. In
// the row with a dockHeight of 160, the large film would end at 84 + 160 = 244, past the text box
// at 190; at 0.65 it is 104 high, ends at 188 and fits.
test.each<[string, "be" | "te", "s" | "l", Parameters<typeof usedSpot>[1], Partial<DockSpot>]>([
  ["its own corner", "be", "l", room, { corner: "be", scale: 1, coversEnd: true }],
  ["the corner of a chat", "be", "s", chat, { corner: "be", scale: 1, coversEnd: true }],
  ["up, where somebody has put it", "te", "s", chat, { corner: "te", scale: 1, coversEnd: false }],
  ["up, below a call and help", "be", "s", { ...room, windowHeight: 420, top: 200 }, { corner: "te", scale: 1 }],
  ["up, above a voice room", "be", "s", { ...room, windowHeight: 360, foot: 159 }, { corner: "te" }],
  // It would be empty above the film.
  ["up in a low chat", "be", "s", { ...chat, windowHeight: 360, writing: { top: 300, height: 60 } }, { corner: "te" }],
  ["up, large as it is, where nobody writes", "be", "l", { ...room, windowHeight: 200 }, { corner: "te", scale: 1 }],
  ["below a text box, where the keyboard is", "be", "s", { ...ticket, footBelow: 12 }, { corner: "be", bottom: 12 }],
  ["down, out of the way of a text box", "te", "s", { ...ticket, footBelow: 12 }, { corner: "be", coversEnd: false }],
  ["small, where the large one has no room", "te", "l", { ...ticket, dockHeight: 160 }, { corner: "te", scale: 0.65 }],
  [
    "on the page, not on its text box",
    "be",
    "s",
    ticket,
    { corner: "be", bottom: 240, scale: 120 / 130, coversEnd: true },
  ],
  // More is free there than above.
  [
    "a little smaller, below a text box",
    "be",
    "s",
    { ...room, windowHeight: 360, footBelow: 12, writing: { top: 101, height: 108 } },
    { corner: "be", bottom: 12, scale: 129 / 130, coversEnd: true },
  ],
  ["smaller still, between head and text box", "te", "s", turned, { bottom: 116, scale: 84 / 130, coversEnd: false }],
  [
    "its own corner, with the text box out of sight",
    "be",
    "s",
    { ...ticket, writing: { top: -80, height: 62 } },
    { corner: "be" },
  ],
])("it goes %s", (_, corner, size, where, spot) => {
  expect(usedSpot({ corner, size }, where)).toMatchObject(spot);
});

/**
 * It starts above the top of 84, so it counts as apart from the bar however small the gap is.
 */
const search = { top: 78, height: 50 };
const bar = { top: 350, height: 60 };

// The film needs 90 + 2 * 10 = 110 px between field and bar. A field ending at 235 leaves 115
// before the bar at 350; one ending at 280 leaves 70, so both are joined into one block from 230
// to 410.
test.each<[string, "be" | "te", Parameters<typeof keptFree>[1]["typed"], object]>([
  ["between a search and the text box", "te", search, { place: { corner: "be" }, writing: bar }],
  ["up, where the field leaves it room", "te", { top: 215, height: 20 }, { place: { corner: "te" }, writing: bar }],
  ["off a field right above the bar", "be", { top: 230, height: 50 }, { writing: { top: 230, height: 180 } }],
])("it goes %s", (_, corner, typed, free) => {
  expect(keptFree({ corner, size: "s" }, { typed, bar, dockHeight: 90, top: 84 })).toMatchObject(free);
});

// 740 - 670 leaves 70, and the gap of 10 makes it 80.
test("it stays a little above what one writes in", () => {
  expect(composerOffset(740, { top: 670, height: 60 })).toBe(80);
  expect(composerOffset(740, undefined)).toBe(0);
  // The page was scrolled past it.
  expect(composerOffset(740, { top: -80, height: 60 })).toBe(0);
});

// The point at x 300 is right of the middle, 180: lines start there from right to left, and end
// there from left to right.
test("it goes to the nearest corner, in either direction of writing", () => {
  const spot = { x: 300, y: 100, width: 360, height: 740 };
  expect(nearestCorner({ ...spot, isRightToLeft: true })).toBe("ts");
  expect(nearestCorner({ ...spot, isRightToLeft: false })).toBe("te");
  expect(nearestCorner({ ...spot, x: 20, y: 700, isRightToLeft: false })).toBe("bs");
});
