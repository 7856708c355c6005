import type { ChatScope, Message } from "../../core/records";
import type { PendingMessage } from "../send/pending";
import type { BubbleActions, ShownRow } from "../thread/types";

export interface MessageBubbleProps extends Omit<ShownRow, "key"> {
  scope: ChatScope;
  scopeId: string;
  meId: string;
  meName: string;
  /** a path on the server */
  mePhoto: string;
  /** the other person of a private chat, else empty */
  peerName: string;
  actions: BubbleActions;
}

/** What the parts of a bubble are given. */
export interface BubblePartProps extends MessageBubbleProps {
  /** one that is still on its way has a phase */
  message: Message & Partial<Omit<PendingMessage, keyof Message>>;
  isOwn: boolean;
}
