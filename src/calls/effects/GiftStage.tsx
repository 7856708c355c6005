/*
 * Takes the first waiting gift, finds its look and name in the catalogue, and lets Show play it
 * with a player loaded on demand. When Show ends, the gift is reported by its id, which lets the
 * next one move up.
 */
import { useState } from "react";
import { noI18n } from "../../ui/noI18n";
import { giftGlyph, giftName } from "./gifts";
import { useEffectsRoom } from "./room";
import { Show } from "./Show";

/** Shows every gift of the room, one after the other. */
export function GiftStage() {
  const { view, ctl } = useEffectsRoom();
  // Held here and not in Show, so that once an animation was given up, the gifts after it are
  // cards, too.
  const [onlyCards, setOnlyCards] = useState(false);
  const event = view.gifts[0];
  if (!event) return null;

  const item = view.catalog.find(({ id }) => id === event.gift);
  // A gift that isn't in the catalogue, perhaps because that isn't loaded, uses its own id as its
  // look.
  const look = item?.look ?? event.gift;
  const name = giftName(item);
  return (
    <Show
      id={event.id}
      scope="gift"
      // Whoever sent it sees it above the dialog that is still open.
      fromAfar={event.from.id === view.me?.id}
      glyph={giftGlyph({ look })}
      look={look}
      load={async () => {
        const { playGift } = await import("./gift/playGift");
        // Show's done wants a value, and the end of a gift's animation passes true.
        return (canvas, { lite, done }) => ({ stop: playGift(canvas, look, { lite, done: () => done(true) }) });
      }}
      onlyCards={onlyCards}
      onGiveUp={() => setOnlyCards(true)}
      onEnd={() => ctl.giftShown(event.id)}
    >
      <b {...noI18n(true)}>{event.from.name}</b>{" "}
      <span data-tpl="">{event.count > 1 ? `أرسل ${name} ×${event.count} إلى` : `أرسل ${name} إلى`}</span>{" "}
      <b {...noI18n(true)}>{event.to.name}</b>
    </Show>
  );
}
