/*
 * Runs the watch state through sequences of events and checks what is on, what follows and which
 * files can be let go. `after` folds events over the first state with the real reducer, so each
 * test starts clean and needs no player or server.
 */
import { expect, test } from "vitest";
import { deviceFileItem, itemFromLink, type WatchMediaItem } from "../items/item";
import { libraryEntry } from "../library/entry";
import { albumOf, FIRST_STATE, leftBehind, nextPlace, playsInStage, reduceWatch, type WatchEvent } from "./state";

const link = (name: string) => itemFromLink(`https://films.example/${name}`) as WatchMediaItem;
const file = (name: string) => deviceFileItem(new File([], name)) as WatchMediaItem;
const after = (...events: WatchEvent[]) => events.reduce(reduceWatch, FIRST_STATE);

const entries = ["a", "b", "c"].map((name) => libraryEntry({ url: `https://films.example/${name}.mp4` }));
const [one, two] = [link("a.mp4"), link("b.mp4")];
const list = { entries, index: 2, mode: { shuffle: false, repeat: true } };

test("a list is stepped through until something else is opened", () => {
  const opened = after({ type: "open", item: one, list });
  expect(opened).toMatchObject({ page: "player", index: 2, entries });
  // The last of three places, with repeat on, leads back to the first.
  expect(nextPlace(opened)).toBe(0);

  const stepped = reduceWatch({ ...opened, page: "history" }, { type: "step", item: two, index: 0 });
  // A step keeps the page one is on. With `entries` the queue holds just the current item.
  expect(stepped).toMatchObject({ page: "history", index: 0, entries, queue: [two] });

  const other = reduceWatch(stepped, { type: "open", item: one });
  expect(other).toMatchObject({ entries: undefined, index: 0, queueMode: { repeat: false } });
  // The list is gone and the queue has one item without repeat, hence no next place.
  expect(nextPlace(other)).toBe(-1);
});

test("what the room puts on changes the film, not where one is", () => {
  const reading = after({ type: "open", item: one, list }, { type: "go", page: "history" });
  const sent = reduceWatch(reading, { type: "sent", item: two });
  expect(sent).toMatchObject({ page: "history", current: two, entries: undefined, isSent: true });
  // Closing leads home only from the player's page.
  expect(reduceWatch(sent, { type: "close" })).toMatchObject({ page: "history", current: undefined });
});

test("a late answer about another film changes nothing", () => {
  const state = after({ type: "open", item: one });
  // The very same object comes back, so nothing that compares states sees a change.
  expect(reduceWatch(state, { type: "replace", id: two.id, item: two })).toBe(state);
});

test("pictures opened together are an album; only what moves goes on in the dock", () => {
  const pictures = [file("a.png"), file("b.gif")];
  const [first = one] = pictures;
  const album = after({ type: "open", item: first, queue: pictures }, { type: "turn", index: 1 });
  // The queue itself is returned, not a copy.
  expect(albumOf(album)).toBe(pictures);
  expect(album.current).toBe(pictures[1]);
  // One film among the pictures is enough to make it no album.
  expect(albumOf(after({ type: "open", item: first, queue: [first, file("c.mp4")] }))).toBeUndefined();
  // The first three go on in the dock. The link to a page, the picture and the stream don't.
  const cases = [file("a.mp4"), file("a.mp3"), link("a.mp4"), link("evening"), first, link("a.m3u8")];
  expect(cases.map(playsInStage)).toEqual([true, true, true, false, false, false]);
});

test("a file is let go when nobody shows it any more", () => {
  const [kept, dropped] = [file("a.mp4"), file("b.mp4")];
  const before = after({ type: "open", item: kept, queue: [kept, dropped] });
  // The id changes, but the file's `objectUrl` is carried over, and that is what decides.
  const reloaded = reduceWatch(before, { type: "replace", id: kept.id, item: { ...kept, id: "new" } });
  expect(leftBehind(before, reloaded)).toEqual([]);
  const other = reduceWatch(reloaded, { type: "open", item: kept });
  // `kept` is still shown under its old id; only the other file has disappeared from both the
  // current item and the queue.
  expect(leftBehind(reloaded, other)).toEqual([dropped]);
});
