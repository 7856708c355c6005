import { type ComponentProps, type SyntheticEvent, useEffect, useState } from "react";
import { Dialog } from "../../ui/Dialog";
import type { LazyScreen } from "../../ui/lazy";

const stop = (event: SyntheticEvent) => event.stopPropagation();

interface CardButtonProps<Props extends object> extends Omit<ComponentProps<"button">, "onClick" | "title"> {
  Card: LazyScreen<Props>;
  cardProps: Props;
  title: string;
  titleRaw?: boolean;
}

/** A button beside a name that opens a card. No press on either reaches the row or message around them. */
export function CardButton<Props extends object>(props: CardButtonProps<Props>) {
  const { Card, cardProps, title, titleRaw, ...button } = props;
  const [isOpen, setOpen] = useState(false);
  useEffect(() => void Card.preload(), [Card]);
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
        <span hidden onClick={stop} onPointerDown={stop} onContextMenu={stop}>
          <Dialog title={title} titleRaw={titleRaw} onClose={() => setOpen(false)}>
            <Card {...cardProps} />
          </Dialog>
        </span>
      )}
    </>
  );
}
