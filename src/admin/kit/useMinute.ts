import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { serverNow } from "../../state/app";

const MINUTE_MS = 60_000;

/** The server's time in ms. It draws anew each minute, so that "two minutes ago" doesn't stand still. */
export function useMinute(): number {
  const [now, setNow] = useState(serverNow);
  useEffect(() => everyVisible(device, () => setNow(serverNow()), MINUTE_MS), []);
  return now;
}
