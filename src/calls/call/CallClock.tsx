import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { everyVisible } from "../../core/everyVisible";
import { useStore } from "../../core/store";
import { formatClock } from "../../media/voice/playback";
import { calls } from "../app";

/** How long the two have been talking. Only this line is drawn anew each second. */
export function CallClock() {
  const since = useStore(calls, ({ state }) => (state.step === "talking" ? state.since : 0));
  const [now, setNow] = useState(device.clock.now);
  useEffect(() => everyVisible(device, () => setNow(device.clock.now()), 1_000), []);
  return (
    <time className="cl2-clock" dir="ltr">
      {formatClock((now - since) / 1_000)}
    </time>
  );
}
