import type { Clock } from "../../core/device";
import type { Life } from "../../media/link/life";
import { ASSIST_IDLE_MS, ASSIST_IDLE_WARNING_MS } from "./limits";

interface IdleOptions {
  clock: Clock;
  life: Life;
  /** Who watches and talks needs the session too. */
  isTalking(): boolean;
  /** when it will end, or 0 when it won't */
  onWarning(endsAt: number): void;
  onIdle(): void;
}

/** Tells of a session that nobody uses. Gives what has to be called whenever somebody does. */
export function watchIdle({ clock, life, isTalking, onWarning, onIdle }: IdleOptions): () => void {
  let isWarned = false;
  let stop = () => {};

  function wait(ms: number, run: () => void): void {
    stop();
    stop = life.own(clock.after(ms, run));
  }
  function warn(): void {
    if (isTalking()) {
      begin();
      return;
    }
    isWarned = true;
    onWarning(clock.now() + ASSIST_IDLE_WARNING_MS);
    wait(ASSIST_IDLE_WARNING_MS, () => (isTalking() ? begin() : onIdle()));
  }
  function begin(): void {
    if (isWarned) onWarning(0);
    isWarned = false;
    wait(ASSIST_IDLE_MS, warn);
  }
  begin();
  return begin;
}
