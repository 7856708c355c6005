import { api, device, server, storage, whileSignedIn } from "../../core/app";
import { withinTime } from "../../core/device";
import { createLevelMeter } from "../../media/capture/speaking";
import { shrinkImageToJpeg } from "../../media/files/prepare/image";
import { toWav16k } from "../../media/files/prepare/wav";
import { inOwnLanguage } from "../../settings/language/builtIn";
import { languageBase } from "../../settings/language/language";
import { micConstraints } from "../../settings/media/audio";
import { readPrefs } from "../../settings/prefs/prefs";
import { createAssistant } from "./createAssistant";
import { createSpeaker, type Synthesis } from "./speaker";
import { recordUtterance as record, type UtteranceOptions } from "./utterance";

// The assistant's own set of what its screen, its talk and its task mode share, made once.

const TRANSCRIBE_MS = 60_000;
const MEASURED_SAMPLES = 1_024;

// Android's web view has none, whatever the types say.
const synthesis = (globalThis as { speechSynthesis?: Synthesis }).speechSynthesis;

export const speaker = createSpeaker({
  events: device.events,
  storage: device.storage,
  synthesis,
  utterance: (text) => new SpeechSynthesisUtterance(text),
  medium: new Audio(),
  language: languageBase,
});

/** What a recording says. */
export async function transcribe(recording: Blob, unwanted?: AbortSignal): Promise<string> {
  const body = await toWav16k(recording);
  const options = { method: "POST", headers: { "Content-Type": body.type || "audio/webm" }, body };
  const path = `/ai/transcribe?lang=${languageBase()}`;
  const { text } = await withinTime(
    device.clock,
    TRANSCRIBE_MS,
    (signal) => api<{ text: string }>(path, undefined, { ...options, signal }),
    unwanted,
  );
  return text.trim();
}

/** Records what one person says until they pause. `ensurePermission` comes before the first one. */
export const recordUtterance = (options: UtteranceOptions): Promise<File | null> =>
  record(
    {
      clock: device.clock,
      media: device.media,
      meter: (stream) => createLevelMeter(stream, MEASURED_SAMPLES),
      wishes() {
        const { noise } = readPrefs();
        // What is kept for music would keep a talk from ever ending.
        return micConstraints(noise === "music" ? "strong" : noise);
      },
    },
    options,
  );

export const assistant = createAssistant({
  device,
  storage,
  server,
  transcribe,
  shrink: shrinkImageToJpeg,
  speaker,
  language: languageBase,
  translate: inOwnLanguage,
});
whileSignedIn(assistant.start);
