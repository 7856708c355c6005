/*
 * Draws a row of stars and builds two views of a ticket's rating on it: one that asks for the
 * rating and sends it with a note, and one that only reads it. Passing a change handler is what
 * turns the stars from a picture into buttons. The choice and the note live in local state until
 * they are sent; the form gives way to the given stars once the ticket in the props carries a
 * rating.
 */
import { Star } from "lucide-react";
import { type CSSProperties, useState } from "react";
import { api } from "../../../core/app";
import type { Ticket } from "../../../core/records";
import type { Notify } from "../../../state/actions";
import { Pill } from "../../../ui/buttons";
import { TextArea } from "../../../ui/fields";
import { noI18n } from "../../../ui/noI18n";
import { Note, PanelSection } from "../../../ui/rows";
import { useTicketDeeds } from "./useTicketDeeds";
import "./TicketRating.css";

/**
 * Serves as the values, the keys and the order of the stars at once.
 */
const STARS = [1, 2, 3, 4, 5];
const GIVEN_PX = 22;

interface StarRatingProps {
  value: number;
  /** Without it the stars only show. */
  onChange?(value: number): void;
  size?: number;
}

export function StarRating({ value, onChange, size = 28 }: StarRatingProps) {
  const label = `التقييم ${value} من 5`;
  const style = { "--size": `${size}px` } as CSSProperties;
  // Lights all stars up to the value: with 3 these are stars 1, 2 and 3, while aria-checked below
  // holds for star 3 alone.
  const lit = (star: number) => (star <= value ? "is-lit" : undefined);
  if (!onChange)
    return (
      <span className="zv-support-stars" role="img" aria-label={label} style={style}>
        {STARS.map((star) => (
          <Star key={star} className={lit(star)} aria-hidden="true" />
        ))}
      </span>
    );
  return (
    <span className="zv-support-stars" role="radiogroup" aria-label={label} style={style}>
      {STARS.map((star) => (
        // biome-ignore lint/a11y/useSemanticElements: a star is a picture that one presses
        <button
          key={star}
          type="button"
          role="radio"
          aria-checked={star === value}
          aria-label={`${star} من 5`}
          onClick={() => onChange(star)}
        >
          <Star className={lit(star)} />
        </button>
      ))}
    </span>
  );
}

interface TicketRatingProps {
  ticket: Ticket;
  onRated(): Promise<unknown>;
  notify: Notify;
}

/** Whoever opened a ticket says how it went. */
export function TicketRating({ ticket, onRated, notify }: TicketRatingProps) {
  // 0 means nothing is chosen yet: no star is lit and the send button stays disabled, so a rating
  // sent by that button is 1 to 5.
  const [rating, setRating] = useState(0);
  const [note, setNote] = useState("");
  const { busy, error, perform } = useTicketDeeds(notify, onRated);
  // Stands after the hooks, since React needs the same hooks in the same order on each render. A
  // missing rating and a 0 both lead on to the form.
  if (ticket.rating)
    return (
      <PanelSection title="شكراً لتقييمك">
        <StarRating value={ticket.rating} size={GIVEN_PX} />
      </PanelSection>
    );

  const send = () =>
    perform({
      run: () => api("/tickets", { id: ticket.id, action: "rate", rating, note }),
      success: "شكراً لتقييمك.",
      failure: "تعذر إرسال التقييم.",
    });
  return (
    <PanelSection title="كيف كانت تجربتك مع الدعم؟" hint="تقييمك يساعدنا على تحسين الخدمة.">
      <StarRating value={rating} onChange={setRating} />
      <TextArea
        label="ملاحظة اختيارية"
        dir="auto"
        rows={3}
        maxLength={500}
        value={note}
        onChange={({ target }) => setNote(target.value)}
      />
      {error && <Note tone="error">{error}</Note>}
      <Pill kind="main" disabled={busy || rating === 0} onClick={() => void send()}>
        {busy ? "جارٍ الإرسال…" : "إرسال التقييم"}
      </Pill>
    </PanelSection>
  );
}

/** What the staff see of it. */
export function GivenRating({ ticket: { rating, rating_note } }: { ticket: Ticket }) {
  if (!rating) return null;
  return (
    <PanelSection title="تقييم العميل">
      <StarRating value={rating} size={GIVEN_PX} />
      {rating_note && (
        <p className="zv-note" dir="auto" {...noI18n(true)}>
          {rating_note}
        </p>
      )}
    </PanelSection>
  );
}
