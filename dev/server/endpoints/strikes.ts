import type { Strike } from "../../../src/settings/privacy/StrikesSection";
import { type Endpoints, refuse, type Sentence } from "../call";
import type { Town } from "../families";
import { accountOf } from "../people";
import { idOf } from "../seed/people";
import { type Account, records } from "../state";

const DAY_MS = 86_400_000;

const strikes = records<Account, Strike[]>(() => []);

export function seed({ state, now }: Town): void {
  const flood = { id: "strike-flood", reason: "رسائل متكررة في مجموعة عامة", created_at: now - 3 * DAY_MS };
  strikes(accountOf(state, idOf("omar"))).push({ ...flood, appeal_status: "" });
}

export const endpoints: Endpoints = {
  "GET /my-strikes": ({ me }) => ({ strikes: strikes(me) }),

  "POST /my-strikes appeal": ({ me, text }) => {
    const strike = strikes(me).find(({ id }) => id === text("id"));
    if (!strike || strike.appeal_status) return refuse(409, "لا يمكن الاعتراض على هذا التنبيه.");
    if (text("text").length < 5 || text("text").length > 500) refuse(400, "اشرح اعتراضك في 5 إلى 500 حرف.");
    strike.appeal_status = "pending";
  },
};

export const sentences: Sentence[] = [
  [
    "اشرح اعتراضك في 5 إلى 500 حرف.",
    "Explain your appeal in 5 to 500 characters.",
    "İtirazını 5 ile 500 karakter arasında anlat.",
  ],
  ["لا يمكن الاعتراض على هذا التنبيه.", "You can't appeal this warning.", "Bu uyarıya itiraz edilemez."],
];
