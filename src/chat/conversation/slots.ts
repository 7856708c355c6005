import type { ComponentType } from "react";

// What plugs into a conversation. A new part is one entry in `slots`; an empty slot shows nothing, nor does its button.

export const slots: Slots = {};

export interface Slots {
  /** the microphone in the place of the send button, while nothing is written */
  VoiceRecorderButton?: ComponentType<VoiceRecorderProps>;
}

export interface VoiceRecorderProps {
  compact: true;
  disabled: boolean;
  onRecorded(file: File): void;
  onRecordingChange(isRecording: boolean): void;
  /** false when the text doesn't fit into the draft */
  onDictated?: ((text: string) => boolean) | undefined;
}
