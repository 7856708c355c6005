/*
 * Holds the warnings given to each account in the dev server's memory and lets their owner read
 * and appeal them. `warn` adds to the same list that both endpoints work on, and an appeal changes
 * the stored warning in place. An empty `appeal_status` means that there is no appeal yet, and it
 * is what lets one through.
 */
import type { Strike } from "../../../src/settings/privacy/StrikesSection";
import { type Desk, type Endpoints, refuse, type Sentence } from "../call";
import type { Town } from "../families";
import { tellPerson } from "../news";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { DAY_MS, HOUR_MS } from "../spans";
import { type Account, records } from "../state";

interface Warning extends Strike {
  created_at: number;
  /** what the person says against it */
  appeal?: { text: string; at: number };
}

export const warnings = records<Account, Warning[]>(() => []);

export function seed({ state, now }: Town): void {
  const flood = { id: "strike-flood", reason: "رسائل متكررة في مجموعة عامة", created_at: now - 3 * DAY_MS };
  warnings(accountOf(state, idOf("omar"))).push({ ...flood, appeal_status: "" });
  const text = "أرسلت الدعوة نفسها لأصدقائي عن العرس وما قصدت إزعاج حدا.";
  const wedding = { id: "strike-wedding", reason: "إزعاج", created_at: now - DAY_MS };
  const appeal = { text, at: now - 4 * HOUR_MS };
  warnings(accountOf(state, idOf("maher"))).push({ ...wedding, appeal_status: "pending", appeal });
}

export function warn(desk: Desk, account: Account, reason: string): void {
  warnings(account).unshift({ id: desk.newId(), reason, created_at: desk.now(), appeal_status: "" });
  tellPerson(desk, account.id, "وصلك تنبيه من فريق زورفا.");
}

/**
 * The list is answered field by field, so the stored `appeal` with the person's own words isn't
 * sent along.
 */
export const endpoints: Endpoints = {
  "GET /my-strikes": ({ me }) => ({
    strikes: warnings(me).map(({ id, reason, created_at, appeal_status }) => ({
      id,
      reason,
      created_at,
      appeal_status,
    })),
  }),

  "POST /my-strikes appeal": ({ desk, me, text }) => {
    // Only the caller's own warnings are searched, so the id of somebody else's ends in the same
    // 409 as an unknown one.
    const warning = warnings(me).find(({ id }) => id === text("id"));
    if (!warning || warning.appeal_status) return refuse(409, "لا يمكن الاعتراض على هذا التنبيه.");
    const words = text("text").trim();
    // The trimmed text is measured, so four letters padded with spaces are too short. This relies
    // on `refuse` not returning, or the appeal would be stored all the same.
    if (words.length < 5 || words.length > 500) refuse(400, "اشرح اعتراضك في 5 إلى 500 حرف.");
    Object.assign(warning, { appeal_status: "pending", appeal: { text: words, at: desk.now() } });
  },
};

export const sentences: Sentence[] = [
  [
    "اشرح اعتراضك في 5 إلى 500 حرف.",
    "Explain your appeal in 5 to 500 characters.",
    "İtirazını 5 ile 500 karakter arasında anlat.",
  ],
  ["لا يمكن الاعتراض على هذا التنبيه.", "You can't appeal this warning.", "Bu uyarıya itiraz edilemez."],
  ["وصلك تنبيه من فريق زورفا.", "The ZORVA team has warned you.", "ZORVA ekibinden bir uyarı aldın."],
];
