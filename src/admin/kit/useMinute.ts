import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";

const MINUTE_MS = 60_000;

/** The phone's time in ms. It draws anew each minute, so that "two minutes ago" doesn't stand still. */
export function useMinute(): number {
  const [now, setNow] = useState(device.clock.now);
  useEffect(() => everyVisible(device, () => setNow(device.clock.now()), MINUTE_MS), []);
  return now;
}
