/*
 * Holds one wish to answer, the newest, until the matching call takes it or a minute passes.
 * `requestAnswer` stores it before emitting the event, so a listener can take it at once. Ids are
 * compared in lower case.
 */
import { emit } from "../events";

export const CALL_ID_PATTERN = /^[0-9a-f-]{8,64}$/i;
export const LATCH_CALL_ID_PATTERN = CALL_ID_PATTERN;
export const asCallId = (value: unknown) => (typeof value === "string" && CALL_ID_PATTERN.test(value) ? value : "");

const ANSWER_WAITS_MS = 60_000;

/** Keeps the wish to answer a call until that call is known here. */
export function createAnswerLatch(now: () => number = Date.now, ttl = ANSWER_WAITS_MS) {
  let pending: { id: string; at: number } | undefined;

  function waiting(): string {
    const age = pending ? now() - pending.at : 0;
    // A negative age means the clock was set back, so the wait can't be measured and the wish is
    // dropped. An age of exactly `ttl` still counts.
    if (age < 0 || age > ttl) pending = undefined;
    return pending?.id ?? "";
  }

  return {
    waiting,
    request(callId: string): boolean {
      const id = asCallId(callId).toLowerCase();
      if (id) pending = { id, at: now() };
      return id !== "";
    },
    take(callId: string): boolean {
      const id = asCallId(callId).toLowerCase();
      if (!id || waiting() !== id) return false;
      pending = undefined;
      return true;
    },
  };
}

export const answerLatch = createAnswerLatch();

/** Somebody tapped "answer" in the call's notification. */
export function requestAnswer(callId: string): boolean {
  if (!answerLatch.request(callId)) return false;
  emit("call-answer");
  return true;
}
