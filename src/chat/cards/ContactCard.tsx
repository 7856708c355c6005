/*
 * Shows a shared contact's name and number, with a link that dials it and a button that saves it.
 * Saving runs through the card's `act`, which sets `busy` and puts a failure into `error`.
 */
import { ContactRound } from "lucide-react";
import type { ContactPayload } from "../../core/records";
import { noI18n } from "../../ui/noI18n";
import { CardButton, CardFrame } from "./CardFrame";
import { saveContact } from "./save";
import type { CardProps } from "./useCard";
import "./ContactCard.css";

/**
 * The dialling link keeps only digits and plus signs, so "+1 (555) 010-99" becomes "+155501099",
 * while the card shows the number as it was written. No `follow` is passed: a contact has no
 * answers to ask for.
 */
export function ContactCard({ message, card, payload, busy, error }: CardProps<ContactPayload>) {
  const { name, phone } = payload;
  return (
    <CardFrame type="contact" error={error}>
      <div className="v2-card-who">
        <span className="v2-card-mark" aria-hidden="true">
          <ContactRound />
        </span>
        <span>
          <b dir="auto" {...noI18n(true)}>
            {name}
          </b>
          <small dir="ltr" {...noI18n(true)}>
            {phone}
          </small>
        </span>
      </div>
      <div className="v2-card-acts">
        <a href={`tel:${phone.replace(/[^+\d]/g, "")}`} data-ui="">
          اتصال بالهاتف
        </a>
        <CardButton disabled={busy} onClick={() => card.act(() => saveContact(message.id, payload))}>
          حفظ جهة الاتصال
        </CardButton>
      </div>
    </CardFrame>
  );
}
