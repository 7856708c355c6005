import { useLayoutEffect, useState } from "react";
import { api, device } from "../../core/app";
import type { MessagePayload } from "../../core/records";
import { useStore } from "../../core/store";
import { type CardMessage, createCard } from "./card";

export interface CardProps<Payload extends MessagePayload = MessagePayload> {
  message: CardMessage<Payload>;
  /** the person sent it */
  own: boolean;
}

/** What a message carries, for as long as its card is drawn. */
export function useCard<Payload extends MessagePayload>(message: CardMessage<Payload>) {
  const make = () => createCard({ ...device, api }, message);
  const [card, setCard] = useState(make);
  // The server has confirmed the message and given it another id.
  if (card.id !== message.id) setCard(make);
  useLayoutEffect(() => card.take(message.payload), [card, message.payload]);
  return { card, ...useStore(card) };
}
