/*
 * Paints the handset's current screen onto a canvas and sends it as JPEG frames at a steady rate,
 * with a hum as a second stream. The picture timer doubles as the sign that the screen is shared,
 * so sound can only be turned on while it runs. Ending the sharing stops both timers.
 */
import type { ScreenFrame } from "../../src/core/native/screen";
import { OWN_APP } from "../handset/handset";
import type { PhoneService } from "../handset/service";

const SAMPLE_RATE = 48_000;
const SOUND_EVERY_MS = 100;
const HUM_HZ = 220;

type Options = Record<string, unknown>;

/** What the phone's screen looks like to others, and an app that hums. What is its owner's alone is never in it. */
export function createScreen(
  { handset, pause, stop: endHelp }: Pick<PhoneService, "handset" | "pause" | "stop">,
  fire: (event: "frame" | "audio" | "stopped", data?: ScreenFrame) => void,
) {
  const canvas = document.createElement("canvas");
  let picture: ReturnType<typeof setInterval> | undefined;
  let sound: ReturnType<typeof setInterval> | undefined;

  function draw({ maxEdge, quality }: Options): void {
    const height = Number(maxEdge);
    // The screen is twice as tall as wide: a longest edge of 800 gives 400 by 800.
    const width = Math.round(height / 2);
    // While there is a reason to pause, only the size goes out and nothing is painted.
    if (pause()) {
      fire("frame", { width, height, hidden: true });
      return;
    }
    // Setting the size wipes the canvas and resets its context, so alignment and colours must be
    // set after it.
    Object.assign(canvas, { width, height });
    const context = canvas.getContext("2d") as CanvasRenderingContext2D;
    const { pkg, title, parts } = handset.show();
    const write = (text: string, top: number, size: number) => {
      context.font = `${Math.round(size * height)}px sans-serif`;
      context.fillText(text, width / 2, top * height, width * 0.9);
    };
    context.textAlign = "center";
    context.textBaseline = "middle";
    context.fillStyle = pkg === OWN_APP ? "#17324d" : "#edf1f4";
    context.fillRect(0, 0, width, height);
    context.fillStyle = pkg === OWN_APP ? "#fff" : "#1c232b";
    write(new Date().toLocaleTimeString("en-GB"), 0.03, 0.02);
    write(title, 0.09, 0.035);
    for (const { is, text, value, top, height: tall } of parts) {
      context.fillStyle = "#fff";
      if (is !== "text") context.fillRect(width * 0.04, top * height, width * 0.92, tall * height);
      context.fillStyle = is === "button" ? "#1c4e8a" : "#1c232b";
      // A password shows as one dot for each character; an empty field shows its label.
      write(is === "password" ? "•".repeat(value.length) || text : value || text, top + tall / 2, 0.025);
    }
    // The quality comes in percent, and only the base64 part after the comma is sent.
    const [, data] = canvas.toDataURL("image/jpeg", Number(quality) / 100).split(",");
    fire("frame", { data, width, height, hidden: false });
  }

  function hum(): void {
    // 4,800 samples hold exactly 22 waves of 220 Hz, so one piece joins the next without a jump.
    const length = (SAMPLE_RATE * SOUND_EVERY_MS) / 1_000;
    const wave = (_: unknown, index: number) => 3_000 * Math.sin((2 * Math.PI * HUM_HZ * index) / SAMPLE_RATE);
    const bytes = new Uint8Array(Int16Array.from({ length }, wave).buffer);
    fire("audio", { data: btoa(String.fromCharCode(...bytes)) });
  }

  function stop(): void {
    clearInterval(picture);
    clearInterval(sound);
    picture = undefined;
  }

  return {
    isShared: () => picture !== undefined,
    /** Its owner stops the sharing in Android itself. */
    takeBack(): void {
      if (!picture) return;
      // Stops first, so that whoever hears the event already finds the screen unshared.
      stop();
      fire("stopped");
      endHelp("screen-stopped");
    },
    answers: {
      start(options: Options) {
        if (picture) throw new Error("screen busy");
        picture = setInterval(draw, 1_000 / Number(options.fps), options);
      },
      stop,
      sound({ on }: Options) {
        // Clearing first keeps a repeated start from leaving two timers running.
        clearInterval(sound);
        if (on && !picture) return { done: false, reason: "not-sharing" };
        if (on) sound = setInterval(hum, SOUND_EVERY_MS);
        return { done: true };
      },
      microphone: { done: true },
    },
  };
}
