import type { SpokenTarget } from "../../media/speech/captions";
import type { SectionId, ToolFeature } from "../registry/tools";

/** A plain text message of the chat. */
export interface VisibleMessage {
  id: string;
  text: string;
}

/** The messages on screen. It is a new object whenever they change, so that what quotes one is looked at anew. */
export interface ScheduleReview {
  readVisible(): VisibleMessage[];
  /** whether the message still stands there, word for word */
  isCurrent(message: VisibleMessage): boolean;
  /** scrolls the chat to it */
  jump(id: string): void;
}

/** Everything that a chat does for its tools. Each tool gets the part of it that it asks for. */
export interface ToolHost extends Partial<ScheduleReview> {
  /** what is written in the composer */
  draft: string;
  /** Puts a text on a new line under the draft; without room for both it does nothing. */
  onAdd(text: string): void;
  onReplace(text: string): void;
  /** Opens the review of a file that is to be sent, and closes the drawer. */
  onFile?: ((file: File) => void) | undefined;
  accountId: string;
  /** the chat, as in "dm:…" */
  scopeKey: string;
  /** Leaves the chat for another page. */
  onNavigate?: ((target: SpokenTarget) => void) | undefined;
  adapter: ScheduleReview | undefined;
  /** closes the drawer */
  close(): void;
  /** the other person's name */
  recipient: string;
}

/** What a module's screen gets: one of its tools, and what it asks for of the chat. */
export type ToolProps<Section extends SectionId, Given extends keyof ToolHost = never> = Pick<ToolHost, Given> & {
  feature: ToolFeature<Section>;
};
