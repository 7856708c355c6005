import { useState } from "react";

/** A switch that is on for one chat alone, and for no longer than it is open. */
export function useChatSwitch(reviewKey: string, available: boolean) {
  const [onFor, setOnFor] = useState<string>();
  const enabled = available && onFor === reviewKey;
  return { available, enabled, toggle: () => setOnFor(enabled ? undefined : reviewKey) };
}

interface HeldSend<Finding> {
  /** why a send is being held; nothing while none is */
  finding: Finding | undefined;
  /** Sends now, or holds the send until it is confirmed. */
  request(send: () => void): void;
  confirm(send: () => void): void;
  cancel(): void;
}

/** Holds a send for which `judge` finds a reason, as long as nothing changes of what it was judged by. */
export function useHeldSend<Finding>(
  judgedBy: readonly unknown[],
  judge: () => Finding | undefined,
): HeldSend<Finding> {
  const [held, setHeld] = useState<{ judgedBy: readonly unknown[]; finding: Finding }>();
  const isCurrent = held?.judgedBy.every((fact, index) => fact === judgedBy[index]) === true;
  // It stays forgotten when the change is taken back.
  if (held && !isCurrent) setHeld(undefined);
  const finding = isCurrent ? held?.finding : undefined;
  const cancel = () => setHeld(undefined);
  return {
    finding,
    request(send) {
      const found = judge();
      setHeld(found && { judgedBy, finding: found });
      if (!found) send();
    },
    confirm(send) {
      cancel();
      if (finding) send();
    },
    cancel,
  };
}
