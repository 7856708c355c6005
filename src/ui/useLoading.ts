import { useEffect, useEffectEvent } from "react";

/** Loads when its screen opens, and once more when the network is back after that had failed. */
export function useLoading(load: () => unknown, hasFailed: boolean): void {
  const latest = useEffectEvent(() => void load());
  useEffect(() => latest(), []);
  useNetworkBack(load, hasFailed);
}

/** Tries again when the network is back. */
export function useNetworkBack(load: () => unknown, hasFailed: boolean): void {
  const latest = useEffectEvent(() => void load());
  useEffect(() => {
    if (!hasFailed) return;
    const again = () => latest();
    addEventListener("online", again);
    return () => removeEventListener("online", again);
  }, [hasFailed]);
}
