/*
 * Plays touches and wheel turns against the picture zoom without a page: the stage is a fixed size
 * and time is a counter, so taps are exactly as far apart as a test says. The tests cover swipes,
 * double taps with moving, pinching and the wheel, and read the outcome from get or from what
 * release returns.
 */
import { expect, test } from "vitest";
import { createPictureZoom } from "./pictureZoom";

/** A stage of 360 by 600 pixels. Every press comes a second after the last one, unless it says otherwise. */
function createPicture() {
  const zoom = createPictureZoom(() => ({ width: 360, height: 600 }));
  let at = 0;
  const press = (id: number, x: number, y: number, after = 1_000) => {
    at += after;
    zoom.press({ id, x, y, at });
  };
  const drag = (dx: number, dy: number) => {
    press(1, 200, 300);
    zoom.move({ id: 1, x: 200 + dx, y: 300 + dy, at });
    return zoom.release({ id: 1, x: 200 + dx, y: 300 + dy, at });
  };
  return { ...zoom, press, drag };
}

// The slope decides the second and third: 80 sideways must exceed 1.4 times the way down, which is
// 84 for 60 but 70 for 50.
test.each([
  [-50, 0, undefined],
  [-80, 60, undefined],
  [-80, 50, 1],
  [80, 0, -1],
  [0, 200, undefined],
])("a drag by %i and %i turns %s", (dx, dy, step) => {
  expect(createPicture().drag(dx, dy)).toBe(step);
});

test("two taps enlarge a picture, then it is moved as far as it reaches, and two more make it whole", () => {
  const picture = createPicture();
  const { get, press, drag, cancel } = picture;
  press(1, 100, 100);
  cancel(1);
  press(1, 100, 100, 299);
  cancel(1);
  expect(get()).toEqual({ scale: 2.5, x: 0, y: 0 });
  expect(drag(-100, 30)).toBeUndefined();
  expect(get()).toEqual({ scale: 2.5, x: -100, y: 30 });
  // From -100 this asks for -1000, but at 2.5 a stage 360 wide reaches 360 * 1.5 / 2 = 270.
  drag(-900, 0);
  expect(get().x).toBe(-270);
  press(1, 100, 100, 100);
  expect(get()).toEqual({ scale: 1, x: 0, y: 0 });
});

test("two fingers enlarge it up to six times and never below its size, and are no swipe", () => {
  const { get, press, move, release } = createPicture();
  press(1, 100, 100);
  press(2, 200, 100);
  const pinchTo = (x: number) => move({ id: 2, x, y: 100, at: 0 });
  pinchTo(250);
  expect(get().scale).toBe(1.5);
  pinchTo(900);
  expect(get().scale).toBe(6);
  pinchTo(120);
  expect(get()).toEqual({ scale: 1, x: 0, y: 0 });
  expect(release({ id: 2, x: 120, y: 100, at: 0 })).toBeUndefined();
  // The last finger ends 200 px from its start and still turns nothing, because the second finger
  // had ended the swipe.
  expect(release({ id: 1, x: 300, y: 100, at: 0 })).toBeUndefined();
});

test("a wheel enlarges it step by step", () => {
  const { get, wheel } = createPicture();
  wheel(true);
  wheel(true);
  expect(get().scale).toBeCloseTo(1.6);
  // Two turns undo the enlarging; the third would go below 1 and is held there.
  for (let turn = 0; turn < 3; turn++) wheel(false);
  expect(get().scale).toBe(1);
});
