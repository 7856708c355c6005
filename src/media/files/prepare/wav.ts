/*
 * Decodes a recording, renders it through an offline audio context as one channel at SPEECH_RATE
 * and packs the samples as a WAV.
 */
import { decodeForSpeaker } from "../../sound/decode";
import { SPEECH_RATE } from "../../sound/mono16k";
import { toInt16, writeWav } from "../../sound/wav";

/** A recording as speech services take it; the recording itself when that fails. */
export async function toWav16k(recording: Blob, maxSeconds = 110): Promise<Blob> {
  try {
    const sound = await decodeForSpeaker(await recording.arrayBuffer());
    const seconds = Math.min(sound.duration, maxSeconds);
    // Rendering in this context does both the mixing down and the resampling. A length of 0 frames
    // would throw, so there is at least one.
    const offline = new OfflineAudioContext(1, Math.max(1, Math.floor(seconds * SPEECH_RATE)), SPEECH_RATE);
    const source = offline.createBufferSource();
    source.buffer = sound;
    source.connect(offline.destination);
    source.start();
    const samples = (await offline.startRendering()).getChannelData(0);
    const wav = writeWav(SPEECH_RATE, 1, samples.length, (frame) => Math.trunc(toInt16(samples[frame])));
    return new Blob([wav], { type: "audio/wav" });
  } catch {
    return recording;
  }
}
