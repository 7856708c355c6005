import { searchOf, searchText } from "../../../core/searchText";
import type { BadgeType } from "../../../people/badges/badgeTypes";
import { parseBadgeType } from "../../../people/badges/badgeTypes";
import type { AdminUserRow } from "../../../state/fresh/overview";
import { BADGE_GRANTER_OPTIONS, BADGE_TERMS, BADGE_TYPE_DEFAULTS } from "./tables";

const DAY_MS = 86_400_000;
const SHORTEST_SEARCH = 2;
const MOST_FOUND = 8;
const SHORTEST_PROOF = 3;

/** Does one thing; true when it was done. `done`: what follows from it. */
export type RunBadgeAction = (body: Record<string, unknown>, success: string, done?: () => void) => Promise<boolean>;

/** A badge of the chosen account. */
export interface HeldBadge {
  /** a type's id */
  badge: string;
  expired: boolean;
  expiresAt?: number | null;
  /** a name */
  grantedBy?: string;
  reason?: string;
}

export interface BadgeLogEntry {
  id: string;
  action: string;
  /** a type's id */
  badge: string;
  targetName?: string;
  before?: string;
  after?: string;
  reason?: string;
  actorName?: string;
  createdAt: number;
}

export interface OfficeAnswer {
  types: unknown[];
  held?: HeldBadge[];
  log?: BadgeLogEntry[];
  canManageTypes?: boolean;
}

export interface OfficeView {
  types: BadgeType[];
  held: HeldBadge[];
  log: BadgeLogEntry[];
  canManageTypes: boolean;
}

export const readOffice = ({ types, held = [], log = [], canManageTypes }: OfficeAnswer): OfficeView => ({
  types: types.flatMap((type) => parseBadgeType(type) ?? []),
  held,
  log,
  canManageTypes: canManageTypes === true,
});

const holdersLike = searchOf(({ name, username = "", id }: AdminUserRow) => `${name} ${username} ${id}`);

export const findHolders = (users: readonly AdminUserRow[], search: string): AdminUserRow[] =>
  searchText(search).length < SHORTEST_SEARCH ? [] : users.filter(holdersLike(search)).slice(0, MOST_FOUND);

/** What somebody fills in to give a badge. */
export interface GrantForm {
  /** a type's id, or empty */
  badge: string;
  term: (typeof BADGE_TERMS)[number]["id"];
  reason: string;
}

export const NO_GRANT: GrantForm = { badge: "", term: "0", reason: "" };

/** Nobody is verified without a word on how. */
export const isGrantable = ({ reason }: GrantForm, { kind }: BadgeType): boolean =>
  kind !== "verification" || reason.trim().length >= SHORTEST_PROOF;

export function grantBody({ badge, term, reason }: GrantForm, userId: string, now: number) {
  const days = BADGE_TERMS.find(({ id }) => id === term)?.days ?? 0;
  return { action: "grant", userId, badge, reason, ...(days > 0 && { expiresAt: now + days * DAY_MS }) };
}

type Granter = (typeof BADGE_GRANTER_OPTIONS)[number][0];

export interface TypeForm extends Pick<BadgeType, "kind" | "icon" | "color" | "style" | "active"> {
  /** empty for a new one */
  id: string;
  /** tells one new badge from the next */
  opened: object;
  nameAr: string;
  nameEn: string;
  nameTr: string;
  meaningAr: string;
  meaningEn: string;
  meaningTr: string;
  minRole: Granter;
}

export const newTypeForm = (): TypeForm => ({ id: "", opened: {}, ...BADGE_TYPE_DEFAULTS });

export function typeFormOf({ id, kind, icon, color, style, name, meaning, minRole, active }: BadgeType): TypeForm {
  const granter = BADGE_GRANTER_OPTIONS.find(([role]) => role === minRole)?.[0] ?? "admin";
  return {
    ...{ id, opened: {}, kind, icon, color, style, active, minRole: granter },
    ...{ nameAr: name.ar, nameEn: name.en, nameTr: name.tr },
    ...{ meaningAr: meaning.ar, meaningEn: meaning.en, meaningTr: meaning.tr },
  };
}

/** The seal is for verification, and verification has no other sign. */
export function withKind(form: TypeForm, kind: BadgeType["kind"]): TypeForm {
  if (kind === "verification") return { ...form, kind, icon: "seal" };
  return { ...form, kind, icon: form.icon === "seal" ? "star" : form.icon };
}

export function typeBody({ id, kind, icon, color, style, minRole, active, ...texts }: TypeForm) {
  const { nameAr, nameEn, nameTr, meaningAr, meaningEn, meaningTr } = texts;
  return {
    action: "type-save",
    ...(id && { id }),
    ...{ kind, icon, color, style, minRole, active },
    name: { ar: nameAr, en: nameEn, tr: nameTr },
    meaning: { ar: meaningAr, en: meaningEn, tr: meaningTr },
  };
}

/** All ids, with this one a place earlier (−1) or later (1); nothing when there is no such place. */
export function movedIds(types: readonly { id: string }[], id: string, step: -1 | 1): string[] | undefined {
  const ids = types.map((type) => type.id);
  const from = ids.indexOf(id);
  const other = ids[from + step];
  if (from < 0 || other === undefined) return undefined;
  return ids.map((one) => (one === id ? other : one === other ? id : one));
}
