import type { ComponentType } from "react";
import type { MessagePayload } from "../../core/records";
import { CardFrame } from "./CardFrame";
import { ContactCard } from "./ContactCard";
import { EventCard } from "./EventCard";
import { LocationCard } from "./LocationCard";
import { PollCard } from "./PollCard";
import type { CardProps } from "./useCard";

type Kind = MessagePayload["type"];
type CardOf<Type extends Kind> = ComponentType<CardProps<Extract<MessagePayload, { type: Type }>>>;

/** One entry for one kind of card. Calls have a row of their own in the place of a bubble. */
const CARDS: { [Type in Kind]?: CardOf<Type> } = {
  location: LocationCard,
  contact: ContactCard,
  poll: PollCard,
  event: EventCard,
};

/** What a message carries in the place of a text or a file. */
export function MessageCard({ message, own }: CardProps) {
  const { type } = message.payload;
  const Card = CARDS[type] as ComponentType<CardProps> | undefined;
  if (Card) return <Card message={message} own={own} />;
  return (
    <CardFrame type={type}>
      <p data-ui="">لا تعرض نسختك هذا النوع من الرسائل. حدّث التطبيق لتراه.</p>
    </CardFrame>
  );
}
