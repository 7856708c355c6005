import { useEffect, useEffectEvent, useRef } from "react";

/** Loads when its screen opens, and once more when the network is back after that had failed. */
export function useLoading(load: () => unknown, hasFailed: boolean): void {
  const latest = useEffectEvent(() => void load());
  useEffect(() => latest(), []);
  useNetworkBack(load, hasFailed);
}

/** how often the network has come back */
let returns = 0;
addEventListener("online", () => {
  returns++;
});

/** Tries again when the network is back, and once for a failure that is only told after that. */
export function useNetworkBack(load: () => unknown, hasFailed: boolean): void {
  const latest = useEffectEvent(() => void load());
  const seen = useRef(returns);
  useEffect(() => {
    if (!hasFailed) return;
    const again = () => {
      seen.current = returns;
      latest();
    };
    if (seen.current !== returns) again();
    addEventListener("online", again);
    return () => removeEventListener("online", again);
  }, [hasFailed]);
}
