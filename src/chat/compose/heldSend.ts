import { useState } from "react";

/** A look at a text before it leaves, done on the phone alone. */
export interface Review<Finding> {
  available: boolean;
  /** its switch: off in every chat until the person turns it on there */
  enabled: boolean;
  /** why a send is being held; nothing while none is */
  finding: Finding | undefined;
  /** Sends now, or holds the send until it is confirmed. */
  request(send: () => void): void;
  confirm(send: () => void): void;
  cancel(): void;
  toggle(): void;
}

/** A switch that is on for one chat alone, and for no longer than it is open. */
export function useChatSwitch(reviewKey: string, available: boolean) {
  const [onFor, setOnFor] = useState<string>();
  const enabled = available && onFor === reviewKey;
  return { available, enabled, flip: () => setOnFor(enabled ? undefined : reviewKey) };
}

/** Holds a send for which `judge` finds a reason, as long as nothing changes of what the text was judged by. */
export function useHeldSend<Finding>(
  { available, enabled, flip }: ReturnType<typeof useChatSwitch>,
  judgedBy: readonly unknown[],
  judge: () => Finding | undefined,
): Review<Finding> {
  const [held, setHeld] = useState<{ judgedBy: readonly unknown[]; finding: Finding }>();
  const isCurrent = held?.judgedBy.every((fact, index) => fact === judgedBy[index]) === true;
  // It stays forgotten when the change is taken back.
  if (held && !isCurrent) setHeld(undefined);
  const finding = enabled && isCurrent ? held?.finding : undefined;
  const cancel = () => setHeld(undefined);
  return {
    available,
    enabled,
    finding,
    request(send) {
      const found = enabled ? judge() : undefined;
      setHeld(found && { judgedBy, finding: found });
      if (!found) send();
    },
    confirm(send) {
      cancel();
      if (finding) send();
    },
    cancel,
    toggle() {
      cancel();
      flip();
    },
  };
}
