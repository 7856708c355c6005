import type { CallRecord } from "../../../../src/calls/records";
import type { CallLogPayload } from "../../../../src/core/records";
import type { Desk } from "../../call";
import { addMessage, privateChatOf } from "../../chats";
import { records, type State } from "../../state";

export interface PlacedCall extends Pick<CallRecord, "id" | "mode" | "offer" | "answer" | "outcome"> {
  caller: string;
  callee: string;
  placedAt: number;
  /** 0 until then, as is the next */
  acceptedAt: number;
  endedAt: number;
  delivered: boolean;
  /** the two phones that are in it, with the last time that each has asked about it */
  phones: Map<string, { id: string; askedAt: number }>;
  /** who has removed it from their history */
  hiddenFrom: Set<string>;
}

/** Every call, oldest first. */
export const placedCalls = records<State, PlacedCall[]>(() => []);

type NewCall = Pick<PlacedCall, "id" | "caller" | "callee" | "mode" | "placedAt">;

export const newCall = (call: NewCall): PlacedCall => ({
  ...call,
  acceptedAt: 0,
  endedAt: 0,
  delivered: false,
  phones: new Map(),
  hiddenFrom: new Set(),
});

export const otherSide = ({ caller, callee }: PlacedCall, me: string) => (caller === me ? callee : caller);

/** What became of a call that is over, as its row in the chat and in the history says it. */
export function resultOf({ mode, outcome, acceptedAt, endedAt }: PlacedCall): CallLogPayload {
  if (!acceptedAt) return { type: "call", mode, outcome: outcome ?? "missed" };
  return { type: "call", mode, outcome: "completed", duration: Math.round((endedAt - acceptedAt) / 1000) };
}

export const tellBoth = (desk: Desk, { caller, callee }: PlacedCall) => desk.tell([caller, callee], { t: "call" });

export function endCall(desk: Desk, call: PlacedCall, outcome?: PlacedCall["outcome"]): void {
  Object.assign(call, { endedAt: desk.now(), outcome });
  addMessage(desk, privateChatOf(desk.state, call.caller, call.callee), call.caller, { payload: resultOf(call) });
  tellBoth(desk, call);
}
