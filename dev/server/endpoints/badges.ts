/*
 * Holds the badge types, who was given which, and a log, all in one office per state. The grants
 * are the source and `account.badges` is a list derived from them by `showBadges`, so a change to
 * a grant or a type shows on an account only after that has run for it. `due` runs it when a badge
 * that is still shown has ended. The endpoint answers either with the types or with the badges of
 * the people asked for.
 */
import type { BadgeLogEntry } from "../../../src/admin/panel/badges/office";
import type { BadgeType } from "../../../src/people/badges/badgeTypes";
import type { Call, Desk, Endpoints } from "../call";
import type { Family, Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { DAY_MS } from "../spans";
import { may } from "../staff";
import { records, type State } from "../state";

const MOST_ASKED = 100;

export interface StoredBadge extends Omit<BadgeType, "canGrant" | "position"> {
  /** who may give it: an id of `GRANTERS` */
  minRole: string;
}

/** A badge that somebody was given. One that has ended stays here until it is taken back. */
export interface Grant {
  /**
   * An account id, as is `by`; `badge` is the id of a type.
   */
  account: string;
  badge: string;
  /** missing: for good */
  expiresAt?: number;
  by: string;
  reason: string;
}

interface Office {
  /** as they stand beside a name, the first one first */
  types: StoredBadge[];
  /**
   * The same badge may stand here more than once for one account; `showBadges` still shows it
   * once.
   */
  grants: Grant[];
  /** the latest first */
  log: BadgeLogEntry[];
}

/**
 * The lists are written out and no rank is worked out from them, so a new role has to be added to
 * each list that it belongs in. A badge with `minRole` "director" can be given by an owner or a
 * director, but not by a deputy.
 */
const GRANTERS: Record<string, readonly string[]> = {
  admin: ["owner", "director", "deputy", "admin"],
  director: ["owner", "director"],
  owner: ["owner"],
};

/**
 * Looks at own keys only, so that an inherited name such as "toString" doesn't pass for a granter.
 */
export const isGranter = (id: string): boolean => Object.hasOwn(GRANTERS, id);

const about = (ar: string, en: string, tr: string) => ({ ar, en, tr });

/**
 * A function, so that each state gets objects of its own and a change to a type in one doesn't
 * reach another.
 */
const firstTypes = (): StoredBadge[] => [
  {
    id: "verified",
    kind: "verification",
    icon: "seal",
    color: "blue",
    style: "premium",
    name: about("حساب موثّق", "Verified account", "Onaylı hesap"),
    meaning: about(
      "تحققت زورفا من هوية صاحب هذا الحساب.",
      "ZORVA checked who is behind this account.",
      "ZORVA bu hesabın sahibini doğruladı.",
    ),
    minRole: "admin",
    active: true,
  },
  {
    id: "founder",
    kind: "rank",
    icon: "crown",
    color: "rainbow",
    style: "premium",
    name: about("من المؤسسين", "Founder", "Kurucu"),
    meaning: about("معنا منذ اليوم الأول.", "With us since day one.", "İlk günden beri bizimle."),
    minRole: "owner",
    active: true,
  },
  {
    id: "star",
    kind: "rank",
    icon: "star",
    color: "purple",
    style: "flat",
    name: about("نجمة المجتمع", "Community star", "Topluluk yıldızı"),
    meaning: about(
      "يرحّب بالجدد ويجيب عن أسئلتهم.",
      "Welcomes newcomers and answers their questions.",
      "Yeni gelenleri karşılar, sorularını yanıtlar.",
    ),
    minRole: "admin",
    active: true,
  },
  {
    id: "gem",
    kind: "rank",
    icon: "gem",
    color: "cyan",
    style: "flat",
    name: about("عضو مميّز", "Special member", "Seçkin üye"),
    meaning: about("", "", ""),
    minRole: "admin",
    active: true,
  },
  {
    id: "helper",
    kind: "rank",
    icon: "headset",
    color: "orange",
    style: "flat",
    name: about("صديق الدعم", "Support friend", "Destek dostu"),
    meaning: about("ساعد الدعم في الأيام الأولى.", "Helped out in the first days.", "İlk günlerde destek verdi."),
    minRole: "director",
    active: false,
  },
];

export const badgeOffice = records<State, Office>(() => ({ types: firstTypes(), grants: [], log: [] }));

/**
 * By username. The order here doesn't decide how badges are shown: sara gets "verified" before
 * "star", because the types stand in that order. It does decide which badge `seed` logs.
 */
const held: Record<string, string[]> = {
  sara: ["star", "verified"],
  ahmad: ["founder", "star", "verified"],
  omar: ["verified"],
  yazan: ["gem"],
  zaid: ["founder", "verified"],
};

export function seed({ state, now, newId }: Town): void {
  const office = badgeOffice(state);
  for (const [username, badges] of Object.entries(held)) {
    const { id, name } = accountOf(state, idOf(username));
    for (const badge of badges) office.grants.push({ account: id, badge, by: idOf("zaid"), reason: "" });
    // Has to come after the grants are pushed, as it reads them.
    showBadges({ state, now: () => now }, id);
    // The log gets one entry for each person, about the first badge in their list, even if they
    // hold several.
    const [badge = ""] = badges;
    const entry = { action: "grant", badge, targetName: name, before: "", after: "permanent", reason: "" };
    office.log.push({ id: newId(), ...entry, actorName: accountOf(state, idOf("zaid")).name, createdAt: now - DAY_MS });
  }
}

/** Gives an account the marks that it holds now, in their order. */
export function showBadges({ state, now }: Pick<Desk, "state" | "now">, id: string): void {
  const { types, grants } = badgeOffice(state);
  const account = state.accounts.get(id);
  // One grant that still runs is enough, so an ended one beside it doesn't hide the badge.
  const isHeld = (badge: string) =>
    grants.some((grant) => grant.account === id && grant.badge === badge && !isOver(grant, now()));
  // Goes through the types and not the grants, which gives the order, shows a badge once however
  // often it was granted, and leaves out types that are inactive or no longer there.
  if (account) account.badges = types.filter((type) => type.active && isHeld(type.id)).map((type) => type.id);
}

/**
 * A badge is over from the very moment of `expiresAt`: at 1000 if it ends at 1000. Without that
 * value it never is.
 */
export const isOver = ({ expiresAt }: Grant, now: number) => expiresAt !== undefined && expiresAt <= now;

export const due: Family["due"] = (desk) => {
  for (const grant of badgeOffice(desk.state).grants) {
    // Ended grants stay in the list, so this check keeps them from being worked through on each
    // run: once the badge is off the account, they are skipped.
    const isShown = desk.state.accounts.get(grant.account)?.badges?.includes(grant.badge);
    if (isShown && isOver(grant, desk.now())) showBadges(desk, grant.account);
  }
};

/**
 * Only the grants to this account go. Those it gave to others stay, and so does the log.
 */
export const forget: Family["forget"] = ({ state }, account) => {
  const office = badgeOffice(state);
  office.grants = office.grants.filter((grant) => grant.account !== account);
};

/**
 * Takes both the general right to badges and a role from the list of this type. A `minRole`
 * without a list gives false, not an error.
 */
export const mayGrant = ({ desk, me }: Pick<Call, "desk" | "me">, { minRole }: StoredBadge): boolean =>
  may({ desk, me }, "badges") && GRANTERS[minRole]?.includes(me.role) === true;

/** All types, as this person gets them. */
export const typesFor = (call: Pick<Call, "desk" | "me">): BadgeType[] =>
  badgeOffice(call.desk.state).types.map((type, position) => ({ ...type, position, canGrant: mayGrant(call, type) }));

export const endpoints: Endpoints = {
  "GET /badges": ({ desk, me, text }) => {
    // Ids beyond the first 100 are dropped without an error, so a caller with more has to ask in
    // parts.
    const users = text("users").split(",").filter(Boolean).slice(0, MOST_ASKED);
    if (users.length === 0) return { types: typesFor({ desk, me }) };
    // An unknown id gets an empty list, so each id that was looked up has an entry.
    return { holders: Object.fromEntries(users.map((id) => [id, desk.state.accounts.get(id)?.badges ?? []])) };
  },
};
