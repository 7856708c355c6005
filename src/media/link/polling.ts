import type { Clock } from "../../core/device";
import type { Undo } from "../../core/events";

interface PollingOptions {
  clock: Clock;
  ask(): Promise<void>;
  /** ms until the next time */
  pause(): number;
  /** The time has come, but there may be no use in it now. */
  isWorthwhile(): boolean;
  /** Nobody would listen to an answer now. Whoever wants one gets it afterwards. */
  isBusy(): boolean;
}

/** Asks again and again, one question at a time. What becomes known while one is under way is asked about behind it. */
export function createPolling({ clock, ask, pause, isWorthwhile, isBusy }: PollingOptions) {
  let isOn = false;
  let isAsking = false;
  let isWanted = false;
  let cancel: Undo = () => {};

  async function now(): Promise<void> {
    isWanted = true;
    if (isAsking) return;
    cancel();
    isAsking = true;
    while (isOn && isWanted && !isBusy()) {
      isWanted = false;
      await ask();
    }
    isAsking = false;
    plan();
  }

  function plan(): void {
    cancel();
    if (!isOn || isAsking || isBusy()) return;
    // When it is of no use, it rests until somebody asks.
    cancel = clock.after(isWanted ? 0 : pause(), () => void ((isWanted || isWorthwhile()) && now()));
  }

  return {
    now: () => void now(),
    /** Something has changed that decides when the next time is. */
    plan,
    start(): void {
      isOn = true;
      void now();
    },
    stop(): void {
      isOn = false;
      isWanted = false;
      cancel();
    },
  };
}
