import { isTransientFailure } from "../../chat/send/pending";
import type { Clock } from "../../core/device";
import type { Store } from "../../core/store";
import { type RoomView, roomErrorText } from "./view";

const READ_MS = 4_000;

export type RoomProblems = ReturnType<typeof createRoomProblems>;

/** Why something in a room failed. What only the network is to blame for leaves with the server's next good answer. */
export function createRoomProblems(clock: Clock, view: Store<RoomView>) {
  let passing: { text: string; since: number; readMs: number } | undefined;
  return {
    /** Whoever has pressed in vain has the time to read why. */
    tell(error: unknown, readMs = READ_MS): void {
      const text = roomErrorText(error);
      passing = isTransientFailure(error) ? { text, since: clock.now(), readMs } : undefined;
      view.set((now) => ({ ...now, error: text }));
    },
    /** The server has answered. */
    heard(): void {
      if (!passing || Math.abs(clock.now() - passing.since) < passing.readMs) return;
      const { text } = passing;
      passing = undefined;
      if (view.get().error === text) view.set((now) => ({ ...now, error: "" }));
    },
  };
}
