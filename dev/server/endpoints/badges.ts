import type { StaffIdentity } from "../../../src/core/records";
import type { BadgeType } from "../../../src/people/badges/badgeTypes";
import type { Endpoints } from "../call";
import type { Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { may } from "../staff";

const MOST_ASKED = 100;

const about = (ar: string, en: string, tr: string) => ({ ar, en, tr });

const types: Omit<BadgeType, "active" | "canGrant" | "position">[] = [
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
  },
  {
    id: "founder",
    kind: "rank",
    icon: "crown",
    color: "rainbow",
    style: "premium",
    name: about("من المؤسسين", "Founder", "Kurucu"),
    meaning: about("معنا منذ اليوم الأول.", "With us since day one.", "İlk günden beri bizimle."),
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
  },
  {
    id: "gem",
    kind: "rank",
    icon: "gem",
    color: "cyan",
    style: "flat",
    name: about("عضو مميّز", "Special member", "Seçkin üye"),
    meaning: about("", "", ""),
  },
];

const held: Record<string, string[]> = {
  sara: ["star", "verified"],
  ahmad: ["founder", "star", "verified"],
  omar: ["verified"],
  yazan: ["gem"],
  zaid: ["founder", "verified"],
};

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
  for (const [username, badges] of Object.entries(held)) accountOf(state, idOf(username)).badges = badges;
  for (const [username, identity] of Object.entries(staff)) {
    const account = accountOf(state, idOf(username));
    account.staffIdentity = { ...identity, displayName: account.name, verified: true };
  }
}

export const endpoints: Endpoints = {
  "GET /badges": ({ desk, me, text }) => {
    const canGrant = may({ desk, me }, "badges");
    const users = text("users").split(",").filter(Boolean).slice(0, MOST_ASKED);
    if (users.length === 0) return { types: types.map((type) => ({ ...type, canGrant })) };
    return { holders: Object.fromEntries(users.map((id) => [id, desk.state.accounts.get(id)?.badges ?? []])) };
  },
};
