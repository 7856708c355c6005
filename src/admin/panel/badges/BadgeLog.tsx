/*
 * Draws the history of badges as a list, in the order the entries come in. An entry says what was
 * done with which badge and to whom, then the terms before and after where the action has any, the
 * reason if one was given, and who did it when. Names and reasons are people's own words and are
 * marked so that they aren't translated.
 */
import type { BadgeType } from "../../../people/badges/badgeTypes";
import { noI18n } from "../../../ui/noI18n";
import { Note } from "../../../ui/rows";
import { Facts } from "../../kit/marks";
import { NOTHING, timeOrDash } from "../../kit/texts";
import { useMinute } from "../../kit/useMinute";
import type { BadgeLogEntry } from "./office";
import { BADGE_LOG_LABELS, badgeTermText } from "./tables";
import "./badges.css";

/** Those that change for how long somebody holds one. */
const WITH_TERMS = ["grant", "revoke", "change"];

interface BadgeLogProps {
  log: readonly BadgeLogEntry[];
  types: readonly BadgeType[];
}

/**
 * The log outlives what it speaks of: a badge that is no longer among `types` is shown by its id,
 * and an action without a label by its own name.
 */
export function BadgeLog({ log, types }: BadgeLogProps) {
  // Has to stay above the early return, because React needs the same hooks in the same order
  // whether the log is empty or not.
  useMinute();
  if (log.length === 0) return <Note>لا شيء في السجل بعد.</Note>;
  // `bdi` keeps a name in Latin letters from upsetting the order of the Arabic line around it. A
  // missing or empty text is passed on as it is, without an element.
  const words = (text: string | undefined) => text && <bdi {...noI18n(true)}>{text}</bdi>;
  return (
    <ol className="zv-list zv-badge-log" aria-label="سجل الشارات">
      {log.map(({ id, action, badge, targetName, before, after, reason, actorName, createdAt }) => (
        <li key={id}>
          <b>
            <Facts
              of={[
                BADGE_LOG_LABELS[action] ?? action,
                words(types.find((type) => type.id === badge)?.name.ar ?? badge),
                words(targetName),
              ]}
            />
          </b>
          {WITH_TERMS.includes(action) && (
            <small>
              <Facts of={[`قبل: ${badgeTermText(before)}`, `بعد: ${badgeTermText(after)}`]} />
            </small>
          )}
          {reason && (
            <p dir="auto" {...noI18n(true)}>
              {reason}
            </p>
          )}
          <small>
            <Facts of={[words(actorName || NOTHING), timeOrDash(createdAt)]} />
          </small>
        </li>
      ))}
    </ol>
  );
}
