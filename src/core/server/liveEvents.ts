/*
 * Routes each parsed event to the app's listeners and keeps the typing marks in between. A
 * "typing" event sets a mark and ends there; the others also go out as "live". Marks expire by
 * time, and `isTyping` clears old ones when asked.
 */
import { chatRef } from "../chatRef";
import type { Device } from "../device";
import type { LiveEvent } from "../records";

const TYPING_MARK_MS = 5_000;

/** Turns what the live socket brings into the app's events, and remembers who is typing. */
export function createLiveEvents({ clock, events }: Pick<Device, "clock" | "events">) {
  /** by chat, then by sender: when the mark expires */
  const typingMarks = new Map<string, Map<string, number>>();

  function routeLiveEvent(event: LiveEvent): void {
    switch (event.t) {
      case "typing": {
        const chat = chatRef(event.scope, event.scopeId);
        const marks = typingMarks.get(chat) ?? new Map<string, number>();
        typingMarks.set(chat, marks.set(event.from ?? "?", clock.now() + TYPING_MARK_MS));
        events.emit("typing");
        // Comes 100 ms after the mark's end, so that listeners asking `isTyping` then find it
        // expired.
        clock.after(TYPING_MARK_MS + 100, () => events.emit("typing"));
        return;
      }
      case "message":
        // A message takes away the marks of everybody in that chat, whoever sent it.
        if (typingMarks.delete(chatRef(event.scope, event.scopeId))) events.emit("typing");
        events.emit("push");
        break;
      case "read":
        events.emit("push");
    }
    events.emit("live", event);
  }

  function isTyping(scope: string, id: string): boolean {
    // Must be spelled as `chatRef` spells it, or no mark is found.
    const marks = typingMarks.get(`${scope}:${id}`);
    if (!marks) return false;
    for (const [sender, until] of marks) if (until <= clock.now()) marks.delete(sender);
    return marks.size > 0;
  }

  return { routeLiveEvent, isTyping };
}
