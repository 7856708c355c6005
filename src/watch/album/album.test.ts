/*
 * Drives the zoom store without a browser: the stage is a fixed 360 by 300, fingers are plain
 * points, and the time of each release is passed in. The last test covers the format and size
 * texts.
 */
import { expect, test } from "vitest";
import { createAlbumZoom } from "./albumZoom";
import { imageFormat, imageSize } from "./facts";

const open = () => createAlbumZoom(() => ({ width: 360, height: 300 }));
const at = (x: number, y = 100, id = 1) => ({ id, x, y });

test("a swipe turns the page of a whole picture, and moves a large one as far as it reaches", () => {
  const zoom = open();
  const drag = (dx: number, dy = 0, now = 1_000) => {
    zoom.press(at(200));
    zoom.move(at(200 + dx, 100 + dy));
    return zoom.release(at(200 + dx, 100 + dy), now);
  };
  // The limits are strict: 70 pixels across is not yet a swipe, and 50 down is already too
  // slanted.
  expect([drag(-71), drag(71), drag(-70), drag(-90, 50)]).toEqual([1, -1, undefined, undefined]);
  zoom.times(2);
  expect(drag(-900)).toBeUndefined();
  // At zoom 2 the picture is 360 wider than the stage, so it can shift 180 to either side.
  expect(zoom.get()).toEqual({ zoom: 2, x: -180, y: 0 });
  zoom.times(9);
  expect(zoom.get().zoom).toBe(6);
});

test("two quick taps enlarge and shrink it", () => {
  const zoom = open();
  const tap = (now: number) => {
    zoom.press(at(200));
    zoom.release(at(205), now);
    return zoom.get().zoom;
  };
  // The tap at 1279 comes 279 ms after the first and enlarges. That uses up the pair, so 1300
  // begins a new one, which 1500 completes by shrinking. A gap of exactly 280 is too long.
  expect([tap(1_000), tap(1_279), tap(1_300), tap(1_500), tap(2_000), tap(2_280)]).toEqual([1, 2.5, 2.5, 1, 1, 1]);
});

test("of two fingers the one that stays moves the picture on from where it is, and means nothing else", () => {
  const zoom = open();
  zoom.press(at(100));
  zoom.press(at(200, 100, 2));
  zoom.move(at(300, 100, 2));
  expect(zoom.get().zoom).toBe(2);
  zoom.release(at(300, 100, 2), 1_000);
  expect(zoom.get()).toEqual({ zoom: 2, x: 0, y: 0 });
  zoom.move(at(90));
  expect(zoom.get()).toEqual({ zoom: 2, x: -10, y: 0 });
  zoom.times(0.1);
  // Whole again and 90 pixels to the left, this would be a swipe, had there not been a second
  // finger.
  expect(zoom.release(at(10), 1_001)).toBeUndefined();
});

test("a picture tells what it is", () => {
  expect(["https://a.example/a.jpeg?x=1", "blob:a", "/a.b/c.png"].map((src) => imageFormat({ src }))).toEqual([
    "JPEG",
    "",
    "PNG",
  ]);
  expect([300, 1_048_576, 1_048_577].map(imageSize)).toEqual(["1 KB", "1024 KB", "1.0 MB"]);
});
