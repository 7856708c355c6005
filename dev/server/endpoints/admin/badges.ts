/*
 * Lets staff give and take badges and edit the badge types, all kept in one office per state:
 * types, grants and log. Giving or taking finds the account and the type, asks `mayGrant`, changes
 * the grants, writes a log entry through `note` and then shows that one person's badges anew. A
 * change to the types goes through `showAll` instead, as it can touch everybody who holds one.
 * `refuse` and `forbid` don't return, so whatever follows them can rely on the check.
 */
import type { BadgeLogEntry, HeldBadge, OfficeAnswer } from "../../../../src/admin/panel/badges/office";
import { parseBadgeType } from "../../../../src/people/badges/badgeTypes";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import { accountOf } from "../../people";
import { behind, forbid } from "../../staff";
import { badgeOffice, isGranter, isOver, mayGrant, type StoredBadge, showBadges, typesFor } from "../badges";

/**
 * Limits the answer to the panel; the stored log isn't cut here.
 */
const LONGEST_LOG = 200;
const SHORTEST_PROOF = 3;

const mayManageTypes = ({ me }: Pick<Call, "me">) => me.role === "owner" || me.role === "director";

function typeOf({ desk }: Call, id: string): StoredBadge {
  const type = badgeOffice(desk.state).types.find((one) => one.id === id);
  return type ?? refuse(404, "لم تعد هذه الشارة موجودة.", "not-found");
}

/**
 * Entries go in at the front, so the slice in the GET answer takes the latest ones.
 */
function note({ desk, me }: Call, entry: Omit<BadgeLogEntry, "id" | "actorName" | "createdAt">): void {
  badgeOffice(desk.state).log.unshift({ id: desk.newId(), ...entry, actorName: me.name, createdAt: desk.now() });
}

/** A badge as the log has it: for how long it is held. */
const termOf = (grant: { expiresAt?: number } | undefined) =>
  !grant ? "" : grant.expiresAt ? `until:${grant.expiresAt}` : "permanent";

/** Everybody who holds one sees the change beside their name. */
function showAll({ desk }: Call): void {
  // The set leaves each holder once: grants of a, a and b lead to two calls.
  for (const id of new Set(badgeOffice(desk.state).grants.map(({ account }) => account))) showBadges(desk, id);
}

/** A type that this person may change, and with it who may give it. */
function changeable(call: Call, id: string): StoredBadge {
  const type = typeOf(call, id);
  // Both rights are needed: somebody who manages types still can't touch one that `mayGrant`
  // denies them.
  return mayManageTypes(call) && mayGrant(call, type) ? type : forbid();
}

export const endpoints: Endpoints = behind("badges", {
  "GET /badges/admin": (call): OfficeAnswer => {
    const { desk, text } = call;
    const { grants, log } = badgeOffice(desk.state);
    // Badges whose term is over are kept here and marked `expired` in the answer.
    const held = grants.filter(({ account }) => account === text("user"));
    return {
      types: typesFor(call),
      held: held.map(
        (grant): HeldBadge => ({
          badge: grant.badge,
          expired: isOver(grant, desk.now()),
          expiresAt: grant.expiresAt ?? null,
          grantedBy: desk.state.accounts.get(grant.by)?.name ?? "",
          reason: grant.reason,
        }),
      ),
      log: log.slice(0, LONGEST_LOG),
      canManageTypes: mayManageTypes(call),
    };
  },

  "POST /badges/admin grant": (call) => {
    const { desk, me, text, number } = call;
    const office = badgeOffice(desk.state);
    const account = accountOf(desk.state, text("userId"));
    const type = typeOf(call, text("badge"));
    const reason = text("reason").trim();
    const expiresAt = number("expiresAt");
    if (!mayGrant(call, type)) forbid();
    if (!type.active) refuse(409, "هذه الشارة موقوفة.", "off");
    // 0 skips this check and means permanent. An end equal to the present moment is refused as
    // well.
    if (expiresAt && expiresAt <= desk.now()) refuse(400, "انتهت هذه المدة قبل أن تبدأ.", "bad-term");
    // A verification has to say what was checked. The reason is trimmed before, so spaces don't
    // count towards the three characters.
    if (type.kind === "verification" && reason.length < SHORTEST_PROOF)
      refuse(400, "اكتب ما الذي تحققت منه.", "bad-reason");
    // An account has one grant of a badge at most. Giving it again replaces the earlier grant and
    // is logged as a change.
    const before = office.grants.find((grant) => grant.account === account.id && grant.badge === type.id);
    // When `expiresAt` is 0, nothing is spread and the field stays away, which `termOf` reads as
    // permanent.
    const grant = { account: account.id, badge: type.id, by: me.id, reason, ...(expiresAt && { expiresAt }) };
    office.grants = [...office.grants.filter((one) => one !== before), grant];
    // Turning a permanent grant into one that ends at 5000 logs "permanent" before and
    // "until:5000" after.
    const terms = { before: termOf(before), after: termOf(grant) };
    note(call, { action: before ? "change" : "grant", badge: type.id, targetName: account.name, ...terms, reason });
    showBadges(desk, account.id);
  },

  "POST /badges/admin revoke": (call) => {
    const { desk, text } = call;
    const office = badgeOffice(desk.state);
    const account = accountOf(desk.state, text("userId"));
    const type = typeOf(call, text("badge"));
    // Unlike granting, this doesn't ask whether the type is active: a badge that is switched off
    // can still be taken away.
    if (!mayGrant(call, type)) forbid();
    const before = office.grants.find((grant) => grant.account === account.id && grant.badge === type.id);
    // Taking a badge that isn't held does nothing and leaves no trace in the log.
    if (!before) return;
    office.grants = office.grants.filter((grant) => grant !== before);
    const terms = { before: termOf(before), after: "" };
    note(call, { action: "revoke", badge: type.id, targetName: account.name, ...terms, reason: text("reason").trim() });
    showBadges(desk, account.id);
  },

  "POST /badges/admin type-save": (call) => {
    const { desk, text, field } = call;
    const { types } = badgeOffice(desk.state);
    // With an id, `changeable` checks the type as it is now. Without one a new type is made, and
    // the next line checks the right for that case.
    const known = text("id") ? changeable(call, text("id")) : undefined;
    if (!mayManageTypes(call)) forbid();
    // Only these fields are read from the request. The id is added afterwards, from the known type
    // or newly made, so the request can't pick one for a new type.
    const fields = ["kind", "icon", "color", "style", "name", "meaning", "minRole", "active"];
    const given = Object.fromEntries(fields.map((name) => [name, field(name)]));
    const id = known?.id ?? desk.newId();
    const read = parseBadgeType({ ...given, id });
    const minRole = text("minRole");
    if (!read || !isGranter(minRole)) return refuse(400, "اكتب اسم الشارة بالعربية.", "bad-type");
    // Neither `canGrant` nor `position` is stored with the type; the order is that of the array,
    // which "type-order" sorts.
    const { canGrant: _, position: __, ...type } = { ...read, minRole };
    // `changeable` looked at the old values; this looks at the new ones. Without it somebody could
    // give a type a `minRole` that puts it beyond their own reach.
    if (!mayGrant(call, type)) forbid();
    // Written into the same object, so the type keeps its place in the order. A new one goes to
    // the end.
    if (known) Object.assign(known, type);
    else types.push(type);
    note(call, { action: known ? "type-change" : "type-create", badge: id });
    showAll(call);
  },

  /** One that somebody holds is only switched off: it stays in their history. */
  "POST /badges/admin type-remove": (call) => {
    const office = badgeOffice(call.desk.state);
    const type = changeable(call, call.text("id"));
    // Grants whose term is over count too, since they are still in the list.
    const isHeld = office.grants.some(({ badge }) => badge === type.id);
    // Must come before the removal: the loop below swaps the id for the Arabic name in the log
    // entries, and this entry has to be among them.
    note(call, { action: isHeld ? "type-off" : "type-delete", badge: type.id });
    if (isHeld) type.active = false;
    else {
      office.types = office.types.filter((one) => one !== type);
      // The log is read long after the name is gone.
      for (const entry of office.log) if (entry.badge === type.id) entry.badge = type.name.ar;
    }
    showAll(call);
  },

  "POST /badges/admin type-order": (call) => {
    if (!mayManageTypes(call)) forbid();
    const office = badgeOffice(call.desk.state);
    // `flat` lets a single id pass as well as a list.
    const ids = [call.field("ids")].flat();
    // Types that aren't named come after all that are, and the stable sort keeps their order: a,
    // b, c with the ids c, a becomes c, a, b.
    const place = ({ id }: StoredBadge) => (ids.includes(id) ? ids.indexOf(id) : ids.length);
    const before = office.types;
    // Sorts a copy. Sorting in place would change `before` too, and the comparison below would
    // never find a difference.
    office.types = [...before].sort((one, other) => place(one) - place(other));
    // The first type that stands in a new place speaks for the whole change in the log. If none
    // moved, nothing is logged or shown.
    const moved = office.types.find((type, index) => type !== before[index]);
    if (!moved) return;
    note(call, { action: "type-order", badge: moved.id });
    showAll(call);
  },
});

export const sentences: Sentence[] = [
  ["لم تعد هذه الشارة موجودة.", "This badge is gone.", "Bu rozet artık yok."],
  ["هذه الشارة موقوفة.", "This badge is switched off.", "Bu rozet kapalı."],
  ["انتهت هذه المدة قبل أن تبدأ.", "This term is over before it begins.", "Bu süre başlamadan bitmiş."],
  ["اكتب ما الذي تحققت منه.", "Write what you have checked.", "Neyi doğruladığını yaz."],
  ["اكتب اسم الشارة بالعربية.", "Enter the badge's Arabic name.", "Rozetin Arapça adını yaz."],
];
