/*
 * Lists a person's badges, each with its art, its name and, if there is one, its meaning in the
 * current badge language. useBadges gets the limit and does the choosing.
 */
import { noI18n } from "../../ui/noI18n";
import { BadgeArt } from "./BadgeArt";
import { badgeLanguage } from "./badgeTypes";
import { type BadgeHolder, useBadges } from "./useBadges";
import "./cards.css";

const MOST_LISTED = 6;

/** Somebody's badges with what they mean. */
export function BadgeList({ person }: { person: BadgeHolder }) {
  const badges = useBadges({ person, limit: MOST_LISTED });
  const language = badgeLanguage();
  // Without badges nothing is drawn, not even the labelled list. It stands after useBadges, as
  // hooks must run at every render.
  if (badges.length === 0) return null;
  return (
    <ul className="zv-group zv-badges" aria-label="الشارات">
      {badges.map((type) => (
        <li key={type.id} className="zv-row is-static" {...noI18n(true)}>
          <span className="zv-ico">
            <BadgeArt type={type} size={22} />
          </span>
          <span className="zv-txt">
            <b>{type.name[language]}</b>
            {type.meaning[language] && <small>{type.meaning[language]}</small>}
          </span>
        </li>
      ))}
    </ul>
  );
}
