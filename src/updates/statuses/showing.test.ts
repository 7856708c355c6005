/*
 * Checks how a showing moves through statuses by time, by press and by tap, and where it begins.
 * The local show starts a showing on a test device and hands back its controls with spies for
 * onShow and onEnd. The cases let time go by with pass, so a limit is tested one millisecond
 * before it and again on it.
 */
import { expect, it, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createShowing } from "./showing";
import { filmMs, firstPlace, STATUS_PICTURE_MS, type StatusItem } from "./status";

const item = (kind: StatusItem["kind"], seen = false): StatusItem => ({
  id: kind,
  kind,
  text: "",
  created_at: 0,
  seen,
});
/**
 * ready compares by identity, so the cases have to hand it these very objects and not equal
 * copies.
 */
const [text, picture, film] = [item("text"), item("image"), item("video")];

function show(items: StatusItem[]) {
  const { device, pass, show } = createTestDevice();
  const [onShow, onEnd] = [vi.fn(), vi.fn()];
  const showing = createShowing(device, { items, first: 0, onShow, onEnd });
  const close = showing.start();
  // The finger is let go before the tap is judged, so a long press sets the timer off again and
  // only one under 400 ms also steps.
  const press = async (ms: number, by: 1 | -1) => {
    showing.press(device.clock.now());
    await pass(ms);
    showing.letGo("finger");
    showing.tap(by, device.clock.now());
  };
  return { showing, close, pass, show, press, onShow, onEnd, place: () => showing.get().place };
}

it("gives each status its time, from the moment it is there, up to the last", async () => {
  const { showing, pass, onShow, onEnd, place } = show([text, picture, film]);
  await pass(5_999);
  expect(place()).toBe(0);
  await pass(60_000); // the picture takes long to arrive
  expect(place()).toBe(1);
  showing.ready(picture, STATUS_PICTURE_MS);
  await pass(7_500);
  expect(place()).toBe(2);
  // filmMs caps 31 seconds at 30,000 ms, hence 29,999 and then 1.
  showing.ready(film, filmMs(31));
  await pass(29_999);
  expect(onEnd).not.toHaveBeenCalled();
  await pass(1);
  expect(onEnd).toHaveBeenCalledOnce();
  expect(onShow.mock.calls).toEqual([[text], [picture], [film]]);
});

it("rests under a finger: a picture then has its whole time again, a film the rest of it", async () => {
  const { showing, pass, press, place } = show([picture, film, text]);
  showing.ready(picture, 7_500);
  await pass(6_000);
  await press(30_000, 1); // too long for a tap
  // 6,000 of 7,500 ms had run, so the bar goes on from 0.8 while the picture gets all 7,500 again.
  expect(showing.get()).toMatchObject({ from: 0.8, ms: 7_500 });
  await pass(7_499);
  expect(place()).toBe(0);
  await pass(1);
  showing.ready(film, 10_000);
  await pass(4_000);
  await press(5_000, 1);
  // Ignored, as the time is already known. The film had reached 0.4, which leaves 6,000 of its
  // 10,000 ms; taking this call would start all 10,000 anew.
  showing.ready(film, 10_000);
  await pass(5_999);
  expect(place()).toBe(1);
  await pass(1);
  expect(place()).toBe(2);
});

it("steps by taps, and not back from the first", async () => {
  const { press, place, onEnd } = show([text, picture]);
  await press(100, -1);
  expect(place()).toBe(0);
  await press(100, 1);
  await press(100, -1);
  expect(place()).toBe(0);
  await press(100, 1);
  await press(100, 1);
  expect(onEnd).toHaveBeenCalledOnce();
});

it("shows nothing to nobody: it waits while the page is hidden or a dialog lies over it, and ends with its viewer", async () => {
  const { showing, close, pass, show: setVisible, place, onShow, onEnd } = show([text, picture, text]);
  setVisible(false);
  showing.hold("layer");
  await pass(60_000);
  // This lifts only the page's hold; the layer's still stops the clock.
  setVisible(true);
  await pass(60_000);
  expect(place()).toBe(0);
  showing.letGo("layer");
  await pass(6_000);
  expect(place()).toBe(1);

  showing.ready(picture, STATUS_PICTURE_MS);
  close();
  setVisible(false);
  setVisible(true);
  await pass(60_000);
  expect([onShow.mock.calls.length, onEnd.mock.calls.length]).toEqual([2, 0]);
});

// With all seen, findIndex gives -1, which is raised to 0. A start of 0 counts as asked for, and 4
// is cut to the last place.
it.each([
  [[true, false, false], undefined, 1],
  [[true, true], undefined, 0],
  [[true, false], 0, 0],
  [[true], 4, 0],
])("begins at the first new one, or where it should: seen %j, asked for %s", (seen, start, place) => {
  const items = seen.map((isSeen) => item("text", isSeen));
  expect(firstPlace(items, start)).toBe(place);
});
