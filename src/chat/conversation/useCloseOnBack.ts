import { useEffect, useEffectEvent } from "react";
import { listen } from "../../core/events";

/** While something is open, a step back closes it and goes no further. */
export function useCloseOnBack(isOpen: boolean, close: () => void): void {
  const closeLatest = useEffectEvent(close);
  useEffect(() => {
    if (!isOpen) return;
    return listen("back", (_, event) => {
      // A dialog above takes the step for itself.
      if (event.defaultPrevented) return;
      event.preventDefault();
      closeLatest();
    });
  }, [isOpen]);
}
