/*
 * Shows an event with its time, place and description, three answers to choose from and ways to
 * save it. The card is followed while on the screen, so the counts come from the server and are
 * drawn again when they change. Answers, the calendar and the file all go through the card, which
 * does one thing at a time; `busy` disables their buttons meanwhile.
 */
import { CalendarDays } from "lucide-react";
import { isNativeShell } from "../../core/native/shell";
import type { EventPayload } from "../../core/records";
import { formatDateTime } from "../../settings/language/format";
import { noI18n } from "../../ui/noI18n";
import { CardButton, CardFrame, CardTitle } from "./CardFrame";
import { saveCardFile, saveToCalendar } from "./save";
import type { CardProps } from "./useCard";
import "./EventCard.css";

/**
 * The position of an answer is the choice sent to the server, so the order here must not change.
 * Counts are empty until the first reply, and a missing one shows as 0: [3, 1] gives 3, 1 and 0.
 */
const answersWith = ([coming, maybe, away]: number[]) => [
  `سأحضر · ${coming ?? 0}`,
  `ربما · ${maybe ?? 0}`,
  `لن أحضر · ${away ?? 0}`,
];

export function EventCard(props: CardProps<EventPayload>) {
  const { message, card, payload, responses, busy, choosing, error } = props;
  const { title, startsAt, place, description } = payload;
  // The same file is saved in the native shell and in a browser; only the label differs. The shell
  // also gets a button for its calendar.
  const saveFile = () => card.act(() => saveCardFile(message.id, "ics"));
  // startsAt must be a valid time, since toISOString throws on an invalid one. Among the answers,
  // `choosing` marks the one on its way, while aria-pressed follows `mine` and moves only once the
  // server's reply has been taken in.
  return (
    <CardFrame type="event" follow={card} error={error}>
      <CardTitle Icon={CalendarDays} title={title} />
      <time dateTime={new Date(startsAt).toISOString()}>
        {formatDateTime(startsAt, { dateStyle: "full", timeStyle: "short" })}
      </time>
      {[place, description].filter(Boolean).map((text) => (
        <p key={text} dir="auto" {...noI18n(true)}>
          {text}
        </p>
      ))}
      <div className="v2-event-answers">
        {answersWith(responses.counts).map((answer, choice) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: the answers have nothing but their place
            key={choice}
            type="button"
            className={choosing === choice ? "is-choosing" : undefined}
            aria-pressed={responses.mine === choice}
            disabled={busy}
            onClick={() => card.vote(choice)}
          >
            <span data-ui="" data-tpl="">
              {answer}
            </span>
          </button>
        ))}
      </div>
      <div className="v2-card-acts">
        {isNativeShell() && (
          <CardButton disabled={busy} onClick={() => card.act(() => saveToCalendar(payload))}>
            إضافة إلى التقويم
          </CardButton>
        )}
        <CardButton disabled={busy} onClick={saveFile}>
          {isNativeShell() ? "حفظ ملف الموعد" : "حفظ ملف التقويم"}
        </CardButton>
      </div>
    </CardFrame>
  );
}
