import { type ComponentProps, type ReactNode, Suspense, type SyntheticEvent, useState } from "react";

const stop = (event: SyntheticEvent) => event.stopPropagation();

interface CardButtonProps extends Omit<ComponentProps<"button">, "onClick"> {
  /** what the button opens */
  card(close: () => void): ReactNode;
}

/** A button beside a name that opens a card. No press on either reaches the row or message around them. */
export function CardButton({ card, ...button }: CardButtonProps) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <button
        type="button"
        {...button}
        onClick={(event) => {
          event.stopPropagation();
          setOpen(true);
        }}
      />
      {isOpen && (
        // The card lies elsewhere on the page, yet its events come through here.
        // biome-ignore lint/a11y/noStaticElementInteractions: nothing happens on it, which is the point
        // biome-ignore lint/a11y/useKeyWithClickEvents: see above
        <span onClick={stop} onPointerDown={stop} onContextMenu={stop}>
          <Suspense>{card(() => setOpen(false))}</Suspense>
        </span>
      )}
    </>
  );
}
