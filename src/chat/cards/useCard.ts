import { useLayoutEffect, useState } from "react";
import { api, device } from "../../core/app";
import type { MessagePayload } from "../../core/records";
import { useStore } from "../../core/store";
import { serverClock } from "../../state/app";
import { type Card, type CardMessage, type CardView, createCard } from "./card";

export interface CardMessageProps {
  message: CardMessage;
  /** the person sent it */
  own: boolean;
}

export interface CardProps<Payload extends MessagePayload = MessagePayload>
  extends CardMessageProps,
    CardView<Payload> {
  card: Card<Payload>;
}

/** What a message carries, for as long as its card is drawn. */
export function useCard(message: CardMessage) {
  const make = () => createCard({ page: device.page, clock: serverClock, api }, message);
  const [card, setCard] = useState(make);
  // The server has confirmed the message and given it another id.
  if (card.id !== message.id) setCard(make);
  useLayoutEffect(() => card.take(message.payload), [card, message.payload]);
  return { card, ...useStore(card) };
}
