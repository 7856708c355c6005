import type { ScreenFrame } from "../../src/core/native/screen";

const SAMPLE_RATE = 48_000;
const SOUND_EVERY_MS = 100;
const HUM_HZ = 220;

type Options = Record<string, unknown>;

/** A phone with a clock on its screen and an app that hums. */
export function createScreen(fire: (event: "frame" | "audio", data: ScreenFrame) => void) {
  const canvas = document.createElement("canvas");
  let picture: ReturnType<typeof setInterval> | undefined;
  let sound: ReturnType<typeof setInterval> | undefined;

  function draw({ maxEdge, quality }: Options): void {
    const height = Number(maxEdge);
    const width = Math.round(height / 2);
    Object.assign(canvas, { width, height });
    const context = canvas.getContext("2d") as CanvasRenderingContext2D;
    context.fillStyle = "#17324d";
    context.fillRect(0, 0, width, height);
    context.fillStyle = "#fff";
    context.textAlign = "center";
    context.font = `${Math.round(width / 5)}px sans-serif`;
    context.fillText(new Date().toLocaleTimeString("en-GB"), width / 2, height / 3);
    const [, data] = canvas.toDataURL("image/jpeg", Number(quality) / 100).split(",");
    fire("frame", { data, width, height, hidden: false });
  }

  function hum(): void {
    const length = (SAMPLE_RATE * SOUND_EVERY_MS) / 1_000;
    const wave = (_: unknown, index: number) => 3_000 * Math.sin((2 * Math.PI * HUM_HZ * index) / SAMPLE_RATE);
    const bytes = new Uint8Array(Int16Array.from({ length }, wave).buffer);
    fire("audio", { data: btoa(String.fromCharCode(...bytes)) });
  }

  return {
    start(options: Options) {
      if (picture) throw new Error("screen busy");
      picture = setInterval(draw, 1_000 / Number(options.fps), options);
    },
    stop() {
      clearInterval(picture);
      clearInterval(sound);
      picture = undefined;
    },
    sound({ on }: Options) {
      clearInterval(sound);
      if (on && !picture) return { done: false, reason: "not-sharing" };
      if (on) sound = setInterval(hum, SOUND_EVERY_MS);
      return { done: true };
    },
    microphone: { done: true },
  };
}
