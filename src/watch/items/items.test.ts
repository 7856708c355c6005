/*
 * Covers how watch items are made from files and links, how later findings are merged into them,
 * and how a queue picks its next place. The checks call the functions directly; chance is replaced
 * by fixed numbers where the shuffled result matters.
 */
import { expect, test } from "vitest";
import { deviceFileItem, enrichWatchItem, itemFromLink, localFileMime, providerLabel, sharedFileItem } from "./item";
import { nextQueueIndex, previousQueueIndex } from "./queue";

test("a file plays by its type, or else by its name", () => {
  const types = [
    ["film.MKV", "", "video/x-matroska"],
    ["film.mkv", "video/mp4", "video/mp4"],
    ["song", "AUDIO/X-WAV", "audio/x-wav"],
    ["film.avi", "video/x-msvideo", ""],
    ["notes.txt", "text/plain", ""],
    ["drawing.svg", "image/svg+xml", ""],
    ["list.m3u8", "", ""],
  ] as const;
  // The name is compared along with the type so that a failing row can be told from the others.
  for (const [name, type, mime] of types) expect([name, localFileMime(name, type)]).toEqual([name, mime]);
  expect(deviceFileItem(new File([], "wave.gif"))).toMatchObject({
    kind: "gif",
    caps: { fullscreen: true, play: false },
  });
  const shared = { name: "a.mp4", mime: "video/mp4", size: 4 };
  // The type would do, but an address of this scheme is not among the loadable ones, so no item is
  // made.
  expect(sharedFileItem({ ...shared, src: "content://media/7" })).toBeNull();
  expect(sharedFileItem({ ...shared, src: "/_capacitor_file_/a.mp4" })?.local?.objectUrl).toBe(
    "/_capacitor_file_/a.mp4",
  );
});

test("what is found out about a link fills its gaps, and lets a page that is a film play", () => {
  const page = itemFromLink("https://films.example/evening");
  const song = itemFromLink("https://youtu.be/k3Xq9sLmW0a");
  if (!page || !song) throw new Error("Both are good links.");
  const meta = { title: "سهرة", duration: 60, kind: "video", contentType: "video/webm" };
  // The id stays the same although provider and mode change, so it is still the same opening.
  expect(enrichWatchItem(page, meta)).toMatchObject({
    id: page.id,
    providerId: "direct",
    mode: "native",
    playable: true,
    embedUrl: page.url,
    mime: "video/webm",
  });
  const known = enrichWatchItem(song, meta);
  // The findings say video here as well, but only an item of the "web" provider is turned into a
  // file; this one just gains its title and duration.
  expect(known).toMatchObject({ providerId: "youtube", title: "سهرة", duration: 60 });
  // Empty findings never wipe out what is already known.
  expect(enrichWatchItem(known, { title: "", duration: 0 })).toEqual(known);
});

test("a source is named for people", () => {
  expect(["vimeo", "device", "direct", "web", "elsewhere"].map(providerLabel)).toEqual([
    "Vimeo",
    "من جهازك",
    "رابط مباشر",
    "موقع",
    "elsewhere",
  ]);
});

test("a queue steps on, round or anywhere", () => {
  const plain = { shuffle: false, repeat: false };
  // Each row is count, index, mode and the expected place. A lone entry has no other to shuffle
  // to, so it ends, or starts over when repeat is on.
  const steps = [
    [0, 0, plain, -1],
    [3, 1, plain, 2],
    [3, 2, plain, -1],
    [3, 2, { ...plain, repeat: true }, 0],
    [1, 0, { shuffle: true, repeat: false }, -1],
    [1, 0, { shuffle: true, repeat: true }, 0],
  ] as const;
  for (const [count, index, mode, next] of steps) expect(nextQueueIndex(count, index, mode)).toBe(next);
  // Luck picks among the four others: 0.51 * 4 rounds down to 2, and from the current place 2
  // upwards one is added, giving 3. So the current entry never follows itself.
  const anywhere = [0, 0.26, 0.51, 0.99].map((luck) =>
    nextQueueIndex(5, 2, { shuffle: true, repeat: false }, () => luck),
  );
  expect(anywhere).toEqual([0, 1, 3, 4]);
  expect([previousQueueIndex(3, 2, false), previousQueueIndex(3, 0, false), previousQueueIndex(3, 0, true)]).toEqual([
    1, -1, 2,
  ]);
});
