import { base64ToBytes } from "../../core/base64";
import type { Clock } from "../../core/device";
import type { ScreenFrame } from "../../core/native/screen";

// not translated: it is part of the picture that the other side sees
export const PAUSED_CARD_TEXT = "المشاركة متوقفة مؤقتاً";

const STILL_MS = 900;
const REPEAT_EVERY_MS = 1_000;
const LONGEST_DECODE_MS = 2_000;
const SIZE = { width: 720, height: 1280 };

/** Turns the pictures that the phone sends into a live track. What was on the screen before it was hidden never follows. */
export interface Pictures {
  stream: MediaStream;
  show(frame: ScreenFrame): void;
  close(): void;
}

export interface ScreenCaptureStats {
  received: number;
  hiddenFrames: number;
  lastReceived: number;
  written: number;
  /** of those, written again because nothing new came */
  repeats: number;
  lastWritten: number;
}

interface TrackGenerator<Data> extends MediaStreamTrack {
  readonly writable: WritableStream<Data>;
}
type GeneratorClass<Data> = new (options: { kind: "audio" | "video" }) => TrackGenerator<Data>;

/** The track that data can be written into: web views have it, the standard types don't. */
export const trackGenerator = <Data>(): GeneratorClass<Data> | undefined =>
  (globalThis as { MediaStreamTrackGenerator?: GeneratorClass<Data> }).MediaStreamTrackGenerator;

export const hasVideoGenerator = (): boolean => "VideoFrame" in globalThis && trackGenerator() !== undefined;

/** Writes each picture as it is. A screen on which nothing moves sends nothing, so the last one is written again. */
export function createGeneratorPictures(clock: Clock, stats: ScreenCaptureStats): Pictures {
  const Generator = trackGenerator<VideoFrame>();
  if (!Generator) throw new Error("no-generator");
  const track = new Generator({ kind: "video" });
  const writer = track.writable.getWriter();
  let last: ImageBitmap | undefined;
  let isDecoding = false;
  /** grows with each card, and at the end */
  let era = 0;
  let isClosed = false;

  function write(picture: CanvasImageSource): void {
    if (isClosed) return;
    try {
      const frame = new VideoFrame(picture, { timestamp: Math.round(performance.now() * 1_000) });
      writer.write(frame).catch(() => frame.close());
      stats.written++;
      stats.lastWritten = clock.now();
    } catch {
      // The next picture is on its way.
    }
  }

  function forget(): void {
    era++;
    last?.close();
    last = undefined;
  }

  async function decode(data: string): Promise<void> {
    const begun = era;
    const picture = await createImageBitmap(new Blob([base64ToBytes(data)], { type: "image/jpeg" }));
    if (begun !== era) return picture.close();
    last?.close();
    last = picture;
    write(picture);
  }

  const stopRepeating = clock.every(REPEAT_EVERY_MS, () => {
    if (!last || clock.now() - stats.lastWritten <= STILL_MS) return;
    write(last);
    stats.repeats++;
  });

  return {
    stream: new MediaStream([track]),
    show({ data = "", hidden, width = SIZE.width, height = SIZE.height }) {
      if (hidden) {
        forget();
        const card = new OffscreenCanvas(Math.max(2, width), Math.max(2, height));
        drawPausedCard(card.getContext("2d"), card);
        return write(card);
      }
      // A slow phone shows fewer pictures, not later ones.
      if (isDecoding) return;
      isDecoding = true;
      decode(data)
        .catch(() => {
          // A broken picture: the track keeps the last one.
        })
        .finally(() => {
          isDecoding = false;
        });
    },
    close() {
      isClosed = true;
      stopRepeating();
      forget();
      writer.close().catch(() => {
        // It was closed with its track.
      });
    },
  };
}

export function createCanvasPictures(clock: Clock, stats: ScreenCaptureStats): Pictures {
  const canvas = Object.assign(document.createElement("canvas"), SIZE);
  const context = canvas.getContext("2d", { alpha: false });
  let decoding: { since: number } | undefined;
  let isHidden = false;

  function count(): void {
    stats.written++;
    stats.lastWritten = clock.now();
  }

  return {
    // At a fixed rate, a picture that comes too soon after another would be skipped, the card among them.
    stream: canvas.captureStream(),
    show({ data = "", hidden, width = SIZE.width, height = SIZE.height }) {
      if (hidden) {
        decoding = undefined;
        if (!isHidden) {
          drawPausedCard(context, canvas);
          count();
        }
        isHidden = true;
        return;
      }
      if (decoding && clock.now() - decoding.since < LONGEST_DECODE_MS) return;
      isHidden = false;
      const own = { since: clock.now() };
      decoding = own;
      const picture = new Image();
      const end = (draw: () => void) => () => {
        if (decoding !== own) return;
        decoding = undefined;
        draw();
      };
      picture.onerror = end(() => {});
      picture.onload = end(() => {
        if (canvas.width !== width || canvas.height !== height) Object.assign(canvas, { width, height });
        context?.drawImage(picture, 0, 0);
        count();
      });
      picture.src = `data:image/jpeg;base64,${data}`;
    },
    close() {
      decoding = undefined;
    },
  };
}

type Context = Pick<CanvasRenderingContext2D, "fillRect" | "fillText" | "fillStyle" | "font" | "textAlign">;

export function drawPausedCard(context: Context | null, { width, height }: { width: number; height: number }): void {
  if (!context) return;
  context.fillStyle = "#0b1020";
  context.fillRect(0, 0, width, height);
  context.fillStyle = "#cfd6ee";
  context.font = `${Math.round(width / 16)}px sans-serif`;
  context.textAlign = "center";
  context.fillText(PAUSED_CARD_TEXT, width / 2, height / 2);
}
