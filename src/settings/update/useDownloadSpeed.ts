/*
 * Feeds the byte counts of a flow into speed samples kept in React state, and drops them when the
 * download phase ends.
 */
import { useEffect, useState } from "react";
import type { UpdateFlow } from "./flow";
import { addSpeedSample, EMPTY_SPEED, SPEED_WINDOW_MS } from "./speed";

const CHECK_MS = 2_000;

/** Bytes per second; 0 while nothing comes in. */
export function useDownloadSpeed({ phase, received = 0 }: UpdateFlow): number {
  const [speed, setSpeed] = useState(EMPTY_SPEED);
  const isDownloading = phase === "download";

  useEffect(() => {
    setSpeed((now) => (isDownloading ? addSpeedSample(now, performance.now(), received) : EMPTY_SPEED));
  }, [isDownloading, received]);

  // A stalled download brings no new count to trigger the effect above, so a timer clears the old
  // speed.
  useEffect(() => {
    if (!isDownloading) return;
    const timer = setInterval(() => {
      setSpeed((now) => {
        const last = now.samples.at(-1);
        return last && performance.now() - last.at > SPEED_WINDOW_MS ? EMPTY_SPEED : now;
      });
    }, CHECK_MS);
    return () => clearInterval(timer);
  }, [isDownloading]);

  return isDownloading ? speed.bps : 0;
}
