import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { browserClock } from "../../core/device/browser";
import { browserMedia } from "../../core/device/browserMedia";
import { createTestDevice } from "../../core/testDevice";
import { startDeviceSoundCapture } from "./deviceSound";
import { canShareScreen, startScreenCapture } from "./screen";
import { createLevelMeter } from "./speaking";

/**
 * `vi.mock` is moved above the imports, so what its factory uses has to be hoisted with it.
 */
const phone = vi.hoisted(() => ({ plugin: undefined as object | undefined }));
vi.mock("../../core/native/shell", () => ({
  isNativeShell: () => phone.plugin !== undefined,
  nativePlugin: () => phone.plugin,
}));

const device = { clock: browserClock, media: browserMedia };
const listeners = new Map<string, (data?: object) => void>();
const calls = { start: vi.fn(async () => {}), stop: vi.fn(async () => {}), sound: vi.fn() };
const fire = (event: string, data?: object) => listeners.get(event)?.(data);

beforeEach(() => {
  phone.plugin = {
    ...calls,
    async addListener(event: string, run: () => void) {
      listeners.set(event, run);
      return { remove: async () => void listeners.delete(event) };
    },
  };
});
// The screen test runs once for each pipeline and expects a single `stop`, so the counts must
// begin at zero.
afterEach(() => vi.clearAllMocks());

function picture(colour: string) {
  const canvas = Object.assign(document.createElement("canvas"), { width: 40, height: 60 });
  const context = canvas.getContext("2d") as CanvasRenderingContext2D;
  context.fillStyle = colour;
  context.fillRect(0, 0, 40, 60);
  return { data: canvas.toDataURL("image/jpeg").split(",")[1], width: 40, height: 60 };
}

/** What a viewer sees in the upper corner of the shared screen. */
function createViewer(stream: MediaStream) {
  const video = Object.assign(document.createElement("video"), { srcObject: stream, muted: true });
  void video.play();
  const context = new OffscreenCanvas(1, 1).getContext("2d") as OffscreenCanvasRenderingContext2D;
  return () => {
    context.drawImage(video, 0, 0);
    const [red = 0, green = 0] = context.getImageData(0, 0, 1, 1).data;
    // JPEG shifts colours a little, so ranges are compared. The paused card has a green of 16 and
    // counts as dark, while the CSS colour "green" has 128.
    return red > 150 ? "red" : green > 80 ? "green" : "dark";
  };
}

/** By then the app has decoded it, too. */
async function decoded({ data }: ReturnType<typeof picture>): Promise<void> {
  const image = new Image();
  image.src = `data:image/jpeg;base64,${data}`;
  // One pipeline decodes with an image element, the other with `createImageBitmap`. Waiting for
  // both gives a late picture its chance to appear wrongly.
  await image.decode();
  await createImageBitmap(image);
}

it.each([
  ["generator", 2],
  ["canvas", 0],
] as const)("the phone's screen is live as a track of the %s", async (pipeline, repeats) => {
  const { device: still, pass } = createTestDevice();
  const onEnded = vi.fn();
  // The test's clock replaces the browser's, so that `pass` sets off the repeats while decoding
  // and drawing stay real.
  const capture = await startScreenCapture({ ...device, clock: still.clock }, onEnded, { pipeline });
  const seen = createViewer(capture.stream);
  fire("frame", picture("red"));
  await expect.poll(seen).toBe("red");

  // The green picture was taken before the screen was hidden, but is ready only afterwards.
  const green = picture("green");
  fire("frame", green);
  fire("frame", { hidden: true, width: 40, height: 60 });
  await expect.poll(seen).toBe("dark");
  await decoded(green);
  await pass(5_000);
  // Written so far: the red picture and the card. The green one was dropped when its decoding
  // ended, and five seconds brought no repeat, because hiding also forgets the last picture.
  expect([seen(), capture.stats?.written]).toEqual(["dark", 2]);

  fire("frame", green);
  await expect.poll(seen).toBe("green");
  await pass(2_000);
  // Red, card and green make 3. The generator then repeats green after 1,000 and 2,000 ms, which
  // makes 5; a canvas keeps its picture and repeats nothing.
  expect(capture.stats).toMatchObject({ received: 4, hiddenFrames: 1, written: 3 + repeats, repeats });

  // The phone's own ending only tells `onEnded`. Track and listeners stay until `stop` is called.
  fire("stopped");
  expect(onEnded).toHaveBeenCalledOnce();
  capture.stop();
  expect(capture.stream.getTracks().map(({ readyState }) => readyState)).toEqual(["ended"]);
  await expect.poll(() => listeners.size).toBe(0);
  expect(calls.stop).toHaveBeenCalledOnce();
});

it("a refused screen leaves nothing behind", async () => {
  calls.start.mockRejectedValueOnce(new Error("busy"));
  await expect(startScreenCapture(device, () => {})).rejects.toThrow("busy");
  // Listeners are added before the phone is asked to start, so a refusal has to take them away
  // again.
  await expect.poll(() => listeners.size).toBe(0);
});

it("the sound of other apps is live, too, where the phone lets it be heard", async () => {
  calls.sound.mockResolvedValueOnce({ done: false, reason: "not-sharing" });
  await expect(startDeviceSoundCapture()).rejects.toThrow("not-sharing");

  calls.sound.mockResolvedValue({ done: true });
  const { track, stop } = await startDeviceSoundCapture();
  const meter = createLevelMeter(new MediaStream([track]));
  // A tenth of a second at 48,000 samples a second, swinging to about 0.6 of full loudness, well
  // above the 0.2 expected below.
  const noise = Int16Array.from({ length: 4_800 }, (_, index) => (index % 100 < 50 ? 20_000 : -20_000));
  const data = btoa(String.fromCharCode(...new Uint8Array(noise.buffer)));
  const level = () => {
    // Three bytes are one and a half samples. Such a piece must not keep the next one from being
    // heard.
    fire("audio", { data: btoa("odd") });
    fire("audio", { data });
    return meter?.read();
  };
  // The meter's audio context stands still until the page is clicked, so even loud noise reads as
  // 0 here.
  expect(level()).toBe(0);
  await userEvent.click(document.body);
  await expect.poll(level).toBeGreaterThan(0.2);
  meter?.close();
  stop();
  expect([track.readyState, calls.sound.mock.lastCall]).toEqual(["ended", [{ on: false }]]);
});

it("a browser shares the screen itself", async () => {
  phone.plugin = undefined;
  expect(canShareScreen(device)).toBe(true);
  const capture = await startScreenCapture(device, () => {});
  expect([capture.pipeline, capture.stream.getVideoTracks()[0]?.readyState]).toEqual(["browser", "live"]);
  capture.stop();
  // Without the plug-in the failure has the same name, even if the browser has a track generator.
  await expect(startDeviceSoundCapture()).rejects.toThrow("no-generator");
});
