import { device, whileSignedIn } from "../../core/app";
import { decodeForSpeaker, decodeSound } from "../sound/decode";
import { computeWaveformPeaks, parseWaveform, serializeWaveform, type Waveform } from "./waveform";

interface Sound {
  /** of the first channel */
  samples: Float32Array;
  /** in seconds */
  duration: number;
}

interface CacheOptions {
  decode(recording: Blob): Promise<Sound>;
  /** Without these two it keeps nothing beyond this run. Each may throw. */
  read?(key: string): string | null;
  write?(key: string, value: string): void;
  remove?(key: string): void;
  /** how many waveforms it keeps */
  keep?: number;
  /** of a recording that it still decodes */
  maxBytes?: number;
}

const INDEX_KEY = "zorva.wave.index";
const entryKey = (key: string) => `zorva.wave.${key}`;

/** Decodes each recording once, one after another, and keeps what it looks like. */
export function createWaveformCache({
  decode,
  read,
  write,
  remove,
  keep = 400,
  maxBytes = 6 * 1024 * 1024,
}: CacheOptions) {
  /** the oldest first */
  const kept = new Map<string, Waveform>();
  /** A message on its way has no key yet. Once it has one, its recording is known by itself. */
  let decoded = new WeakMap<Blob, Waveform>();
  const pending = new Map<string, Promise<Waveform | null>>();
  let queue: Promise<unknown> = Promise.resolve();
  let wipes = 0;

  const storedKeys = () => read?.(INDEX_KEY)?.split("\n").filter(Boolean) ?? [];

  function hold(key: string, waveform: Waveform): void {
    kept.set(key, waveform);
    const [oldest] = kept.keys();
    if (kept.size > keep && oldest !== undefined) kept.delete(oldest);
  }

  function store(key: string, waveform: Waveform): void {
    if (!read || !write) return;
    try {
      const keys = [...storedKeys().filter((other) => other !== key), key];
      for (const old of keys.splice(0, Math.max(0, keys.length - keep))) remove?.(entryKey(old));
      // First, so that a wipe finds every entry, even if the device is full now.
      write(INDEX_KEY, keys.join("\n"));
      write(entryKey(key), serializeWaveform(waveform));
    } catch {
      // A full device: the recording is decoded again in the next run.
    }
  }

  function stored(key: string): Waveform | null {
    try {
      const waveform = parseWaveform(read?.(entryKey(key)) ?? "");
      if (waveform) hold(key, waveform);
      return waveform;
    } catch {
      return null;
    }
  }

  /** At once, or null. */
  function known(key: string, recording?: Blob): Waveform | null {
    const byKey = key ? (kept.get(key) ?? stored(key)) : null;
    return byKey ?? (recording && decoded.get(recording)) ?? null;
  }

  function remember(key: string, waveform: Waveform): void {
    if (!key || kept.has(key)) return;
    hold(key, waveform);
    store(key, waveform);
  }

  async function look(key: string, recording: Blob, began: number): Promise<Waveform | null> {
    try {
      const { samples, duration } = await decode(recording);
      const waveform = { peaks: computeWaveformPeaks(samples), duration };
      // What the last account was sent is not stored for the next.
      if (began === wipes) {
        decoded.set(recording, waveform);
        remember(key, waveform);
      }
      return waveform;
    } catch {
      return null;
    } finally {
      if (began === wipes) pending.delete(key);
    }
  }

  return {
    known,

    /** Null for what is too large or can't be decoded. */
    async of(key: string, recording: Blob): Promise<Waveform | null> {
      const ready = known(key, recording);
      if (ready) remember(key, ready);
      if (ready || recording.size > maxBytes) return ready;
      const decoding = pending.get(key);
      if (decoding) return decoding;
      const began = wipes;
      const waveform = queue.then(() => look(key, recording, began));
      queue = waveform;
      if (key) pending.set(key, waveform);
      return waveform;
    },

    wipe(): void {
      wipes++;
      kept.clear();
      decoded = new WeakMap();
      pending.clear();
      try {
        for (const key of storedKeys()) remove?.(entryKey(key));
        remove?.(INDEX_KEY);
      } catch {
        // The storage can't be reached, so nobody else reads it either.
      }
    },
  };
}

/** Few samples are enough for a few bars. */
export async function decodeAudioSamples(recording: Blob): Promise<Sound> {
  const sound = await decodeSound(await recording.arrayBuffer(), 8_000).catch(async () =>
    decodeForSpeaker(await recording.arrayBuffer()),
  );
  return { samples: sound.getChannelData(0), duration: sound.duration };
}

/** The app's own. */
export const voiceWaveforms = createWaveformCache({
  decode: decodeAudioSamples,
  read: device.storage.getItem,
  write: device.storage.setItem,
  remove: device.storage.removeItem,
});
whileSignedIn(() => voiceWaveforms.wipe);
