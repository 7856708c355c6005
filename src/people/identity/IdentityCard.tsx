/*
 * Draws an identity card from the server's data: picture or initial, name, user name, tagline, QR
 * code, bio, number and the month it dates from. `IdentityCard` picks the style and lays out the
 * parts, and `Face` decides between the picture and the initial. The card keeps no unsaved changes
 * itself, so a caller can preview some by passing altered data.
 */
import { serverOrigin } from "../../core/app";
import { formatDate } from "../../settings/language/format";
import { languageBase } from "../../settings/language/language";
import { usePicture } from "../../ui/Avatar";
import { noI18n } from "../../ui/noI18n";
import { QrCode } from "../codes/QrCode";
import "./IdentityCard.css";

/**
 * Each id becomes a class name, "night" giving `is-night`, so the style sheet has to know it. The
 * first entry doubles as the fallback, so reordering changes what an unknown style looks like.
 */
export const IDENTITY_STYLES = [
  ["emerald", "زمردي"],
  ["night", "ليلي"],
  ["gold", "ذهبي"],
  ["ocean", "محيطي"],
  ["rose", "وردي"],
  ["sand", "رملي"],
] as const;

/** The card as the server issues it. */
export interface IdentityCardInfo {
  userId: string;
  hasAvatar: boolean;
  name: string;
  username: string;
  /** the person's own line under the name; may be empty */
  tagline: string;
  bio: string;
  /** as in "ZV-12345678" */
  publicId: string;
  since: number;
  /** of `IDENTITY_STYLES` */
  style: string;
}

interface IdentityCardProps {
  card: IdentityCardInfo;
  /** what its code leads to */
  link: string;
}

export function IdentityCard({ card, link }: IdentityCardProps) {
  const { name, username, tagline, bio, publicId, since } = card;
  // Only listed ids reach the class name: "gold" stays "gold", while an id that isn't in the list,
  // such as "neon", becomes "emerald".
  const [style] = IDENTITY_STYLES.find(([id]) => id === card.style) ?? IDENTITY_STYLES[0];
  return (
    <article className={`zv-idcard is-${style}`} aria-label={`بطاقة ${name}`}>
      <header>
        <b dir="ltr">ZORVA</b>
        <span>الهوية الرقمية</span>
      </header>
      <div className="zv-idcard-who" {...noI18n(true)}>
        <Face {...card} />
        <div>
          <b dir="auto">{name}</b>
          <small>
            <bdi dir="ltr">{`@${username}`}</bdi>
          </small>
          {tagline && <i dir="auto">{tagline}</i>}
        </div>
      </div>
      <QrCode text={link} label="رمز QR للبطاقة" quiet={2} />
      {bio && (
        <p dir="auto" {...noI18n(true)}>
          {bio}
        </p>
      )}
      <footer>
        <code dir="ltr">{publicId}</code>
        {/* Arabic in every language; the Arabic interface shapes its digits. */}
        <time {...noI18n(languageBase() !== "ar")}>{formatDate(since, { month: "long", year: "numeric" }, "ar")}</time>
      </footer>
    </article>
  );
}

/**
 * The initial is taken by code point, so an emoji at the start isn't cut in half: " sara" gives
 * "S", and a blank name gives "؟".
 */
function Face({ userId, hasAvatar, name }: IdentityCardInfo) {
  const { picture, fail } = usePicture(hasAvatar ? `${serverOrigin}/api/avatar/${encodeURIComponent(userId)}` : "");
  return (
    <span className="zv-idcard-face">{picture ? <img src={picture} alt="" onError={fail} /> : cardInitial(name)}</span>
  );
}

// not translated: it stands where no name is
const cardInitial = (name: string): string => [...name.trim()][0]?.toUpperCase() ?? "؟";
