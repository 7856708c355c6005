/*
 * Manages the staff's roles: what each one permits, who holds it and until when. A role is defined
 * once in the list from staffRoles, while accounts carry copies of its looks in staffIdentity, so
 * saveRole renews those copies after an edit. Setting roles by hand and dropping ended ones both
 * finish in setStaffRoles, which rebuilds the identity and raises the account's revision. Callers
 * send back the revision they saw and are refused if it has moved on. In both writes, mayGive
 * holds changes to roles within the caller's own rights.
 */
import type { RolesOverview, StaffRoleDef, TeamMember } from "../../../../src/admin/panel/team/roles";
import type { AccountRole, StaffIdentity, StaffRole } from "../../../../src/core/records";
import { isStaffRoleId } from "../../../../src/people/badges/staff";
import { type Call, type Desk, type Endpoints, refuse, type Sentence } from "../../call";
import type { Family, Town } from "../../families";
import { accountOf } from "../../people";
import { idOf } from "../../seed/people";
import {
  behind,
  forbid,
  grantableRoles,
  log,
  mayTouch,
  RIGHTS,
  type Right,
  rightsOf,
  roleEnds,
  type StaffRoleRecord,
  staffRoles,
} from "../../staff";
import { type Account, records, type State } from "../../state";

/**
 * Roles are ordered from 0 to this, and a higher number stands first in somebody's identity.
 */
const MOST_ORDER = 999;
const LONGEST_LABEL = 60;

/** What a role can open to who has no rank. */
const CATALOG: Partial<Record<Right, Sentence>> = {
  operations: ["يتابع العمليات", "Follows operations", "İşlemleri izler"],
  moderation: ["يعالج بلاغات الرسائل", "Handles reported messages", "Bildirilen mesajlara bakar"],
  tickets: ["يجيب عن التذاكر", "Answers tickets", "Talepleri yanıtlar"],
  "tickets.assign": ["يوزّع التذاكر", "Gives tickets out", "Talepleri dağıtır"],
  "tickets.banned": ["يجيب المحظورين", "Answers banned people", "Engellileri yanıtlar"],
  "safety.security": ["يفتح القضايا الأمنية", "Opens security cases", "Güvenlik vakalarını açar"],
  "safety.reports": ["يراجع بلاغات المستخدمين", "Reviews people's reports", "Kullanıcı bildirimlerini inceler"],
  "safety.staff": ["يراجع شكاوى الإدارة", "Reviews complaints about staff", "Ekip şikâyetlerini inceler"],
  "safety.appeals": ["يراجع الاعتراضات", "Reviews appeals", "İtirazları inceler"],
  accounts: ["يرى الحسابات", "Sees accounts", "Hesapları görür"],
  "accounts.restrict": ["يقيّد الحسابات", "Restricts accounts", "Hesapları kısıtlar"],
  recovery: ["يعيد الحسابات لأصحابها", "Gives accounts back to their owners", "Hesapları sahiplerine döndürür"],
  market: ["يراجع تطبيقات المتجر", "Reviews the market's apps", "Mağaza uygulamalarını inceler"],
};
/**
 * Keeps the order in which the catalogue is written, which is the order the panel receives.
 */
const catalogRights = Object.keys(CATALOG) as Right[];

/** These two come with their rank alone. */
const comesWithRank = (id: string) => id === "owner" || id === "deputy";

/**
 * Giving one of these roles takes the right to grant the rank beside it. Roles not named here are
 * measured against "support".
 */
const NAMED_AFTER: Record<string, AccountRole> = { senior_management: "director", admin: "admin" };

/** counts the changes of somebody's roles */
const standing = records<Account, { revision: number }>(() => ({ revision: 1 }));
/**
 * Raised before use, so the first person hired gets ST-3001.
 */
const hired = records<State, { last: number }>(() => ({ last: 3_000 }));

/**
 * By username. The name and the verified mark are added in seed, so the name comes from the
 * account.
 */
const staff: Record<string, Omit<StaffIdentity, "displayName" | "verified">> = {
  zaid: { staffCode: "ZV-1000", roles: [{ id: "owner" }] },
  mazen: { staffCode: "DR-1001", roles: [{ id: "senior_management" }] },
  layan: { staffCode: "DP-1002", roles: [{ id: "deputy" }] },
  ayoubi: { staffCode: "AD-1003", roles: [{ id: "admin" }] },
  shihabi: { staffCode: "GS-1004", roles: [{ id: "general_supervisor" }] },
  dana: { staffCode: "SL-1005", roles: [{ id: "support_lead" }] },
  rami: { staffCode: "SP-1006", roles: [{ id: "support" }] },
  heba: {
    staffCode: "SA-2041",
    roles: [
      { id: "safety_supervisor", color: "#e8445a" },
      { id: "support", label: "دعم المساء", color: "#1f9d63" },
    ],
  },
};

export function seed({ state }: Town): void {
  for (const [username, identity] of Object.entries(staff)) {
    const account = accountOf(state, idOf(username));
    // The copy is shallow and shares its roles array with the table above. Code that changes roles
    // must replace the array, as setStaffRoles and saveRole do.
    account.staffIdentity = { ...identity, displayName: account.name, verified: true };
  }
}

/** Roles that have ended leave the name, too. */
export const due: Family["due"] = (desk) => {
  for (const account of desk.state.accounts.values()) {
    if (!account.staffIdentity) continue;
    const ends = roleEnds(account);
    // A role is over at the very moment of its end, not just after it.
    const ended = [...ends].filter(([, end]) => end <= desk.now()).map(([id]) => id);
    // Going on without an ended role would raise the revision on each run and make open forms
    // outdated for no reason.
    if (ended.length === 0) continue;
    const left = account.staffIdentity.roles.map(({ id }) => id).filter((id) => !ended.includes(id));
    setStaffRoles(desk, account, left);
  }
};

/**
 * Leaves out order, permissions and revision: an identity shows how a role looks, not what it
 * opens.
 */
const asShown = ({ id, label, icon, color }: StaffRoleRecord): StaffRole => ({ id, label, icon, color });

/** Gives somebody these roles and no others; who has none is no longer on the staff. */
export function setStaffRoles({ state }: Pick<Desk, "state">, account: Account, ids: readonly string[]): void {
  // Entries already held are used again below, so a label or colour made for one person, such as
  // heba's for "support", outlives a change of her other roles.
  const known = account.staffIdentity?.roles ?? [];
  // Starts from the defined roles, so an unknown id is dropped without a word. The filter makes a
  // new array, which the sort may reorder without touching the stored list.
  const roles = staffRoles(state)
    .filter(({ id }) => ids.includes(id))
    .sort((one, other) => other.order - one.order)
    .map((role) => known.find(({ id }) => id === role.id) ?? asShown(role));
  const ends = roleEnds(account);
  // A lost role must take its end along, or it would come back with the old one. Deleting from a
  // Map while going through its keys is allowed.
  for (const id of ends.keys()) if (!ids.includes(id)) ends.delete(id);
  standing(account).revision++;
  if (roles.length === 0) delete account.staffIdentity;
  else {
    // Whoever is already on the staff keeps their code. Somebody who lost all roles has no
    // identity left and gets a new one on return.
    const staffCode = account.staffIdentity?.staffCode ?? `ST-${++hired(state).last}`;
    account.staffIdentity = { staffCode, roles, displayName: account.name, verified: true };
  }
}

/** Nobody gives more than they may do themselves, nor the name of a rank that isn't theirs to give. */
function mayGive(call: Call, { id, permissions }: StaffRoleRecord): boolean {
  // Three conditions: the role's rank is one the caller may grant, the role isn't owner or deputy,
  // and the caller holds each of its permissions. A role without permissions meets the last one.
  const [mine, ranks] = [rightsOf(call), grantableRoles(call)];
  const isNamed = ranks.includes(NAMED_AFTER[id] ?? "support");
  return isNamed && !comesWithRank(id) && permissions.every((right) => mine.has(right));
}

/**
 * The revision sent here is the one setRoles expects back.
 */
const memberOf = (call: Call, account: Account): TeamMember => ({
  id: account.id,
  name: account.name,
  username: account.username ?? "",
  staffIdentity: account.staffIdentity,
  roles: account.staffIdentity?.roles.map(({ id }) => id) ?? [],
  roleExpiries: Object.fromEntries(roleEnds(account)),
  revision: standing(account).revision,
  protected: !mayTouch(call, account),
  teamRank: account.role !== "member",
});

const roleFor = (call: Call, role: StaffRoleRecord): StaffRoleDef => {
  // One test settles both flags: who may give a role may edit it as well.
  const isMine = mayGive(call, role);
  return { ...role, label: role.label ?? "", assignable: isMine, editable: isMine };
};

function find(call: Call, username: string): Account {
  // Only the searched name is put in lower case, and it has to match as a whole.
  const account = [...call.desk.state.accounts.values()].find((one) => one.username === username.toLowerCase());
  return account ?? refuse(404, "لا حساب بهذا الاسم.", "not-found");
}

function setRoles(call: Call): void {
  const { desk, text, number, field } = call;
  const account = accountOf(desk.state, text("userId"));
  // Somebody without a rank gets roles only if the request says so outright with standalone set to
  // true.
  if (!mayTouch(call, account) || (account.role === "member" && field("standalone") !== true)) forbid();
  // Somebody else changed the roles since the form was opened; saving would undo their change
  // unseen.
  if (number("revision") !== standing(account).revision)
    refuse(409, "تغيّرت رولات هذا العضو. اختره من جديد ثم عدّلها.", "outdated");
  // Takes a single id as well as a list. A missing field matches no role and so asks for an empty
  // set.
  const wanted = new Set([field("roles")].flat());
  const wantedEnds = (field("roleExpiries") ?? {}) as Record<string, number | null>;
  const ends = roleEnds(account);
  const held = new Set(account.staffIdentity?.roles.map(({ id }) => id));
  const kept = staffRoles(desk.state).filter((role) => wanted.has(role.id));
  for (const role of staffRoles(desk.state)) {
    // Same means still held, or still not held, with the same end; null, 0 and absent all mean no
    // end. A role beyond the caller's power may thus stay as it is, but moving just its end
    // already needs mayGive.
    const isSame = wanted.has(role.id) === held.has(role.id) && (wantedEnds[role.id] ?? 0) === (ends.get(role.id) ?? 0);
    if (!isSame && !mayGive(call, role)) forbid();
  }
  // Changes begin only here, after all roles have passed, so a refusal leaves the ends untouched.
  ends.clear();
  // An end sent for a role that isn't kept is ignored.
  for (const { id } of kept) if (wantedEnds[id]) ends.set(id, Number(wantedEnds[id]));
  setStaffRoles(
    desk,
    account,
    kept.map(({ id }) => id),
  );
  log(call, "role", `@${account.username}: ${kept.map(({ id }) => id).join(", ")}`);
}

function saveRole(call: Call): void {
  const { desk, text, number, field } = call;
  const roles = staffRoles(desk.state);
  const known = roles.find(({ id }) => id === text("id"));
  // An empty id asks for a new role; an id that isn't found must not quietly create one.
  if (text("id") && !known) refuse(404, "لم يعد هذا الرول موجوداً.", "not-found");
  if (known && number("revision") !== known.revision) refuse(409, "تغيّر هذا الرول. افتحه من جديد ثم عدّله.", "outdated");
  const asked = [field("permissions")].flat();
  // Put together in full before anything is stored. An order of 1200 becomes 999 and -5 becomes 0.
  // Permissions follow the order of RIGHTS, and one outside the catalogue survives only if the
  // role already had it.
  const next: StaffRoleRecord = {
    id: known?.id ?? `role-${desk.newId().slice(0, 8)}`,
    label: text("label").trim().slice(0, LONGEST_LABEL),
    icon: isStaffRoleId(text("icon")) ? text("icon") : "admin",
    color: text("color"),
    order: Math.min(MOST_ORDER, Math.max(0, Math.round(number("order")))),
    permissions: RIGHTS.filter(
      (right) => asked.includes(right) && (right in CATALOG || known?.permissions.includes(right)),
    ),
    revision: (known?.revision ?? 0) + 1,
  };
  if (!next.label) refuse(400, "اكتب اسم الرول.", "bad-label");
  // Both the new and the former version must be within the caller's power. Testing the new one
  // alone would let somebody cut down a role that exceeds their own rights.
  if (!mayGive(call, next) || (known && !mayGive(call, known))) forbid();
  // Assigning keeps the stored object in its place in the list.
  if (known) Object.assign(known, next);
  else roles.push(next);
  // Renews the copies people carry, including a label or colour that was theirs alone. Their
  // revisions stay, as they hold the same roles as before.
  for (const { staffIdentity } of desk.state.accounts.values())
    if (staffIdentity)
      staffIdentity.roles = staffIdentity.roles.map((role) => (role.id === next.id ? asShown(next) : role));
  log(call, "role", next.label);
}

export const endpoints: Endpoints = behind("team", {
  "GET /admin-roles": (call): RolesOverview | { member: TeamMember } => {
    const { desk, text } = call;
    // A search answers with a single member, who need not be on the staff yet.
    if (text("find")) return { member: memberOf(call, find(call, text("find"))) };
    const mine = rightsOf(call);
    // Offers just the rights the caller holds, since mayGive would refuse a role with others.
    const rights = catalogRights.filter((right) => mine.has(right));
    return {
      members: [...desk.state.accounts.values()]
        .filter(({ role, staffIdentity }) => role !== "member" || staffIdentity)
        .map((account) => memberOf(call, account)),
      roles: staffRoles(desk.state).map((role) => roleFor(call, role)),
      ...(grantableRoles(call).length > 0 && {
        permissionCatalog: rights.map((id) => ({ id, label: CATALOG[id]?.[0] ?? id })),
      }),
    };
  },
  "POST /admin-roles set-roles": setRoles,
  "POST /admin-roles save-role": saveRole,
});

/**
 * The catalogue's labels come first, followed by the refusals used above, letter for letter.
 */
export const sentences: Sentence[] = [
  ...Object.values(CATALOG),
  ["لا حساب بهذا الاسم.", "There is no account of this name.", "Bu adda bir hesap yok."],
  [
    "تغيّرت رولات هذا العضو. اختره من جديد ثم عدّلها.",
    "This member's roles have changed. Choose them again, then edit.",
    "Bu üyenin rolleri değişti. Yeniden seçip düzenle.",
  ],
  [
    "تغيّر هذا الرول. افتحه من جديد ثم عدّله.",
    "This role has changed. Open it again, then edit.",
    "Bu rol değişti. Yeniden açıp düzenle.",
  ],
  ["لم يعد هذا الرول موجوداً.", "This role is gone.", "Bu rol artık yok."],
  ["اكتب اسم الرول.", "Enter the role's name.", "Rolün adını yaz."],
];
