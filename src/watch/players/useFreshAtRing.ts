import { useEffect, useState } from "react";
import { listen } from "../../core/events";

/** Grows when a call rings: a frame that takes no orders only falls silent when it is loaded afresh. */
export function useFreshAtRing(isMute = true): number {
  const [rings, setRings] = useState(0);
  useEffect(
    () => (isMute ? listen("audio-playing", (medium) => medium === null && setRings((now) => now + 1)) : undefined),
    [isMute],
  );
  return rings;
}
