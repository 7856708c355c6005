export type BadgeEmblem = "seal" | "crown" | "guard" | "headset" | "star" | "gem";
export type BadgeColor =
  "blue" | "red" | "gold" | "green" | "purple" | "pink" | "cyan" | "silver" | "orange" | "rainbow";
type BadgeLanguage = "ar" | "en" | "tr";

/** What staff defined: a mark of who somebody is, which gives them no power. */
export interface BadgeType {
  id: string;
  kind: "verification" | "rank";
  icon: BadgeEmblem;
  color: BadgeColor;
  style: "premium" | "flat";
  name: Record<BadgeLanguage, string>;
  meaning: Record<BadgeLanguage, string>;
  minRole?: string;
  position: number;
  active: boolean;
  /** the signed-in member of staff may give it to people */
  canGrant: boolean;
}

export const BADGE_COLORS: Record<Exclude<BadgeColor, "rainbow">, string> = {
  blue: "#1976E9",
  red: "#E5384F",
  gold: "#D9A21B",
  green: "#168A58",
  purple: "#8953D8",
  pink: "#DC4D92",
  cyan: "#008C9C",
  silver: "#687687",
  orange: "#C86B22",
};
export const BADGE_COLOR_IDS = [...(Object.keys(BADGE_COLORS) as BadgeColor[]), "rainbow"] as const;
/** The colours of "rainbow", from corner to corner at even distances. */
export const BADGE_RAINBOW_STOPS = ["#E83A55", "#E9AD35", "#31B579", "#2686E4", "#A65DE4"] as const;

export const BADGE_EMBLEM_IDS: readonly BadgeEmblem[] = ["seal", "crown", "guard", "headset", "star", "gem"];

const LONGEST_TEXT = 200;

/** A badge as the server describes it; nothing when it can't be one. */
export function parseBadgeType(value: unknown): BadgeType | undefined {
  const { id, kind, icon, color, style, minRole, position, active, canGrant, ...texts } = fieldsOf(value);
  const name = readTexts(texts.name);
  if (typeof id !== "string" || !/^[\w-]{1,40}$/.test(id)) return undefined;
  if (kind !== "verification" && kind !== "rank") return undefined;
  if (!isOneOf(BADGE_EMBLEM_IDS, icon) || !isOneOf(BADGE_COLOR_IDS, color)) return undefined;
  if ((icon === "seal") !== (kind === "verification") || !name.ar) return undefined;
  return {
    id,
    kind,
    icon,
    color,
    style: style === "premium" ? style : "flat",
    name,
    meaning: readTexts(texts.meaning),
    ...(typeof minRole === "string" && { minRole }),
    position: Number(position) || 0,
    active: active !== false,
    canGrant: canGrant === true,
  };
}

const fieldsOf = (value: unknown): Record<string, unknown> =>
  typeof value === "object" && value !== null ? (value as Record<string, unknown>) : {};

const isOneOf = <Id extends string>(ids: readonly Id[], value: unknown): value is Id => ids.includes(value as Id);

/** A missing English text is the Arabic one, a missing Turkish text the English one. */
function readTexts(value: unknown): Record<BadgeLanguage, string> {
  const given = fieldsOf(value);
  const read = (language: BadgeLanguage, otherwise = "") => {
    const text = given[language];
    return (typeof text === "string" && text ? text : otherwise).slice(0, LONGEST_TEXT);
  };
  const ar = read("ar");
  const en = read("en", ar);
  return { ar, en, tr: read("tr", en) };
}

export type BadgeTypes = ReadonlyMap<string, BadgeType>;

/** What is shown of somebody's badges: verification first, and none that staff switched off. */
export function pickBadges(ids: readonly string[], types: BadgeTypes, limit = 2): BadgeType[] {
  const badges = ids.flatMap((id) => types.get(id) ?? []).filter(({ active }) => active);
  const isVerification = ({ kind }: BadgeType) => kind === "verification";
  return [...badges.filter(isVerification), ...badges.filter((badge) => !isVerification(badge))].slice(0, limit);
}

/** Badges bring their texts in these languages; in any other the Arabic one stands. */
export function badgeLanguage(): BadgeLanguage {
  const { lang } = document.documentElement;
  if (lang.startsWith("tr")) return "tr";
  return lang.startsWith("en") ? "en" : "ar";
}
