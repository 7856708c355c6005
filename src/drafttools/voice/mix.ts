/*
 * Decodes a notice and a phrase at one rate and writes them, with a pause between, as one mono WAV
 * file.
 */
import { base64ToBytes } from "../../core/base64";
import { announceClips } from "../../media/phrases/phrases";
import type { PhraseLanguage } from "../../media/phrases/texts";
import { decodeSound } from "../../media/sound/decode";
import { toInt16, writeWav } from "../../media/sound/wav";

const RATE = 24_000;
/**
 * At 24,000 frames a second this is 0.15 seconds.
 */
const PAUSE_FRAMES = 3_600;
const LONGEST_SECONDS = 12;

/** A phrase to be sent, behind the notice that its voice is synthetic. */
export async function mixSyntheticTranslation(ogg: string, language: PhraseLanguage): Promise<File> {
  const decode = (clip: string) => decodeSound(base64ToBytes(clip).buffer, RATE);
  const [notice, phrase] = await Promise.all([decode(announceClips[language]), decode(ogg)]);
  // An empty clip is refused as well. The pause isn't counted, so two clips of 12 seconds together
  // give a file of 12.15.
  if (!notice.length || !phrase.length || notice.duration + phrase.duration > LONGEST_SECONDS)
    throw new Error("translation-audio-duration");

  const start = notice.length + PAUSE_FRAMES;
  const [first, second] = [monoOf(notice), monoOf(phrase)];
  // Between the notice's end and `start` the first reader has run out and gives 0, which makes the
  // pause.
  const sample = (frame: number) => toInt16(frame < start ? first(frame) : second(frame - start));
  const sound = writeWav(RATE, 1, start + phrase.length, sample);
  return new File([sound], `zorva-synthetic-translation-${language}.wav`, { type: "audio/wav" });
}

/** Silence after its end. */
function monoOf(sound: AudioBuffer): (frame: number) => number {
  // With one channel both are the same and the mean changes nothing.
  const one = sound.getChannelData(0);
  const other = sound.getChannelData(sound.numberOfChannels - 1);
  return (frame) => ((one[frame] ?? 0) + (other[frame] ?? 0)) / 2;
}
