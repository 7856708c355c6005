/*
 * Lays out the card of one badge type, whose fields are its props: the art, the label of its kind,
 * its meaning in the current badge language, and a fixed note on what a badge does not grant.
 */
import { noI18n } from "../../ui/noI18n";
import { Note } from "../../ui/rows";
import { BadgeArt } from "./BadgeArt";
import { BADGE_KIND_LABELS } from "./badgeNames";
import { type BadgeType, badgeLanguage } from "./badgeTypes";
import "./cards.css";

/** What a badge says of whoever carries it. */
export function BadgeCard(type: BadgeType) {
  return (
    <>
      <div className="zv-medal">
        <BadgeArt type={type} size={64} />
        <small>{BADGE_KIND_LABELS[type.kind]}</small>
        <p dir="auto" {...noI18n(true)}>
          {type.meaning[badgeLanguage()]}
        </p>
      </div>
      <Note>الشارة للتعريف فقط: لا تمنح صاحبها أي صلاحية، ولا تضمن سلامة التعامل معه.</Note>
    </>
  );
}
