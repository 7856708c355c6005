/*
 * Joins a button to a lazily loaded card: the card is preloaded once the button is on the page,
 * and a press mounts it in a dialog with its own ConfirmHost. Closing unmounts it, so the card
 * starts afresh next time.
 */
import { type ComponentProps, useEffect, useState } from "react";
import { ConfirmHost } from "../../ui/ConfirmHost";
import { Dialog } from "../../ui/Dialog";
import type { LazyScreen } from "../../ui/lazy";

interface CardButtonProps<Props extends object> extends Omit<ComponentProps<"button">, "onClick" | "title"> {
  Card: LazyScreen<Props>;
  cardProps: Props;
  title: string;
  titleRaw?: boolean;
}

/** A button beside a name that opens a card. No press on either reaches the row or message around them. */
export function CardButton<Props extends object>(props: CardButtonProps<Props>) {
  // The title is for the dialog; left among the button's props it would become a tooltip.
  const { Card, cardProps, title, titleRaw, ...button } = props;
  const [isOpen, setOpen] = useState(false);
  // React would take a returned value for a cleanup, so void drops it.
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
        <ConfirmHost>
          <Dialog title={title} titleRaw={titleRaw} onClose={() => setOpen(false)}>
            <Card {...cardProps} />
          </Dialog>
        </ConfirmHost>
      )}
    </>
  );
}
