import type { ComponentType } from "react";
import type { MessagePayload } from "../../core/records";
import { ContactCard } from "./ContactCard";
import { drawnKind } from "./drawable";
import { EventCard } from "./EventCard";
import { LocationCard } from "./LocationCard";
import { PollCard } from "./PollCard";
import { UnknownMessage } from "./UnknownMessage";
import { type CardMessageProps, type CardProps, useCard } from "./useCard";

type Kind = NonNullable<ReturnType<typeof drawnKind>>;
type CardOf<Type extends Kind> = ComponentType<CardProps<Extract<MessagePayload, { type: Type }>>>;

/** One entry for one kind of card. Calls have a row of their own in the place of a bubble. */
const CARDS: { [Type in Kind]: CardOf<Type> } = {
  location: LocationCard,
  contact: ContactCard,
  poll: PollCard,
  event: EventCard,
};

/** What a message carries in the place of a text or a file. */
export function MessageCard({ message, own }: CardMessageProps) {
  const shown = useCard(message);
  const kind = drawnKind(shown.payload);
  if (!kind) return <UnknownMessage follow={drawnKind(message.payload) !== undefined && shown.card} />;
  const Card = CARDS[kind] as ComponentType<CardProps>;
  return <Card message={message} own={own} {...shown} />;
}
