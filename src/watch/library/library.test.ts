/*
 * Tests the library kept on the phone, made by createWatchLibrary(false), and the bounds of an
 * entry. An object in memory takes the place of the device's storage: tests write whole documents
 * into it to begin with a full or damaged library, and set `isFull` to make it refuse writes. Both
 * are put back before each test, so none depends on another.
 */
import { beforeEach, expect, test } from "vitest";
import { device } from "../../core/app";
import { libraryEntry, resumePoint } from "./entry";
import { createWatchLibrary } from "./library";
import { WATCH_LIBRARY_LIMITS } from "./localLibrary";

/**
 * Has to equal STORAGE_KEY in localLibrary.ts, or the library wouldn't see the documents written
 * here.
 */
const KEY = "zorva-watch-library";
const kept: Record<string, string> = {};
let isFull = false;
// Only the storage is replaced. This works after the imports because the library looks up
// device.storage at each call.
Object.assign(device, {
  storage: {
    // Gives null for a missing key, as the browser's own storage does.
    getItem: (key: string) => kept[key] ?? null,
    setItem(key: string, text: string) {
      if (isFull) throw new Error("full");
      kept[key] = text;
    },
  },
});

beforeEach(() => {
  isFull = false;
  delete kept[KEY];
});

const library = createWatchLibrary(false);
const link = (name: string | number) => `https://a.example/${name}`;
/**
 * Index 0 counts as the newest, since the library keeps its entries newest first.
 */
const entries = (count: number) => Array.from({ length: count }, (_, index) => libraryEntry({ url: link(index) }));

test("an entry stays within its bounds", () => {
  // 90,000.4 rounds to 90,000 and is held at the 86,400 seconds of a day; -4 becomes 0.
  const entry = libraryEntry({ url: link(1), title: "x".repeat(250), position: 90_000.4, duration: -4 });
  expect(entry).toMatchObject({ position: 86_400, duration: 0, provider: "" });
  expect(entry.title).toHaveLength(200);
  const resumes = (position: number) => resumePoint(libraryEntry({ url: "", position, duration: 60 }));
  // Of 60 seconds only places strictly between 10 and 50 count, so 10 and 50 themselves start
  // over.
  expect([8, 10, 11, 30, 50, 55].map(resumes)).toEqual([0, 0, 11, 30, 0, 0]);
});

test("the history joins what it hears of a link, newest first, and forgets the oldest", async () => {
  kept[KEY] = JSON.stringify({ history: entries(WATCH_LIBRARY_LIMITS.history), favorites: [], playlists: [] });
  await library.addHistory({ url: link("new"), title: "سهرة", duration: 60, watchedSeconds: 4 });
  // This link is in the history already, so it moves up and the length stays the same.
  await library.addHistory({ url: link(0), title: "أخرى" });
  // Brings neither title nor duration, so the first ones stay, while 4 and 5 watched seconds add
  // up to 9.
  await library.addHistory({ url: link("new"), position: 9, watchedSeconds: 5 });
  const history = await library.history();
  expect(history).toHaveLength(WATCH_LIBRARY_LIMITS.history);
  expect(history[0]).toMatchObject({ url: link("new"), title: "سهرة", duration: 60, position: 9, watchedSeconds: 9 });
  // The last of the full history had to go when the new link came in.
  expect(history.some(({ url }) => url === link(299))).toBe(false);
});

test("favourites fill up, and one that is there already moves to the top", async () => {
  kept[KEY] = JSON.stringify({ history: [], favorites: entries(WATCH_LIBRARY_LIMITS.favorites), playlists: [] });
  await expect(library.addFavorite({ url: link("new") })).rejects.toThrow("ممتلئة");
  // One that is there isn't counted against the limit, so it gets in where a new link was refused.
  await library.addFavorite({ url: link(7) });
  expect((await library.favorites())[0]?.url).toBe(link(7));
});

test("lists have names, one of them is for later, and each holds a link once", async () => {
  await expect(library.createPlaylist("  ")).rejects.toThrow("اكتب اسم القائمة.");
  // Runs of spaces shrink to one before the cut, so the name comes out at exactly 60 characters.
  const own = await library.createPlaylist(`  أفلام   العيلة ${"x".repeat(60)}`);
  const later = await library.createPlaylist("شاهد لاحقاً", "later");
  expect(await library.createPlaylist("شاهد لاحقاً", "later")).toBe(later);
  const { playlists } = await library.overview();
  expect(playlists.map(({ id }) => id)).toEqual([later, own]);
  expect(playlists[1]?.name).toMatch(/^أفلام العيلة x+$/);
  expect(playlists[1]?.name).toHaveLength(60);

  for (const name of ["a", "b"])
    expect(await library.addToPlaylist(own, { url: link(name) })).toEqual({ duplicate: false });
  expect(await library.addToPlaylist(own, { url: link("a") })).toEqual({ duplicate: true });
  // The ids were given to the items on adding; ordering goes by them, not by links.
  const ids = (await library.playlist(own)).items.map(({ id = "" }) => id);
  await library.orderPlaylist(own, ids.reverse());
  expect((await library.playlist(own)).items.map(({ url }) => url)).toEqual([link("b"), link("a")]);
  await library.deletePlaylist(own);
  await expect(library.playlist(own)).rejects.toThrow("القائمة غير موجودة.");
});

test("a damaged document is empty; a full phone is told of for what is kept on purpose", async () => {
  // Two of the three parts are missing, so the document counts as empty instead of failing.
  kept[KEY] = '{"history":[]}';
  expect((await library.overview()).counts).toEqual({ history: 0, favorites: 0 });
  isFull = true;
  // Must not reject: a refused write of the history is passed over, unlike the favourite below.
  await library.addHistory({ url: link(1) });
  await expect(library.addFavorite({ url: link(1) })).rejects.toThrow("تعذر حفظ البيانات");
  await expect(library.report(link(1), "spam")).rejects.toThrow("سجّل الدخول");
});
