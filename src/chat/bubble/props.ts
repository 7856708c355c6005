import type { ChatScope } from "../../core/records";
import type { BubbleActions, ShownRow } from "../thread/types";
import type { BubbleMessage } from "./content";

export interface MessageBubbleProps extends Omit<ShownRow, "key"> {
  /** the next row is none of the same side's */
  endsRun: boolean;
  /** the row above is the other side's */
  isTurn: boolean;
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

/** What the parts of a bubble are given: nothing that only changes its frame. */
export interface BubblePartProps extends Omit<MessageBubbleProps, "endsRun" | "isTurn" | "picked"> {
  message: BubbleMessage;
  isOwn: boolean;
}
