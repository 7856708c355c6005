import type { ComponentType } from "react";
import type { MessagePayload } from "../../../core/records";
import type { AttachDraft } from "./draft";

/** Something that is filled in and sent as a card. */
export interface AttachForm {
  title: string;
  Fields: ComponentType<FieldsProps>;
  /** What is sent, or why it can't be. */
  read(draft: AttachDraft, now: number): MessagePayload | string;
  /** what the button says, where it isn't just sending */
  sendLabel?(draft: AttachDraft): string | undefined;
}

export interface FieldsProps {
  draft: AttachDraft;
  onChange(change: Partial<AttachDraft> | ((now: AttachDraft) => Partial<AttachDraft>)): void;
  /** Asks the phone for something, one thing at a time; why it failed shows under the form. */
  ask(task: () => Promise<void>): void;
  /** the phone is being asked */
  busy: boolean;
}
