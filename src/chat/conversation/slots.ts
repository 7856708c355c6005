import type { ComponentType, ReactNode } from "react";
import type { AppUser, ChatScope, Person } from "../../core/records";
import type { Thread } from "../thread/types";

// What plugs into a conversation. A new part is one entry in `slots`; an empty slot shows nothing, nor does its button.

export const slots: Slots = { tools: [] };

export interface Slots {
  EmojiPanel?: ComponentType<EmojiPanelProps>;
  /** the microphone in the place of the send button, while nothing is written */
  VoiceRecorderButton?: ComponentType<VoiceRecorderProps>;
  ScheduleSendDialog?: ComponentType<ScheduleSendProps>;
  /** the people whose name is being typed behind an "@" */
  MentionPicker?: ComponentType<MentionPickerProps>;
  /** the chips of the writing-tools row, in their order */
  tools: ComponentType<ToolProps>[];
  /** looks at a text before it leaves, on the phone alone; a hook */
  useReview?(options: ReviewOptions): Review;
}

export interface EmojiPanelProps {
  onEmoji(emoji: string): void;
  /** receives the sticker's code */
  onSticker(code: string): void;
  onClose(): void;
}

export interface VoiceRecorderProps {
  compact: true;
  disabled: boolean;
  onRecorded(file: File): void;
  onRecordingChange(isRecording: boolean): void;
  /** false when the text doesn't fit into the draft */
  onDictated?: ((text: string) => boolean) | undefined;
}

export interface ScheduleSendProps {
  scope: ChatScope;
  scopeId: string;
  text: string;
  onScheduled(): void;
  onClose(): void;
}

export interface MentionPickerProps {
  groupId: string;
  meId: string;
  draft: string;
  caret: number;
  onPick(draft: string, caret: number): void;
}

export interface ToolProps {
  thread: Thread;
  profile: AppUser;
  peerName: string;
  onNavigateVoice?: ((target: string) => void) | undefined;
}

export interface ReviewOptions {
  /** the signed-in user's id and the chat's key */
  reviewKey: string;
  draft: string;
  isEditing: boolean;
  isAvailable: boolean;
  recipient?: { id: string; username?: string } | undefined;
  contacts?: Person[] | undefined;
}

export interface Review {
  /** Sends now, or once the person has confirmed. */
  request(send: () => void): void;
  /** its switches and warnings, drawn above the text box */
  notices: ReactNode;
}
