/*
 * Keeps one grant per account and works out from it which AI plan applies at the moment of asking.
 * `planOf` compares the grant with the clock on each call, so a grant runs out by itself and no
 * job has to remove it. `seed` and the grant and revoke endpoints write to the same record that
 * `planOf` and the list read. The owner's role goes before any grant, and an account with no valid
 * grant falls back to the free plan.
 */
import type { AiCheckResult, AiPlanGrant, AiPlanInfo } from "../../../../src/admin/panel/services/aiPlans";
import { type Call, type Endpoints, refuse, type Sentence } from "../../call";
import type { Town } from "../../families";
import { accountOf, findPerson } from "../../people";
import { idOf } from "../../seed/people";
import { DAY_MS } from "../../spans";
import { behind } from "../../staff";
import { type Account, records } from "../../state";

/**
 * Ten years of 365 days. A longer request is cut down to this, not refused.
 */
const LONGEST_DAYS = 3_650;

export interface Plan {
  label: string;
  levels: string[];
  /** a day; a negative one is none */
  limits: { chat: number; image: number; code: number };
}

const PLANS: Record<string, Plan> = {
  free: { label: "مجانية", levels: ["fast", "smart"], limits: { chat: 20, image: 0, code: 0 } },
  plus: { label: "بلس", levels: ["fast", "smart", "code"], limits: { chat: 40, image: 5, code: 30 } },
  pro: { label: "برو", levels: ["fast", "smart", "deep", "code"], limits: { chat: 600, image: 60, code: 120 } },
};
const FREE = PLANS.free as Plan;
/**
 * Stands outside `PLANS`, so it can't be granted by id and `planList` doesn't show it.
 */
const OWNER: Plan = {
  label: "المالك",
  levels: ["fast", "smart", "deep", "code"],
  limits: { chat: -1, image: -1, code: -1 },
};

/**
 * The limits are laid flat beside the id: plus becomes { id: "plus", label, chat: 40, image: 5,
 * code: 30 }. The levels are left out.
 */
export const planList: AiPlanInfo[] = Object.entries(PLANS).map(([id, { label, limits }]) => ({
  id,
  label,
  ...limits,
}));

/** `until` 0: for good */
const grants = records<Account, { tier?: string; until: number }>(() => ({ until: 0 }));

/**
 * An end that equals `now` counts as over already.
 */
const isOver = ({ until }: { until: number }, now: number) => until > 0 && until <= now;

export function planOf({ desk, me }: Pick<Call, "desk" | "me">): Plan {
  if (me.role === "owner") return OWNER;
  const grant = grants(me);
  // A grant that is over and one without a tier both end at `FREE`.
  return (!isOver(grant, desk.now()) && PLANS[grant.tier ?? ""]) || FREE;
}

export function seed({ state, now }: Town): void {
  // The three calls below cover a grant that still runs, one without an end and one that ended
  // nine days ago.
  const give = (username: string, tier: string, until: number) =>
    Object.assign(grants(accountOf(state, idOf(username))), { tier, until });
  give("sara", "plus", now + 177 * DAY_MS);
  give("ahmad", "plus", 0);
  give("heba", "pro", now - 9 * DAY_MS);
}

function personOf({ desk, text }: Call): Account {
  // Trimmed first, so that the pattern finds an @ that had spaces before it.
  const username = text("username").trim().replace(/^@/, "");
  return findPerson(desk.state, username) ?? refuse(404, "هذا الحساب غير موجود.", "not-found");
}

const REPORT: AiCheckResult[] = [
  { level: "fast", model: "deepseek-flash", ok: true, ms: 842 },
  { level: "smart", model: "@cf/meta/llama-3.3-70b", ok: true, ms: 2_310 },
  { level: "deep", model: "@cf/qwen/qwq-32b", ok: false, ms: 30_004, error: "timeout" },
  { level: "image", model: "@cf/black-forest/flux-1", ok: true, ms: 4_118 },
];

export const endpoints: Endpoints = behind("aiPlans", {
  "POST /ai/plan list": ({ desk }): { grants: AiPlanGrant[] } => ({
    grants: [...desk.state.accounts.values()].flatMap((account) => {
      const { id, name, username = "" } = account;
      const { tier, until } = grants(account);
      // The empty array makes `flatMap` drop accounts without a tier. Grants that are over stay in
      // the list with `active` false.
      return tier ? { id, name, username, tier, until, active: !isOver({ until }, desk.now()) } : [];
    }),
  }),
  "POST /ai/plan grant": (call) => {
    const tier = call.text("tier");
    // `hasOwn` keeps out names that every object inherits, such as "toString". The free plan is
    // what remains without a grant, so it can't be given.
    if (tier === "free" || !Object.hasOwn(PLANS, tier)) refuse(400, "اختر باقة.", "no-plan");
    // 2.9 becomes 2, -5 becomes 0 and 5000 becomes 3650.
    const days = Math.min(LONGEST_DAYS, Math.max(0, Math.trunc(call.number("days"))));
    // Zero days pass through `&&` as 0, which means for good. A new grant replaces the old one;
    // days that were left aren't added.
    Object.assign(grants(personOf(call)), { tier, until: days && call.desk.now() + days * DAY_MS });
  },
  "POST /ai/plan revoke": (call) => {
    // `until` stays behind without effect: with no tier the plan is free either way, and the next
    // grant overwrites it.
    delete grants(personOf(call)).tier;
  },
  "POST /ai/check": () => ({ report: REPORT }),
});

export const sentences: Sentence[] = [
  ["اختر باقة.", "Choose a plan.", "Bir paket seç."],
  ["مجانية", "Free", "Ücretsiz"],
  ["بلس", "Plus", "Plus"],
  ["برو", "Pro", "Pro"],
];
