/*
 * Holds the fixed tables behind the staff screens: Arabic labels for logged actions, and the extra
 * permissions that can be switched for one address. A permission carries both the action to post
 * and its own test of viewer against entry, so a screen can filter the list with `shows` and needs
 * no role rules of its own. The tests build on each other: the deputy rule narrows the owner rule,
 * while the one for banned tickets stands alone.
 */
import { isManager } from "../../../core/people/roles";
import type { StaffEmailEntry } from "../../../state/fresh/overview";

/** What the staff did, by the action's name in the log. */
export const AUDIT_LABELS: Record<string, string> = {
  role: "تغيير رتبة",
  active: "تفعيل/إيقاف",
  ban: "حظر الحساب",
  unban: "فك حظر",
  "allow-admin-email": "إضافة مسؤول",
  "remove-admin-email": "سحب صلاحية",
  publish: "نشر إصدار",
  "release-notes": "ملاحظات إصدار",
  maintenance: "الصيانة",
  appconfig: "إعدادات التطبيق",
  "grant-coins": "منح رصيد",
  "feature-rollout": "تجربة ميزة",
  "grant-banned-tickets": "منح تذاكر المحظورين",
  "revoke-banned-tickets": "سحب تذاكر المحظورين",
  "grant-recovery": "منح صلاحية الاسترجاع",
  "revoke-recovery": "سحب صلاحية الاسترجاع",
  "recovery-link": "ربط حساب بجيميل جديد",
  "recovery-unlink": "إلغاء ربط جيميل",
  "recovery-update": "تعديل بيانات حساب مسترجع",
  sections: "مفاتيح الأقسام والمختبرون",
  "grant-deputy_roles": "منح نائب المالك إدارة الرتب",
  "revoke-deputy_roles": "سحب إدارة الرتب من نائب المالك",
  "grant-deputy_sections": "منح نائب المالك مفاتيح الأقسام",
  "revoke-deputy_sections": "سحب مفاتيح الأقسام من نائب المالك",
};

interface Viewer {
  isOwner: boolean;
  isManager: boolean;
}

export interface StaffPermission {
  id: string;
  title: string;
  /** the `/admin` action that switches it */
  action: "ticket-perms" | "recovery-perms" | "store-perms";
  /** who may switch it for whom */
  shows(viewer: Viewer, entry: StaffEmailEntry): boolean;
}

/**
 * A missing `fixed` counts as not fixed. A fixed entry gets none of these switches, even when an
 * owner looks at it.
 */
const byOwner: StaffPermission["shows"] = ({ isOwner }, { fixed }) => isOwner && !fixed;
/**
 * Three things must hold: the viewer is an owner, the entry isn't fixed, and its role is exactly
 * "deputy". An admin's entry therefore never shows these two switches.
 */
const forDeputies: StaffPermission["shows"] = (viewer, entry) => byOwner(viewer, entry) && entry.role === "deputy";

/** What one address may do beyond its role, in the order of the switches. */
export const STAFF_PERMISSIONS: readonly StaffPermission[] = [
  { id: "account_recovery", title: "يسترجع الحسابات", action: "recovery-perms", shows: byOwner },
  { id: "store_apps", title: "يدير متجر التطبيقات", action: "store-perms", shows: byOwner },
  { id: "telegram_bots", title: "يدير بوتات تيليجرام", action: "store-perms", shows: byOwner },
  { id: "finance", title: "يدير الأرصدة والعملات (المالية)", action: "store-perms", shows: byOwner },
  { id: "reports", title: "يعالج البلاغات والاعتراضات", action: "store-perms", shows: byOwner },
  { id: "dev_agent", title: "يعدّل التطبيق بالذكاء الاصطناعي (برمجة)", action: "store-perms", shows: byOwner },
  {
    id: "deputy_roles",
    title: "نائب المالك: يمنح رتب الدعم والمراقبين ويسحبها",
    action: "store-perms",
    shows: forDeputies,
  },
  {
    id: "deputy_sections",
    title: "نائب المالك: يغيّر مفاتيح الأقسام ويختار المختبرين",
    action: "store-perms",
    shows: forDeputies,
  },
  {
    id: "banned_tickets",
    title: "يفتح تذاكر المحظورين",
    action: "ticket-perms",
    // Neither `isOwner` nor `fixed` counts here. The flag speaks of the viewer and the imported
    // function of the entry's role, so a manager sees the switch only for somebody who is no
    // manager.
    shows: (viewer, { role }) => viewer.isManager && !isManager(role),
  },
];
