import { base64ToBytes } from "../../core/base64";
import { screenPlugin } from "../../core/native/screen";
import { undoListener } from "../../core/native/undoListener";
import { trackGenerator } from "./pictures";

const SAMPLE_RATE = 48_000;
const BYTES_PER_SAMPLE = 2;

export interface DeviceSoundCapture {
  track: MediaStreamTrack;
  stop(): void;
}

/**
 * The sound of the phone's other apps as a live track. Fails with "no-generator" outside the Android app and in old web
 * views, or with the phone's reason: "unsupported", "needs-permission", "not-sharing" or "failed".
 */
export async function startDeviceSoundCapture(): Promise<DeviceSoundCapture> {
  const plugin = screenPlugin();
  const Generator = trackGenerator<AudioData>();
  if (!plugin || !Generator || !("AudioData" in globalThis)) throw new Error("no-generator");
  const track = new Generator({ kind: "audio" });
  const writer = track.writable.getWriter();
  let timestamp = 0;

  function write(bytes: Uint8Array<ArrayBuffer>): void {
    const numberOfFrames = bytes.length / BYTES_PER_SAMPLE;
    const format = { format: "s16", sampleRate: SAMPLE_RATE, numberOfChannels: 1 } as const;
    const sound = new AudioData({ ...format, numberOfFrames, timestamp, data: bytes });
    timestamp += Math.round((numberOfFrames / SAMPLE_RATE) * 1_000_000);
    writer.write(sound).catch(() => sound.close());
  }

  const listener = plugin.addListener("audio", ({ data }) => {
    try {
      write(base64ToBytes(data));
    } catch {
      // A broken piece is a click, not the end.
    }
  });
  const release = () => {
    undoListener(listener)();
    writer.close().catch(ignore);
    track.stop();
  };

  const { done, reason } = await plugin.sound({ on: true }).catch(() => ({ done: false, reason: "failed" }));
  if (!done) {
    release();
    throw new Error(reason || "failed");
  }
  return {
    track,
    stop() {
      plugin.sound({ on: false }).catch(ignore);
      release();
    },
  };
}

/** What is over can't end twice. */
function ignore() {}
