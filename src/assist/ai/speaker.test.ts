/*
 * Runs the speaker against a pretend speech synthesis that only collects the pieces it is given.
 * The tests play the phone's part by calling `onstart` and `onend` themselves, and watch the
 * speaker's state, the collected pieces and the promise of `speak`. A promise that is never
 * settled shows as a test that runs out of time.
 */
import { expect, it } from "vitest";
import { createTestDevice } from "../../core/testDevice";
import { createSpeaker } from "./speaker";

type Piece = Partial<SpeechSynthesisUtterance> & { text: string };

const voices = [
  { name: "Maged", lang: "ar-SA", voiceURI: "maged", localService: true, default: false },
  { name: "Salma Natural", lang: "ar-EG", voiceURI: "salma", localService: true, default: false },
] as SpeechSynthesisVoice[];

function createWorld(able = true) {
  const { device, keep } = createTestDevice();
  // `cancel` puts a new array here, so the world hands out a function; an array handed out once
  // would go stale.
  let said: Piece[] = [];
  const synthesis = {
    getVoices: () => voices,
    speak: (piece: Piece) => void said.push(piece),
    cancel() {
      said = [];
    },
    addEventListener: () => {},
    removeEventListener: () => {},
  };
  const speaker = createSpeaker({
    events: device.events,
    storage: device.storage,
    synthesis: able ? (synthesis as never) : undefined,
    // A plain object will do, because the speaker assigns the voice and the handlers onto whatever
    // it gets.
    utterance: (text) => ({ text }) as never,
    medium: {} as never,
    language: () => "ar",
  });
  const end = (piece?: Piece) => piece?.onend?.call(piece as never, {} as never);
  return { speaker, keep, end, events: device.events, said: () => said };
}

it("speaks piece by piece with the best voice, or the one that was chosen", async () => {
  const { speaker, said, end, keep } = createWorld();
  const spoken = speaker.speak("أهلاً! كيف الحال؟");
  expect(said().map(({ text, voice }) => [text, voice?.name])).toEqual([
    ["أهلاً!", "Salma Natural"],
    ["كيف الحال؟", "Salma Natural"],
  ]);
  said()[0]?.onstart?.call({} as never, {} as never);
  expect(speaker.get().isSpeaking).toBe(true);
  // The promise settles only with the last piece: two pieces, so two ends.
  for (const piece of [...said()]) end(piece);
  await spoken;
  expect(speaker.get().isSpeaking).toBe(false);

  speaker.choose("maged");
  void speaker.speak("نعم");
  expect([said()[0]?.voice?.name, keep.get("assistant:voice")]).toEqual(["Maged", "maged"]);
  // No voice has this address, so the speaker falls back to the best one. Speaking again first
  // cancels the "نعم" before it, which makes the new piece the first in the list.
  speaker.choose("gone");
  void speaker.speak("نعم");
  expect(said()[0]?.voice?.name).toBe("Salma Natural");
});

it("falls silent for a call and for any other sound, and whoever waits for it goes on", async () => {
  const { speaker, events, said } = createWorld();
  // The speaker compares with its own `medium` by identity, so null and another empty object both
  // count as foreign sound.
  for (const sound of [null, {} as HTMLMediaElement]) {
    const spoken = speaker.speak("كلام طويل. وأطول.");
    events.emit("audio-playing", sound);
    await spoken;
    expect(said()).toEqual([]);
  }
  const first = speaker.speak("واحد");
  const second = speaker.speak("اثنان");
  // The second `speak` stops the first, which settles its promise and empties the list; one piece
  // is left.
  await first;
  expect(said()).toHaveLength(1);
  speaker.stop();
  await second;
});

it("is done at once where there is nothing to say or no voice at all", async () => {
  // A reply that is only a code block leaves no pieces, so nothing is started that would have to
  // end.
  await createWorld().speaker.speak("```\ncode\n```");
  const mute = createWorld(false);
  await mute.speaker.speak("أهلاً");
  expect(mute.speaker.isAble).toBe(false);
});
