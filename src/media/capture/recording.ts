import { device } from "../../core/app";
import { untilAborted } from "../../core/device";
import { pause } from "../../core/pause";
import { withPlaybackTimeout } from "../player/waiting";
import { withLength } from "../sound/withLength";

const SLICE_MS = 200;
const FIRST_PICTURE_MS = 4_000;

export type Recording = ReturnType<typeof createRecording>;

/** A film of what a stream shows and sounds like, with its length in it. Fails with "recorder" when the phone gives up. */
export function createRecording(stream: MediaStream, type: string, videoBitsPerSecond: number) {
  const recorder = device.media.recorder(stream, { mimeType: type, videoBitsPerSecond });
  const pieces: Blob[] = [];
  let startedAt = 0;
  let isBroken = false;
  let hasBegun = () => {};
  const begun = new Promise<void>((resolve) => {
    hasBegun = resolve;
  });
  recorder.ondataavailable = ({ data }) => {
    if (data.size === 0) return;
    pieces.push(data);
    hasBegun();
  };
  const ended = new Promise<void>((resolve) => {
    recorder.onstop = resolve;
    recorder.onerror = () => {
      isBroken = true;
      resolve();
    };
  });
  const stop = () => {
    if (recorder.state !== "inactive") recorder.stop();
  };
  return {
    start() {
      recorder.start(SLICE_MS);
      startedAt = performance.now();
    },
    /** Fails as soon as the phone has given up recording, which it may do without an error. */
    check() {
      if (isBroken || recorder.state !== "recording") throw new Error("recorder");
    },
    stop,
    async finish(unwanted: AbortSignal): Promise<Blob> {
      this.check();
      const seconds = (performance.now() - startedAt) / 1000;
      // A short film may be over before its first picture is written, and a recorder that is stopped then writes none.
      if (pieces.length === 0)
        await untilAborted(Promise.race([begun, ended, pause(device.clock, FIRST_PICTURE_MS)]), unwanted);
      stop();
      await withPlaybackTimeout(ended, unwanted);
      if (isBroken || pieces.length === 0) throw new Error("recorder");
      const [kind] = (recorder.mimeType || type).split(";");
      return withLength(new Blob(pieces, { type: kind }), seconds);
    },
  };
}
