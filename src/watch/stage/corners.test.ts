import { expect, test } from "vitest";
import { composerOffset, nearestCorner, readDockPlace, usedCorner } from "./corners";

test("a damaged place is the usual one", () => {
  expect(readDockPlace({ corner: "xx", size: "m" })).toEqual({ corner: "bs", size: "s" });
  expect(readDockPlace(null)).toEqual({ corner: "bs", size: "s" });
  expect(readDockPlace({ corner: "te", size: "l" })).toEqual({ corner: "te", size: "l" });
});

test("it stays above what one writes in, and goes up when the keyboard leaves no room", () => {
  const room = {
    windowHeight: 740,
    dockHeight: 130,
    top: 84,
    foot: 92,
    read: 0,
    composerOffset: composerOffset(740, { top: 670, height: 60 }),
  };
  expect(room.composerOffset).toBe(80);
  expect(usedCorner("be", room)).toBe("be");
  // A call and help have the top of the window, a voice room the foot of the page.
  expect(usedCorner("be", { ...room, windowHeight: 420, top: 200 })).toBe("te");
  expect(usedCorner("be", { ...room, windowHeight: 360, foot: 159 })).toBe("te");
  // On a phone on its side a chat would be empty above it.
  expect(usedCorner("be", { ...room, windowHeight: 360, read: 96 })).toBe("te");
  const typing = { ...room, windowHeight: 420, composerOffset: composerOffset(420, { top: 200, height: 60 }) };
  expect([usedCorner("be", typing), usedCorner("ts", typing)]).toEqual(["te", "ts"]);
  expect(composerOffset(740, undefined)).toBe(0);
});

test("it goes to the nearest corner, in either direction of writing", () => {
  const spot = { x: 300, y: 100, width: 360, height: 740 };
  expect(nearestCorner({ ...spot, isRightToLeft: true })).toBe("ts");
  expect(nearestCorner({ ...spot, isRightToLeft: false })).toBe("te");
  expect(nearestCorner({ ...spot, x: 20, y: 700, isRightToLeft: false })).toBe("bs");
});
