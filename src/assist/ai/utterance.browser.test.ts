/*
 * Runs recordUtterance against the browser's real audio, with an oscillator in place of a person.
 * Each test looks at both the outcome and the state of the track, since a microphone left open
 * would not show in the result.
 */
import { expect, test } from "vitest";
import { userEvent } from "vitest/browser";
import { browserClock } from "../../core/device/browser";
import { browserMedia } from "../../core/device/browserMedia";
import { createLevelMeter } from "../../media/capture/speaking";
import { recordUtterance } from "./utterance";

/** A microphone that hears a voice for so many seconds, and then nothing. */
async function createPhone(seconds: number) {
  await userEvent.click(document.body); // sound starts only after a person has touched the page
  const context = new AudioContext();
  // The oscillator runs all the time; this gain of 0 keeps it silent until a moment is scheduled.
  const loudness = new GainNode(context, { gain: 0 });
  const ear = new MediaStreamAudioDestinationNode(context);
  const voice = new OscillatorNode(context);
  voice.connect(loudness).connect(ear);
  voice.start();
  const { currentTime: now } = context;
  // For 1 second the voice sounds from 0.6 to 1.6 seconds after now, so there is silence before it
  // and the pause that ends the sentence after it.
  if (seconds > 0) loudness.gain.setValueAtTime(0.5, now + 0.6).setValueAtTime(0, now + 0.6 + seconds);
  const [track] = ear.stream.getAudioTracks();
  const phone = {
    clock: browserClock,
    media: { ...browserMedia, microphone: async () => ear.stream },
    meter: createLevelMeter,
    wishes: () => ({}),
  };
  // A stopped track is no longer "live".
  return { phone, isOpen: () => track?.readyState === "live" };
}

test("a sentence is a recording, silence is none, and the microphone closes after either", async () => {
  const speaker = await createPhone(1);
  const heard: string[] = [];
  const file = await recordUtterance(speaker.phone, { onSpeech: () => heard.push("speech") });
  expect(file?.name).toMatch(/^talk-\d+\.webm$/);
  expect([heard, speaker.isOpen()]).toEqual([["speech"], false]);

  const nobody = await createPhone(0);
  expect(await recordUtterance(nobody.phone, { gate: { noSpeechMs: 600 } })).toBeNull();
  expect(nobody.isOpen()).toBe(false);
});

test("who doesn't want it any more ends it at once", async () => {
  const { phone, isOpen } = await createPhone(5);
  const wish = new AbortController();
  // The voice lasts five seconds, so the wish ends in the middle of speech, from within the
  // recorder's own callback.
  const recording = recordUtterance(phone, { signal: wish.signal, onSpeech: () => wish.abort() });
  expect(await recording).toBeNull();
  expect(isOpen()).toBe(false);
  // The signal has already ended here, so null comes before a microphone is asked for.
  expect(await recordUtterance(phone, { signal: wish.signal })).toBeNull();
});
