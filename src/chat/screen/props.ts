import type { ReactNode } from "react";
import type { AccountFeatures, AppUser, GroupChat, Person, Relation } from "../../core/records";

export interface ConversationScreenProps {
  kind: "dm" | "group";
  person: Person | GroupChat;
  /** for which the chat is opened */
  message?: string | undefined;
  profile: AppUser;
  features: AccountFeatures;
  onBack(): void;
  onInfo?(): void;
  /** hides the app at once */
  onQuickPrivacy?(): void;
  onNavigateVoice?(target: string): void;
  relation?: Relation;
  /** the person may be called */
  canRing?: boolean;
  /** the person may be written to */
  canWrite?: boolean;
  onAnswered?(answer: "accept" | "reject"): void;
  reviewContacts?: Person[] | undefined;
  /** under the conversation */
  footer?: ReactNode;
}

export type ChatScreenDialog = "clear" | "block" | "report";
