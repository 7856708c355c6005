import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { useStore } from "../../core/store";
import { assistSession } from "../app";

/** What a screen shows of remote help, and what one can do there. */
export const useAssistSession = () => ({ view: useStore(assistSession), ctl: assistSession });

/** The phone's time in ms, drawn anew every second while it is wanted. */
export function useSecondTick(active: boolean): number {
  const [now, setNow] = useState(device.clock.now);
  useEffect(() => {
    if (!active) return;
    setNow(device.clock.now());
    return everyVisible(device, () => setNow(device.clock.now()), 1_000);
  }, [active]);
  return now;
}
