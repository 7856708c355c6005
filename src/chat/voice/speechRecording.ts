/** A recording that the speech engine may be able to write down. */
export interface SpeechRecording {
  blob: Blob;
  kind: "ogg" | "webm" | "wav";
}

const KINDS: Partial<Record<string, SpeechRecording["kind"]>> = {
  "audio/ogg": "ogg",
  "audio/opus": "ogg",
  "audio/webm": "webm",
  "audio/wav": "wav",
  "audio/wave": "wav",
  "audio/x-wav": "wav",
};
const LEAST_BYTES = 46;
const MAX_BYTES = { ogg: 2_000_000, webm: 2_000_000, wav: 12_000_000 };

/** `mime` in small letters, without parameters. */
export function speechRecording(blob: Blob, mime: string): SpeechRecording | undefined {
  const kind = KINDS[mime];
  return kind && blob.size >= LEAST_BYTES && blob.size <= MAX_BYTES[kind] ? { blob, kind } : undefined;
}
