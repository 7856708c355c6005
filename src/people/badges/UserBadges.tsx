/*
 * Draws the row of marks beside a name. UserBadges gets the badges from `useBadges`, passes the
 * raw staff identity to StaffEmblems, which parses it, and draws a Mark for each badge. `still`
 * goes down to both and decides whether they are plain images or buttons that open a card.
 */
import { useRemoteAppConfig } from "../../core/remoteConfig";
import { lazyScreen } from "../../ui/lazy";
import { noI18n } from "../../ui/noI18n";
import { BadgeArt } from "./BadgeArt";
import { type BadgeType, badgeLanguage } from "./badgeTypes";
import { CardButton } from "./CardButton";
import { StaffEmblems } from "./StaffEmblems";
import { type BadgeHolder, useBadges } from "./useBadges";
import "./marks.css";

const BadgeCard = lazyScreen(async () => (await import("./BadgeCard")).BadgeCard);

interface UserBadgesProps {
  person?: BadgeHolder | undefined;
  /** alone where only the id is known, as a message's sender */
  userId?: string | undefined;
  ids?: readonly string[] | undefined;
  size?: number;
  limit?: number;
  /** only marks, which leave every press to what holds them */
  still?: boolean;
}

/** The marks beside a name: staff emblems, then badges. */
export function UserBadges({ person, userId, ids, size = 15, limit, still = false }: UserBadgesProps) {
  const shown = useRemoteAppConfig(({ badgesShown }) => badgesShown);
  // `??` falls back on null and undefined alone, so a `limit` of 0 from the caller still wins over
  // the remote config.
  const badges = useBadges({ person, userId, ids, limit: limit ?? shown });
  const identity = person?.staffIdentity;
  // This return has to stay below the hooks, which React needs in the same order on every draw.
  if (badges.length === 0 && !identity) return null;
  return (
    <span className={still ? "zv-marks" : "zv-marks is-open"}>
      <StaffEmblems identity={identity} still={still} avatarUrl={person?.avatarUrl} />
      {badges.map((type) => (
        <Mark key={type.id} type={type} size={size} still={still} />
      ))}
    </span>
  );
}

function Mark({ type, size, still }: { type: BadgeType; size: number; still: boolean }) {
  const language = badgeLanguage();
  const name = type.name[language];
  // The meaning may be an empty string; the button's label is then the name alone, without a
  // colon.
  const meaning = type.meaning[language];
  const art = <BadgeArt type={type} size={size} />;
  if (still)
    return (
      <span role="img" aria-label={name} title={name} {...noI18n(true)}>
        {art}
      </span>
    );
  return (
    <CardButton
      className="zv-mark"
      aria-label={meaning ? `${name}: ${meaning}` : name}
      {...noI18n(true)}
      Card={BadgeCard}
      cardProps={type}
      title={name}
      titleRaw
    >
      {art}
    </CardButton>
  );
}
