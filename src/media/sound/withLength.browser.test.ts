/*
 * Tries `withLength` on a recording made by the browser itself. `record` films a changing canvas,
 * `open` loads a blob as far as its metadata, and the test compares the duration before and after,
 * then seeks.
 */
import { expect, it } from "vitest";
import { withLength } from "./withLength";

/** A second and a bit of a moving picture, as the browser records it. */
async function record(): Promise<Blob> {
  const canvas = document.createElement("canvas");
  const pen = canvas.getContext("2d") as CanvasRenderingContext2D;
  const recorder = new MediaRecorder(canvas.captureStream(30), { mimeType: "video/webm" });
  const parts: Blob[] = [];
  recorder.ondataavailable = ({ data }) => parts.push(data);
  // The last data event comes before the stop event, so waiting for this leaves `parts` complete.
  const stopped = new Promise((resume) => {
    recorder.onstop = resume;
  });
  recorder.start(200);
  const begin = performance.now();
  while (performance.now() - begin < 1_200) {
    // A captured canvas yields a new frame only when it is painted, hence the drawing in every
    // round.
    pen.fillRect(Math.random() * 200, 0, 50, 50);
    await new Promise(requestAnimationFrame);
  }
  recorder.stop();
  await stopped;
  return new Blob(parts, { type: "video/webm" });
}

async function open(recording: Blob): Promise<HTMLVideoElement> {
  const video = document.createElement("video");
  video.src = URL.createObjectURL(recording);
  await new Promise((resume, fail) => {
    video.onloadedmetadata = resume;
    video.onerror = fail;
  });
  return video;
}

it("lets one seek in a recording, and leaves other files as they are", async () => {
  const recording = await record();
  expect((await open(recording)).duration).toBe(Number.POSITIVE_INFINITY);

  const whole = await withLength(recording, 1.2);
  const video = await open(whole);
  expect([video.duration, whole.type]).toEqual([1.2, "video/webm"]);
  const sought = new Promise((resume) => {
    video.onseeked = resume;
  });
  video.currentTime = 0.8;
  await sought;
  expect(video.currentTime).toBeCloseTo(0.8);

  // The duration is there now, so the very same blob comes back and 5 is ignored.
  expect(await withLength(whole, 5)).toBe(whole);
  const text = new Blob(["no film"]);
  expect(await withLength(text, 5)).toBe(text);
});
