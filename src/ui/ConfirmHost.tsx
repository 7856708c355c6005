import type { ReactNode, SyntheticEvent } from "react";

const keep = (event: SyntheticEvent) => event.stopPropagation();

/** Holds a dialog, which lies elsewhere on the page: presses in it are none on the message or row that opened it. */
export function ConfirmHost({ children }: { children: ReactNode }) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it hears nothing itself
    // biome-ignore lint/a11y/useKeyWithClickEvents: it hears nothing itself
    <span
      hidden
      onClick={keep}
      onPointerDown={keep}
      onPointerUp={keep}
      onPointerMove={keep}
      onPointerCancel={keep}
      onContextMenu={keep}
    >
      {children}
    </span>
  );
}
