import type { Clock } from "../../core/device";
import type { Life } from "../../core/life";
import { ASSIST_IDLE_MS, ASSIST_IDLE_WARNING_MS } from "./limits";

interface IdleOptions {
  clock: Clock;
  life: Life;
  /** Who watches and talks needs the session too. */
  isTalking(): Promise<boolean>;
  /** when it will end, or 0 when it won't */
  onWarning(endsAt: number): void;
  onIdle(): void;
}

/** Tells of a session that nobody uses. Gives what has to be called whenever somebody does. */
export function watchIdle(options: IdleOptions): () => void {
  const { clock, life, onWarning, onIdle } = options;
  let isWarned = false;
  let stop = () => {};

  function wait(ms: number): void {
    stop();
    stop = life.own(clock.after(ms, () => void look()));
  }
  async function look(): Promise<void> {
    const mine = stop;
    const isTalking = await life.until(options.isTalking());
    // Somebody has done something meanwhile.
    if (stop !== mine) return;
    if (isTalking) begin();
    else if (isWarned) onIdle();
    else {
      isWarned = true;
      onWarning(clock.now() + ASSIST_IDLE_WARNING_MS);
      wait(ASSIST_IDLE_WARNING_MS);
    }
  }
  function begin(): void {
    if (isWarned) onWarning(0);
    isWarned = false;
    wait(ASSIST_IDLE_MS);
  }
  begin();
  return begin;
}
