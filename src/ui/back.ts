import { useEffect, useEffectEvent } from "react";
import { createStore, useStore } from "../core/store";

type BackAction = () => void;

const current = createStore<BackAction | null>(null);

/** While `handler` is a function, the top bar offers it as the way back. The latest screen to register wins. */
export function useBackAction(handler: BackAction | null): void {
  const runLatest = useEffectEvent(() => handler?.());
  const registers = handler !== null;
  useEffect(() => {
    if (!registers) return;
    const own = () => runLatest();
    current.set(() => own);
    return () => current.set((now) => (now === own ? null : now));
  }, [registers]);
}

export function useCurrentBackAction(): BackAction | null {
  return useStore(current);
}
