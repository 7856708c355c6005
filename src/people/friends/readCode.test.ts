/*
 * Tests `readCode` with a faked camera, detector and page, and with a clock that `pass` moves by
 * hand. `setUp` starts reading at once and hands back the undo together with the spies.
 */
import { expect, it, vi } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { type Eye, NO_SCANNING, readCode } from "./readCode";

/** A camera that sees what `sights` says, look by look. */
function setUp(sights: (string | Error)[], eye: Partial<Eye> = {}) {
  const { device, pass, show } = createTestDevice();
  // One track serves every opening of the camera, so its stops add up across openings.
  const track = { stop: vi.fn() };
  const camera = vi.fn(async () => ({ getTracks: () => [track] }) as unknown as MediaStream);
  class Detector {
    async detect() {
      // Sights are used up in order; after the last one nothing is in sight any more.
      const sight = sights.shift() ?? "";
      if (sight instanceof Error) throw sight;
      return sight ? [{ rawValue: sight }] : [];
    }
  }
  const hear = { found: vi.fn(), failed: vi.fn() };
  const video = { play: async () => {} } as HTMLVideoElement;
  // `eye` is spread last so that a case can replace any part, even with undefined.
  const all = { clock: device.clock, page: device.page, media: { camera }, Detector, allow: async () => {}, ...eye };
  return { stop: readCode(all, video, hear), track, camera, hear, pass, show };
}

it("looks until a code is in sight, and lets the camera go", async () => {
  const { hear, track, pass } = setUp([new Error("no picture yet"), "", "https://zorva.example/?friend=sara"]);
  // Looks fall at 0, 300 and 600 ms. After 299 only the failing one has happened; 301 more reach
  // 600, where the third sees the code.
  await pass(299);
  expect(hear.found).not.toHaveBeenCalled();
  await pass(301);
  expect(hear.found).toHaveBeenCalledExactlyOnceWith("https://zorva.example/?friend=sara");
  expect(track.stop).toHaveBeenCalledOnce();
});

it.each<[string, Partial<Eye>, string]>([
  ["a phone that can't read codes", { Detector: undefined }, NO_SCANNING],
  ["a person who says no", { allow: () => Promise.reject(new Error("لا كاميرا.")) }, "لا كاميرا."],
])("tells of %s, and opens no camera", async (_, eye, reason) => {
  const { hear, camera, pass } = setUp([], eye);
  await pass(0);
  expect(hear.failed).toHaveBeenCalledExactlyOnceWith(reason);
  expect(camera).not.toHaveBeenCalled();
});

it("tells in the app's own words of a camera that doesn't open", async () => {
  const camera = () => Promise.reject(new DOMException("Could not start video source", "NotReadableError"));
  const { hear, pass } = setUp([], { media: { camera } });
  await pass(0);
  expect(hear.failed).toHaveBeenCalledExactlyOnceWith("تعذر فتح الكاميرا.");
});

it.each(["opens", "looks"])("closed while the camera %s, it lets it go and says nothing", async (moment) => {
  const { stop, hear, track, camera, pass } = setUp(["", "too late"]);
  if (moment === "looks") {
    // The second look is due at 300, so stopping at 200 has to cancel it before it sees "too
    // late".
    await pass(200);
    stop();
  } else {
    const open = camera.getMockImplementation();
    // This is still in time: reading has begun, but it awaits `allow` before it asks for the
    // camera. The stream then arrives after the undo and must be stopped on arrival.
    camera.mockImplementationOnce(async () => {
      stop();
      return open?.() as Promise<MediaStream>;
    });
  }
  await pass(1_000);
  expect(track.stop).toHaveBeenCalled();
  expect(hear.found).not.toHaveBeenCalled();
});

it("leaves the camera to whatever app comes in front, and looks on afterwards", async () => {
  const allow = vi.fn(async () => {});
  const { hear, track, camera, pass, show } = setUp(["", "sara"], { allow });
  await pass(200);
  show(false);
  expect(track.stop).toHaveBeenCalledOnce();
  await pass(10_000);
  expect(hear.found).not.toHaveBeenCalled();
  show(true);
  await pass(0);
  expect(hear.found).toHaveBeenCalledExactlyOnceWith("sara");
  show(false);
  show(true);
  await pass(1_000);
  // Once at the start and once on the return. After the code was found, hiding and showing the
  // page opens nothing.
  expect(camera).toHaveBeenCalledTimes(2);
  expect(allow).toHaveBeenCalledOnce();
});
