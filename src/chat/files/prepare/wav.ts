/**
 * Turns a recording into a mono WAV with 16,000 samples a second. The blob is decoded, an offline
 * context mixes and resamples it, and the samples are written behind a 44-byte header.
 */
const RATE = 16_000;
const HEADER_BYTES = 44;

/** A recording as speech services take it; the recording itself when that fails. */
export async function toWav16k(recording: Blob, maxSeconds = 110): Promise<Blob> {
  try {
    const sound = await decode(recording);
    const seconds = Math.min(sound.duration, maxSeconds);
    // An offline context refuses a length of zero, hence at least one frame; 110 seconds make
    // 1,760,000.
    const offline = new OfflineAudioContext(1, Math.max(1, Math.floor(seconds * RATE)), RATE);
    const source = offline.createBufferSource();
    source.buffer = sound;
    source.connect(offline.destination);
    source.start();
    const mono = await offline.startRendering();
    return new Blob([wavOf(mono.getChannelData(0))], { type: "audio/wav" });
  } catch {
    return recording;
  }
}

async function decode(recording: Blob): Promise<AudioBuffer> {
  const context = new AudioContext();
  try {
    // Without the await, the finally block would close the context before the decoding is done.
    return await context.decodeAudioData(await recording.arrayBuffer());
  } finally {
    context.close().catch(() => {
      // It plays nothing either way.
    });
  }
}

/** One channel of 16-bit samples. */
function wavOf(samples: Float32Array): Uint8Array<ArrayBuffer> {
  const bytes = new Uint8Array(HEADER_BYTES + samples.length * 2);
  const view = new DataView(bytes.buffer);
  const text = (at: number, letters: string) => bytes.set(new TextEncoder().encode(letters), at);
  text(0, "RIFF");
  // The size leaves out the eight bytes up to its own end; true means little-endian, as RIFF wants
  // it.
  view.setUint32(4, bytes.length - 8, true);
  text(8, "WAVEfmt ");
  view.setUint32(16, 16, true);
  view.setUint16(20, 1, true);
  view.setUint16(22, 1, true);
  view.setUint32(24, RATE, true);
  view.setUint32(28, RATE * 2, true);
  view.setUint16(32, 2, true);
  view.setUint16(34, 16, true);
  text(36, "data");
  view.setUint32(40, samples.length * 2, true);
  samples.forEach((sample, index) => {
    // Clamped first, because setInt16 would wrap a louder sample round to the other sign.
    view.setInt16(HEADER_BYTES + index * 2, Math.max(-1, Math.min(1, sample)) * 32_767, true);
  });
  return bytes;
}
