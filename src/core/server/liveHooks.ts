import { useEffect, useReducer } from "react";
import { device, liveSocket } from "../app";

/** Keeps the live socket open while somebody is signed in and looks at the page. */
export function useLiveSocket(enabled: boolean): void {
  useEffect(() => {
    if (!enabled) return;
    const follow = (visible: boolean) => (visible ? liveSocket.start() : liveSocket.stop());
    follow(device.page.visible());
    const stopFollowing = device.page.onVisibility(follow);
    // The next try may be half a minute away.
    const stopWaking = device.network.onOnline(() => follow(device.page.visible()));
    return () => {
      stopFollowing();
      stopWaking();
      liveSocket.stop();
    };
  }, [enabled]);
}

/** Draws its component again when somebody types or the connection changes. */
export function useLiveRefresh(): void {
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const undo = [device.events.listen("typing", redraw), device.events.listen("live-state", redraw)];
    return () => {
      for (const stop of undo) stop();
    };
  }, []);
}
