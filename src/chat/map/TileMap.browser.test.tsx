/*
 * Mounts the map in a real browser and works it with drags, clicks and wheel turns. The checks
 * read the page itself: the zoom level from a picture's address, the marker's place from its
 * rectangle, the picked place from the last call of `onPick`. Two ways of use are covered, a
 * marker fixed in the middle for picking and one that moves with the ground.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { show } from "../../ui/testScreen";
import { TileMap } from "./TileMap";

const HOME = { latitude: 35.5196, longitude: 35.7787 };

/**
 * A picture's address ends in zoom, column and row, so ".../15/x/y.png" gives 15. Without a
 * picture it is NaN.
 */
const zoomLevel = () => Number(document.querySelector<HTMLImageElement>(".zv-map img")?.src.split("/").at(-3));
const pin = () => document.querySelector(".zv-map-pin")?.getBoundingClientRect() ?? new DOMRect();
const press = (name: string) => page.getByRole("button", { name }).click();

function drag(x: number, y: number): Promise<void> {
  // The pictures have an empty `alt` and thus no such role: only the ground answers to it.
  const map = page.getByRole("img");
  const targetPosition = { x: 140 + x, y: 90 + y };
  return userEvent.dragAndDrop(map, map, { sourcePosition: { x: 140, y: 90 }, targetPosition });
}

test("a place is picked by moving the map under the marker, also around the earth", async () => {
  const onPick = vi.fn<(latitude: number, longitude: number) => void>();
  show(<TileMap latitude={0} longitude={-179.999} onPick={onPick} />);
  const before = pin();
  await drag(100, 50);
  expect(pin()).toEqual(before);
  const [latitude = 0, longitude = 0] = onPick.mock.lastCall ?? [];
  // At the first zoom, 16, the world is 256 * 2^16 pixels wide. Pulling the map down 50 of them
  // moves its middle about 0.00107° north.
  expect(latitude).toBeCloseTo((50 * 360) / (256 * 2 ** 16), 6);
  // Pulling 100 pixels to the right goes 0.00215° west, from -179.999 past the date line, and
  // comes out at 179.99885.
  expect(longitude).toBeCloseTo(180 - (100 * 360) / (256 * 2 ** 16) + 0.001, 6);

  await press("العودة إلى الموقع");
  expect(onPick.mock.lastCall?.[1]).toBeCloseTo(-179.999, 9);
});

test("where each picked place becomes the given one, no button offers the way back to it", async () => {
  const onPick = (latitude: number, longitude: number) => redraw(<TileMap {...{ latitude, longitude, onPick }} />);
  const { redraw, host } = show(<TileMap {...HOME} onPick={onPick} />);
  const first = host.querySelector("img")?.style.left;
  await drag(-40, 25);
  expect(host.querySelector("img")?.style.left).not.toBe(first);
  await expect.element(page.getByRole("button", { name: "العودة إلى الموقع" })).not.toBeInTheDocument();
});

test("the marker stays at its place while the map moves, and a new place brings the map to it", async () => {
  const { redraw } = show(<TileMap {...HOME} zoom={15} accuracy={100} markerLabel="البيت" live />);
  await expect.poll(() => zoomLevel()).toBe(15);
  const before = pin();
  await drag(-40, 25);
  // The marker should have moved by exactly the drag, (-40, 25). This is how far it is from there.
  const missed = () => Math.hypot(pin().x - before.x + 40, pin().y - before.y - 25);
  await expect.poll(missed).toBeLessThan(2);
  // The new place is gone to, but the new zoom isn't: that property counts only at the start.
  redraw(<TileMap {...HOME} latitude={35.6} zoom={12} accuracy={100} markerLabel="البيت" live />);
  expect(Math.abs(pin().x - before.x)).toBeLessThan(2);
  expect(zoomLevel()).toBe(15);
});

test("the zoom has two ends", async () => {
  show(<TileMap {...HOME} zoom={18} />);
  // The second press finds the map at its highest level and changes nothing.
  for (const level of [19, 19]) {
    await press("تكبير");
    expect(zoomLevel()).toBe(level);
  }
  await userEvent.wheel(page.getByRole("img"), { direction: "down", times: 1 });
  await expect.poll(zoomLevel).toBeLessThan(19);
});

test("what a dead network has left black comes once it is back", async () => {
  // No picture of a test's map is ever there: only what is said here counts as lost.
  const untold = (event: Event) => event.isTrusted && event.stopPropagation();
  // Errors that the browser itself reports are stopped on their way down, before the picture hears
  // them. An event made by the test has `isTrusted` false and passes.
  addEventListener("error", untold, true);
  onTestFinished(() => removeEventListener("error", untold, true));
  const { host } = show(<TileMap {...HOME} />);
  const [lost, loaded] = host.querySelectorAll("img");
  lost?.dispatchEvent(new Event("error"));
  // The loss counts only after the next render, so the event is sent until the picture has been
  // replaced.
  await vi.waitFor(() => {
    dispatchEvent(new Event("online"));
    expect(lost?.isConnected).toBe(false);
  });
  expect([host.querySelector("img")?.src, loaded?.isConnected]).toEqual([lost?.src, true]);
});

test("a map that only shows a place lets every touch through", async () => {
  const { host } = show(<TileMap {...HOME} interactive={false} />);
  const before = pin();
  await drag(50, 50);
  expect(pin()).toEqual(before);
  expect(host.querySelector("button")).toBeNull();
});
