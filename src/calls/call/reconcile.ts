import type { CallRecord } from "../records";

/** What the server's record of a call means for this device. */
export type CallReconcileVerdict =
  | "none"
  /** the local call is over */
  | "ended"
  /** it is for another device, or over here already */
  | "ignore"
  /** it becomes or stays the local call */
  | "adopt"
  /** another device of the account has taken the call that rang here */
  | "answered-elsewhere"
  /** the call goes on at the server, but this device has no connection for it */
  | "lost";

interface Facts {
  server?: CallRecord | null;
  active?: Pick<CallRecord, "id" | "incoming" | "status"> | null;
  /** this device has a peer connection for its call */
  hasMedia: boolean;
  /** what this device answers to the call, as far as it has come */
  ownAnswer?: string | undefined;
  isOver(id: string): boolean;
}

export function reconcileCall({ server, active, hasMedia, ownAnswer, isOver }: Facts): CallReconcileVerdict {
  if (!server || server.status === "ended") return active ? "ended" : "none";
  if (isOver(server.id)) return "ignore";
  const isSame = active?.id === server.id;
  const isTaken = server.status === "accepted" && server.answer?.sdp !== ownAnswer;
  if (isSame && isTaken && active.incoming && active.status === "ringing") return "answered-elsewhere";
  if (isSame && hasMedia) return "adopt";
  if (server.status === "ringing") return server.incoming ? "adopt" : "ignore";
  if (!isSame) return "ignore";
  return active.incoming && active.status === "ringing" ? "answered-elsewhere" : "lost";
}
