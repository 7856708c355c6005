/*
 * Pins down the pure part of the chat look, from stored data to painted values. Unknown input is
 * normalized into a record, patches change that record, and the look of one chat is merged from it
 * and turned into CSS variables and flags. Expected values depend on the real theme catalog and
 * wallpaper library, so a change there can fail tests here.
 */
import { expect, test } from "vitest";
import { themeCatalog } from "../themes/catalog";
import { contrastRatio } from "../themes/colors";
import { applyLookPatch, type LookSettings, lookOf, normalizeLook, normalizeRecord, wallFileOwner } from "./look";
import { paintLook } from "./paint";
import { WALL_LIBRARY } from "./walls";

// Numbers are rounded, then clamped, and dropped when they equal the default: dim 12.6 becomes 13,
// dim 90 becomes 85, and blur 0 or opacity 100 leaves nothing. Font has no default to drop, so 15
// stays. Wrong types and unknown ids are left out rather than repaired.
test.each<[stored: unknown, kept: LookSettings]>([
  [
    { dim: 90, blur: 40, opacity: 3, font: 99 },
    { dim: 85, blur: 18, opacity: 45, font: 22 },
  ],
  [{ dim: -70 }, { dim: -60 }],
  [
    { dim: 12.6, font: 15 },
    { dim: 13, font: 15 },
  ],
  [{ dim: "12", blur: 0, opacity: 100 }, {}],
  [{ out: "#ABCDEF", inc: "#abc", accent: 7 }, { out: "#abcdef" }],
  [{ shape: "heart", theme: "none", motion: true }, {}],
  [
    { shape: "soft", theme: "ocean", motion: false },
    { shape: "soft", theme: "ocean", motion: false },
  ],
  [{ wall: { kind: "lib", id: "w99" } }, {}],
  [{ wall: { kind: "lib", id: "w31", extra: 1 } }, { wall: { kind: "lib", id: "w31" } }],
  [{ wall: { kind: "gradient", from: "#FFFFFF" } }, {}],
  [null, {}],
])("of %o stays %o", (stored, kept) => {
  expect(normalizeLook(stored)).toEqual(kept);
});

test("only sound chats with something of their own are kept", () => {
  const look = { font: 18 };
  // 200 characters after the prefix is the longest key allowed, so one more "x" drops the chat.
  const long = "x".repeat(200);
  const chats = {
    "dm:a~b": look,
    [`group:${long}`]: look,
    [`group:${long}x`]: look,
    "channel:a": look,
    "dm:a b": look,
  };
  // A font given as a string is dropped, which leaves "dm:empty" without settings, and so the chat
  // itself goes.
  const kept = normalizeRecord({ chats: { ...chats, "dm:empty": { font: "18" } } }).chats;
  expect(Object.keys(kept)).toEqual(["dm:a~b", `group:${long}`]);
});

test("a choice for all chats takes the place of what single chats had in that part", () => {
  const record = normalizeRecord({
    all: { font: 18 },
    chats: { "dm:a": { out: "#111111", shape: "soft" }, "dm:b": { out: "#222222" } },
  });
  // A field counts as chosen when the patch names it, even as undefined. So font 18 is removed
  // from "all", and both chats lose their own "out"; "dm:b" had nothing else and disappears.
  expect(applyLookPatch(record, "all", "dm:a", { out: "#333333", font: undefined })).toEqual({
    all: { out: "#333333" },
    chats: { "dm:a": { shape: "soft" } },
  });
  expect(applyLookPatch(record, "chat", "dm:b", { out: undefined }).chats).toEqual({ "dm:a": record.chats["dm:a"] });
});

const photo: LookSettings = { wall: { kind: "photo" } };
const none: LookSettings = { wall: { kind: "none" } };
const plain: LookSettings = { wall: { kind: "color", color: "#111111" } };

// A chat's own wall decides first, then the one for all chats. With neither set, the chat's own
// key is returned, because a file may lie there without settings.
test.each([
  ["its own photo", plain, photo, "dm:a"],
  ["the photo of all chats", photo, {}, "all"],
  ["no photo where it was switched off", photo, none, undefined],
  ["no photo under a colour for all", plain, {}, undefined],
  ["a picture kept without settings", {}, {}, "dm:a"],
])("a chat shows %s", (_, all, own, owner) => {
  expect(wallFileOwner({ all, chats: { "dm:a": own } }, "dm:a")).toBe(owner);
});

test("a picture kept without settings lies under a veil", () => {
  const record = { all: { font: 18 }, chats: {} };
  // Dim 80 is only a fallback for a file without a wall setting; the dim of 20 below wins over it.
  expect(lookOf(record, "dm:a", { video: true })).toEqual({ font: 18, wall: { kind: "video" }, dim: 80 });
  expect(lookOf({ ...record, all: { dim: 20 } }, "dm:a", { video: false })).toMatchObject({ dim: 20 });
  expect(lookOf(record, "dm:a", null)).toEqual({ font: 18 });
});

// From 45 percent the veil decides the ground, whatever the wallpaper. A photo's brightness is
// unknown, so 30 is enough there, and below that the ground is "any".
test.each<[settings: LookSettings, ground: string | undefined]>([
  [none, undefined],
  [plain, "dark"],
  [{ ...plain, dim: -44 }, "dark"],
  [{ ...plain, dim: -45 }, "light"],
  [{ wall: { kind: "gradient", from: "#000000", to: "#ffffff" } }, "light"],
  [{ wall: { kind: "lib", id: "w34" } }, "dark"],
  [{ ...photo, dim: 29 }, "any"],
  [{ ...photo, dim: 30 }, "dark"],
  [{ ...photo, dim: -30 }, "light"],
])("the ground of %o is %s", (settings, ground) => {
  expect(paintLook(settings).flags["data-wall"]).toBe(ground);
});

test("colours come from the chat's theme and give way to the chat's own", () => {
  // Light grey on white falls short of the contrast of 3 that wanted text needs, so the ink is
  // chosen from the bubble's colour instead.
  const painted = paintLook({ theme: "zorva-red", inc: "#ffffff", incText: "#eeeeee", shape: "round", opacity: 60 });
  expect(painted.vars).toEqual({
    // the panel moved 42 % towards the accent
    "--chat-out": "#610d1b",
    "--chat-out-ink": "#ffffff",
    "--chat-in": "#ffffff",
    // the wanted text can't be read there
    "--chat-in-ink": "#09090d",
    "--chat-accent": "#c8102e",
    "--chat-on-accent": "#ffffff",
    "--chat-r-in": "20px",
    "--chat-r-out": "20px",
    "--chat-alpha": "60%",
  });
  expect(Object.keys(painted.flags)).toEqual([
    "data-own-out",
    "data-own-in",
    "data-own-accent",
    "data-shape",
    "data-alpha",
  ]);
  // Without a bubble colour there is nothing to measure against, so the text colour is taken as it
  // is.
  expect(paintLook({ outText: "#abcdef" })).toMatchObject({
    vars: { "--chat-out-ink": "#abcdef" },
    flags: { "data-own-out": "" },
  });
  expect(paintLook({})).toMatchObject({ vars: {}, flags: {} });
});

test("every theme gives a chat readable bubbles", () => {
  for (const { id } of themeCatalog) {
    const { vars } = paintLook({ theme: id });
    for (const side of ["--chat-out", "--chat-in"] as const)
      expect(contrastRatio(vars[side] ?? "", vars[`${side}-ink`] ?? ""), `${side} of ${id}`).toBeGreaterThan(4.5);
  }
});

// Both totals must change when a picture is added. The 22 plain colours and 3 live walls are what
// separates 119 from 94.
test("the library has every wallpaper once", () => {
  expect(new Set(WALL_LIBRARY.map(({ id }) => id)).size).toBe(119);
  expect(WALL_LIBRARY.filter(({ color, live }) => !color && !live)).toHaveLength(94);
  expect(new Set(WALL_LIBRARY.map(({ name }) => name)).size).toBe(119);
});
