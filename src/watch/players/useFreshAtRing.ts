import { useEffect, useState } from "react";
import { listen, undoAll } from "../../core/events";

/** Grows when a call rings or the app is locked: a frame that takes no orders only falls silent when it is loaded afresh. */
export function useFreshAtRing(isMute = true): number {
  const [rings, setRings] = useState(0);
  useEffect(() => {
    if (!isMute) return;
    const start = () => setRings((now) => now + 1);
    return undoAll([listen("audio-playing", (medium) => medium === null && start()), listen("locked", start)]);
  }, [isMute]);
  return rings;
}
