/*
 * Shows structured messages and links in a simple form, without votes, maps or previews. PlainCard
 * lets summaryOf turn a payload into an icon, a kind, a title and details, and draws them all in
 * the same way. PlainLink stands apart and draws the first link that firstLink accepts.
 */
import { CalendarDays, ChartNoAxesColumn, ExternalLink, type LucideIcon, MapPin, UserRound } from "lucide-react";
import type { MessagePayload } from "../../core/records";
import { formatDateTime } from "../../settings/language/format";
import { firstLink } from "./link";
import "./plain.css";

interface Summary {
  Icon: LucideIcon;
  kind: string;
  title: string;
  /**
   * May hold empty strings, such as an event without a place. They are dropped when drawn.
   */
  details: string[];
}

/** What a structured message is about. */
export function PlainCard({ message: { payload } }: { message: { payload?: MessagePayload | null } }) {
  // Without a payload, or with a type that summaryOf doesn't know, there is no card at all.
  const summary = payload && summaryOf(payload);
  if (!summary) return null;
  const { Icon, kind, title, details } = summary;
  return (
    <div className={`v2-message-card v2-plain-card v2-message-${payload.type}`}>
      <span className="v2-card-ico" aria-hidden="true">
        <Icon />
      </span>
      <span className="v2-card-text">
        <small data-ui="">{kind}</small>
        <b dir="auto">{title}</b>
        {details.filter(Boolean).map((detail) => (
          <span key={detail} dir="auto">
            {detail}
          </span>
        ))}
      </span>
    </div>
  );
}

/**
 * A type without a case, such as "call", runs out of the switch and gives undefined.
 */
function summaryOf(payload: MessagePayload): Summary | undefined {
  switch (payload.type) {
    case "location":
      return { Icon: MapPin, kind: payload.live ? "موقع مباشر" : "موقع", title: payload.label, details: [] };
    case "contact":
      return { Icon: UserRound, kind: "جهة اتصال", title: payload.name, details: [payload.phone] };
    case "poll":
      return { Icon: ChartNoAxesColumn, kind: "استطلاع", title: payload.question, details: payload.options };
    case "event": {
      const starts = formatDateTime(payload.startsAt, { dateStyle: "full", timeStyle: "short" });
      return { Icon: CalendarDays, kind: "موعد", title: payload.title, details: [starts, payload.place] };
    }
  }
}

/** Opens the link of a text outside the app. */
export function PlainLink({ text }: { text: string }) {
  const link = firstLink(text);
  if (!link) return null;
  return (
    <span className="v2-plain-link">
      <a href={link.href} target="_blank" rel="noopener noreferrer" dir="ltr">
        <ExternalLink aria-hidden="true" />
        <span>{link.hostname.replace(/^www\./, "")}</span>
      </a>
    </span>
  );
}
